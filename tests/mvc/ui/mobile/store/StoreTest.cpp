/*
 * Checks the mobile store from its list to the finished purchase. The store opens in two steps, a
 * notification and then the server's LmtPrpsIf, so open() plays both parts. The tabs filter the
 * goods in PropConfig, choose() takes one of them to the purchase panel, and confirming there
 * either sends a request or tells which currency is short. The tests play the server by passing
 * replies to say(), and the purse, the house and the popups are checked after that.
 */
#include "zgamenet/logicServerData/Store.h"
#include "constants/SceneStateConstants.h"
#include "mvc/ui/mobileStore/AttributePanelView.h"
#include "mvc/ui/mobileStore/MobileBuyPanelView.h"
#include "mvc/ui/mobileStore/StoreListItemView.h"
#include "mvc/ui/mobileStore/StoreListView.h"
#include "mvc/ui/mobileStore/StoreShowView.h"
#include "mvc/ui/store/StoreMediator.h"
#include "platform/display/input/Input.h"
#include "Trade.h"
#include "uikit/component/ScrollList.h"
#include "uikit/component/SliderV.h"
#include "uikit/component/TextButton.h"
#include "uikit/component/TextTab.h"
#include "zgamenet/logicServerData/Root.h"

using testing::ElementsAre;

