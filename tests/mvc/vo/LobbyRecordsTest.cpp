/*
 * Checks the smaller records behind the lobby: room settings, ladder, abilities, tasks, challenge
 * stages, range awards, activity tips, badges and team events. Most tests build a record from a
 * short XML text or from plain fields and compare what it derives. Several results depend on texts
 * in LanManager or on entries in PropConfig and RoomConfig, so these are filled before the record
 * is read or parsed. The tests share no fixture and set up such global state themselves.
 */
#include "config/LanManager.h"
#include "config/PropConfig.h"
#include "config/RoomConfig.h"
#include "hub/QMGameEngine.h"
#include "mvc/events/TeamEvents.h"
#include "mvc/vo/ability/AbilityVO.h"
#include "mvc/vo/act/ActivityVO.h"
#include "mvc/vo/AmberCrestVO.h"
#include "mvc/vo/challenge/ChallengeLevel.h"
#include "mvc/vo/commodity/WeaponVO.h"
#include "mvc/vo/ladder/LadderVO.h"
#include "mvc/vo/player/PlayerVO.h"
#include "mvc/vo/room/RoomSetVO.h"
#include "mvc/vo/shootRange/ShootAwardVO.h"
#include "mvc/vo/task/TaskVO.h"
#include "platform/loop/Clock.h"

#include <gmock/gmock.h>

using namespace qm;
using testing::ElementsAre;

// The mode is recognised by its displayed text, so the texts have to be set before any name is
// compared. The id alone is not enough: 8 gives type 2 with "Infection" but 0 with "Survival", and
// "Variant" gives 2 with 14 but 0 with 6.
TEST(RoomSettings, ModeTypeFollowsNameAndId) {
    LanManager::instance().setText(Value::record({{"shenghua", "Infection"},
                                                  {"shengcun", "Survival"},
                                                  {"evilVariability", "Variant"},
                                                  {"pvebianyi", "Variants"},
                                                  {"rule_round", "Rounds"}}));
    for (auto [id, name, type] : {std::tuple(0, "Infection", 0),
                                  {8, "Infection", 2},
                                  {14, "Infection", 2},
                                  {6, "Infection", 1},
                                  {6, "Survival", 1},
                                  {14, "Survival", 2},
                                  {8, "Survival", 0},
                                  {14, "Variant", 2},
                                  {6, "Variant", 0},
                                  {8, "TrainMode", 0}}) {
        auto settings = make<RoomSetVO>();
        // The id has to come first, because setting the name is the step that works out modeType
        // from both.
        settings->modeId = id;
        settings->setModeName(name);
        EXPECT_EQ(settings->modeType, type) << id << " " << name;
    }
    EXPECT_EQ(RoomSetVO::modeNameIndex("Variant"), 14);
    EXPECT_EQ(RoomSetVO::modeNameKey("Survival"), "shengcun");
    // Unknown values give -1 where an index is asked for and an empty text where a key is asked
    // for.
    EXPECT_EQ(RoomSetVO::modeKeyIndex(15), -1);
    EXPECT_EQ(RoomSetVO::modeKeyByIndex(-1), "");
    // Mode 14 has no weapon index, yet weaponByModeId still has a text for it. Going through the
    // index, as the line for mode 12 does, would therefore not work here.
    EXPECT_EQ(RoomSetVO::weaponIdByModeId(14), -1);
    EXPECT_EQ(RoomSetVO::weaponByModeId(14), "Variants");
    EXPECT_EQ(RoomSetVO::weaponByIndex(RoomSetVO::weaponIdByModeId(12)), "pkzhandou");
    EXPECT_EQ(RoomSetVO::weaponByName("baopozhandou"), 11);
    // The rule is matched by its displayed text "Rounds"; something that only resembles its key is
    // not found.
    EXPECT_EQ(RoomSetVO::winRuleIndex("Rounds"), 2);
    EXPECT_EQ(RoomSetVO::winRuleIndex("round"), -1);
}

