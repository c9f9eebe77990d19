/*
 * Runs two complete sessions against a sample server inside one process, over a scripted net and a
 * clock that moves only when a test advances it. A test sends or breaks something, advances the
 * clock and compares what reached the inbox. Units are told apart by sender and time, so losses,
 * duplicates and wrong senders all show up in the list. The inbox is shared by both sessions and
 * its handlers are set before the sessions exist.
 */
#include "battle/protocol/CurrentBattle.h"
#include "battle/protocol/LogicCtrlCmd.h"
#include "battle/protocol/LogicCtrlCmdData.h"
#include "config/ServerConfig.h"
#include "mvc/vo/room/RoomMode.h"
#include "platform/loop/Clock.h"
#include "platform/loop/Timer.h"
#include "sample/SampleServer.h"
#include "zgamenet/ZChannelNetConnection.h"
#include "zgamenet/zgame/executor/io/rpc/RPC.h"
#include "zgamenet/zgame/executor/io/StatusUnit.h"
#include "zgamenet/zgame/LogicInbox.h"
#include "zgamenet/zgame/ZGameSession.h"
#include "znet/IZNetSocketManager.h"
#include "znet/relay/ScriptedNet.h"
#include "znet/ZDatagramSocket.h"

#include <gmock/gmock.h>

using testing::ElementsAre;
using testing::IsEmpty;

namespace qm {
namespace {

/// Two players of one battle, each on its own links to the sample server: a main relay and two broadcast relays. Both
/// hand what they receive to the same inbox, where the sender tells whose it was.
struct Sessions : testing::Test {
    // A player has two identities: the xid addresses it on direct links, and the broadcast id, as
    // a number, is the sender written into units and calls.
    struct Player {
        Ref<ZChannelNetConnection> channel;
        Ref<ZGameSession> session;
        std::string name; // in `heard`
        std::string xid() const { return channel->selfZAddr(); }
        std::string bid() const { return channel->selfBroadcastID(); }
        int32_t id() const { return toInt32(bid()); }
        // The time is the only thing that tells one unit of a player from the next, so a test
        // picks a new one for each step.
        void move(int32_t time) const {
            StatusUnit unit;
            unit.deltaTime = time;
            session->broadcastSU(unit.toSendableSU(id()));
        }
        void act() const {
            CharacterAbilityRPC call;
            call.bid = id();
            Ref<ByteArray> bytes = make<ByteArray>();
            call.encode(*bytes);
            session->broadcastRPC(bytes);
        }
    };

    // The order matters: the net and the server have to be up before the channels open their
    // links, and the clock runs in between so that these are established when the sessions are
    // built on them.
    Sessions() {
        net->use();
        server->start();
        for (const auto& channel : server->channels)
            if (channel.broadcastPort) urls.BroadcastZserverURL.push_back(at(channel.broadcastPort));
        // Keeps two broadcast relays, which the tests reach as 0 and 1. The channel at index 2
        // serves as the main relay.
        urls.BroadcastZserverURL.resize(2);
        urls.MAIN_Z_SERVER_URL = at(server->channels[2].port);
        LogicInbox::s().addOneSU = [this](const Ref<ByteArray>& envelope) { hear(envelope); };
        LogicInbox::s().addOneMSA = [this](const Ref<ByteArray>& batch) { say("monsters " + toText(batch->length())); };
        LogicInbox::s().addOneCtrlCmd = [this](const Ref<LogicCtrlCmd>& cmd) {
            const Ref<PullBackData> to = cmd->data.as<PullBackData>();
            say(toText(cmd->type) + ": " + toText(to->x) + " " + toText(to->y) + " " + toText(to->z));
        };
        for (Player* player : {&one, &two}) player->channel = make<ZChannelNetConnection>(urls);
        for (Player* player : {&one, &two}) player->channel->initOnlyOnce({}, {}, {});
        clock.advance(100);
        for (Player* player : {&one, &two}) player->session = make<ZGameSession>(player->channel);
        one.name = "one";
        two.name = "two";
    }
    // Sessions go before the channels they use, and the server goes last.
    ~Sessions() override {
        for (Player* player : {&one, &two}) {
            player->session->dispose();
            player->channel->dispose();
        }
        server->dispose();
    }
    static std::string at(int port) { return "localhost:" + toText(port); }

