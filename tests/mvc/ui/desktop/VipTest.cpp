// The membership. The test plays the server.
#include "zgamenet/logicServerData/Vip.h"
#include "config/PropConfig.h"
#include "config/vip/VipAdvanceConfig.h"
#include "config/vip/VipLevelConfig.h"
#include "mvc/models/warehouse/WarehouseProxy.h"
#include "mvc/ui/vip/VipBuyView.h"
#include "mvc/ui/vip/VipGiftPanel.h"
#include "mvc/ui/vip/VipMediator.h"
#include "mvc/ui/vip/VipPrivileges.h"
#include "mvc/ui/vip/VipUpgradeView.h"
#include "mvc/ui/vip/VipView.h"
#include "platform/data/Xml.h"
#include "platform/services/Calendar.h"
#include "tests/mvc/ui/Screens.h"
#include "tests/mvc/ui/StagedLobby.h"
#include "uikit/component/BaseList.h"
#include "uikit/component/PicContainer.h"
#include "uikit/component/TextButton.h"
#include "uikit/component/TextTab.h"
#include "zgamenet/logicServerData/Warehouse.h"

using testing::ElementsAre;
using testing::IsEmpty;

namespace qm {
namespace {

// The fixture gives the player 1000 points to spend and small tables with simple prices, so that
// the sums in the tests can be done in the head.
struct Membership : DesktopLobby {
    static constexpr double DAY = 86'400'000;

    Membership() {
        loadTexts();
        // The bag is the gift of each tier, through lb. Its pool names two goods, 30 and 99, and
        // just 30 is defined here.
        PropConfig::fill(Xml::parse("<r><p id='20' type='14' name='bag' csfs='1' pool='30:5 99:1'/>"
                                    "<p id='30' type='15' name='horn' csfs='1'/></r>"));
        for (int32_t level = 1; level <= 4; ++level) {
            auto tier = make<VipAdvanceVO>();
            // A month of a tier costs 30 times its number. The 0.07 a tier shows up as 7% and 14%
            // in the comparison, and the room begins with the second tier.
            tier->level = level, tier->cost = 30 * level, tier->ladderscore = level, tier->expandgb = 0.07 * level;
            tier->room = level > 1, tier->paint = level - 1, tier->lb = 20;
            VipAdvanceConfig::h().push(toText(level), tier);
        }
        for (int32_t level = 1; level <= 5; ++level) {
            auto row = make<VipLevelVO>();
            // Each level spans 100 points, so the 150 that open() gives by default lie in the
            // second level, with a luCost of 20.
            row->level = level, row->floor = 100 * (level - 1), row->ceil = 100 * level, row->luCost = 10 * level;
            VipLevelConfig::h().push(toText(level), row);
        }
        player.realMoney = 1000;
        player.vipIsRcv = 1;
        model<WarehouseProxy>()->warehouseLock = make<InvL>();
        model<WarehouseProxy>()->warehouseLock->s = 2; // taken off
        at(2024, 5, 8);                                // a Wednesday
    }
    // The server's time and the local runtime that goes with it are set together, so that time
    // counts on from noon of that day.
    void at(int year, int month, int day) {
        QMGameEngine::s().serverTime = Calendar::fromLocal(year, month, day, 12);
        QMGameEngine::s().lastReqTimeLocalTime = toInt32(double(Clock::runtimeMs()));
    }
    /// With a membership that lasts so many days more.
    void open(int32_t tier, double days, int32_t points = 150) {
        send(Names::SHOW_VIP_VIEW);
        clock.advance(1);
        EXPECT_FALSE(ui.vipView) << "not before the server has answered";
        auto reply = make<VI>();
        reply->vipquality = tier;
        reply->vippoint = points;
        reply->vipExpire = QMGameEngine::getServerTime() + days * DAY;
        say(reply);
        driver.pause(40);
        asked(), told();
    }
    // Names a price in whichever reply the caller picks. A price of -1 says that the tier cannot
    // be had.
    template <class Reply>
    void quote(int32_t cost) {
        auto reply = make<Reply>();
        reply->cost = cost;
        say(reply);
    }
    static std::string lan(const std::string& key) { return qm::text(key); }
    bool toldText(const std::string& text) { return told("SHOW_TIP_VIEW " + text); }

