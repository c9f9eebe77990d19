/*
 * Computes sounds as arrays of samples: hisses, tones, struck metal, voices, echoes and radio
 * speech. Noise, tones and voices share one pattern: for each sample they take pitch, drift and
 * loudness from the layer, shape a source with them, and finally level the result to a peak of 1,
 * so that plain factors are enough to mix layers with `add`. All random parts come from one number
 * that every draw changes, so a seed gives the same sounds only for the same calls in the same
 * order.
 */
#include "tools/content/Synthesis.h"

#include <algorithm>
#include <array>
#include <cmath>
#include <numbers>

namespace {

constexpr double TURN = 2 * std::numbers::pi;

size_t count(double seconds) { return static_cast<size_t>(std::max(0.0, std::round(seconds * SAMPLE_RATE))); }

double peakOf(const Samples& sound) {
    float peak = 0;
    for (float sample : sound) peak = std::max(peak, std::abs(sample));
    return peak;
}

// Pitch moves by equal ratios, as the ear expects: from 200 to 800 Hz, it is 400 Hz halfway. Both
// ends must be above 0.
double pitchAt(const Layer& layer, double part) { return layer.from * std::pow(layer.to / layer.from, part); }

double loudnessAt(const Layer& layer, size_t i, size_t length) {
    const double time = double(i) / SAMPLE_RATE, left = double(length - i) / SAMPLE_RATE;
    const double fall = layer.steady ? std::min(1.0, left / std::max(layer.rise, 0.002))
                                     : std::pow(10, -3 * time / layer.seconds) * std::min(1.0, left / 0.002);
    return std::min(1.0, time / layer.rise) * fall;
}

} // namespace

double Synthesis::random() {
    // The product wraps at 32 bits. The lowest 8 bits are dropped because they repeat soonest in
    // such a generator; the other 24 give 0 to just below 2, less 1.
    random_ = random_ * 1664525 + 1013904223;
    return (random_ >> 8) / 8388608.0 - 1;
}

/// A low-pass, band-pass and high-pass filter in one.
class Synthesis::Filter {
public:
    struct Parts {
        double low, band, high;
    };
    Parts pass(double sample, double pitch, double sharp = 0.7) {
        // The pitch is kept between about 11 and 10364 Hz, since the tangent grows without limit
        // towards half the sample rate. The three results add up to the input. The filter
        // remembers the previous samples, so each signal needs its own filter and one call per
        // sample.
        const double g = std::tan(std::numbers::pi * std::clamp(pitch / SAMPLE_RATE, 0.0005, 0.47)), k = 1 / sharp;
        const double v = (sample - low_ - (g + k) * band_) / (1 + g * (g + k));
        const double band = band_ + g * v, low = low_ + g * band;
        band_ = 2 * band - band_, low_ = 2 * low - low_;
        return {low, band * k, v};
    }

private:
    double low_ = 0, band_ = 0;
};

/// Drifts smoothly between random values.
class Synthesis::Waver {
public:
    Waver(Synthesis& owner, const Layer& layer) : owner_(owner), depth_(layer.waver), step_(layer.pace / SAMPLE_RATE) {}
    double next() {
        if (depth_ == 0) return 0;
        // `part_` starts at 1, so the first call already picks a target and drifts there from 0.
        // At a pace of 5, a new target follows every 4410 samples. Without depth, no random number
        // is used up.
        if ((part_ += step_) >= 1) part_ -= 1, from_ = to_, to_ = owner_.random();
        return depth_ * (from_ + (to_ - from_) * (1 - std::cos(std::numbers::pi * part_)) / 2);
    }

private:
    Synthesis& owner_;
    double depth_, step_, part_ = 1, from_ = 0, to_ = 0;
};

Samples Synthesis::noise(const Layer& layer) {
    Samples sound(count(layer.seconds));
    Waver waver(*this, layer);
    Filter pitch, above;
    for (size_t i = 0; i < sound.size(); ++i) {
        double sample = random();
        // The size of a random number is below grains / SAMPLE_RATE just often enough for `grains`
        // crackles a second on average. Such a number is tiny, so the crackle draws its own
        // volume.
        if (layer.grains > 0) sample = std::abs(sample) < layer.grains / SAMPLE_RATE ? random() : 0;
        const double drift = waver.next();
        const double at = pitchAt(layer, double(i) / double(sound.size())) * std::exp2(drift);
        const Filter::Parts parts = pitch.pass(sample, at, layer.sharp > 0 ? layer.sharp : 0.7);
        const double heard = above.pass(layer.sharp > 0 ? parts.band : parts.low, layer.above).high;
        sound[i] = static_cast<float>(heard * (1 + drift) * loudnessAt(layer, i, sound.size()));
    }
    level(sound, 1);
    return sound;
}

