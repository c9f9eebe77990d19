/*
 * Checks how ServerConfig picks one server from a JSON text and how ZServerConfig derives relay
 * addresses and nickname prefixes from an XML document. Both keep their result in static state:
 * choose() fills the first, initialize() the second. ZServerConfig finds its own group by the
 * server_uri held in ServerConfig, so that has to be set before initialize() runs.
 */
#include "config/ZServerConfig.h"
#include "platform/core/Errors.h"
#include "platform/data/Xml.h"
#include "platform/services/Settings.h"
#include "zgamenet/logicServerData/Battle.h"

#include <gmock/gmock.h>

using namespace qm;
using testing::ElementsAre;

// The hosts must be set before builtIn() is called, because it puts them into the text that
// choose() reads.
TEST(ServerConfig, BuiltInConfigurationTakesTheHostsOfTheSettings) {
    Settings::set("server.host", "game.test");
    Settings::set("resource.host", "https://files.test");
    ServerConfig::choose(ServerConfig::builtIn(), "test", "test1");
    const ServerConfig::Statics& config = ServerConfig::s();
    EXPECT_EQ(config.res_url, "https://files.test/mobile/tempResource1/");
    EXPECT_EQ(config.res_version, "version");
    EXPECT_EQ(config.server_uri, "game.test");
    ASSERT_EQ(config.channel_server_urls.size(), 5u);
    EXPECT_EQ(config.channel_server_urls[0], (ChannelServerUrls{"game.test:1930", {""}}));
    EXPECT_EQ(config.channel_server_urls[4], (ChannelServerUrls{"game.test:1934", {"game.test:1907"}}));
    EXPECT_EQ(ServerConfig::backupRoot(), "https://files.test/mobile/tempResource/");

    // A configuration in the settings takes the place of the whole built-in one. The reference
    // from above sees the new choice, and the five channels of the old one are gone.
    Settings::set("server.config", "{'test':{'test1':{'uri':'other'}}}");
    ServerConfig::choose(ServerConfig::builtIn(), "test", "test1");
    EXPECT_EQ(config.server_uri, "other");
    EXPECT_TRUE(config.channel_server_urls.empty());
}

TEST(ServerConfig, ChannelsEndAtTheFirstGap) {
    // There is no chn2, so reading stops after chn1 and chn3 is not reached.
    std::string text = R"({"p590":{"S7":{"uri":"u","res":"r/","ver":"3","chn0":{"mxs":"*:1","txs1":"*:*","txs2":"x"},)"
                       R"("chn1":{"mxs":"b"},"chn3":{"mxs":"c"}}}})";
    ServerConfig::choose(text, "p590", "S7");
    const auto& channels = ServerConfig::s().channel_server_urls;
    ASSERT_EQ(channels.size(), 2u);
    // clone() puts the given host in place of a "*" before the colon; a "*" as port stays.
    EXPECT_EQ(channels[0].clone("srv"), (ChannelServerUrls{"srv:1", {"srv:*"}}));
    EXPECT_THROW(ServerConfig::choose(text, "p590", "S8"), FormatError);
    EXPECT_THROW(ServerConfig::choose(text, "test", "S7"), FormatError);
    EXPECT_THROW(ServerConfig::choose("{", "test", "S7"), FormatError);
}

TEST(ServerConfig, AccountIdsNameTheirStateServer) {
    // The number after the last hyphen counts, so "a-b-3" gives 3. Without a hyphen the whole text
    // is read, and where no number is found the id is 0.
    for (auto [aid, id] : {std::pair{"abc-12", 12}, {"a-b-3", 3}, {"abc", 0}, {"12", 12}, {"a-", 0}})
        EXPECT_EQ(ServerConfig::getStateServerId(aid), id) << aid;
    EXPECT_EQ(ServerConfig::appendStateServerId("abc"), "abc-0");
    ZServerConfig::s()._stateServerId = 2;
    EXPECT_EQ(ServerConfig::appendStateServerId("abc"), "abc-2");
}

