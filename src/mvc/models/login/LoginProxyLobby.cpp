/*
 * Takes a logged-in player into the lobby and, where it applies, on into an unfinished battle or
 * the inviter's room. `getInitData` starts the requests, and the inventory's arrival in
 * `onInventory` opens the lobby. An unfinished battle reported by the server is kept in
 * `lastLadderBattle_` or `lastTeamBattle_`; the methods that continue, enter or ignore it act on
 * the one that is set and look at the ladder first. An invitation runs as a chain of callbacks:
 * channel, hall zone, hall, room search, room.
 */
#include "hub/PreLoader.h"
#include "hub/QMGameEngine.h"
#include "mvc/facade/ApplicationConstants.h"
#include "mvc/facade/ApplicationFacade.h"
#include "mvc/models/channel/ChannelProxy.h"
#include "mvc/models/hall/HallProxy.h"
#include "mvc/models/ladder/LadderProxy.h"
#include "mvc/models/login/LoginProxy.h"
#include "mvc/models/mail/MailProxy.h"
#include "mvc/models/Notices.h"
#include "mvc/models/race/RaceProxy.h"
#include "mvc/models/room/RoomProxy.h"
#include "mvc/models/ScreenSide.h"
#include "mvc/models/ServerReply.h"
#include "mvc/models/store/StoreProxy.h"
#include "mvc/models/task/TaskProxy.h"
#include "mvc/models/team/TeamProxy.h"
#include "mvc/models/tool/ToolProxy.h"
#include "mvc/models/warehouse/WarehouseProxy.h"
#include "mvc/vo/room/RoomSetVO.h"
#include "mvc/vo/room/RoomVO.h"
#include "zgamenet/logicServerData/BattleStart.h"
#include "zgamenet/logicServerData/Competition.h"
#include "zgamenet/logicServerData/Login.h"
#include "zgamenet/logicServerData/Mail.h"
#include "zgamenet/logicServerData/Squad.h"
#include "zgamenet/logicServerData/Task.h"
#include "zgamenet/logicServerData/Team.h"

