/*
 * Takes the network manager through connecting, asking, moving between zones and fighting a
 * battle, against a sample server on a scripted net. The fixture connects the player to the first
 * channel, so a test starts with "connected" in heard. The server's answers arrive when the clock
 * is advanced, and the callbacks add a word to heard that tells success from failure. Manager,
 * configuration and player are reached through singletons, and what a move changes is read back
 * from them.
 */
#include "zgamenet/ZNetManager.h"

#include "config/ServerConfig.h"
#include "hub/QMGameEngine.h"
#include "mvc/base/RoomModel.h"
#include "mvc/facade/ApplicationFacade.h"
#include "mvc/vo/player/PlayerVO.h"
#include "platform/loop/Clock.h"
#include "sample/SampleServer.h"
#include "zgamenet/logicServerData/Root.h"
#include "zgamenet/ZChannelNetConnection.h"
#include "zgamenet/zgame/ZGameSession.h"
#include "znet/relay/ScriptedNet.h"

#include <gmock/gmock.h>

using testing::ElementsAre;

namespace qm {
namespace {

// Registered under the name "RoomProxy", it writes down the battle calls in order, so a missing,
// doubled or misplaced call shows in one text.
struct RoomLists : Proxy, RoomModel {
    RoomLists() : Proxy("RoomProxy") {}
    void enterBattle() override { calls += "enter "; }
    void exitBattle() override { calls += "exit "; }
    std::string calls;
};

/// A player connected to the sample server's first channel.
struct Network : testing::Test {
    Network() {
        net->use();
        server->start();
        // The addresses go into the configuration before the manager connects, since url(0) is
        // read from there. The player exists by then too, and later tests find their broadcast id
        // in it.
        for (const auto& channel : server->channels)
            ServerConfig::s().channel_server_urls.push_back({at(channel.port), {at(channel.broadcastPort)}});
        ApplicationFacade::getInstance().registerProxy(room);
        QMGameEngine::s().chaPlayer = make<PlayerVO>();
        manager.initStateServerChannelZNet(url(0), [this] { hear("connected"); }, [this] { hear("failed"); });
        clock.advance(100);
    }
    static std::string at(int port) { return "localhost:" + toText(port); }
    static const ChannelServerUrls& url(size_t channel) { return ServerConfig::s().channel_server_urls[channel]; }
    ZNetManager::Callback hears(const char* what) {
        return [this, what] { hear(what); };
    }
    void hear(const char* what) { heard.push_back(what); }
    /// On which channel the server would reach the player.
    Ref<RelayHost> relay(int channel) {
        return server->world.relays.at(server->channels[static_cast<size_t>(channel)].port);
    }

