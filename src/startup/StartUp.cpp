/*
 * Takes a worker from its first step to the running program. With a stage, it shows the download
 * view and asks the service for an update; the answers move the bar, end the process or lead on to
 * the facts, the page's parameters and the loading bar. The program is made once two things have
 * happened, in either order: the package is complete and `load` has run. `packageThere_`,
 * `loading_` and `finished_` keep track of that. A background worker notes the facts and makes the
 * program directly.
 */
#include "startup/StartUp.h"

#include "config/ResourceUrl.h"
#include "constants/PlatformConstants.h"
#include "hub/PreLoader.h"
#include "hub/QMGameEngine.h"
#include "mvc/ui/mobileResource/ResourceDownloadView.h"
#include "platform/core/Log.h"
#include "platform/core/PerWorker.h"
#include "platform/core/Text.h"
#include "platform/display/tree/Stage.h"
#include "platform/loop/Clock.h"
#include "platform/loop/Timer.h"
#include "platform/services/AppPackage.h"
#include "platform/services/Device.h"
#include "platform/services/LocalStorage.h"
#include "platform/services/Settings.h"
#include "startup/Edition.h"
#include "startup/LoaderParameters.h"
#include "startup/PackageProgress.h"
#include "startup/PluginGuides.h"
#include "startup/Quillmere.h"
#include "startup/ServiceController.h"
#include "uikit/component/Progress.h"
#include "util/CalWidthHeight.h"
#include "zgamenet/statistics/Code.h"
#include "zgamenet/statistics/RuntimeDataCollector.h"