    // Both sides have to add the other one, because a session takes only what comes from players
    // it knows. The 100 ms leave time for the joins to be answered.
    void meet() {
        one.session->addOthersExecutor(two.xid(), two.bid());
        two.session->addOthersExecutor(one.xid(), one.bid());
        clock.advance(100);
    }
    /// Both move for some steps; every unit has to arrive once.
    void expectToSeeEachOther(int32_t from) {
        // Three steps of two players make six entries. The order is free, but a unit that arrives
        // by two routes and is handed on twice fails the comparison, as does a late one from an
        // earlier round.
        std::vector<std::string> all;
        heard.clear();
        for (int32_t time = from; time < from + 3; ++time) {
            for (const Player* player : {&one, &two}) {
                player->move(time);
                all.push_back(player->name + " " + toText(time));
            }
            clock.advance(200);
        }
        EXPECT_THAT(heard, testing::UnorderedElementsAreArray(all));
    }

    void say(const std::string& what) { heard.push_back(what); }
    void hear(const Ref<ByteArray>& envelope) {
        envelope->setPosition(0);
        const bool call = envelope->readUint8() == RPC::TYPE_RPC;
        // A call has its own type byte before the sender. In a unit the sender comes right after
        // the first byte, and peeking at the time doesn't move the position.
        if (call) envelope->readUint8();
        const int32_t time = call ? 0 : StatusUnit::peekDeltaTime(*envelope);
        const int32_t sender = envelope->readInt32();
        const std::string name = sender == one.id() ? "one" : sender == two.id() ? "two" : "?";
        say(name + (call ? " acts" : " " + toText(time)));
    }
    Ref<sample::BroadcastRelay> relay(size_t index) const { return server->broadcastRelays[index]; }
    // The server's end of a player's link. Each link has a broadcast id of its own, so the index
    // has to pick the same relay on both sides.
    Ref<RelayLink> linkOf(const Player& player, int index) const {
        return relay(size_t(index))->host()->linkOf(player.channel->transferZNetSMs().at(index)->getBroadcastID());
    }

