/*
 * Turns the choices made in a ranking popup into requests and hands the replies back to the popup.
 * Each request shows the busy indicator first, and its reply removes it before anything else
 * happens. The rows themselves travel through the player proxy's `tops`, which the callbacks read
 * when the reply has come. The desktop and the mobile popup are looked up again at that moment,
 * because the user may have closed them while waiting.
 */
#include "mvc/ui/top/TopMediator.h"

#include "config/TopConfig.h"
#include "mvc/events/TopEvent.h"
#include "mvc/facade/ApplicationConstants.h"
#include "mvc/models/player/PlayerProxy.h"
#include "mvc/ui/mobileRank/MobileRankView.h"
#include "mvc/ui/top/RankView.h"
#include "mvc/ui/UIManager.h"
#include "zgamenet/logicServerData/Player.h"

namespace qm {

void TopMediator::onRegister() {
    // Listens to whichever popup exists now, so the view must have been stored in the UI manager
    // before this mediator is registered.
    if (const auto& desktop = uiManager().topView) {
        desktop->addEventListener("close", bind(this, &TopMediator::onClose));
        desktop->addEventListener(TopEvent::CHILD_CLICK, bind(this, &TopMediator::onCategory));
        desktop->addEventListener(TopEvent::TEAM_CLICK, bind(this, &TopMediator::onTeam));
    }
    if (const auto& mobile = uiManager().mobileRankView)
        mobile->addEventListener(TopEvent::CHILD_CLICK, bind(this, &TopMediator::onMobileCategory));
}

// --- The desktop popup -------------------------------------------------------------------------------------------

std::vector<std::string> TopMediator::listNotificationInterests() { return {Names::SHOW_TOP_DATAS}; }

void TopMediator::handleNotification(const Notification&) {
    const auto& types = TopConfig::s().topTypes.getArray();
    // Without a first period that has a first category there is nothing to ask for, and the popup
    // keeps its empty list.
    if (types.empty() || types.front()->children.getArray().empty()) return;
    const auto& type = types.front();
    // Blocks clicks on other categories, whose lists the reply to this request could replace.
    sendNotification(Names::SHOW_LOAD_VIEW);
    // Asks for the first category of the first period, the one whose button the new desktop popup
    // has already selected.
    playerProxy()->getTops(type->id, type->children.getArray().front()->id, [] {
        sendNotification(Names::DISPOSE_LOAD_VIEW);
        if (const auto& desktop = uiManager().topView) desktop->setDataProvider(playerProxy()->tops());
    });
}

void TopMediator::onClose() { sendNotification(Names::DISPOSE_TOP_VIEW); }

void TopMediator::onCategory(TopEvent& event) {
    sendNotification(Names::SHOW_LOAD_VIEW);
    // The callback holds a reference to this mediator, which therefore survives until the reply
    // even if the popup is closed meanwhile. The category is copied, because the event doesn't
    // outlive the call.
    playerProxy()->getTops(event.id, event.childId,
                           [self = Ref(this), category = event.childId] { self->showDesktop(category); });
}
void TopMediator::onTeam(TopEvent& event) {
    sendNotification(Names::SHOW_LOAD_VIEW);
    // Takes the mode in place of a category. `childId` is passed on only for the titles.
    playerProxy()->getTeamTops(event.id, event.modeId,
                               [self = Ref(this), category = event.childId] { self->showDesktop(category); });
}

void TopMediator::showDesktop(int32_t category) {
    // Comes before the check for the popup, or closing it during a request would leave the busy
    // indicator on the screen.
    sendNotification(Names::DISPOSE_LOAD_VIEW);
    const auto& desktop = uiManager().topView;
    if (!desktop) return;
    desktop->setDataProvider(playerProxy()->tops());
    desktop->setTarget(category);
}

// --- The mobile popup --------------------------------------------------------------------------------------------

void TopMediator::onMobileCategory(TopEvent& event) {
    sendNotification(Names::SHOW_LOAD_VIEW);
    // Hides the busy indicator even if the popup and this mediator no longer exist.
    playerProxy()->getTops(event.id, event.childId, [] {
        sendNotification(Names::DISPOSE_LOAD_VIEW);
        const auto& mobile = uiManager().mobileRankView;
        if (!mobile) return;
        List<Ref<TopInfo>> places;
        // The mobile popup takes a list of `TopInfo`s, so the records are cast one by one, in the
        // order of the reply.
        playerProxy()->tops().each([&](const Ref<Record>& place) { places.push(place.as<TopInfo>()); });
        mobile->setRankData(places);
    });
}

} // namespace qm
