/*
 * Fills row tables from files built in memory and checks what their lookups answer. The first
 * tests cover what tables share: which member is the key, the order of rows, and damaged files.
 * The others cover the rules of single tables, such as time spans, level thresholds and ranks.
 * Rows go through fillTable into static state that a further file adds to, so within a test the
 * order of fills and checks matters.
 */
#include "config/AmberConfig.h"
#include "config/daily/DailyConfig.h"
#include "config/LadderSeasonConfig.h"
#include "config/LimitPropsConfig.h"
#include "config/race/RaceInfoConfig.h"
#include "config/race/RaceRewardConfig.h"
#include "config/SeasonKingWpConfig.h"
#include "config/team/TeamActiveGiftConfig.h"
#include "config/team/TeamActiveLevelConfig.h"
#include "config/team/TeamConfig.h"
#include "config/team/TeamDutyConfig.h"
#include "config/team/TeamGiftConfig.h"
#include "config/team/TeamLevelConfig.h"
#include "config/vip/VipAdvanceConfig.h"
#include "config/vip/VipLevelConfig.h"
#include "hub/QMGameEngine.h"
#include "platform/loop/Clock.h"
#include "util/DateUtil.h"

#include "RowFile.h"

#include <gmock/gmock.h>

using namespace qm;
using testing::ElementsAre;
using testing::IsEmpty;

// --- Any table ---------------------------------------------------------------------------------------------------

TEST(RowTable, KeepsRowsByTheirKeyInTheOrderOfTheFile) {
    // Rows go by their id, not by the member name in the file. The id 9.7 is cut to 9, so the
    // third row replaces the first but keeps its place, and the row without an id gets key 0. A
    // member the class does not know is passed over.
    fillTable<LadderSeasonConfig>({{"0", row({{"id", 9}, {"endtime", "first"}})},
                                   {"1", row({{"id", "2"}, {"unheardOf", 1}, {"endtime", 20.5}})},
                                   {"2", row({{"id", 9.7}, {"endtime", "second"}})},
                                   {"3", row({{"endtime", nullptr}})}});
    EXPECT_THAT(LadderSeasonConfig::h().keys(), ElementsAre("9", "2", "0"));
    EXPECT_EQ(LadderSeasonConfig::getVO(9)->endtime, "second");
    // The number 20.5 was converted to text for this field, and the row is found by a text key as
    // well as by a number.
    EXPECT_EQ(LadderSeasonConfig::getVO("2")->endtime, "20.5");
    // "3" was just the name of the row in the file; without an id the row is stored under 0.
    EXPECT_FALSE(LadderSeasonConfig::getVO(3));

    fillTable<LadderSeasonConfig>({{"0", row({{"id", 4}})}}); // a further file adds to them
    EXPECT_EQ(LadderSeasonConfig::h().size(), 4);
    fillTable<RaceRewardConfig>({{"0", row({{"id", 5}, {"ID", 6}})}}); // "id" is another member
    EXPECT_THAT(RaceRewardConfig::h().keys(), ElementsAre("6"));
}

TEST(RowTable, KeepsTheKeysOfTheFileWhereRowsHaveNone) {
    // These rows have no key member of their own, so the names 7 and 8 from the file serve as
    // keys.
    fillTable<DailyConfig>({{"7", row({{"em", 3}, {"ag", "2201:5:0,9991:100"}})}, {"8", row({{"em", 4}})}});
    EXPECT_THAT(DailyConfig::h().keys(), ElementsAre("7", "8"));
    auto awards = DailyConfig::getVO(7)->agArray();
    ASSERT_EQ(awards.size(), 2u);
    // Number "5" and time "0" are texts, so adding them gives "50" and checks both at once.
    EXPECT_EQ(awards[0].num + awards[0].time, "50");
    // The second award has no third part, so its time is empty and adds nothing to the id.
    EXPECT_EQ(awards[1].id + awards[1].time, "9991");
    EXPECT_THAT(DailyConfig::getVO(8)->agArray(), IsEmpty());
}

