#pragma once
#include "config/ServerConfig.h"
#include "config/VersionConfig.h"

namespace qm {

/// A folder on the resource server: its path below a root, with its version.
struct AssetFolder {
    std::string path; // "assets/act.12/"

    template <class Versions>
    static AssetFolder of(std::string_view path, const std::string& versionKey) {
        return {std::string(path) + "." + Versions::version(versionKey) + "/"};
    }
    static AssetFolder of(std::string_view path, const std::string& versionKey) {
        return of<VersionConfig>(path, versionKey);
    }

    std::string url(std::string_view file) const { return ServerConfig::s().res_url + path + std::string(file); }
    std::string backup(std::string_view file) const {
        return ServerConfig::s().res_url_backup + path + std::string(file);
    }
};

} // namespace qm
