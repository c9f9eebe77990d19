/*
 * Loads the asset sets of the game and its battles and passes their loaders to the render side.
 * `begin` looks up a set's row in the rules table, gets a loader, lets the row's `add` function
 * queue the files and starts it; `finish` then hands it over and runs the row's `take` function.
 * The first error leads through `useBackup` to a second `begin` with backup addresses, and a
 * second error marks the set as given up. The downloads use the same `add`, `start` and `detach`
 * helpers and the same stuck timer, but have handlers of their own. Map and sky need their config
 * stored before `begin`.
 */
#include "loading/Mesh3DLoadThread.h"

#include "config/MapConfig.h"
#include "config/PropConfig.h"
#include "config/ResourceUrl.h"
#include "config/ServerConfig.h"
#include "config/VersionConfig.h"
#include "hub/PreLoader.h"
#include "hub/QMGameEngine.h"
#include "loading/BulkProgressEvent.h"
#include "loading/FileCacherManager.h"
#include "loading/LoadManager.h"
#include "loading/RenderSide.h"
#include "mvc/vo/commodity/EvilVO.h"
#include "platform/core/PerWorker.h"
#include "zgamenet/statistics/Code.h"
#include "zgamenet/statistics/RuntimeDataCollector.h"

namespace qm {

Mesh3DLoadThread& Mesh3DLoadThread::instance() { return perWorker<Mesh3DLoadThread>(); }

// --- Sets --------------------------------------------------------------------------------------------------------

struct Mesh3DLoadThread::SetRules {
    std::string_view loader; // the loader's name; if "", the loader is named after the map or sky box
    // Queues the set's items, with addresses from the main or the backup root.
    void (Mesh3DLoadThread::*add)(bool backup);
    // Gives the set's loader to the render side.
    void (IRenderAssets::*hand)(const Ref<BulkLoader>&);
    // `handedAtStart` passes the loader on before its items are added; `finish` passes it on in
    // either case. `watched` decides whether progress events are listened to, and so whether the
    // stuck timer runs for the set.
    bool handedAtStart, watched, kept; // `kept`: the loader isn't released at the end
    std::string_view done;             // logged at the end
    void (Mesh3DLoadThread::*take)();  // called at the end; may be null
    std::string_view backupLine;       // logged when loading from the main resource root fails
    Code::Id event;                    // counted in the statistics when loading from the main resource root fails
};

const Mesh3DLoadThread::SetRules& Mesh3DLoadThread::rules(SetId id) {
    using T = Mesh3DLoadThread;
    using R = IRenderAssets;
    // Rows are picked by position and must stay in the order of SetId. MAP and SKYBOX have no
    // fixed name here, so loaderName takes it from their config.
    static constexpr SetRules table[] = {
        {"normalMesh3d", &T::addNormal, &R::setLoader, true, true, false, "加载普通资源成功", &T::takeNormal,
         "Load normal from backup idc server.", Code::LOAD_ACHI_FROM_BACKUP},
        {"animMesh3d", &T::addAnim, &R::setAnimLoader, false, true, false, "加载动作资源成功", &T::takeAnim,
         "Load anim from backup idc server.", Code::LOAD_ANIM_FROM_BACKUP},
        {"achiMesh3d", &T::addAchi, &R::setAchiLoader, false, true, true, "加载武器与角色资源成功", nullptr,
         "Load achi from backup idc server.", Code::LOAD_ACHI_FROM_BACKUP},
        {"", &T::addMap, &R::setMapLoader, true, true, false, "", nullptr, "Load map from backup idc server.",
         Code::LOAD_MAPRES_FROM_BACKUP},
        {"", &T::addSkybox, &R::setSkyboxLoader, true, false, false, "", nullptr, "Load skybox from backup idc server.",
         Code::LOAD_MAPRES_FROM_BACKUP},
        {"Monster", &T::addMonster, &R::setMonsterLoader, false, false, false, "", nullptr,
         "Load monster from backup idc server.", Code::LOAD_MONSTERRES_FROM_BACKUP},
        {"Evil", &T::addEvil, &R::setEvilLoader, false, false, true, "", nullptr, "Load evils from backup idc server.",
         Code::LOAD_MONSTERRES_FROM_BACKUP},
    };
    return table[id];
}

// The handlers are built once and stored, because `detach` has to pass the same ones that `start`
// registered, and `drop` compares them with `onStuck_`.
Mesh3DLoadThread::Mesh3DLoadThread()
    : progressStuckTimer_(stuckTimer(bind(this, &Mesh3DLoadThread::onStuck))),
      progressAchiStuckTimer_(stuckTimer(guarded(this, [this] { useBackup(ACHI); }))) {
    for (SetId id : {NORMAL, ANIM, ACHI, MAP, SKYBOX, MONSTER, EVIL}) {
        sets_[id].onProgress = guarded(this, [this, id] { watch(sets_[id].onError); });
        sets_[id].onComplete = guarded(this, [this, id] { finish(id); });
        sets_[id].onError = guarded(this, [this, id] { useBackup(id); });
    }
    // ACHI replaces two of the common handlers. It has a timer of its own, so progress of other
    // loads doesn't prolong its wait, and its completion goes to onBatchComplete instead of
    // directly to `finish`.
    sets_[ACHI].onProgress = guarded(this, [this] {
        progressAchiStuckTimer_->reset();
        progressAchiStuckTimer_->start();
    });
    sets_[ACHI].onComplete = bind(this, &Mesh3DLoadThread::onBatchComplete);
    for (DownloadId id : {MAPS, EVILS, CHARACTERS, WEAPONS, ANIMATIONS, MUSIC}) {
        downloads_[id].onProgress =
            guarded(this, [this, id](BulkProgressEvent& event) { onDownloadProgress(id, event); });
        downloads_[id].onComplete = guarded(this, [this, id] { onDownloadComplete(id); });
        downloads_[id].onError = guarded(this, [this, id] { onDownloadError(id); });
    }
}

// For MAP and SKYBOX the name follows the stored config, so `drop` finds the right loader only
// while that config is still the one the loader was made for.
std::string Mesh3DLoadThread::loaderName(SetId id) const {
    if (id == MAP) return mapConfig_ ? mapConfig_->key : "";
    if (id == SKYBOX) return skyboxConfig_ ? skyboxConfig_->key : "";
    return std::string(rules(id).loader);
}

// Starts a set from either root. `complete` keeps its old value here; it is reset elsewhere, for
// example in `dispose`.
void Mesh3DLoadThread::begin(SetId id, bool backup) {
    const SetRules& set = rules(id);
    if (sets_[id].loader) detach(sets_[id]); // may be left from an earlier battle that gave up
    // Only a fresh start clears the flags. On the backup round `failed` has to stay true, since
    // that is how useBackup recognises the second error.
    if (!backup) sets_[id].failed = sets_[id].givenUp = false;
    // The loader's items keep their data themselves, with one exception: the monsters' data from the main resource root
    // goes into the global `Symbols`.
    sets_[id].loader = loaderNamed(loaderName(id), id != MONSTER || backup);
    // On its backup round ACHI has a new loader, because useBackup dropped the former one, so the
    // render side must be given the new one.
    if (set.handedAtStart || (id == ACHI && backup)) ((*RenderSide::s().assets).*set.hand)(sets_[id].loader);
    (this->*set.add)(backup);
    // Has to come after the items are added. If none were, `onComplete` runs before this call
    // returns.
    start(sets_[id], set.watched);
}

// The order matters: the loader is detached and handed over while the set still refers to it, and
// `take` comes last, when the render side has it.
void Mesh3DLoadThread::finish(SetId id) {
    const SetRules& set = rules(id);
    progressStuckTimer_->stop();
    detach(sets_[id]);
    ((*RenderSide::s().assets).*set.hand)(sets_[id].loader);
    sets_[id].complete = true;
    sets_[id].failed = false;
    // This only releases the set's own reference. The loader stays registered in LoadManager,
    // which is how isHeld can find it later.
    if (!set.kept) sets_[id].loader = {};
    if (!set.done.empty()) debugLine(std::string(set.done));
    if (set.take) (this->*set.take)();
}

// Called for a loader's error and also when the load got stuck. The first call finds `failed`
// false, sets it and goes on to the backup root; the second finds it true and only sets `givenUp`.
void Mesh3DLoadThread::useBackup(SetId id) {
    if (std::exchange(sets_[id].failed, true)) {
        // The loader is left in place on purpose: hasGivenUp counts only sets that have one.
        // isRunning stays true for such a set if it isn't complete, so whoever polls it must check
        // hasGivenUp as well.
        sets_[id].givenUp = true;
        return;
    }
    debugLine("加载错误");
    debugLine(std::string(rules(id).backupLine));
    // A stuck loader may have no failed items, and loaderNamed would then return it again.
    // Dropping it first ensures that the backup round gets a new one.
    drop(id);
    RuntimeDataCollector::count(rules(id).event, PreLoader::s().InnerSID + "." + QMGameEngine::getHour());
    (id == ACHI ? progressAchiStuckTimer_ : progressStuckTimer_)->stop();
    begin(id, true);
}

// Works without a loader, too. The flags `complete`, `failed` and `givenUp` are left as they are.
void Mesh3DLoadThread::drop(SetId id) {
    if (sets_[id].loader) detach(sets_[id]);
    // Stops watching whether the load gets stuck: nobody waits for it any more.
    if (id == ACHI) progressAchiStuckTimer_->stop();
    else if (onStuck_ == sets_[id].onError) progressStuckTimer_->stop();
    LoadManager::removeLoader(loaderName(id));
    sets_[id].loader = {};
}

// A set without a loader isn't running, whatever its flags say. A kept loader remains after the
// end, so for a complete set the loader itself is asked whether it is busy again.
bool Mesh3DLoadThread::isRunning(SetId id) const {
    const Set& set = sets_[id];
    if (!set.loader) return false;
    return !set.complete || (set.loader->isRunning() && !set.loader->isFinished());
}

bool Mesh3DLoadThread::hasGivenUp() const {
    // `givenUp` outlasts `drop` and is cleared only by a fresh `begin`. Asking for the loader as
    // well keeps a dropped set from counting.
    return std::ranges::any_of(std::array{MAP, SKYBOX, MONSTER, EVIL},
                               [this](SetId id) { return sets_[id].loader && sets_[id].givenUp; });
}

/// Whether there is a loader of that name and none of its items has failed.
bool Mesh3DLoadThread::isHeld(const std::string& name) {
    // A loader that is still busy counts as held, too; only failed items rule it out.
    Ref<BulkLoader> loader = LoadManager::getLoader(name);
    return loader && loader->getFailedItems().empty();
}

/// Makes the loader, or returns the existing one. One that has failed is replaced: what it did load is in the cache.
Ref<BulkLoader> Mesh3DLoadThread::loaderNamed(const std::string& name, bool unloadable) {
    if (!isHeld(name)) LoadManager::removeLoader(name);
    return LoadManager::createLoader(name, unloadable);
}

void Mesh3DLoadThread::add(Load& load, const std::string& key, const std::string& address, Value options) {
    // `start` relies on this count. An item given to the loader by another way would not be
    // counted, and the load could be reported complete at once.
    ++load.added;
    options.set("id", key);
    options.set("maxTries", LoadManager::MAXTRIES);
    FileCacherManager::instance().addTaskToLoader(load.loader, address, options);
}

// `added` goes back to 0 here, so the next start counts only its own items. Callers must expect
// `onComplete` to have run already on return, with the loader released.
void Mesh3DLoadThread::start(Load& load, bool withProgress) {
    // Without new items the loader would never send "complete".
    if (std::exchange(load.added, 0) == 0) return load.onComplete(*make<Event>(std::string(BulkLoader::COMPLETE)));
    const Ref<BulkLoader> loader = load.loader; // keeps it alive: `onComplete` may release it before this returns
    FileCacherManager::instance().startLoader(loader, withProgress ? load.onProgress : EventHandler(), load.onComplete,
                                              load.onError);
}

// The load must have a loader. It may be called for listeners that were not registered, as after a
// start without progress.
void Mesh3DLoadThread::detach(const Load& load) {
    load.loader->removeEventListener(BulkLoader::PROGRESS, load.onProgress);
    load.loader->removeEventListener(BulkLoader::COMPLETE, load.onComplete);
    load.loader->removeEventListener(BulkLoader::ERROR, load.onError);
}

// --- What is in them ---------------------------------------------------------------------------------------------

namespace {

const std::string& root(bool backup) { return backup ? ServerConfig::s().res_url_backup : ServerConfig::s().res_url; }
// Takes the version from the caller: package "a" with version "7" ends in
// "assets/animation/a.7.reel".
std::string animation(bool backup, const std::string& package, const std::string& version) {
    return root(backup) + "assets/animation/" + package + "." + version + ".reel";
}
// For packages whose version is listed in AnimVersionConfig.
std::string animation(bool backup, const std::string& package) {
    return animation(backup, package, AnimVersionConfig::version(package));
}
std::string bundle(bool backup, const std::string& name) {
    return backup ? ResourceUrl::getReelBackup(name) : ResourceUrl::getReelUrl(name);
}

} // namespace

void Mesh3DLoadThread::addNormal(bool backup) {
    Set& set = sets_[NORMAL];
    add(set, "doll_model", root(backup) + "assets/character/doll." + ChaVersionConfig::version("doll") + "/model.reel");
    // The version of this package comes from VersionConfig, hence the longer overload.
    add(set, "animationShow", animation(backup, "animationShow", VersionConfig::version("animationShow")));
    add(set, "battleEffect", bundle(backup, "battleEffectReel"));
    add(set, "effect", bundle(backup, "effectReel"));
    add(set, "painting", bundle(backup, "painting"));
    // The textures of the battle's HUD are always taken from the main resource root.
    add(set, "resUIassets_battle_ui_static_atf", bundle(false, "assets_static_atf"), Value::record({{"weight", 1656}}));
    add(set, "resUIassets_battle_ui_weapon_atf", bundle(false, "assets_weapon_atf"), Value::record({{"weight", 1656}}));
}

void Mesh3DLoadThread::addAnim(bool backup) {
    for (const char* package : {"tpLowAnim", "siwangAnim_tp"}) add(sets_[ANIM], package, animation(backup, package));
}

// Needs `mapConfig_`, which loadMap sets before `begin`. The backup round reads it again, so both
// rounds load the same map.
void Mesh3DLoadThread::addMap(bool backup) {
    const MapConfig& map = *mapConfig_;
    add(sets_[MAP], map.key + "_model", backup ? map.backupModelUrl() : map.modelUrl(),
        Value::record({{"weight", map.modelWeight}}));
    add(sets_[MAP], map.key + "_material", backup ? map.backupMaterialUrl() : map.materialUrl(),
        Value::record({{"weight", map.materialWeight}}));
}

void Mesh3DLoadThread::addSkybox(bool backup) {
    const SkyboxConfig& sky = *skyboxConfig_;
    add(sets_[SKYBOX], sky.key + "_material", backup ? sky.backupMaterialUrl() : sky.materialUrl());
}

void Mesh3DLoadThread::addMonster(bool backup) {
    std::string folder = backup ? ResourceUrl::monster_npc_backup() : ResourceUrl::monster_npc();
    add(sets_[MONSTER], "monster_model", folder + "NPC.reel");
    add(sets_[MONSTER], "monster_material", folder + "material.reel");
    add(sets_[MONSTER], "monster_animation",
        backup ? ResourceUrl::npc_animation_backup() : ResourceUrl::npc_animation());
}

// Item keys are the same for both roots; only the addresses differ.
void Mesh3DLoadThread::addEvil(bool backup) {
    for (const Ref<EvilVO>& evil : PropConfig::instance().evils.getArray()) {
        add(sets_[EVIL], evil->name + "_material", backup ? evil->backupMaterialUrl() : evil->materialUrl());
        add(sets_[EVIL], evil->name + "_model", backup ? evil->backupModelUrl() : evil->modelUrl());
    }
    add(sets_[EVIL], "evil_animation", animation(backup, "animationEvil"));
}

// Called at the end of `finish`, when the set's own reference is already released, so the render
// side has to work with the loader it was handed.
void Mesh3DLoadThread::takeNormal() {
    IRenderAssets& assets = *RenderSide::s().assets;
    assets.parseDoll();
    assets.parseEffectModels();
    assets.parseEffectTextures();
    assets.parseShowAnimations();
}
void Mesh3DLoadThread::takeAnim() { RenderSide::s().assets->parseAnimations(); }

// --- Starting and ending them ------------------------------------------------------------------------------------

void Mesh3DLoadThread::open() {
    // Does nothing if the loader is there without failed items, whether it is still busy or done.
    // After a failure, calling this again starts afresh.
    if (isHeld(loaderName(NORMAL))) return;
    wModelNames_.clear();
    aModelNames_.clear();
    animationReelFiles_.clear();
    begin(NORMAL);
    // Ends any wait left over from another load. The next progress event starts the timer again.
    progressStuckTimer_->stop();
}

void Mesh3DLoadThread::loadNormalAnimations() {
    // Called for each battle, but the loader of an earlier one is still registered after `finish`,
    // so the files aren't loaded again unless some failed.
    if (isHeld(loaderName(ANIM))) return;
    debugLine("开始加载动作资源");
    begin(ANIM);
}

void Mesh3DLoadThread::loadMap(const Ref<MapConfig>& map) {
    // Set even if the render side already holds the map and nothing is loaded: it records the
    // request, not a running load.
    startMapLoad = true;
    if (RenderSide::s().assets->holdsMap(map->key)) return;
    debugLine(map->name + " :: " + toText(map->modelWeight) + " :: " + toText(map->materialWeight));
    // Must be stored before `begin`, which reads it for the loader's name and for the files.
    mapConfig_ = map;
    begin(MAP);
}

void Mesh3DLoadThread::loadSkybox(const Ref<SkyboxConfig>& skybox) {
    startSkyboxLoad = true;
    debugLine("skybox: " + skybox->key);
    // Must be stored before `begin`, for the same reason as the map's config.
    skyboxConfig_ = skybox;
    begin(SKYBOX);
}

void Mesh3DLoadThread::loadMonsters() { begin(MONSTER); }
void Mesh3DLoadThread::loadEvils() { begin(EVIL); }

// Once dropped, these two sets count neither as running nor as given up. MONSTER and EVIL go on
// loading.
void Mesh3DLoadThread::removeAll() {
    for (SetId id : {MAP, SKYBOX})
        if (sets_[id].loader) drop(id);
}

// Forgets which models and animation files were read, so the next battle's goods are read anew.
// `toBeLoadedMesh3Ds` is not cleared here.
void Mesh3DLoadThread::dispose() {
    for (Ids* names : {&animationReelFiles_, &loadedMesh3Ds, &wModelNames_, &aModelNames_, &failedInBattle_})
        names->clear();
    drop(ACHI);
    curModelType_ = -1;
    startMapLoad = false;
    // NORMAL and ANIM stay complete because all battles share them; the sky's flag is reset
    // through setSkyboxComplete.
    for (SetId id : {ACHI, MAP, MONSTER, EVIL}) sets_[id].complete = false;
}

// --- Loads that get stuck ----------------------------------------------------------------------------------------

Ref<Timer> Mesh3DLoadThread::stuckTimer(EventHandler onStuck) {
    constexpr double patience = 1'000'000;
    // Fires once and then stays still until `watch`, or ACHI's progress handler, resets and starts
    // it again.
    auto timer = make<Timer>(patience, 1);
    timer->addEventListener(Timer::TIMER, std::move(onStuck));
    return timer;
}

// Sets and downloads share this timer, and the load that made progress last takes it over. The
// reset makes the full delay count from this event.
void Mesh3DLoadThread::watch(const EventHandler& onStuck) {
    onStuck_ = onStuck;
    progressStuckTimer_->reset();
    progressStuckTimer_->start();
}

// The timer's event stands in for the loader's error: a set goes on to useBackup, a download to
// onDownloadError. `watch` stores the handler before it starts the timer.
void Mesh3DLoadThread::onStuck(Event& event) { onStuck_(event); }

} // namespace qm
