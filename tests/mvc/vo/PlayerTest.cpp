/*
 * Checks what a player record derives from membership, buffs, level and friends, and how weapon
 * packages and a battle participant are built from server data. The fixture fixes the server time,
 * fills the membership tables and registers the own player under the account "me". Several results
 * differ for the own player and for others, and that difference is decided by the account, not by
 * the object. Weapons and buff cards are found through PropConfig, so tests push them there before
 * use.
 */
#include "config/PropConfig.h"
#include "config/vip/VipAdvanceConfig.h"
#include "config/vip/VipLevelConfig.h"
#include "hub/QMGameEngine.h"
#include "mvc/vo/commodity/PropsVO.h"
#include "mvc/vo/commodity/WeaponVO.h"
#include "mvc/vo/player/PackageVO.h"
#include "mvc/vo/player/PlayerBattleVO.h"
#include "mvc/vo/player/PlayerVO.h"
#include "mvc/vo/VipVO.h"
#include "platform/loop/Clock.h"
#include "zgamenet/logicServerData/BattleStart.h"
#include "zgamenet/logicServerData/Buff.h"
#include "zgamenet/logicServerData/Root.h"

#include <gmock/gmock.h>

using namespace qm;

namespace {

class Player : public testing::Test {
protected:
    Player() {
        QMGameEngine::s().serverTime = now;
        QMGameEngine::s().lastReqTimeLocalTime = toInt32(double(Clock::runtimeMs()));
        // A tier reaches from its floor up to, but not including, its ceil: 100 points already
        // belong to level 2. Level 0 has a factor of 0.5 that must not reach the price, since
        // players without membership are expected to have 1.
        for (auto [level, floor, ceil, factor] : {std::tuple(0, 0, 0, 0.5), {1, 0, 100, 0.95}, {2, 100, 8000, 0.9}}) {
            auto row = make<VipLevelVO>();
            row->level = level;
            row->floor = floor;
            row->ceil = ceil;
            row->dazhe = factor;
            VipLevelConfig::h().push(toText(level), row);
        }
        auto quality = make<VipAdvanceVO>();
        quality->level = 1;
        quality->hp = 20;
        VipAdvanceConfig::h().push("1", quality);
        // The account marks this player as the own one. A separate player object with the account
        // "me" is treated the same way in the tests.
        own->account = "me";
        QMGameEngine::s().chaPlayer = own;
    }
    static constexpr double now = 1.4e12;
    StepClock clock;
    Ref<PlayerVO> own = make<PlayerVO>();
};

} // namespace

TEST_F(Player, MembershipFollowsPointsQualityAndEnd) {
    struct Case {
        const char* account;
        int32_t points, quality;
        double end;
        int32_t level;
        double factor;
    };
    // The level needs points, a quality above 0 and, for the own player, an end still ahead. At
    // 8000 points the level is 5, but as the table has no such row there is neither a tier object
    // nor a discount.
    const Case cases[] = {
        {"me", 0, 1, now + 1, 1, 0.95},  {"me", 100, 1, now + 1, 2, 0.9},
        {"me", 8000, 1, now + 1, 5, 1},  // beyond the table, which has no such row
        {"me", 8000, 0, now + 1, 0, 1},  // points without a quality
        {"me", 100, 1, now, 0, 1},       // over at this very moment
        {"other", 100, 1, 0, 2, 0.9},    // only the own end counts
        {"other", -1, 4, now + 1, 0, 1}, // how others are marked who have none
    };
    for (const Case& c : cases) {
        auto player = make<PlayerVO>();
        player->account = c.account;
        player->setVipIntegral(c.points);
        player->setVipAdvance(c.quality);
        player->setVipTimeout(c.end);
        EXPECT_EQ(player->vipLevel(), c.level) << c.account << " " << c.points;
        EXPECT_EQ(player->vipDiscount(), c.factor) << c.account << " " << c.points;
        // Only levels 1 and 2 lead to a tier object, so code that uses vip has to check it first,
        // even when vipLevel is above 0.
        EXPECT_EQ(static_cast<bool>(player->vip), c.level == 1 || c.level == 2) << c.account << " " << c.points;
    }
    // Asked directly, 0 points mean level 0, whereas a player with 0 points and a quality has
    // level 1, as the first case above shows.
    EXPECT_EQ(VipVO::getVipLevel(0), 0);
    EXPECT_EQ(VipVO::getVipLevel(99), 1);
}

TEST_F(Player, CodedTierTakesThePlaceOfTheDerivedOne) {
    own->setVipIntegral(100);
    own->setVipAdvance(1);
    own->setVipTimeout(now + 1e9);
    ASSERT_EQ(own->vip->hp, 20);
    // Points and quality would derive 20 again. The odd 7 can only come from the bytes, so it
    // shows that decoding does not end with the derived tier.
    own->vip->hp = 7;
    auto bytes = make<ByteArray>();
    own->encode(*bytes);
    // Encoding leaves the position behind the last byte, so it has to go back before reading.
    bytes->setPosition(0);
    EXPECT_EQ(PlayerVO::decode(*bytes)->vip->hp, 7);
}

