// The stage and its GPU context. The full profile is kept by OpenGL drivers only; all others get the reduced one.
#include "battle/protocol/QMThreadProxy.h"
#include "battle/render/manager/OverlayUIManager.h"
#include "battle/render/QMRenderThread.h"
#include "constants/OverlayConstants.h"
#include "hub/PreLoader.h"
#include "hub/QMGameEngine.h"
#include "mvc/ui/UIManager.h"
#include "platform/core/Log.h"
#include "platform/core/Text.h"
#include "platform/display/tree/Stage.h"
#include "platform/gpu/GpuStage.h"
#include "platform/services/Device.h"
#include "startup/PluginGuides.h"
#include "zgamenet/statistics/Code.h"
#include "zgamenet/statistics/RuntimeDataCollector.h"

namespace qm {

namespace {

enum class Driver { switchedOff, software, openGl, other };

// The order of the tests matters: the text for a switched-off driver also begins with "software"
// and would be taken for plain software if that were asked first. Only the beginning counts for
// these two, while "opengl" may stand anywhere.
Driver kindOf(const std::string& text) {
    const std::string driver = toLower(text);
    if (driver.starts_with("software hw_disabled=userdisabled")) return Driver::switchedOff;
    if (driver.starts_with("software")) return Driver::software;
    return driver.find("opengl") != std::string::npos ? Driver::openGl : Driver::other;
}

// Both software kinds end in the default and share one mode, whatever the profile.
int32_t modeOf(Driver driver, bool constrained) {
    switch (driver) {
    case Driver::openGl: return constrained ? QMGameEngine::RENDER_OPENGL_CONSTRAINED : QMGameEngine::RENDER_OPENGL;
    case Driver::other: return constrained ? QMGameEngine::RENDER_DIRECTX_CONSTRAINED : QMGameEngine::RENDER_DIRECTX;
    default: return QMGameEngine::RENDER_SOFTWARE;
    }
}

bool isSoftware(Driver driver) { return driver == Driver::software || driver == Driver::switchedOff; }

QMRenderThread& renderThread() { return *QMThreadProxy::instance().renderThread(); }
void sendMode() { renderThread().sendRenderModeToLogic(QMGameEngine::s().renderMode, QMGameEngine::s().isConstrained); }

std::string readDriver(std::string_view what) {
    const std::string driver = QMGameEngine::s().gpuStage->context()->driverText();
    debugLine(std::string(what));
    debugLine("----RenderMode is " + driver + " -----");
    return driver;
}

} // namespace

void QMGameEngine::initStage(const Ref<Stage>& stage) {
    stage->frameRate = s().FRAMERATE;
    stage->setBackground(0);
    UIManager::instance().setStage(stage);
    stage->addEventListener("activate", [] {
        Log::debug("on active!");
        Device::keepAwake(true);
        s().isStageActive = true;
    });
    stage->addEventListener("deactivate", [] {
        Log::debug("on deactive!");
        Device::keepAwake(false);
        s().isStageActive = false;
    });
    stage->addEventListener("keyDown", &QMGameEngine::onKeyDownHandler);

    s().gpuStage = Ref(&GpuStage::instance());
    s().gpuStage->visible = false; // a battle shows it
    // Listeners go on before the context is requested, so neither its creation nor an error can be
    // missed.
    s().gpuStage->addEventListener(GpuStage::CONTEXT_CREATED, bind(this, &QMGameEngine::initGpuContext));
    s().gpuStage->addEventListener(
        GpuStage::ERROR, [] { RuntimeDataCollector::count(Code::GPUSTAGE_INIT_FAIL, PreLoader::s().InnerSID); });
    debugLine("request GPU context: baseline");
    s().gpuStage->requestContext("baseline");
}

void QMGameEngine::pluginActivated() { UIManager::instance().stage()->wantsFullScreen = true; }

// Runs for the first full-profile context and, if that one was kept, for each later one.
// _initOnlyOnce tells the two apart: before it is set, the driver decides whether to keep this
// context or ask for the reduced one; afterwards the registered functions run again and the mode
// is only sent anew.
void QMGameEngine::initGpuContext() {
    pluginActivated();
    const Ref<Stage>& stage = UIManager::instance().stage();
    // minmax puts the smaller side first, so the longer one counts as the width however the stage
    // is turned: 600 x 1000 and 1000 x 600 both give VIEW_Y * 1000 / 600. A stage without a size
    // keeps the old VIEW_X.
    auto [height, width] = std::minmax({double(stage->stageWidth()), double(stage->stageHeight())});
    if (height > 0) OverlayConstants::s().VIEW_X = toInt32(OverlayConstants::s().VIEW_Y * width / height);

    const std::string text = readDriver("GPU context is initialised");
    const Driver driver = kindOf(text);
    if (_initOnlyOnce) runGpuContextInitSucFuncs();
    s().renderMode = modeOf(driver, false);
    // Set for any hardware driver, OpenGL included. If the reduced profile follows, the 1 shows
    // there that the first context was no software one.
    if (!isSoftware(driver)) s().isConstrained = 1;

    if (_initOnlyOnce) sendMode();
    else if (driver == Driver::openGl) useContext(text);
    else requestConstrained();
    renderThread().onResize();
}

void QMGameEngine::requestConstrained() {
    const Ref<GpuStage>& gpu = s().gpuStage;
    // Must go before the new request: otherwise the reduced context would also reach
    // initGpuContext(), which would dispose of it and ask again.
    gpu->removeEventListener(GpuStage::CONTEXT_CREATED, bind(this, &QMGameEngine::initGpuContext));
    gpu->context()->dispose();
    gpu->addEventListener(GpuStage::CONTEXT_CREATED, bind(this, &QMGameEngine::initGpuContextWithConstrained));
    debugLine("request GPU context: baselineConstrained");
    gpu->requestContext("baselineConstrained");
}

// Stays registered after the first reduced context, so later ones come here, too, and take the
// _initOnlyOnce branches.
void QMGameEngine::initGpuContextWithConstrained() {
    const std::string text = readDriver("GPU context is initialised again");
    const Driver driver = kindOf(text);
    if (_initOnlyOnce) {
        runGpuContextInitSucFuncs();
    } else if (driver == Driver::switchedOff) {
        RuntimeDataCollector::count(Code::HARDWARE_CLOSED_PLUGINPLAYER, PreLoader::s().InnerSID + "." + getDay());
        UIManager::instance().stage()->add(make<PluginSetGuide>());
        // The start ends here: without useContext() no mode is sent and startMvcCore() isn't
        // called, so the lobby stays closed behind the guide. Plain software rendering goes on.
        return;
    }
    s().renderMode = modeOf(driver, true);
    // On the first start a hardware driver in both contexts keeps the 1 from initGpuContext();
    // software in this one gives 2. Later contexts change only a 0.
    if (s().isConstrained == 0 || (isSoftware(driver) && !_initOnlyOnce)) s().isConstrained = 2;
    if (_initOnlyOnce) sendMode();
    else useContext(text);
}

/// The first one that stays: what the program waited for starts now.
void QMGameEngine::useContext(const std::string& driver) {
    sendMode();
    // From here on a new context is treated as a replacement, so the lobby and the overlay aren't
    // started twice.
    _initOnlyOnce = true;
    UIManager::instance().stage()->addEventListener("rightClick", [] {}); // taken, so that no page menu opens
    startMvcCore();
    OverlayUIManager::instance().start(UIManager::instance().stage());
    RuntimeDataCollector::count(Code::GPUSTAGE_RENDER_MODE, getDay() + "." + toLower(driver));
}

} // namespace qm
