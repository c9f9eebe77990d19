/*
 * Checks how shop goods and their kinds (weapons, props, adornments, characters) turn catalogue
 * rows into prices, offers, slots, time left and picture addresses. The fixture fixes the server
 * time and puts one membership tier and a player into the global configuration, and a test then
 * changes the time, the tier's factor or the record itself and reads the results again. Rows come
 * from small XML texts, while owned items are looked up in PropConfig by id, so the catalogue
 * entry has to be pushed before the lookup. Time, tier, catalogue and battle type are shared
 * global state, so a test sets what it depends on.
 */
#include "zgamenet/logicServerData/Goods.h"
#include "battle/protocol/CurrentBattle.h"
#include "config/LanManager.h"
#include "config/LimitPropsConfig.h"
#include "config/PropConfig.h"
#include "config/ServerConfig.h"
#include "config/VersionConfig.h"
#include "config/vip/VipLevelConfig.h"
#include "hub/QMGameEngine.h"
#include "mvc/vo/commodity/AdornmentVO.h"
#include "mvc/vo/commodity/CharacterVO.h"
#include "mvc/vo/commodity/EvilVO.h"
#include "mvc/vo/commodity/PropsVO.h"
#include "mvc/vo/commodity/WeaponVO.h"
#include "mvc/vo/player/PlayerVO.h"
#include "mvc/vo/room/RoomMode.h"
#include "platform/loop/Clock.h"
#include "platform/services/Calendar.h"

#include <gmock/gmock.h>

using namespace qm;
using testing::ElementsAre;

namespace {

// The members are built before the constructor body runs, so the clock exists by the time
// setServerTime reads the runtime.
class GoodsRecords : public testing::Test {
protected:
    GoodsRecords() {
        setServerTime(now);
        // The row has to be in VipLevelConfig before setMembership, which fetches it by its key
        // "1" and writes into that same object. Later calls therefore change the factor of the
        // tier the player already has.
        auto tier = make<VipLevelVO>();
        tier->level = 1;
        tier->ceil = 100;
        VipLevelConfig::h().push("1", tier);
        QMGameEngine::s().chaPlayer = make<PlayerVO>();
        QMGameEngine::s().chaPlayer->setVipAdvance(1);
        setMembership(1);
    }
    // The server time is stored together with the local runtime at which it was set. Setting both
    // keeps the runtime that has passed since then from being added to the chosen moment.
    void setServerTime(double time) {
        QMGameEngine::s().serverTime = time;
        QMGameEngine::s().lastReqTimeLocalTime = toInt32(double(Clock::runtimeMs()));
    }
    void setMembership(double factor) { VipLevelConfig::getVO("1")->dazhe = factor; }

    /// Holds during the second hour after `now`.
    template <class Offer>
    Ref<Offer> offer() {
        // The offer is not yet running at `now`. A test moves the time to now + 3,600,000 to enter
        // it and beyond now + 7,200,000 to leave it.
        auto offer = make<Offer>();
        offer->starttime = time(now + 3'600'000);
        offer->endtime = time(now + 7'200'000);
        return offer;
    }
    // Offers take their limits as text with a resolution of one second. `now` is a whole number of
    // seconds, so nothing is lost and the tests can check the limits to the millisecond. Local
    // time is used here, and the parts are not padded with zeros.
    static std::string time(double ms) {
        Calendar c = Calendar::local(ms);
        return toText(c.year) + "-" + toText(c.month) + "-" + toText(c.day) + " " + toText(c.hour) + ":" +
               toText(c.minute) + ":" + toText(c.second);
    }
    static Ref<CommodityVO> goods(double discount, List<std::string> gold = {}) {
        auto goods = make<CommodityVO>();
        goods->discount = discount;
        goods->setGold(std::move(gold));
        return goods;
    }

    static constexpr double now = 1.4e12;
    StepClock clock;
};

} // namespace

