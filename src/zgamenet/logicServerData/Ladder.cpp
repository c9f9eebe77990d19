/*
 * Builds the record tables of the ladder messages and enters their types in the alias table. The
 * types have no byte layout here, unlike the battle messages; what describes them is the field
 * list that each one declares in the header. addLadder ties a type to its text name, and where a
 * type has two names the order of the calls matters.
 */
#include "zgamenet/logicServerData/Ladder.h"

#include "zgamenet/logicServerData/MessageAliases.h"
#include "zgamenet/logicServerData/Root.h"

namespace qm {

RECORD_TABLE(GlCInfRe)
RECORD_TABLE(GlInfRe)
RECORD_TABLE(VDInfRe)
RECORD_TABLE(GlMInfRe)
RECORD_TABLE(GIMInf)
RECORD_TABLE(GSnRk)
RECORD_TABLE(GSnRkR)
RECORD_TABLE(GSnRkIf)
RECORD_TABLE(GlTs)
RECORD_TABLE(GldTRe)
RECORD_TABLE(GldTInf)
RECORD_TABLE(BgMt)
RECORD_TABLE(BgMtRe)
RECORD_TABLE(BgMtBc)
RECORD_TABLE(ClMt)
RECORD_TABLE(ClMtRe)
RECORD_TABLE(ClMtBc)
RECORD_TABLE(GlUpW)
RECORD_TABLE(GlUpWRe)
RECORD_TABLE(IsSnKngR)
RECORD_TABLE(IsKgWpByQ)
RECORD_TABLE(IsKgWpByQR)
RECORD_TABLE(CreTmRe)
RECORD_TABLE(InvTmtRe)
RECORD_TABLE(Tmt)
RECORD_TABLE(InvTmtI)
RECORD_TABLE(InvTmtBc)
RECORD_TABLE(AplInvt)
RECORD_TABLE(ETmBRe)
RECORD_TABLE(LdBcIf)
RECORD_TABLE(LdKick)
RECORD_TABLE(LdKickRe)
RECORD_TABLE(LdKickBc)
RECORD_TABLE(LvTmRe)
RECORD_TABLE(LdLmBc)
RECORD_TABLE(LPrpRe)
RECORD_TABLE(LPrpBc)
RECORD_TABLE(LCgTm)
RECORD_TABLE(LCgTmRe)
RECORD_TABLE(LCgTmBc)
RECORD_TABLE(CgXSv)
RECORD_TABLE(GlWinf)
RECORD_TABLE(GlWlpRe)

void messageAliases::addLadder(AliasTable& table) {
    table.add<GlCInfRe>("qm.net.GlCInfRe");
    table.add<GlInfRe>("qm.net.GlInfRe");
    // Keep this call ahead of the next one: swapping them would change the name under which
    // VDInfRe is written.
    table.add<VDInfRe>("qm.net.GSInfRe"); // an earlier name: the next one is written
    table.add<VDInfRe>("qm.net.VDInfRe");
    table.add<GlMInfRe>("qm.net.GlMInfRe");
    // Types that travel inside another record's list, such as this one in GlMInfRe, are registered
    // just like whole messages.
    table.add<GIMInf>("qm.net.GIMInf");
    table.add<GSnRk>("qm.net.GSnRk");
    table.add<GSnRkR>("qm.net.GSnRkR");
    table.add<GSnRkIf>("qm.net.GSnRkIf");
    table.add<GlTs>("qm.net.GlTs");
    table.add<GldTRe>("qm.net.GldTRe");
    table.add<GldTInf>("qm.net.GldTInf");
    table.add<BgMt>("qm.net.BgMt");
    table.add<BgMtRe>("qm.net.BgMtRe");
    table.add<BgMtBc>("qm.net.BgMtBc");
    // ClMt has a record table above but no alias here; it is a request without fields.
    table.add<ClMtRe>("qm.net.ClMtRe");
    table.add<ClMtBc>("qm.net.ClMtBc");
    table.add<GlUpW>("qm.net.GlUpW");
    table.add<GlUpWRe>("qm.net.GlUpWRe");
    table.add<IsSnKngR>("qm.net.IsSnKngR");
    table.add<IsKgWpByQ>("qm.net.IsKgWpByQ");
    table.add<IsKgWpByQR>("qm.net.IsKgWpByQR");
    table.add<CreTmRe>("qm.net.CreTmRe");
    table.add<InvTmtRe>("qm.net.InvTmtRe");
    table.add<Tmt>("qm.net.Tmt");
    table.add<InvTmtI>("qm.net.InvTmtI");
    table.add<InvTmtBc>("qm.net.InvTmtBc");
    table.add<AplInvt>("qm.net.AplInvt");
    table.add<ETmBRe>("qm.net.ETmBRe");
    // One alias covers both uses of this type: as an element of the member list in ETmBRe and as a
    // push of its own.
    table.add<LdBcIf>("qm.net.LdBcIf");
    table.add<LdKick>("qm.net.LdKick");
    table.add<LdKickRe>("qm.net.LdKickRe");
    table.add<LdKickBc>("qm.net.LdKickBc");
    table.add<LvTmRe>("qm.net.LvTmRe");
    table.add<LdLmBc>("qm.net.LdLmBc");
    table.add<LPrpRe>("qm.net.LPrpRe");
    table.add<LPrpBc>("qm.net.LPrpBc");
    table.add<LCgTm>("qm.net.LCgTm");
    table.add<LCgTmRe>("qm.net.LCgTmRe");
    table.add<LCgTmBc>("qm.net.LCgTmBc");
    // The last three calls register types that the header marks as known to the server though
    // nothing here acts on or posts them.
    table.add<CgXSv>("qm.net.CgXSv");
    table.add<GlWinf>("qm.net.GlWinf");
    table.add<GlWlpRe>("qm.net.GlWlpRe");
}

} // namespace qm
