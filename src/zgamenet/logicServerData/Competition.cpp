#include "zgamenet/logicServerData/Competition.h"

#include "zgamenet/logicServerData/MessageAliases.h"
#include "zgamenet/logicServerData/RaceStateContants.h"

namespace qm {

RECORD_TABLE(RegCmp)
RECORD_TABLE(RegCmpRe)
RECORD_TABLE(GPCI)
RECORD_TABLE(GPCIRe)
RECORD_TABLE(CmpDts)
RECORD_TABLE(CmpDt)
RECORD_TABLE(IPCmp)
RECORD_TABLE(IfPcpCmp)
RECORD_TABLE(JnCtBI)
RECORD_TABLE(JnLdBRe)
RECORD_TABLE(CCmp)
RECORD_TABLE(CmpRt)
RECORD_TABLE(ComExg)
RECORD_TABLE(ComExgRe)
RECORD_TABLE(BgCmp)
RECORD_TABLE(RaceRoom)
RECORD_TABLE(RaceRoomRe)
RECORD_TABLE(RaceRoomMRe)

void CmpRt::layout(ByteForm& form) { form.i32(vd).i32(gm).i32(ms).i32(cr).i32(crm).i32(cc).i32(tn).i32(cID); }

void CmpRt::filled() { RaceStateContants::setCID(cID); }

void messageAliases::addCompetition(AliasTable& table) {
    table.add<RegCmp>("qm.net.RegCmp");
    table.add<RegCmpRe>("qm.net.RegCmpRe");
    table.add<GPCI>("qm.net.GPCI");
    table.add<GPCIRe>("qm.net.GPCIRe");
    table.add<CmpDts>("qm.net.CmpDts");
    table.add<CmpDt>("qm.net.CmpDt");
    table.add<IPCmp>("qm.net.IPCmp");
    table.add<IfPcpCmp>("qm.net.IfPcpCmp");
    table.add<JnCtBI>("qm.net.JnCtBI");
    table.add<JnLdBRe>("qm.net.JnLdBRe");
    table.add<CCmp>("qm.net.CCmp");
    table.add<CmpRt>("qm.net.CmpRt");
    table.add<ComExg>("qm.net.ComExg");
    table.add<ComExgRe>("qm.net.ComExgRe");
    table.add<BgCmp>("qm.net.BgCmp");
}

} // namespace qm
