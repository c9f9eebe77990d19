/*
 * Feeds small XML documents to the table readers for rooms, robot paths, ladder levels, edition
 * entries, tasks and leaderboards, then inspects the shared instances they fill. Many inputs are
 * out of order, incomplete or refer to something absent, to pin down what is dropped, kept as a
 * name or replaced by a default. Rooms are read in two steps, since schemes refer to modes and
 * modes to maps. Some readers also depend on other shared state, such as the edition number or the
 * language texts, which is set before filling.
 */
#include "config/ActConfig.h"
#include "config/LadderConfig.h"
#include "config/LanManager.h"
#include "config/MapWayPointConfig.h"
#include "config/RoomConfig.h"
#include "config/ShootingConfig.h"
#include "config/TaskConfig.h"
#include "config/TopConfig.h"
#include "hub/PreLoader.h"
#include "platform/scene/Lights.h"

#include <gmock/gmock.h>

using namespace qm;
using testing::ElementsAre;
using testing::IsEmpty;

// --- Rooms -------------------------------------------------------------------------------------------------------

namespace {

// Six numbers make a valid radar entry; a map with five stops the reading, so test maps that
// should load carry this one.
const std::string radar = "<radarmap points='1 0 2 0 1 3'/>";

// The maps argument goes inside the maps element, while rest follows it at the top level, where
// modes and schemes belong. Schemes are filled second because they look up modes that the first
// call has entered.
void fillRooms(const std::string& maps, const std::string& rest = "") {
    Xml file = Xml::parse("<r><common bothTimes='3 5' invincibleTime='4' balanceDiff='2'/>"
                          "<skyboxes><s key='day' value='up down'/></skyboxes><maps>" +
                          maps + "</maps>" + rest + "</r>");
    RoomConfig::fill(file);
    RoomConfig::fillSchemes(file);
}

} // namespace

TEST(RoomTable, ReadsAMapWithItsLightsAndSounds) {
    fillRooms("<m id='7' key='port' size='4000' height='900'>" + radar +
              "<models values='a b' weight='3'/><bombpoints points='1 2 3 4 5 6 700'/><bgcolor color='1 2'/>"
              "<teambattle><team1>1,2,3</team1><team2>4,5,6</team2><team1>7,8,9</team1></teambattle>"
              "<lights><ambient>0xFF8000,0.5</ambient><directional>0,3,4,16,2</directional>"
              "<omni>1,100,200,0,0,1</omni><omni>2,300,400,1,0,0</omni></lights>"
              "<sounds><ambient>wind.mp3,0.4</ambient><item>bell.mp3,1,2,3,0.5,60</item><item>mute</item></sounds>"
              "<skybox key='day'/></m>");
    Ref<MapConfig> map = RoomConfig::instance().maps.getValue("port");
    ASSERT_TRUE(map);
    EXPECT_EQ(map->id, 7);
    EXPECT_THAT(map->models, ElementsAre("a", "b"));
    EXPECT_THAT(map->radarMaps(), ElementsAre(1, 0, 2, 0, 1, 3));
    EXPECT_THAT(map->bombPoints(), ElementsAre(1, 2, 3, 4, 5, 6, 700));
    // Two numbers are too few for a colour, so the whole value stays at zero instead of becoming
    // 1, 2, 0.
    EXPECT_THAT(map->bgColor(), ElementsAre(0, 0, 0));
    // The team1 elements are collected in file order even with a team2 element between them.
    EXPECT_THAT(map->team1Borns, ElementsAre(Vector3{1, 2, 3}, Vector3{7, 8, 9}));
    EXPECT_EQ(map->ambient->colour, 0xFF8000u);
    // The direction (0, 3, 4) has length 5 and is stored divided by it, giving (0, 0.6, 0.8). The
    // tolerance absorbs rounding in that division.
    EXPECT_NEAR((map->directional.at(0)->direction - Vector3{0, 0.6, 0.8}).length(), 0, 1e-12);
    EXPECT_EQ(map->directional.at(0)->intensity, 2);
    ASSERT_EQ(map->omniLights.size(), 2u);
    EXPECT_EQ(map->omniLights[1]->end, 400);
    // The last three numbers of each omni light land in this separate list, at the same index as
    // the light they came with.
    EXPECT_THAT(map->highLightsDirection, ElementsAre(Vector3{0, 0, 1}, Vector3{1, 0, 0}));
    EXPECT_EQ(map->getAmbientSoundConf().at(0).volume, 0.4);
    // The entry "mute" has a name but no position, volume or scale, so it is left out.
    ASSERT_EQ(map->getItemSoundConf().size(), 1u);
    EXPECT_EQ(map->getItemSoundConf()[0].scale, 60);
    EXPECT_THAT(map->skyboxConfig->skyboxes, ElementsAre("up", "down"));
}

