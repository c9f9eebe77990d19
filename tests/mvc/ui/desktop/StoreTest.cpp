/*
 * Drives the desktop store from its lists and tiles over the turning figure to the buying panels,
 * with the test answering in the server's place. The fixture's open() shows the store and plays
 * the reply about limited offers, and bought() later answers a purchase; whatever reads the list
 * or the figure needs an open store first. Single goods are sold through BUY_SOMETHING without
 * one. Requests and messages gather until they are read, so a test takes the old ones before it
 * acts and then checks what is new.
 */
#include "zgamenet/logicServerData/Store.h"
#include "battle/render/assets/Model3DViewUtil.h"
#include "config/LanManager.h"
#include "config/LimitPropsConfig.h"
#include "constants/CommodityTypeConstants.h"
#include "mvc/events/StoreEvent.h"
#include "mvc/ui/common/components/DropList2.h"
#include "mvc/ui/common/components/ModelView.h"
#include "mvc/ui/store/buying/BuyPanel2.h"
#include "mvc/ui/store/buying/BuyWeaponView.h"
#include "mvc/ui/store/buying/WeaponEquipView.h"
#include "mvc/ui/store/Role3DView.h"
#include "mvc/ui/store/StoreItem3.h"
#include "mvc/ui/store/StoreListView.h"
#include "mvc/ui/store/StoreMediator.h"
#include "mvc/ui/store/StoreShowView.h"
#include "mvc/ui/store/StoreView3.h"
#include "platform/display/input/Input.h"
#include "tests/mvc/ui/mobile/store/Trade.h"
#include "tests/mvc/ui/Screens.h"
#include "uikit/component/ScrollList.h"
#include "uikit/component/TextButton.h"
#include "uikit/component/TextTab.h"
#include "uikit/data/FunctionObject.h"

using testing::Contains;
using testing::ElementsAre;
using testing::IsEmpty;

namespace qm {
namespace {

struct DesktopStore : Trade {
    DesktopStore() : Trade("desktop") {
        loadTexts();
        player().rid = 2501;
    }

