#pragma once
#include "platform/core/ByteArray.h"
#include "platform/core/Function.h"

#include <string>
#include <vector>

/// Files below the storage folder's "files", and nothing else: a name with an empty, "." or ".." part or an absolute
/// one throws `ArgumentError`, whatever address it came from. Parts are joined by "/".
namespace Files {
struct Entry {
    std::string name; // relative to the folder that was asked for
    int64_t size;
};

std::string path(std::string_view relative);    // absolute
std::string address(std::string_view relative); // "file://" and the path, for `UrlLoader`
bool exists(std::string_view relative);
int64_t size(std::string_view relative);        // 0 when absent
Ref<ByteArray> read(std::string_view relative); // empty when absent
/// The files of one folder whose names fit a pattern ("*.jpg;*.png"), by name.
std::vector<Entry> list(std::string_view folder, std::string_view patterns = "*");
/// The files at any depth below a folder; "" is all there are.
std::vector<Entry> walk(std::string_view folder = "");

/// Takes the bytes before it returns, makes missing folders, writes aside and renames, so that a half file never
/// appears. Then `done` with whether it worked, on a later turn.
void writeAsync(std::string_view relative, const Ref<ByteArray>& bytes, Function<void(bool)> done = {});
/// The same at once; throws `IoError`.
void write(std::string_view relative, const ByteArray& bytes);
void remove(std::string_view relative);
} // namespace Files
