/*
 * Emits the tables of the account, clock and notification records and registers their names.
 * UserID also gets a byte layout, pf before aid, so it can be nested in byte-form messages as well
 * as named ones.
 */
#include "zgamenet/logicServerData/Root.h"

#include "zgamenet/logicServerData/Goods.h"
#include "zgamenet/logicServerData/MessageAliases.h"

namespace qm {

RECORD_TABLE(UserID)
RECORD_TABLE(ServerTime)
RECORD_TABLE(MSNl)
RECORD_TABLE(Mn)
RECORD_TABLE(StUp)
RECORD_TABLE(VN)
RECORD_TABLE(AdFrN)
RECORD_TABLE(InUp)
RECORD_TABLE(PlayerGuide)
RECORD_TABLE(ExGt)
RECORD_TABLE(ExGtRe)

void UserID::layout(ByteForm& form) { form.i8(pf).utf(aid); }

void messageAliases::addRoot(AliasTable& table) {
    // The name is Ac, unlike the class, so neither can be derived from the other.
    table.add<UserID>("qm.net.Ac");
    table.add<ServerTime>("qm.net.STime");
    table.add<MSNl>("qm.net.MSNl");
    table.add<Mn>("qm.net.Mn");
    table.add<StUp>("qm.net.StUp");
    table.add<VN>("qm.net.VN");
    table.add<AdFrN>("qm.net.AdFrN");
    table.add<InUp>("qm.net.InUp");
    table.add<PlayerGuide>("qm.net.PG");
    table.add<ExGt>("qm.net.ExGt");
    table.add<ExGtRe>("qm.net.ExGtRe");
}

} // namespace qm
