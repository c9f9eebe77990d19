/*
 * Builds the record tables of the login, registration and naming messages and enters their types
 * in the alias table. Two of them, CNA and PNN, also have a byte layout, in which the order of the
 * calls is the order on the wire.
 */
#include "zgamenet/logicServerData/Login.h"

#include "zgamenet/logicServerData/Buff.h"
#include "zgamenet/logicServerData/MessageAliases.h"
#include "zgamenet/logicServerData/Root.h"

namespace qm {

RECORD_TABLE(PlayerLogin)
RECORD_TABLE(LoginRe)
RECORD_TABLE(GoCreAchiRe)
RECORD_TABLE(ChannelInfo)
RECORD_TABLE(SL)
RECORD_TABLE(ILR)
RECORD_TABLE(GMNl)
RECORD_TABLE(SetPlayerInfo)
RECORD_TABLE(SetPlayerInfoRe)
RECORD_TABLE(RegsiterInfo)
RECORD_TABLE(RegsiterInfoRe)
RECORD_TABLE(CreateAchi)
RECORD_TABLE(CreateAchiF)
RECORD_TABLE(CNA)
RECORD_TABLE(PCN)
RECORD_TABLE(PNN)

void CNA::layout(ByteForm& form) { form.i32(bid); }
// Both texts are stored the same way, so swapping them would still parse but exchange the two
// names.
void PNN::layout(ByteForm& form) { form.i32(bid).utf(newname).utf(invitename); }

void messageAliases::addLogin(AliasTable& table) {
    table.add<PlayerLogin>("qm.net.Lgn");
    table.add<LoginRe>("qm.net.LgnRe");
    // The aliases are independent of the type names, so they can't be derived from them.
    table.add<GoCreAchiRe>("qm.net.LgnReC");
    table.add<ChannelInfo>("qm.net.HlIn");
    table.add<SL>("qm.net.SL");
    table.add<ILR>("qm.net.ILR");
    table.add<GMNl>("qm.net.GMNl");
    table.add<SetPlayerInfo>("qm.net.SPInf");
    table.add<SetPlayerInfoRe>("qm.net.SPInfRe");
    table.add<RegsiterInfo>("qm.net.Reg");
    table.add<RegsiterInfoRe>("qm.net.RegRe");
    table.add<CreateAchi>("qm.net.CrtP");
    table.add<CreateAchiF>("qm.net.CrtPF");
    table.add<CNA>("qm.net.CNA");
    table.add<PCN>("qm.net.PCN");
    table.add<PNN>("qm.net.PNN");
}

} // namespace qm
