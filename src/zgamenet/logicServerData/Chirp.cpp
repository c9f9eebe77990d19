/*
 * Registers the records for account binding and customer service under their aliases. Of the nine
 * with a table, DiaI and QEaI, both requests, are given no alias here.
 */
#include "zgamenet/logicServerData/Chirp.h"

#include "zgamenet/logicServerData/MessageAliases.h"

namespace qm {

RECORD_TABLE(Chirpbon)
RECORD_TABLE(ChirpbonRe)
RECORD_TABLE(ChirpRw)
RECORD_TABLE(ChirpRwRe)
RECORD_TABLE(QCSe)
RECORD_TABLE(GchirpQ)
RECORD_TABLE(DiaI)
RECORD_TABLE(ChirpDh)
RECORD_TABLE(QEaI)

void messageAliases::addChirp(AliasTable& table) {
    table.add<Chirpbon>("qm.net.Chirpbon");
    table.add<ChirpbonRe>("qm.net.ChirpbonRe");
    table.add<ChirpRw>("qm.net.ChirpRw");
    table.add<ChirpRwRe>("qm.net.ChirpRwRe");
    table.add<QCSe>("qm.net.QCSe");
    table.add<GchirpQ>("qm.net.GchirpQ");
    table.add<ChirpDh>("qm.net.ChirpDh");
}

} // namespace qm