TEST_F(GoodsRecords, CostTheBetterOfDiscountAndMembership) {
    struct Case {
        const char* price;
        double discount, membership, cost;
    };
    // The lower of the two factors counts, not their product: 100 with 0.8 and 0.9 costs 80, not
    // 72. Rounding is not the same for large and small results: 99 x 0.9 = 89.1 becomes 90, but 3
    // x 0.7 = 2.1 becomes 2, so neither a plain ceiling nor a plain floor would pass. A price that
    // is empty or no number costs 0.
    const Case cases[] = {
        {"95", 0.9, 1, 86},    {"99", 0.9, 1, 90}, {"1000", 0.9, 1, 900}, {"3", 0.7, 1, 2},  {"100", 1, 0.9, 90},
        {"100", 0.8, 0.9, 80}, {"100", 0, 1, 0},   {"", 1, 1, 0},         {"free", 1, 1, 0},
    };
    for (const Case& c : cases) {
        setMembership(c.membership);
        EXPECT_EQ(goods(c.discount, {c.price})->getGoldByIndex(0), c.cost) << c.price << " x " << c.discount;
    }
    // An index beyond the price list and an empty list both give 0 instead of an error.
    EXPECT_EQ(goods(1, {"5"})->getGoldByIndex(1), 0);
    EXPECT_EQ(goods(1)->getGoldByIndex(0), 0);
    // Prices are kept as text but compared as numbers; compared as text, "7" would beat "12".
    EXPECT_EQ(goods(1, {"7", "12", "-1"})->maxGold(), 12);

    auto weapon = make<WeaponVO>();
    weapon->umGold = {"1000", "99"};
    weapon->discount = 0.9;
    setMembership(0.8);
    // For upgrades the factors are multiplied: 1000 x 0.9 x 0.8 = 720. Below, 99 x 0.9 x 0.9 =
    // 80.19 is rounded up to 81.
    EXPECT_EQ(weapon->getUmGoldByIndex(0), 720); // an upgrade has both
    setMembership(0.9);
    EXPECT_EQ(weapon->getUmGoldByIndex(1), 81);
    EXPECT_EQ(weapon->getUmGoldByIndex(2), 0);
}

TEST_F(GoodsRecords, FollowAnOfferWhileItHolds) {
    auto goods = this->goods(1, {"100"});
    goods->setRealMoney({"10"});
    goods->setDuration({"7"});
    goods->setCurrencyType(1);
    goods->setTag(2);
    auto limit = offer<CommodityLimitVO>();
    // Lists in an offer are separated by commas. While it holds, the first price is 5 instead of
    // 10, and the -1 at index 1 of the durations makes getForeverIndex return 1.
    limit->rmb = "5,9";
    limit->cxsj = "7,-1";
    limit->csfs = 2;
    limit->tag = 3;
    goods->setLimitInfo(limit);

    // Reads everything afresh on each call, so the same goods can be compared before, during and
    // after the offer without being set up again.
    auto seen = [&] {
        return std::tuple(goods->isLimit(), goods->tag(), goods->currencyType(), goods->getRealMoneyByIndex(0),
                          goods->getForeverIndex(), goods->limitDiscount());
    };
    EXPECT_EQ(seen(), std::tuple(false, 2, 1, 10, -1, -1));
    setServerTime(now + 3'600'000); // both ends belong to it
    EXPECT_EQ(seen(), std::tuple(true, 3, 2, 5, 1, 10));
    // The time left runs to the end of the offer: 7,200,000 - 3,600,000.
    EXPECT_EQ(goods->lastTime(), 3'600'000);
    // The offer covers the goods' own price without overwriting it, which is why the old values
    // are back once it is over.
    EXPECT_EQ(goods->originalRealMoney().at(0), "10");
    setServerTime(now + 7'200'000);
    EXPECT_TRUE(goods->isLimit());
    // One millisecond past the end is enough to bring back the goods' own values.
    setServerTime(now + 7'200'001);
    EXPECT_EQ(seen(), std::tuple(false, 2, 1, 10, -1, -1));
}