    // Bound before the body of the constructor runs, which already uses it. It stays with the
    // player of that moment.
    PlayerVO& player = *QMGameEngine::s().chaPlayer;
};

TEST_F(Membership, DurationsHaveTwoUnitsAtMost) {
    // The largest unit is followed by the next one down at most: 90'061'000 ms are a day, an hour,
    // a minute and a second, and show as 1天1小时. A day and a minute show the day alone. Under a
    // minute nothing shows, while zero, less than zero and NaN give 0天.
    const double minute = 60'000, hour = 60 * minute;
    for (const auto& [ms, shown] : {std::pair(-5., "0天"),
                                    {0., "0天"},
                                    {NAN, "0天"},
                                    {59'999., ""},
                                    {5 * minute, "5分钟"},
                                    {hour, "1小时"},
                                    {hour + minute, "1小时1分钟"},
                                    {24 * hour, "1天"},
                                    {90'061'000., "1天1小时"},
                                    {24 * hour + minute, "1天"}})
        EXPECT_EQ(VipView::duration(ms), shown) << ms;
}

// --- Months and levels -------------------------------------------------------------------------------------------

TEST_F(Membership, BeginsForSomeMonths) {
    open(3, -1);
    EXPECT_EQ(player.vipAdvance(), 0) << "it has ended";
    driver.click("btnUp");
    EXPECT_TRUE(toldText("请先开通会员"));

    facade.removeMediator("UIStoreMediator"); // who would offer to recharge
    // Entry 2 stands for six months, at 30 each, so 180 is just enough and 179 leads to
    // recharging. The dialog is fetched anew in each round, because btnYes closes it.
    for (const double money : {179., 180.}) {
        player.realMoney = money;
        driver.click("btnGs");
        VipBuyView& dialog = *ui.vipView->viewBuy;
        EXPECT_EQ(text("txtTotal"), "价格：30点券") << "of the first tier";
        EXPECT_TRUE(dialog.uiTab->btnArr()[3]->disable()) << "no level without a membership";
        dialog.uiTab->setIndex(2);
        EXPECT_EQ(text("txtTotal"), "价格：180点券");
        told();
        driver.click("btnYes");
        EXPECT_FALSE(ui.vipView->viewBuy);
        EXPECT_EQ(told("GOTO_CHARGE"), money < 180);
    }
    EXPECT_EQ(requested<VB>().m, 6);
    sayCode<VBRe>(99);
    // All 180 points are spent, and the six months count as 30 days each.
    EXPECT_EQ(player.realMoney, 0);
    EXPECT_TRUE(ui.vipView->uiIcon->visible());
    EXPECT_EQ(ui.vipView->btnGs->label(), lan("vipRenew"));
    EXPECT_EQ(ui.vipView->txtTime->text(), "剩余时间：180天");
}

TEST_F(Membership, GoesOnAtThePriceThatTheServerNames) {
    // For a renewal the dialog asks the server for the price whenever the number of months
    // changes, first for 1 and then for 3.
    open(2, 3);
    driver.click("btnGs");
    EXPECT_EQ(requested<VRC>().month, 1);
    quote<VRCRe>(55);
    EXPECT_EQ(text("txtTotal"), "价格：55点券");
    ui.vipView->viewBuy->uiTab->setIndex(1);
    EXPECT_EQ(requested<VRC>().month, 3);
    quote<VRCRe>(155);
    driver.click("btnYes");
    EXPECT_EQ(requested<VR>().m, 3);
    auto renewed = make<VRRe>();
    renewed->r = 99;
    // The 3 days that were left and 90 more for three months.
    renewed->vipexpire = QMGameEngine::getServerTime() + 93 * DAY;
    say(renewed);
    // The last price named, 155, is taken from 1000, and not the 55 of the first quote.
    EXPECT_EQ(player.realMoney, 845);

    driver.click("btnGs");
    ui.vipView->viewBuy->uiTab->setIndex(3);
    EXPECT_EQ(text("txtTotal"), "价格：20点券") << "of the second level";
}

// --- Tiers -------------------------------------------------------------------------------------------------------

TEST_F(Membership, RisesToAnotherTier) {
    open(4, 3);
    driver.click("btnUp");
    EXPECT_TRUE(toldText(lan("vipTips5"))) << "there is none above";
    // The view has to go before open() is called again with another tier.
    send(Names::DISPOSE_VIP_VIEW);
    EXPECT_FALSE(ui.vipView);
    EXPECT_FALSE(facade.hasMediator(VipMediator::NAME));

    open(1, 3);
    driver.click("btnUp");
    // The offer is for the next tier, so a player of tier 1 asks for the price of 2.
    EXPECT_EQ(requested<VUC>().to, 2);
    quote<VUCRe>(-1);
    EXPECT_FALSE(ui.vipView->viewUpgrade) << "not to be had";

    driver.click("btnUp");
    // Drops the request for the first price, so that the one for the top tier stands alone when it
    // is checked.
    asked();
    quote<VUCRe>(40);
    EXPECT_EQ(text("txtCost"), "价格：40点券");
    ui.vipView->viewUpgrade->uiTab->setIndex(1);
    EXPECT_THAT(asked(), ElementsAre("GetVipTopOpenCost"));
    quote<VOCRe>(90);
    EXPECT_EQ(text("txtCost"), "价格：90点券");
    EXPECT_EQ(text("txtLevel_n"), lan("vipName4"));
    EXPECT_EQ(ui.vipView->viewUpgrade->txtTime->text(), "铂金会员体验30天");
    driver.click("btnYes");
    EXPECT_FALSE(ui.vipView->viewUpgrade);
    EXPECT_THAT(asked(), ElementsAre("VipToTopQuality"));
    sayCode<VTQ>(99);
    // The price for the top tier, 90, is paid from 1000, and the player goes from tier 1 straight
    // to 4.
    EXPECT_EQ(player.realMoney, 910);
    EXPECT_EQ(player.vipAdvance(), 4);
    EXPECT_EQ(ui.vipView->uiIcon->frame(), 4);
}

// --- What it gives -----------------------------------------------------------------------------------------------

TEST_F(Membership, TheGiftIsTakenOnce) {
    open(2, 3);
    ui.vipView->uiTab->setIndex(2);
    VipGiftPanel& panel = *ui.vipView->uiGift;
    // Tiers count from 1 and the items of the list from 0, so the gift of tier 2 is item 1, the
    // one selected at first.
    const auto gift = [&](size_t tier) { return panel.gift_list->items[tier - 1].as<VipGiftItem>(); };
    EXPECT_EQ(panel.gift_list->selectedIndex(), 1);
    EXPECT_EQ(panel.prop_list->length(), 2);
    EXPECT_TRUE(gift(1)->btnRcv->disable());
    EXPECT_EQ(gift(1)->uiTime->frame(), 1);
    EXPECT_EQ(gift(2)->uiTime->frame(), gift(2)->uiTime->frames()) << "it is there";

    gift(2)->btnRcv->clickHandler.execuse();
    EXPECT_THAT(asked(), ElementsAre("GetVipGift"));
    // Code 1 is a refusal, after which the gift can be asked for again. Code 99 confirms it and
    // locks the button.
    sayCode<GVGRe>(1);
    EXPECT_TRUE(toldText(lan("vipTips8")));
    gift(2)->btnRcv->clickHandler.execuse();
    asked();
    sayCode<GVGRe>(99);
    EXPECT_TRUE(gift(2)->btnRcv->disable());
    // Wednesday is the third of the seven days counted from Monday, so the picture stands at three
    // sevenths.
    EXPECT_EQ(gift(2)->uiTime->frame(), gift(2)->uiTime->frames() * 3 / 7) << "on a Wednesday";
    // The handler is called directly, past the disabled button, and still must not ask the server.
    gift(2)->btnRcv->clickHandler.execuse();
    EXPECT_THAT(asked(), IsEmpty());
}

TEST_F(Membership, PrivilegesAreThoseOfTheTier) {
    open(1, 3);
    VipView& view = *ui.vipView;
    // One digit for each privilege: 1 if its picture has no filter, 0 if it has one.
    std::string lit;
    for (const auto& item : view.uiPrivilege->list->items)
        lit += item.as<VipPrivilegeItem>()->uiImage->filters().empty() ? '1' : '0';
    EXPECT_EQ(lit, "1111001001");

    // Reads a column from top to bottom. A cell with neither mark gives its text, which may be
    // empty, as in the second row of tier 1.
    const auto column = [](const Ref<BaseList>& list) {
        Lines cells;
        for (const auto& row : list->items) {
            const auto cell = row.as<VipCompareItem>();
            cells.push_back(cell->uiYes->visible() ? "yes" : cell->uiNot->visible() ? "no" : cell->txtValue->text());
        }
        return cells;
    };
    EXPECT_THAT(column(view.uiCompare->list_1),
                ElementsAre("yes", "", "5%", "7%", "no", "no", "yes", "no", "no", "bag"));
    EXPECT_THAT(column(view.uiCompare->list_2),
                ElementsAre("yes", "yes", "10%", "14%", "no", "1", "yes", "no", "no", "bag"));
    // The frame marks the player's own tier, here the first, and not its neighbour.
    EXPECT_TRUE(view.uiCompare->own_1->visible());
    EXPECT_FALSE(view.uiCompare->own_2->visible());
}

} // namespace
} // namespace qm
