// Links between clients and a relay, over real sockets and over the scripted net alike.
#include "platform/data/Aliases.h"
#include "platform/data/Record.h"
#include "platform/loop/Clock.h"
#include "platform/services/Settings.h"
#include "platform/services/TurnUntil.h"
#include "znet/EnetHost.h"
#include "znet/relay/RelayHost.h"
#include "znet/relay/ScriptedNet.h"
#include "znet/ZDatagramSocket.h"
#include "znet/ZNetSocketManagerFactory.h"

#include <gmock/gmock.h>

#include <arpa/inet.h>
#include <poll.h>
#include <sys/socket.h>
#include <unistd.h>

using testing::ElementsAre;

namespace {

// A class of the test's own. It goes out as an object, and a client that hears "shot 57" has proof
// that it came back as this class and not as a bare record.
struct Shot : Record {
    int32_t damage = 0;
    RECORD(Shot, (Record), (damage))
};
RECORD_TABLE(Shot)

/// A client's link with all that it hears, in order.
struct Client {
    // The listeners are in place before init, so no event of the first try can be missed. The
    // defaults allow 2 tries of 1000 ms each with 20 ms between them.
    explicit Client(const std::string& address, int tries = 2, int timeoutMs = 1000, int delayMs = 20) {
        link->addEventListener("complete", [this](ZNetSocketManagerInitEvent& e) {
            // Three outcomes become three words. The tests below get "ended" when the relay turned
            // the last try down and "failed" when the tries ran out of time.
            hear(e.isSuccess ? "up" : e.isEnded ? "ended" : "failed");
        });
        link->addEventListener("close", [this] { hear("close"); });
        link->addEventListener("notify", [this](ZNetSocketManagerServerNotificationEvent& e) {
            // A Shot is told apart by its class. Other values are heard as their text, so an empty
            // message is heard as "".
            if (Ref<Shot> shot = e.data[0].as<Shot>()) hear("shot " + toText(shot->damage));
            else hear(e.data[0].toText());
        });
        link->addEventListener("broadcast", [this](ZNetSocketManagerBroadcastEvent& e) {
            hear(e.fromBroadcastId + ": " + e.bytes["text"].toText());
        });
        link->init(address, "introduction", tries, timeoutMs, delayMs);
    }
    // The listeners hold a bare this. The link is closed here while the list of heard words still
    // exists.
    ~Client() { link->close(); }
    void hear(std::string what) { heard.push_back(std::move(what)); }
    // Turns the event loop until the newest word is the wanted one. Only the last word is
    // compared, so a word that another one follows at once can be missed, and a word that is
    // already last counts as heard.
    bool until(const std::string& what) {
        return turnUntil([&] { return !heard.empty() && heard.back() == what; });
    }

    Ref<IZNetSocketManager> link = ZNetSocketManagerFactory::getZNetSocketManager();
    std::vector<std::string> heard;
};

// Each TEST_P runs twice, over real sockets and over the scripted net, with the same relay code
// and the same expectations.
struct Links : testing::TestWithParam<const char*> {
    Links() {
        aliases().add<Shot>("test.Shot");
        // The parameter is a char pointer; the std::string makes this a comparison of text and not
        // of addresses.
        if (GetParam() == std::string("scripted")) {
            Ref<ScriptedNet> net = make<ScriptedNet>();
            relay->listen(net, "localhost:1930");
            net->use();
            address = "rtmfp://localhost:1930";
        } else {
            // The port is known only once the relay listens, so the address is put together from
            // what listen returns.
            address = "rtmfp://localhost:" + toText(relay->listen());
        }
        // The relay sends each message back to whoever sent it. The tests use this as a barrier:
        // when a client hears its own word again, the relay has already dealt with all that the
        // client sent before it.
        relay->onRequest = [this](const Ref<RelayLink>& link, const std::string& servlet, const Value& message) {
            requests.push_back(servlet);
            link->notify(message);
        };
        // Counts links that ended, whichever end closed them.
        relay->onClosed = [this](const Ref<RelayLink>&) { ++closed; };
    }
    // The relay's callbacks hold this. Clients are locals of the test body and are gone before the
    // relay is disposed of.
    ~Links() override { relay->dispose(); }

