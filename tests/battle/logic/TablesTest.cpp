// What the render side sends before a battle fills this worker's tables and clock.
#include "tools/content/Tables.h"
#include "battle/protocol/LogicCtrlCmdData.h"
#include "config/AbilityConfig.h"
#include "config/AnimConfig.h"
#include "config/BoxConfig.h"
#include "config/ChallengeConfig.h"
#include "config/GameBoxConfig.h"
#include "config/LanManager.h"
#include "config/MapWayPointConfig.h"
#include "config/MonsterConfig.h"
#include "config/PropConfig.h"
#include "config/ResourceUrl.h"
#include "config/RoomConfig.h"
#include "hub/QMGameEngine.h"
#include "mvc/vo/challenge/ChallengeLevel.h"
#include "mvc/vo/player/PlayerVO.h"
#include "tests/battle/logic/LogicWorker.h"
#include "tools/content/makers.h"

#include <gmock/gmock.h>

using namespace qm;
using testing::IsEmpty;

namespace {

// The fixture joins the table sources with one worker, so that a test can send a command as the
// render side would and then look at the configs it has filled. Members are built in the order of
// their declaration, so the sources are there before the worker.
struct LogicTables : testing::Test {
    template <class Data, class... Members>
    void send(int32_t type, Members... members) {
        // Each argument is a pair of a member pointer and its value, and the fold over the comma
        // assigns them from left to right. A field that no pair names keeps what `make` gave it.
        // Data must be spelled out by the caller, as it can't be deduced from the pairs.
        auto data = make<Data>();
        ((data.get()->*members.first = members.second), ...);
        worker.send(type, data);
    }
    // Goes from the sources through the text that `makeTable` gives to the parsed form which the
    // config commands carry.
    Xml table(const char* path) { return Xml::parse(makeTable("content", sources, path)); }

    Tables sources{"content/tables"};
    LogicWorker worker;
};

} // namespace

