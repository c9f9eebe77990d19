/*
 * Runs the training course from the lobby and back. startNewBattle() leaves the lobby, starts a
 * new logic worker and calls load(), which fills a loader from TrainingSet. An error or a stall
 * leads to onError(), which loads again from the backup addresses; if those fail too,
 * onBackupError() returns to the lobby. When everything has arrived, onCompelete() parses it and
 * beginCourse() sends the battle to the logic side. _loader is set only while a load is under way,
 * and forgetLoader() is the common way to drop it. The remaining methods turn calls into
 * notifications for the screen.
 */
#include "battle/render/entry/TrainCommand.h"

#include "battle/protocol/LogicCtrlCmdData.h"
#include "battle/protocol/QMThreadProxy.h"
#include "battle/render/assets/QMRenderAssetsManager.h"
#include "battle/render/manager/OverlayTextureAtlasManager.h"
#include "battle/render/manager/QMBattleInfoManager.h"
#include "battle/render/QMRenderThread.h"
#include "config/AnimConfig.h"
#include "config/PropConfig.h"
#include "config/ResourceUrl.h"
#include "config/RoomConfig.h"
#include "config/ServerConfig.h"
#include "config/VersionConfig.h"
#include "constants/GameStateConstants.h"
#include "hub/PreLoader.h"
#include "hub/QMGameEngine.h"
#include "loading/BulkProgressEvent.h"
#include "loading/FileCacherManager.h"
#include "loading/LoadManager.h"
#include "loading/Mesh3DLoadThread.h"
#include "mvc/facade/ApplicationConstants.h"
#include "mvc/facade/ApplicationFacade.h"
#include "mvc/models/battle/leaveLobby.h"
#include "mvc/models/Notices.h"
#include "mvc/models/tool/ToolProxy.h"
#include "mvc/vo/commodity/CharacterVO.h"
#include "mvc/vo/commodity/WeaponVO.h"
#include "mvc/vo/player/AnimVO.h"
#include "mvc/vo/player/PackageVO.h"
#include "mvc/vo/player/PlayerBattleVO.h"
#include "mvc/vo/player/PlayerVO.h"
#include "mvc/vo/room/RoomSetVO.h"
#include "mvc/vo/room/RoomVO.h"
#include "platform/core/PerWorker.h"
#include "platform/loop/Clock.h"
#include "zgamenet/statistics/Code.h"
#include "zgamenet/statistics/RuntimeDataCollector.h"

