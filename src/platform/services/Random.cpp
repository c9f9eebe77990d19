/*
 * Draws numbers from a generator that each worker has to itself, and tokens from libsodium, which
 * `seed` and `script` don't touch.
 */
#include "platform/services/Random.h"

#include "platform/core/Errors.h"
#include "platform/core/PerWorker.h"

#include <deque>
#include <random>
#include <sodium.h>

namespace {
struct Source {
    std::mt19937_64 engine{std::random_device{}()};
    std::deque<double> scripted;
};
} // namespace

double Random::random() {
    Source& source = perWorker<Source>();
    // Scripted draws go first and leave the engine where it was; seeding doesn't clear them.
    if (!source.scripted.empty()) {
        double draw = source.scripted.front();
        source.scripted.pop_front();
        return draw;
    }
    return static_cast<double>(source.engine() >> 11) * 0x1p-53; // as many bits as a double holds, so never 1
}

void Random::seed(uint64_t number) { perWorker<Source>().engine.seed(number); }
void Random::script(std::vector<double> draws) { perWorker<Source>().scripted.assign(draws.begin(), draws.end()); }

std::string Random::secureToken(int length, std::string_view alphabet) {
    if (alphabet.empty()) throw ArgumentError("a token needs an alphabet");
    // May be called repeatedly: only a negative result is a failure.
    if (sodium_init() < 0) throw Error("no random source");
    std::string token;
    // Unlike a remainder, this favours no character, whatever the alphabet's size.
    for (int i = 0; i < length; ++i) token += alphabet[randombytes_uniform(static_cast<uint32_t>(alphabet.size()))];
    return token;
}