namespace qm {
namespace {

struct Store : Trade {
    void open() {
        send(Names::MOBILE_SHOW_STORE_VIEW);
        clock.advance(1);
        // The view isn't created until this reply arrives, so without it ui.mobileStoreView would
        // be null for list().
        say(make<LmtPrpsIf>());
        told();
    }
    mobile::StoreListView& list() { return *ui.mobileStoreView->storeListView; }
    std::vector<int32_t> shown() { return ids(*list().storeListContainer); }
    /// Into the purchase panel of that.
    void choose(int32_t id, int tab) {
        list().mainTab->setIndex(tab);
        // The goods are set after the tab, so that they are what the panel holds when its button
        // is clicked.
        ui.mobileStoreView->setShowGoods(goods(id));
        driver.click("storeShowView.buyButton");
    }
};

// --- The list ----------------------------------------------------------------------------------------------------

TEST_F(Store, ListsByTabTypeAndCurrency) {
    // The goods cover each filter. yxj sorts in ascending order: 321 with 1, 3501 with 2, then 11
    // and 10 with 3, and 12 with 9. eventtype puts goods on the first tab under the types of the
    // same number, so "2 3" brings 10 there under type 2. Despite their eventtype 1, 13 with csfs
    // -3 and the king's weapon 14 are not listed at all.
    PropConfig::fill(Xml::parse(
        "<r><w id='10' type='4' name='rifle' yxj='3' eventtype='2 3'><shuxing csfs='1'/></w>"
        "<w id='11' type='4' name='paid' yxj='3'><shuxing csfs='2'/></w>"
        "<w id='321' type='3' name='soldAsRifle' yxj='1'><shuxing csfs='1'/></w>"
        "<w id='3501' type='4' name='soldAsBoth' yxj='2'><shuxing csfs='1'/></w>"
        "<w id='12' type='19' name='bayonet' yxj='9'><shuxing csfs='1'/></w>"
        "<w id='13' type='4' name='renewedOnly' eventtype='1'><shuxing csfs='-3'/></w>"
        "<w id='14' type='4' name='king' tp='1' ldlevel='7' eventtype='1'><shuxing csfs='1'/></w>"
        "<w id='20' type='1' name='pistol'><shuxing csfs='1'/></w><w id='21' type='10' name='knife'><shuxing "
        "csfs='1'/></w>"
        "<w id='22' type='7' name='grenade'><shuxing csfs='1'/></w>"
        "<p id='9002' type='15' name='bullet' csfs='1' eventtype='4'/><p id='30' type='14' name='box' csfs='1'/>"
        "<p id='31' type='22' name='other' csfs='1'/><p id='32' type='13' name='steel' csfs='1' eventtype='1'/>"
        "<z id='41' type='24' name='paint'><shuxing csfs='1'/></z><z id='42' type='25' name='cap'><shuxing "
        "csfs='1'/></z>"
        "</r>"));
    open();
    // The numbers are tab indices. Type 0 shows all types, and money 0 leaves the currency
    // unchosen. Money 1 keeps the goods with csfs 2, such as 11, and money 2 those with csfs 1.
    const struct {
        int tab, type, money;
        std::vector<int32_t> ids;
    } cases[] = {
        {0, 0, 0, {9002, 32, 10}},
        {0, 1, 0, {32}},
        {0, 2, 0, {10}},
        {0, 4, 0, {9002}},
        {1, 0, 0, {321, 3501, 11, 10, 12}},
        {1, 0, 1, {11}},
        {1, 1, 0, {321, 3501, 11, 10}},
        {1, 1, 2, {321, 3501, 10}},
        {1, 4, 0, {321, 3501}},
        {1, 5, 0, {}},
        {2, 0, 0, {20, 21, 22}},
        {2, 1, 0, {20}},
        {2, 2, 0, {21}},
        {2, 3, 0, {22}},
        {3, 0, 0, {41, 42}},
        {3, 3, 0, {41}},
        {4, 0, 0, {30, 31}},
        {4, 1, 0, {30}},
        {4, 2, 0, {}},
    };
    for (const auto& c : cases) {
        list().mainTab->setIndex(c.tab == 0 ? 1 : 0); // each begins anew
        list().mainTab->setIndex(c.tab);
        // The third tab is shared: it offers the types while the second stands at 0 and the
        // currencies while it stands at 1. The second must therefore be set before each choice.
        list().secondTab->setIndex(0);
        list().thirdTab->setIndex(c.type);
        list().secondTab->setIndex(1);
        // Clearing the selection first makes the choice a new one, whatever index the shared tab
        // stood at.
        if (c.money) list().thirdTab->setSelectedIndex(-1), list().thirdTab->setIndex(c.money);
        EXPECT_EQ(shown(), c.ids) << c.tab << " " << c.type << " " << c.money;
        const Ref<mobile::StoreShowView> panel = ui.mobileStoreView->storeShowView;
        // An empty list leaves nothing to buy, so the button goes too.
        EXPECT_EQ(panel->buyButton->visible(), !c.ids.empty());
    }
}

TEST_F(Store, ALockedStorehouseBuysNothing) {
    open();
    // STATUS_OPEN means that the lock is in force, not that the house is open: buying now leads to
    // the lock's view instead of the purchase panel.
    house->warehouseLock->s = InvL::STATUS_OPEN;
    choose(305, 0);
    EXPECT_THAT(said(), testing::Contains(testing::StartsWith("SHOW_WAREHOUSELOCK_VIEW")));
    EXPECT_FALSE(driver.find("buyPanel"));
}

TEST_F(Store, TheDropDownClosesWithTheNextTouch) {
    open();
    list().mainTab->setIndex(2);
    driver.click("secondTab.item0");
    EXPECT_TRUE(list().thirdTab->visible());
    driver.click("storeShowView");
    EXPECT_FALSE(list().thirdTab->visible());
    // Touching elsewhere closes the choice without making one, so the list is still unfiltered.
    EXPECT_EQ(shown().size(), 5U);
    driver.click("secondTab.item0");
    driver.click("thirdTab.item2");
    EXPECT_FALSE(list().thirdTab->visible());
    EXPECT_THAT(shown(), ElementsAre(901));
}

TEST_F(Store, FollowsTheFinger) {
    open();
    list().mainTab->setIndex(2);
    ScrollListV& rows = *list().storeListContainer;
    const Point at = rows.toStage({500, 500});
    stage->input().move(at);
    stage->input().press();
    // A hundred steps of one stage unit upwards. The list counts in its own scaled units, hence
    // the division by scaling below.
    for (int i = 1; i <= 100; ++i) stage->input().move({at.x, at.y - i});
    EXPECT_NEAR(rows.offset(), 100 / QMGameEngine::s().scaling, 1);
    EXPECT_NEAR(rows.slider->value(), rows.position(), 1e-6);
    stage->input().release();
    // Moving back down would undo the scrolling if the list still followed, so a position above 0
    // shows that the release ended the drag.
    stage->input().move(at);
    EXPECT_GT(rows.position(), 0) << "let go";

    // Presses the buy button of the first row, moves up by way in four equal steps and lets go.
    // With 30 the list scrolls and the click is dropped; 4 is little enough to count as a click
    // still.
    const auto dragBuy = [&](double way) {
        const auto row = rows.newObjects.front()->children().at(1).as<StoreListItemView>();
        const Point button = row->buyButton->toStage({20, 40});
        stage->input().move(button);
        stage->input().press();
        for (int i = 1; i <= 4; ++i) stage->input().move({button.x, button.y - way * i / 4});
        stage->input().release();
    };
    dragBuy(30);
    EXPECT_FALSE(ui.getCurPopup()) << "a press that scrolls is no click";
    dragBuy(4);
    EXPECT_TRUE(ui.getCurPopup());
}

TEST_F(Store, ShowsTheMoneyThatTheServerSends) {
    open();
    auto money = make<Mn>();
    money->m = 4711;
    say(money);
    EXPECT_EQ(text("storeListView.vdMoney"), "rmb:4711");
}

TEST_F(Store, OpensOnlyWhereThePlayerStillIs) {
    send(Names::MOBILE_SHOW_STORE_VIEW);
    // The player moves on before the reply has come, so the late reply must not bring the store up
    // over the storage.
    send(Names::MOBILE_SHOW_STORAGE_VIEW);
    say(make<LmtPrpsIf>());
    EXPECT_FALSE(ui.mobileStoreView);
    EXPECT_TRUE(ui.mobileStorageView);
    open();
    const Ref<MobileStoreView> view = ui.mobileStoreView;
    // Opening the store while it is open keeps the same view rather than building a second.
    open();
    EXPECT_EQ(ui.mobileStoreView, view);
    EXPECT_FALSE(ui.mobileStorageView);
    send(Names::MOBILE_SHOW_HOME_VIEW);
    EXPECT_FALSE(ui.mobileStoreView);
    EXPECT_FALSE(facade.hasMediator(StoreMediator::NAME));
}

// --- Buying ------------------------------------------------------------------------------------------------------

TEST_F(Store, SellsForTheChosenTime) {
    open();
    choose(305, 1);
    // The first duration is chosen at the start and costs 20. The second costs 60 and is sent as
    // index 1.
    EXPECT_EQ(text("commodityPrice"), "价格:20youxibi");
    driver.click("timeTab2.item1");
    EXPECT_EQ(text("commodityPrice"), "价格:60youxibi");
    driver.click("btnOk");
    EXPECT_EQ(requested<BuyWeapon>().idx, 1);
    EXPECT_TRUE(ui.getCurPopup()) << "until it is bought";
    Ref<BuyWeaponRe> reply = make<BuyWeaponRe>();
    reply->sts = 99;
    say(reply);
    EXPECT_FALSE(ui.getCurPopup());
    // 940 is what the price of 60 leaves of 1000.
    EXPECT_EQ(text("storeListView.gMoney"), "youxibi:940");
}

TEST_F(Store, TellsWhatThePlayerIsShortOf) {
    // Three goods at 5 each, one per currency: csfs 1 is youxibi, 2 is rmb and 3 is jifen.
    PropConfig::fill(
        Xml::parse("<r><p id='1' type='15' csfs='1' youxibi='5' ds='1'/><p id='2' type='15' csfs='2' rmb='5' ds='1'/>"
                   "<p id='3' type='15' csfs='3' jifen='5' ds='1'/></r>"));
    open();
    const std::pair<int32_t, std::string> cases[] = {
        {1, "SHOW_TIP_VIEW youxibi_buy_tip"}, {2, "GOTO_CHARGE"}, {3, "SHOW_TIP_VIEW jifen_buy_tip"}};
    // 4 is one short and 5 is just enough. NaN has to count as short as well, though a plain
    // "balance < price" is false for it.
    for (double balance : {4., double(NAN), 5.})
        for (const auto& [id, line] : cases) {
            player().gold = player().realMoney = player().integral = balance;
            choose(id, 4);
            told();
            asked();
            driver.click("btnOk");
            const bool pays = balance == 5;
            EXPECT_EQ(told(line), !pays) << id;
            EXPECT_EQ(asked().size(), pays ? 1U : 0U) << id;
            // Each round must end without a popup, or the next would click into an old one. Being
            // short of rmb leaves a further question, which has to be cancelled.
            send(Names::DISPOSE_BUY_PANEL);
            send(Names::DISPOSE_LOAD_VIEW);
            if (id == 2 && !pays) driver.click("btnCancel");
            EXPECT_FALSE(ui.getCurPopup());
        }
}

TEST_F(Store, OffersToWearANewCharacter) {
    open();
    goods(2502)->setDuration({"-1"});
    choose(2502, 3);
    driver.click("btnOk");
    Ref<BuyEpR> reply = make<BuyEpR>();
    reply->sts = 99;
    // The slot in the reply becomes the key under which the house holds the character, "6" at the
    // end.
    reply->slot = 6;
    reply->st = now;
    clock.advance(1);
    say(reply);
    asked();
    // The first btnOk confirmed the purchase; this one answers the offer to wear the character
    // that follows the reply.
    driver.click("btnOk");
    EXPECT_THAT(asked(), ElementsAre("Equip"));
    Ref<StEpR> worn = make<StEpR>();
    worn->sts = 99;
    say(worn);
    EXPECT_FALSE(ui.getCurPopup());
    EXPECT_EQ(house->equipments.getValue("6").as<CharacterVO>()->equipState, 1);
}

TEST_F(Store, GoesWithItsPanel) {
    open();
    choose(305, 1);
    // The purchase panel is a popup of its own, so disposing of the store has to close it too.
    send(Names::MOBILE_DISPOSE_STORE_VIEW);
    EXPECT_FALSE(ui.getCurPopup());
}

TEST_F(Store, ChartsTheRatingsOfAWeapon) {
    Ref<WeaponVO> knife = goods(901).as<WeaponVO>();
    // Four ratings stay within the chart's range, while distance_s at 150 goes past it.
    knife->killability_s = knife->flexible_s = knife->fRate_s = knife->scope_s = 50;
    knife->distance_s = 150;
    auto panel = make<MobileBuyPanelView>(knife, true);
    // Values are numbered from 0, so the five ratings fill 0 to 4 and name 5 stays empty. The text
    // gives the raw 150.
    EXPECT_EQ(panel->attriPanel->attriValue4->text(), "150");
    EXPECT_EQ(panel->attriPanel->attriName5->text(), "");
    // 0.87 × 189 is about 164.4, with 2 allowed either way.
    EXPECT_NEAR(panel->attriPanel->ownBounds().bottom(), 0.87 * 189, 2) << "beyond the chart's edge";
}

} // namespace
} // namespace qm
