// The engine hub's start in both workers, the lobby's layers and the gate in front of the lobby.
#include "hub/QMGameEngine.h"

#include "battle/protocol/QMThreadProxy.h"
#include "battle/render/QMRenderThread.h"
#include "config/ServerConfig.h"
#include "constants/PlatformConstants.h"
#include "hub/PreLoader.h"
#include "mvc/ui/UIManager.h"
#include "platform/core/Log.h"
#include "platform/display/tree/Graphics.h"
#include "platform/display/tree/Stage.h"
#include "platform/loop/Clock.h"
#include "platform/services/LocalStorage.h"
#include "platform/services/UrlLoader.h"
#include "startup/LoaderParameters.h"
#include "util/KeyCode.h"
#include "zgamenet/statistics/Code.h"
#include "zgamenet/statistics/RuntimeDataCollector.h"

namespace qm {

// The stage tells the two workers apart: with one this is the render side, which builds the lobby;
// without one it is the logic side, which starts its thread and then reports that it has started.
QMGameEngine::QMGameEngine(const Ref<Stage>& stage) {
    if (stage) {
        startLobby(stage);
    } else {
        QMThreadProxy::instance().startLogicThread();
        QMThreadProxy::instance().sendLogicStarted();
    }
}

// The render thread comes first because the GPU callbacks set up by initStage() send through it.
// The configuration is requested or set before the GPU context is, but the two may be ready in
// either order; startMvcCore() and the load's listener sort that out.
void QMGameEngine::startLobby(const Ref<Stage>& stage) {
    QMThreadProxy::instance().startRenderThread();

    const int64_t preloadMs = Clock::runtimeMs() - PreLoader::s().startTime;
    RuntimeDataCollector::count(
        Code::inBucket(Code::PRELOAD_COMPLETE_COST, {2500, 5000, 10000}, static_cast<double>(preloadMs)),
        PreLoader::s().InnerSID + "." + getDay());
    if (PreLoader::s().sharedState) countGuides();

    const int32_t edition = PreLoader::s().PLATFORM;
    // Compares ids as a range, both ends included, so an edition whose id lies between the two
    // loads its configuration from the address in "sc".
    if (edition >= PlatformConstants::P_kelvo && edition <= PlatformConstants::P_lorimer) {
        loadServerConfig(LoaderParameters::address("sc"));
    } else {
        _serverConfig = ServerConfig::builtIn();
        // Already true when the GPU context arrives, so startMvcCore() opens the lobby without
        // waiting.
        _serverConfigLoaded = true;
    }
    closeAddiction();
    initStage(stage);
    initContainer();
    initTimer();
    KeyCodeUtil::init();
    s()._stage = stage;
}

/// Counts players whose program starts after a plugin guide was shown. The guides leave negative numbers for this,
/// which become 1 here.
void QMGameEngine::countGuides() {
    auto record = LocalStorage::open("pluginupdate");
    const std::string day = PreLoader::s().InnerSID + "." + getDay();
    // After three showings the entry is -3 and the key ends in ".-3". Storing 1 keeps the next
    // start from counting again; an absent entry isn't below 0 and is left alone.
    if (int32_t shown = record->get("vercheck").toInt32(); shown < 0) {
        RuntimeDataCollector::count(Code::UPDATED_SUC_PLUGINPLAYER, day + "." + toText(shown));
        record->set("vercheck", 1);
        record->flush();
    }
    if (record->get("hwcheck").toInt32() < 0) {
        RuntimeDataCollector::count(Code::SET_HARDWARE_SUC_PLUGINPLAYER, day);
        record->set("hwcheck", 1);
        record->flush();
    }
    record->close();
}

// --- The server configuration ------------------------------------------------------------------------------------

void QMGameEngine::loadServerConfig(const std::string& url) {
    auto loader = make<UrlLoader>();
    loader->addEventListener(UrlLoader::COMPLETE, guarded(this, [this](Event& event) {
                                 _serverConfig = event.target.as<UrlLoader>()->text();
                                 _serverConfigLoaded = true;
                                 // If the GPU context came first, startMvcCore() has found nothing
                                 // loaded and left the opening to this call. Otherwise the flag is
                                 // still false and startMvcCore() does it later.
                                 if (_mvcCoreStarted) _startMvcCore();
                             }));
    auto again = [url, left = 3](Event& event) mutable {
        // Three requests in all: the first and second failure leave 2 and 1 and load again, the
        // third leaves 0 and only logs.
        if (--left > 0) event.target.as<UrlLoader>()->load(url);
        else Log::error("the server configuration can't be loaded: the start ends here");
    };
    // One counter for both kinds of failure.
    EventHandler failed = again;
    loader->addEventListener(UrlLoader::IO_ERROR, failed);
    loader->addEventListener(UrlLoader::SECURITY_ERROR, failed);
    loader->load(url);
}

// --- The lobby's layers ------------------------------------------------------------------------------------------

void QMGameEngine::initContainer() {
    UIManager& ui = UIManager::instance();
    UIManager::Statics& root = UIManager::s();
    ui.onResize(); // fits the design rectangle into the stage
    for (const auto& layer : {root.ALERT_CONTAINER, root.MARQUEE_CONTAINER}) {
        // Filled with alpha 0, the rectangle can't be seen but gives the layer the full design
        // size. With pointer off, the layer itself doesn't take clicks meant for what lies below.
        layer->graphics().fill(0xFFFFFF, 0);
        layer->graphics().rect({0, 0, root.WIDTH, root.HEIGHT});
        layer->pointer = false;
    }
    // Here the children are shut out as well; in the alert layer they are not, since popups live
    // there.
    root.MARQUEE_CONTAINER->childPointer = false;
    // The order is the stacking: the interface at the bottom, alerts above it, the marquee on top.
    for (const auto& layer : {root.UI_CONTAINER, root.ALERT_CONTAINER, root.MARQUEE_CONTAINER}) ui.stage()->add(layer);
    ui.popupContainer = make<Sprite>();
    root.ALERT_CONTAINER->add(ui.popupContainer);
}

// --- The gate: the lobby starts at the later of GPU context and server configuration -----------------------------

void QMGameEngine::startMvcCore() {
    // Set before the check, so that a configuration arriving later finds the gate waiting and
    // opens the lobby itself.
    _mvcCoreStarted = true;
    if (_serverConfigLoaded) _startMvcCore();
    s().platform = PreLoader::s().PLATFORM;
    s().innerSID = PreLoader::s().InnerSID;
    QMThreadProxy::instance().renderThread()->sendPlatformToLogic(s().platform, s().innerSID);
}

} // namespace qm
