/*
 * Passes the data of a finished battle to whichever result view is open, and leads the player on
 * when that view closes. A notification's rows go into `ResultProxy` first, and the own row, the
 * sides and the scores are then read back from there for the view. An elimination in a race brings
 * its result along and skips that step. On the way out, the view's disposal is announced before
 * the next screens are. The handlers check that their view still exists, since an event may come
 * after it has gone.
 */
#include "mvc/ui/result/ResultMediator.h"

#include "config/race/RaceInfoConfig.h"
#include "hub/QMGameEngine.h"
#include "mvc/events/LadderEvent.h"
#include "mvc/facade/ApplicationConstants.h"
#include "mvc/facade/ApplicationFacade.h"
#include "mvc/models/ladder/LadderProxy.h"
#include "mvc/models/Notices.h"
#include "mvc/models/player/PlayerProxy.h"
#include "mvc/models/race/RaceProxy.h"
#include "mvc/models/result/ResultProxy.h"
#include "mvc/models/room/RoomProxy.h"
#include "mvc/models/team/TeamProxy.h"
#include "mvc/ui/race/RaceOverStateResult.h"
#include "mvc/ui/race/RaceOverStateSelect.h"
#include "mvc/ui/race/RaceOverStateTopThree.h"
#include "mvc/ui/race/RaceOverView.h"
#include "mvc/ui/result/BattleResultView.h"
#include "mvc/ui/result/BattleResultView2.h"
#include "mvc/ui/UIManager.h"
#include "mvc/vo/BattleResultVo.h"
#include "mvc/vo/ladder/LadderResultVO.h"
#include "mvc/vo/player/PlayerBattleVO.h"
#include "mvc/vo/player/PlayerVO.h"
#include "mvc/vo/room/RoomVO.h"
#include "zgamenet/logicServerData/Battle.h"
#include "zgamenet/logicServerData/Competition.h"
#include "zgamenet/logicServerData/Root.h"
#include "zgamenet/ZNetManager.h"

