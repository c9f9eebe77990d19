#pragma once
#include "platform/data/HashMap.h"
#include "platform/data/Xml.h"

namespace qm {

/// One version list of the resource server: asset key to version.
template <class Kind>
struct VersionList {
    struct Statics {
        HashMap<std::string> versions;
    };
    static Statics& s() { return perWorker<Statics>(); }
    static std::string version(const std::string& key) { return s().versions.getValue(key); } // "" when unknown
    static void fill(const Xml& list) {
        s().versions = {}; // what an earlier list held is gone
        for (const Xml& entry : list.children()) s().versions.push(entry.attr("key"), entry.attr("value"));
    }
};

/// Languages, UI bundles, sounds and pictures; the only one that the logic worker has too.
struct VersionConfig : VersionList<VersionConfig> {};

// 3D assets, by kind.
struct MapVersionConfig : VersionList<MapVersionConfig> {};
struct SkyboxVersionConfig : VersionList<SkyboxVersionConfig> {};
struct ChaVersionConfig : VersionList<ChaVersionConfig> {};
struct WeaponVersionConfig : VersionList<WeaponVersionConfig> {};
struct BoxWeaponVersionConfig : VersionList<BoxWeaponVersionConfig> {};
struct AdornmentVersionConfig : VersionList<AdornmentVersionConfig> {};
struct AnimVersionConfig : VersionList<AnimVersionConfig> {};

} // namespace qm
