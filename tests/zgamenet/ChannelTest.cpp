/*
 * Drives whole channels over scripted relays, where a test sets delays and refusals, drops links
 * and steps the clock itself. A channel reports through three callbacks, which the fixture gathers
 * in heard, so both the order and the number of reports are checked. Reports come while the clock
 * advances, not inside the opening call, so a test advances it before it looks.
 */
#include "zgamenet/ZChannelNetConnection.h"

#include "config/ServerConfig.h"
#include "ScriptedRelays.h"
#include "zgamenet/zgame/ZGameSession.h"
#include "znet/IZNetSocketManager.h"

#include <gmock/gmock.h>

using testing::ElementsAre;

namespace qm {
namespace {

struct Joining : ZGameSession {
    using ZGameSession::ZGameSession;
    // Only counts the call, so a test can tell that the channel asked for a join without a message
    // going out.
    void sendJoinBroadcastChannel() override { ++joins; }
    int joins = 0;
};

/// A channel with one main and two broadcast relays, and what it reports.
struct Channels : testing::Test {
    Channels() { relays.open({"main:1", "left:2", "right:3"}); }
    void open(const ChannelServerUrls& urls = {"main:1", {"left:2", "right:3"}}) {
        channel = make<ZChannelNetConnection>(urls);
        channel->initOnlyOnce([this] { heard.push_back("up"); }, [this] { heard.push_back("failed"); },
                              [this] { heard.push_back("close"); });
    }
    void openAndWait() {
        open();
        relays.clock.advance(100);
        ASSERT_THAT(heard, ElementsAre("up"));
        session = make<Joining>(channel);
    }

    ScriptedRelays relays;
    Ref<ZChannelNetConnection> channel;
    Ref<Joining> session;
    std::vector<std::string> heard;
};

TEST_F(Channels, AreUpOnceTheirLastLinkIs) {
    for (const char* slowest : {"main:1", "right:3"}) {
        heard.clear();
        relays[slowest]->faults.delayMs = 700;
        open();
        // With a delay of 700 ms the channel is still silent at 1399 ms, one short of two delays.
        relays.clock.advance(1399);
        EXPECT_THAT(heard, ElementsAre()) << slowest;
        relays.clock.advance(10'000);
        EXPECT_THAT(heard, ElementsAre("up")) << slowest;
        relays[slowest]->faults.delayMs = 0;
        // A second start on the same channel is ignored: "again" is not heard and the count stays
        // at 1.
        channel->initOnlyOnce([this] { heard.push_back("again"); }, {}, {});
        relays.clock.advance(1000);
        EXPECT_EQ(heard.size(), 1u);
        channel->dispose();
    }
}

TEST_F(Channels, FailOnceWhenOneLinkCanNotBeOpened) {
    struct Case {
        const char* relay;
        int refuse, delayMs;
        const char* result;
    };
    // Four refusals still end in "up" and five end in "failed", so a link gets five tries. A delay
    // of 1600 ms fails without any refusal.
    for (const Case& c : {Case{"main:1", 4, 0, "up"}, Case{"main:1", 5, 0, "failed"}, Case{"left:2", 5, 0, "failed"},
                          Case{"right:3", 0, 1600, "failed"}}) {
        heard.clear();
        relays[c.relay]->faults = {c.refuse, c.delayMs, 0};
        open();
        relays.clock.advance(60'000);
        EXPECT_THAT(heard, ElementsAre(c.result)) << c.relay << " " << c.refuse;
        relays[c.relay]->faults = {};
        channel->dispose();
    }
}

TEST_F(Channels, WithoutBroadcastServersReportTheirFailure) {
    open({"main:1", {}});
    EXPECT_THAT(heard, ElementsAre()) << "not inside the call";
    relays.clock.advance(1000);
    EXPECT_THAT(heard, ElementsAre("failed"));
}

TEST_F(Channels, OpenALostBroadcastLinkAgainAtItsPlaceAndJoinAgain) {
    openAndWait();
    // Kept from before the drop to show that place 0 gets a new link while place 1 holds the same
    // one.
    const auto before = channel->transferZNetSMs().items();
    relays["left:2"]->faults.delayMs = 50;
    relays["left:2"]->links()[0]->drop();
    relays.clock.advance(50);
    EXPECT_FALSE(channel->transZNetInitComplete());
    relays.clock.advance(100);
    EXPECT_TRUE(channel->transZNetInitComplete());
    EXPECT_EQ(channel->transReconnectCount(), 1);
    EXPECT_EQ(session->joins, 1);
    EXPECT_FALSE(channel->transferZNetSMs().at(0) == before[0]);
    EXPECT_TRUE(channel->transferZNetSMs().at(1) == before[1]);
    EXPECT_THAT(heard, ElementsAre("up"));
}

TEST_F(Channels, KeepReplacedLinksUntilTheEndAndDoNotMissThem) {
    openAndWait();
    for (int i = 0; i < 3; ++i) {
        channel->closeBroadcastSMs();
        channel->reconnectBroadcastSMs();
        relays.clock.advance(100);
    }
    // Three rounds reopen two broadcast links each, which makes 6; the left relay counts its first
    // link and three later ones.
    EXPECT_EQ(channel->transReconnectCount(), 6);
    EXPECT_EQ(relays["left:2"]->links().size(), 4u);
    // Link 0 was already replaced, so its end must not start another reconnect.
    relays["left:2"]->links()[0]->drop();
    relays.clock.advance(100);
    EXPECT_TRUE(channel->transZNetInitComplete());
    EXPECT_EQ(channel->transReconnectCount(), 6);

    channel->dispose();
    relays.clock.advance(100);
    for (const char* relay : {"main:1", "left:2", "right:3"}) EXPECT_EQ(relays[relay]->links().size(), 0u) << relay;
    EXPECT_THAT(heard, ElementsAre("up")) << "an end of our own is not reported";
}

TEST_F(Channels, ReportALogicLinkThatEndsAndABroadcastLinkThatStaysAway) {
    openAndWait();
    relays["main:1"]->links()[0]->drop();
    relays.clock.advance(60'000);
    EXPECT_THAT(heard, ElementsAre("up", "close"));
    EXPECT_FALSE(channel->logicZNetInitComplete());

    // Five refusals use up the tries, so the lost link stays away and brings a second "close".
    relays["right:3"]->faults.refuse = 5;
    relays["right:3"]->links()[0]->drop();
    relays.clock.advance(60'000);
    EXPECT_THAT(heard, ElementsAre("up", "close", "close"));
    EXPECT_FALSE(channel->transZNetInitComplete() || channel->transZNetIniting());
}

} // namespace
} // namespace qm
