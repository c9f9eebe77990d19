/*
 * Registers the buff and box records by alias and gives Buff a byte layout as well: dj in 16 bits,
 * then et as a double, ten bytes in all.
 */
#include "zgamenet/logicServerData/Buff.h"

#include "zgamenet/logicServerData/Goods.h"
#include "zgamenet/logicServerData/MessageAliases.h"

namespace qm {

RECORD_TABLE(Buff)
RECORD_TABLE(RemoveBuff)
RECORD_TABLE(RemoveBuffRe)
RECORD_TABLE(OpenBox)
RECORD_TABLE(OpenBoxRe)

void Buff::layout(ByteForm& form) { form.i16(dj).f64(et); }

void messageAliases::addBuff(AliasTable& table) {
    table.add<Buff>("qm.net.Bf");
    table.add<RemoveBuff>("qm.net.RmBf");
    table.add<RemoveBuffRe>("qm.net.RmBfRe");
    table.add<OpenBox>("qm.net.OpBx");
    table.add<OpenBoxRe>("qm.net.OpBxRe");
}

} // namespace qm