Samples Synthesis::tone(const Layer& layer) {
    Samples sound(count(layer.seconds));
    Waver waver(*this, layer);
    double turn = 0;
    for (size_t i = 0; i < sound.size(); ++i) {
        const double drift = waver.next();
        // Adds up turns sample by sample, because multiplying the time by a changing pitch would
        // bend the tone wrongly. A drift of 1 is an octave.
        turn += pitchAt(layer, double(i) / double(sound.size())) * std::exp2(drift) / SAMPLE_RATE;
        sound[i] = static_cast<float>(std::sin(TURN * turn) * (1 + drift) * loudnessAt(layer, i, sound.size()));
    }
    level(sound, 1);
    return sound;
}

/// The sound of a struck metal bar: the overtones aren't multiples of the lowest tone, and higher ones fade sooner.
Samples Synthesis::ring(const Layer& layer) {
    constexpr std::array overtones = {1.0, 1.47, 2.09, 2.56, 3.39, 4.08, 5.43};
    Samples sound(count(layer.seconds));
    for (double overtone : overtones) {
        Layer part = layer;
        part.from = part.to = layer.from * overtone * (1 + 0.04 * random());
        // Tones above half the sample rate would come back as false lower ones. At 2000 Hz, the
        // overtone 5.43 would be near 10860 Hz and is left out.
        if (part.from > 0.45 * SAMPLE_RATE) continue;
        part.seconds /= std::sqrt(overtone);
        add(sound, tone(part), 0, (0.7 + 0.3 * random()) / std::sqrt(overtone));
    }
    level(sound, 1);
    return sound;
}

/// Pulses of vocal cords and breath, filtered by the resonances of a mouth.
Samples Synthesis::throat(const Layer& layer) {
    struct Vowel {
        char letter;
        std::array<double, 3> hollows;
    };
    constexpr std::array vowels = {Vowel{'a', {730, 1150, 2500}}, Vowel{'e', {520, 1800, 2500}},
                                   Vowel{'i', {300, 2200, 3000}}, Vowel{'o', {470, 850, 2450}},
                                   Vowel{'u', {320, 750, 2250}},  Vowel{'m', {240, 950, 2100}}};
    const auto hollowsOf = [&](char letter) {
        const auto found = std::ranges::find(vowels, letter, &Vowel::letter);
        return (found == vowels.end() ? vowels.front() : *found).hollows;
    };
    // `vowels` must not be empty. With a single letter, the mouth doesn't move; unknown letters
    // sound like "a".
    const std::array first = hollowsOf(layer.vowels.front()), last = hollowsOf(layer.vowels.back());
    constexpr std::array loud = {1.0, 0.6, 0.35};

    Samples sound(count(layer.seconds));
    Waver waver(*this, layer);
    std::array<Filter, 3> filters;
    Filter above;
    double turn = 0, before = 0;
    for (size_t i = 0; i < sound.size(); ++i) {
        const double part = double(i) / double(sound.size()), drift = waver.next();
        turn += pitchAt(layer, part) * std::exp2(drift / 6) / SAMPLE_RATE;
        const double open = turn - std::floor(turn);
        const double flow = open < 0.4 ? (1 - std::cos(std::numbers::pi * open / 0.4)) / 2
                                       : std::max(0.0, std::cos(std::numbers::pi * (open - 0.4) / 0.36));
        // The voice is the change of the air flow since the last sample, not the flow itself.
        // Breath is noise that grows with the flow.
        const double pulse = (flow - before) * 4 * (1 - layer.breath) + layer.breath * random() * (0.3 + 0.7 * flow);
        before = flow;
        double heard = 0;
        // The resonances work side by side on the same pulse. A size of 2 halves their pitches,
        // but not that of the voice.
        for (size_t j = 0; j < filters.size(); ++j)
            heard +=
                loud[j] *
                filters[j].pass(pulse, (first[j] + (last[j] - first[j]) * part) / layer.size, 5 + 2.0 * double(j)).band;
        heard = above.pass(heard, layer.above).high;
        sound[i] = static_cast<float>(heard * (1 + drift) * loudnessAt(layer, i, sound.size()));
    }
    level(sound, 1);
    return sound;
}

