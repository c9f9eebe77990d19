/*
 * Connects the battle with the remote call layer. Outgoing calls are encoded and queued in the net
 * data collector, and received ones are decoded and executed at once. The constructor also hands
 * that layer two functions for finding the players of the current battle.
 */
#include "battle/logic/model/net/NetView.h"

#include "battle/logic/controller/QMBattleCameraController.h"
#include "battle/logic/controller/QMBattlePlayerController.h"
#include "battle/logic/model/character/QMBattleCharacter.h"
#include "battle/logic/model/player/QMBattleNetPlayer.h"
#include "battle/logic/QMBattle.h"
#include "battle/protocol/frame/NetData.h"
#include "battle/protocol/frame/QMNetDataCollector.h"
#include "zgamenet/zgame/executor/io/rpc/RPCBattle.h"

namespace qm {

namespace {

// Returns a new list on each call, which is empty while there is no player controller.
std::vector<Ref<IRPCPlayer>> netPlayers() {
    std::vector<Ref<IRPCPlayer>> players;
    if (const Ref<QMBattlePlayerController>& controller = QMBattle::getInstance()->playerController)
        for (const auto& [xid, player] : controller->netPlayers) players.push_back(player);
    return players;
}

// Gives an empty reference if there is no camera controller, the camera is hovering or it has no
// first-person target.
Ref<IRPCPlayer> firstPersonPlayer() {
    const Ref<QMBattleCameraController>& cameras = QMBattle::getInstance()->cameraController;
    if (!cameras || cameras->isHovering()) return {};
    const Ref<QMBattleCharacter> target = cameras->fpTarget();
    return target ? Ref<IRPCPlayer>(target->belongTo()) : Ref<IRPCPlayer>();
}

} // namespace

NetView& NetView::instance() { return perWorker<NetView>(); }

// The functions are installed by the first instance() on a worker, so that call has to come before
// they are needed.
NetView::NetView() {
    RPCBattle::s().netPlayers = netPlayers;
    RPCBattle::s().firstPersonPlayer = firstPersonPlayer;
}

// Encodes immediately, so later changes to the rpc object do not alter what is sent.
void NetView::call(const Ref<RPC>& rpc) {
    Ref<ByteArray> bytes = make<ByteArray>();
    rpc->encode(*bytes);
    QMNetDataCollector::instance().addNetData(make<BroadcastRPCData>(bytes));
}

void NetView::handle(ByteArray& ba) { RPC::createRPC(ba)->handle(); }

} // namespace qm
