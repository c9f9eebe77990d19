/*
 * Builds the record tables for the survival reward messages and enters them in the caller's alias
 * table.
 */
#include "zgamenet/logicServerData/Survival.h"

#include "zgamenet/logicServerData/Goods.h"
#include "zgamenet/logicServerData/MessageAliases.h"

namespace qm {

RECORD_TABLE(OpenPveBox)
RECORD_TABLE(OpenPveBoxRe)
RECORD_TABLE(Rwd)
RECORD_TABLE(PveCrdExg)
RECORD_TABLE(PveCrdExgR)
RECORD_TABLE(PveCrt)

void messageAliases::addSurvival(AliasTable& table) {
    table.add<OpenPveBox>("qm.net.OpPveBx");
    table.add<OpenPveBoxRe>("qm.net.OpPveBxR");
    // Not a message of its own: OpenPveBoxRe carries a list of these in rwds.
    table.add<Rwd>("qm.net.Rwd");
    table.add<PveCrdExg>("qm.net.PveCrdExg");
    table.add<PveCrdExgR>("qm.net.PveCrdExgR");
    table.add<PveCrt>("qm.net.PveCrt");
}

} // namespace qm