TEST(RowTable, ADamagedFileChangesNothing) {
    fillTable<VipLevelConfig>({{"0", row({{"level", 1}, {"floor", 5}})}});
    // The new file changes the floor of level 1 and adds level 2, so a file taken over by half
    // would show in the checks at the end.
    Ref<ByteArray> whole = rowFile({{"0", row({{"level", 1}, {"floor", 6}})}, {"1", row({{"level", 2}})}});
    // Tries each length from nothing to one byte short of the whole. The full length is left out,
    // because that file would load.
    for (uint32_t length = 0; length < whole->length(); ++length) {
        auto file = make<ByteArray>(whole->view().first(length));
        EXPECT_THROW(VipLevelConfig::init(*file), Error) << length;
    }
    // A file that holds something other than an object is passed over without an error, unlike a
    // cut one.
    ByteArray noObject(std::vector<uint8_t>{0x04, 0x07});
    VipLevelConfig::init(noObject);
    EXPECT_EQ(VipLevelConfig::h().size(), 1);
    EXPECT_EQ(VipLevelConfig::getVO(1)->floor, 5);
}

// --- Offers ------------------------------------------------------------------------------------------------------

TEST(LimitedOffer, HoldsFromItsFirstMomentToItsLast) {
    fillTable<LimitPropsConfig>(
        {{"0", row({{"id", 1}, {"starttime", "2014-1-1 0:0:0"}, {"endtime", "2014-1-2 0:0:0"}, {"rmb", "10,20"}})}});
    Ref<CommodityLimitVO> offer = LimitPropsConfig::getVO(1);
    EXPECT_THAT(offer->realMoney().items(), ElementsAre("10", "20"));
    // The row sets no durations, which gives a list that is present but empty. The none() state is
    // seen further down, where a whole row is missing.
    EXPECT_FALSE(offer->duration().none());
    EXPECT_TRUE(offer->duration().empty());

    EXPECT_FALSE(offer->isValid());      // the server's time is not known yet
    QMGameEngine::s().adjustTimeSum = 0; // the clock stands
    // Times are in milliseconds, so a day is 86400000. Both ends count: start + day is the end
    // time itself and still valid, one millisecond later is not.
    double start = DateUtil::str2Time("2014-1-1 0:0:0"), day = 24 * 3600 * 1000;
    for (auto [time, valid] :
         {std::pair(start - 1, false), {start, true}, {start + day, true}, {start + day + 1, false}}) {
        QMGameEngine::s().serverTime = time;
        EXPECT_EQ(offer->isValid(), valid) << time - start;
    }
}

TEST(LimitedOffer, OneOfLimitedStockHasItsOwnTagAndMark) {
    // The tag comes from the type and not from the row's own 3: type 1 gives 6, type 0 gives 7.
    // The rows name type and tag in opposite order, so the result must not depend on which is read
    // first. Without an eventtype the mark is 4.
    fillTable<LimitNumPropsConfig>({{"0", row({{"id", 1}, {"type", 1}, {"tag", 3}})},
                                    {"1", row({{"id", 2}, {"tag", 3}, {"type", 0}, {"eventtype", "1,2"}})}});
    EXPECT_EQ(LimitNumPropsConfig::getVO(1)->tag, 6);
    EXPECT_THAT(LimitNumPropsConfig::getVO(1)->recommend().items(), ElementsAre("4"));
    EXPECT_EQ(LimitNumPropsConfig::getVO(2)->tag, 7);
    EXPECT_THAT(LimitNumPropsConfig::getVO(2)->recommend().items(), ElementsAre("1", "2"));
}

// --- Membership --------------------------------------------------------------------------------------------------