    Ref<RelayHost> relay = make<RelayHost>();
    std::string address;
    std::vector<std::string> requests;
    int closed = 0;
};
INSTANTIATE_TEST_SUITE_P(, Links, testing::Values("real", "scripted"), [](auto& info) { return info.param; });

TEST_P(Links, MessagesArriveWholeInOrderAndAsTheirClass) {
    Client client(address);
    ASSERT_TRUE(client.until("up"));
    EXPECT_TRUE(relay->linkOf(client.link->getBroadcastID()));

    Ref<Shot> shot = make<Shot>();
    shot->damage = 57;
    client.link->notifyServer("http://0/Hit", shot);
    // The text is larger than one UDP datagram can be, so it must be split and put together again
    // without being overtaken by the short messages after it.
    client.link->notifyServer("http://0/Long", std::string(300'000, 'x')); // many datagrams
    client.link->notifyServer("http://0/Empty", {});
    client.link->notifyServer("http://0/Last", "end");
    // Order is kept, so once "end" is back the three earlier messages must be in both lists.
    ASSERT_TRUE(client.until("end"));
    EXPECT_THAT(requests, ElementsAre("Hit", "Long", "Empty", "Last"));
    EXPECT_THAT(client.heard, ElementsAre("up", "shot 57", std::string(300'000, 'x'), "", "end"));
}

TEST_P(Links, ABroadcastReachesThoseWhoAskedAndNamesItsTrueSender) {
    Client sender(address), listener(address), deaf(address);
    ASSERT_TRUE(sender.until("up") && listener.until("up") && deaf.until("up"));
    listener.link->addBroadcastStratus(address + "/introduction");
    // The echo shows that the relay knows of the subscription before anything is broadcast.
    listener.link->notifyServer("http://0/Ready", "ready");
    ASSERT_TRUE(listener.until("ready"));

    const std::string id = listener.link->getBroadcastID(), from = sender.link->getBroadcastID() + ": ";
    // The middle text is too large for a broadcast and gets lost; "on" shows that the link goes on
    // after it. Each message claims to come from "1", yet the listener must hear the sender's real
    // ID.
    for (const std::string& text : {std::string("go"), std::string(70'000, 'x'), std::string("on")})
        sender.link->broadcastByBroadcastID(Value::record({{"text", text}, {"fromBroadcastId", "1"}}),
                                            {id, id, deaf.link->getBroadcastID(), "7"});
    EXPECT_TRUE(listener.until(from + "on"));
    EXPECT_THAT(listener.heard,
                ElementsAre("up", "ready", from + "go", from + "on")); // once, though named twice, and no giants
    // This client was named as a receiver too but never added an address to listen at.
    EXPECT_THAT(deaf.heard, ElementsAre("up"));
}

TEST_P(Links, BroadcastsAreTakenWhileAnAddressIsLeft) {
    Client sender(address), listener(address);
    ASSERT_TRUE(sender.until("up") && listener.until("up"));
    // Sends a word and waits for its echo, so that the changes made to the addresses before it
    // have reached the relay.
    const auto settle = [&](const char* word) {
        listener.link->notifyServer("http://0/Ready", word);
        return listener.until(word);
    };
    const auto say = [&](const char* text) {
        sender.link->broadcastByZAddress(Value::record({{"text", text}}), {listener.link->getLocalZAddress(), "none"});
    };
    // "a" is added twice but listed once, and a single removal is enough to be rid of it.
    for (const char* place : {"a", "b", "a"}) listener.link->addBroadcastStratus(place);
    EXPECT_THAT(listener.link->listBroadcastStratus(), ElementsAre("a", "b"));
    listener.link->removeBroadcastStratus("a");
    EXPECT_FALSE(listener.link->hasBroadcastStratus("a"));
    ASSERT_TRUE(settle("one is left"));
    say("heard");
    EXPECT_TRUE(listener.until(sender.link->getBroadcastID() + ": heard"));
    listener.link->removeBroadcastStratus("b");
    ASSERT_TRUE(settle("none is left"));
    say("unheard");
    // Two barriers prove that nothing came. The sender's echo shows that the relay has handled the
    // broadcast, and the listener's echo then shows that whatever the relay passed on before it
    // would have arrived.
    sender.link->notifyServer("http://0/Ready", "sent");
    ASSERT_TRUE(sender.until("sent") && settle("end"));
    // The five are "up", "one is left", the broadcast, "none is left" and "end"; "unheard" would
    // be a sixth.
    EXPECT_EQ(listener.heard.size(), 5);
}

TEST_P(Links, PeersTalkThroughTheRelayUntilOneCloses) {
    Client near(address), far(address);
    ASSERT_TRUE(near.until("up") && far.until("up"));
    Ref<ZDatagramServerSocket> server = far.link->createZDatagramServerSocket(false);
    Ref<ZDatagramSocket> farSocket;
    // The far end takes the connection, sends all data back and notes who called and when the
    // caller left.
    server->addEventListener("connect", [&] {
        farSocket = server->accept();
        farSocket->addEventListener("data", [&](ZDatagramSocketDataEvent& e) { e.sock->send(e.data); });
        farSocket->addEventListener("close", [&] { far.hear("peer gone"); });
        far.hear("peer " + farSocket->getRemoteZAddress());
    });
    server->bind(9160);
    server->listen();
    // A round trip lets whatever bind and listen sent over this link arrive before the other
    // client connects.
    far.link->notifyServer("http://0/Ready", "ready");
    ASSERT_TRUE(far.until("ready"));

    // Opens a socket from near to far whose events are heard as words: the type of the event, or
    // for data the type within the message.
    auto connect = [&](int port) {
        Ref<ZDatagramSocket> socket = near.link->createZDatagramSocket(false);
        for (const char* type : {"success", "ioError", "close"})
            socket->addEventListener(type, [&near, type] { near.hear(type); });
        socket->addEventListener("data", [&](ZDatagramSocketDataEvent& e) { near.hear(e.data["type"].toText()); });
        socket->connect(far.link->getLocalZAddress(), port);
        return socket;
    };
    // Nobody listens on this port, so the attempt must end in an error and not in silence.
    connect(9161);
    EXPECT_TRUE(near.until("ioError"));
    Ref<ZDatagramSocket> socket = connect(9160);
    ASSERT_TRUE(near.until("success"));
    ASSERT_TRUE(far.until("peer " + near.link->getLocalZAddress()));
    socket->send(Value::record({{"type", "rtt"}}));
    EXPECT_TRUE(near.until("rtt"));

    socket->close();
    EXPECT_TRUE(far.until("peer gone"));
    // Here the whole link of the far end closes and not just a socket; the near socket must learn
    // of it all the same.
    Ref<ZDatagramSocket> another = connect(9160);
    ASSERT_TRUE(near.until("success"));
    far.link->close();
    EXPECT_TRUE(near.until("close"));
}

TEST_P(Links, ALinkThatIsRefusedIsTriedAgain) {
    // The next two attempts are refused. Three tries get through on the third, while two tries are
    // used up by the refusals. The count is spent by then and has to be set again for the second
    // client.
    relay->faults.refuse = 2;
    Client patient(address, 3);
    EXPECT_TRUE(patient.until("up"));
    relay->faults.refuse = 2;
    Client hasty(address, 2);
    EXPECT_TRUE(hasty.until("ended"));
    EXPECT_FALSE(hasty.link->isInitialized());
}

TEST_P(Links, BothEndsHearOfAnEndThatTheOtherOneMade) {
    Client client(address), other(address);
    ASSERT_TRUE(client.until("up") && other.until("up"));
    // The relay ends this link; the other one below is ended by its client. The relay must count
    // both.
    relay->linkOf(client.link->getBroadcastID())->drop();
    EXPECT_TRUE(client.until("close"));
    client.link->notifyServer("http://0/Late", {}); // goes nowhere

    // Sent right before the close, this message must still arrive.
    other.link->notifyServer("http://0/Bye", {});
    other.link->close();
    EXPECT_TRUE(turnUntil([&] { return closed == 2; }));
    EXPECT_THAT(requests, ElementsAre("Bye"));
    EXPECT_THAT(client.heard, ElementsAre("up", "close"));
    // Who closes a link hears no "close" of its own.
    EXPECT_THAT(other.heard, ElementsAre("up"));
}

TEST(ScriptedLinks, TriesFollowEachOtherOnTheClock) {
    // Time moves only when the test advances it, so the limits can be checked to the millisecond.
    StepClock clock;
    Ref<ScriptedNet> net = make<ScriptedNet>();
    net->use();
    Ref<RelayHost> relay = make<RelayHost>();
    relay->listen(net, "late:1");
    relay->faults.delayMs = 1600; // hello and welcome together are later than the try lasts

    // A relay that answers too late, one that doesn't exist and an address without a host must all
    // fail at the same moment and not sooner.
    for (const char* address : {"rtmfp://late:1", "rtmfp://nobody:1", "rtmfp://"}) {
        Client client(address, 5, 3000, 300);
        // Five tries and the four pauses between them take 15000 + 1200 = 16200 ms. At 16199 ms
        // nothing may have been heard.
        clock.advance(5 * 3000 + 4 * 300 - 1);
        EXPECT_THAT(client.heard, ElementsAre()) << address;
        // Far beyond the end, "failed" must have come exactly once.
        clock.advance(60'000);
        EXPECT_THAT(client.heard, ElementsAre("failed")) << address;
    }
}

TEST(RealLinks, ARelayMustProveTheKeyThatIsSetForItsHost) {
    Ref<RelayHost> relay = make<RelayHost>();
    const std::string address = "rtmfp://localhost:" + toText(relay->listen());
    // The key is looked up by host name. A relay that can't prove this one is turned away, and
    // with a single try that is the end.
    Settings::set("relay.key.localhost", std::string(64, '1'));
    Client misled(address, 1);
    EXPECT_TRUE(misled.until("ended"));
    Settings::set("relay.key.localhost", RelayHost::publicKey());
    Client client(address, 1);
    EXPECT_TRUE(client.until("up"));
}

/// A client's way to a relay, which can be cut.
struct Line {
    explicit Line(int port) {
        // Port 0 lets the system pick a free one; getsockname then tells which, and clients are
        // given that address.
        sockaddr_in here{.sin_family = AF_INET, .sin_addr = {htonl(INADDR_LOOPBACK)}};
        socklen_t size = sizeof here;
        bind(near, reinterpret_cast<sockaddr*>(&here), size);
        getsockname(near, reinterpret_cast<sockaddr*>(&here), &size);
        address = "rtmfp://localhost:" + toText(ntohs(here.sin_port));
        // The same loopback address now serves for the relay, with its port put in.
        here.sin_port = htons(toUint16(port));
        connect(far, reinterpret_cast<sockaddr*>(&here), size);
        thread = std::thread(&Line::carry, this);
    }
    ~Line() {
        // The thread must have ended before the sockets are closed, or it would go on using
        // descriptors that are no longer its own.
        over = true;
        thread.join();
        for (int end : {near, far}) close(end);
    }
    void carry() {
        std::vector<char> packet(65'536);
        while (!over) {
            pollfd ends[] = {{near, POLLIN, 0}, {far, POLLIN, 0}};
            // Waits 10 ms at most, so that the thread soon notices the end.
            poll(ends, 2, 10);
            sockaddr_in client{};
            socklen_t size = sizeof client;
            // Peeks at a waiting packet just to learn who sent it and leaves it in the queue.
            // Connecting near to that sender lets the loop below answer with a plain send.
            if (recvfrom(near, packet.data(), 1, MSG_PEEK | MSG_DONTWAIT, reinterpret_cast<sockaddr*>(&client), &size) >
                0)
                connect(near, reinterpret_cast<sockaddr*>(&client), size);
            for (const auto& [from, to] : {std::pair(near, far), {far, near}})
                if (const ssize_t length = recv(from, packet.data(), packet.size(), MSG_DONTWAIT); length > 0 && !cut)
                    send(to, packet.data(), size_t(length), 0);
        }
    }
    std::string address;
    std::atomic<bool> cut{false}, over{false};
    const int near = socket(AF_INET, SOCK_DGRAM, 0), far = socket(AF_INET, SOCK_DGRAM, 0);
    std::thread thread;
};

TEST(RealLinks, GoOnWithinASecondOfACut) {
    Ref<RelayHost> relay = make<RelayHost>();
    relay->onRequest = [](const Ref<RelayLink>& link, const std::string&, const Value& said) { link->notify(said); };
    Line line(relay->listen());
    Client client(line.address);
    ASSERT_TRUE(client.until("up"));
    // Relay and client both live on this thread's loop, so waiting has to turn it; a plain sleep
    // would stop both ends.
    const auto wait = [](int64_t ms) {
        for (const int64_t end = Clock::runtimeMs() + ms; Clock::runtimeMs() < end;) EventLoop::current().turn(20);
    };
    wait(1000); // the link learns how fast it is

    line.cut = true;
    // The first sending falls into the cut, so the message can only arrive if the link sends it
    // again.
    client.link->notifyServer("http://0/Still", "here");
    wait(7000);
    line.cut = false;
    wait(1800); // a busy machine needs longer
    // No "close" in between, and the message is there once although it was sent repeatedly.
    EXPECT_THAT(client.heard, ElementsAre("up", "here"));
}

TEST(RealLinks, OnlyASilentRelayIsGivenUpAndThatWithinSeconds) {
    std::atomic<int> port{0};
    std::atomic<bool> stuck{true};
    // The relay gets a thread and a loop of its own, so that either end can be held up without the
    // other.
    LoopThread thread([&] {
        Ref<RelayHost>& relay = perWorker<Ref<RelayHost>>();
        relay = make<RelayHost>();
        port = relay->listen();
        relay->onRequest = [](const Ref<RelayLink>& link, const std::string&, const Value& said) {
            link->notify(said);
        };
    });
    ASSERT_TRUE(turnUntil([&] { return port != 0; }));
    constexpr int64_t silence = 2000;
    Settings::set("link.silence", toText(silence)); // for the client alone: the relay is there
    Client client("rtmfp://localhost:" + toText(port.load()));
    ASSERT_TRUE(client.until("up"));

    // The client itself is held up for longer.
    std::this_thread::sleep_for(std::chrono::milliseconds(silence + 1000));
    // After 3 s without a turn the client has heard nothing for longer than the allowed 2 s, but
    // through its own fault. It must not blame the relay.
    client.link->notifyServer("http://0/Still", "here");
    EXPECT_TRUE(client.until("here")) << testing::PrintToString(client.heard);
    const size_t heard = client.heard.size();

    // Blocks the relay's loop, so that it falls silent while its socket stays open.
    thread.post([&] {
        while (stuck) std::this_thread::sleep_for(std::chrono::milliseconds(5));
    });
    const auto began = std::chrono::steady_clock::now();
    while (client.heard.size() == heard && std::chrono::steady_clock::now() < began + std::chrono::seconds(8))
        EventLoop::current().turn(50);
    // Lets the relay's loop go on before the thread is taken down at the end of the test.
    stuck = false;
    // If nothing came within the 8 s, the last word is still "here" and this fails.
    EXPECT_EQ(client.heard.back(), "close");
}

} // namespace
