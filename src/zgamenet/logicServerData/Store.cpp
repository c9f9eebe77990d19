/*
 * Builds the record tables for the buying and renewing messages and enters each type in the
 * caller's alias table under its "qm.net." name. GdByR refers to WeaponInfo, which Store.h only
 * forward-declares.
 */
#include "zgamenet/logicServerData/Store.h"

#include "zgamenet/logicServerData/Goods.h"
#include "zgamenet/logicServerData/MessageAliases.h"

namespace qm {

// BuyRefusal has no table here, since it only holds status values and isn't a Record.
RECORD_TABLE(BuyWeapon)
RECORD_TABLE(BuyWeaponRe)
RECORD_TABLE(BuyDaoju)
RECORD_TABLE(BuyDaojuRe)
RECORD_TABLE(BuyEp)
RECORD_TABLE(BuyEpR)
RECORD_TABLE(ReneWeapon)
RECORD_TABLE(ReneWeaponRe)
RECORD_TABLE(ReneEp)
RECORD_TABLE(ReneEpR)
RECORD_TABLE(GdBy)
RECORD_TABLE(GdByR)
RECORD_TABLE(LmtPrpsIf)
RECORD_TABLE(LmtProp)
RECORD_TABLE(GPRN)
RECORD_TABLE(GPRNRe)

void messageAliases::addStore(AliasTable& table) {
    // The alias is a literal, so renaming the struct leaves it unchanged.
    table.add<BuyWeapon>("qm.net.BuyWp");
    table.add<BuyWeaponRe>("qm.net.BuyWpRe");
    table.add<BuyDaoju>("qm.net.BuyDJ");
    table.add<BuyDaojuRe>("qm.net.BuyDJRe");
    table.add<BuyEp>("qm.net.BuyEp");
    table.add<BuyEpR>("qm.net.BuyEpR");
    table.add<ReneWeapon>("qm.net.RnWp");
    table.add<ReneWeaponRe>("qm.net.RnWpRe");
    table.add<ReneEp>("qm.net.ReneEp");
    table.add<ReneEpR>("qm.net.ReneEpR");
    table.add<GdBy>("qm.net.GdBy");
    table.add<GdByR>("qm.net.GdByR");
    table.add<LmtPrpsIf>("qm.net.LmtPrpsIf");
    table.add<LmtProp>("qm.net.LmtProp");
    table.add<GPRN>("qm.net.GPRN");
    table.add<GPRNRe>("qm.net.GPRNRe");
}

} // namespace qm
