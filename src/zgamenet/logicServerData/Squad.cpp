/*
 * Emits the tables of the squad records, then registers every one of them under its name. Both
 * lists cover the same types, so a record added to one belongs in the other too. Unlike the room
 * and account records, these names have a further "teams" level, and the last part equals the
 * class name exactly.
 */
#include "zgamenet/logicServerData/Squad.h"

#include "zgamenet/logicServerData/MessageAliases.h"
#include "zgamenet/logicServerData/Root.h"

namespace qm {

RECORD_TABLE(EtBgtR)
RECORD_TABLE(TSds)
RECORD_TABLE(TSdsR)
RECORD_TABLE(SdIf)
RECORD_TABLE(SdPIf)
RECORD_TABLE(QJSd)
RECORD_TABLE(JSd)
RECORD_TABLE(AplBInvt)
RECORD_TABLE(JsdR)
RECORD_TABLE(SdMBcIf)
RECORD_TABLE(SdPrpRe)
RECORD_TABLE(SdPrpBc)
RECORD_TABLE(LvSdR)
RECORD_TABLE(LvSdBc)
RECORD_TABLE(BTKick)
RECORD_TABLE(BTKickR)
RECORD_TABLE(BTKickB)
RECORD_TABLE(InvBTmtRe)
RECORD_TABLE(BTmt)
RECORD_TABLE(InvBTmtI)
RECORD_TABLE(InvBTmtBc)
RECORD_TABLE(BgSdMtR)
RECORD_TABLE(BgSdMtB)
RECORD_TABLE(ClSdMtR)
RECORD_TABLE(ClSdMtBc)
RECORD_TABLE(SQtBtl)
RECORD_TABLE(JnBTBI)

void messageAliases::addSquad(AliasTable& table) {
    table.add<EtBgtR>("qm.net.teams.EtBgtR");
    table.add<TSds>("qm.net.teams.TSds");
    table.add<TSdsR>("qm.net.teams.TSdsR");
    table.add<SdIf>("qm.net.teams.SdIf");
    table.add<SdPIf>("qm.net.teams.SdPIf");
    table.add<QJSd>("qm.net.teams.QJSd");
    table.add<JSd>("qm.net.teams.JSd");
    table.add<AplBInvt>("qm.net.teams.AplBInvt");
    // Case matters in these texts: this reply is JsdR with a small s, while the record two lines
    // above is JSd.
    table.add<JsdR>("qm.net.teams.JsdR");
    table.add<SdMBcIf>("qm.net.teams.SdMBcIf");
    table.add<SdPrpRe>("qm.net.teams.SdPrpRe");
    table.add<SdPrpBc>("qm.net.teams.SdPrpBc");
    table.add<LvSdR>("qm.net.teams.LvSdR");
    table.add<LvSdBc>("qm.net.teams.LvSdBc");
    table.add<BTKick>("qm.net.teams.BTKick");
    table.add<BTKickR>("qm.net.teams.BTKickR");
    table.add<BTKickB>("qm.net.teams.BTKickB");
    // Repeats the pair above, which makes 28 add calls for 27 record types; a comparison of the
    // two lists has to allow for it.
    table.add<BTKickB>("qm.net.teams.BTKickB"); // twice, as in the server's list
    table.add<InvBTmtRe>("qm.net.teams.InvBTmtRe");
    table.add<BTmt>("qm.net.teams.BTmt");
    table.add<InvBTmtI>("qm.net.teams.InvBTmtI");
    table.add<InvBTmtBc>("qm.net.teams.InvBTmtBc");
    table.add<BgSdMtR>("qm.net.teams.BgSdMtR");
    table.add<BgSdMtB>("qm.net.teams.BgSdMtB");
    table.add<ClSdMtR>("qm.net.teams.ClSdMtR");
    table.add<ClSdMtBc>("qm.net.teams.ClSdMtBc");
    table.add<SQtBtl>("qm.net.teams.SQtBtl");
    table.add<JnBTBI>("qm.net.teams.JnBTBI");
}

} // namespace qm
