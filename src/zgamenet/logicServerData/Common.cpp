/*
 * Registers the training and purchase records; the two start requests, which have no fields, get a
 * table but no alias here.
 */
#include "zgamenet/logicServerData/Common.h"

#include "zgamenet/logicServerData/MessageAliases.h"

namespace qm {

RECORD_TABLE(NewerTrainStart)
RECORD_TABLE(NewerTrainEnd)
RECORD_TABLE(NewerGuideStart)
RECORD_TABLE(BuyVdInHanwei)
RECORD_TABLE(BuyVdInHanweiRe)

void messageAliases::addCommon(AliasTable& table) {
    table.add<NewerTrainEnd>("qm.net.NTelg");
    table.add<BuyVdInHanwei>("qm.net.BKHnw");
    table.add<BuyVdInHanweiRe>("qm.net.BKHnwR");
}

} // namespace qm
