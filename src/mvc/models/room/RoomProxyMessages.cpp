/*
 * Sends what the player does in a room to the server, and applies what the server reports to
 * `room` and the player lists. A request changes nothing locally: setRoom(), selectTeam() and
 * ready() only send, and setRoomInfo(), setTeam() and readyResult() make the change when the
 * answer comes. Arrivals, departures and changes of side go through `roomList()`, so the room
 * stays up to date while its list is kept in `roomPlayers` during a battle. The data change first,
 * and the screen is told afterwards.
 */
#include "config/LanManager.h"
#include "config/RoomConfig.h"
#include "constants/ChatConstants.h"
#include "constants/ProtocolConstants.h"
#include "constants/SceneStateConstants.h"
#include "mvc/facade/ApplicationConstants.h"
#include "mvc/models/Notices.h"
#include "mvc/models/room/RoomMessage.h"
#include "mvc/models/room/RoomModes.h"
#include "mvc/models/room/RoomPlayer.h"
#include "mvc/models/room/RoomProxy.h"
#include "mvc/models/ServerReply.h"
#include "mvc/vo/room/RoomSetVO.h"
#include "mvc/vo/room/RoomVO.h"
#include "zgamenet/logicServerData/Chat.h"

// What players do in a room, and what the server reports about it.
namespace qm {

namespace {

bool noOverlay() { return SceneStateConstants::fuState() == 0; }
bool inBattleScene() { return SceneStateConstants::state() == SceneStateConstants::BATTLE_STATE; }

// An entry may lack its player, which gives an empty name; the entry itself must not be null.
std::string nameOf(const Ref<PlayerBattleVO>& entry) { return entry->player ? entry->player->name : ""; }

} // namespace

void RoomProxy::updateList() {
    if (noOverlay() && !inBattleScene()) sendNotification(Names::UPDATE_ROOM_LIST);
}

// --- Requests ----------------------------------------------------------------------------------------------------

void RoomProxy::setRoom(int32_t type, int32_t value) {
    Ref<SetRoom> request = make<SetRoom>();
    request->type = type;
    request->vs = value;
    request->rID = room->id;
    tellServer(request);
}

void RoomProxy::selectTeam(int32_t team) {
    Ref<SelectTeam> request = make<SelectTeam>();
    request->sd = team;
    tellServer(request);
}

void RoomProxy::ready(int32_t status) {
    Ref<PlayerPrepare> request = make<PlayerPrepare>();
    request->pp = status;
    tellServer(request);
}

void RoomProxy::kickPlayer(const Ref<PlayerBattleVO>& datas) {
    Ref<KickPlayer> request = make<KickPlayer>();
    request->kId = datas->player->bID;
    tellServer(request);
}

void RoomProxy::checkWeapons() {
    // The first opening sends both checks. Later ones send only this one, and only if
    // `quitFromBattle` is set. `isInRoom` has to be read here before the next line sets it.
    if (!isInRoom || quitFromBattle) sendNotification(Names::CHECK_BROKEN_WEAPON);
    if (!std::exchange(isInRoom, true)) sendNotification(Names::CHECK_OVERDUED_WEAPON_IN_PACK);
}

void RoomProxy::resetRoomInfo() {
    // The same value as `WAITING` in RoomProxyBattle.cpp. Unlike standDown() there, the loop below
    // makes the host unprepared too. It touches only `players`, so exitBattle() must have brought
    // the room's list back first.
    room->mode->roomState = 1;
    for (const auto& entry : players.getArray()) entry->status = PlayerBattleVO::UNPREPARED;
}

// --- Settings ----------------------------------------------------------------------------------------------------

void RoomProxy::setRoomInfo(const Value& message) {
    if (auto applied = take<SetRoomRe>(message)) {
        if (applied->rlt != ProtocolConstants::SUCCESS) return;
        showChatLine(text("change_room_mode"));
        applySetting(applied->type, applied->vs.get(0));
        sendNotification(Names::UPDATE_ROOM_RIGHT_INFO_VIEW, applied->type);
    } else if (auto refused = take<SetRoomReF>(message)) {
        // Only the results 0 and 1 have a text; any other refusal is dropped silently.
        const char* reason = refused->rlt == 0 ? "s_fail" : refused->rlt == 1 ? "sh_limit" : nullptr;
        if (!reason) return;
        showToast(reason);
        showChatLine(text(reason));
        // Shows the old setting again.
        if (refused->type > 0) sendNotification(Names::UPDATE_ROOM_RIGHT_INFO_VIEW, refused->type);
    }
}

void RoomProxy::applySetting(int32_t type, int32_t value) {
    RoomSetVO& mode = *room->mode;
    switch (type) {
    case 1: setMode(value); break;
    case 2:
        if (Ref<MapConfig> map = mapOfMode(modeById(mode.modeId), value)) mode.map = map;
        break;
    case 3:
        // `value` is an index, which is turned into both the shown name and the key into the
        // mode's rules. A mode without a row keeps its old rule.
        if (Ref<ModeConfig> row = RoomConfig::instance().modes.getValue(RoomSetVO::modeNameId(mode.modeId)))
            setWinRule(RoomSetVO::winRuleByIndex(value), row->rules.getValue(RoomSetVO::winRuleKey(value)));
        break;
    case 4:
        mode.winTarget = static_cast<uint32_t>(value);
        // Under the timed rule the target sets the time as well: 10 gives a `totalTime` of 600.
        // Other rules keep the time they had.
        if (mode.winRule == text("rule_time")) mode.totalTime = mode.winTarget * 60;
        break;
    case 5: mode.birthTime = value; break;
    case 6: mode.isAdd = value == 1; break;
    case 7: mode.isBalanceOpen = value; break;
    }
}

void RoomProxy::setMode(int32_t modeId) {
    RoomSetVO& mode = *room->mode;
    // Has to come before setWinRule(), which tests `modeId` to leave the time of the survival mode
    // alone.
    mode.modeId = modeId;
    mode.setModeName(text(RoomSetVO::modeNameId(modeId)));
    if (Ref<ModeConfig> row = modeById(modeId)) {
        // A new mode starts with its first rule and its first map. If it has no row, those of the
        // old mode stay.
        if (Ref<RuleConfig> first = row->rules.getValueAtIndex(0)) setWinRule(first->ruleName, first);
        mode.map = row->maps.getValueAtIndex(0);
    }
    sendNotification(Names::CHANGE_ROOM_MODE);
}

/// Sets the rule with its first target and time; the survival mode has a time of its own.
void RoomProxy::setWinRule(const std::string& shown, const Ref<RuleConfig>& rule) {
    RoomSetVO& mode = *room->mode;
    mode.winRule = shown;
    // Without a rule only the shown name changes; target and time stay as they were.
    if (!rule) return;
    mode.winTarget = toUint32(rule->winTarget.get(0));
    if (mode.modeId != ModeConfig::ID_SHENGCUN) mode.totalTime = toUint32(rule->times.get(0)) * 60;
}

// --- Sides and readiness -----------------------------------------------------------------------------------------

void RoomProxy::setTeam(const Value& message) {
    if (auto chosen = take<SelectTeamRe>(message)) {
        if (chosen->rlt != ProtocolConstants::SUCCESS) return;
        if (auto entry = roomList().getValue(toText(chosen->bID))) entry->team = chosen->sd;
        sendNotification(Names::UPDATE_ROOM_LIST);
    } else if (auto refused = take<SelectTeamReF>(message)) {
        // The refusal carries the side that counts, so the player's own entry is set to it before
        // the list is redrawn.
        if (auto own = self(roomList())) own->team = refused->sd;
        updateList();
        showToast("side_full");
    }
}

void RoomProxy::readyResult(const Value& message) {
    auto reply = take<PlayerPrepareRe>(message);
    if (!reply || reply->rlt != ProtocolConstants::SUCCESS) return;
    const bool isReady = reply->pp == PlayerBattleVO::PREPARED;
    // During a battle `players` lists the participants, whose status an answer about the room must
    // not change.
    if (auto entry = players.getValue(toText(reply->bID)); entry && !inBattle_) {
        entry->status = reply->pp;
        if (isSelf(reply->bID)) sendNotification(Names::MENU_STATUS, isReady);
        if (isReady) sendNotification(Names::MENU_DISABLE_TIP, 0);
    }
    updateList();
}

void RoomProxy::readyFail(const Value& message) {
    if (!message.is<PlayerPrepareReF>()) return;
    ZNetManager::s().ServerMsgStackInfo = "PlayerPrepareReF";
    // Battles without a room fill `players` too, but there is no readiness to take back in them.
    if (!hasLists_) return;
    if (auto own = self(players); own && !inBattle_) own->status = PlayerBattleVO::UNPREPARED;
    sendNotification(Names::MENU_STATUS, false);
    sendNotification(Names::RESET_READY);
    updateList();
}

// --- Who comes and goes ------------------------------------------------------------------------------------------

void RoomProxy::getBroadCastInfo(const Value& message) {
    auto newcomer = take<JoinRoomBroadCast>(message);
    if (!newcomer) return;
    // The number is taken before the newcomer is added: with three in `players`, 4 is passed.
    Ref<PlayerBattleVO> entry = roomPlayerOf(*newcomer, players.size() + 1);
    ++room->mode->currentPlayerNum;
    roomList().push(toText(newcomer->bID), entry);
    updateList();

    Ref<ChatRe> line = make<ChatRe>();
    line->tp = ChatConstants::SYS;
    line->isfb = newcomer->p->isFB;
    line->ct = nameOf(entry) + text("enter_room");
    sendNotification(Names::GET_SYS_MSG, line);
}

void RoomProxy::kickPlayerResult(const Value& message) {
    auto kicked = take<KickPlayerReS>(message);
    if (!kicked) return;
    if (isSelf(kicked->bId)) {
        showChatLine(text("kick_out_tip"));
        // goHall() forgets the room, so nothing after it may use `room`; the rest is for other
        // players only.
        return goHall();
    }
    const std::string key = toText(kicked->bId);
    if (auto entry = roomList().getValue(key)) showChatLine(nameOf(entry) + text("kick_out_by"));
    // Here the server sends the new count, whereas left() and getBroadCastInfo() change it by one.
    room->mode->currentPlayerNum = kicked->rN;
    roomList().remove(key);
    if (noOverlay()) sendNotification(Names::UPDATE_ROOM_LIST);
}

void RoomProxy::leaveResult(const Value& message) {
    if (auto leaver = take<PlayerLeaveRoomRe>(message)) {
        if (leaver->rlt == ProtocolConstants::SUCCESS) {
            if (isSelf(leaver->bID)) goHall();
            else left(*leaver);
        }
        // Also reached if the result is not SUCCESS, so that the busy sign does not stay after a
        // failed attempt.
        closeBusy();
    } else if (auto refused = take<PlayerLeaveRoomReF>(message)) {
        if (refused->rlt == ProtocolConstants::LEAVE_AND_RESTORE) goHall();
        closeBusy();
    }
}

void RoomProxy::left(const PlayerLeaveRoomRe& message) {
    const std::string key = toText(message.bID);
    if (auto entry = roomList().getValue(key)) showChatLine(nameOf(entry) + text("get_out_of_room"));
    --room->mode->currentPlayerNum;
    roomList().remove(key);

    for (const auto& entry : roomList().getArray()) {
        // Entries that are host already are skipped, and once this player is host no further entry
        // changes. Otherwise the entry whose `bID` equals `oID` takes over: with an `oID` of 7,
        // entry 7 becomes host, and becomeHost() follows if its account is this player's.
        if (!entry->player || entry->isHost || room->isHost) continue;
        entry->isHost = entry->player->bID == message.oID;
        if (entry->isHost && entry->player->account == QMGameEngine::s().chaPlayer->account) becomeHost(*entry);
    }
    auto own = self(roomList());
    if (own && own->status < PlayerBattleVO::INBATTLE && noOverlay()) sendNotification(Names::UPDATE_ROOM_LIST);
}

void RoomProxy::becomeHost(const PlayerBattleVO& own) {
    room->isHost = true;
    // In a battle or under an overlay only `room->isHost` is set; the buttons and the start timer
    // are left alone.
    if (own.status >= PlayerBattleVO::INBATTLE || !noOverlay()) return;
    sendNotification(Names::MENU_STATUS, false);
    sendNotification(Names::RESET_ROOM_BUTTON);
    sendNotification(Names::OPEN_ROOM_RIGHT_INFO_SET);
    startOprTimer();
}

} // namespace qm
