/*
 * Declares the lookup of resource addresses and the table of bundle paths that it rests on. A
 * caller asks for an address on the main root, and asks the twin when it wants the backup root.
 * Configuration files and the loading screen need only what `ServerConfig` holds. Bundles take
 * their path from `ResourceConfig`, which has to be filled from the resource list first; that list
 * is itself a configuration file, `resource_xml`, so it can be fetched while the table is still
 * empty.
 */
#pragma once
#include "platform/data/HashMap.h"

#include <string>

class Xml;

namespace qm {

/// The address of everything on the resource server. Each operation has a twin, usually named `..._backup`, with the
/// same path below the backup root. Addresses are put together when asked for: most need `VersionConfig`, bundles also
/// `ResourceConfig`.
///
/// Configuration files stand here without their own version; whoever loads one from the main root adds it.
struct ResourceUrl {
    // The only state of `ResourceUrl` itself, kept per worker. It has to be set before that
    // edition's language files are asked for.
    struct Statics {
        std::string maltorLanUrl; // where the language files of edition 12 lie
    };
    static Statics& s();

    // --- Configuration files -------------------------------------------------------------------------------------
    static std::string version_xml(), version_xml_backup();
    static std::string map_version_xml(), map_version_xml_backup();
    static std::string cha_version_xml(), cha_version_xml_backup();
    static std::string weapon_version_xml(), weapon_version_xml_backup();
    static std::string box_weapon_version_xml(), box_weapon_version_xml_backup();
    static std::string adornment_version_xml(), adornment_version_xml_backup();
    static std::string skybox_version_xml(), skybox_version_xml_backup();
    static std::string anim_version_xml(), anim_version_xml_backup();
    static std::string shield_xml(), shield_xml_backup();
    static std::string shield2_xml(), shield2_xml_backup();
    // The twin has no "_xml" in its name.
    static std::string randomName_xml(), randomName_backup();
    static std::string resource_xml(), resource_xml_backup();
    static std::string room_xml(), room_xml_backup();
    static std::string battle_resource_xml(), battle_resource_xml_backup();
    static std::string prop_xml(), prop_xml_backup();
    static std::string animation_xml(), animation_xml_backup();
    static std::string task_xml(), task_xml_backup();
    static std::string act_xml(), act_xml_backup();
    // Lies in "act/", beside the file of `act_xml`.
    static std::string gift_xml(), gift_xml_backup();
    static std::string tool_xml(), tool_xml_backup();
    static std::string level_xml(), level_xml_backup();
    // Lies in "task/". The rewards of survival battles and of the shooting range have files of
    // their own, `survi_rw_xml` and `shootRangeXML`.
    static std::string reward_xml(), reward_xml_backup();
    static std::string shortcut_token_xml(), shortcut_token_xml_backup();
    static std::string shortcut_strings_xml(), shortcut_strings_xml_backup();
    // The address ends in ".qmdt", unlike that of `loadingPic`, which ends in ".jpg".
    static std::string shortcut_icon(), shortcut_icon_backup();
    static std::string achi_init_xml(), achi_init_xml_backup();
    static std::string gongdi_xml(), gongdi_xml_backup();
    static std::string sysmsg_xml(), sysmsg_xml_backup();
    static std::string effect_xml(), effect_xml_backup();
    static std::string hotProps_xml(), hotProps_xml_backup();
    static std::string achi_xml(), achi_xml_backup();
    static std::string loadcontents_xml(), loadcontents_xml_backup();
    static std::string topType_xml(), topType_xml_backup();
    static std::string anno_xml(), anno_xml_backup();
    static std::string produce_xml(), produce_xml_backup();
    static std::string vip_xml(), vip_xml_backup();
    static std::string zserver_xml(), zserver_xml_backup();
    // The folder is "Survive/" with a capital letter, which matters on a server that tells case
    // apart.
    static std::string monster(), monster_backup();
    static std::string survi_rw_xml(), survi_rw_xml_backup();
    static std::string challenge_xml(), challenge_xml_backup();
    // Lies in "anim/" with the other animation files, not in "Survive/" with `monster`.
    static std::string monster_animation(), monster_animation_backup();
    static std::string ladder_xml(), ladder_xml_backup();
    static std::string ladder_rules_xml(), ladder_rules_xml_backup();
    static std::string show_animation_xml(), show_animation_xml_backup();
    static std::string evil_animation_xml(), evil_animation_xml_backup();
    static std::string shootRangeXML(), shootRangeXML_backup();
    static std::string range_rules_xml(), range_rules_xml_backup();
    static std::string complaints_rules_xml(), complaints_rules_xml_backup();
    // Not the file of `resource_xml`: this one is "configResource.qmdt", the other
    // "resource.qmdt".
    static std::string configs_xml(), configs_xml_backup();
    static std::string box_xml(), box_xml_backup();
    static std::string ability_xml(), ability_xml_backup();
    static std::string disc_xml(), disc_xml_backup();
    // `name` is the path below the configuration folder with its extension: "box/box.qmdt" gives
    // the same address as `box_xml`.
    static std::string getConfigUrl(std::string_view name), getConfigUrl_backup(std::string_view name);
    /// The versions of the configuration files; the list on the backup root has none itself.
    static std::string version_version_xml(std::string_view versionNum), version_version_xml_backup();

