#include "mvc/ui/tip/UITipMediator.h"

#include "mvc/facade/ApplicationConstants.h"
#include "mvc/ui/alert/AlertView.h"
#include "mvc/ui/tip/TipView.h"
#include "mvc/ui/UIManager.h"
#include "platform/display/tree/Stage.h"
#include "platform/display/tree/Tween.h"

namespace qm {

std::vector<std::string> UITipMediator::listNotificationInterests() {
    return {Names::SHOW_TIP_VIEW,    Names::SHOW_ALERT_VIEW,   Names::SHOW_BOX_TIP_VIEW,
            Names::DISPOSE_TIP_VIEW, Names::SHOW_ALERT_WINDOW, Names::DISPOSE_ALERT_WINDOW};
}

void UITipMediator::handleNotification(const Notification& notification) {
    const std::string& name = notification.name;
    const Value& body = notification.body;
    if (name == Names::SHOW_TIP_VIEW) showTip(body.toText(), TipView::COLOR_GREEN);
    else if (name == Names::SHOW_ALERT_VIEW) showTip(body.toText(), TipView::COLOR_RED);
    else if (name == Names::SHOW_BOX_TIP_VIEW) showTip(body.toText(), TipView::COLOR_GREEN, 1.6, 0.2);
    else if (name == Names::DISPOSE_TIP_VIEW) disposeTip();
    else if (name == Names::SHOW_ALERT_WINDOW) showWindow(body);
    else disposeWindow();
}

// --- Messages ----------------------------------------------------------------------------------------------------

void UITipMediator::showTip(const std::string& text, uint32_t colour, double duration, double delay) {
    constexpr size_t most = 6;
    const Ref<Stage>& stage = uiManager().stage();
    if (!stage) return;
    if (tips_.size() >= most) endOldest();

    auto tip = make<TipView>();
    tips_.push_back(tip);
    stage->add(tip);
    tip->show(text, colour);
    tip->setY((stage->stageHeight() - tip->height()) / 2); // the message rises from the middle
    uiManager().keepPlaced(tip,
                           [](DisplayObject& shown) { shown.setX((UIManager::liveStageWidth() - shown.width()) / 2); });
    Tween::to(tip, duration, {.y = tip->y() - 70, .alpha = 0},
              {.delay = delay, .done = bind(this, &UITipMediator::endOldest)});
    stack();
}

/// Stacks the messages, so that they don't overlap: the newest at the bottom, the older ones above.
void UITipMediator::stack() {
    for (size_t i = tips_.size() - 1; i > 0; --i) tips_[i - 1]->makeRoomFor(*tips_[i]);
}

/// Removes the oldest message. Called whenever any message has faded out. If a newer message fades out first, the
/// oldest is removed early, and the newer one stays in the list, invisible, until a later call removes it.
void UITipMediator::endOldest() {
    if (tips_.empty()) return;
    Tween::stop(tips_.front());
    sendNotification(Names::DISPOSE_TIP_VIEW);
}

void UITipMediator::disposeTip() {
    if (tips_.empty()) return;
    const Ref<TipView> oldest = tips_.front();
    tips_.pop_front();
    oldest->dispose();
}

// --- Windows -----------------------------------------------------------------------------------------------------

void UITipMediator::showWindow(const Value& body) {
    windows_.push_back(make<AlertView>(body["info"].toText(), AlertView::answer(body["okfunc"]),
                                       body["okLabel"].toText(), AlertView::answer(body["canfunc"]),
                                       body["canlabel"].toText()));
    uiManager().addPopup(windows_.back());
}

void UITipMediator::disposeWindow() {
    if (windows_.empty()) return;
    const Ref<AlertView> oldest = windows_.front();
    windows_.pop_front();
    uiManager().removePopup(oldest);
    oldest->destroy();
}

} // namespace qm
