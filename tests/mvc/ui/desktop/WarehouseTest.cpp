/*
 * Drives the desktop inventory screen through notifications, buttons and single tiles, and
 * compares what it shows and asks for with goods put straight into the player's house. One fixture
 * grants weapons, clothes and stacks into consecutive slots, opens the screen and turns the events
 * it sends into short text lines. A second fixture adds one loose tile to the open screen, so that
 * single goods can be checked without the list. The house and the screen are separate: tests that
 * change the house while the list or the loadout is open follow it with a refresh, a callback or a
 * change of tab before they look again.
 */
#include "battle/render/assets/Model3DViewUtil.h"
#include "config/LanManager.h"
#include "constants/SceneStateConstants.h"
#include "mvc/events/GoodsEvent.h"
#include "mvc/events/LadderEvent.h"
#include "mvc/events/WarehouseEvent.h"
#include "mvc/ui/common/components/DropList2.h"
#include "mvc/ui/warehouse/BombPackageItem.h"
#include "mvc/ui/warehouse/list/WarehouseItem3.h"
#include "mvc/ui/warehouse/list/WarehouseListView.h"
#include "mvc/ui/warehouse/WareHouseFashionItem.h"
#include "mvc/ui/warehouse/WarehouseMediator.h"
#include "mvc/ui/warehouse/WareHouseRoleView.h"
#include "mvc/ui/warehouse/WarehouseShowView.h"
#include "mvc/ui/warehouse/WarehouseView3.h"
#include "mvc/ui/warehouse/WeaponPackageItem.h"
#include "tests/mvc/ui/mobile/store/Trade.h"
#include "tests/mvc/ui/Screens.h"
#include "uikit/component/BaseList.h"
#include "uikit/component/PicContainer.h"
#include "uikit/component/ScrollList.h"
#include "uikit/component/SliderV.h"
#include "uikit/component/TextButton.h"
#include "uikit/component/TextTab.h"
#include "uikit/data/FunctionObject.h"

using testing::Contains;
using testing::ElementsAre;
using testing::IsEmpty;

namespace qm {
namespace {

// Goods of all kinds draw their slots from one counter that starts at 0, so no two grants share a
// number and a test can find goods again by slot: the first gun is weapons["0"], the fourth is
// weapons["3"].
struct DesktopWarehouse : Trade {
    DesktopWarehouse() : Trade("desktop") {
        loadTexts();
        // The list and role tests grant character 2501 as the worn one, so the player and his
        // goods agree.
        player().rid = 2501;
        // These sizes are the right-hand side of the capacity label, as in 1/40.
        house->weaponSize = house->propSize = 40;
    }
    // The state is static and outlives the fixture, so it is put back to 0 for the test that runs
    // next.
    ~DesktopWarehouse() override { SceneStateConstants::setFuState(0); }