TEST_F(GoodsRecords, LimitedStock) {
    auto goods = this->goods(1, {"100"});
    goods->setCurrencyType(1);
    auto stock = offer<CommodityLimitNumVO>();
    stock->youxibi = "50";
    stock->sln = 3;
    stock->setType(0);
    // Both offers cover the same hour, so the outcome depends on which of them takes precedence
    // and not on their times.
    goods->setLimitInfo(offer<CommodityLimitVO>());
    goods->setLimitNumInfo(stock); // counts instead of the other
    setMembership(0.5);

    // With type 0 the goods cannot be bought before the offer begins, which shows as currency -1,
    // though the stock of 3 can already be read. The price is still the goods' own: 100 x 0.5 =
    // 50.
    EXPECT_EQ(goods->currencyType(), -1); // sold by the offer only
    EXPECT_EQ(goods->limitBuyNum(), 3);
    EXPECT_EQ(goods->getGoldByIndex(0), 50);

    setServerTime(now + 3'600'000);
    EXPECT_EQ(goods->currencyType(), 1);
    EXPECT_EQ(goods->tag(), CommodityVO::TAG_LIMIT_NUM_1);
    EXPECT_THAT(goods->recommend().items(), ElementsAre("4"));
    EXPECT_EQ(goods->getGoldByIndex(0), 50); // its price without the membership's factor
    // The goods refer to this very object, so the change counts at once. With ds set, the
    // membership applies to the offer's price as well: 50 x 0.5 = 25.
    stock->ds = 1;
    EXPECT_EQ(goods->getGoldByIndex(0), 25);
    // The remaining number is kept on the goods, apart from the offer's sln. At 0 the goods' own
    // price returns, although the offer still counts as running.
    goods->limitNum = 0;
    EXPECT_EQ(goods->gold().at(0), "100"); // nothing left at that price
    EXPECT_TRUE(goods->isLimit());

    // With type 1 the goods are sold at their normal currency before the offer begins, and no
    // limited number is reported.
    stock->setType(1);
    setServerTime(now);
    EXPECT_EQ(goods->currencyType(), 1);
    EXPECT_EQ(goods->limitBuyNum(), -1);
}