namespace qm {

// LOADER names the loader in LoadManager; the others are keys into the room and prop configs, and
// must exist there.
static constexpr const char *LOADER = "newBattle", *MAP = "xinshouyindao", *CHARACTER = "2501";
static constexpr const char *PISTOL = "1", *RIFLE = "305", *KNIFE = "901", *GRENADE = "801";

static QMRenderThread& render() { return *QMThreadProxy::instance().renderThread(); }
static QMRenderAssetsManager& assets() { return QMRenderAssetsManager::instance(); }
TrainCommand& TrainCommand::instance() { return perWorker<TrainCommand>(); }

// The timer fires once, 10 seconds after its last restart. It shares onError() with the loader, so
// a stalled download is treated like a failed one.
TrainCommand::TrainCommand() : _progressStuckTimer(make<Timer>(10'000, 1)) {
    _progressStuckTimer->addEventListener(Timer::TIMER, bind(this, &TrainCommand::onError));
}

// --- What there is to load ---------------------------------------------------------------------------------------

namespace {

/// Adds the training course's assets to a loader, with their main addresses or with their backup addresses.
class TrainingSet {
public:
    // The constructor does all the work: it only adds tasks, and load() starts the loader
    // afterwards. The map and the character must be in the config, while the sky and the weapons
    // may be absent.
    TrainingSet(const Ref<BulkLoader>& loader, bool backup) : loader_(loader), backup_(backup) {
        const MapConfig& map = *RoomConfig::instance().maps.getValue(MAP);
        // The last argument is the asset's weight in the progress. The map's material with 1498
        // moves the bar a long way, while a file with the default weight of 1 hardly shows.
        add(map.key + "_model", map.modelUrl(), map.backupModelUrl(), 56);
        add(map.key + "_material", map.materialUrl(), map.backupMaterialUrl(), 1498);
        // The version is part of the path, so a new version of the doll has a new address under
        // both roots.
        const std::string doll = "assets/character/doll." + ChaVersionConfig::version("doll") + "/model.reel";
        add("doll_model", ServerConfig::s().res_url + doll, ServerConfig::s().res_url_backup + doll);
        if (const Ref<SkyboxConfig>& sky = map.skyboxConfig)
            add(sky->key + "_material", sky->materialUrl(), sky->backupMaterialUrl());
        const CharacterVO& character = *PropConfig::instance().characters.getValue(CHARACTER);
        add(character.name + "_material", character.materialUrl(), character.backupMaterialUrl(), 337);
        add(character.name + "_model", character.modelUrl(), character.backupModelUrl(), 228);
        addWeapon(PISTOL, 57, 54);
        addWeapon(RIFLE, 141, 44);
        addWeapon(KNIFE, 56, 66);
        addWeapon(GRENADE, 37, 10);
        addAnimation("tpLowAnim");
        addAnimation("siwangAnim_tp");
        addBundle("battleEffect", "battleEffectReel", 395);
        addBundle("effect", "effectReel");
        addBundle("painting", "painting");
        addBundle("resUIassets_battle_ui_static_atf", "assets_static_atf", 1656);
        addBundle("resUIassets_battle_ui_weapon_atf", "assets_weapon_atf", 1656);
    }

private:
    // Every asset passes through here, which is the one place that chooses between the main and
    // the backup address. The id stays the same for both, so the parsing need not know where a
    // file came from.
    void add(const std::string& id, const std::string& address, const std::string& backup, int32_t weight = 1) {
        Value options = Value::record({{"id", id}, {"maxTries", LoadManager::MAXTRIES}, {"weight", weight}});
        FileCacherManager::instance().addTaskToLoader(loader_, backup_ ? backup : address, options);
    }
    void addAnimation(const std::string& package) {
        const std::string path = "assets/animation/" + package + "." + AnimVersionConfig::version(package) + ".reel";
        add(package, ServerConfig::s().res_url + path, ServerConfig::s().res_url_backup + path);
    }
    void addBundle(const std::string& id, const std::string& name, int32_t weight = 1) {
        add(id, ResourceUrl::getReelUrl(name), ResourceUrl::getReelBackup(name), weight);
    }
    void addWeapon(const char* id, int32_t modelWeight, int32_t materialWeight) {
        const Ref<WeaponVO> weapon = PropConfig::instance().weapons.getValue(id);
        if (!weapon) return;
        // The model is filed under mc when the weapon has one, otherwise under its name. The
        // material always uses the name, so weapons with the same mc can differ in material.
        add((weapon->mc.empty() ? weapon->name : weapon->mc) + "_model", weapon->modelUrl(), weapon->backupModelUrl(),
            modelWeight);
        add(weapon->name + "_material", weapon->materialUrl(), weapon->backupMaterialUrl(), materialWeight);
        // A weapon needs two animations, its first-person one and the upper body of the
        // third-person one. A key that the config lacks is skipped.
        for (const std::string& key : {weapon->fpAnim, "tpUpAnim1_" + weapon->tpAnim})
            if (const Ref<AnimVO> animation = AnimConfig::s().anims.getValue(key))
                addAnimation(animation->config.attr("reel"));
    }

    // A reference to the caller's Ref, not a copy. It holds because load() uses the set as a
    // temporary while _loader stays alive.
    const Ref<BulkLoader>& loader_;
    const bool backup_;
};

} // namespace

// --- Loading it --------------------------------------------------------------------------------------------------

void TrainCommand::startNewBattle() {
    // The order matters: the old 3D resources and queued commands go before the new logic worker
    // is loaded, so that nothing from the previous battle reaches it.
    leaveLobby();
    load2DUI();
    assets().disposeAll3DResources(); // all assets must be sent again: the new logic worker has none
    render().clearCmdList();
    QMThreadProxy::instance().loadLogicThread();
    load(false);
    // Set once for each course and not again in onError(), so the reported time includes a failed
    // attempt at the main addresses.
    _startTime = Clock::runtimeMs();
    render().battleInfoManager->battleType = QMBattleInfoManager::BATTLE_TRAIN;
}

void TrainCommand::load(bool backup) {
    // Both attempts use the same name, so the previous loader has to be removed before a new one
    // is created.
    LoadManager::removeLoader(LOADER);
    _loader = LoadManager::createLoader(LOADER, true);
    TrainingSet(_loader, backup);
    _loader->addEventListener(BulkLoader::PROGRESS, bind(this, &TrainCommand::onProgress));
    _loader->addEventListener(BulkLoader::COMPLETE, bind(this, &TrainCommand::onCompelete));
    // The first attempt may fall back to the backup, the second may not: its error ends the
    // course.
    _loader->addEventListener(BulkLoader::ERROR,
                              backup ? bind(this, &TrainCommand::onBackupError) : bind(this, &TrainCommand::onError));
    // Started last, when all tasks and listeners are in place.
    _loader->start();
}

// Each progress event restarts the 10 seconds, so a slow load that still moves is not cut off. The
// timer first runs from the first event on.
void TrainCommand::onProgress(const BulkProgressEvent& event) {
    _progressStuckTimer->reset();
    _progressStuckTimer->start();
    // weightPercent() is a fraction: 0.5 is shown as 50.
    _percent = toInt32(event.weightPercent() * 100);
    sendNotification(Names::CREATE_AND_SHOW_PROGRESS_VIEW, _percent);
}

// May be called twice, or without a loader. The timer is stopped before the test, so that it
// cannot fire for a load that is already gone.
void TrainCommand::detach() {
    _progressStuckTimer->stop();
    if (!_loader) return;
    _loader->removeEventListener(BulkLoader::PROGRESS, bind(this, &TrainCommand::onProgress));
    _loader->removeEventListener(BulkLoader::COMPLETE, bind(this, &TrainCommand::onCompelete));
    // Only one of the two error handlers was registered, depending on the attempt. Both are
    // removed, so nobody has to remember which.
    _loader->removeEventListener(BulkLoader::ERROR, bind(this, &TrainCommand::onError));
    _loader->removeEventListener(BulkLoader::ERROR, bind(this, &TrainCommand::onBackupError));
}

void TrainCommand::forgetLoader() {
    detach();
    LoadManager::removeLoader(LOADER);
    _loader = {};
    // The asset manager was given the same loader in onCompelete() and must let go of it too.
    assets().setLoader({});
}

void TrainCommand::onError() {
    debugLine("加载错误");
    debugLine("Load achi from backup idc server.");
    // The failed loader is dropped before the new load, so that its late events cannot start a
    // further one.
    forgetLoader();
    RuntimeDataCollector::count(Code::LOAD_TRAINRES_FROM_BACKUP,
                                PreLoader::s().InnerSID + "." + QMGameEngine::getHour());
    load(true);
}

/// The assets can't be loaded from the backup root either: the player stays in the lobby.
void TrainCommand::onBackupError() {
    // Undoes what startNewBattle() set up: the loader, the logic worker, the battle type and the
    // game state. Only then is the lobby shown again.
    forgetLoader();
    QMThreadProxy::terminateLogicThread();
    render().battleInfoManager->battleType = QMBattleInfoManager::BATTLE_UNKNOWN;
    QMGameEngine::s().gameState = GameStateConstants::ModuleState;
    sendNotification(Names::DISPOSE_PROGRESS_VIEW);
    // This calls forgetLoader() a second time, which does no harm because _loader is already
    // empty.
    gotoChannel();
    showToast("start_game_error");
}

// Hands the finished loader to the asset manager, parses everything out of it and then starts the
// course.
void TrainCommand::onCompelete() {
    // Comes first: a timer still running from the last progress event would otherwise call
    // onError() up to 10 seconds later and load everything again in the middle of the course.
    detach();
    sendNotification(Names::SHOW_PROGRESS_VIEW, 100);
    RuntimeDataCollector::count(Code::inBucket(Code::LOADED_TRAINING_RES_COST, {5'000, 15'000, 30'000, 60'000, 120'000},
                                               static_cast<double>(Clock::runtimeMs() - _startTime)),
                                PreLoader::s().InnerSID + "." + QMGameEngine::getDay());
    // Not set before loading: a lobby load that ended in the meantime would have replaced these loaders.
    assets().setLoader(_loader);
    // One loader holds the whole set, so it stands in for the separate sky, model and animation
    // loaders as well.
    assets().setSkyboxLoader(_loader);
    assets().setAchiLoader(_loader);
    assets().setAnimLoader(_loader);
    assets().parseDoll();
    assets().parseEffectModels();
    assets().parseEffectTextures();
    assets().sendPreResourceToLogic();
    for (const char* weapon : {PISTOL, RIFLE, KNIFE, GRENADE}) assets().parseWeapon(weapon, false);
    assets().parseCharacter(CHARACTER, false);
    assets().parseTrainAnimations();
    assets().parseTrainMap();
    // Marked as loaded, so that a later battle that checks these ids does not queue them again.
    for (const char* id : {PISTOL, RIFLE, KNIFE, GRENADE, CHARACTER})
        Mesh3DLoadThread::instance().loadedMesh3Ds.insert(id);
    OverlayTextureAtlasManager::atlasInit(); // the lobby may not have loaded the HUD's pictures yet
    // Only after the parsing, which still reads from the loader.
    forgetLoader();
    debugLine("进入新手引导");
    beginCourse();
}

// --- The battle --------------------------------------------------------------------------------------------------

void TrainCommand::beginCourse() {
    // The room exists only on the client. It holds just what the course needs: a map, a mode and a
    // name for that mode.
    auto room = make<RoomVO>();
    room->mode = make<RoomSetVO>();
    room->mode->map = RoomConfig::instance().maps.getValue(MAP);
    room->mode->setModeName("TrainMode");
    auto package = make<PackageVO>();
    // The same four weapons that TrainingSet loads. One added only here would have no model.
    for (const char* weapon : {KNIFE, GRENADE, RIFLE, PISTOL})
        package->valueOfServer(PropConfig::instance().weapons.getValue(weapon));
    auto player = make<PlayerBattleVO>();
    player->player = QMGameEngine::s().chaPlayer;
    player->packages.push("1", package);
    render().sendHostIDToLogic(); // also sets the player's battle id, which is read below
    // The course has a single player, filed under his battle id as text.
    HashMap<Ref<PlayerBattleVO>> players;
    players.push(toText(player->player->bID), player);
    const auto tools = model<ToolProxy>();
    render().sendBattleInitToLogic(BattleInitData::INIT_TRAIN, room, players, tools->initData);
}

/// Returns to the lobby. Tips of a failed course, or the last reward, may still be on the screen and are removed.
void TrainCommand::gotoChannel() {
    // Also covers leaving while the assets are still loading: with the listeners removed, the load
    // can no longer start the course.
    forgetLoader();
    disposeBonus();
    disposeMainTip();
    disposeCornerTip();
    disposeTabView();
    disposeBackgroundMask();
    sendNotification(Names::DISPOSE_ALL);
    sendNotification(Names::MOBILE_SHOW_HOME_VIEW);
}

// --- On its screen -----------------------------------------------------------------------------------------------

void TrainCommand::showMainTip(const std::string& title, const std::string& content) {
    sendNotification(Names::SHOW_TRAIN_MAIN_TIP, Value::record({{"title", title}, {"content", content}}));
}
void TrainCommand::showCornerTip(const std::string& content) {
    sendNotification(Names::SHOW_TRAIN_CORNER_TIP, content);
}
void TrainCommand::disposeMainTip() { sendNotification(Names::DISPOSE_TRAIN_MAIN_TIP); }
void TrainCommand::disposeCornerTip() { sendNotification(Names::DISPOSE_TRAIN_CORNER_TIP); }
void TrainCommand::showMouseLeft() { sendNotification(Names::SHOW_MOUSE_LEFT); }
void TrainCommand::disposeMouseLeft() { sendNotification(Names::DISPOSE_MOUSE_LEFT); }
void TrainCommand::showMouseMove() { sendNotification(Names::SHOW_MOUSE_MOVE); }
void TrainCommand::disposeMouseMove() { sendNotification(Names::DISPOSE_MOUSE_MOVE); }
void TrainCommand::showBackgroundMask() { sendNotification(Names::SHOW_BACKGROUND_MASK); }
void TrainCommand::disposeBackgroundMask() { sendNotification(Names::DISPOSE_BACKGROUND_MASK); }
void TrainCommand::showTabView() { sendNotification(Names::SHOW_TRAIN_TAB_VIEW); }
void TrainCommand::disposeTabView() { sendNotification(Names::DISPOSE_TRAIN_TAB_VIEW); }
void TrainCommand::showKey(int32_t keycode) {
    sendNotification(Names::SHOW_TRAIN_KEY, Value::record({{"key", keycode}}));
}
void TrainCommand::disposeKey() { sendNotification(Names::DISPOSE_TRAIN_KEY); }
void TrainCommand::showPressedKey(int32_t keycode) {
    sendNotification(Names::SHOW_PRESSED_KEY, Value::record({{"key", keycode}}));
}
void TrainCommand::disposePressedKey(int32_t keycode) {
    sendNotification(Names::DISPOSE_PRESSED_KEY, Value::record({{"key", keycode}}));
}
void TrainCommand::showBonus(const std::string& type) {
    sendNotification(Names::SHOW_BONUS, Value::record({{"type", type}}));
}
void TrainCommand::disposeBonus() { sendNotification(Names::DISPOSE_BONUS); }
void TrainCommand::load2DUI() { sendNotification(Names::LOAD_2D_UI); }
void TrainCommand::resizeUI() { sendNotification(Names::RESIZE_UI); }
void TrainCommand::staTutorialStep(int32_t step) { sendNotification(Names::STA_TUTORIAL_STEP, step); }

} // namespace qm