TEST(Membership, AnUpperEndBelongsToTheNextLevel) {
    // A level holds from its floor up to, but not including, its ceil. So 100 is level 2 already,
    // while 200 is past the last level and gives -1, as does 9 below the first.
    fillTable<VipLevelConfig>({{"0", row({{"level", 1}, {"floor", 10}, {"ceil", 100}})},
                               {"1", row({{"level", 2}, {"floor", 100}, {"ceil", 200}})}});
    for (auto [points, level] : {std::pair(9, -1), {10, 1}, {99, 1}, {100, 2}, {200, -1}})
        EXPECT_EQ(VipLevelConfig::getVipLevel(points), level) << points;
}

TEST(Membership, PrivilegesThatAllTiersShareHaveOnePicture) {
    // The value 3 makes no difference for privilege 7, whereas for privilege 4 it becomes part of
    // the picture's name.
    EXPECT_EQ(VipAdvanceVO::getUrl(7, 3), VipAdvanceVO::getUrlWithOutValue(7));
    EXPECT_TRUE(VipAdvanceVO::getUrl(4, 3).ends_with("/vip_tq4_3.jpg"));
}

// --- Clans -------------------------------------------------------------------------------------------------------

TEST(ClanPosts, AreOrderedByTheirRank) {
    // These two checks must come before the fill, as they show the answers of a table without
    // rows.
    EXPECT_EQ(TeamDutyConfig::maxPost(), 0);
    EXPECT_TRUE(TeamDutyConfig::getAllRights().empty());
    // Ranks 9 and 10 show that ranks compare as numbers; as text, "10" would sort below "9".
    fillTable<TeamDutyConfig>({{"0", row({{"post", 1}, {"rank", 9}, {"rights", "0,3"}, {"limitNum", 4}})},
                               {"1", row({{"post", 2}, {"rank", 10}, {"rights", "1,2,5"}})},
                               {"2", row({{"post", 3}, {"rank", 1}, {"rights", ""}})}});
    EXPECT_THAT(TeamDutyConfig::getAllPosts(), ElementsAre(2, 1, 3));
    EXPECT_EQ(TeamDutyConfig::maxPost(), 2);
    EXPECT_EQ(TeamDutyConfig::minPost(), 3);
    // These are the rights of the top post, 2, and not a union: right 3 of post 1 is missing.
    EXPECT_THAT(TeamDutyConfig::getAllRights().items(), ElementsAre(1, 2, 5));
    EXPECT_TRUE(TeamDutyConfig::getRightsByPost(1).empty());
    EXPECT_EQ(TeamDutyConfig::getLimitNum(1), 4);
    EXPECT_EQ(TeamDutyConfig::getLimitNum(7), 0);

    // Rank decides, not the post number: post 2 has rank 10 and post 3 has rank 1. A post without
    // a row, such as 7, is neither higher nor lower than another.
    EXPECT_TRUE(TeamDutyConfig::isHighRank(2, 3));
    EXPECT_FALSE(TeamDutyConfig::isHighRank(3, 2));
    EXPECT_FALSE(TeamDutyConfig::isHighRank(2, 7));
    EXPECT_FALSE(TeamDutyConfig::isHighRank(7, 2));
}

TEST(ClanRules, AreZeroWithoutTheirRow) {
    // The rules are read from the row with key 0, so this row under key 1 does not count.
    fillTable<TeamConfig>({{"1", row({{"createLv", 8}})}});
    EXPECT_EQ(TeamConfig::createLv(), 0);
    EXPECT_TRUE(TeamConfig::expandArr().none());
    EXPECT_EQ(TeamConfig::expandCost(10), 0);

    fillTable<TeamConfig>(
        {{"0", row({{"createLv", 8}, {"expandArr", "5,10"}, {"expandStep", 5}, {"expandGsCost", 99}})}});
    EXPECT_EQ(TeamConfig::createLv(), 8);
    EXPECT_THAT(TeamConfig::expandArr().items(), ElementsAre("5", "10"));
    // The cost is shared out by the step: 7 / 5 * 99 is 138.6, cut to 138. Dividing whole numbers
    // first would give 99.
    EXPECT_EQ(TeamConfig::expandCost(7), 138);
}

