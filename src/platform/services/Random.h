#pragma once
#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

/// Chance, one source a worker.
namespace Random {
double random(); // uniform in [0, 1)

// For tests: the same draws from the same seed, or the very next draws.
void seed(uint64_t number);
void script(std::vector<double> draws);

inline constexpr std::string_view LETTERS_AND_DIGITS = "0123456789ABCDEFGHIJKLMNOPQRSTUVWXYZabcdefghijklmnopqrstuvwxyz";
/// From the system's own source, each character with equal chance: for ids and keys that nobody may guess or share.
std::string secureToken(int length, std::string_view alphabet = LETTERS_AND_DIGITS);
} // namespace Random
