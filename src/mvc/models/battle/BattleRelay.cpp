#include "mvc/models/battle/BattleRelay.h"

#include "battle/protocol/BattleByRoomCommand.h"
#include "battle/protocol/LogicCmdBundle.h"
#include "hub/QMGameEngine.h"
#include "loading/RenderSide.h"
#include "zgamenet/logicServerData/Battle.h"
#include "zgamenet/logicServerData/CompressUtil.h"

namespace qm {

/// Takes the server time from the battle's initial state, and sends that state to the logic worker at once instead of
/// with the next step, because the battle can't begin without it. If loading the battle has been given up, only notes
/// that the state has come: it shows that the battle has begun on the server, and only then can the player leave it.
static void relayBeginState(const BattleBeginState& state, const Ref<ByteArray>& bytes) {
    BattleByRoomCommand& entry = BattleByRoomCommand::instance();
    entry.receivedBState = true;
    if (entry.isLoadingError) return;
    QMGameEngine::setServerTime(state.cST);
    Ref<LogicCmdBundle> bundle = make<LogicCmdBundle>();
    bundle->ctrlCmds.push(make<LogicCtrlCmd>(LogicCtrlCmd::TYPE_BATTLE_BEGIN_STATE_DATA, bytes));
    RenderSide::s().thread->sendCmdToLogic(bundle);
}

bool relayToLogic(const Value& message) {
    Ref<ByteArray> bytes = CompressUtil::encode(message).bytes();
    if (!bytes || bytes->length() == 0) return false;
    constexpr uint8_t beginState = 15;
    if (bytes->data()[0] != beginState) RenderSide::s().thread->addOneSerMsg(bytes);
    else if (auto state = CompressUtil::decode(bytes).as<BattleBeginState>()) relayBeginState(*state, bytes);
    return true;
}

} // namespace qm