TEST_F(GoodsRecords, TellTheTimeLeft) {
    auto item = make<CommodityVO>();
    // An argument of -1 is stored as it is, as the mark for goods without an end, and does not
    // mean one millisecond before `now`.
    auto left = [&](double ms) {
        item->endDate = ms == -1 ? -1 : now + ms;
        return std::tuple(item->remainDays(), item->remainHours(), item->remainMinuts());
    };
    // The three values are separate views of the whole time left, not parts to be added up, and
    // are rounded up: 90 minutes are 1.5 hours, hence 2, and a fraction of a day, hence 1.
    EXPECT_EQ(left(90 * 60'000), std::tuple(1, 2, 90));
    EXPECT_EQ(left(0), std::tuple(0, 0, 0));
    // Goods that are over give -1, just like those without an end, so these values alone cannot
    // tell the two apart. Exactly at the end they give 0.
    EXPECT_EQ(left(-5), std::tuple(-1, -1, -1));
    EXPECT_EQ(left(-1), std::tuple(-1, -1, -1)); // never ends

    // The number replaces the # in the text, so "# days" turns 7 into "7 days". durationType
    // leaves the number bare but still uses the word for -1.
    LanManager::instance().setText(Value::record({{"forever", "always"}, {"tian", "# days"}}));
    item->setDuration({"7", "-1"});
    EXPECT_THAT(item->durationDescription(), ElementsAre("7 days", "always"));
    EXPECT_THAT(item->durationType(), ElementsAre("7", "always"));
}

// --- Rows and copies ---------------------------------------------------------------------------------------------

namespace {
// The name (x1) and mc (x0) differ on purpose for the checks: picture addresses are built from the
// first and model names from the second. Likewise njd is 100 here, so that an owned weapon's 40
// can be told from it.
constexpr const char* rifle =
    "<i id='305' type='4' name='x1' mc='x0' ds='0.9' yxj='3' tp='0' nl='306' ldlevel='2' sslx='70' eventtype='1 2'>"
    "<shuxing csfs='1' youxibi='100 200' cxsj='7 -1' gjl='30' gjl_c='5' pzxs='1' jsjl='80' djrl='30' zdl='90'"
    " evilPromotion='0.5' njd='100'/><xishu ssb='0.4'/><zhunxin daxiao0='12'/><anim fire='0.2'/></i>";
} // namespace

TEST_F(GoodsRecords, WeaponsReadWhatTheirKindHas) {
    auto weapon = WeaponVO::valueOfXML(Xml::parse(rifle));
    EXPECT_EQ(weapon->priority, 3);
    EXPECT_THAT(weapon->gold().items(), ElementsAre("100", "200"));
    EXPECT_THAT(weapon->recommend().items(), ElementsAre("1", "2"));
    EXPECT_EQ(weapon->nl, ""); // no ladder weapon
    EXPECT_EQ(weapon->meleeDistance, 80);
    // Values that do not belong to a weapon's kind are NaN, not 0. NaN is unequal even to itself,
    // so isnan is needed. The rifle row does have gjl_c, yet meleeStab stays NaN, because that
    // attribute fills it only for a fitting kind such as the bayonet below.
    EXPECT_TRUE(std::isnan(weapon->grenadeQuality) && std::isnan(weapon->meleeStab));
    EXPECT_EQ(weapon->getFpModelName(), "x0_fp");

    weapon->pveBulletsCarryingMultiple = 2;
    EXPECT_EQ(weapon->getBulletsCarryingCapacity(), 90);
    // The multiple counts only in a fitting battle type: 90 x 2 = 180 in survival, while the call
    // before it still gives 90.
    CurrentBattle::s().battleType = RoomMode::SURVIVAL;
    EXPECT_EQ(weapon->getBulletsCarryingCapacity(), 180);

    auto bayonet = WeaponVO::valueOfXML(Xml::parse("<i type='19'><shuxing gjl_c='5' gjl_p='6'/></i>"));
    EXPECT_EQ(bayonet->meleeStab, 5);
    EXPECT_TRUE(std::isnan(bayonet->meleeChop));
}

TEST_F(GoodsRecords, OwnedWeaponsAndChallengeCopies) {
    auto entry = WeaponVO::valueOfXML(Xml::parse(rifle));
    entry->priceIndex = 1;
    PropConfig::instance().weapons.push("305", entry);
    auto info = make<WeaponInfo>();
    info->id = 305;
    info->njd = 40;
    info->et = -1;
    // An owned weapon joins two sources: durability and end come from the server's info, harm,
    // sight and prices from the catalogue entry. The entry's recommendations and chosen price
    // index are left behind, so a choice made in the shop does not show on the owned weapon.
    auto owned = WeaponVO::getData(info);
    EXPECT_EQ(owned->currDurable, 40);
    EXPECT_EQ(owned->endDate, -1);
    EXPECT_EQ(owned->harmfulness, 30);
    EXPECT_EQ(owned->frontSight, entry->frontSight);
    // The second price with the row's own discount: 200 x 0.9.
    EXPECT_EQ(owned->getGoldByIndex(1), 180);
    EXPECT_TRUE(owned->recommend().empty());
    EXPECT_EQ(owned->priceIndex, 0);
    // An id without a catalogue entry gives an empty reference, which a caller has to check.
    info->id = 999;
    EXPECT_FALSE(WeaponVO::getData(info));

    // The battle works with the copy alone: each number that a hit needs must be there.
    auto copy = make<WeaponVO>();
    // clone fills the object it is called on from its argument, not the other way round.
    copy->clone(entry);
    EXPECT_EQ(copy->evilPromotion, 0.5);
    EXPECT_EQ(copy->meleeDistance, 80);
}

TEST_F(GoodsRecords, WeaponSlots) {
    // The first pair states its type so that the others can be plain braces. The types matter
    // here, since the slot is found through the catalogue entry and not from the id alone.
    for (auto [id, type] : {std::pair(305, 4), {1, 1}, {901, 10}, {801, 7}, {802, 8}, {850, 11}, {618, 4}}) {
        auto weapon = make<WeaponVO>();
        weapon->id = id;
        weapon->type = type;
        PropConfig::instance().weapons.push(toText(id), weapon);
    }
    for (auto [id, index] : {std::pair(305, 1), {1, 2}, {901, 3}, {801, 4}, {850, 5}})
        EXPECT_EQ(WeaponVO::getWeaponIndex(id), index) << id;
    // Type 8 has no slot and 12345 has no entry. Both throw, whereas the isLaserWeapon check below
    // answers false for an unknown id.
    EXPECT_THROW(WeaponVO::getWeaponIndex(802), Error);
    EXPECT_THROW(WeaponVO::getWeaponIndex(12345), Error);
    EXPECT_TRUE(WeaponVO::isSnipeRifle(618));
    EXPECT_FALSE(WeaponVO::isLaserWeapon(3502)); // not in this catalogue
    EXPECT_TRUE(WeaponVO::isThorwingWeapon(802));
}

TEST_F(GoodsRecords, PropsHoldPiecesBuffsAndBoxes) {
    // The pool is split twice, at spaces into pieces and at colons into id and number, while
    // openkey is a single pair.
    auto box =
        PropsVO::valueOfXML(Xml::parse("<i id='7' type='14' cxsj='-1' pool='901:1 902:2' openkey='55:2' zybl='34'/>"));
    EXPECT_THAT(box->subProps, ElementsAre(ElementsAre("901", "1"), ElementsAre("902", "2")));
    EXPECT_THAT(box->openkey.items(), ElementsAre("55", "2"));
    EXPECT_EQ(box->getForeverIndex(), 0);
    EXPECT_TRUE(box->buffBigUrl().ends_with("/null"));
    PropConfig::instance().materials.push("7", box);
    auto info = make<PropsInfo>();
    info->id = 7;
    info->num = 4;
    // The id leads to the entry among the materials, and the number owned comes from the info. An
    // empty info gives an empty result.
    EXPECT_EQ(PropsVO::getData(info)->remainNum, 4);
    EXPECT_FALSE(PropsVO::getData({}));
}

TEST_F(GoodsRecords, InfectedCharactersHaveOneSkill) {
    auto jet = EvilVO::valueOfXML(
        Xml::parse("<i><shuxing evilzjlq='2.5'/><skill type='jet' bomb='3' speedup='9' cool='8'/></i>"));
    // The row's 2.5 is cut to a whole 2. Of the skill's attributes only those that fit its type
    // are taken: a jet gets its bomb, but speedup='9' is ignored and speedUp stays 0.
    EXPECT_EQ(jet->thumpCoolDown, 2);
    EXPECT_EQ(jet->bombID, 3);
    EXPECT_EQ(jet->speedUp, 0);
    EXPECT_EQ(jet->skillCoolDown, 8);
}

TEST_F(GoodsRecords, Addresses) {
    ServerConfig::s().res_url = "http://r/";
    ServerConfig::s().res_url_backup = "http://b/";
    // The versions appear in the folder names as ".5" or ".6". An adornment has separate versions
    // for model and material, looked up by mc and by name.
    VersionConfig::fill(Xml::parse("<v><i key='propsWeaponPic' value='5'/><i key='propsJiaosePic' value='6'/></v>"));
    AdornmentVersionConfig::fill(Xml::parse("<v><i key='hat' value='1'/><i key='hat_red' value='2'/></v>"));
    auto weapon = WeaponVO::valueOfXML(Xml::parse(rifle));
    EXPECT_EQ(weapon->smallUrl(), "http://r/assets/props/weapon.5/buqiang/small/x1.png");
    EXPECT_EQ(weapon->smallUrl_backup(), "http://b/assets/props/weapon.5/buqiang/small/x1.png");
    // The debug address has neither host nor version, so the settings above do not affect it.
    EXPECT_EQ(weapon->asseturl_debug(), "assets/props/weapon/buqiang/");

    auto hat = AdornmentVO::valueOfXML(Xml::parse("<i type='25' name='hat_red' mc='hat' yxj='4'/>"));
    // The row has yxj='4', but adornments do not take it as their priority as weapons do.
    EXPECT_EQ(hat->priority, 0);
    EXPECT_EQ(hat->modelUrl(), "http://r/assets/adornment/hat.1/hat.reel");
    EXPECT_EQ(hat->materialUrl(), "http://r/assets/adornment/hat_red.2/material.reel");
    EXPECT_EQ(hat->getNanModelName() + hat->getNanName(), "hat_nanhat_red_nan");

    auto character = CharacterVO::valueOfXML(Xml::parse("<i name='abc'/>"));
    // The argument picks the side: 1 gives the prefix "ct", 2 gives "t".
    EXPECT_EQ(character->getFpMaterialName(1), "ct_fp_abc");
    EXPECT_EQ(character->getTpMaterialName(2), "t_tp_abc");
    EXPECT_EQ(character->infoUrl(), "http://r/assets/props/jiaose.6/info/abc.png");
}
