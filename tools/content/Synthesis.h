#pragma once
#include <cstdint>
#include <string>
#include <vector>

/// Sounds computed sample by sample. Their random parts depend on a seed.
using Samples = std::vector<float>;
constexpr int SAMPLE_RATE = 22050;

/// One layer of a sound. Its loudest sample is 1.
struct Layer {
    double seconds = 0;      // length of the layer, over which it fades away
    double from = 0, to = 0; // pitch at its start and end, in Hz; for noise: highest frequency
    double rise = 0.0005;    // seconds until it is at full volume
    bool steady = false;     // keeps its volume instead of fading away
    double waver = 0;        // how much pitch and volume drift at random
    double pace = 5;         // how many times a second pitch and volume drift

    // For noise
    double above = 30; // lowest frequency, in Hz; also used for throats (see below)
    double sharp = 0;  // 0: all frequencies below the pitch; above 0: only a band around it, which `sharp` narrows
    double grains = 0; // crackles a second; 0: a hiss

    // For throats, the voices of people and monsters
    std::string vowels = "a"; // first and last vowel: "oa" opens the mouth, "ao" closes it
    double size = 1;          // size of the creature: large ones sound deeper
    double breath = 0.1;      // share of breath in the voice
};

class Synthesis {
public:
    explicit Synthesis(uint32_t seed) : random_(seed) {}

    Samples noise(const Layer& layer);
    Samples tone(const Layer& layer);
    Samples ring(const Layer& layer); // struck metal
    Samples throat(const Layer& layer);

    /// Adds echoes that get softer and duller for `seconds`.
    void echo(Samples& sound, double seconds, double loud);
    /// Speech as heard over a radio: evenly loud, without low frequencies, and with some noise.
    Samples radio(const Samples& speech);

private:
    class Waver;
    class Filter;
    double random(); // -1 to 1
    uint32_t random_;
};

void add(Samples& sound, const Samples& other, double at, double loud);
/// Scales a sound so that its loudest sample is `loud`. `press` compresses it, as an overdriven recorder does.
void level(Samples& sound, double loud, double press = 0);
/// Cuts off the inaudible end.
void trim(Samples& sound);
/// Blends the end into the beginning, so that it can be repeated without a gap.
void closeLoop(Samples& sound, double seconds);
