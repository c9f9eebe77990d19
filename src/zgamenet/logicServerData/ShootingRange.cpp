/*
 * Emits the tables of the shooting-range records and registers each under "qm.net." plus its class
 * name. Renaming a class must leave the text alone.
 */
#include "zgamenet/logicServerData/ShootingRange.h"

#include "zgamenet/logicServerData/MessageAliases.h"
#include "zgamenet/logicServerData/Root.h"

namespace qm {

RECORD_TABLE(RIRe)
RECORD_TABLE(UsB)
RECORD_TABLE(UsBRe)
RECORD_TABLE(UsWp)
RECORD_TABLE(UsWpRe)
RECORD_TABLE(BuyB)
RECORD_TABLE(BuyBRe)
RECORD_TABLE(LtRe)
RECORD_TABLE(LtI)
RECORD_TABLE(BuRe)
RECORD_TABLE(RtRe)

void messageAliases::addShootingRange(AliasTable& table) {
    table.add<RIRe>("qm.net.RIRe");
    table.add<UsB>("qm.net.UsB");
    table.add<UsBRe>("qm.net.UsBRe");
    table.add<UsWp>("qm.net.UsWp");
    table.add<UsWpRe>("qm.net.UsWpRe");
    table.add<BuyB>("qm.net.BuyB");
    table.add<BuyBRe>("qm.net.BuyBRe");
    table.add<LtRe>("qm.net.LtRe");
    // Elements of the list in LtRe, registered separately because each is a record of its own.
    table.add<LtI>("qm.net.LtI");
    table.add<BuRe>("qm.net.BuRe");
    table.add<RtRe>("qm.net.RtRe");
}

} // namespace qm
