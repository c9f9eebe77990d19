/*
 * Opens, refreshes and closes the bulletin and the browser prompt in answer to notifications. Both
 * views are kept in slots of the UIManager, where a filled slot means that the view exists: a
 * second request refreshes the bulletin but leaves the prompt alone.
 */
#include "mvc/ui/announcement/UIAnnouncementMediator.h"

#include "mvc/facade/ApplicationConstants.h"
#include "mvc/ui/announcement/BrowserPromptView.h"
#include "mvc/ui/announcement/MorvaneAnnouncementView.h"
#include "mvc/ui/common/places.h"
#include "mvc/ui/main/ContainerView.h"
#include "mvc/ui/UIManager.h"

namespace qm {

std::vector<std::string> UIAnnouncementMediator::listNotificationInterests() {
    return {Names::SHOW_ANNO_VIEW, Names::DISPOSE_ANNO_VIEW, Names::SHOW_BROWSER_PROMPT_VIEW,
            Names::DISPOSE_BROWSER_PROMPT_VIEW};
}

void UIAnnouncementMediator::handleNotification(const Notification& notification) {
    const std::string& name = notification.name;
    // The last branch takes every name not tested before it as a request to close the prompt. A
    // name added to the list of interests therefore needs its own branch.
    if (name == Names::SHOW_ANNO_VIEW) showBulletin(notification.body.toInt32());
    else if (name == Names::DISPOSE_ANNO_VIEW) closeBulletin();
    else if (name == Names::SHOW_BROWSER_PROMPT_VIEW) showPrompt();
    else closePrompt();
}

void UIAnnouncementMediator::showBulletin(int32_t channelType) {
    Ref<IAnnouncementView>& slot = uiManager().annoView;
    if (slot) slot->refreshContent(channelType);
    else slot = make<MorvaneAnnouncementView>(channelType);
    const Ref<ContainerView>& lobby = uiManager().containerView;
    // Without a lobby the bulletin stays in its slot, and the next request to show it adds it.
    if (!lobby) return;
    // The interface itself can't be placed on screen, so every implementation must also be a
    // DisplayObject.
    const auto panel = slot.as<DisplayObject>();
    panel->setPosition(places::SIDE_LONG.x, places::SIDE_LONG.y);
    lobby->add(panel);
}

void UIAnnouncementMediator::closeBulletin() {
    // The slot is emptied first, so code that runs during `destroy` no longer finds the view
    // there.
    if (Ref<IAnnouncementView> view = std::exchange(uiManager().annoView, {})) view->destroy();
}

void UIAnnouncementMediator::showPrompt() {
    Ref<BrowserPromptView>& slot = uiManager().browserPromptView;
    if (slot) return;
    slot = make<BrowserPromptView>();
    uiManager().addPopup(slot);
}

void UIAnnouncementMediator::closePrompt() { uiManager().closePopup(uiManager().browserPromptView); }

} // namespace qm
