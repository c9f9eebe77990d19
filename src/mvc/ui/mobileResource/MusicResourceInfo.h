#pragma once
#include <string>
#include <vector>

namespace qm {

/// The sounds that are downloaded into the file cache before the login.
struct MusicResourceInfo {
    static std::vector<std::string> getMusicResourceInfo(); // their addresses
};

} // namespace qm