TEST_F(Player, BuffsActOneAfterTheOther) {
    // A buff holds only the id of its card in dj. Effect, kind of calculation and gain come from
    // the catalogue entry pushed under the same id.
    auto addCard = [&](int32_t id, int32_t effect, int32_t calc, double gain) {
        auto card = make<PropsVO>();
        card->effectType = effect;
        card->calcType = calc;
        card->effectGain = gain;
        PropConfig::instance().props.push(toText(id), card);
        auto buff = make<Buff>();
        buff->dj = id;
        own->buffs.push(buff);
    };
    EXPECT_EQ(own->getBuffEffectByType(11, 100), 100);
    addCard(1, 11, 3, 0.1);
    addCard(2, 11, 1, 5);
    addCard(3, 13, 1, 1000);
    addCard(4, 11, 9, 1000);
    own->buffs.push(make<Buff>()); // of goods that the catalogue lacks
    // The first card adds a tenth, 100 to 110, and the second adds 5, giving 115. Adding 5 first
    // and then a tenth would give 115.5, so the order of the buffs matters. Another effect type,
    // an unknown calculation and a missing card change nothing.
    EXPECT_DOUBLE_EQ(own->getBuffEffectByType(11, 100), 115);
}

TEST_F(Player, RanksAndFriends) {
    // The pairs sit on the edges of the ranks: 9 and 10, 27 and 28, 99 and 100.
    for (auto [level, rank] : {std::pair(9, 1), {10, 2}, {27, 2}, {28, 3}, {99, 5}, {100, 6}}) {
        own->level = level;
        EXPECT_EQ(own->rank(), rank) << level;
    }
    // There is room before each of the friendLimit additions and none after the last.
    for (int i = 0; i < PlayerVO::friendLimit; ++i) {
        EXPECT_TRUE(own->isAdd());
        auto user = make<UserID>();
        user->aid = toText(i);
        own->addFriend(user);
    }
    EXPECT_FALSE(own->isAdd());
    own->removeFriend("7");
    EXPECT_FALSE(own->inFriends("7"));
    EXPECT_TRUE(own->inFriends("8"));
}

TEST_F(Player, PackagesCloseInTime) {
    struct Case {
        bool open;
        double end;
        bool over;
        double left;
    };
    // An end of -1 means no end, and the time left is then -1 too. A closed package also gives -1,
    // and one that is over gives a value of 0 or below, so isTimeout has to be asked to tell them
    // apart. At the end itself the package is already over.
    for (auto [open, end, over, left] : {Case{true, -1, false, -1},
                                         {true, now + 500, false, 500},
                                         {true, now, true, 0},
                                         {true, now - 5, true, -5},
                                         {false, now + 500, true, -1}}) {
        auto package = make<PackageVO>();
        package->isOpen = open;
        package->endTime = end;
        EXPECT_EQ(package->isTimeout(), over) << open << " " << end - now;
        EXPECT_EQ(package->getLastTime(), left) << open << " " << end - now;
    }
}

TEST_F(Player, JoinsABattleAsTheServerSays) {
    for (auto [id, type] : {std::pair(305, 4), {901, 10}}) {
        auto weapon = make<WeaponVO>();
        weapon->id = id;
        weapon->type = type;
        PropConfig::instance().weapons.push(toText(id), weapon);
    }
    // Weapon 777 is not in the catalogue, so it tests that an unknown weapon does not spoil the
    // package it arrives in.
    const Value armed = Value::record(
        {{"wps", Value::list({Value::record({{"id", 305}, {"njd", 40}}), Value::record({{"id", 777}, {"njd", 1}})})}});
    auto begin = make<LdBgnReI>();
    LdBgnReI& record = *begin;
    record.pID = make<UserID>();
    record.pID->aid = "other";
    record.st = 1;
    record.hj = 35.9;
    // Keys count from 1 by position in this list, and the empty second and third entries are left
    // out without moving the others up, so the keys are "1" and "4".
    record.pks = {armed, Value(), Value::record({{"wps", Value::list()}}), armed};
    record.ornaments = {2601, -1, 2602};

    // The check receives positions counted from 0, so it rules out the package with key "1". It
    // applies to the own player only: the other player below keeps both packages.
    auto usable = [](int32_t position) { return position != 0; };
    auto participant = make<PlayerBattleVO>();
    participant->valueOfServer(record, usable);
    EXPECT_EQ(participant->status, 3);
    // The armour of 35.9 is cut, not rounded.
    EXPECT_EQ(participant->hujia, 35);
    EXPECT_THAT(participant->packages.keys(), testing::ElementsAre("1", "4"));
    const Ref<PackageVO> first = participant->packages.getValue("1");
    EXPECT_EQ(first->primaryWeapon->currDurable, 40);
    // The server sent no melee weapon; 901 is filled in from the catalogue.
    EXPECT_EQ(first->meleeWeapon->id, 901);
    EXPECT_EQ(participant->adornments.size(), 4); // two on each side

    record.pID->aid = "me";
    // Reading into the same participant again replaces the packages, so key "1" from the first
    // call is gone.
    participant->valueOfServer(record, usable);
    EXPECT_THAT(participant->packages.keys(), testing::ElementsAre("4"));

    record.pks = List<Value>();
    auto waiting = make<PlayerBattleVO>();
    waiting->valueOfServer(record);
    // The record still has st = 1, which led to status 3 above. Without packages the participant
    // stays at 1.
    EXPECT_EQ(waiting->status, 1);
}
