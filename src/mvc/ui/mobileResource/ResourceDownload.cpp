/*
 * Decides from the configuration which files each kind needs, and compares their addresses with
 * the file cache. Maps, evils, characters and weapons need a model and a material for each entry,
 * while animations and sounds are plain lists of addresses. The fetches set the status text and
 * hand the work to the shared `Mesh3DLoadThread`. `_dictAnim` carries the collected animations
 * from the test to the fetch.
 */
#include "mvc/ui/mobileResource/ResourceDownload.h"

#include "config/AnimConfig.h"
#include "config/PropConfig.h"
#include "config/RoomConfig.h"
#include "config/ServerConfig.h"
#include "config/VersionConfig.h"
#include "loading/FileCacherManager.h"
#include "loading/Mesh3DLoadThread.h"
#include "mvc/ui/mobileResource/MusicResourceInfo.h"
#include "mvc/vo/commodity/EvilVO.h"
#include "mvc/vo/commodity/WeaponVO.h"
#include "mvc/vo/player/AnimVO.h"

#include <algorithm>

namespace qm {

namespace {

bool isKept(const std::string& address) { return FileCacherManager::instance().hasBackUp(address); }

template <class Item>
bool hasModel(const Ref<Item>& item) {
    return isKept(item->modelUrl()) && isKept(item->materialUrl());
}

/// Goods with a negative currency can't be had at all, so their files aren't needed.
template <class Goods>
bool isKeptOrNotSold(const Ref<Goods>& goods) {
    return goods->currencyType() < 0 || hasModel(goods);
}

// Collects the animation files of weapons that can be had, as addresses under the file's name.
HashMap<std::string> weaponAnimations() {
    HashMap<std::string> addresses;
    for (const Ref<WeaponVO>& weapon : PropConfig::instance().weapons.getArray()) {
        if (weapon->currencyType() < 0) continue;
        // A weapon names two animations: one by `fpAnim` directly, the other by `tpAnim` behind a
        // fixed prefix.
        for (const std::string& key : {weapon->fpAnim, "tpUpAnim1_" + weapon->tpAnim}) {
            const Ref<AnimVO> animation = AnimConfig::s().anims.getValue(key);
            // A key without an entry in `AnimConfig` names no file, so there is nothing to test or
            // fetch for it.
            if (!animation) continue;
            const std::string file = animation->config.attr("reel");
            // The version is part of the address, so a kept file of another version doesn't count
            // as present.
            addresses.push(file, ServerConfig::s().res_url + "assets/animation/" + file + "." +
                                     AnimVersionConfig::version(file) + ".reel");
        }
    }
    return addresses;
}

Mesh3DLoadThread& loader() { return Mesh3DLoadThread::instance(); }

} // namespace

// --- Tests -------------------------------------------------------------------------------------------------------

bool ResourceDownload::hasMapBackUp() {
    // `all_of` is true for an empty list, so the configuration must be loaded before the tests;
    // otherwise a kind would pass as complete.
    return std::ranges::all_of(RoomConfig::instance().usableMpas, hasModel<MapConfig>);
}

// Unlike characters and weapons, evils are needed whatever their currency.
bool ResourceDownload::hasEvilBackUp() {
    return std::ranges::all_of(PropConfig::instance().evils.getArray(), hasModel<EvilVO>);
}

bool ResourceDownload::hasCharacterBackUp() {
    return std::ranges::all_of(PropConfig::instance().characters.getArray(), isKeptOrNotSold<CharacterVO>);
}

bool ResourceDownload::hasWeaponBackUp() {
    return std::ranges::all_of(PropConfig::instance().weapons.getArray(), isKeptOrNotSold<WeaponVO>);
}

bool ResourceDownload::hasAnimsBackUp() {
    // Collected once and kept while files are missing, so that `downloadAnims` needn't go through
    // the weapons again. Once all are there, the map is dropped.
    if (!_dictAnim) _dictAnim = weaponAnimations();
    if (!std::ranges::all_of(_dictAnim->getArray(), isKept)) return false;
    _dictAnim.reset();
    return true;
}

bool ResourceDownload::hasMusicBackUp() {
    return std::ranges::all_of(MusicResourceInfo::getMusicResourceInfo(), isKept);
}

// --- Fetches -----------------------------------------------------------------------------------------------------

void ResourceDownload::downloadMap() {
    _downloadName = "正在下载地图资源";
    loader().loadMapOffLine(RoomConfig::instance().usableMpas);
}

void ResourceDownload::downloadEvils() {
    _downloadName = "正在下载生化资源";
    loader().loadEvilsOffLine();
}

void ResourceDownload::downloadCharacter() {
    _downloadName = "正在下载角色资源";
    loader().loadCharacter();
}

void ResourceDownload::downloadWeapon() {
    _downloadName = "正在下载武器资源";
    loader().loadWeapon();
}

void ResourceDownload::downloadAnims() {
    _downloadName = "正在下载动画资源";
    // Taken before the reset, which ends the map in `_dictAnim`. Without an earlier test the
    // addresses are collected here.
    const HashMap<std::string> addresses = _dictAnim ? *_dictAnim : weaponAnimations();
    _dictAnim.reset();
    loader().loadAnimationOffLine(addresses);
}

void ResourceDownload::downloadMusic() {
    _downloadName = "正在下载音效资源";
    // Set before the load starts, so that the loader has the same source of addresses as
    // `hasMusicBackUp`.
    loader().getMusicResourceInfo = MusicResourceInfo::getMusicResourceInfo;
    loader().loadMusicOffLine();
}

} // namespace qm
