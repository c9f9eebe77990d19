/*
 * Passes events of the profile popup on as notifications, requests and questions, and hands battle
 * records to whichever profile screens are open. Both screens are looked up in the UI manager at
 * the time of use, since either may be absent.
 */
#include "mvc/ui/info/InfoMediator.h"

#include "hub/QMGameEngine.h"
#include "mvc/events/BuffEvent.h"
#include "mvc/facade/ApplicationConstants.h"
#include "mvc/models/Notices.h"
#include "mvc/models/player/PlayerProxy.h"
#include "mvc/ui/info/askRemoveBuff.h"
#include "mvc/ui/info/InfoView2.h"
#include "mvc/ui/mobilePerson/MobilePersonView.h"
#include "mvc/ui/UIManager.h"
#include "mvc/vo/player/PlayerVO.h"
#include "zgamenet/logicServerData/Player.h"

namespace qm {

// The popup may be open before this mediator is registered; one shown later is picked up through
// SHOW_INFO_VIEW.
void InfoMediator::onRegister() { listenToPopup(); }

std::vector<std::string> InfoMediator::listNotificationInterests() {
    return {Names::GET_INFO_BATTLE_RECORD, Names::SHOW_INFO_VIEW};
}

void InfoMediator::handleNotification(const Notification& notification) {
    if (notification.name == Names::SHOW_INFO_VIEW) return listenToPopup();
    const List<Ref<BattleRecord>>& battles = notification.body.as<GRBRre>()->infos;
    if (const Ref<MobilePersonView>& screen = uiManager().mobilePersonView) screen->setGradeInfo(battles);
    if (const Ref<InfoView2>& popup = uiManager().infoView) popup->setHistorys(battles);
}

void InfoMediator::listenToPopup() {
    Ref<InfoView2> popup = uiManager().infoView;
    if (!popup) return;
    popup->addEventListener("TITLE_SET", bind(this, &InfoMediator::onTitle));
    popup->addEventListener("CLOSE", bind(this, &InfoMediator::onClose));
    popup->addEventListener(BuffEvent::REMOVE, bind(this, &InfoMediator::onRemoveBuff));
}

void InfoMediator::onClose() { sendNotification(Names::DISPOSE_INFO_VIEW); }

void InfoMediator::onTitle() {
    const std::string title = uiManager().infoView->current_title;
    // The reply comes later, when the popup may be closed or hold another choice, so the callback
    // keeps its own copy of the title.
    playerProxy()->setPlayerTitle(title, [title](StTlR& reply) {
        enum { worn, refused };
        // The player's data changes only once the server has accepted the title; a refusal leaves
        // the old one.
        if (reply.st == worn) QMGameEngine::s().chaPlayer->ct = title;
        if (reply.st == worn) showToast("setTitleSuc");
        if (reply.st == refused) showToast("setTitleError");
    });
}

// The one question object is reused, which lets onRemove() close whatever it is still asking.
void InfoMediator::onRemoveBuff(BuffEvent& event) { askRemoveBuff(question_, event.index); }

} // namespace qm
