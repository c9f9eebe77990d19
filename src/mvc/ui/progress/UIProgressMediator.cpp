/*
 * Loads the skin of the loading screens and then shows, updates and closes them. A request for the
 * first screen goes through `request`, which starts `load` and remembers the percentage until
 * `onComplete` shows it. Failure and silence both end in `onError`, which switches to
 * `loadBackup`. The second screen skips this and is made at once by `show`. `_loader` marks a load
 * in progress, and the two screens live in slots of `UIManager`, where null means closed.
 */
#include "mvc/ui/progress/UIProgressMediator.h"

#include "config/ResourceUrl.h"
#include "loading/FileCacherManager.h"
#include "loading/LoadManager.h"
#include "mvc/facade/ApplicationConstants.h"
#include "mvc/ui/common/fitToStage.h"
#include "mvc/ui/progress/LoadingView.h"
#include "mvc/ui/UIManager.h"
#include "platform/display/skin/Symbols.h"
#include "platform/display/tree/Stage.h"

namespace qm {

namespace {
constexpr const char* LOADER = "loaidngUi";
constexpr double PATIENCE = 10'000, RETRY_PAUSE = 2'000; // ms
Value itemOptions() { return Value::record({{"id", "loadingui"}, {"maxTries", 3}, {"weight", 999}}); }
} // namespace

// The timer runs once per start, so it fires only if no progress restarts it for 10 seconds; that
// counts as an error like any other.
UIProgressMediator::UIProgressMediator() : BaseMediator(NAME), _progressStuckTimer(make<Timer>(PATIENCE, 1)) {
    _progressStuckTimer->addEventListener(Timer::TIMER, bind(this, &UIProgressMediator::onError));
}

std::vector<std::string> UIProgressMediator::listNotificationInterests() {
    return {Names::CREATE_AND_SHOW_PROGRESS_VIEW,   Names::SHOW_PROGRESS_VIEW, Names::DISPOSE_PROGRESS_VIEW,
            Names::CREATE_AND_SHOW_AUTO_ENTER_VIEW, Names::AUTO_ENTER_VIEW,    Names::DISPOSE_AUTO_ENTER_VIEW};
}

void UIProgressMediator::handleNotification(const Notification& notification) {
    const std::string& name = notification.name;
    const int32_t percent = notification.body.toInt32();
    UIManager& ui = uiManager();
    if (name == Names::CREATE_AND_SHOW_PROGRESS_VIEW) request(percent);
    else if (name == Names::SHOW_PROGRESS_VIEW) update(ui.progressView, percent);
    else if (name == Names::DISPOSE_PROGRESS_VIEW) close(ui.progressView);
    else if (name == Names::CREATE_AND_SHOW_AUTO_ENTER_VIEW) show(ui.autoEnterView, percent);
    else if (name == Names::AUTO_ENTER_VIEW) update(ui.autoEnterView, percent);
    else close(ui.autoEnterView);
}

// --- The bundle --------------------------------------------------------------------------------------------------

void UIProgressMediator::request(int32_t percent) {
    // If the skin is there while a load is still marked as running, the screen needn't wait.
    // Otherwise the newest percentage replaces the old one: requests with 5 and then 20 during a
    // load lead to one load and a screen at 20.
    if (_loader && Symbols::instance().has("ui.LoadingView")) return showProgress(percent);
    _progress = percent;
    if (!_loader) load();
}

void UIProgressMediator::load() {
    _loader = LoadManager::createLoader(LOADER);
    // A new load starts with a free retry: its first failure goes to the backup address without a
    // pause.
    _retried = false;
    _progressStuckTimer->reset();
    _progressStuckTimer->start();
    Value options = itemOptions();
    options.set("type", "cache");
    FileCacherManager::instance().addTaskToLoader(_loader, ResourceUrl::loading_ui(), options);
    FileCacherManager::instance().startLoader(_loader, bind(this, &UIProgressMediator::onProgress),
                                              bind(this, &UIProgressMediator::onComplete),
                                              bind(this, &UIProgressMediator::onError));
}

void UIProgressMediator::loadBackup() {
    _loader = LoadManager::createLoader(LOADER);
    _progressStuckTimer->reset();
    _progressStuckTimer->start();
    _loader->add(ResourceUrl::loading_ui_backup(), itemOptions());
    _loader->addEventListener(BulkLoader::COMPLETE, bind(this, &UIProgressMediator::onComplete));
    _loader->addEventListener(BulkLoader::ERROR, bind(this, &UIProgressMediator::onError));
    _loader->addEventListener(BulkLoader::PROGRESS, bind(this, &UIProgressMediator::onProgress));
    _loader->start();
}

void UIProgressMediator::onProgress() {
    _progressStuckTimer->reset();
    _progressStuckTimer->start();
}

void UIProgressMediator::onComplete() {
    leaveLoader();
    _loader = {}; // `LoadManager` keeps the loader, so the next request finds the bundle loaded
    showProgress(_progress);
}

/// Loads from the backup address, again and again until that succeeds. Pauses before each retry, because a load may
/// fail immediately.
void UIProgressMediator::onError() {
    // Detaches first, so that late events of the abandoned loader can't start another retry.
    // `_loader` stays set through the pause, so a request in that time starts no second load.
    leaveLoader();
    // Both loads use the same name, so the failed loader has to go before `loadBackup` creates the
    // next.
    LoadManager::removeLoader(LOADER);
    // `std::exchange` returns the old flag: the first failure waits 0 ms, the later ones 2000 ms.
    EventLoop::current().after(std::exchange(_retried, true) ? toInt64(RETRY_PAUSE) : 0,
                               bind(this, &UIProgressMediator::loadBackup));
}

void UIProgressMediator::leaveLoader() {
    _progressStuckTimer->reset();
    _loader->removeEventListener(BulkLoader::PROGRESS, bind(this, &UIProgressMediator::onProgress));
    _loader->removeEventListener(BulkLoader::COMPLETE, bind(this, &UIProgressMediator::onComplete));
    _loader->removeEventListener(BulkLoader::ERROR, bind(this, &UIProgressMediator::onError));
}

// --- The screens -------------------------------------------------------------------------------------------------

void UIProgressMediator::showProgress(int32_t percent) {
    // While the login view exists the first screen isn't created, even if its skin has just
    // loaded.
    if (!uiManager().loginView) show(uiManager().progressView, percent);
}

void UIProgressMediator::show(Ref<IProgress>& slot, int32_t percent) {
    if (!slot) {
        auto view = make<LoadingView>();
        fitToStage(view, LoadingView::WIDTH, LoadingView::HEIGHT);
        slot = view;
    }
    update(slot, percent);
}

void UIProgressMediator::update(const Ref<IProgress>& screen, int32_t percent) {
    if (!screen) return;
    auto view = screen.as<DisplayObject>();
    // A screen just made has no stage yet; later updates find it there and only change the number.
    if (!view->stage()) uiManager().stage()->add(view);
    screen->setProgressText(percent);
}

void UIProgressMediator::close(Ref<IProgress>& slot) {
    // The slot is empty before the screen is destroyed, so closing twice does nothing the second
    // time.
    const Ref<IProgress> screen = std::exchange(slot, {});
    if (!screen) return;
    screen.as<DisplayObject>()->leaveParent();
    screen->destroy();
}

} // namespace qm