TEST_F(LogicTables, AreFilledByCommandsOfTheRenderSide) {
    using Cmd = LogicCtrlCmd;
    // The texts go as a record with one field for each key, not as Xml like the tables below.
    auto language = Value::record();
    for (const auto& [key, text] : sources.texts) language.set(key, text);
    send<LanguageData>(Cmd::TYPE_LANGUAGE_DATA, std::pair(&LanguageData::language, language));
    send<ServerConfigData>(Cmd::TYPE_SERVER_CONFIG_DATA,
                           std::pair(&ServerConfigData::res_url, std::string("http://root/")));
    send<VersionConfigData>(
        Cmd::TYPE_VERSION_CONFIG_DATA,
        std::pair(&VersionConfigData::versionConfig, Xml::parse(R"(<v><a key="soundCha" value="7"/></v>)")));
    // These three share one kind of data, so only the command's type tells the worker which config
    // is meant. The first entry names `std::pair` because the type of the list is deduced from it;
    // the braced ones follow that type.
    for (const auto& [type, path] : {std::pair(Cmd::TYPE_PROP_CONFIG_DATA, "props/props"),
                                     {Cmd::TYPE_ABILITY_CONFIG_DATA, "ability/abilities"},
                                     {Cmd::TYPE_BOX_CONFIG_DATA, "box/box"}})
        send<PropConfigData>(type, std::pair(&PropConfigData::propConfig, table(path)));
    send<AnimConfigData>(Cmd::TYPE_ANIM_CONFIG_DATA, std::pair(&AnimConfigData::animConfig, table("anim/animConfig")),
                         std::pair(&AnimConfigData::evilAnimConfig, table("anim/animEvilConfig")),
                         std::pair(&AnimConfigData::showAnimConfig, table("anim/animShowConfig")));
    send<MonsterConfigData>(Cmd::TYPE_MONSTER_CONFIG_DATA,
                            std::pair(&MonsterConfigData::monsterConfig, table("Survive/monster")),
                            std::pair(&MonsterConfigData::monsterAnimConfig, table("anim/animNPCConfig")));
    send<RoomConfigData>(Cmd::TYPE_ROOM_CONFIG_DATA, std::pair(&RoomConfigData::roomConfig, table("roomConfig")));
    send<ChallengeConfigData>(Cmd::TYPE_CHALLENGE_CONFIG_DATA,
                              std::pair(&ChallengeConfigData::challengeConfig, table("challenge/challenge")));
    send<MapWayPointConfigData>(Cmd::TYPE_MAP_WAY_POINT_CONFIG_DATA,
                                std::pair(&MapWayPointConfigData::mapWayPointConfig, table("mapxml/gongdi")));
    EXPECT_THAT(worker.said(), IsEmpty()); // no errors

    // Two commands meet here: the root comes from the server config, the 7 from the version entry
    // `soundCha`.
    EXPECT_EQ(ResourceUrl::characterSound(), "http://root/assets/sound/character.7/");
    EXPECT_TRUE(PropConfig::instance().getWeapon(305));
    EXPECT_GE(AbilityConfig::instance().props.getValue("2501").size(), 1);
    EXPECT_GT(BoxConfig::instance().boxes.size(), 0);
    EXPECT_GT(AnimConfig::s().anims.size(), 0);
    EXPECT_FALSE(AnimConfig::s().evilAnims.empty());
    EXPECT_EQ(MonsterConfig::s().monsters.size(), 6);
    EXPECT_GT(MonsterConfig::s().animations.size(), 0);
    // The room table was sent before the challenge table, and the level's map must be the one that
    // RoomConfig holds under the same key.
    const Ref<ChallengeLevel> level = ChallengeConfig::s().challenges.getValueAtIndex(0);
    EXPECT_EQ(level->map, RoomConfig::instance().maps.getValue(level->map->key));
    EXPECT_TRUE(level->primaryWeapon);
    EXPECT_GT(MapWayPointConfig::instance().pathNum, 0);

    // A second send replaces the paths of the first, as the numbers are compared whole. Three p
    // give only two paths, because the first has no q before the next p. The second p is followed
    // by two q and the last by one, hence 2 and 1, and the path at index 1 begins at x = 3.
    send<MapWayPointConfigData>(
        Cmd::TYPE_MAP_WAY_POINT_CONFIG_DATA,
        std::pair(&MapWayPointConfigData::mapWayPointConfig,
                  Xml::parse(R"(<w><p value="2"/><p value="2"/><q x="1"/><q x="2"/><p value="1"/><q x="3"/></w>)")));
    EXPECT_EQ(MapWayPointConfig::instance().wayPointNum, (std::vector<int32_t>{2, 1}));
    EXPECT_EQ(MapWayPointConfig::instance().bornPosition[1]->x, 3);
}

TEST_F(LogicTables, ServerTimeIsCorrectedByTheWorkersClockDifference) {
    const auto now = static_cast<int32_t>(Clock::runtimeMs());
    // A clock 80 ahead gets no bias and one 150 ahead gets all of its 150 back, while one that is
    // behind gets none. The server time then comes to 5e12 - 80, 5e12 and 5e12 + 150.
    struct {
        int32_t ahead, bias;
    } clocks[] = {{80, 0}, {150, 150}, {-150, 0}};
    // All cases go to the same worker, so the last one also shows that a bias of 150 returns to 0.
    // `now` is read once before the loop, and the exact comparison holds only while the clock
    // stands still.
    for (auto [ahead, bias] : clocks) {
        send<ServerTimeData>(LogicCtrlCmd::TYPE_SERVER_TIME_DATA, std::pair(&ServerTimeData::lrtlTime, now + ahead),
                             std::pair(&ServerTimeData::serverTime, 5e12), std::pair(&ServerTimeData::rttToServer, 40));
        EXPECT_EQ(QMGameEngine::s().timeBias, bias);
        EXPECT_EQ(QMGameEngine::getServerTime(), 5e12 - ahead + bias);
    }
}
