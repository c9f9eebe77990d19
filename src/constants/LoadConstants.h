#pragma once
#include <cstdint>
#include <string_view>

namespace qm {

/// The named loaders of the start, and how often each file is tried.
struct LoadConstants {
    static constexpr std::string_view VV_LOADER = "versionversionLoader"; // versions of the configuration files
    static constexpr std::string_view VERSION_LOADER = "versionLoader";   // versions of everything else
    static constexpr std::string_view RES_XML_LOADER = "resXmlLoader";    // configuration files
    static constexpr std::string_view UI = "ui";                          // UI bundles and fonts
    static constexpr std::string_view LOADING_UI = "loaidngUi";
    static constexpr std::string_view CREATE_ACHI_LOADER = "createAchiLoader";

    // Ids in "resXmlLoader", beside those of `AssetsConstants`.
    static constexpr std::string_view ABILITY = "abilityXML";
    static constexpr std::string_view BOX = "boxXML";
    static constexpr std::string_view MONSTER = "monster";

    static constexpr int32_t CDN_MAX_TRIES = 3, BACKUP_MAX_TRIES = 3;
};

/// What every battle is likely to need, loaded ahead.
struct PreloadConstants {
    static constexpr std::string_view preLoadWeapons[] = {"1", "315", "322", "606", "801", "901"};
    static constexpr std::string_view preLoadCharactor[] = {"2501"};
    static constexpr std::string_view preLoadAnimation[] = {"tpLowAnim1", "tpLowAnim2", "tpUpAnim1_siwangAnim_tp",
                                                            "tpUpAnim2_siwangAnim_tp"};
};

} // namespace qm