TEST(RoomTable, AMapWithoutPlaceOnTheRadarEndsTheReading) {
    EXPECT_THROW(fillRooms("<m key='a'>" + radar + "</m><m key='b'><radarmap points='1 2 3 4 5'/></m><m key='c'>" +
                               radar + "</m>",
                           "<modes><m key='duikang'/></modes>"),
                 FormatError);
    // Map a was entered before b failed, and it stays. Reading stops there, so neither c nor the
    // modes are reached: an exception leaves a partly filled table, not the previous one.
    EXPECT_THAT(RoomConfig::instance().maps.keys(), ElementsAre("a"));
    EXPECT_EQ(RoomConfig::instance().modes.size(), 0);
}

TEST(RoomTable, ReadsModesRulesAndSchemes) {
    // The texts are set first because a rule takes its pattern and name from them by key. The #
    // must survive in the pattern, to be filled later with the target.
    LanManager::instance().setText(Value::record({{"kill_pattern", "# kills"}, {"rule_kill", "Kills"}}));
    fillRooms("<m key='a'>" + radar + "</m><m key='b'>" + radar + "</m><m key='c'>" + radar + "</m>",
              "<modes><m key='duikang' id='0' maps='a gone b' playerNums='8 16'>"
              "<rule key='kill' kills='50 100' times='10'/><rule key='round' times='3' rounds='5'/><rule key='x'/></m>"
              "<m key='shengcun' id='6' maps='a'/><m key='baopo' id='2' maps='c'/></modes>"
              "<schemamaps><s key='all' id='9' ref='duikang shengcun nosuch'/></schemamaps>");
    const RoomConfig& table = RoomConfig::instance();
    Ref<ModeConfig> mode = table.modes.getValue("duikang");
    EXPECT_THAT(mode->maps.keys(), ElementsAre("a", "gone", "b"));
    // A map name without a map keeps its place in the list with a null value, so callers have to
    // test the value and not just the key.
    EXPECT_FALSE(mode->maps.getValue("gone"));
    EXPECT_FALSE(mode->inEvilChannel());
    EXPECT_TRUE(table.modes.getValue("shengcun")->inEvilChannel());

    Ref<RuleConfig> kill = mode->rules.getValue("kill");
    EXPECT_EQ(kill->patternStr, "# kills");
    EXPECT_EQ(kill->ruleName, "Kills");
    // The attribute for the rule's own kind wins over times: kills for the first rule, rounds for
    // the second. A rule with neither has no target at all.
    EXPECT_THAT(kill->winTarget.items(), ElementsAre("50", "100"));
    EXPECT_THAT(mode->rules.getValue("round")->winTarget.items(), ElementsAre("5"));
    EXPECT_TRUE(mode->rules.getValue("x")->winTarget.none());

    EXPECT_THAT(table.schema.getValue("all")->refmapName, ElementsAre("duikang", "shengcun", "nosuch"));
    // Two modes of the scheme use map a, but it is listed once. Map c belongs to a mode that no
    // scheme names, and "gone" has no map to add.
    EXPECT_THAT(table.usableMpas, ElementsAre(table.maps.getValue("a"), table.maps.getValue("b")));
}

// --- Ways of robots ----------------------------------------------------------------------------------------------

TEST(WayPoints, PathsKeepTheirNumberAndNoPointIsInvented) {
    // The first n announces the number of paths, and each later one the number of points in its
    // path. Both can be too high: 5 paths are announced and 3 follow, 9000000 points are announced
    // and 1 follows. The counts stored are those actually found, so nothing is sized by the
    // announced numbers.
    MapWayPointConfig::fill(Xml::parse("<r><n value='5'/><n value='0'/><n value='2'/><p x='1' y='2' z='3' rt='1'/>"
                                       "<p x='4' y='5' z='6' rt='0'/><n value='9000000'/><p x='7'/></r>"));
    const MapWayPointConfig& table = MapWayPointConfig::instance();
    EXPECT_EQ(table.pathNum, 3);
    EXPECT_THAT(table.wayPointNum, ElementsAre(0, 2, 1));
    EXPECT_THAT(table.wpx, ElementsAre(IsEmpty(), ElementsAre(1, 4), ElementsAre(7)));
    EXPECT_EQ(table.runStyle[1][0], 1);
    // The path without points still occupies index 0, so later paths keep their numbers, but it
    // has no first point to serve as a birth place.
    EXPECT_EQ(table.bornPosition[0], std::nullopt);
    EXPECT_EQ(table.bornPosition[1], (Vector3{1, 2, 3}));
    // Filling again starts from nothing. The reference taken above still shows the new state
    // because the instance stays the same.
    MapWayPointConfig::fill(Xml::parse("<r/>"));
    EXPECT_EQ(table.pathNum, 0);
}

