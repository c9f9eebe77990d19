/*
 * Turns announcement notifications into calls on a single strip, which lives in the UI manager's
 * slot and is built when first needed.
 */
#include "mvc/ui/marquee/UIMarqueeMediator.h"

#include "mvc/facade/ApplicationConstants.h"
#include "mvc/ui/marquee/MarqueeView.h"
#include "mvc/ui/UIManager.h"

namespace qm {

std::vector<std::string> UIMarqueeMediator::listNotificationInterests() {
    return {Names::SINGLE_MARQUEE_MESSAGE, Names::MULTIPLE_MARQUEE_MESSAGE, Names::CANCLE_MULTIPLE_MARQUEE_MESSAGE,
            Names::DISPOSE_MARQUEE_VIEW};
}

void UIMarqueeMediator::handleNotification(const Notification& notification) {
    const std::string& name = notification.name;
    const Value& body = notification.body;
    // A reference to the slot itself, so clearing it below lets `createView` build a new strip for
    // the next message.
    Ref<MarqueeView>& view = uiManager().marqueeView;
    if (name == Names::DISPOSE_MARQUEE_VIEW) {
        dispose(view);
        view = {};
        return;
    }
    // Runs before the body is checked, so even a notification without a body brings up the strip.
    createView();
    if (body.none()) return;
    if (name == Names::SINGLE_MARQUEE_MESSAGE) view->setSingleMessage(body.toText());
    else if (name == Names::MULTIPLE_MARQUEE_MESSAGE) view->setMultipleMessage(body);
    else view->cancleMultipleMessage(body);
}

void UIMarqueeMediator::createView() {
    Ref<MarqueeView>& view = uiManager().marqueeView;
    if (view) return;
    view = make<MarqueeView>();
    uiManager().keepPlaced(view, [](DisplayObject& strip) {
        strip.setPosition(0.3 * UIManager::s().WIDTH, 0.132 * UIManager::s().HEIGHT); // below the menu
    });
    UIManager::s().MARQUEE_CONTAINER->add(view);
}

} // namespace qm
