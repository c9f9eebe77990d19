/*
 * Builds the field tables of the messages about players' profiles, rankings, titles and searches,
 * registers their wire names and formats the counts on the tabs. Both steps are needed for each
 * type: the table describes its fields, the alias names it on the wire.
 */
#include "zgamenet/logicServerData/Player.h"

#include "zgamenet/logicServerData/Friend.h"
#include "zgamenet/logicServerData/MessageAliases.h"
#include "zgamenet/logicServerData/Root.h"

namespace qm {

// Player.h only declares UserID and PlayerBroadcastInfo, so the tables stand here, after the
// further includes.
RECORD_TABLE(GetOhterPlayerInfo)
RECORD_TABLE(GetOtherPlayerInfoRe)
RECORD_TABLE(GetPlayerInfoRe)
RECORD_TABLE(Tops)
RECORD_TABLE(TopsRe)
RECORD_TABLE(TopInfo)
RECORD_TABLE(GRBR)
RECORD_TABLE(GRBRre)
RECORD_TABLE(BattleRecord)
RECORD_TABLE(StTl)
RECORD_TABLE(StTlR)
RECORD_TABLE(SP)
RECORD_TABLE(SpRe)
RECORD_TABLE(GMRe)
RECORD_TABLE(DeFr)
RECORD_TABLE(GPNR)

std::string GPNR::numStr(int32_t number) { return number <= 99 ? toText(number) : "99+"; }

void messageAliases::addPlayer(AliasTable& table) {
    // The alias names the record, while servletName names the request's target; the two differ and
    // change independently.
    table.add<GetOhterPlayerInfo>("qm.net.GOPI");
    table.add<GetOtherPlayerInfoRe>("qm.net.GOPIRe");
    table.add<GetPlayerInfoRe>("qm.net.GPIRe");
    table.add<Tops>("qm.net.Tops");
    table.add<TopsRe>("qm.net.TopsRe");
    table.add<TopInfo>("qm.net.TopInfo");
    table.add<GRBR>("qm.net.GRBR");
    table.add<GRBRre>("qm.net.GRBRre");
    table.add<BattleRecord>("qm.net.BattleRecord");
    table.add<StTl>("qm.net.StTl");
    table.add<StTlR>("qm.net.StTlR");
    table.add<SP>("qm.net.SP");
    table.add<SpRe>("qm.net.SpRe");
    table.add<GMRe>("qm.net.GMRe");
    table.add<DeFr>("qm.net.DeFr");
    table.add<GPNR>("qm.net.GPNR");
}

} // namespace qm