    // --- The loading screen --------------------------------------------------------------------------------------
    static std::string loading_ui(), loading_ui_backup();
    // Lies in the configuration folder, so its address changes with `res_version`.
    static std::string loadingPic(), loadingPic_backup();

    // --- Languages -----------------------------------------------------------------------------------------------
    static std::string lanuage_json(), lanuage_json_backup();
    // Has a version key of its own, so these texts can change without the main ones.
    static std::string act_lanuage_json(), act_lanuage_json_backup();

    // --- UI bundles and fonts; the edition's suffix is no part of the name that the version stands under ---------
    static std::string getReelUrl(const std::string& name, std::string_view plantform = "");
    // `name` is a key of `ResourceConfig::dict`, not a path.
    static std::string getReelBackup(const std::string& name, std::string_view plantform = "");
    // The suffix has no default here; pass "" for an address without one.
    static std::string getLogo(std::string_view plantform), getLogo_backup(std::string_view plantform);
    // From here on each pair stands for one fixed key and takes no suffix. `getReelUrl` with that
    // key gives the same address, as "evilUI" does for `evil_ui`.
    static std::string evil_ui(), evil_ui_backup();
    static std::string icon(), icon_backup();
    static std::string inBattle_ui(), inBattle_ui_backup();
    static std::string train_ui(), train_ui_backup();
    static std::string morvane_ui(), morvane_ui_backup();
    static std::string task_ui(), task_ui_backup();
    static std::string mobile_ui(), mobile_ui_backup();
    static std::string ws_ui(), ws_ui_backup();
    static std::string common_ui(), common_ui_backup();
    static std::string hall_ui(), hall_ui_backup();
    static std::string local_ui(), local_ui_backup();
    static std::string battle_loading(), battle_loading_backup();
    static std::string weaponKillIcon(), weaponKillIcon_backup();
    // The address ends in ".reel" like those of the other bundles, whatever the name says.
    static std::string assets_battle_ui_static_atf(), assets_battle_ui_static_atf_backup();
    static std::string font_ui(), font_ui_backup();
    static std::string assets_battle_ui_weapon_atf(), assets_battle_ui_weapon_atf_backup();
    static std::string team_ui(), team_ui_backup();
    static std::string battleResult_ui(), battleResult_ui_backup();
    static std::string vip_ui(), vip_ui_backup();

    // --- Folders of sounds and pictures, each with "/" at its end ------------------------------------------------
    static std::string characterSound(), characterSound_backup();
    static std::string systemSound(), systemSound_backup();
    static std::string weaponSound(), weaponSound_backup();
    // Ends in "english/" below the versioned folder, while the other folders here end with the
    // versioned one.
    static std::string radioSound(), radioSound_backup();
    static std::string ambientSound(), ambientSound_backup();
    // A new version changes the addresses of all pictures in the folder at once, since the version
    // is in the folder's name.
    static std::string achi_image(), achi_image_backup();
    static std::string buff_image(), buff_image_backup();
    static std::string reward_image(), reward_image_backup();
    static std::string load_icon_image(), load_icon_image_backup();
    // The path is "NPC", but the version stands under "npcUI".
    static std::string monster_npc(), monster_npc_backup();

    // A single file, not a folder, with its version from `AnimVersionConfig`.
    static std::string npc_animation(), npc_animation_backup();
};

/// The paths of bundles and folders by name, without version and extension.
struct ResourceConfig {
    struct Statics {
        // Each value is the part of an address between the root and the suffix.
        HashMap<std::string> dict;
    };
    static Statics& s();
    // Can be called for several lists: the names of each are added to those already there.
    static void fill(const Xml& resourceList);
};

} // namespace qm
