#include "sample/SampleServer.h"

#include "config/ServerConfig.h"
#include "config/ZServerConfig.h"
#include "platform/data/Xml.h"
#include "platform/loop/Clock.h"
#include "platform/services/Settings.h"
#include "platform/services/TurnUntil.h"
#include "platform/services/UrlLoader.h"

#include <gmock/gmock.h>

#include <fstream>

namespace qm::sample {
namespace {

struct Loaded {
    explicit Loaded(const std::string& address) {
        for (std::string_view type : {UrlLoader::COMPLETE, UrlLoader::IO_ERROR})
            loader->addEventListener(type, [this](Event& event) { end = event.type; });
        loader->load(address);
        turnUntil([this] { return !end.empty(); });
    }
    Ref<UrlLoader> loader = make<UrlLoader>();
    std::string end;
};

TEST(SampleServers, TheClockGoesOnWhenTheMachinesIsSetBack) {
    StepClock clock;
    const World world;
    const double before = world.time();
    clock.setWall(Clock::wallMs() - 3'600'000);
    EXPECT_EQ(world.time(), before);
    clock.advance(1000);
    EXPECT_EQ(world.time(), before + 1000);
}

TEST(SampleServers, TheConfigurationIsAllThatAClientNeeds) {
    const std::filesystem::path tree = Settings::folder() / "tree";
    std::filesystem::create_directories(tree / "mobile/tempResource1/assets");
    std::ofstream(tree / "mobile/tempResource1/assets/a.7.png") << "picture";
    std::filesystem::create_directories(tree / "mobile/tempResource1/config.version");
    ByteArray versions(
        std::string_view("<list><i key=\"a\" value=\"1\"/><i key=\"zserver_zserver\" value=\"3\"/></list>"));
    versions.deflate();
    std::ofstream(tree / "mobile/tempResource1/config.version/versionversion.2.qmdt") << versions.toString();
    Ref<SampleServer> server = make<SampleServer>(SampleServer::Options{tree, {}});
    server->start();
    Settings::addDefaults(server->config());

    ServerConfig::choose(ServerConfig::builtIn(), "test", "test1");
    const std::string& root = ServerConfig::s().res_url;
    const Loaded picture(root + "assets/a.7.png");
    EXPECT_EQ(picture.loader->text(), "picture");
    EXPECT_EQ(picture.loader->bytesTotal(), 7);
    for (const char* outside : {"assets/none.png", "../../../healthCheck", "%2e%2e/%2e%2e/%2e%2e/settings"})
        EXPECT_EQ(Loaded(root + outside).end, UrlLoader::IO_ERROR) << outside;

    // Clients keep files by their versions, and the server list has the ports of this run.
    const Loaded known(root + "config.version/versionversion." + *Settings::text("extension.configVersion") + ".qmdt");
    known.loader->data()->inflate();
    const std::vector<Xml> entries = Xml::parse(known.loader->data()->toString()).children();
    EXPECT_EQ(entries.at(0).attr("value"), "1");
    EXPECT_NE(entries.at(1).attr("value"), "3");

    const Loaded list(root + "config.version/zserver/zserver.3.qmdt");
    list.loader->data()->inflate();
    ZServerConfig::initialize(Xml::parse(list.loader->data()->toString()));
    ASSERT_EQ(server->channels.size(), 5u);
    const ChannelServerUrls battle = ZServerConfig::getBattleServerChannelUrls(1);
    EXPECT_EQ(battle, ServerConfig::s().channel_server_urls.at(3));
    EXPECT_EQ(battle.MAIN_Z_SERVER_URL, "localhost:" + toText(server->channels[3].port));
    server->dispose();
}

} // namespace
} // namespace qm::sample