    // The results of told() and asked() are dropped on purpose. told() forgets what it has
    // reported, which the last test of the screen relies on, so a notification sent during opening
    // can't satisfy a later check.
    void open() {
        send(Names::SHOW_WAREHOUSE_VIEW);
        told();
        asked();
    }
    // An end of -1 stands for goods that don't run out; other ends are times in milliseconds,
    // compared with now. Package 0 means that the weapon is in no package, and its tile then has
    // no package mark.
    Ref<WeaponVO> gun(int32_t id, double end = -1, int32_t package = 0) {
        const Ref<WeaponVO> weapon = house->grantWeapon(owned<WeaponInfo>(id, end), slot_++, false);
        weapon->packIndex = package;
        return weapon;
    }
    Ref<CommodityVO> wear(int32_t id, int32_t type, bool worn = false, double end = -1) {
        return house->grantEquipment(wearable(id, type, worn, end), slot_++, false);
    }
    // The stack is looked up again by type and slot after the grant. Both calls need the same slot
    // number, so slot_ may move on only in the second. The id has to be in the catalogue, because
    // its entry is dereferenced for the type.
    Ref<PropsVO> stacked(int32_t id, int32_t count = 1) {
        house->grantCounted(stack(id, count), slot_, false);
        return house->getCommodityBySlot(PropConfig::instance().getCommodity(id)->type, slot_++).as<PropsVO>();
    }
    WarehouseListView& list() { return *ui.warehouseView->warehouse; }
    WarehouseShowView& loadout() { return *ui.warehouseView->show; }
    // Reads the list's data and not its rows, so goods that are scrolled out of view count too, in
    // their sorted order.
    std::vector<int32_t> shown() {
        std::vector<int32_t> ids;
        for (const Value& item : list().list->userData().items().items()) ids.push_back(item.as<CommodityVO>()->id);
        return ids;
    }
    /// Writes down what the screen asks for.
    void listen(std::initializer_list<const char*> events, Lines& lines) {
        // The lines are captured by reference, so they must live as long as the screen can still
        // send these events. The name is copied into the handler as a pointer, which is enough for
        // the string constants passed here.
        for (const char* name : events)
            ui.warehouseView->addEventListener(name, [&lines, name](Event& event) {
                Ref<CommodityVO> goods;
                // Goods may come in either of two event classes, so both casts are tried. An event
                // of another class, or one without goods, leaves the name alone on its line:
                // "FIX_ALL" against "FIX_CLICK 305".
                if (const auto* wish = dynamic_cast<WarehouseEvent*>(&event)) goods = wish->commodity;
                if (const auto* wish = dynamic_cast<GoodsEvent*>(&event)) goods = wish->commodity;
                lines.push_back(name + (goods ? " " + toText(goods->id) : std::string()));
            });
    }
    int32_t slot_ = 0;
};

// --- The list ----------------------------------------------------------------------------------------------------

TEST_F(DesktopWarehouse, ListsByTabAndKindTheUsedAndPreciousFirst) {
    // The prices are chosen to separate the sorting rules. Goods with csfs 2 or -2 go ahead of
    // those with 1 whatever the number, so 11 at "1 5" precedes 10 at "10 300". Where there are
    // two prices the 10 doesn't decide: 10 stands before 13 at 40, which only its 300 explains.
    PropConfig::fill(Xml::parse("<r><w id='10' type='4' name='dear'><shuxing csfs='1' youxibi='10 300'/></w>"
                                "<w id='11' type='5' name='paid'><shuxing csfs='2' rmb='1 5'/></w>"
                                "<w id='12' type='5' name='renewed'><shuxing csfs='-2' rmb='9'/></w>"
                                "<w id='13' type='19' name='bayonet'><shuxing csfs='1' youxibi='40'/></w>"
                                "<w id='321' type='3' name='soldAsRifle'><shuxing csfs='1' youxibi='20'/></w>"
                                "<w id='20' type='1' name='pistol'><shuxing csfs='1' youxibi='1'/></w>"
                                "<w id='21' type='10' name='knife'><shuxing csfs='1' youxibi='2'/></w>"
                                "<w id='22' type='7' name='grenade'><shuxing csfs='1' youxibi='3'/></w>"
                                "<p id='30' type='14' name='box' csfs='1' youxibi='1' zddj='9'/>"
                                "<p id='31' type='12' name='boost' csfs='2' rmb='1' zddj='9'/>"
                                "<p id='32' type='13' name='steel' csfs='1' zddj='9'/>"
                                "<c id='2501' type='16' name='hawk'/><e id='3001' type='18' name='evil'/>"
                                "<z id='40' type='40' name='bag'><shuxing csfs='1' youxibi='7'/></z>"
                                "<z id='41' type='24' name='paint'><shuxing csfs='1' youxibi='6'/></z>"
                                "<z id='42' type='25' name='cap'><shuxing csfs='1' youxibi='5'/></z>"
                                "<z id='43' type='30' name='pack'><shuxing csfs='1' youxibi='4'/></z></r>"));
    for (int32_t id : {10, 11, 12, 13, 21, 22, 321}) gun(id);
    gun(20, -1, 2);      // the cheapest of all, but packed
    // A second 13 beside the one that still runs: the same id then appears twice, once by its
    // price and once at the very end.
    gun(13, now - 1000); // run out
    // Worn and run out at once. Being worn counts for more, so it still stands ahead of the unworn
    // 40, and it is listed on the tab of expired goods as well.
    wear(2501, 16, true, now - 1000);
    wear(3001, 18);
    for (int32_t id : {40, 41, 42, 43}) wear(id, PropConfig::instance().getCommodity(id)->type, id == 43);
    for (int32_t id : {30, 31, 32}) stacked(id);
    // The last stack granted is 32, of type 13, in the slot just before the counter. Once it has
    // run out it is missing from tab 2 and appears on tab 3.
    house->getCommodityBySlot(13, slot_ - 1)->endDate = now - 1000;
    open();

    // Main tab, sub-tab, kind within the sub-tab, and the ids expected in order; 0 stands for
    // everything on that level. Tab 3 collects the expired goods of all kinds. 321 is expected
    // under kind 1 as well as under kind 4, so a weapon can belong to two kinds.
    const struct {
        int tab, sub, kind;
        std::vector<int32_t> ids;
    } cases[] = {
        {0, 0, 0, {20, 12, 11, 10, 13, 321, 22, 21, 13}},
        {0, 1, 0, {12, 11, 10, 13, 321, 13}},
        {0, 1, 1, {10, 321}},
        {0, 1, 4, {321}},
        {0, 2, 0, {20}},
        {0, 3, 0, {21}},
        {0, 4, 0, {22}},
        {1, 0, 0, {43, 2501, 40, 41, 42, 3001}},
        {1, 1, 0, {2501, 3001}},
        {1, 2, 0, {40}},
        {1, 3, 0, {41}},
        {1, 4, 0, {43, 42}},
        {1, 4, 1, {43}},
        {2, 0, 0, {31, 30}},
        {2, 1, 0, {30}},
        {2, 2, 0, {31}},
        {3, 0, 0, {2501, 13, 32}},
    };
    // The selection carries over from one case to the next, so all three levels are set each time,
    // from the outermost inwards.
    for (const auto& c : cases) {
        list().tabMainType->setIndex(c.tab);
        list().tabSubType->setIndex(c.sub);
        (c.tab == 0 ? list().btnWeapon : list().btnFashion)->setIndex(c.kind);
        EXPECT_EQ(shown(), c.ids) << c.tab << " " << c.sub << " " << c.kind;
    }
    // The loop ended with sub-tab 0, so the 1 expected below comes from the press.
    list().tabMainType->setIndex(0);
    driver.press("btnWeapon"); // pressing a list of kinds selects its sub-tab
    driver.release("btnWeapon");
    EXPECT_EQ(list().tabSubType->index(), 1);
}

TEST_F(DesktopWarehouse, ButtonsAndCapacityFollowTheTab) {
    gun(305);
    open();
    Lines wishes;
    listen({WarehouseEvent::FIX_ALL, WarehouseEvent::SHOW_LOG, WarehouseEvent::KC_WS,
            WarehouseEvent::DELETE_ALL_TIMEOUT, WarehouseEvent::ENTER_CLICK},
           wishes);
    // Calls the handler directly instead of clicking, so that an invisible button can be written
    // down as "hidden" and the result keeps one line per button. A popup that opens is closed at
    // once, by whichever of the two buttons it has, or it would still be there for the next press.
    const auto press = [&](const Ref<TextButton>& button) {
        if (button->visible()) button->clickHandler.execuse();
        else wishes.emplace_back("hidden");
        if (ui.getCurPopup()) driver.click(driver.find("btnCancel") ? "btnCancel" : "btnClose");
    };
    // std::exchange hands over the lines and leaves the list empty, so each expectation sees just
    // its own two presses. The same two buttons change their meaning with the tab: btnFixAll asks
    // for the log on tab 2, and btnExpand deletes expired goods on tab 3.
    const auto pressBoth = [&] {
        press(list().btnFixAll);
        press(list().btnExpand);
        return std::exchange(wishes, {});
    };
    EXPECT_EQ(text("txtCapacity"), "武器仓库: 1/40");
    EXPECT_THAT(pressBoth(), ElementsAre("FIX_ALL", "KC_WS"));
    driver.click("tabMainType.item1");
    EXPECT_EQ(text("txtCapacity"), "道具仓库: 0/40");
    EXPECT_EQ(text("txtTip"), "暂无物品");
    EXPECT_THAT(pressBoth(), ElementsAre("hidden", "KC_WS"));
    driver.click("tabMainType.item2");
    EXPECT_THAT(pressBoth(), ElementsAre("SHOW_LOG", "KC_WS"));
    driver.click("tabMainType.item3");
    EXPECT_FALSE(driver.find("txtCapacity"));
    EXPECT_THAT(pressBoth(), ElementsAre("hidden", "hidden"));
    // Nothing had run out before, which is why tab 3 offered no button. Leaving the tab and coming
    // back makes the screen look at the end date again.
    house->weapons.getValue("0")->endDate = now - 1;
    driver.click("tabMainType.item0");
    driver.click("tabMainType.item3");
    EXPECT_THAT(pressBoth(), ElementsAre("hidden", "DELETE_ALL_TIMEOUT"));
}

TEST_F(DesktopWarehouse, TheListStaysWhereItWasWhenGoodsGo) {
    for (int i = 0; i < 20; ++i) gun(305 + i % 2);
    open();
    list().scrollTo(0.5);
    // A full refresh goes back to the top, so the list has to be scrolled again before the next
    // check.
    send(Names::REFRESH_WAREHOUSE);
    EXPECT_EQ(list().list->position(), 0);
    list().scrollTo(0.5);
    list().levelupWeapon();
    EXPECT_EQ(list().list->position(), 0.5);
    // Takes out the fourth gun, leaving 19 of 20. With both trailing flags false, refreshCurPage
    // takes over the new goods but keeps the position, unlike the notification above.
    house->weapons.remove("3");
    ui.warehouseView->refreshCurPage(house->weapons, house->props, house->materials, house->equipments, house->packages,
                                     false, false);
    EXPECT_EQ(list().list->position(), 0.5);
    EXPECT_EQ(shown().size(), 19U);
}

TEST_F(DesktopWarehouse, PointsToItsLockUntilThereIsOne) {
    // Three states are told apart: no lock data yet, where the arrow stays hidden; a status of 0,
    // where it plays; and after the click, where it is hidden again.
    house->warehouseLock = nullptr;
    open();
    EXPECT_FALSE(list().lockArrow->visible()) << "not known yet";
    // Opening an open screen keeps the same view, so it is closed first to start afresh with the
    // new lock data.
    send(Names::DISPOSE_WAREHOUSE_VIEW);
    house->warehouseLock = make<InvL>();
    house->warehouseLock->s = 0;
    open();
    EXPECT_TRUE(list().lockArrow->playing());
    driver.click("btnLock");
    EXPECT_FALSE(list().lockArrow->visible());
    EXPECT_TRUE(told("SHOW_WAREHOUSELOCK_VIEW"));
}

// --- Tiles -------------------------------------------------------------------------------------------------------

struct Tiles : DesktopWarehouse {
    /// What a tile says of goods, and what its button asks for.
    std::string told(const Ref<CommodityVO>& goods) {
        tile->setUserData(goods);
        std::string line = tile->txtDuring->text() + "|" + tile->txtLast->text();
        const std::pair<Ref<DisplayObject>, std::string> marks[] = {
            {tile->iconNew, "new"},
            {tile->iconTimeout, "expired"},
            {tile->iconBagId, "package " + tile->txtBagId->text()},
            {tile->iconEquiped, "worn"},
            {tile->iconEvilEquiped, "evil"},
            {tile->btnLevelup, "upgrade"},
        };
        for (const auto& [mark, name] : marks)
            if (mark->visible()) line += "|" + name;
        line += "|" + toText(tile->iconEver->content.as<Clip>()->frame());
        return tile->btnFix->visible() ? line + "|" + tile->btnFix->label() : line;
    }
    Lines wishes() { return std::exchange(wishes_, {}); }