class ZServerConfigTest : public testing::Test {
protected:
    // Group two holds servers a to d; b has battle server id 0 and d an unknown mode. The show
    // value is set on server a.
    static void read(const std::string& server, const std::string& show = "istrue") {
        ServerConfig::s().server_uri = server;
        ZServerConfig::initialize(Xml::parse(
            "<z><limits max_zserver_num_per_server='3'/>"
            "<modes><m type='online_mode'><c mxs='*:1' txs1='*:11'/><c mxs='*:2' txs1='*:12'/><c "
            "mxs='*:3'/></m></modes>"
            "<groups><g><s uri='z' name='Z-' mode_type='online_mode' battle_server_id='9' state_server_id='1'/></g>"
            "<g><s uri='a' name='East-' mode_type='online_mode' battle_server_id='5' state_server_id='1' show='" +
            show +
            "'/><s uri='b' name='West-' mode_type='online_mode' battle_server_id='0' state_server_id='2'/>"
            "<s uri='c' mode_type='online_mode' battle_server_id='2' state_server_id='3'/>"
            "<s uri='d' mode_type='unknown' battle_server_id='1' state_server_id='4'/></g></groups></z>"));
    }
};

TEST_F(ZServerConfigTest, RelayIdsCountBattleServersOnly) {
    read("a");
    EXPECT_EQ(ZServerConfig::stateServerId(), 1);
    // With 3 relays per server, id / 3 picks the battle server and id % 3 the channel. Id 2 is the
    // third channel of a; id 4 is the second channel of c, as b does not count.
    EXPECT_EQ(ZServerConfig::getBattleServerChannelUrls(2).MAIN_Z_SERVER_URL, "a:3");
    EXPECT_EQ(ZServerConfig::getBattleServerChannelUrls(4), (ChannelServerUrls{"c:2", {"c:12"}}));
    for (int32_t unknown : {-1, 6, 9, INT32_MAX})
        EXPECT_EQ(ZServerConfig::getBattleServerChannelUrls(unknown), ChannelServerUrls()) << unknown;
    // The id is divided by this number, so zero must lead to the empty answer.
    ZServerConfig::s().maxZServerNumPerServer = 0;
    EXPECT_EQ(ZServerConfig::getBattleServerChannelUrls(1), ChannelServerUrls());
}

TEST_F(ZServerConfigTest, NicknamesCarryThePrefixOfTheirServer) {
    EXPECT_EQ(ZServerConfig::getNewNickNameWithStateServerPrefix(1, "Ace"), "Ace");
    read("a");
    // State server ids start at 1, so id 2 finds its prefix at index 1. Servers without a name
    // have an empty prefix.
    EXPECT_THAT(ZServerConfig::s().prefix_server, ElementsAre("East-", "West-", "", ""));
    EXPECT_EQ(ZServerConfig::getNewNickNameWithStateServerPrefix(2, "Ace"), "West-Ace");
    EXPECT_EQ(ZServerConfig::getNewNickNameWithStateServerPrefix(2, ""), "");
    EXPECT_EQ(ZServerConfig::getNewNickNameWithStateServerPrefix(5, "Ace"), "Ace");
    EXPECT_EQ(ZServerConfig::getServerChanelName(0), "");
    PlayerName player;
    player.sid = 2;
    // With no name set the result is the bare prefix, whereas the call above leaves an empty name
    // empty.
    EXPECT_EQ(ZServerConfig::getNewNickName(player), "West-");
}

TEST_F(ZServerConfigTest, PrefixOnlyWhenSwitchedOn) {
    // Only the exact word "istrue" switches prefixes on. "True" leaves nicknames plain, but the
    // channel name can still be asked for.
    read("a", "True");
    EXPECT_EQ(ZServerConfig::getNewNickNameWithStateServerPrefix(2, "Ace"), "Ace");
    EXPECT_EQ(ZServerConfig::getServerChanelName(1), "East-");
}

TEST_F(ZServerConfigTest, AServerOfNoGroupStandsAlone) {
    // A server outside the groups gets state id 1 and serves the relay channels from its own host:
    // id 1 is the second channel, port 2.
    read("elsewhere");
    EXPECT_EQ(ZServerConfig::stateServerId(), 1);
    EXPECT_EQ(ZServerConfig::getBattleServerChannelUrls(1).MAIN_Z_SERVER_URL, "elsewhere:2");
    EXPECT_EQ(ZServerConfig::getServerChanelName(1), "");
}
