/*
 * Sets up the record tables for the inventory, package, repair, rename, lock and durability
 * messages, and lets addWarehouse enter their aliases in the table it is given. The field lists
 * stay in Warehouse.h.
 */
#include "zgamenet/logicServerData/Warehouse.h"

#include "zgamenet/logicServerData/Goods.h"
#include "zgamenet/logicServerData/MessageAliases.h"

namespace qm {

// RequestInventoryRe holds lists of goods types that its header only forward-declares, hence
// Goods.h is included ahead of these tables.
RECORD_TABLE(RequestInventory)
RECORD_TABLE(RequestInventoryRe)
RECORD_TABLE(UseDaoju)
RECORD_TABLE(UseDaojuRe)
RECORD_TABLE(FixWeapon)
RECORD_TABLE(FixWeaponRe)
RECORD_TABLE(FxWpBhRe)
RECORD_TABLE(ReleaseWeapon)
RECORD_TABLE(ReleaseWeaponRe)
RECORD_TABLE(WeaponToPk)
RECORD_TABLE(WeaponToPkRe)
RECORD_TABLE(StEp)
RECORD_TABLE(StEpR)
RECORD_TABLE(UnEp)
RECORD_TABLE(UnEpR)
RECORD_TABLE(DestroyCd)
RECORD_TABLE(DestroyCdRe)
RECORD_TABLE(DelExPsR)
RECORD_TABLE(AddInvPackSlot)
RECORD_TABLE(AddInvPackSlotRe)
RECORD_TABLE(ChNa)
RECORD_TABLE(ChNaRe)
RECORD_TABLE(ChBTNa)
RECORD_TABLE(ChBTNaRe)
RECORD_TABLE(RequestPassword)
RECORD_TABLE(InvL)
RECORD_TABLE(CInvL)
RECORD_TABLE(CInvLRe)
RECORD_TABLE(NjdR)
RECORD_TABLE(WpNjd)

void messageAliases::addWarehouse(AliasTable& table) {
    // Unlike the type names, many aliases are shortened: UseDaoju is entered as "qm.net.UsDJ" and
    // WeaponToPk as "qm.net.Wp2Pk". Renaming a type must therefore leave its text alone.
    table.add<RequestInventory>("qm.net.ReInv");
    table.add<RequestInventoryRe>("qm.net.ReInvRe");
    table.add<UseDaoju>("qm.net.UsDJ");
    table.add<UseDaojuRe>("qm.net.UsDJRe");
    table.add<FixWeapon>("qm.net.FxWp");
    table.add<FixWeaponRe>("qm.net.FxWpRe");
    table.add<FxWpBhRe>("qm.net.FxWpBhRe");
    table.add<ReleaseWeapon>("qm.net.RlWp");
    table.add<ReleaseWeaponRe>("qm.net.RlWpRe");
    table.add<WeaponToPk>("qm.net.Wp2Pk");
    table.add<WeaponToPkRe>("qm.net.Wp2PkRe");
    table.add<StEp>("qm.net.StEp");
    table.add<StEpR>("qm.net.StEpR");
    table.add<UnEp>("qm.net.UnEp");
    table.add<UnEpR>("qm.net.UnEpR");
    table.add<DestroyCd>("qm.net.DsCd");
    table.add<DestroyCdRe>("qm.net.DsCdRe");
    table.add<DelExPsR>("qm.net.DelExPsR");
    table.add<AddInvPackSlot>("qm.net.AdSlt");
    table.add<AddInvPackSlotRe>("qm.net.AdSltRe");
    table.add<ChNa>("qm.net.ChNa");
    table.add<ChNaRe>("qm.net.ChNaRe");
    table.add<ChBTNa>("qm.net.ChBTNa");
    table.add<ChBTNaRe>("qm.net.ChBTNaRe");
    table.add<InvL>("qm.net.InvL");
    table.add<CInvL>("qm.net.CInvL");
    table.add<CInvLRe>("qm.net.CInvLRe");
    table.add<NjdR>("qm.net.NjdR");
    // WpNjd is no message of its own but the entry type of the list in NjdR, and it has an alias
    // as well.
    table.add<WpNjd>("qm.net.WpNjd");
}

} // namespace qm
