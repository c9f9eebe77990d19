#pragma once
#include <string>
#include <string_view>
#include <unordered_map>

namespace qm {

/// A URL split into its parts.
struct SmartURL {
    explicit SmartURL(std::string_view address);

    std::string rawString; // as it was given
    std::string protocol = "http";
    std::string host; // "" for local files and relative addresses
    int port = 80;
    std::string path;
    std::string queryString; // without "?"
    std::unordered_map<std::string, std::string> queryObject;
    int queryLength = 0;

    const std::string& toString() const { return rawString; }
};

} // namespace qm