// --- Ladder ------------------------------------------------------------------------------------------------------

TEST(LadderLevels, CountTheStepsThatAScoreHasReached) {
    // Builds a level whose four steps lie 250 apart above its starting score: level 2 starts at
    // 1000 and has steps at 1250, 1500, 1750 and 2000.
    auto level = [](int id, int from, const std::string& to) {
        std::string text = "<l id='" + toText(id) + "' pf='" + toText(from) + "' " + to + ">";
        for (int step = 1; step <= 4; ++step) text += "<s nfp='" + toText(from + 250 * step) + "'/>";
        return text + "</l>";
    };
    EXPECT_EQ(LadderConfig::getLevelLockByScore(100), 0);
    // The levels are given out of order, and the highest has no pu, so it is open at the top.
    LadderConfig::fill(Xml::parse("<r maps='1 2'>" + level(3, 2000, "") + level(1, 0, "pu='1000'") +
                                  level(2, 1000, "pu='2000'") + "</r>"));
    EXPECT_THAT(LadderConfig::s().defaultMaps, ElementsAre("1", "2"));
    // 1300 counts four steps of level 1 and one of level 2, hence 5. At 2000 the open level is
    // entered and its four steps count at once, although the first lies at 2250: 4 + 4 + 4 = 12.
    for (auto [score, steps] :
         {std::pair(-5, 0), {100, 0}, {300, 1}, {999, 3}, {1000, 4}, {1300, 5}, {1999, 7}, {2000, 12}, {9000, 12}})
        EXPECT_EQ(LadderConfig::getLevelLockByScore(score), steps) << score;
}

// --- Lobby -------------------------------------------------------------------------------------------------------

TEST(EditionEntries, EachEditionReadsItsOwn) {
    Xml file = Xml::parse("<r><e p='3' name='shared'/><e p='5' name='five'/><e name='none'/></r>");
    struct {
        int32_t edition;
        size_t gifts, rules;
    } const cases[] = {{1, 1, 1}, {0, 1, 1}, {3, 1, 1}, {5, 1, 1}, {7, 0, 1}};
    // The edition is set before filling, since entries are chosen while reading. Sizes do not grow
    // from round to round, so each fill replaces the last. Edition 7 has no entry of its own: the
    // gifts stay empty, the rules do not.
    for (auto& [edition, gifts, rules] : cases) {
        PreLoader::s().PLATFORM = edition;
        ActConfig::fillGifts(file);
        ShootingConfig::fillRules(file);
        EXPECT_EQ(ActConfig::s().codeGifts.size(), gifts) << edition;
        EXPECT_EQ(ShootingConfig::instance().rules.size(), rules) << edition; // for want of own ones the shared
    }
}

TEST(TaskTable, DaysStandByTheLastDigitOfTheirTask) {
    TaskConfig::fill(
        Xml::parse("<r><t><property id='5003' overNum='7'/></t><t><property id='5010' overNum='9'/></t>"
                   "<t><property id='5001' overNum='1'/></t><t><property id='1001' overNum='8'/></t></r>"));
    // Task 5003 goes to index 2 and 5001 to index 0; the missing second day reads 0. 5010 ends in
    // 0 and has no day, and 1001 is outside the series, yet both remain in the task table.
    EXPECT_THAT(TaskConfig::s().continue_days, ElementsAre(1, 0, 7));
    EXPECT_THAT(TaskConfig::s().tasks.keys(), ElementsAre("5003", "5010", "5001", "1001"));

    TaskConfig::fillRewardCost(Xml::parse("<r><k cost='3' reward='1:100 5:200'/><k cost='4' reward='5:300'/></r>"));
    EXPECT_THAT(TaskConfig::s().reward_cost, ElementsAre(3, 4));
    // A reward key joins the zero-based row and the reward kind: "05" is kind 5 in the first row.
    // The values are texts, so the plus sign joins 200 and 300 instead of adding them.
    EXPECT_EQ(TaskConfig::s().reward.getValue("05") + TaskConfig::s().reward.getValue("15"), "200300");
}

TEST(Leaderboards, AKindMayStandUnderSeveral) {
    TopConfig::fill(Xml::parse("<r><t id='1' oid='0'/><t id='2' oid='0'/><t id='5' oid='1 2 9'/></r>"));
    const auto& types = TopConfig::s().topTypes;
    EXPECT_THAT(types.keys(), ElementsAre("1", "2"));
    // Both parents hold the same object, so a change made through one shows under the other.
    // Parent 9 does not exist and is passed over without an error.
    EXPECT_EQ(types.getValue("1")->children.getValue("5"), types.getValue("2")->children.getValue("5"));
    EXPECT_EQ(types.getValue("2")->children.getValue("5")->name, "tt_5");
}
