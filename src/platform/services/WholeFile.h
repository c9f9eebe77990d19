#pragma once
#include <cstdint>
#include <filesystem>
#include <optional>
#include <span>
#include <string_view>
#include <vector>

/// Files as wholes; usable on any thread.
namespace WholeFile {
inline constexpr std::string_view UNFINISHED = ".part"; // ends the names of files that are being written

/// No empty, "." or ".." part, not absolute: such a path can't leave the folder that it is joined to.
bool staysBelow(std::string_view relative);
/// Nothing when there is no such plain file.
std::optional<std::vector<uint8_t>> read(const std::filesystem::path& path);
/// Makes missing folders, writes aside and renames. Throws `IoError`.
void write(const std::filesystem::path& path, std::span<const uint8_t> bytes);
} // namespace WholeFile
