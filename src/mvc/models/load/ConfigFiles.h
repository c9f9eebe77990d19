#pragma once
#include "platform/core/ByteArray.h"

#include <span>
#include <string>
#include <string_view>

class Xml;

namespace qm {

/// A configuration file of the start: its address on both roots, and its share of the progress.
struct ConfigFile {
    std::string_view id;
    std::string (*url)();
    std::string (*backupUrl)(); // null: not loaded from the backup root
    int32_t weight = 1;
    bool versioned = true; // the main root's address contains the file's own version

    static std::span<const ConfigFile> all();
};

/// A table that is read from such a file, in the order in which they build on each other.
struct ConfigReader {
    std::string_view id;            // of the file
    void (*read)(const Xml&);       // none: only the logic worker reads it
    std::string_view handOver = ""; // its name for the logic worker; "": not handed over

    static std::span<const ConfigReader> all();
};

/// A table that comes as a row file.
struct RowTable {
    std::string_view id;
    void (*init)(ByteArray&);
    bool handedOver = false;

    static std::span<const RowTable> all();
};

} // namespace qm