    StepClock clock;
    // Declared before the server, which is built with this net.
    Ref<ScriptedNet> net = make<ScriptedNet>();
    Ref<sample::SampleServer> server = make<sample::SampleServer>(sample::SampleServer::Options{{}, net});
    Ref<RoomLists> room = make<RoomLists>();
    ZNetManager& manager = ZNetManager::instance();
    std::vector<std::string> heard;
};

TEST_F(Network, AsksTheServerAndHearsItsAnswer) {
    ASSERT_THAT(heard, ElementsAre("connected"));
    double time = 0;
    manager.registerServerNotifyHandler([&](const Value& message) {
        if (auto answer = message.as<ServerTime>()) time = answer->time;
    });
    server->world.setTime(1'500'000'000'000);
    manager.notifyServer(ServerTime::serverletName);
    EXPECT_EQ(time, 0) << "not inside the call";
    clock.advance(10);
    EXPECT_EQ(time, 1'500'000'000'000);
}

struct Handlers : Object {
    void first(const Value&) {
        // While the message is still being handed out, this drops itself and third and adds late.
        // A newly bound handler has to match an older one with the same object and method, or the
        // removals would find nothing.
        heard += "1";
        ZNetManager::instance().removeServerNotifyHandler(bind(this, &Handlers::first));
        ZNetManager::instance().removeServerNotifyHandler(bind(this, &Handlers::third));
        ZNetManager::instance().registerServerNotifyHandler(bind(this, &Handlers::late));
    }
    void second(const Value&) { heard += "2"; }
    void third(const Value&) { heard += "3"; }
    void late(const Value&) { heard += "L"; }
    void failing(const Value&) {
        // The throw leaves this text behind: after a message without errors it reads "outside",
        // after this one it still names the place.
        ZNetManager::s().ServerMsgStackInfo = "RoomProxy.SetRoomRe";
        throw Error("no such room");
    }
    std::string heard;
};

TEST_F(Network, HandlersMayComeAndGoWhileAMessageIsHandedOut) {
    Ref<Handlers> handlers = make<Handlers>();
    // second is registered twice but runs once per message. The first message gives "12": third is
    // gone before its turn, and late has to wait. The next adds "2L", as first is gone.
    for (auto handler : {&Handlers::first, &Handlers::second, &Handlers::second, &Handlers::third})
        manager.registerServerNotifyHandler(bind(handlers, handler));
    for (const char* expected : {"12", "122L"}) {
        manager.notifyServer(ServerTime::serverletName);
        clock.advance(10);
        EXPECT_EQ(handlers->heard, expected);
    }
    EXPECT_EQ(ZNetManager::s().ServerMsgStackInfo, "outside");
}

TEST_F(Network, AFailingHandlerEndsThatMessageOnly) {
    Ref<Handlers> handlers = make<Handlers>();
    manager.registerServerNotifyHandler(bind(handlers, &Handlers::failing));
    manager.registerServerNotifyHandler(bind(handlers, &Handlers::second));
    manager.notifyServer(ServerTime::serverletName);
    clock.advance(10);
    // second stands behind the failing handler and is not reached by this message. Once the
    // failing one is removed, the next message gets to it.
    EXPECT_EQ(handlers->heard, "");
    EXPECT_EQ(ZNetManager::s().ServerMsgStackInfo, "RoomProxy.SetRoomRe");
    manager.removeServerNotifyHandler(bind(handlers, &Handlers::failing));
    manager.notifyServer(ServerTime::serverletName);
    clock.advance(10);
    EXPECT_EQ(handlers->heard, "2");
}

TEST_F(Network, MovesToTheHallZoneAndBack) {
    const std::string before = manager.selfBroadcastID();
    manager.enterHallZone(hears("hall"), hears("no hall"));
    clock.advance(100);
    EXPECT_THAT(heard, ElementsAre("connected", "hall"));
    EXPECT_EQ(ServerConfig::s().mainZServerId, ServerConfig::roomMainZServerId);
    // The old channel is left once the move succeeds, and the id that the new relay knows is the
    // one the manager now reports.
    EXPECT_TRUE(relay(0)->links().empty());
    ASSERT_EQ(relay(1)->links().size(), 1u);
    EXPECT_EQ(relay(1)->links()[0]->broadcastId, manager.selfBroadcastID());
    EXPECT_NE(manager.selfBroadcastID(), before);
    EXPECT_EQ(toText(QMGameEngine::s().chaPlayer->bID), manager.selfBroadcastID());
    EXPECT_EQ(QMGameEngine::s().chaPlayer->address, manager.selfZAddr());

    manager.enterHallZone(hears("there already"), {});
    // Already in this zone, the manager calls back at once, without the clock moving.
    EXPECT_EQ(heard.back(), "there already");
    manager.enterLadderGameZone(hears("ladder"), {});
    clock.advance(100);
    EXPECT_EQ(heard.back(), "ladder");
}

TEST_F(Network, StaysWhereItIsWhenTheMoveIsRefused) {
    const std::string before = manager.selfBroadcastID();
    manager.connectOnlyLogicZNet(url(1),
                                 [this](const Ref<ZChannelNetConnection>& channel) {
                                     // The broadcast id is that of the new channel, but the third
                                     // argument does not fit, so the move is refused. Server id
                                     // and broadcast id then stay as they were.
                                     manager.changeZServer(at(1931), channel->selfBroadcastID(), "somebody else's",
                                                           hears("moved"), hears("refused"), 1);
                                 },
                                 {});
    clock.advance(100);
    EXPECT_THAT(heard, ElementsAre("connected", "refused"));
    EXPECT_EQ(ServerConfig::s().mainZServerId, 0);
    EXPECT_EQ(manager.selfBroadcastID(), before);

    // Five refusals exhaust the tries for the new channel, and the old connection is still up
    // afterwards.
    relay(1)->faults.refuse = 5;
    manager.enterHallZone(hears("moved"), hears("unreachable"));
    clock.advance(10'000);
    EXPECT_EQ(heard.back(), "unreachable");
    EXPECT_TRUE(manager.checkCurZNetConnection());
}

TEST_F(Network, AChangeThatWasNeverAnsweredDoesNotTakeTheNextAnswer) {
    // This handler swallows the request, so the first move hears neither success nor failure. Its
    // callbacks must not fire when the second move is answered.
    server->answers.add("PlayerChangeZServer", [](sample::World&, const sample::Request&) {});
    manager.enterHallZone(hears("first"), hears("first failed"));
    clock.advance(100);
    server->answers = {};
    manager.enterHallZone(hears("second"), hears("second failed"));
    clock.advance(100);
    EXPECT_THAT(heard, ElementsAre("connected", "second"));
}

TEST_F(Network, ABattleHasItsOwnConnectionUntilItEnds) {
    const Ref<ZGameSession> standBy = manager.gameSession();
    const std::string lobbyId = manager.selfBroadcastID();
    manager.connectBattleZNetIfNeed(url(2), hears("battle"), hears("no battle"));
    clock.advance(100);
    ASSERT_THAT(heard, ElementsAre("connected", "battle"));
    EXPECT_FALSE(manager.gameSession() == standBy);
    manager.connectBattleZNetIfNeed(url(2), hears("still there"), {});
    EXPECT_EQ(heard.back(), "still there");

    manager.exitLadderBattle(); // not joined yet: nothing happens
    EXPECT_TRUE(manager.getTransZNetInitComplete());
    // Joining is the moment the player takes on the battle's id; the exit gives the lobby's id
    // back.
    manager.joinLadderBattle();
    EXPECT_EQ(relay(2)->links().at(0)->broadcastId, manager.selfBroadcastID());
    EXPECT_EQ(toText(QMGameEngine::s().chaPlayer->bID), manager.selfBroadcastID());

    relay(2)->links()[0]->drop();
    clock.advance(10);
    EXPECT_TRUE(manager.checkIfNeedReconnectBattleServerZNet(url(2))) << "its address alone is not enough";
    manager.exitLadderBattle();
    EXPECT_EQ(manager.selfBroadcastID(), lobbyId);
    EXPECT_TRUE(manager.gameSession());
    // One pair only: the exit before the join left no trace.
    EXPECT_EQ(room->calls, "enter exit ");

    // An empty address fails through the callback, after the clock has moved.
    manager.connectBattleZNetIfNeed({}, hears("nowhere"), hears("no such server"));
    clock.advance(10);
    EXPECT_EQ(heard.back(), "no such server");
}

} // namespace
} // namespace qm
