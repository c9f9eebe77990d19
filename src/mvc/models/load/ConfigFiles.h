#pragma once
#include "platform/core/ByteArray.h"

#include <span>
#include <string>
#include <string_view>

class Xml;

namespace qm {

/// A configuration file that the start loads: its addresses under the main and the backup root, and its share of the
/// progress.
struct ConfigFile {
    std::string_view id;
    std::string (*url)();
    std::string (*backupUrl)(); // null: not loaded from the backup root
    int32_t weight = 1;
    bool versioned = true; // the main root's address contains the file's own version

    static std::span<const ConfigFile> all();
};

/// A table that is read from a `ConfigFile`. `all` has the tables in the order in which they build on each other.
struct ConfigReader {
    std::string_view id;            // of the file
    void (*read)(const Xml&);       // null: only the logic worker reads the table
    std::string_view handOver = ""; // the file's name for the logic worker; "": not handed over

    static std::span<const ConfigReader> all();
};

/// A table that is read from a row file (see `BaseConfig`) instead of from XML.
struct RowTable {
    std::string_view id;
    void (*init)(ByteArray&);
    bool handedOver = false;

    static std::span<const RowTable> all();
};

} // namespace qm