namespace qm {

namespace {

// `noteFacts` copies this into `PLATFORM`, by which the edition is looked up later.
constexpr int32_t BUILT_FOR = PlatformConstants::REG_TEST;

/// The program itself, which lasts as long as the worker.
struct Running {
    // Keeps the program alive after `makeProgram` has returned.
    Ref<Object> program;
};

// Has to run before anything is made by name, which `checkUpdate` and `makeProgram` both do.
void addClasses() {
    auto& classes = AppPackage::instance().classes;
    classes.add("Quillmere", [](const AppPackage::Arguments& arguments) -> Ref<Object> {
        return make<Quillmere>(arguments.at(0).as<Stage>());
    });
    classes.add("com.vd.mobile.ServiceController", [](const AppPackage::Arguments&) -> Ref<Object> {
        // Hands out the worker's one instance instead of a new object, so the callbacks set in
        // `checkUpdate` belong to the same service that `onNoUpdate` asks for push notifications.
        return Ref<Object>(&ServiceController::instance());
    });
}

void makeProgram(const Ref<Stage>& stage) {
    perWorker<Running>().program = AppPackage::instance().make("Quillmere", {stage});
}

// "update.url" wins as a whole. Without it, the fixed path is appended to "resource.host", or to
// the local host if that is missing too.
std::string versionFile() {
    return Settings::text("update.url")
        .value_or(Settings::text("resource.host").value_or("http://localhost") + "/mobile/tempResource1/version.json");
}

void console(const std::string& line) { Log::debug(line); }

} // namespace

// --- The update --------------------------------------------------------------------------------------------------

void StartUp::begin(const Ref<Stage>& stage) {
    addClasses();
    stage->setBackground(0);
    auto first = make<StartUp>();
    // `showDownload` uses `stage()`, so the sprite has to be on the stage first.
    stage->add(first);
    stage->addEventListener("resize", bind(first, &StartUp::centre));
    first->showDownload();
    // Listened for before the update is checked, so that a package completed in the meantime is
    // remembered in `packageThere_`.
    AppPackage::instance().addEventListener(AppPackage::COMPLETE, bind(first, &StartUp::onPackageThere));
    first->checkUpdate();
}

void StartUp::checkUpdate() {
    auto service = castTo<ServiceController>(AppPackage::instance().make("com.vd.mobile.ServiceController"));
    service->noUpdate = bind(this, &StartUp::onNoUpdate);
    service->startUpdate = bind(this, &StartUp::onStartUpdate);
    service->progressNum = bind(this, &StartUp::onProgress);
    service->updateFail = bind(this, &StartUp::onUpdateFail);
    service->getConfigVersion = [](const std::string& version) { QMGameEngine::s().configVersion = version; };
    service->traceToConsole = console;
    // This call comes last because it traces through `traceToConsole` and its answers arrive
    // through the callbacks set above.
    service->checkUpdateService(versionFile());
}

void StartUp::showDownload() {
    download_ = make<ResourceDownloadView>();
    download_->setText();
    download_->setProgressNum();
    // The view is a child of the stage, not of this sprite, so it has to be taken away separately,
    // by `hideDownload`.
    stage()->add(download_);
    centre();
}

void StartUp::centre() {
    // The "resize" listener outlives this sprite's time on the stage: after `finish` there is no
    // stage here and nothing to place.
    if (!stage()) return;
    if (progress_) progress_->centre(stage());
    if (!download_) return;
    const double width = stage()->stageWidth(), height = stage()->stageHeight();
    // Back to the natural size before measuring, or else each resize would build on the scale of
    // the one before.
    download_->setScale(1);
    auto fit = CalWidthHeight::calWidthHeight(width, height, download_->width(), download_->height());
    download_->setScale(fit.scale);
    // Half of the spare room goes to each side: a view fitted to 960 x 720 on a stage of 1280 x
    // 720 lands at x = 160, y = 0.
    download_->setPosition((width - fit.width) / 2, (height - fit.height) / 2);
}

// Called by `onNoUpdate` and again by `finish`; the test makes the second call harmless.
void StartUp::hideDownload() {
    if (!download_) return;
    download_->leaveParent();
    download_->destroy();
    download_ = {};
}

void StartUp::onNoUpdate() {
    hideDownload();
    ServiceController::instance().startPushNotiService(Settings::text("push.key").value_or(""));
    // The facts come before the page, since `readPage` looks up the edition by the `PLATFORM`
    // noted here.
    noteFacts();
    readPage();
    // The package may have been there before anybody waited for it.
    if (packageThere_ && loading_ && !finished_) finish();
}

void StartUp::onStartUpdate() {
    stage()->addEventListener("activate", bind(this, &StartUp::onActivate));
    if (download_) download_->setProgressNum();
    else showDownload();
}

void StartUp::onProgress(int32_t percent) {
    if (download_) download_->setProgress(percent);
}

void StartUp::onUpdateFail() {
    // With no view to show the message in, the program ends at once.
    if (!download_) return Device::exit(1);
    download_->setText("更新失败");
    console("更新失败!");
    // Three ticks of 1000 ms leave the text up for about three seconds before the program ends
    // with code 1.
    auto timer = make<Timer>(1000, 3);
    timer->addEventListener(Timer::TIMER_COMPLETE, [] { Device::exit(1); });
    timer->start();
}

/// The player comes back from installing what was fetched.
void StartUp::onActivate() {
    // Only a full bar ends the program. Coming back to the window during the download changes
    // nothing.
    if (download_ && download_->progressBar->value() == 1) Device::exit(0);
}

// --- The facts of this run ---------------------------------------------------------------------------------------

void StartUp::noteFacts() {
    PreLoader::Statics& facts = PreLoader::s();
    facts.PLATFORM = BUILT_FOR;
    if (facts.PLATFORM == PlatformConstants::P_maltor)
        ResourceUrl::s().maltorLanUrl = LoaderParameters::address("lang_res");
    try {
        // A trial write: if it fails, `sharedState` goes off and the run continues without memory.
        // A guest then gets a new id at each start.
        LocalStorage::open("test_quillmere")->flush(1);
    } catch (const Error& error) {
        Log::warning(std::string("nothing will be remembered: ") + error.what());
        facts.sharedState = false;
    }
    facts.startTime = toInt32(double(Clock::runtimeMs()));
}

void StartUp::readPage() {
    PreLoader::Statics& facts = PreLoader::s();
    Edition::of(facts.PLATFORM).readFirstParameters();
    if (!LoaderParameters::empty("isIT")) {
        facts.isInvite = true;
        // Set before the runtime's version is counted below, so that this count too goes to the
        // inviting session.
        facts.InnerSID = LoaderParameters::text("invitesid");
        RuntimeDataCollector::count(Code::INVITE_STEP[0], facts.InnerSID + "." + QMGameEngine::getDay());
    }
    RuntimeDataCollector::count(Code::PLUGIN_VERSION, facts.InnerSID + "." + std::string(Device::runtimeVersion));
    // With an unsuitable runtime `load` is never called. `loading_` stays false, so the program
    // isn't made even when the package is complete, and the guide stays up.
    if (runtimeServes(Device::runtimeVersion)) load();
    else stage()->add(make<PluginUpdateGuide>());
}

// "Linux 11,6,0,0" splits at the commas into "Linux 11" and "6", then at the space into "Linux"
// and "11". Major 11 with minor 6 passes, and 11,4 doesn't. Resizing to two keeps index 1 valid
// when a part is missing. The minor number is also stored in `PreLoader`, whatever the result.
bool StartUp::runtimeServes(std::string_view version) {
    std::vector<std::string> numbers = split(version, ",");
    numbers.resize(2);
    std::vector<std::string> words = split(numbers[0], " "); // the system, then the major number
    words.resize(2);
    const int32_t major = toInt32(words[1]), minor = toInt32(numbers[1]);
    PreLoader::s().PluginMinorVersion = minor;
    return major >= 12 || (major == 11 && minor >= 5);
}

// --- The program -------------------------------------------------------------------------------------------------

void StartUp::load() {
    loading_ = true;
    progress_ = make<PackageProgress>();
    add(progress_);
    centre();

    AppPackage& package = AppPackage::instance();
    package.addEventListener(AppPackage::PROGRESS, guarded(this, [this](ProgressEvent& event) {
                                 // The listener stays registered after `finish` has dropped the
                                 // bar, hence the test.
                                 if (progress_) progress_->show(event.bytesLoaded, event.bytesTotal);
                             }));
    package.addEventListener(AppPackage::IO_ERROR, [] { throw Error("preloader io error!"); });
}

// If the package is complete before `load` has run, only the flag is set, and `onNoUpdate` calls
// `finish` later.
void StartUp::onPackageThere() {
    packageThere_ = true;
    if (loading_ && !finished_) finish();
}

void StartUp::finish() {
    // Set before anything else, so that neither caller can get in twice, not even after the early
    // return below.
    finished_ = true;
    AppPackage& package = AppPackage::instance();
    // Completion with frames missing is counted as a failed load. The bar stays, and no program is
    // made.
    if (package.framesLoaded() < package.totalFrames())
        return RuntimeDataCollector::count(Code::MAIN_REEL_LOAD_FAIL, PreLoader::s().InnerSID);
    PreLoader::s().mainReelBytes = package.bytes();
    hideDownload();
    progress_->leaveParent();
    progress_ = {};
    // Has to come before `leaveParent`, after which `stage()` has nothing to give.
    makeProgram(stage());
    leaveParent();
}

void StartUp::beginInBackground() {
    addClasses();
    noteFacts();
    // The stage is empty here, as a background worker has none.
    makeProgram({});
}

} // namespace qm