TEST(Ladder, LevelsAndTheCostOfLeaving) {
    // Below 2000 points the rank does not lift the level: 1999 with rank 50 stays at 5. From 2000
    // on, a rank up to 100 gives 7 and 101 gives 6, and rank 0 counts as within the hundred. A
    // negative rank gives level 1 whatever the points.
    for (auto [points, rank, level] : {std::tuple(999, 0, 1),
                                       {1000, 0, 2},
                                       {1999, 50, 5},
                                       {2000, 101, 6},
                                       {2000, 100, 7},
                                       {2000, 0, 7},
                                       {-1, 0, 1},
                                       {2000, -1, 1}})
        EXPECT_EQ(LadderVO::getLevel(points, rank), level) << points << " " << rank;

    StepClock clock;
    // Server time and local runtime are set together, so that the durations below are measured
    // from exactly 1.4e12.
    QMGameEngine::s().serverTime = 1.4e12;
    QMGameEngine::s().lastReqTimeLocalTime = toInt32(double(Clock::runtimeMs()));
    // This has to be checked before a player is set. With a player, a start at 0 would lie far
    // more than ten seconds back and cost points.
    EXPECT_EQ(LadderVO::getQuitPoint(0), 0); // nobody plays
    QMGameEngine::s().chaPlayer = make<PlayerVO>();
    // Leaving is free for ten seconds, limit included: 10,000 ms cost nothing, 10,001 ms cost 10
    // points.
    EXPECT_EQ(LadderVO::getQuitPoint(1.4e12 - 10000), 0);
    EXPECT_EQ(LadderVO::getQuitPoint(1.4e12 - 10001), 10);
}

TEST(Abilities, AreMadeByName) {
    // The name in the XML selects the class to create. The cast gives an empty reference for any
    // other class, so it is asserted before the fields are read.
    auto fire = AbilityVO::createVO(Xml::parse("<a id='3' name='missile' mainAction='normal'><shuxing gjl='30'/>"
                                               "<dx b='1' a='-2'/><rate x='0.5' y='0.7'/><xishu ssb='0.4'/></a>"))
                    .as<FireAbilityVO>();
    ASSERT_TRUE(fire);
    EXPECT_EQ(fire->mainAction, "normal");
    EXPECT_EQ(fire->harmfulness, 30);
    EXPECT_THAT(fire->dx, ElementsAre(1, -2));
    // The list starts with a 0, so x is found at index 1 and y at index 2, whereas dx has no such
    // leading entry.
    EXPECT_THAT(fire->rate, ElementsAre(0, 0.5, 0.7));
    auto aim = AbilityVO::createVO(Xml::parse("<a name='aim'><shuxing stats='1 0.5'/></a>")).as<AimAbilityVO>();
    EXPECT_THAT(aim->stats, ElementsAre(1, 0.5));
    // An unknown name gives an empty reference instead of a general ability.
    EXPECT_FALSE(AbilityVO::createVO(Xml::parse("<a name='flying'/>")));
}

TEST(Tasks, CopiesKeepTheirOwnProgress) {
    auto task = make<NormalTaskVO>();
    task->xmlToData(Xml::parse("<t><property id='1001' overNum='3' reward='9991:100 9994:50' mapName='dock'/></t>"));
    auto copy = task->clone().as<NormalTaskVO>();
    // Progress is changed on the copy alone, because a clone that shared its state would show up
    // in the original. The fields read from the XML must still arrive in the copy.
    copy->progress = 2;
    EXPECT_EQ(task->progress, 0);
    EXPECT_EQ(copy->mapName, "dock");
    EXPECT_EQ(copy->reward, task->reward);
    // Rewards are pairs of id and number separated by spaces, so "9994:50" is the entry at index
    // 1.
    EXPECT_EQ(copy->reward.at(1).num, 50);
}

