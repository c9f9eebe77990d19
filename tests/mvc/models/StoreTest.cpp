/*
 * Plays purchases and renewals in the store: a test sends a request through StoreProxy, says the
 * server's reply, and checks the money, the goods in their slots and the notifications. The
 * request has to come before the reply, which is booked against what was asked for. The commodity
 * entries are shared through PropConfig, so an offer, a limit or a price option set on one is seen
 * by later calls in the same test.
 */
#include "zgamenet/logicServerData/Store.h"
#include "config/LimitPropsConfig.h"
#include "constants/CommodityConstants.h"
#include "GoodsLobby.h"
#include "mvc/models/store/StoreProxy.h"

using testing::Contains;
using testing::ElementsAre;

namespace qm {
namespace {

struct Store : GoodsLobby {
    Store() {
        LanManager::instance().setText(Value::record({{"noLimitNumTip", "sold out"}, {"limitNumBuyTip2", "no more"}}));
        load();
    }
    // Sets priceIndex on the shared entry even when called just to look at it: goods(305) puts
    // option 0 back.
    Ref<CommodityVO> goods(int32_t id, int32_t priceIndex = 0) {
        Ref<CommodityVO> entry = PropConfig::instance().getCommodity(id);
        entry->priceIndex = priceIndex;
        return entry;
    }
    void buy(int32_t id, int32_t priceIndex, bool original = true) {
        bought = {};
        shop->buyCommodity(goods(id, priceIndex), original, [this](const Ref<CommodityVO>& item) { bought = item; });
        clock.advance(1);
        told();
    }
    // st is filled in just for reply types that have such a field, so one template serves both
    // kinds of purchase.
    template <class Reply>
    void sold(int32_t slot) {
        Ref<Reply> reply = make<Reply>();
        reply->sts = 99;
        reply->slot = slot;
        if constexpr (requires { reply->st; }) reply->st = now;
        say(reply);
    }
    Ref<StoreProxy> shop = model<StoreProxy>();
    Ref<CommodityVO> bought;
};

TEST_F(Store, WeaponsLastAsLongAsTheyWereBoughtFor) {
    // Option 0 costs 20 gold and lasts 7 days of 86,400,000 ms from now; option 1 costs 60 and
    // gets the end -1. Gold goes from 1000 to 980 and then to 920.
    for (auto [option, end, gold] : {std::tuple(0, now + 7 * 86'400'000., 980), {1, -1., 920}}) {
        buy(305, option);
        EXPECT_EQ(requested<BuyWeapon>().idx, option);
        sold<BuyWeaponRe>(10 + option);
        EXPECT_EQ(weaponAt(10 + option)->endDate, end);
        EXPECT_EQ(weaponAt(10 + option)->currDurable, 100);
        EXPECT_EQ(player().gold, gold);
        EXPECT_EQ(bought, weaponAt(10 + option));
    }
    EXPECT_THAT(told(), ElementsAre("SHOW_TIP_VIEW buy_success", "GET_SYS_MSG buy_success", "SHOW_NEW_ITEMS",
                                    "DISPOSE_LOAD_VIEW"));
}

TEST_F(Store, AnOfferThatEndsMeanwhileIsStillWhatWasPaid) {
    const auto offer = make<CommodityLimitVO>();
    offer->starttime = "2023-11-14 22:00:00"; // it is 22:13:20
    offer->endtime = "2023-11-14 22:13:30";
    offer->csfs = CurrencyTypeConstants::REALMONEY;
    offer->rmb = "3,5";
    offer->cxsj = "7,-1";
    goods(305)->setLimitInfo(offer);
    buy(305, 1, false);
    // The offer had ten seconds left, so it is over when the reply comes. The price of option 1,
    // the 5 in "3,5", must still be booked: 1000 - 5 = 995, with the gold untouched.
    clock.advance(15'000);
    ASSERT_FALSE(goods(305)->isLimit());
    sold<BuyWeaponRe>(10);
    EXPECT_EQ(std::pair(player().gold, player().realMoney), std::pair(1000., 995.));
}

TEST_F(Store, CountedGoodsLeaveOtherStacksAlone) {
    buy(2201, 1);
    sold<BuyDaojuRe>(9);
    EXPECT_EQ(propAt(9)->remainNum, 5);
    EXPECT_EQ(propAt(4)->remainNum, 95);
    // Option 0 adds one piece to the five in slot 9. The two purchases together cost 13 gold.
    buy(2201, 0);
    sold<BuyDaojuRe>(9);
    EXPECT_EQ(propAt(9)->remainNum, 6);
    EXPECT_EQ(player().gold, 987);
}

TEST_F(Store, RefusalsLeaveMoneyAndGoods) {
    const std::pair<const char*, const char*> cases[] = {
        {"no_money", "no_money"}, {"info_er", "info_er"}, {"wh_limit", "wh_limit"}, {"r_l_lm", "r_l_lm"},
        {"sold out", "nov_f"},    {"", "sold out"},       {"no more", "no more"}};
    int32_t code = 0;
    for (auto [ofWeapon, ofProps] : cases) {
        // Codes count from 1 in the order of the rows: code 5 gives "sold out" for the weapon but
        // nov_f for the props.
        ++code;
        buy(305, 0);
        sayCode<BuyWeaponRe>(code);
        Lines lines = told();
        if (*ofWeapon) EXPECT_THAT(lines, Contains(std::string("SHOW_TIP_VIEW ") + ofWeapon)) << code;
        else EXPECT_THAT(lines, ElementsAre("DISPOSE_LOAD_VIEW"));
        EXPECT_EQ(std::ranges::count(lines, "REFRESH_STORE"), code == 7) << "its tile shows it";
        buy(2201, 0);
        sayCode<BuyDaojuRe>(code);
        EXPECT_THAT(told(), Contains(std::string("SHOW_TIP_VIEW ") + ofProps)) << code;
    }
    EXPECT_TRUE(goods(305)->canntBuy);
    EXPECT_EQ(player().gold, 1000);
    EXPECT_EQ(house->weapons.size(), 6);
}

TEST_F(Store, LimitedGoodsRunOutByOffersOnly) {
    shop->getLimitNumProps();
    clock.advance(1);
    Ref<LmtPrpsIf> list = make<LmtPrpsIf>();
    list->lps = {make<LmtProp>()};
    list->lps.at(0)->id = 305;
    list->lps.at(0)->rn = 3;
    say(list);
    const auto left = [&] { return std::pair(shop->limitsProps()->lps.at(0)->rn, goods(305)->limitNum); };
    EXPECT_EQ(left(), std::pair(3, 3));
    buy(305, 0);
    sold<BuyWeaponRe>(10);
    EXPECT_EQ(left(), std::pair(3, 3));
    // A purchase by the offer is sent as type 1 and takes one from both counts, 3 to 2; the one at
    // the original price left them at 3.
    buy(305, 0, false);
    EXPECT_EQ(requested<BuyWeapon>().type, 1);
    sold<BuyWeaponRe>(11);
    EXPECT_EQ(left(), std::pair(2, 2));
    EXPECT_THAT(told(), Contains("REFRESH_STORE"));
    buy(305, 0, false);
    // Code 8 sets both counts to 0 outright, although two were left.
    sayCode<BuyWeaponRe>(8);
    EXPECT_EQ(left(), std::pair(0, 0));
    EXPECT_THAT(told(), Contains("DISPOSE_BUY_PANEL"));
}

TEST_F(Store, RenewalsCountFromNow) {
    weaponAt(4)->endDate = now + 5;
    weaponAt(4)->priceIndex = 0;
    shop->reneWeapon(weaponAt(4), [] {});
    clock.advance(1);
    Ref<ReneWeaponRe> reply = make<ReneWeaponRe>();
    reply->sts = 99;
    // The old end, now + 5, has passed by this server time, so the seven days of option 0 are
    // counted from st.
    reply->st = now + 1000;
    say(reply);
    EXPECT_EQ(weaponAt(4)->endDate, now + 1000 + 7 * 86'400'000.);
    EXPECT_EQ(player().gold, 980) << "goods that are no longer in the store can still be renewed";
    shop->reneEquip(house->equipments.getValue("2"), [] {});
    clock.advance(1);
    told();
    sayCode<ReneEpR>(3);
    EXPECT_THAT(told(), ElementsAre("SHOW_TIP_VIEW ep_n_end", "GET_SYS_MSG ep_n_end", "DISPOSE_LOAD_VIEW"));
}

} // namespace
} // namespace qm
