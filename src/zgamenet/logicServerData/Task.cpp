/*
 * Builds the record tables for the mission, login reward and medal exchange messages, and enters
 * each type in the caller's alias table under a literal name, often shorter than the struct's.
 */
#include "zgamenet/logicServerData/Task.h"

#include "zgamenet/logicServerData/Goods.h"
#include "zgamenet/logicServerData/MessageAliases.h"

namespace qm {

RECORD_TABLE(GetTasks)
RECORD_TABLE(GetTasksRe)
RECORD_TABLE(TaskInfo)
RECORD_TABLE(GetReward)
RECORD_TABLE(GetRewardRe)
RECORD_TABLE(GetExchanged)
RECORD_TABLE(GetExchangedRe)
RECORD_TABLE(Exchange)
RECORD_TABLE(ExchangeRe)
RECORD_TABLE(GtNCMIfR)
RECORD_TABLE(MissionComplete)
RECORD_TABLE(MissionStatus)

void messageAliases::addTask(AliasTable& table) {
    table.add<GetTasks>("qm.net.GTk");
    table.add<GetTasksRe>("qm.net.GTkRe");
    // Travels inside GetTasksRe, as an element of its tasks list.
    table.add<TaskInfo>("qm.net.TkI");
    table.add<GetReward>("qm.net.GRw");
    table.add<GetRewardRe>("qm.net.GRwRe");
    table.add<GetExchanged>("qm.net.GXg");
    table.add<GetExchangedRe>("qm.net.GXgRe");
    table.add<Exchange>("qm.net.Xg");
    table.add<ExchangeRe>("qm.net.XgRe");
    table.add<GtNCMIfR>("qm.net.GtNCMIfR");
    table.add<MissionComplete>("qm.net.Mcom");
    // Element of GetRewardRe's nms; the push MissionComplete carries only a number.
    table.add<MissionStatus>("qm.net.Ms");
}

} // namespace qm
