/*
 * Shows the online time notices and keeps at most one on the stage. Each notification handled
 * first closes the current notice and stops its timer, then may put up another. A notice made
 * during a battle waits in `_waitView` until SHOW_ONLINE_TIME_TIP asks for it, while the visible
 * one is held in a slot of the UIManager.
 */
#include "mvc/ui/avoidAddiction/UIAvoidAddictionMediator.h"

#include "config/LanManager.h"
#include "constants/PlatformConstants.h"
#include "hub/PreLoader.h"
#include "hub/QMGameEngine.h"
#include "mvc/facade/ApplicationConstants.h"
#include "mvc/ui/avoidAddiction/AvoidAddictionView.h"
#include "mvc/ui/common/fitToStage.h"
#include "mvc/ui/UIManager.h"
#include "platform/display/tree/Stage.h"

#include <algorithm>

namespace qm {

namespace {

using Portals = PlatformConstants;
/// The portals whose notices have a second button.
constexpr int32_t withCheck[] = {Portals::P_kelvo, Portals::P_morvane, Portals::P_6602, Portals::P_8731,
                                 Portals::P_lorimer};

} // namespace

std::vector<std::string> UIAvoidAddictionMediator::listNotificationInterests() {
    return {Names::SHOW_ONLINE_TIME_TIP_1, Names::SHOW_ONLINE_TIME_TIP_2, Names::SHOW_ONLINE_TIME_TIP_3,
            Names::SHOW_ONLINE_TIME_TIP, Names::DISPOSE_ALL_POPUP};
}

void UIAvoidAddictionMediator::handleNotification(const Notification& notification) {
    if (!QMGameEngine::s().isOpenAvoidAddiction) return;
    // This is all that DISPOSE_ALL_POPUP needs, so it has no branch below. A waiting notice isn't
    // affected.
    close();
    const std::string& name = notification.name;
    if (name == Names::SHOW_ONLINE_TIME_TIP_1) show(1);
    else if (name == Names::SHOW_ONLINE_TIME_TIP_2) show(2);
    else if (name == Names::SHOW_ONLINE_TIME_TIP_3) show(3);
    else if (name == Names::SHOW_ONLINE_TIME_TIP) showWaiting();
}

void UIAvoidAddictionMediator::show(int level) {
    if (!uiManager().stage()) return;
    auto view = make<AvoidAddictionView>(text("avoid_adc_" + std::to_string(level)));
    view->addEventListener(AvoidAddictionView::CLOSE, bind(this, &UIAvoidAddictionMediator::close));
    if (std::ranges::find(withCheck, PreLoader::s().PLATFORM) != std::end(withCheck)) view->showCheckBtn();
    fitToStage(view, UIManager::s().WIDTH, UIManager::s().HEIGHT); // the view is laid out for this size

    const bool inBattle = QMGameEngine::s().gameState == "battleState";
    // Only the newest notice can wait. One made outside battle clears the slot, so an older notice
    // can't turn up after it.
    _waitView = inBattle ? view : Ref<AvoidAddictionView>();
    if (!inBattle) put(view);
    // Levels 1 and 2 start the timer that closes the notice after a minute. Level 3 doesn't, so it
    // stays until its button or another notification closes it.
    if (level < 3) startTimer();
}

void UIAvoidAddictionMediator::showWaiting() {
    // Taking the notice out of `_waitView` makes sure that it is shown only once.
    if (_waitView) put(std::exchange(_waitView, {}));
}

void UIAvoidAddictionMediator::put(const Ref<AvoidAddictionView>& view) {
    uiManager().avoidAddictionView = view;
    if (const Ref<Stage>& stage = uiManager().stage()) stage->add(view);
}

// Serves the close button, the timer and `handleNotification` alike, so it must also work when no
// notice is open or no timer exists yet.
void UIAvoidAddictionMediator::close() {
    if (Ref<AvoidAddictionView> view = std::exchange(uiManager().avoidAddictionView, {})) view->dispose();
    if (_timer) _timer->stop();
}

void UIAvoidAddictionMediator::startTimer() {
    constexpr double shown = 60'000; // ms
    // One timer is reused, so its listener is added only once. The reset gives each notice the
    // full minute, even if the previous run was cut short.
    if (!_timer) {
        _timer = make<Timer>(shown, 1);
        _timer->addEventListener(Timer::TIMER_COMPLETE, bind(this, &UIAvoidAddictionMediator::close));
    }
    _timer->reset();
    _timer->start();
}

} // namespace qm
