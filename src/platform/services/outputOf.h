#pragma once
#include <optional>
#include <string>
#include <vector>

/// What a program writes until it ends: nothing when it fails, none when it can't be started. The words are its name
/// and its arguments, which no shell reads.
std::optional<std::string> outputOf(std::vector<std::string> words);
