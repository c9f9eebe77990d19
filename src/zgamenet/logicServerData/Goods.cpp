/*
 * Defines the field tables and aliases of the four goods records, which other messages carry as
 * parts of themselves.
 */
#include "zgamenet/logicServerData/Goods.h"

#include "zgamenet/logicServerData/MessageAliases.h"

namespace qm {

RECORD_TABLE(WeaponInfo)
RECORD_TABLE(PropsInfo)
RECORD_TABLE(EquipmentInfo)
RECORD_TABLE(PackInfo)

void messageAliases::addGoods(AliasTable& table) {
    table.add<WeaponInfo>("qm.net.Wp");
    table.add<PropsInfo>("qm.net.Dj");
    table.add<EquipmentInfo>("qm.net.Ep");
    table.add<PackInfo>("qm.net.PkIn");
}

} // namespace qm
