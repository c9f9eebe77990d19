/*
 * Unpacks the attendance bits into days, from which both day counts are derived, and pairs the
 * activity messages' names with their record types.
 */
#include "zgamenet/logicServerData/Activity.h"

#include "zgamenet/logicServerData/MessageAliases.h"

namespace qm {

RECORD_TABLE(Atn)
RECORD_TABLE(AtnGs)
RECORD_TABLE(AtnGft)
RECORD_TABLE(AtnGftRe)
RECORD_TABLE(AtnPat)
RECORD_TABLE(AtnPatRe)
RECORD_TABLE(TpP)
RECORD_TABLE(PPy)
RECORD_TABLE(GMDW)
RECORD_TABLE(GMAt)
RECORD_TABLE(GMAts)
RECORD_TABLE(GMARe)
RECORD_TABLE(GMSARe)

std::vector<int32_t> Atn::states() const {
    std::vector<int32_t> days;
    // Counting down puts day 1 (bit 30) first and day 31 (bit 0) last; a dt of 0x68000000 gives 1,
    // 1, 0, 1, then zeros.
    for (int bit = 30; bit >= 0; --bit) days.push_back(dt >> bit & 1);
    return days;
}
int32_t Atn::ljNum() const {
    int32_t attended = 0;
    for (int32_t day : states()) attended += day;
    return attended;
}
int32_t Atn::lxNum() const {
    int32_t longest = 0, run = 0;
    for (int32_t day : states()) {
        // A missed day restarts the run, so days 1, 2 and 4 give 2 here but 3 in ljNum.
        run = day ? run + 1 : 0;
        longest = std::max(longest, run);
    }
    return longest;
}

void messageAliases::addActivity(AliasTable& table) {
    table.add<Atn>("qm.net.Atn");
    table.add<AtnGs>("qm.net.AtnGs");
    table.add<AtnGft>("qm.net.AtnGft");
    table.add<AtnGftRe>("qm.net.AtnGftRe");
    table.add<AtnPat>("qm.net.AtnPat");
    table.add<AtnPatRe>("qm.net.AtnPatRe");
    table.add<TpP>("qm.net.TpP");
    table.add<PPy>("qm.net.PPy");
    table.add<GMDW>("qm.net.GMDW");
    table.add<GMAt>("qm.net.GMAt");
    // This name and the next three share GMAt's type, so the type alone does not tell the kinds
    // apart.
    table.add<GMAt>("qm.net.GMCA");
    table.add<GMAt>("qm.net.GMCgA");
    table.add<GMAt>("qm.net.GMKA");
    table.add<GMAt>("qm.net.GMLA");
    table.add<GMAts>("qm.net.GMAts");
    table.add<GMARe>("qm.net.GMARe");
    table.add<GMSARe>("qm.net.GMSARe");
}

} // namespace qm
