/*
 * Registers the competition records and works out from a result, CmpRt, whether its player goes on
 * to the next stage. The result names its race by cID and its stage by cc; the limits for that
 * stage come from RaceInfoConfig. Reading a result from bytes also hands its cID to
 * RaceStateContants.
 */
#include "zgamenet/logicServerData/Competition.h"

#include "config/race/RaceInfoConfig.h"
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

namespace {
// The lookup goes by text, hence the conversion. An unknown cID throws, so isFinal and state can
// be asked only once the race's entry is available.
Ref<RaceInfoVO> raceOf(const CmpRt& result) {
    Ref<RaceInfoVO> race = RaceInfoConfig::getVO(toText(result.cID));
    if (!race) throw Error("can’t find the race info with this id");
    return race;
}
} // namespace

// Stages count from 0: with three entries in zddtArray, cc 2 is the last, and a larger cc counts
// as last too.
bool CmpRt::isFinal() const { return cc + 1 >= raceOf(*this)->zddtArray().size(); }
int32_t CmpRt::state() const {
    // Settled first, so the last stage gives 0 without reading either per-stage list.
    if (isFinal()) return 0;
    int32_t advance = toInt32(raceOf(*this)->jjrsArray().get(cc));
    int32_t eliminate = toInt32(raceOf(*this)->ttrsArray().get(cc));
    if (eliminate != 0 && crm > eliminate) return cr <= crm;
    // With advance 8, cr 8 gives 1 and cr 9 gives 0; an advance of 0 gives 0 for every cr.
    return advance > 0 && cr <= advance;
}
// ByteForm::part calls this after layout and only when reading, so cID already holds the value
// from the message.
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
