/*
 * Shows the loading sign and removes it on request or after a time limit. Each request to show
 * restarts one timer of 15 ticks of a second, shared per worker; when it runs out, the sign is
 * disposed of and the server's silence is looked into.
 */
#include "mvc/ui/load/UILoadMediator.h"

#include "mvc/facade/ApplicationConstants.h"
#include "mvc/models/Notices.h"
#include "mvc/ui/load/LoadView.h"
#include "mvc/ui/UIManager.h"
#include "platform/core/PerWorker.h"
#include "platform/display/tree/Stage.h"
#include "platform/loop/EventLoop.h"

namespace qm {

UILoadMediator::Statics& UILoadMediator::s() { return perWorker<Statics>(); }

std::vector<std::string> UILoadMediator::listNotificationInterests() {
    return {Names::SHOW_LOAD_VIEW, Names::DISPOSE_LOAD_VIEW};
}

void UILoadMediator::handleNotification(const Notification& notification) {
    if (notification.name == Names::SHOW_LOAD_VIEW) show(notification.body.toText());
    else close();
}

void UILoadMediator::show(const std::string& text) {
    Ref<Timer>& timer = s().timer;
    if (!timer) {
        timer = make<Timer>(1000, 15);
        timer->addEventListener(Timer::TIMER_COMPLETE, bind(this, &UILoadMediator::onTimeOut));
    }
    timer->reset();
    timer->start();

    const Ref<Stage>& stage = uiManager().stage();
    // The timer is already running here, so the time limit applies even without a stage.
    if (!stage) return;
    // A sign that is already showing keeps its first text.
    if (!_loadView) uiManager().loadView = _loadView = make<LoadView>(text);
    _loadView->setPosition((stage->stageWidth() - _loadView->width()) / 2,
                           (stage->stageHeight() - _loadView->height()) / 2);
    stage->add(_loadView);
}

void UILoadMediator::close() {
    // Stopping the timer keeps a sign closed in time from reaching `onTimeOut()`; the next request
    // makes a new timer.
    if (Ref<Timer> timer = std::exchange(s().timer, {})) timer->stop();
    dispose(_loadView);
    uiManager().loadView = _loadView = {};
}

void UILoadMediator::onTimeOut() {
    sendNotification(Names::DISPOSE_LOAD_VIEW);
    // In ms. The indicator has already shown for 15 s, and a server only counts as silent after 30 s.
    constexpr int64_t later = 17'000;
    // If the first check tells the player nothing, the second comes at 15 + 17 = 32 s, just past
    // the 30 s.
    if (!tellSilence()) EventLoop::current().after(later, guarded(this, [] { tellSilence(); }));
}

} // namespace qm
