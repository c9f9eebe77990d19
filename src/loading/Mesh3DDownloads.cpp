// Downloads into the file cache, made before a battle needs the files.
#include "config/LanManager.h"
#include "config/MapConfig.h"
#include "config/PropConfig.h"
#include "config/ServerConfig.h"
#include "config/VersionConfig.h"
#include "loading/BulkProgressEvent.h"
#include "loading/FileCacherManager.h"
#include "loading/LoadManager.h"
#include "loading/Mesh3DLoadThread.h"
#include "mvc/facade/ApplicationConstants.h"
#include "mvc/facade/ApplicationFacade.h"
#include "mvc/vo/commodity/EvilVO.h"
#include "mvc/vo/commodity/WeaponVO.h"

namespace qm {

// One row of fixed settings for each DownloadId. LoadManager keeps the loader under the name in
// `loader`, so openDownload and onDownloadComplete both have to take it from here.
struct Mesh3DLoadThread::DownloadRules {
    const char* loader;
    const char* text; // key of the text shown with its progress; null for none
    // If true, each progress event restarts the shared stuck timer. When that timer fires, it
    // calls the download's `onError`, just as a failed file would.
    bool watched;
};

const Mesh3DLoadThread::DownloadRules& Mesh3DLoadThread::rules(DownloadId id) {
    // Rows are picked by position, so they must stay in the order of DownloadId.
    static constexpr DownloadRules table[] = {
        {"mapLoader", "loading_loadmap", false},  {"EvilLoad", nullptr, true},
        {"CharacterLoad", nullptr, true},         {"WeaponLoad", nullptr, true},
        {"animLoader", "loading_loadmap", false}, {"MusicLoad", nullptr, true},
    };
    return table[id];
}

namespace {
bool isKept(const std::string& address) { return FileCacherManager::instance().hasBackUp(address); }
} // namespace

// Reuses a loader still registered under this name, unless some of its items failed; then a new
// one takes its place.
Mesh3DLoadThread::Load& Mesh3DLoadThread::openDownload(DownloadId id) {
    Load& load = downloads_[id];
    load.loader = loaderNamed(rules(id).loader, true);
    return load;
}

void Mesh3DLoadThread::loadMapOffLine(const std::vector<Ref<MapConfig>>& mapList) {
    Load& load = openDownload(MAPS);
    for (const Ref<MapConfig>& map : mapList) {
        // A map is skipped only if both of its files are cached. If one is missing, both are
        // added.
        if (isKept(map->modelUrl()) && isKept(map->materialUrl())) continue;
        add(load, map->key + "_model", map->modelUrl(), Value::record({{"weight", map->modelWeight}}));
        add(load, map->key + "_material", map->materialUrl(), Value::record({{"weight", map->materialWeight}}));
    }
    // If every map was skipped, `start` calls `onComplete` at once, so RESOURCE_DOWNLOAD_COMPLETE
    // is sent even when there is nothing to fetch.
    start(load, true);
}

// Adds every file without asking isKept first. Keys and addresses are the same as those addEvil
// uses for the main resource root; change them together, or the battle will ask for addresses that
// were never cached.
void Mesh3DLoadThread::loadEvilsOffLine() {
    Load& load = openDownload(EVILS);
    for (const Ref<EvilVO>& evil : PropConfig::instance().evils.getArray()) {
        add(load, evil->name + "_material", evil->materialUrl());
        add(load, evil->name + "_model", evil->modelUrl());
    }
    add(load, "evil_animation",
        ServerConfig::s().res_url + "assets/animation/animationEvil." + AnimVersionConfig::version("animationEvil") +
            ".reel");
    start(load, true);
}

void Mesh3DLoadThread::loadCharacter() {
    Load& load = openDownload(CHARACTERS);
    for (const Ref<CharacterVO>& character : PropConfig::instance().characters.getArray()) {
        if (character->currencyType() < 0) continue;
        if (!isKept(character->modelUrl())) add(load, character->name + "_model", character->modelUrl());
        if (!isKept(character->materialUrl())) add(load, character->name + "_material", character->materialUrl());
    }
    start(load, true);
}

void Mesh3DLoadThread::loadWeapon() {
    Load& load = openDownload(WEAPONS);
    // Weapons with the same `mc` share one model. Two weapons with `mc` "a" add "a_model" once,
    // with the first one's address, but a material each.
    Ids models;
    for (const Ref<WeaponVO>& weapon : PropConfig::instance().weapons.getArray()) {
        if (weapon->currencyType() < 0) continue;
        const std::string& model = weapon->mc.empty() ? weapon->name : weapon->mc;
        // The name is recorded only if the model isn't cached, because `&&` stops before the
        // insert otherwise.
        if (!isKept(weapon->modelUrl()) && models.insert(model).second) add(load, model + "_model", weapon->modelUrl());
        if (!isKept(weapon->materialUrl())) add(load, weapon->name + "_material", weapon->materialUrl());
    }
    start(load, true);
}

void Mesh3DLoadThread::loadAnimationOffLine(const HashMap<std::string>& dictAnim) {
    Load& load = openDownload(ANIMATIONS);
    for (const std::string& package : dictAnim.keys())
        if (std::string address = dictAnim.getValue(package); !isKept(address)) add(load, package, address);
    start(load, true);
}

void Mesh3DLoadThread::loadMusicOffLine() {
    std::vector<std::string> addresses = getMusicResourceInfo();
    // Returns before a loader is opened, so no notification is sent for an empty list.
    if (addresses.empty()) return;
    Load& load = openDownload(MUSIC);
    for (const std::string& address : addresses) add(load, "", address, Value::record({{"type", "config"}}));
    start(load, true);
}

// --- What they report --------------------------------------------------------------------------------------------

void Mesh3DLoadThread::onDownloadProgress(DownloadId id, const BulkProgressEvent& event) {
    // The part of the loading bar that downloads fill, in percent.
    constexpr int32_t from = 76, span = 14;
    // Maps the loader's share onto the bar: a weightPercent of 0.5 gives 76 + 14 * 0.5 = 83, and 1
    // gives 90.
    Value body = Value::record({{"percent", toInt32(from + span * event.weightPercent())}});
    if (rules(id).text) body.set("text", text(rules(id).text));
    sendNotification(Names::RESET_PROGRESS, body);
    if (rules(id).watched) watch(downloads_[id].onError);
}

// Also runs straight from `start` when nothing was added. Listeners must go before the reference
// is released, because `detach` uses `load.loader`. Removing the loader from LoadManager makes the
// next download of this kind start with a new one.
void Mesh3DLoadThread::onDownloadComplete(DownloadId id) {
    Load& load = downloads_[id];
    detach(load);
    if (rules(id).watched) progressStuckTimer_->stop();
    load.loader = {};
    LoadManager::removeLoader(rules(id).loader);
    sendNotification(Names::RESOURCE_DOWNLOAD_COMPLETE);
}

void Mesh3DLoadThread::onDownloadError(DownloadId id) {
    detach(downloads_[id]); // only the first error is reported; the other files go on loading into the cache
    if (rules(id).watched) progressStuckTimer_->stop();
    sendNotification(Names::RESOURCE_DOWNLOAD_ERROR);
}

} // namespace qm
