/*
 * Connects the competitions' screen, and the dialogs that call the player, with the proxies that
 * send his requests. Results come back as notifications, which `handleNotification()` passes on to
 * `load()`, `fill()` or `listenToDialogs()`. The screen and the dialogs are found through the UI
 * manager and may be missing, so they are looked up when needed. Applying and exchanging start
 * from events of the screen, accepting and declining from events of the dialogs.
 */
#include "mvc/ui/race/RaceMediator.h"

#include "config/LanManager.h"
#include "config/race/RaceInfoConfig.h"
#include "config/race/RaceRewardConfig.h"
#include "mvc/events/RaceEvent.h"
#include "mvc/facade/ApplicationConstants.h"
#include "mvc/models/ladder/LadderProxy.h"
#include "mvc/models/Notices.h"
#include "mvc/models/player/PlayerProxy.h"
#include "mvc/models/race/RaceProxy.h"
#include "mvc/models/warehouse/WarehouseProxy.h"
#include "mvc/ui/alert/Question.h"
#include "mvc/ui/race/RaceBeginDialog.h"
#include "mvc/ui/race/RaceBeginDialogInBattle.h"
#include "mvc/ui/race/RaceCenterPanel.h"
#include "mvc/ui/race/RaceInfoPanel.h"
#include "mvc/ui/race/raceName.h"
#include "mvc/ui/race/RaceRewardView.h"
#include "mvc/ui/race/RaceRoomPanel.h"
#include "mvc/ui/race/RaceView.h"
#include "mvc/ui/UIManager.h"
#include "uikit/data/FunctionObject.h"
#include "zgamenet/logicServerData/Competition.h"
#include "zgamenet/logicServerData/Friend.h"
#include "zgamenet/logicServerData/RaceStateContants.h"
#include "zgamenet/ZNetManager.h"