    // The tabs go along with the show request, as a record with mainTab and subTab. The clock
    // moves one step before the reply is played, and the messages of opening are dropped at the
    // end.
    void open(const Value& tabs = {}) {
        send(Names::SHOW_STORE_VIEW, tabs);
        clock.advance(1);
        say(make<LmtPrpsIf>());
        told();
    }
    StoreListView& list() { return *ui.storeView->shop; }
    // Reads the ids from the data of the list, in its order, and not from the tiles drawn.
    std::vector<int32_t> shown() {
        std::vector<int32_t> ids;
        for (const Value& item : list().list->userData().items().items()) ids.push_back(item.as<CommodityVO>()->id);
        return ids;
    }
    // Finds the first direct child of the type and gives null if there is none. Deeper children
    // are not searched, and figure() and worn() use the result unchecked.
    template <class T>
    static Ref<T> part(const Sprite& view) {
        for (const auto& child : view.children())
            if (const auto found = child.as<T>()) return found;
        return {};
    }
    Role3DView& figure() { return *part<Role3DView>(*ui.storeView->show); }
    std::vector<int32_t> worn() { return part<ModelView>(figure())->model->adornments().items(); }
    /// A tile by itself.
    Ref<StoreItem3> tile(int32_t id, bool original) {
        // The flag is shared by the tiles and has to be set before the tile is made. It stays as
        // it was set last, also for tiles made afterwards.
        StoreItem3::s().original = original;
        auto made = make<StoreItem3>();
        made->setUserData(goods(id));
        return made;
    }
    // Answers a purchase with status 99, after which the tests expect the gold to be taken and the
    // panel to go.
    void bought(int32_t slot = 3) {
        const auto reply = make<BuyWeaponRe>();
        reply->sts = 99;
        reply->slot = slot;
        reply->st = now;
        clock.advance(1);
        say(reply);
    }
};

// --- The list ----------------------------------------------------------------------------------------------------

TEST_F(DesktopStore, ListsByTabKindAndCurrency) {
    // In the weapon lists the goods come by rising yxj: 321 has 1, 11 and 10 have 3, then 20, 21
    // and 22 have 5, 6 and 7. Goods 13, with a csfs of -3, and 14, with a tp of 1, carry an
    // eventtype and yet are expected in no list at all.
    PropConfig::fill(Xml::parse(
        "<r><w id='10' type='4' name='rifle' yxj='3' eventtype='2 3'><shuxing csfs='1'/></w>"
        "<w id='11' type='5' name='paid' yxj='3'><shuxing csfs='2'/></w>"
        "<w id='321' type='3' name='soldAsRifle' yxj='1'><shuxing csfs='1'/></w>"
        "<w id='13' type='4' name='renewedOnly' eventtype='1'><shuxing csfs='-3'/></w>"
        "<w id='14' type='4' name='king' tp='1' ldlevel='7' eventtype='1'><shuxing csfs='1'/></w>"
        "<w id='20' type='1' name='pistol' yxj='5'><shuxing csfs='1'/></w>"
        "<w id='21' type='10' name='knife' yxj='6'><shuxing csfs='1'/></w>"
        "<w id='22' type='7' name='grenade' yxj='7'><shuxing csfs='1'/></w>"
        "<p id='9002' type='15' name='bullet' csfs='1' eventtype='4'/><p id='30' type='14' name='box' csfs='1'/>"
        "<p id='32' type='13' name='steel' csfs='1' eventtype='1'/>"
        "<z id='40' type='40' name='bag' yxj='1'><shuxing csfs='2'/></z>"
        "<z id='41' type='24' name='paint' yxj='2'><shuxing csfs='1'/></z>"
        "<z id='42' type='25' name='cap' yxj='3'><shuxing csfs='1'/></z>"
        "<z id='43' type='30' name='pack' yxj='4'><shuxing csfs='1'/></z></r>"));
    open();
    EXPECT_THAT(shown(), ElementsAre(9002, 32, 10));
    // Each case names the main tab, the sub-tab, the index in the list of kinds and the index in
    // the list of currencies. Money 1 keeps 11, whose csfs is 2; kind 2 under tab 1 leaves 11
    // alone, and money 2 then drops it too, so the list is empty and the tip must show.
    const struct {
        int tab, sub, kind, money;
        std::vector<int32_t> ids;
    } cases[] = {
        {0, 2, 0, 0, {10}},
        {0, 4, 0, 0, {9002}},
        {1, 0, 0, 0, {321, 11, 10, 20, 21, 22}},
        {1, 1, 0, 0, {321, 11, 10}},
        {1, 1, 1, 0, {321, 10}},
        {1, 1, 2, 0, {11}},
        {1, 1, 2, 2, {}},
        {1, 0, 0, 1, {11}},
        {1, 2, 0, 0, {20}},
        {1, 3, 0, 0, {21}},
        {1, 4, 0, 0, {22}},
        {2, 2, 0, 0, {40}},
        {2, 3, 0, 0, {41}},
        {2, 4, 0, 0, {42, 43}},
        {2, 4, 1, 0, {43}},
        {3, 0, 0, 0, {30}},
        {3, 2, 0, 0, {}},
    };
    // The cases share one open store, so each one sets all four choices again. The kinds are
    // picked in btnWeapon on tab 1 and in btnFashion on the others.
    for (const auto& c : cases) {
        list().showTab(c.tab, c.sub);
        (c.tab == 1 ? list().btnWeapon : list().btnFashion)->setIndex(c.kind);
        list().dropType->setIndex(c.money);
        EXPECT_EQ(shown(), c.ids) << c.tab << " " << c.sub << " " << c.kind << " " << c.money;
        EXPECT_EQ(list().txtTip->visible(), c.ids.empty());
        EXPECT_EQ(StoreItem3::s().original, c.tab != 0);
    }
    list().showTab(1);
    driver.press("btnWeapon"); // pressing a list of kinds selects its sub-tab
    driver.release("btnWeapon");
    EXPECT_EQ(list().tabSubType->index(), 1);
}

TEST_F(DesktopStore, OpensOnATabUnlessThePlayerLeavesBefore) {
    // The player leaves before the reply is there. The late reply must not bring the store back.
    send(Names::SHOW_STORE_VIEW);
    send(Names::DISPOSE_STORE_VIEW);
    clock.advance(1);
    say(make<LmtPrpsIf>());
    EXPECT_FALSE(ui.storeView);

    open(Value::record({{"mainTab", 2}, {"subTab", 4}}));
    EXPECT_EQ(list().tabMainType->index(), 2);
    EXPECT_EQ(list().tabSubType->index(), 4);
    EXPECT_TRUE(list().btnFashion->visible());
    EXPECT_FALSE(list().btnWeapon->visible());
    send(Names::DISPOSE_STORE_VIEW);
    EXPECT_FALSE(ui.storeView);
    EXPECT_FALSE(facade.hasMediator(StoreMediator::NAME));
}

// --- Tiles -------------------------------------------------------------------------------------------------------

TEST_F(DesktopStore, TilesShowTheOfferOrTheRegularPrice) {
    const Ref<CommodityVO> box = goods(2201);
    // The sold-out tag and the count of 0 belong to the offer. The tile at the regular price is
    // made from the same goods and must ignore both.
    box->setTag(CommodityVO::TAG_LIMIT_NUM_0);
    box->limitNum = 0;
    const Ref<StoreItem3> offered = tile(2201, false);
    EXPECT_EQ(offered->btnBuy->label(), "已售罄");
    EXPECT_TRUE(offered->btnBuy->disable());
    EXPECT_EQ(offered->iconTag->content.as<Clip>()->frame(), 7);
    const Ref<StoreItem3> regular = tile(2201, true);
    EXPECT_EQ(regular->btnBuy->label(), "购买");
    EXPECT_FALSE(regular->btnBuy->disable());
    EXPECT_EQ(regular->iconTag->content.as<Clip>()->frame(), 1);
    EXPECT_EQ(regular->price->txtDiscount->text(), "4金币") << "counted goods have no duration";
    goods(305)->setDuration({"-1"});
    EXPECT_EQ(tile(305, true)->iconEver->content.as<Clip>()->frame(), 3);
}

TEST_F(DesktopStore, GoodsAboveThePlayersRankAreNotAskedFor) {
    open(Value::record({{"mainTab", 1}, {"subTab", 1}}));
    goods(305)->levelLimit = 5;
    player().level = 4;
    const Ref<StoreItem3> first = tile(305, true);
    // The tile is put into the shop by hand, so that its click is handled there like that of a
    // tile from the list.
    ui.storeView->shop->add(first);
    first->btnBuy->clickHandler.execuse();
    EXPECT_TRUE(told("SHOW_ALERT_VIEW 军衔不足，无法购买"));
    EXPECT_FALSE(ui.getCurPopup());
    // A level equal to the limit is enough: 4 is refused and 5 opens the panel.
    player().level = 5;
    first->btnBuy->clickHandler.execuse();
    EXPECT_TRUE(ui.getCurPopup().as<BuyWeaponView>());
}

// --- The figure --------------------------------------------------------------------------------------------------

TEST_F(DesktopStore, TriesOnOneAdornmentOfAKind) {
    open();
    // Sends the event that asks for goods to be shown, without needing a tile for them. The goods
    // are looked up at each call, after the configuration below has been filled.
    const auto tryOn = [this](int32_t id) {
        list().dispatchEvent(make<StoreEvent>(StoreEvent::SHOW, true, false, goods(id)));
    };
    PropConfig::fill(Xml::parse("<r><z id='7001' type='25' name='cap'/><z id='7002' type='25' name='hat'/>"
                                "<z id='7501' type='30' name='pack'/></r>"));
    tryOn(7001);
    tryOn(7501);
    EXPECT_THAT(worn(), ElementsAre(7001, 7501));
    // The cap and the hat are both of type 25, so the hat takes the cap's place and is added last.
    // The pack, of type 30, stays on.
    tryOn(7002);
    EXPECT_THAT(worn(), ElementsAre(7501, 7002));
}

TEST_F(DesktopStore, TurnsByDraggingAndByItsButtons) {
    stage->resize(1280, 720);
    send(Names::SHOW_CONTAINER_VIEW);
    open();
    const double front = figure().rotZ();
    // A point inside the view, turned into stage coordinates, because the input works on the
    // stage.
    const Point at = ui.storeView->show->toStage({200, 400});
    stage->input().move(at);
    stage->input().press();
    // The pointer ends 100 pixels left of where it was pressed, which turns the figure by 1, so a
    // pixel counts 0.01. The small step downwards must add nothing.
    stage->input().move({at.x - 60, at.y + 5});
    stage->input().move({at.x - 100, at.y});
    EXPECT_NEAR(figure().rotZ(), front + 1, 0.02);
    stage->input().release();
    stage->input().move(at);
    EXPECT_NEAR(figure().rotZ(), front + 1, 0.02) << "let go";

    // A button starts the turning, the other one reverses it and takes over the selection, and a
    // second click on the same one stops it.
    driver.click("btnLeft");
    EXPECT_TRUE(figure().rotate && figure().clockwise);
    driver.click("btnRight");
    EXPECT_TRUE(figure().rotate && !figure().clockwise);
    EXPECT_FALSE(ui.storeView->show->btnLeft->selected());
    driver.click("btnRight");
    EXPECT_FALSE(figure().rotate);
}

// --- Buying ------------------------------------------------------------------------------------------------------

TEST_F(DesktopStore, SellsAWeaponOfItsListAtTheRegularPrice) {
    open(Value::record({{"mainTab", 1}}));
    EXPECT_THAT(shown(), ElementsAre(1, 305, 801, 811, 821, 901));
    // The tile stands for goods 305, which 801 follows in the list. That is why the next weapon in
    // the panel is the grenade and the request names 801.
    const Ref<StoreItem3> first = tile(305, true);
    list().add(first);
    first->btnBuy->clickHandler.execuse();
    const auto panel = ui.getCurPopup().as<BuyWeaponView>();
    EXPECT_TRUE(panel->btnNext->visible()) << "the list goes with it";
    panel->btnNext->clickHandler.execuse();
    EXPECT_EQ(panel->txtName->text(), "grenade");
    panel->btnBuy->clickHandler.execuse();
    EXPECT_EQ(requested<BuyWeapon>().id, 801);
    EXPECT_EQ(requested<BuyWeapon>().type, 0);
    bought();
    EXPECT_FALSE(ui.getCurPopup()) << "the store asks for no package";
    // The player starts with 1000 gold, as the purchase of 60 that leaves 940 in the next test
    // shows, so the grenade costs 5.
    EXPECT_EQ(list().txtGCoin->text(), "995");
}

TEST_F(DesktopStore, SellsSingleGoodsAndAsksForThePackage) {
    int calls = 0;
    const FunctionObject callback([&calls] { ++calls; });
    send(Names::BUY_SOMETHING, Value::record({{"id", 305}, {"callback", callback}}));
    EXPECT_TRUE(told("STORE_RENDER_STOP"));
    EXPECT_EQ(text("txtCost"), "20金币");
    const auto panel = ui.getCurPopup().as<BuyWeaponView>();
    // The request carries the index of the choice and not an amount: entry 1 costs 60 and is sent
    // as idx 1.
    panel->dropNum->setIndex(1);
    EXPECT_EQ(text("txtCost"), "60金币");
    driver.click("btnBuy");
    EXPECT_EQ(requested<BuyWeapon>().idx, 1);
    EXPECT_EQ(requested<BuyWeapon>().type, 1);
    // The callback waits for the reply. It must run once when the purchase is confirmed, not when
    // it is asked for.
    EXPECT_EQ(calls, 0);
    bought();
    EXPECT_TRUE(told("STORE_RENDER_START"));
    EXPECT_EQ(calls, 1);
    EXPECT_EQ(player().gold, 940);

    ASSERT_TRUE(ui.getCurPopup().as<WeaponEquipView>());
    shot("buying-package");
    const auto& packages = ui.weaponEquipView->packageRadio->btnArr();
    EXPECT_FALSE(packages[1]->disable());
    EXPECT_TRUE(packages[2]->disable()) << "closed";
    driver.click("packageRadio.item1");
    // Takes the old messages and requests, so that WeaponToPack is the one request found after the
    // click.
    told();
    asked();
    driver.click("btnOk");
    EXPECT_THAT(asked(), ElementsAre("WeaponToPack"));
    EXPECT_TRUE(ui.weaponEquipView) << "until it is there";
    driver.absent("loadView");
    send(Names::DISPOSE_ALL_POPUP);
    EXPECT_FALSE(ui.getCurPopup());
}

TEST_F(DesktopStore, TellsWhoIsShortOfMoney) {
    // One coin less than the 20 that the goods cost. The lack is noticed before anything is asked
    // of the server.
    player().gold = 19;
    send(Names::BUY_SOMETHING, Value::record({{"id", 305}}));
    asked();
    driver.click("btnBuy");
    EXPECT_TRUE(told("SHOW_TIP_VIEW 金币不足，无法完成操作"));
    EXPECT_THAT(asked(), IsEmpty());
    EXPECT_FALSE(ui.getCurPopup());
    send(Names::BUY_SOMETHING, Value::record({{"id", 2302}}));
    EXPECT_TRUE(ui.getCurPopup().as<BuyPanel2>());
    // Short of points, unlike short of gold, leads to a question whether to recharge.
    player().realMoney = 27;
    driver.click("btnOk");
    EXPECT_EQ(text("txtInfo"), "点券不足，是否前往充值？");
}

TEST_F(DesktopStore, CountedGoodsAreSoldByTheirNumber) {
    send(Names::BUY_SOMETHING, Value::record({{"id", 2201}}));
    const auto panel = ui.getCurPopup().as<BuyPanel2>();
    EXPECT_EQ(panel->txtNumT->text(), "购买数量");
    // Entry 0 costs 4 coins, as the tile shows, and entry 1 costs 9. Goods of this sort go out as
    // BuyDaoju and not as BuyWeapon.
    panel->dropNum->setIndex(1);
    EXPECT_EQ(panel->txtCost->text(), "9金币");
    driver.click("btnOk");
    EXPECT_EQ(requested<BuyDaoju>().idx, 1);
}

TEST_F(DesktopStore, LeafsThroughTheWeaponsOfAList) {
    const auto rifle = goods(305).as<WeaponVO>();
    // The rifle is last in the list, so the next step wraps round to the knife. The step after
    // that passes over 2201 and comes back to the rifle.
    const auto panel = make<BuyWeaponView>(rifle, true, List<Ref<CommodityVO>>{goods(901), goods(2201), rifle});
    EXPECT_EQ(panel->txtLoad->text(), "0/0");
    panel->btnNext->clickHandler.execuse();
    EXPECT_EQ(panel->txtName->text(), "knife");
    EXPECT_EQ(panel->txtLoad->text(), "");
    panel->btnNext->clickHandler.execuse();
    EXPECT_EQ(panel->txtName->text(), rifle->displayName()) << "what is no weapon is passed over";
    // With no weapon in the list, the search has to end and leave the rifle where it is.
    const auto other = make<BuyWeaponView>(rifle, true, List<Ref<CommodityVO>>{goods(2201)});
    other->btnPrev->clickHandler.execuse();
    EXPECT_EQ(other->txtName->text(), rifle->displayName());
    const auto bomb = make<WeaponVO>();
    bomb->type = CommodityTypeConstants::BOMB;
    const auto third = make<BuyWeaponView>(bomb, true);
    EXPECT_NE(third->txtFireRate->text(), "") << "it is rated as a gun";
    // These panels were made directly and not opened as popups, so the test has to destroy them
    // itself.
    for (const auto& view : {panel, other, third}) view->destroy();
}

TEST_F(DesktopStore, TheEndOfAnOfferChangesTheOpenPanel) {
    const auto rifle = goods(305).as<WeaponVO>();
    const auto offer = make<CommodityLimitVO>();
    // The offer has 300 seconds left. After 299 its price still holds, and 3 seconds later, at
    // 302, it has ended.
    offer->starttime = "2023-11-14 22:00:00"; // local time; it is 22:13:20
    offer->endtime = "2023-11-14 22:18:20";
    offer->csfs = 2;
    offer->rmb = "3,4,5";
    offer->cxsj = "1440,4320,-1";
    rifle->setLimitInfo(offer);
    send(Names::BUY_SOMETHING, Value::record({{"id", 305}}));
    const auto panel = ui.getCurPopup().as<BuyWeaponView>();
    // The three prices and the three durations belong together by position, so entry 2 costs 5 and
    // has the duration -1. After the end the panel is back at the first regular price, 20 coins.
    panel->dropNum->setIndex(2);
    EXPECT_EQ(panel->txtCost->text(), "5点券");
    clock.advance(299'000);
    EXPECT_EQ(panel->txtCost->text(), "5点券");
    clock.advance(3000);
    EXPECT_EQ(panel->txtCost->text(), "20金币");
    panel->dropNum->setIndex(1);
    EXPECT_EQ(panel->dropNum->text(), "永久") << "as the new list has it";
    driver.click("btnClose");
    EXPECT_FALSE(ui.getCurPopup());
}

} // namespace
} // namespace qm