    StepClock clock;
    Ref<ScriptedNet> net = make<ScriptedNet>();
    Ref<sample::SampleServer> server = make<sample::SampleServer>(sample::SampleServer::Options{{}, net});
    ChannelServerUrls urls;
    Player one, two;
    std::vector<std::string> heard;
};

TEST_F(Sessions, BringEachUnitAndCallToTheOthers) {
    one.move(1);
    clock.advance(100);
    // The counter stays at 0 because a unit isn't sent at all while there are no others.
    EXPECT_EQ(one.session->broadcastSULength, 0) << "nobody is there";
    EXPECT_FALSE(one.session->joinBCExpireTimer()->running());
    meet();
    EXPECT_EQ(one.session->othersNum(), 1);
    EXPECT_EQ(one.session->getP2pIDFromBroadcastID(two.bid()), two.xid());
    expectToSeeEachOther(1);
    // Each unit of 19 bytes counts once, although two relays are connected: 57 in all.
    EXPECT_EQ(one.session->broadcastSULength, 3 * 19);
    heard.clear();
    two.act();
    clock.advance(100);
    EXPECT_THAT(heard, ElementsAre("two acts"));

    heard.clear();
    one.session->quit();
    EXPECT_EQ(one.session->othersNum(), 0);
    // Only one side has quit; the other still sends, and its unit must not reach the inbox any
    // more.
    two.move(9);
    clock.advance(100);
    EXPECT_THAT(heard, IsEmpty());
}

/// What a relay that checks nothing would hand on.
TEST_F(Sessions, TakeCallsOfTheOthersOnly) {
    meet();
    // Hands a batch of one call straight to the client's link, so that the session alone decides.
    // Its own id and the unknown 4711 are dropped, while the id of the player it has met gets
    // through.
    const auto call = [&](int32_t sender) {
        CharacterAbilityRPC made;
        made.bid = sender;
        Ref<ByteArray> batch = make<ByteArray>();
        batch->writeInt8(StatusUnit::PROTOCOL_STATUSUNIT);
        batch->writeInt8(1);
        made.encode(*batch);
        linkOf(one, 0)->notify(batch);
        clock.advance(100);
    };
    heard.clear();
    call(one.id());
    call(4711);
    EXPECT_THAT(heard, IsEmpty());
    call(two.id());
    EXPECT_THAT(heard, ElementsAre("two acts"));
}

TEST_F(Sessions, ComeBackAfterEveryKindOfLoss) {
    meet();
    expectToSeeEachOther(1);
    struct Case {
        const char* loss;
        std::function<void()> lose;
        int64_t recoveryMs;
    };
    int32_t time = 100;
    // In the second case each player loses a different relay, so at that moment no relay links the
    // two. In the last one the join is sent by hand, since the first was accepted long ago, and
    // has to be repeated until the three refusals are used up.
    for (const Case& c : {Case{"a dropped link", [this] { linkOf(one, 0)->drop(); }, 500},
                          {"links dropped at both", [this] { linkOf(one, 1)->drop(), linkOf(two, 0)->drop(); }, 500},
                          {"a relay that dropped the client", [this] { relay(0)->quit(linkOf(one, 0)); }, 500},
                          {"refused joins",
                           [this] {
                               relay(0)->refuseJoins(3);
                               one.session->sendJoinBroadcastChannel();
                           },
                           500}}) {
        SCOPED_TRACE(c.loss);
        c.lose();
        clock.advance(c.recoveryMs);
        // Times go up by 100 per case, so a unit left over from the case before can't be mistaken
        // for a new one.
        expectToSeeEachOther(time += 100);
    }
}

TEST_F(Sessions, OpenTheirLinksAgainWhenNoRelayAnswersTheJoin) {
    std::vector<Function<void(const Ref<RelayLink>&, const std::string&, const Value&)>> ears;
    // Takes the request handlers away, so the links stay open but joins get no answer. They are
    // put back below, before the timer runs out.
    for (size_t i = 0; i < 2; ++i) ears.push_back(std::exchange(relay(i)->host()->onRequest, {}));
    meet();
    EXPECT_TRUE(one.session->joinBCExpireTimer()->running());
    for (size_t i = 0; i < 2; ++i) relay(i)->host()->onRequest = ears[i];
    // With the 100 ms of meet() this makes 14.1 seconds without a reconnect. At 15.6 seconds both
    // broadcast links have been opened again, hence 2.
    clock.advance(14'000);
    EXPECT_EQ(one.channel->transReconnectCount(), 0);
    clock.advance(1500);
    EXPECT_EQ(one.channel->transReconnectCount(), 2);
    expectToSeeEachOther(1);
}

TEST_F(Sessions, HandOnTheServersOrders) {
    relay(0)->pullBack(linkOf(one, 0), 1, 2, 3);
    // The batch is handed on whole, with its leading 2, which is why the length is 5. The empty
    // array, the text and the single byte sent next must leave no entry.
    linkOf(one, 0)->notify(make<ByteArray>(std::vector<uint8_t>{2, 0, 0, 1, 0}));
    for (const Value& nonsense : {Value(make<ByteArray>()), Value("?"), Value(make<ByteArray>(std::string_view("\1")))})
        linkOf(one, 0)->notify(nonsense);
    clock.advance(100);
    EXPECT_THAT(heard, ElementsAre("49: 1 2 3", "monsters 5"));
}

TEST_F(Sessions, PassMessagesBetweenPlayers) {
    meet();
    std::vector<std::string> lines;
    const ZGameSession::AppMsgHandler handler = [&](const std::string& xid, const Value& data) {
        lines.push_back((xid == one.xid() ? "one: " : "? ") + data["content"].toText());
    };
    // Registering the same handler twice must not deliver a message twice.
    for (int i = 0; i < 2; ++i) two.session->registerAppMsgHandler(handler);
    one.session->broadcastAppMsg(Value::record({{"data", ZGameSession::QMBATTLECHATMSG}, {"content", "hello"}}));
    clock.advance(100);
    two.session->removeAppMsgHandler(handler);
    one.session->broadcastAppMsg(Value::record({{"content", "again"}}));
    clock.advance(100);
    EXPECT_THAT(lines, ElementsAre("one: hello"));
}

TEST_F(Sessions, TakeUnitsOverDirectLinksOnceAndInTheSendersNameOnly) {
    meet();
    // The direct link comes on top of the relays, so each unit now has more than one way to arrive
    // and still has to be heard once.
    one.session->connectTo(two.xid());
    clock.advance(2000);
    expectToSeeEachOther(1);

    // Without relays the direct link is what is left.
    for (const Player* player : {&one, &two}) player->channel->disposeTransferZServers();
    expectToSeeEachOther(100);

    heard.clear();
    // The socket belongs to the first player's own manager, so what it sends comes from that
    // player's address.
    Ref<ZDatagramSocket> forger = one.channel->logicZNetSM()->createZDatagramSocket();
    forger->connect(two.xid(), 9160);
    clock.advance(100);
    StatusUnit unit;
    unit.deltaTime = 500;
    Ref<ByteArray> longer = unit.toSendableSU(one.id());
    // One byte more than a unit has.
    longer->setLength(20);
    // Dropped are a unit that names another sender than the address it came from, one of the wrong
    // length and a missing one. The last is correct and proves that the link works.
    for (const Value& su :
         {Value(unit.toSendableSU(two.id())), Value(longer), Value(), Value(unit.toSendableSU(one.id()))})
        forger->send(Value::record({{"type", "ppsu"}, {"su", su}}));
    clock.advance(100);
    EXPECT_THAT(heard, ElementsAre("one 500"));
}

TEST_F(Sessions, GiveUpDirectLinksThatAreSlow) {
    meet();
    for (const Player* player : {&one, &two}) player->channel->disposeTransferZServers();
    // The delay is set on the main relay. The broadcast relays are gone, so a unit could arrive
    // only over the direct link, and none does even after five seconds.
    server->world.relays.at(server->channels[2].port)->faults.delayMs = 450;
    one.session->connectTo(two.xid());
    clock.advance(10'000);
    heard.clear();
    one.move(1);
    two.move(1);
    clock.advance(5000);
    EXPECT_THAT(heard, IsEmpty());
}

TEST_F(Sessions, JoinASurvivalBattleAlone) {
    // In this mode a player sends without having met anyone. The join is answered within 100 ms,
    // which stops the timer, and the first unit then counts its 19 bytes at once.
    CurrentBattle::s().battleType = RoomMode::SURVIVAL;
    one.session->sendJoinBroadcastChannel();
    EXPECT_TRUE(one.session->joinBCExpireTimer()->running());
    clock.advance(100);
    EXPECT_FALSE(one.session->joinBCExpireTimer()->running());
    one.move(1);
    EXPECT_EQ(one.session->broadcastSULength, 19);

    // Takes the same calls as a real session but starts no join timer, and accepts further calls
    // after it was disposed.
    const Ref<FakeZGameSession> standBy = make<FakeZGameSession>(two.channel);
    standBy->addOthersExecutor(one.xid(), one.bid());
    EXPECT_FALSE(standBy->joinBCExpireTimer()->running());
    standBy->dispose();
    standBy->addOthersExecutor("late", "5"); // nothing holds it up, nothing happens
    standBy->broadcastSU(StatusUnit().toSendableSU(1));
    standBy->broadcastRPC(make<ByteArray>());
}

} // namespace
} // namespace qm