    // The tile is added to the screen because the listeners sit there and its events have to reach
    // them. Popups left from opening are closed last, so that each test starts without one.
    Tiles() {
        open();
        ui.warehouseView->add(tile);
        listen({GoodsEvent::FIX_CLICK, WarehouseEvent::RENE_CLICK, WarehouseEvent::USE_CLICK,
                WarehouseEvent::UNEQUIP_CLICK, WarehouseEvent::DESTROY_CLICK, WarehouseEvent::EQUIP_WEAPON_CLICK,
                WarehouseEvent::EQUIP_ROLE_CLICK, LadderEvent::LD_UPGRADE_W_CLICK},
               wishes_);
        send(Names::DISPOSE_ALL_POPUP);
    }
    Ref<WarehouseItem3> tile = make<WarehouseItem3>();
    Lines wishes_;
    static constexpr double hour = 3'600'000;
};

TEST_F(Tiles, TellWhatEachOfTheGoodsNeeds) {
    // The rifle and its expired twin differ in end date and package, so the change from repair to
    // renewal and from frame 3 to 1 follows from the end date.
    const auto rifle = gun(305, -1, 2), expired = gun(305, now - 1, 3), knife = gun(901), grenade = gun(801);
    // Durability is cut off, not rounded: 75.9 reads 75%.
    rifle->currDurable = 75.9;
    rifle->isNew = true;
    // 30 hours are 1.25 days and read as one day left, so days are rounded down. The ended ladder
    // weapon shows no button at all, whereas the expired 305 can be renewed.
    const auto ladder = gun(306, now + 30 * hour), ended = gun(306, now - 1);
    ladder->categroy = ended->categroy = WeaponVO::CATEGORY_LADDER;
    ladder->ldLevel = 6;
    ended->ldLevel = 7;
    const auto box = stacked(2401, 3), key = stacked(2421, 2);
    // This alone separates the box, which gets a button for using it, from the key, which gets
    // none.
    box->canUsed = 1;
    const auto worn = wear(7001, 25, true), spare = wear(7501, 30), role = wear(2501, 16, true),
               evil = wear(3001, 18, true);
    // Goods with currency type 2 show frame 2 of iconEver; the evil character isn't in this list
    // and shows frame 3. A worn cap can be taken off, but a worn character has no button for it.
    for (const auto& goods : {Ref<CommodityVO>(worn), spare, role}) goods->setCurrencyType(2);
    const std::pair<Ref<CommodityVO>, std::string> cases[] = {
        {rifle, "75%||new|package 2|3|修理"},
        {expired, "100%||expired|package 3|1|续费"},
        {knife, "||3"},
        {grenade, "||3"},
        {ladder, "100%|剩余1天|upgrade|1|修理"},
        {ended, "100%||expired|1"},
        {box, "数量：3||1|使用"},
        {key, "数量：2||1"},
        {worn, "||worn|2|卸下"},
        {spare, "||2"},
        {role, "||worn|2"},
        {evil, "||3"},
    };
    for (const auto& [goods, line] : cases) EXPECT_EQ(told(goods), line) << goods->name;
}

TEST_F(Tiles, AskForWhatIsClicked) {
    const auto rifle = gun(305), ended = gun(305, now - 1);
    const auto box = stacked(2401);
    const auto cap = wear(7001, 25, true), evil = wear(3001, 18);
    box->canUsed = 1;
    rifle->isNew = true;
    // Goods, the line expected from the button, and the line expected from a click on the picture;
    // an empty string means nothing is sent. The texts are the values of the event constants,
    // which can differ from their names: RENE_CLICK is written as RENEWALS, USE_CLICK as USE.
    const std::tuple<Ref<CommodityVO>, std::string, std::string> cases[] = {
        {rifle, "FIX_CLICK 305", "EQUIP_WEAPON_CLICK 305"},
        {ended, "RENEWALS 305", "EQUIP_WEAPON_CLICK 305"},
        {box, "USE 2401", ""},
        {cap, "UNEQUIP 7001", "EQUIP_ROLE_CLICK 7001"},
        {evil, "", ""},
    };
    for (const auto& [goods, action, click] : cases) {
        tile->setUserData(goods);
        if (!action.empty()) {
            tile->btnFix->clickHandler.execuse();
            EXPECT_THAT(wishes(), ElementsAre(action));
        }
        tile->imgBg->dispatchEvent("click");
        EXPECT_THAT(wishes(), click.empty() ? Lines() : Lines{click});
        send(Names::DISPOSE_ALL_POPUP);
    }
    EXPECT_FALSE(rifle->isNew) << "it has been looked at";
    // The tile still holds the evil character from the last round. Neither its button nor its
    // picture asks for anything, yet it can be discarded.
    tile->btnDiscard->clickHandler.execuse();
    EXPECT_THAT(wishes(), ElementsAre("DESTROY_CLICK 3001"));
}

TEST_F(Tiles, TheNextLevelOfALadderWeaponComesFromTheCatalogue) {
    const auto weapon = gun(306);
    weapon->categroy = WeaponVO::CATEGORY_LADDER;
    // nl names the next level by its catalogue id. 305 is found, so the upgrade is asked for; with
    // "0" below no event is sent and a tip says that the carbine is already at the top.
    weapon->nl = "305";
    tile->setUserData(weapon);
    tile->btnLevelup->clickHandler.execuse();
    EXPECT_THAT(wishes(), ElementsAre("LD_UPGRADE_W_CLICK"));
    weapon->nl = "0";
    // Empties the record first, so the tip found below stems from the second press.
    Lobby::told();
    tile->btnLevelup->clickHandler.execuse();
    EXPECT_THAT(wishes(), IsEmpty());
    EXPECT_TRUE(Trade::told("SHOW_TIP_VIEW carbine已是最高级"));
}

TEST_F(Tiles, GoodsRunOutWhileTheyAreLookedAt) {
    // Minutes are rounded up, unlike days: 90 seconds read as 2 minutes, and the 30 left after the
    // first advance as 1. The second advance passes the end. The tile isn't given its goods again,
    // so it has to follow the clock by itself.
    const auto rifle = gun(305, now + 90'000);
    EXPECT_EQ(told(rifle), "100%|剩余2分钟|1|修理");
    clock.advance(60'000);
    EXPECT_EQ(tile->txtLast->text(), "剩余1分钟");
    clock.advance(60'000);
    EXPECT_TRUE(tile->iconTimeout->visible());
    EXPECT_EQ(tile->btnFix->label(), "续费");
}

// --- Packages ----------------------------------------------------------------------------------------------------

TEST_F(DesktopWarehouse, APackageShowsItsSlotsOrThatItIsClosed) {
    PackageVO& first = *house->packages.getValue("1");
    first.primaryWeapon = gun(305, -1, 1);
    first.secondaryWeapon = gun(1, now - 1, 1);
    first.grenade = gun(801, -1, 1);
    // The secondary weapon is now both expired and worn down to 0. That it still gets no repair
    // button shows that the end date decides before durability does.
    first.secondaryWeapon->currDurable = gun(306)->currDurable = 0;
    // The extra second keeps the rest above three full days, which are rounded down for the label.
    house->packages.getValue("2")->endTime = now + 3 * 86'400'000.0 + 1000;
    // Open but past its end, so it has to read as expired and not as never opened, which is what
    // package 3 shows.
    house->packages.getValue("4")->isOpen = true;
    house->packages.getValue("4")->endTime = now - 1;
    open();
    EXPECT_EQ(text("weapon0.txtName"), first.primaryWeapon->displayName());
    EXPECT_EQ(text("weapon0.txtDuring"), "耐久 100/100");
    EXPECT_TRUE(driver.find("weapon0.btnFix"));
    EXPECT_FALSE(driver.find("weapon1.btnFix")) << "expired";
    EXPECT_TRUE(driver.find("weapon1.btnRemove"));
    EXPECT_EQ(text("weapon2.txtName"), "knife") << "everybody has one";
    EXPECT_FALSE(driver.find("weapon2.btnFix"));
    EXPECT_FALSE(driver.find("weapon2.btnRemove"));
    EXPECT_EQ(text("txtLastTime"), "");
    shot("warehouse-package");

    Lines wishes;
    int32_t target = 0;
    ui.warehouseView->addEventListener(WarehouseEvent::RESET_INDEX,
                                       [&](WarehouseEvent& event) { target = event.index; });
    ui.warehouseView->addEventListener(WarehouseEvent::KC_PACK,
                                       [&](WarehouseEvent& event) { wishes.push_back("open " + toText(event.index)); });
    // Tabs count from 0 and packages from 1, so item1 asks for package 2. Its first slot is empty
    // and shows the name of the slot instead of a weapon.
    driver.click("tab1.item1");
    EXPECT_EQ(target, 2);
    EXPECT_EQ(text("txtLastTime"), "剩余3天");
    EXPECT_EQ(text("weapon0.txtSlot"), "主武器");
    for (const auto& [tab, says] : {std::pair("tab1.item2", "该背包尚未开启"), {"tab1.item3", "背包已过期"}}) {
        driver.click(tab);
        EXPECT_EQ(text("txtClosed"), says);
        EXPECT_FALSE(driver.find("weapon0.txtSlot"));
        EXPECT_FALSE(driver.find("bomb1.btnBuy"));
    }
    shot("warehouse-closed");
    // Package 4 was clicked last in the loop, and it is the one whose opening is asked for.
    driver.click("packageView.btnExpand");
    EXPECT_THAT(wishes, ElementsAre("open 4"));
}

TEST_F(DesktopWarehouse, SellsTheBagForThrowablesFromTheirSlots) {
    house->packages.getValue("1")->grenade = gun(801, -1, 1);
    open();
    // Frame 1 is a slot that can be used, frame 2 one that still needs the bag and therefore
    // offers to sell it.
    EXPECT_EQ(loadout().bomb0->bg->frame(), 1);
    EXPECT_EQ(loadout().bomb1->bg->frame(), 2);
    EXPECT_FALSE(driver.find("bomb0.btnBuy"));
    FunctionObject bought;
    // Keeps the callback that goes out with the purchase, so that the test can play the shop's
    // part and finish the purchase itself.
    facade.watcher = [&](const Notification& n) {
        if (n.name == Names::BUY_SOMETHING) bought = FunctionObject(n.body["callback"]);
    };
    driver.click("bomb2.btnBuy");
    ASSERT_TRUE(bought);
    EXPECT_TRUE(ui.getCurPopup());
    send(Names::DISPOSE_ALL_POPUP);
    // The bag has to be in the house before the callback runs, because the callback makes the
    // screen read the house again.
    wear(6003, 40, true);
    bought.execuse();
    for (const auto& slot : {loadout().bomb0, loadout().bomb1, loadout().bomb2}) {
        EXPECT_EQ(slot->bg->frame(), 1);
        EXPECT_FALSE(slot->btnBuy->visible());
    }
    driver.click("tabMainType.item1");
    EXPECT_THAT(shown(), ElementsAre(6003)) << "the goods beside it are the new ones";
}

// --- The character -----------------------------------------------------------------------------------------------

TEST_F(DesktopWarehouse, OnlyThePlayersChoiceChangesTheCharacter) {
    PropConfig::fill(Xml::parse("<r><c id='2501' type='16' name='hawk'/><c id='2502' type='16' name='guard'/>"
                                "<c id='2503' type='16' name='ghost'/><z id='7501' type='30' name='pack'/></r>"));
    // Three characters are granted but the selector gets two entries: 2503 has run out and isn't
    // worn. 2501 has run out too, but as the worn one it still labels the button.
    wear(2501, 16, true, now - 1);
    wear(2502, 16);
    wear(2503, 16, false, now - 1);
    const auto pack = wear(7501, 30, true, now - 1);
    open();
    driver.click("tab0.item1");
    EXPECT_EQ(text("btnRole.txtLabel"), "hawk");
    ASSERT_EQ(loadout().btnRole->userData().items().size(), 2) << "what has run out can't be chosen";
    Lines wishes;
    listen({WarehouseEvent::EQUIP_ROLE_CLICK, WarehouseEvent::UNEQUIP_CLICK}, wishes);
    // Refreshing sets the selector from code, which must not look like a choice by the player;
    // otherwise each refresh would ask to change the character.
    loadout().refresh();
    EXPECT_THAT(wishes, IsEmpty());
    driver.click("btnRole");
    driver.click("menu.item0");
    EXPECT_THAT(std::exchange(wishes, {}), ElementsAre("EQUIP_ROLE_CLICK 2502"));

    // The same item object is checked before and after the refresh below, so this relies on the
    // list reusing its items.
    const auto slot = loadout().fsList->items.at(0).as<WareHouseFashionItem>();
    EXPECT_EQ(slot->txtName->text(), "pack");
    EXPECT_TRUE(slot->iconTimeout->visible());
    slot->img->dispatchEvent("click");
    EXPECT_THAT(std::exchange(wishes, {}), ElementsAre("UNEQUIP 7501"));
    // With the pack taken off, the slot falls back to the name of the body part, and a click has
    // nothing left to take off.
    pack.as<EquipmentVO>()->equipState = 0;
    loadout().refresh();
    EXPECT_EQ(slot->txtName->text(), "背部");
    slot->img->dispatchEvent("click");
    EXPECT_THAT(wishes, IsEmpty());
}

// --- The screen --------------------------------------------------------------------------------------------------

TEST_F(DesktopWarehouse, ClosingItClearsTheNewMarks) {
    gun(305)->isNew = true;
    open();
    // Holding a reference keeps the first view alive, so the comparison after the second open() is
    // with a real object and not with a reused address.
    const Ref<WarehouseView3> screen = ui.warehouseView;
    open();
    EXPECT_EQ(ui.warehouseView, screen);
    EXPECT_EQ(SceneStateConstants::fuState(), SceneStateConstants::WAREHOUSE_STATE);
    send(Names::DISPOSE_WAREHOUSE_VIEW);
    EXPECT_FALSE(ui.warehouseView);
    EXPECT_FALSE(facade.hasMediator(WarehouseMediator::NAME));
    EXPECT_FALSE(house->hasNewItem());
    EXPECT_TRUE(told("SHOW_NEW_ITEMS"));
    // Closing a screen that is already closed must do nothing. The earlier told() used up the
    // first notification, so a second one would show here.
    send(Names::DISPOSE_WAREHOUSE_VIEW);
    EXPECT_FALSE(told("SHOW_NEW_ITEMS"));
}

} // namespace
} // namespace qm
