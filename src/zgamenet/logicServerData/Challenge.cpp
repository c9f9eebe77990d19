/*
 * Registers the challenge records by alias and lays out the result, ChlgEndR, which can also be
 * coded as a battle message: two single bytes and three 16-bit numbers, eight bytes behind the id
 * byte 64.
 */
#include "zgamenet/logicServerData/Challenge.h"

#include "zgamenet/logicServerData/MessageAliases.h"

namespace qm {

RECORD_TABLE(ChlgStaR)
RECORD_TABLE(Pss)
RECORD_TABLE(ChlgStr)
RECORD_TABLE(ChlgStrR)
RECORD_TABLE(ChlgBSta)
RECORD_TABLE(ChlgEndRequest)
RECORD_TABLE(ChlgEndR)

void ChlgEndR::layout(ByteForm& form) { form.i8(win).i8(ib).i16(tm).i16(exp).i16(gold); }

void messageAliases::addChallenge(AliasTable& table) {
    table.add<ChlgStaR>("qm.net.ChlgStaR");
    table.add<Pss>("qm.net.Pss");
    table.add<ChlgStr>("qm.net.ChlgStr");
    table.add<ChlgStrR>("qm.net.ChlgStrR");
    table.add<ChlgBSta>("qm.net.ChlgBSta");
    table.add<ChlgEndRequest>("qm.net.ChlgEnd");
    table.add<ChlgEndR>("qm.net.ChlgEndR");
}

} // namespace qm
