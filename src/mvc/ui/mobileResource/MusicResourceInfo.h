#pragma once
#include <string>
#include <vector>

namespace qm {

/// The sounds that are in the file cache before the login.
struct MusicResourceInfo {
    static std::vector<std::string> getMusicResourceInfo(); // their addresses
};

} // namespace qm
