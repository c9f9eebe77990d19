#pragma once
#include <cstdint>
#include <string>
#include <vector>

/// Sounds worked out sample by sample. What is random in them follows from a seed.
using Samples = std::vector<float>;
constexpr int SAMPLE_RATE = 22050;

/// One thing that is heard. Its loudest sample is 1.
struct Layer {
    double seconds = 0;      // until it has faded away
    double from = 0, to = 0; // its pitch; of noise, up to where it reaches
    double rise = 0.0005;    // until it is there
    bool steady = false;     // doesn't fade
    double waver = 0;        // how much pitch and loudness drift,
    double pace = 5;         // so many times a second

    // Noise
    double above = 30; // nothing lower
    double sharp = 0;  // how narrow it is around its pitch; 0 leaves all that is lower
    double grains = 0; // so many crackles a second in place of a hiss

    // Throats
    std::string vowels = "a"; // "oa" opens, "ao" closes
    double size = 1;          // of its owner
    double breath = 0.1;      // against its voice
};

class Synthesis {
public:
    explicit Synthesis(uint32_t seed) : random_(seed) {}

    Samples noise(const Layer& layer);
    Samples tone(const Layer& layer);
    Samples ring(const Layer& layer); // struck metal
    Samples throat(const Layer& layer);

    /// Walls give back what is heard, ever softer and duller, for so long.
    void echo(Samples& sound, double seconds, double loud);
    /// As a radio hands speech on: even and loud, without lows, some noise around it.
    Samples radio(const Samples& speech);

private:
    class Waver;
    class Filter;
    double random(); // -1 to 1
    uint32_t random_;
};

void add(Samples& sound, const Samples& other, double at, double loud);
/// Makes the loudest sample so loud; with `press` the softer ones gain on it, as in what is too loud for its recorder.
void level(Samples& sound, double loud, double press = 0);
/// Cuts what can't be heard from the end.
void trim(Samples& sound);
/// Blends the end into the beginning, so that it can be repeated without a gap.
void closeLoop(Samples& sound, double seconds);