// After a successful login: the first data, unfinished battles, invitation links.
namespace qm {

// --- First data --------------------------------------------------------------------------------------------------

void LoginProxy::getInitData() {
    debugLine("从服务端获取初始化数据(仓库数据等等)...");
    toolProxy()->getInfo();
    // Registered before the inventory is requested, so messages that come while it loads are
    // handled too.
    ZNetManager::instance().registerServerNotifyHandler(bind(this, &LoginProxy::onPush));
    taskProxy()->showShootingRangeTip();
    warehouseProxy()->requestWorehousePasswors();
    storeProxy()->getLimitNumProps();
    // An invited player goes to the inviter's room, so an unfinished battle is not listened for.
    if (!PreLoader::s().isInvite) checkLastLadderBattle();
    // Only this reply leads on to the lobby; the answers to the requests above are not waited for
    // here.
    warehouseProxy()->requestInventory(bind(this, &LoginProxy::onInventory));
}

/// Handles messages that the server sends without a request, until the program ends.
void LoginProxy::onPush(const Value& message) {
    // Only the first `MissionComplete` sets the mark. Later ones match no branch and are dropped.
    if (message.is<MissionComplete>() && !missionSeen_) {
        missionSeen_ = true;
        ZNetManager::s().ServerMsgStackInfo = "MissionComplete";
        taskProxy()->overTasks = 1;
    } else if (message.is<NewE>()) {
        mailProxy()->hasNews = true;
        sendNotification(Names::HAS_NEW_EMAIL);
    } else if (message.is<NtfyR>()) {
        sendNotification(Names::TEAM_REFRESH);
    } else if (message.is<IPCmp>()) {
        // The mobile lobby has no competitions, so the call is declined.
        if (hasScreen("UIRaceMediator")) sendNotification(Names::SHOW_RACE_ACCEPT_DIALOG, message);
        else raceProxy()->participateCompetition(message.as<IPCmp>()->cID, 0);
    } else if (message.is<JnCtBI>()) {
        raceProxy()->waitRaceBattleInfo(message.as<JnCtBI>());
    } else if (message.is<CCmp>()) {
        raceProxy()->cancelCompetition(message.as<CCmp>());
    }
}

void LoginProxy::onInventory() {
    debugLine("成功获取仓库数据...");
    // Needs the `loginResult` that `loggedIn` stored, so a successful login must come first.
    sendNotification(Names::GO_CHANNEL, toBody(loginResult->his));
    if (PreLoader::s().isInvite) enterInvitedHall();
}

// --- An unfinished battle ----------------------------------------------------------------------------------------

void LoginProxy::checkLastLadderBattle() {
    // Sends no request and only listens, since the server reports an unfinished battle by itself.
    ZNetManager::instance().registerServerNotifyHandler(bind(this, &LoginProxy::onLastBattle));
}
void LoginProxy::stopLastBattle() {
    ZNetManager::instance().removeServerNotifyHandler(bind(this, &LoginProxy::onLastBattle));
}

void LoginProxy::onLastBattle(const Value& message) {
    if (message.is<JoinLadderBattleInfo>()) {
        // A ladder message ends the listening even if its `d` is empty and there is nothing to
        // continue. A team message whose `d` is 0 leaves the handler in place.
        stopLastBattle();
        Ref<JoinLadderBattleInfo> battle = message.as<JoinLadderBattleInfo>();
        if (!battle->d) return;
        if (!hasDesktopLobby()) return ladderProxy()->ignoreLastBattle(); // the mobile lobby has no ladder
        lastLadderBattle_ = battle;
        sendNotification(Names::SHOW_LAST_BATTLE_VIEW);
    } else if (message.is<JnBTBI>() && message.as<JnBTBI>()->d != 0) {
        stopLastBattle();
        lastTeamBattle_ = message.as<JnBTBI>();
        sendNotification(Names::SHOW_LAST_BATTLE_VIEW);
    }
}

void LoginProxy::continueLastBattle() {
    // A ladder battle takes two steps: this one opens the match screen, and `enterLastBattle` is
    // called once that is open. A team battle is entered at once.
    if (lastLadderBattle_) {
        showBusy();
        ladderProxy()->lastBattle = true;
        sendNotification(Names::SHOW_LADDER_SM_VIEW);
        lockLobby(true);
    } else if (lastTeamBattle_) {
        // `onLastBattle` removed the handler when it found the battle. With it back in place, a
        // later `JnBTBI` whose `d` is not 0 replaces `lastTeamBattle_`.
        checkLastLadderBattle();
        showBusy();
        teamProxy()->lastBattle = true;
        lockLobby(true);
        teamProxy()->teamBattleInfo = lastTeamBattle_;
        enterLastBattle();
    }
}

void LoginProxy::enterLastBattle() {
    if (lastLadderBattle_) {
        // The flag `lastBattle` is still true during this call and is cleared only after it.
        ladderProxy()->continueLastBattle(lastLadderBattle_);
        ladderProxy()->lastBattle = false;
    } else if (lastTeamBattle_) {
        teamProxy()->continueLastBattle(lastTeamBattle_);
        teamProxy()->lastBattle = false;
    }
}

void LoginProxy::ignoreLastBattle() {
    if (lastLadderBattle_) ladderProxy()->ignoreLastBattle();
    else if (lastTeamBattle_) teamProxy()->ignoreLastBattle();
    // Also needed for a team battle that was continued before, because `continueLastBattle` put
    // the handler back.
    stopLastBattle();
}

// --- An invitation link ------------------------------------------------------------------------------------------

void LoginProxy::enterInvitedHall() {
    const auto& hub = QMGameEngine::s();
    // Copied into locals because the callbacks below capture them by value and may run after this
    // method has returned.
    const int32_t hall = hub.hallid, room = hub.roomid, type = hub.channeltype;
    // The steps are 1 for the start, 2 for a room that was joined and 3 for a room that was not
    // found.
    sendNotification(Names::INVITE_STEP, 1);
    debugLine("invite info:" + toText(hall) + " " + toText(room) + " " + toText(type));
    sendNotification(Names::CREATE_AND_SHOW_AUTO_ENTER_VIEW);
    sendNotification(Names::AUTO_ENTER_VIEW, 100);
    showBusy();

    // The callbacks are written from the last step to the first, because each captures the one
    // that follows it. They run the other way round: `joinInHall`, `enterHallZone`, `joinHall`,
    // `joinRoomSearch`.
    auto search = [this, room] { hallProxy()->joinRoomSearch(room, bind(this, &LoginProxy::onInvitedRoom)); };
    auto enter = [hall, search] { channelProxy()->joinHall(hall, search); };
    channelProxy()->joinInHall(type, [type, enter] {
        channelProxy()->channelType = type;
        ZNetManager::instance().enterHallZone(enter, [] { showToast("j_c_fail"); });
    });
    closeBusy();
}

void LoginProxy::onInvitedRoom(const Ref<RoomVO>& room) {
    // A null room ends the chain: the view that covers the automatic entry is closed, and the
    // player stays in the lobby with a notice.
    if (room) return roomProxy()->joinRoom(room, bind(this, &LoginProxy::onInvitedRoomJoined));
    sendNotification(Names::DISPOSE_AUTO_ENTER_VIEW);
    refuse("n_t_r");
    sendNotification(Names::INVITE_STEP, 3);
}

void LoginProxy::onInvitedRoomJoined() {
    showBusy();
    sendNotification(Names::INVITE_STEP, 2);
    constexpr int32_t fighting = 2;
    // In a room that is already fighting, the view and the busy sign stay up while the battle is
    // joined. In another state both are closed here, and the player waits in the room.
    if (roomProxy()->room->mode->roomState == fighting) return roomProxy()->joinBattle();
    sendNotification(Names::DISPOSE_AUTO_ENTER_VIEW);
    closeBusy();
}

} // namespace qm
