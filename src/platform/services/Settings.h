#pragma once
#include <filesystem>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

/// What a run is told from outside: service addresses, keys, loader parameters ("loader.*"), the storage folder. Never
/// logged. In order: command line, `--config` files, the file "settings" in the storage folder, defaults. A file holds
/// lines `key=value`; those that begin with "#" are comments.
///
/// They belong to the worker that called `start` and to all workers that it starts. Without `start` (tests) there are
/// none, and the storage folder is a temporary one that goes with the last of these workers.
namespace Settings {
/// Takes `--set key=value`, `--config FILE` and `--data DIR` out of the words and gives back the others. Throws
/// `ArgumentError` on a broken one. Without `--data` the storage folder is the user's own for this application.
std::vector<std::string> start(const std::vector<std::string>& words, std::string_view application = "client");

/// Absent differs from empty.
std::optional<std::string> text(std::string_view key);
double number(std::string_view key, double otherwise = 0);

void set(std::string_view key, std::string_view value); // for this run, before all others
/// Lines as in a file, behind all others.
void addDefaults(std::string_view lines);

std::filesystem::path folder(); // the storage folder, made if missing
} // namespace Settings
