// Goods that have run out, and their tile.
#include "mvc/events/WarehouseEvent.h"
#include "mvc/models/room/RoomProxy.h"
#include "mvc/models/warehouse/WarehouseProxy.h"
#include "mvc/ui/alert/UIAlertMediator.h"
#include "mvc/ui/warehouse/list/GoodsItem2.h"
#include "mvc/ui/warehouse/renewal/ReneListView2.h"
#include "mvc/vo/commodity/CharacterVO.h"
#include "mvc/vo/commodity/EquipmentVO.h"
#include "mvc/vo/commodity/PropsVO.h"
#include "mvc/vo/commodity/WeaponVO.h"
#include "mvc/vo/player/PackageVO.h"
#include "tests/mvc/ui/Screens.h"
#include "tests/mvc/ui/StagedLobby.h"
#include "uikit/component/TextButton.h"

namespace qm {
namespace {

// Pins the clock so that expiry can be told: an endDate of 1'000 lies behind the server time of
// 1'000'000, while -1 marks goods that do not run out. The local time of the last request is set
// to now, so that hardly any time has passed since that server time.
struct Renewal : DesktopLobby {
    Renewal() {
        loadTexts();
        QMGameEngine::s().serverTime = 1'000'000;
        QMGameEngine::s().lastReqTimeLocalTime = Clock::runtimeMs();
        send(Names::SHOW_CONTAINER_VIEW);
    }
    template <class T>
    static Ref<T> goods(int32_t id, int32_t type, bool expired) {
        auto made = make<T>();
        made->id = id;
        made->type = type;
        made->name = "jian";
        made->endDate = expired ? 1'000 : -1;
        return made;
    }
};

// Each case pairs goods with the event their button must send, and an empty text means that no
// button is offered. Running out outranks repair: a weapon of type 4 asks for RENEWALS once
// expired and for FIX_CLICK before that.
TEST_F(Renewal, ATileOffersWhatItsGoodsNeed) {
    auto usable = goods<PropsVO>(1, 14, false);
    usable->canUsed = 1;
    auto worn = goods<EquipmentVO>(1, 25, false);
    worn->equipState = 1;
    const std::pair<Ref<CommodityVO>, const char*> cases[] = {
        {goods<WeaponVO>(1, 4, true), "RENEWALS"},
        {goods<WeaponVO>(1, 4, false), "FIX_CLICK"},
        {goods<WeaponVO>(1, 10, true), "RENEWALS"},
        {goods<WeaponVO>(1, 10, false), ""},
        {goods<WeaponVO>(1, 19, false), "FIX_CLICK"},
        {goods<WeaponVO>(1, 11, true), ""},
        {usable, "USE"},
        {goods<PropsVO>(1, 14, false), ""},
        {goods<CharacterVO>(1, 17, true), "RENEWALS"},
        {goods<CharacterVO>(801, 17, true), ""},
        {goods<EquipmentVO>(1, 25, true), "RENEWALS"},
        {worn, "UNEQUIP"},
    };
    // One tile serves all cases, so whatever setUserData leaves behind from the goods before would
    // show up here.
    const auto tile = make<GoodsItem2>("ui.WarehouseItem");
    stage->add(tile);
    std::string heard;
    for (const char* event : {"RENEWALS", "FIX_CLICK", "USE", "UNEQUIP"})
        tile->addEventListener(event, [&heard, event] { heard = event; });
    for (const auto& [item, event] : cases) {
        tile->setUserData(item);
        // Without this the event of the previous case would still stand, and a case with a hidden
        // button would fail.
        heard.clear();
        if (tile->btnRepair->visible()) driver.click("btnRepair");
        EXPECT_EQ(heard, event) << item->type << " " << item->id;
    }

    GoodsItem2::s().scene = GoodsItem2::WAREHOUSE;
    auto rifle = goods<WeaponVO>(1, 4, false);
    // One point of three is left, and 1 / 3 reads as 33%.
    rifle->durability = 3, rifle->currDurable = 1, rifle->packIndex = 2;
    std::vector<std::string> clicks;
    for (const char* event : {"FIX_CLICK", "EQUIP_WEAPON_CLICK"})
        tile->addEventListener(event, [&clicks, event] { clicks.push_back(event); });
    tile->setUserData(rifle);
    EXPECT_EQ(tile->txtDuring->text(), "33%");
    driver.click("btnRepair");
    driver.click("bg");
    // The exact list shows that a click on the button does not also count as a click on the tile
    // below it.
    EXPECT_THAT(clicks, ElementsAre("FIX_CLICK", "EQUIP_WEAPON_CLICK"));
}

TEST_F(Renewal, WornOutWeaponsLeadToTheWarehouse) {
    const auto alerts = facade.retrieveMediator(UIAlertMediator::NAME).as<UIAlertMediator>();
    // A reference into the proxy, so each check reads the value as the mediator has left it.
    bool& fromBattle = model<RoomProxy>()->quitFromBattle;
    fromBattle = true;
    alerts->stay();
    EXPECT_FALSE(fromBattle);
    EXPECT_FALSE(ui.warehouseView);
    // Set again because stay() has just cleared it; both answers must clear it, but only this one
    // opens the warehouse.
    fromBattle = true;
    alerts->goToWarehouse();
    EXPECT_FALSE(fromBattle);
    EXPECT_TRUE(ui.warehouseView);
}

TEST_F(Renewal, OpensWhenSomethingPackedHasRunOut) {
    const Ref<WarehouseProxy> owned = model<WarehouseProxy>();
    auto package = make<PackageVO>();
    owned->packages.push("1", package);
    send(Names::CHECK_OVERDUED_WEAPON_IN_PACK);
    EXPECT_FALSE(ui.reneListView);

    package->primaryWeapon = goods<WeaponVO>(1, 4, true);
    // The same object as in the package, so one change of its endDate renews it in both places.
    owned->weapons.push("1", package->primaryWeapon);
    owned->weapons.push("2", goods<WeaponVO>(2, 4, false));
    owned->equipments.push("1", goods<CharacterVO>(3, 17, true));
    send(Names::CHECK_OVERDUED_WEAPON_IN_PACK);
    ASSERT_TRUE(ui.reneListView);
    shot("renewal");
    EXPECT_TRUE(facade.hasMediator("WarehouseMediator")) << "its buttons are answered";

    package->primaryWeapon->endDate = -1;
    // The weapon is renewed but the character is not, so the list must stay open.
    ui.reneListView->renewUpdate();
    ASSERT_TRUE(ui.reneListView);
    owned->equipments.getValue("1")->endDate = -1;
    ui.reneListView->renewUpdate();
    EXPECT_FALSE(ui.reneListView) << "nothing is left";
    EXPECT_FALSE(facade.hasMediator("WarehouseMediator"));
}

} // namespace
} // namespace qm