TEST(ClanLevels, AreReachedByTheirThreshold) {
    fillTable<TeamLevelConfig>({{"0", row({{"lv", 1}, {"honor", 10}})}, {"1", row({{"lv", 2}, {"honor", 100}})}});
    fillTable<TeamActiveLevelConfig>(
        {{"0", row({{"activeLv", 1}, {"teamActive", 10}})}, {"1", row({{"activeLv", 2}, {"teamActive", 100}})}});
    // A level is reached at its threshold exactly, so 10 gives 1 and 100 gives 2. Below the first
    // threshold the level is 0, and far above the last it stays 2.
    for (auto [total, level] : {std::pair(9, 0), {10, 1}, {99, 1}, {100, 2}, {5000, 2}}) {
        EXPECT_EQ(TeamLevelConfig::getLvByHonor(total), level) << total;
        EXPECT_EQ(TeamActiveLevelConfig::getLvByActive(total), level) << total;
    }
    EXPECT_THAT(TeamLevelConfig::getAllHonors(), ElementsAre(10, 100));
    EXPECT_EQ(TeamLevelConfig::getHonorByLv(3), 0);
}

TEST(ClanGifts, AreFoundByLevel) {
    // Rows 1 and 3 share level 2, so the lookup by level returns a list.
    fillTable<TeamActiveGiftConfig>(
        {{"0", row({{"id", 1}, {"lv", 2}})}, {"1", row({{"id", 2}, {"lv", 1}})}, {"2", row({{"id", 3}, {"lv", 2}})}});
    EXPECT_EQ(TeamActiveGiftConfig::getNormalAwardByLv(2).size(), 2u);
    fillTable<TeamGiftConfig>({{"0", row({{"lv", 2}, {"type", 0}, {"gift", "a"}})},
                               {"1", row({{"lv", 2}, {"type", 1}, {"gift", "b"}})},
                               {"2", row({{"lv", 2}, {"type", 1}, {"gift", "c"}})}});
    // Type 1 marks the special gift. Two rows match, and the first in the file wins.
    EXPECT_EQ(TeamGiftConfig::getSpecialAwardByLv(2)->gift, "b");
    EXPECT_FALSE(TeamGiftConfig::getNormalAwardByLv(1));
}

// --- Competitions and seasons ------------------------------------------------------------------------------------

TEST(Competition, StartsAtTheTimeOfDayOfItsFirstDate) {
    // Only the first date counts, and of it only the time of day: 20 * 3600 + 30 * 60 + 5 = 73805
    // seconds. A bare "20:30" works too, and an empty text gives 0.
    for (auto [dates, seconds] : {std::pair("2014-1-1 20:30:05,2014-2-1 9:0:0", 73805), {"20:30", 73800}, {"", 0}}) {
        RaceInfoVO race;
        race.sjfw = dates;
        EXPECT_EQ(race.bgTime(), seconds * 1000.0) << dates;
    }
    EXPECT_TRUE(make<RaceInfoVO>()->zddtArray().empty());
}

TEST(KingWeapon, BelongsToTheFirstSeasonThatNamesIt) {
    // Season 1 names no weapons and is passed over; 32 stands in seasons 2 and 3, and the earlier
    // one is returned.
    fillTable<SeasonKingWpConfig>(
        {{"0", row({{"sn", 1}})}, {"1", row({{"sn", 2}, {"wps", "31,32"}})}, {"2", row({{"sn", 3}, {"wps", "32"}})}});
    EXPECT_EQ(SeasonKingWpConfig::getWeaponSeason(32), 2);
    // Entries are compared whole, so 3 does not match the start of "31".
    EXPECT_EQ(SeasonKingWpConfig::getWeaponSeason(3), -1);
    EXPECT_EQ(make<LadderSeasonVO>()->exstarttimestamp(), 0);
}
