/*
 * Pairs the names under which achievement messages travel with their record types; the shortened
 * names, such as "qm.net.ARw" for AchiReward, cannot be derived from the structs.
 */
#include "zgamenet/logicServerData/Achi.h"

#include "zgamenet/logicServerData/Goods.h"
#include "zgamenet/logicServerData/MessageAliases.h"

namespace qm {

RECORD_TABLE(GetAchiRe)
RECORD_TABLE(Achi)
RECORD_TABLE(CpAchiRe)
RECORD_TABLE(AchiReward)
RECORD_TABLE(AchiRewardRe)

void messageAliases::addAchi(AliasTable& table) {
    table.add<GetAchiRe>("qm.net.GAchiRe");
    table.add<Achi>("qm.net.Achi");
    table.add<CpAchiRe>("qm.net.CpAchiRe");
    table.add<AchiReward>("qm.net.ARw");
    table.add<AchiRewardRe>("qm.net.ARwRe");
}

} // namespace qm