void Synthesis::echo(Samples& sound, double seconds, double loud) {
    Samples given = sound;
    const auto peak = static_cast<float>(peakOf(sound));
    double dulled = 0;
    for (double at = 0.009 + 0.004 * random(); at < seconds; at += 0.0015 + 0.004 * std::abs(random())) {
        // Smooths the copy once more for every 12 ms, so later echoes are duller: one at 30 ms has
        // been smoothed three times.
        for (; dulled < at; dulled += 0.012) {
            float smooth = 0;
            for (float& sample : given) sample = smooth += 0.85F * (sample - smooth);
        }
        const double wall = random();
        // Squaring makes most echoes weak but keeps their sign: 0.5 becomes 0.25, and -0.5 becomes
        // -0.25.
        add(sound, given, at, loud * wall * std::abs(wall) * std::pow(10, -3 * at / seconds));
    }
    level(sound, peak);
}

Samples Synthesis::radio(const Samples& speech) {
    Samples heard(speech.size());
    Filter lows, clear, highs;
    double loudness = 0;
    const double pause = 0.03 * peakOf(speech); // so that levelling leaves the noise in pauses quieter than speech
    for (size_t i = 0; i < speech.size(); ++i) {
        const Filter::Parts parts = clear.pass(lows.pass(speech[i], 420).high, 1600);
        const double clearer = parts.low + parts.band + 3 * parts.high; // stresses consonants
        const double sample = highs.pass(clearer, 4500).low;
        // Follows loud samples at once and sinks slowly, over about 30 ms, so that dividing by it
        // evens out syllables but not single waves.
        loudness = std::max(std::abs(sample), loudness * (1 - 1.0 / (0.03 * SAMPLE_RATE)));
        heard[i] = static_cast<float>(sample / (loudness + pause));
    }
    level(heard, 1, 4);

    constexpr double before = 0.07, behind = 0.11;
    Samples sound = noise({.seconds = before + double(heard.size()) / SAMPLE_RATE + behind,
                           .from = 2600,
                           .to = 2600,
                           .steady = true,
                           .sharp = 0.8});
    for (float& sample : sound) sample *= 0.035F;
    const Layer click{.seconds = behind, .from = 3000, .to = 2200, .sharp = 0.9};
    add(sound, noise(click), 0, 0.25);
    add(sound, heard, before, 1);
    add(sound, noise(click), before + double(heard.size()) / SAMPLE_RATE, 0.3);
    return sound;
}

// Lengthens `sound` with silence where needed. `other` must be a different sound, because it is
// read while `sound` grows and changes.
void add(Samples& sound, const Samples& other, double at, double loud) {
    const size_t start = count(at);
    if (sound.size() < start + other.size()) sound.resize(start + other.size());
    const auto factor = static_cast<float>(loud);
    for (size_t i = 0; i < other.size(); ++i) sound[start + i] += factor * other[i];
}

void level(Samples& sound, double loud, double press) {
    const double peak = peakOf(sound);
    if (peak == 0) return;
    for (float& sample : sound) {
        // With a `press` of 4, a sample at half the peak rises to 0.96 of `loud`, while the peak
        // stays at `loud`.
        const double share = sample / peak;
        sample = static_cast<float>(loud * (press > 0 ? std::tanh(press * share) / std::tanh(press) : share));
    }
}

// The end counts as inaudible below a thousandth of the peak. A silent sound becomes empty.
void trim(Samples& sound) {
    const double silence = 0.001 * peakOf(sound);
    while (!sound.empty() && std::abs(sound.back()) <= silence) sound.pop_back();
}

// The end is mixed into the beginning and then cut off, so 10 seconds with a blend of 1 become 9.
// The new first sample is the one that followed the new last sample. Sine and cosine keep the
// power even during the blend.
void closeLoop(Samples& sound, double seconds) {
    const size_t blend = std::min(count(seconds), sound.size() / 2), left = sound.size() - blend;
    for (size_t i = 0; i < blend; ++i) {
        const double part = double(i) / double(blend) * std::numbers::pi / 2;
        sound[i] = static_cast<float>(sound[i] * std::sin(part) + sound[left + i] * std::cos(part));
    }
    sound.resize(left);
}
