/*
 * Puts together the addresses of configuration files, language files, UI bundles and folders of
 * sounds and pictures. An operation takes the main or the backup root from `ServerConfig` and
 * hands it to a helper that adds path and version; macros write most of these pairs. Nothing is
 * cached, so a changed root or version shows in the next call. The roots and the configuration
 * version must therefore be set before the first call, the version tables before the files they
 * cover, and `ResourceConfig::fill` must run before a bundle is asked for.
 */
#include "config/ResourceUrl.h"

#include "config/ServerConfig.h"
#include "config/VersionConfig.h"
#include "constants/PlatformConstants.h"
#include "hub/PreLoader.h"
#include "platform/data/Xml.h"

namespace qm {

ResourceUrl::Statics& ResourceUrl::s() { return perWorker<Statics>(); }

namespace {

// Paths are appended to the root as they stand, so it has to end in "/".
const std::string& mainRoot() { return ServerConfig::s().res_url; }
const std::string& backupRoot() { return ServerConfig::s().res_url_backup; }

// The version stands in the folder's name and covers all files in it: with `res_version` 5,
// "box/box.qmdt" becomes "config.5/box/box.qmdt" below the root.
std::string configFile(const std::string& root, std::string_view path) {
    return (root + "config." + ServerConfig::s().res_version + "/").append(path);
}
// `name` is the key for both the path and the version, and the suffix goes between the two. With
// the path "ui/logo", the suffix "_a" and version 3, the address ends in "ui/logo_a.3.reel".
std::string bundle(const std::string& root, const std::string& name, std::string_view suffix = "") {
    std::string path = root + ResourceConfig::s().dict.getValue(name);
    return path.append(suffix) + "." + VersionConfig::version(name) + ".reel";
}
// The files of a folder share its version: "sound/weapon" with version 4 gives
// "assets/sound/weapon.4/". The caller appends the file name to the closing "/".
std::string folder(const std::string& root, std::string_view path, const std::string& versionKey) {
    return (root + "assets/").append(path) + "." + VersionConfig::version(versionKey) + "/";
}

} // namespace

// An operation and its twin on the backup root.
#define CONFIG_FILE_TWIN(name, twin, path)                                   \
    std::string ResourceUrl::name() { return configFile(mainRoot(), path); } \
    std::string ResourceUrl::twin() { return configFile(backupRoot(), path); }
// Forms the twin's name by adding `_backup`. An operation whose twin is named otherwise, such as
// `randomName_xml`, needs `CONFIG_FILE_TWIN`.
#define CONFIG_FILE(name, path) CONFIG_FILE_TWIN(name, name##_backup, path)
// `key` has to stand in both `ResourceConfig` and `VersionConfig`, as `bundle` looks it up in
// each.
#define BUNDLE(name, key)                                               \
    std::string ResourceUrl::name() { return bundle(mainRoot(), key); } \
    std::string ResourceUrl::name##_backup() { return bundle(backupRoot(), key); }
// Path and version key are given apart because they differ: "achi" has its version under
// "achiPic".
#define FOLDER(name, path, versionKey)                                               \
    std::string ResourceUrl::name() { return folder(mainRoot(), path, versionKey); } \
    std::string ResourceUrl::name##_backup() { return folder(backupRoot(), path, versionKey); }

// --- Configuration files -----------------------------------------------------------------------------------------

CONFIG_FILE(version_xml, "version.qmdt")
CONFIG_FILE(map_version_xml, "mapVersion.qmdt")
CONFIG_FILE(cha_version_xml, "chaVersion.qmdt")
CONFIG_FILE(weapon_version_xml, "weaponVersion.qmdt")
CONFIG_FILE(box_weapon_version_xml, "boxWeaponVersion.qmdt")
CONFIG_FILE(adornment_version_xml, "adornmentVersion.qmdt")
CONFIG_FILE(skybox_version_xml, "skyboxVersion.qmdt")
CONFIG_FILE(anim_version_xml, "animVersion.qmdt")
CONFIG_FILE(shield_xml, "shield.qmdt")
CONFIG_FILE(shield2_xml, "shield2.qmdt")
CONFIG_FILE_TWIN(randomName_xml, randomName_backup, "randomName.qmdt")
CONFIG_FILE(resource_xml, "resource.qmdt")
CONFIG_FILE(room_xml, "roomConfig.qmdt")
CONFIG_FILE(battle_resource_xml, "battleresult/battleResult.qmdt")
CONFIG_FILE(prop_xml, "props/props.qmdt")
CONFIG_FILE(animation_xml, "anim/animConfig.qmdt")
CONFIG_FILE(task_xml, "task/tasks.qmdt")
CONFIG_FILE(act_xml, "act/act.qmdt")
CONFIG_FILE(gift_xml, "act/codeGift.qmdt")
CONFIG_FILE(tool_xml, "toolConfig/toolConfig.qmdt")
CONFIG_FILE(level_xml, "level/level.qmdt")
CONFIG_FILE(reward_xml, "task/reward_cost.qmdt")
CONFIG_FILE(shortcut_token_xml, "token/token_release.qmdt")
CONFIG_FILE(shortcut_strings_xml, "token/strings.qmdt")
CONFIG_FILE(shortcut_icon, "token/icon.qmdt")
CONFIG_FILE(achi_init_xml, "achi_init/achiInitConfig.qmdt")
CONFIG_FILE(gongdi_xml, "mapxml/gongdi.qmdt")
CONFIG_FILE(sysmsg_xml, "sysmsg/sysmsg.qmdt")
CONFIG_FILE(effect_xml, "effect/effect.qmdt")
CONFIG_FILE(hotProps_xml, "props/hotProps.qmdt")
CONFIG_FILE(achi_xml, "achi/achi.qmdt")
CONFIG_FILE(loadcontents_xml, "battleloading/loadContents.qmdt")
CONFIG_FILE(topType_xml, "top/type.qmdt")
CONFIG_FILE(anno_xml, "announcement.qmdt")
CONFIG_FILE(produce_xml, "produce/produce.qmdt")
CONFIG_FILE(vip_xml, "vip/vip.qmdt")
CONFIG_FILE(zserver_xml, "zserver/zserver.qmdt")
CONFIG_FILE(monster, "Survive/monster.qmdt")
CONFIG_FILE(survi_rw_xml, "Survive/survive_reward.qmdt")
CONFIG_FILE(challenge_xml, "challenge/challenge.qmdt")
CONFIG_FILE(monster_animation, "anim/animNPCConfig.qmdt")
CONFIG_FILE(ladder_xml, "ladder/ladderLevel.qmdt")
CONFIG_FILE(ladder_rules_xml, "ladder/ladderRules.qmdt")
CONFIG_FILE(show_animation_xml, "anim/animShowConfig.qmdt")
CONFIG_FILE(evil_animation_xml, "anim/animEvilConfig.qmdt")
CONFIG_FILE(shootRangeXML, "range/reward.qmdt")
CONFIG_FILE(range_rules_xml, "range/rangeRules.qmdt")
CONFIG_FILE(complaints_rules_xml, "complaints/complaints.qmdt")
CONFIG_FILE(configs_xml, "configResource.qmdt")
CONFIG_FILE(box_xml, "box/box.qmdt")
CONFIG_FILE(ability_xml, "ability/abilities.qmdt")
CONFIG_FILE(disc_xml, "props/discount.qmdt")
CONFIG_FILE(loadingPic, "loading.jpg")

std::string ResourceUrl::getConfigUrl(std::string_view name) { return configFile(mainRoot(), name); }
std::string ResourceUrl::getConfigUrl_backup(std::string_view name) { return configFile(backupRoot(), name); }

// The number is part of the file name, so each version of the list has its own address: "12" gives
// "versionversion.12.qmdt".
std::string ResourceUrl::version_version_xml(std::string_view versionNum) {
    return configFile(mainRoot(), "versionversion.").append(versionNum) + ".qmdt";
}
std::string ResourceUrl::version_version_xml_backup() { return configFile(backupRoot(), "versionversion.qmdt"); }

// The "1" is fixed text. Neither `VersionConfig` nor `ResourceConfig` takes part, so the loading
// screen can be fetched before they are filled. The file on the backup root has another name.
std::string ResourceUrl::loading_ui() { return configFile(mainRoot(), "loading.1.reel"); }
std::string ResourceUrl::loading_ui_backup() { return configFile(backupRoot(), "loading.reel"); }

// --- Languages ---------------------------------------------------------------------------------------------------

namespace {
/// The publisher of edition 12 serves its own texts, and has no second server for them.
std::string languageFile(const std::string& root, const std::string& file, const std::string& versionKey) {
    std::string name = file + "." + VersionConfig::version(versionKey);
    // `root` has no part in this branch, so an operation and its twin return the same address.
    // With version 8, "res_zh" becomes "res_zh.8.json" here and "assets/res_zh.8.qmdt" below.
    if (PreLoader::s().PLATFORM == PlatformConstants::P_maltor) return ResourceUrl::s().maltorLanUrl + name + ".json";
    return root + "assets/" + name + ".qmdt";
}
} // namespace

// File and version key belong together: "res_zh" goes with "language", "act_zh" with
// "actLanguage".
std::string ResourceUrl::lanuage_json() { return languageFile(mainRoot(), "res_zh", "language"); }
std::string ResourceUrl::lanuage_json_backup() { return languageFile(backupRoot(), "res_zh", "language"); }
std::string ResourceUrl::act_lanuage_json() { return languageFile(mainRoot(), "act_zh", "actLanguage"); }
std::string ResourceUrl::act_lanuage_json_backup() { return languageFile(backupRoot(), "act_zh", "actLanguage"); }

// --- UI bundles and fonts ----------------------------------------------------------------------------------------

std::string ResourceUrl::getReelUrl(const std::string& name, std::string_view plantform) {
    return bundle(mainRoot(), name, plantform);
}
std::string ResourceUrl::getReelBackup(const std::string& name, std::string_view plantform) {
    return bundle(backupRoot(), name, plantform);
}
std::string ResourceUrl::getLogo(std::string_view plantform) { return getReelUrl("logo", plantform); }
std::string ResourceUrl::getLogo_backup(std::string_view plantform) { return getReelBackup("logo", plantform); }

// The key is the bundle's name in the resource list and may differ from the operation's:
// `common_ui` reads "uiReel".
BUNDLE(evil_ui, "evilUI")
BUNDLE(icon, "icon")
BUNDLE(inBattle_ui, "inBattleReel")
BUNDLE(train_ui, "trainReel")
BUNDLE(morvane_ui, "morvaneUi")
BUNDLE(task_ui, "taskuiReel")
BUNDLE(mobile_ui, "VDMobile")
BUNDLE(ws_ui, "wsReel")
BUNDLE(common_ui, "uiReel")
BUNDLE(hall_ui, "hallReel")
BUNDLE(local_ui, "localReel")
BUNDLE(battle_loading, "battleLoadingReel")
BUNDLE(weaponKillIcon, "weaponKillIcon")
BUNDLE(assets_battle_ui_static_atf, "assets_static_atf")
BUNDLE(font_ui, "font")
BUNDLE(assets_battle_ui_weapon_atf, "assets_weapon_atf")
BUNDLE(team_ui, "teamUI")
BUNDLE(battleResult_ui, "battleResult")
BUNDLE(vip_ui, "vipUI")

// --- Folders -----------------------------------------------------------------------------------------------------

FOLDER(characterSound, "sound/character", "soundCha")
FOLDER(systemSound, "sound/system", "soundSys")
FOLDER(weaponSound, "sound/weapon", "soundWeapon")
FOLDER(ambientSound, "sound/ambient", "soundAmbient")
FOLDER(achi_image, "achi", "achiPic")
FOLDER(buff_image, "buff", "buffPic")
FOLDER(reward_image, "reward", "rewardPic")
FOLDER(load_icon_image, "load_icon", "loadIconPic")
FOLDER(monster_npc, "NPC", "npcUI")

std::string ResourceUrl::radioSound() { return folder(mainRoot(), "sound/radio", "soundRadio") + "english/"; }
// The version belongs to "sound/radio", and "english/" lies below it, as in
// "assets/sound/radio.2/english/".
std::string ResourceUrl::radioSound_backup() { return folder(backupRoot(), "sound/radio", "soundRadio") + "english/"; }

namespace {
// Doesn't go through `bundle`: the path is fixed and the version comes from `AnimVersionConfig`.
// That table has to be filled first, while the resource list is not needed.
std::string npcAnimation(const std::string& root) {
    return root + "assets/animation/animationNPC." + AnimVersionConfig::version("animationNPC") + ".reel";
}
} // namespace
std::string ResourceUrl::npc_animation() { return npcAnimation(mainRoot()); }
std::string ResourceUrl::npc_animation_backup() { return npcAnimation(backupRoot()); }

// --- ResourceConfig ----------------------------------------------------------------------------------------------

ResourceConfig::Statics& ResourceConfig::s() { return perWorker<Statics>(); }

// Adds to `dict` without emptying it, so names from an earlier list stay. The "url" text is stored
// as it is; `bundle` later puts the root before it and the suffix, version and extension after it.
void ResourceConfig::fill(const Xml& resourceList) {
    for (const Xml& entry : resourceList.children()) s().dict.push(entry.attr("name"), entry.attr("url"));
}

} // namespace qm
