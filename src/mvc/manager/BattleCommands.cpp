/*
 * Gives access to the battle commands: each `instance()` returns the one object `perWorker` keeps
 * for its type in the calling worker.
 */
#include "mvc/manager/ResultCommand.h"
#include "mvc/manager/battle/BattleByRoomCommand.h"
#include "mvc/manager/train/TrainCommand.h"
#include "platform/core/PerWorker.h"

namespace qm {

BattleByRoomCommand& BattleByRoomCommand::instance() { return perWorker<BattleByRoomCommand>(); }
TrainCommand& TrainCommand::instance() { return perWorker<TrainCommand>(); }
ResultCommand& ResultCommand::instance() { return perWorker<ResultCommand>(); }

} // namespace qm