namespace qm {

std::vector<std::string> ResultMediator::listNotificationInterests() {
    return {Names::INIT_BATTLE_RESULT_DATA, Names::INIT_LADDER_RESULT_DATA, Names::INIT_RACE_RESULT_DATA,
            Names::RACE_ELIMINATE};
}

void ResultMediator::onRegister() {
    const UIManager& ui = uiManager();
    // The view must exist before this mediator is registered, because listeners are added only
    // here, and only for the first view found.
    if (ui.resultView) {
        ui.resultView->addEventListener(BattleResultView::CLOSE_VIEW, bind(this, &ResultMediator::onClose));
        // This event goes to `closePanel`, which has to stop the view's timer; `CLOSE_VIEW` comes
        // from `onTimer`, which has stopped it already.
        ui.resultView->addEventListener("close", bind(this, &ResultMediator::closePanel));
    } else if (ui.ladderResultView) {
        ui.ladderResultView->addEventListener(LadderEvent::LADDER_ADD_FRIEND, bind(this, &ResultMediator::onAddFriend));
        ui.ladderResultView->addEventListener("close", bind(this, &ResultMediator::onLadderClose));
    } else if (ui.raceResultView) {
        const RaceOverView& view = *ui.raceResultView;
        for (const Ref<BaseObject>& panel :
             {Ref<BaseObject>(view.resultState), Ref<BaseObject>(view.topState), Ref<BaseObject>(view.selectState)})
            if (panel) panel->addEventListener("CLOSE_RESULT_VIEW", bind(this, &ResultMediator::onRaceClose));
    }
}

// --- The data ----------------------------------------------------------------------------------------------------

void ResultMediator::initResult(const Value& body) const {
    ResultProxy::Rows results = listFrom<BattleResultVo>(body["results"]);
    resultProxy()->initBattleResult(results, body["t1"].toInt32(), body["t2"].toInt32());
    roomProxy()->resetRoomInfo();
}

void ResultMediator::handleNotification(const Notification& notification) {
    const UIManager& ui = uiManager();
    // Handled before `initResult`, because this body is of another type and has no lists of
    // results.
    if (notification.name == Names::RACE_ELIMINATE) {
        return showRaceResult(notification.body.as<CompetitionEliminateBattle>()->crt);
    }
    initResult(notification.body);
    const Ref<ResultProxy> model = resultProxy();
    // May be null if there is no row for the player. Both battle views then put an empty row in
    // its place, and the race branch below passes on a null result.
    const Ref<BattleResultVo>& own = model->selfBattleVo();
    // Both views take the same five arguments, so the method to call is passed in. Without a view
    // nothing happens.
    const auto show = [&](const auto& view, auto fill) {
        if (view)
            ((*view).*fill)(own, model->leftArr(), model->rightArr(), model->topKillCount, model->bottomKillCount);
    };
    if (notification.name == Names::INIT_BATTLE_RESULT_DATA) {
        show(ui.resultView, &BattleResultView::init);
    } else if (notification.name == Names::INIT_LADDER_RESULT_DATA) {
        show(ui.ladderResultView, &BattleResultView2::showLadderResult);
        // Runs even if no view is open, so the team's points are kept up to date either way.
        addScore();
    } else {
        showRaceResult(own ? own->raceResult : Ref<CmpRt>());
    }
}

/// Shows a competition's result. If there is none, leaves the screen at once, because it would never close by itself.
void ResultMediator::showRaceResult(const Ref<CmpRt>& result) const {
    const Ref<RaceOverView>& view = uiManager().raceResultView;
    if (!view) return;
    // A result whose competition is not in the configuration is treated like a missing one.
    if (result && RaceInfoConfig::getVO(result->cID)) return view->setUserData(result);
    debugLine("a competition's battle has ended without a result");
    ZNetManager::instance().exitLadderBattle();
    leaveRaceResult();
}

void ResultMediator::leaveRaceResult() const {
    sendNotification(Names::DISPOSE_RACE_RESULT_VIEW); // removes this mediator
    raceProxy()->goRaceView();
}

// Carries the match's score changes over to the team's stored players: 1000 points and a change of
// 20 become 1020. The team may be on either side, so both are searched, and rows of players
// outside it are passed over. Each call adds the changes again, so it must run once per result.
void ResultMediator::addScore() const {
    const HashMap<Ref<PlayerBattleVO>>& team = ladderProxy()->teamPlayers;
    const Ref<ResultProxy> model = resultProxy();
    for (const ResultProxy::Rows* side : {&model->leftArr(), &model->rightArr()})
        for (const Ref<BattleResultVo>& row : side->items())
            if (const Ref<PlayerBattleVO> player = team.getValue(row->bid); player && row->ladderResult)
                player->player->ladderPoint += row->ladderResult->deltaLadderScore;
}

// --- The way on --------------------------------------------------------------------------------------------------

void ResultMediator::leaveResult() const {
    constexpr const char* line = "进入result的onClose()方法";
    const Ref<RoomVO>& room = roomProxy()->room;
    // Decided before the notification goes out, so the choice of the next screen does not depend
    // on what its receivers do to the room.
    const bool clan = room && room->fightType == RoomVO::TEAM_BATTLE;
    debugLine(line);
    sendNotification(Names::DISPOSE_RESULT_VIEW); // removes this mediator
    // A clan's battle leads back to its squad; all others lead to the general screens below.
    if (clan) return teamProxy()->goTeamSquadView();
    sendNotifications(
        {Names::SHOW_CONTAINER_VIEW, Names::MOBILE_SHOW_TOPMENU_VIEW, Names::MOBILE_SHOW_PLAYERLIST_VIEW});
}

void ResultMediator::onClose() {
    if (uiManager().resultView) leaveResult();
}

void ResultMediator::closePanel() {
    const Ref<BattleResultView> view = uiManager().resultView;
    if (!view) return;
    // Null stops the timer without sending `CLOSE_VIEW`. With an event, `onClose` would run as
    // well and the result would be left twice.
    view->onTimer(nullptr);
    leaveResult();
}

void ResultMediator::onLadderClose() {
    if (!uiManager().ladderResultView) return;
    const Ref<LadderProxy> ladder = ladderProxy();
    const Ref<RoomVO>& room = roomProxy()->room;
    // Without a room, or with match type 0, the player returns to the single ladder and its game
    // data is reset. Otherwise only the other team's players are removed, so the own team stays
    // together for the team ladder's screen.
    if (!room || room->matchType == 0) {
        ladder->resetSingleGameInfo();
        sendNotifications({Names::DISPOSE_LADDER_RESULT_VIEW, Names::SHOW_CONTAINER_VIEW,
                           Names::MOBILE_SHOW_TOPMENU_VIEW, Names::SHOW_LADDER_SM_VIEW});
    } else {
        ladder->removeOtherTeamPlayers();
        sendNotifications({Names::DISPOSE_LADDER_RESULT_VIEW, Names::SHOW_LOAD_VIEW, Names::SHOW_CONTAINER_VIEW,
                           Names::MOBILE_SHOW_TOPMENU_VIEW, Names::SHOW_LADDER_TM_VIEW});
    }
    // Shared by both ways, and sent last, after the result view's disposal and the main screens.
    sendNotifications({Names::SHOW_FANDC_VIEW, Names::SHOW_FRIEND_VIEW, Names::SHOW_TALK_VIEW});
}

void ResultMediator::onRaceClose(Event& event) {
    const Ref<RaceOverView> view = uiManager().raceResultView;
    if (!view) return;
    // `currentTarget` is the panel on which the listener was set, so the message appears only when
    // the selection panel is the one being closed.
    if (event.currentTarget == view->selectState) showToast("race_eliminate_self");
    leaveRaceResult();
}

// --- Friends -----------------------------------------------------------------------------------------------------

void ResultMediator::onAddFriend(LadderEvent& event) {
    const Ref<BattleResultVo>& row = event.result;
    // A row without a user id names no account to add, so the event is dropped.
    if (!row || !row->ladderResult || !row->ladderResult->userId) return;
    const std::string& account = row->ladderResult->userId->aid;
    const PlayerVO& own = *QMGameEngine::s().chaPlayer;
    // The first obstacle found decides the message: already a friend, then blocked, then no room
    // for another. The request goes out only if none applies, with an empty name if the row has
    // none.
    if (own.inFriends(account)) showToast("ard_freind");
    else if (own.inBlacks(account)) showToast("a_f_b_fail");
    else if (!own.isAdd()) showToast("f_max");
    else playerProxy()->addFriend(account, row->selfName ? row->selfName->n : "");
}

} // namespace qm
