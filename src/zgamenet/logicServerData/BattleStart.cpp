/*
 * Registers the records by which a ladder battle is joined, begun, left and taken up again,
 * pairing each with a fixed "qm.net" alias in the shared table.
 */
#include "zgamenet/logicServerData/BattleStart.h"

#include "zgamenet/logicServerData/MessageAliases.h"
#include "zgamenet/logicServerData/Root.h"

namespace qm {

RECORD_TABLE(JoinLadderBattleInfo)
RECORD_TABLE(JoinLadderBattle)
RECORD_TABLE(LdBgnRe)
RECORD_TABLE(BtlIf)
RECORD_TABLE(LdBgnReI)
RECORD_TABLE(LdBgnReB)
RECORD_TABLE(LdQBtl)
RECORD_TABLE(LdQBtlF)
RECORD_TABLE(ReconnectLadderBattleResponse)

void messageAliases::addBattleStart(AliasTable& table) {
    // The string is spelled out and not derived from the struct's name, so renaming a struct
    // leaves its alias as it was.
    table.add<JoinLadderBattleInfo>("qm.net.JnLdBI");
    table.add<JoinLadderBattle>("qm.net.JnLdB");
    table.add<LdBgnRe>("qm.net.LdBgnRe");
    table.add<BtlIf>("qm.net.BtlIf");
    table.add<LdBgnReI>("qm.net.LdBgnReI");
    table.add<LdBgnReB>("qm.net.LdBgnReB");
    table.add<LdQBtl>("qm.net.LdQBtl");
    table.add<LdQBtlF>("qm.net.LdQBtlF");
    table.add<ReconnectLadderBattleResponse>("qm.net.ReCR");
}

} // namespace qm