namespace qm {

RaceMediator::RaceMediator() : BaseMediator(NAME), question_(make<Question>()) {}
RaceMediator::~RaceMediator() = default;

std::vector<std::string> RaceMediator::listNotificationInterests() {
    return {Names::SHOW_RACE_VIEW_SUCCESSED,   Names::RACE_RECEIVE_MYSELF_INFO,   Names::SHOW_FRIEND_DATA,
            Names::REFRESH_RACE_ROOM_STATE,    Names::RACE_APPLY_SUCCESS,         Names::RACE_CANCELED,
            Names::ON_RACE_ACCEPT_DIALOG_SHOW, Names::OTHER_BATTLE_EXIT_SUCCESSED};
}

void RaceMediator::handleNotification(const Notification& notification) {
    const std::string& name = notification.name;
    // The cases that come before `fill()` don't need the screen, because a call can reach the
    // player elsewhere, such as in a battle. What remains only updates the screen and is dropped
    // if there is none.
    if (name == Names::ON_RACE_ACCEPT_DIALOG_SHOW) {
        listenToDialogs();
    } else if (name == Names::OTHER_BATTLE_EXIT_SUCCESSED) {
        // The second half of `onAccept()` for a player who was in a battle: he is out now, so the
        // answer can be sent.
        raceProxy()->participateCompetition(RaceStateContants::cID(), 1);
    } else if (name == Names::RACE_CANCELED) {
        const std::string race = raceName(notification.body.as<CCmp>()->cID);
        showToast("race_canceled_tip", race);
    } else if (name == Names::SHOW_RACE_VIEW_SUCCESSED) {
        load();
    } else if (uiManager().raceView) {
        fill(notification);
    }
}

// --- The screen --------------------------------------------------------------------------------------------------

void RaceMediator::onRegister() { listenToScreen(); }
// The answer to the question would act for this mediator, so the question doesn't stay open
// without it.
void RaceMediator::onRemove() { question_->close(); }

void RaceMediator::listenToScreen() {
    const Ref<RaceView>& screen = uiManager().raceView;
    if (!screen) return;
    screen->addEventListener(RaceEvent::APPLY_RACE, bind(this, &RaceMediator::onApply));
    screen->addEventListener(RaceEvent::EXCHANGE, bind(this, &RaceMediator::onExchange));
}

/// Requests all that the screen shows, and the player's ladder points, which decide in which competitions he may take
/// part.
void RaceMediator::load() {
    constexpr int32_t playersOfHall = 1;
    listenToScreen(); // the screen may have been made after this mediator
    ladderProxy()->getLadderInfoButNotEnter();
    raceProxy()->goRace();
    raceProxy()->getSelfInfo();
    raceProxy()->getRaceState();
    playerProxy()->getAllPlayers(playersOfHall, true, {});
}

void RaceMediator::fill(const Notification& notification) {
    constexpr int32_t playersOfHall = 1;
    const RaceView& screen = *uiManager().raceView;
    const std::string& name = notification.name;
    if (name == Names::RACE_RECEIVE_MYSELF_INFO) {
        screen.infoPanel->selfPanel->setUserData(notification.body);
        if (screen.rewardView) screen.rewardView->updataSelfInfos();
    } else if (name == Names::SHOW_FRIEND_DATA) {
        // The proxy may hold another list than the hall's, so its type is compared with the one
        // that `load()` asks for. The constant stands in both methods and has to stay the same.
        const Ref<PlayerBroadcastRe>& players = playerProxy()->allPlayers;
        if (players && players->tp == playersOfHall) screen.racePanel->hallPanel->setUserData(players);
    } else if (name == Names::REFRESH_RACE_ROOM_STATE) {
        screen.racePanel->roomPanel->setRoomState(notification.body.as<CmpDts>()->cds);
    } else {
        // Only RACE_APPLY_SUCCESS is left here. A new entry in `listNotificationInterests()` needs
        // its own branch, or its body would be taken for a `RegCmp`.
        screen.racePanel->roomPanel->onApplySuccess(notification.body.as<RegCmp>()->cID);
    }
}

/// Whether the player has registered for a listed competition of the same group as `race`.
bool RaceMediator::isTaken(int32_t race) const {
    const Ref<RaceInfoVO> wanted = RaceInfoConfig::getVO(race);
    const Ref<CmpDts> known = raceProxy()->cmpdts;
    // As long as no states are known, nothing counts as taken and the request may go out.
    if (!wanted || !known) return false;
    return std::ranges::any_of(known->cds.items(), [&](const Ref<CmpDt>& state) {
        // Competitions that the list doesn't show at present don't count. The wanted one isn't
        // left out, so applying for it twice is stopped as well.
        if (!state->ir || !uiManager().raceView->racePanel->roomPanel->inShow(state->cID)) return false;
        const Ref<RaceInfoVO> other = RaceInfoConfig::getVO(state->cID);
        return other && other->fj == wanted->fj && other->fjlx == wanted->fjlx;
    });
}

void RaceMediator::onApply(RaceEvent& event) {
    const int32_t id = event.userData["id"].toInt32();
    if (isTaken(id)) return showToast("race_cant_apply");
    const Function<void()> apply = guarded(this, [id] { raceProxy()->registCompetition(id); });
    const Ref<RaceInfoVO> race = RaceInfoConfig::getVO(id);
    // A fee of the kind that the details label "rmb" goes through the warehouse lock first, which
    // receives the registration as a callback. Otherwise, and for an unknown id, the registration
    // is sent at once.
    if (race && race->gs > 0) warehouseProxy()->checkWarehouseLock(apply);
    else apply();
}

void RaceMediator::onExchange(RaceEvent& event) {
    const Ref<RaceRewardVO> prize = event.userData["data"].as<RaceRewardVO>();
    // Escaped, so that a character such as < in the name isn't taken for markup.
    const std::string name = escapeMarkup(event.userData["name"].toText());
    const auto places = {prize->f(), prize->s(), prize->t()};
    // One list that begins with a number other than 0 is enough: "0", "12" and "0" give true. The
    // question then leaves out the price.
    const bool hasPlaces =
        std::ranges::any_of(places, [](const List<std::string>& races) { return toInt32(races.get(0)) != 0; });
    question_->ask(hasPlaces ? lang("race_jpdh_confirm2", name)
                             : lang("race_jpdh_confirm1", escapeMarkup(event.userData["price"].toText()), name),
                   guarded(this,
                           [this, id = prize->ID] {
                               raceProxy()->exReward(id);
                               question_->close();
                           }),
                   lang("confirm"), lang("cancel0"));
}

// --- The call ----------------------------------------------------------------------------------------------------

void RaceMediator::listenToDialogs() {
    const UIManager& ui = uiManager();
    for (const Ref<BaseObject>& dialog :
         {Ref<BaseObject>(ui.raceAcceptDialog), Ref<BaseObject>(ui.raceAcceptDialogInBattle)}) {
        // Either dialog may be missing; both send these events through `RaceCallDialog`.
        if (!dialog) continue;
        dialog->addEventListener(RaceEvent::ACCEPT_RACE, bind(this, &RaceMediator::onAccept));
        dialog->addEventListener(RaceEvent::CANCEL_RACE, bind(this, &RaceMediator::onCancel));
    }
}

/// Accepts the call. If the player is in a battle on a battle server, he leaves the battle first, and the answer is
/// sent when he is out.
void RaceMediator::onAccept() {
    const Ref<RaceMediator> self(this); // answering may close the screen, which removes this mediator
    if (ZNetManager::instance().inLadderBattle()) {
        // Sends no answer yet: that follows on OTHER_BATTLE_EXIT_SUCCESSED.
        raceProxy()->inBattleGoRace();
    } else {
        raceProxy()->raceWaitState();
        raceProxy()->participateCompetition(RaceStateContants::cID(), 1);
    }
    // The dialog goes away now in both cases, even if the answer still waits for the end of the
    // battle.
    sendNotification(Names::DISPOSE_RACE_ACCEPT_DIALOG);
}

void RaceMediator::onCancel() {
    // Also reached without a click, since the dialog sends CANCEL_RACE itself when its time is up.
    // The 0 declines, as the 1 in `onAccept()` accepts.
    raceProxy()->participateCompetition(RaceStateContants::cID(), 0);
    sendNotification(Names::DISPOSE_RACE_ACCEPT_DIALOG);
}

} // namespace qm
