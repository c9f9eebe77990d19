/*
 * Takes the client into a battle on a server and fills the room model from the server's answer.
 * `joinBattle` connects, redirects requests to the battle's server and asks to be let in; the join
 * then stays in progress until `fillRoom` or `failToJoin` ends it. Both go through `endJoining`,
 * which stops the timeout and hands out the failure callback once. `participant` turns a server
 * record into a player, and `joinLate` brings in somebody who arrives after the start.
 */
#include "mvc/models/battle/joinBattle.h"

#include "battle/protocol/BattleByRoomCommand.h"
#include "config/LanManager.h"
#include "config/RoomConfig.h"
#include "config/ServerConfig.h"
#include "constants/ChatConstants.h"
#include "hub/QMGameEngine.h"
#include "mvc/facade/ApplicationConstants.h"
#include "mvc/facade/ApplicationFacade.h"
#include "mvc/models/room/RoomModes.h"
#include "mvc/models/room/RoomProxy.h"
#include "mvc/models/ServerReply.h"
#include "mvc/models/warehouse/WarehouseProxy.h"
#include "mvc/vo/player/PackageVO.h"
#include "mvc/vo/player/PlayerBattleVO.h"
#include "mvc/vo/player/PlayerVO.h"
#include "mvc/vo/room/RoomSetVO.h"
#include "mvc/vo/room/RoomVO.h"
#include "platform/core/PerWorker.h"
#include "platform/loop/EventLoop.h"
#include "zgamenet/logicServerData/BattleStart.h"
#include "zgamenet/logicServerData/Chat.h"

namespace qm {

// --- In ----------------------------------------------------------------------------------------------------------

namespace {
/// The join in progress: there is only one at a time.
struct Joining {
    // Also marks the join as in progress: `isJoining` only looks at whether this is set, so a
    // caller who relies on that must pass a callback.
    Function<void(bool)> onFail;
    // The timeout's id, or 0 while none is set.
    CallId patience = 0;
};
Joining& joining() { return perWorker<Joining>(); }

/// Ends the join in progress, and returns its `onFail`.
Function<void(bool)> endJoining() {
    EventLoop::current().cancel(std::exchange(joining().patience, 0));
    return std::exchange(joining().onFail, {});
}
} // namespace

bool isJoining() { return static_cast<bool>(joining().onFail); }

// The join is cleared and the battle's server left before `onFail` runs. The callback can
// therefore send requests to the lobby or begin another join, without this one wiping it out
// afterwards.
void failToJoin(bool reached) {
    const Function<void(bool)> onFail = endJoining();
    ZNetManager::instance().exitLadderBattle();
    if (onFail) onFail(reached);
}

void joinBattle(const ChannelServerUrls& server, int32_t entry, const Function<void()>& onJoin,
                const Function<void(bool)>& onFail) {
    constexpr int64_t longest = 30'000; // ms
    // Drops the result on purpose of the rule that one join runs at a time: a join that is
    // replaced never has its `onFail` called.
    endJoining();
    joining().onFail = onFail;
    const auto join = [entry, onJoin] {
        ZNetManager& net = ZNetManager::instance();
        // Runs before the switch below, so whatever it sends still goes to the server used so far.
        if (onJoin) onJoin();
        net.joinLadderBattle(); // requests go to the battle's server from now on
        const auto request = make<JoinLadderBattle>();
        request->a = entry;
        request->p2pID = net.selfZAddr();
        tellServer(request);
        // The 30 s count from the request, not from the start of connecting. If the battle's
        // server has been left in the meantime, the timeout does nothing.
        joining().patience = EventLoop::current().after(longest, [] {
            if (ZNetManager::instance().inLadderBattle()) failToJoin();
        });
    };
    ZNetManager::instance().connectBattleZNetIfNeed(server, join, failToJoin);
}

// --- The battle's settings and participants ----------------------------------------------------------------------

static void takeSettings(RoomSetVO& mode, const BtlIf& info) {
    QMGameEngine::s().battleServerID = info.sid;
    mode.totalTime = static_cast<uint32_t>(info.tT);
    const Ref<ModeConfig> row = modeById(info.mId);
    // For an unknown mode the room keeps its former mode, map and win rule; just the server's id
    // and the total time have been taken over.
    if (!row) return;
    mode.modeId = info.mId;
    mode.setModeName(row->name);
    // A map that the mode doesn't have leaves the former map in place.
    if (const Ref<MapConfig> map = mapOfMode(row, info.mpId)) mode.map = map;
    mode.winRule = RoomSetVO::winRuleByIndex(info.wr);
    mode.winTarget = static_cast<uint32_t>(info.wt);
    mode.invincibleTime = info.wTm;
    mode.birthTime = info.rTm;
}

void fillRoom(const LdBgnRe& begins, const Function<void(const LdBgnReI&)>& add) {
    constexpr int32_t fighting = 2;
    const Ref<RoomProxy> rooms = model<RoomProxy>();
    if (!rooms->room) rooms->room = make<RoomVO>();
    if (!rooms->room->mode) rooms->room->mode = make<RoomSetVO>();
    takeSettings(*rooms->room->mode, *begins.ri);
    // Must be tested before `endJoining` below, which would discard the `onFail` that `failToJoin`
    // calls here. The throw then keeps the caller from starting a battle without players.
    if (begins.len == 0) {
        constexpr const char* fault = "!!!!!!!!!!!!开始游戏错误!!!!!!!!!!!!!!!!";
        debugLine(fault);
        failToJoin();
        throw Error(fault);
    }
    endJoining();
    rooms->players = {};
    // Takes the smaller of the two counts: with 16 records and a `len` of 5, the first 5 are
    // added, and with 3 records and a `len` of 5, all 3.
    for (int i = 0; i < std::min(begins.brs.size(), begins.len); ++i) add(*begins.brs.at(i));
    rooms->room->mode->roomState = fighting;
}

Ref<PlayerBattleVO> participant(const LdBgnReI& record, const Ref<PlayerBattleVO>& known) {
    const auto warehouse = model<WarehouseProxy>();
    const Ref<PlayerBattleVO> player = known ? known : make<PlayerBattleVO>();
    player->valueOfServer(record, [&warehouse](int32_t position) {
        // The server counts positions from 0, the warehouse's keys from 1: position 0 is package
        // "1". A missing or expired package is reported as unusable.
        const Ref<PackageVO> package = warehouse->packages.getValue(toText(position + 1));
        return package && !package->isTimeout();
    });
    if (player->player->account == QMGameEngine::s().chaPlayer->account) {
        player->paintId = warehouse->getEquipedPaint();
        // A record without packages leaves the room model's current ones untouched.
        if (!record.pks.none()) model<RoomProxy>()->currentPackages = player->packages;
    }
    return player;
}

void joinLate(const LdBgnReI& record, const std::string& name) {
    // The announcement is made here and goes to this client's own chat, not to the server.
    const auto line = make<ChatRe>();
    line->tp = ChatConstants::SYS;
    line->isfb = record.isFB;
    line->ct = name + text("join_battle");
    sendNotification(Names::GET_SYS_MSG, line);
    BattleByRoomCommand::instance().addPlayer(record.bID);
}

} // namespace qm
