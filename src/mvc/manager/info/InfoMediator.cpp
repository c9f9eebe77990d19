/*
 * Connects the player's info popup with the player model and the notifications. It passes battle
 * records to the views that are open, and answers the popup's events: setting a title, showing the
 * table of levels, closing, and removing a buff. Removing a buff first asks the player, and
 * `question_` holds that one open question.
 */
#include "mvc/manager/info/InfoMediator.h"

#include "config/LanManager.h"
#include "hub/QMGameEngine.h"
#include "mvc/events/BuffEvent.h"
#include "mvc/facade/ApplicationConstants.h"
#include "mvc/manager/Notices.h"
#include "mvc/manager/player/PlayerProxy.h"
#include "mvc/ui/UIManager.h"
#include "mvc/ui/alert/AlertView.h"
#include "mvc/ui/info/InfoView2.h"
#include "mvc/ui/mobilePerson/MobilePersonView.h"
#include "mvc/vo/player/PlayerVO.h"
#include "zgamenet/logicServerData/Buff.h"
#include "zgamenet/logicServerData/Player.h"

namespace qm {

using Names = ApplicationConstants;

static constexpr const char* LEVEL_CLOSED = "DISPOSE_PLAYERLEVELVIEW";

// The popup may already be open when the mediator is registered; one that opens later is caught
// through SHOW_INFO_VIEW.
void InfoMediator::onRegister() { listenToPopup(); }

std::vector<std::string> InfoMediator::listNotificationInterests() {
    return {Names::GET_INFO_BATTLE_RECORD, Names::SHOW_INFO_VIEW};
}

void InfoMediator::handleNotification(const Notification& notification) {
    if (notification.name == Names::SHOW_INFO_VIEW) return listenToPopup();
    // Any name other than SHOW_INFO_VIEW is taken for battle records, so a further interest needs
    // its own branch above this line.
    const List<Ref<BattleRecord>>& battles = notification.body.as<GRBRre>()->infos;
    // The mobile page and the popup are filled independently; either may be absent.
    if (const Ref<MobilePersonView>& screen = uiManager().mobilePersonView) screen->setGradeInfo(battles);
    if (const Ref<InfoView2>& popup = uiManager().infoView) popup->setHistorys(battles);
}

void InfoMediator::listenToPopup() {
    Ref<InfoView2> popup = uiManager().infoView;
    if (!popup) return;
    popup->addEventListener("TITLE_SET", bind(this, &InfoMediator::onTitle));
    popup->addEventListener("OPEN_LEVELINFO", bind(this, &InfoMediator::onLevel));
    popup->addEventListener("CLOSE", bind(this, &InfoMediator::onClose));
    popup->addEventListener(BuffEvent::REMOVE, bind(this, &InfoMediator::onRemoveBuff));
}

void InfoMediator::onClose() { sendNotification(Names::DISPOSE_INFO_VIEW); }

void InfoMediator::onTitle() {
    // The title is copied now, because the popup may be closed or show another choice by the time
    // the reply comes.
    const std::string title = uiManager().infoView->current_title;
    playerProxy()->setPlayerTitle(title, [title](StTlR& reply) {
        // The names stand for status 0 and 1. The player's own data changes only on 0; any other
        // status passes silently.
        enum { worn, refused };
        if (reply.st == worn) QMGameEngine::s().chaPlayer->ct = title;
        if (reply.st == worn) showToast("setTitleSuc");
        if (reply.st == refused) showToast("setTitleError");
    });
}

// --- The table of levels -----------------------------------------------------------------------------------------

void InfoMediator::onLevel() {
    // Must come before the lookup below, since the view to listen to is there only once it has
    // been shown.
    sendNotification(Names::SHOW_LEVELINFO_VIEW);
    if (auto levels = uiManager().levelInfoView.as<EventDispatcher>())
        levels->addEventListener(LEVEL_CLOSED, bind(this, &InfoMediator::onLevelClosed));
}

void InfoMediator::onLevelClosed() {
    // Takes off the listener that `onLevel` added, while the view can still be reached, and only
    // then asks for its disposal.
    if (auto levels = uiManager().levelInfoView.as<EventDispatcher>())
        levels->removeEventListener(LEVEL_CLOSED, bind(this, &InfoMediator::onLevelClosed));
    sendNotification(Names::DISPOSE_LEVELINFO_VIEW);
}

// --- Ending a buff -----------------------------------------------------------------------------------------------

void InfoMediator::onRemoveBuff(BuffEvent& event) {
    // Keeps the buff itself and not its index, because the list can shift while the question is
    // open: if the buff at 0 runs out, the one clicked at 2 is found at 1.
    const Ref<Buff> buff = QMGameEngine::s().chaPlayer->buffs.get(event.index);
    // A second click replaces the open question, so there are never two.
    closeQuestion();
    const auto remove = guarded(this, [this, buff] {
        closeQuestion();
        // Others may have run out since the click.
        const int32_t index = QMGameEngine::s().chaPlayer->buffs.indexOf(buff);
        // A buff that has run out meanwhile is no longer found, and nothing is sent to the server.
        if (index >= 0) playerProxy()->removeBuff(index);
    });
    question_ = make<AlertView>(LanManager::instance().getText("remove_buff_tip"), remove, "",
                                bind(this, &InfoMediator::closeQuestion));
    uiManager().addPopup(question_);
}

void InfoMediator::closeQuestion() {
    // Empties the field before the popup is taken down, so a call that comes back here during
    // `destroy` finds nothing to do. The local reference keeps the view alive until the end, even
    // when its own button led here.
    Ref<AlertView> question = std::exchange(question_, {});
    if (!question) return;
    uiManager().removePopup(question);
    question->destroy();
}

} // namespace qm