TEST(Challenges, StagesWithRobotsAndWeapons) {
    auto rifle = make<WeaponVO>();
    rifle->id = 305;
    PropConfig::instance().weapons.push("305", rifle);
    // The map is stored under its name but the stage refers to it by id 4, so it is found by that
    // field and not by its key. Weapon and map are registered first because parsing replaces the
    // ids by references.
    auto map = make<MapConfig>("dock");
    map->id = 4;
    RoomConfig::instance().maps.push("dock", map);
    auto stage = ChallengeLevel::valueOfXML(Xml::parse(
        "<c id='2' mapId='4' times='60 90 120' bornPs='1,2,3,90' pWid='305 -1' sWid='777 5'>"
        "<aiTeammate><ai round='1' tmIds='2501' tmWids='305' tmPs='0,0,0,0' AILevel='2'/></aiTeammate>"
        "<rounds><round enemyIds='2502 2503' enemyWids='1 305' enemyPs='1,2,3,4 5,6,7,8' AILevel='3'/></rounds></c>"));
    EXPECT_EQ(stage->map, map);
    // The last of the four numbers is the direction; the first three are the place.
    EXPECT_EQ(stage->bornDir, 90);
    // The number after the weapon's id is its ammunition. It is written to a copy, since setting
    // it on the catalogue entry would change that rifle everywhere it is used.
    EXPECT_EQ(stage->primaryWeapon->ammoNumber, -1);
    EXPECT_NE(stage->primaryWeapon, rifle);
    EXPECT_FALSE(stage->secondWeapon); // not in the catalogue
    EXPECT_FALSE(stage->knife);
    EXPECT_EQ(stage->teammate.at(0).round, 1);
    // Rounds are counted from 0 here, so a single round exists at 0 only. Asserted because the
    // enemies of that round are read next.
    ASSERT_TRUE(stage->isRoundExist(0));
    EXPECT_FALSE(stage->isRoundExist(1) || stage->isRoundExist(-1));
    // Ids, weapons and places are matched by their order: the second robot gets 2503, 305 and
    // "5,6,7,8", hence y = 6 and direction 8. The level is given once for the whole round.
    const ChallengeAI& second = stage->enemy[0].ai.at(1);
    EXPECT_EQ(std::tuple(second.roleId, second.wId, second.pos.y, second.dir, second.aiLevel),
              std::tuple(2503, 305, 6, 8, 3));
}

TEST(ShootingRange, NamesWhatItGives) {
    LanManager::instance().setText(Value::record(
        {{"rmb", "money"}, {"rifle", "Rifle"}, {"card", "Card"}, {"numDays", "(# days)"}, {"forever1", "!"}}));
    // The name of the goods is a text key, so "rifle" is shown as "Rifle". The type decides the
    // form of the award's name further down: type 4 shows a duration, type 12 a number.
    for (auto [id, type, name] : {std::tuple(305, 4, "rifle"), {2201, 12, "card"}}) {
        auto goods = make<WeaponVO>();
        goods->id = id;
        goods->type = type;
        goods->name = name;
        PropConfig::instance().weapons.push(toText(id), goods);
    }
    // A weapon's name tells the days, or the text for ever when they are -1, and leaves out the
    // number 5. The log line has the number in every case. Id 77 has no entry: its name is empty,
    // but the log still holds ":5".
    for (auto [id, days, name, log] : {std::tuple(9990, 7, "moneyX5", "money:5"),
                                       {305, 7, "Rifle(7 days)", "Rifle:5"},
                                       {305, -1, "Rifle!", "Rifle:5"},
                                       {2201, -1, "CardX5", "Card:5"},
                                       {77, 7, "", ":5"}}) {
        auto award = make<ShootAwardVO>();
        award->id = id;
        award->sl = 5;
        award->cxts = days;
        EXPECT_EQ(award->name(), name) << id;
        EXPECT_EQ(award->awardLogString(), log) << id;
    }
}

TEST(Activities, TipsLoseTheirFirstLineEnd) {
    auto tip = make<ActTipVo>();
    // The carriage returns are written as &#13; because an XML parser turns a literal CR LF into a
    // plain LF. The first pair is dropped and the second becomes a single "\n".
    tip->parserXml(Xml::parse("<tip x='3'>&#13;\none&#13;\ntwo</tip>"));
    EXPECT_EQ(tip->tip, "one\ntwo");
}

TEST(AmberCrest, NamesItsBadge) {
    // The second argument is the number in the name, the third adds "_year" and the fourth
    // "_high", which comes first in the text. If either of the first two is 0, there is no badge
    // and the name is empty.
    EXPECT_EQ(AmberCrestVO(1, 3, 1, 1).assetName(), "icon.Amber3_high_year");
    EXPECT_EQ(AmberCrestVO(1, 3, 0, 1).assetName(), "icon.Amber3_high");
    EXPECT_EQ(AmberCrestVO(1, 3, 1).assetName(), "icon.Amber3_year");
    EXPECT_EQ(AmberCrestVO(0, 3, 1).assetName() + AmberCrestVO(1, 0).assetName(), "");
}

TEST(TeamEvents, CanBeCompletedAndSentOn) {
    auto event = make<TeamEvents>(TeamEvents::ASSIGN_AWARD);
    // The award is set after construction, so a clone made from the event's type alone would lose
    // it. The cast also shows that the copy keeps its class.
    event->awardName = "medal";
    auto copy = event->clone().as<TeamEvents>();
    ASSERT_TRUE(copy);
    EXPECT_EQ(copy->awardName, "medal");
    EXPECT_TRUE(copy->bubbles);
}
