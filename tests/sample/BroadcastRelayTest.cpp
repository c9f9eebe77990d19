/*
 * Drives a BroadcastRelay through two clients on a scripted net and compares, as text, what each
 * of them has heard. A Client posts bytes to the servlets J, T and C, and each notification that
 * comes back adds one entry to its heard list. Time moves through clock.advance, which lets
 * answers and batches arrive before they are checked.
 */
#include "sample/BroadcastRelay.h"

#include "platform/loop/Clock.h"
#include "znet/relay/ScriptedNet.h"
#include "znet/ZNetSocketManagerFactory.h"

#include <gmock/gmock.h>

using testing::ElementsAre;

namespace qm::sample {
namespace {

Ref<ByteArray> bytes(std::initializer_list<int> numbers) {
    Ref<ByteArray> array = make<ByteArray>();
    for (int number : numbers) array->writeInt8(number);
    return array;
}

/// A player with this id on the main relay.
struct Client {
    explicit Client(int id) : id(id) {
        // The listener is added before init, so that no early notification is missed. It captures
        // this, so a Client must stay where it was built.
        link->addEventListener("notify", [this](ZNetSocketManagerServerNotificationEvent& event) {
            const Value message = event.data[0];
            heard.push_back(message.typeName());
            if (Ref<ByteArray> batch = message.bytes()) {
                heard.back() = "batch";
                for (uint8_t byte : batch->view()) heard.back() += " " + toText(int32_t{byte});
            }
            if (message.has("rlt")) heard.back() += " " + message["rlt"].toText();
        });
        link->init("rtmfp://localhost:1901", "introduction");
    }
    void post(const char* servlet, const Ref<ByteArray>& message) {
        link->notifyServer(std::string("http://0/") + servlet, message);
    }
    // Both ids must fit in one byte: player 1 joining 2 sends 0 0 0 1 first and 0 0 0 2 last.
    void join(int peer) { post("J", bytes({0, 0, 0, id, 1, 1, 7, 109, 0, 0, 3, 233, 1, 0, 0, 0, peer})); }
    Ref<ByteArray> call() const { return bytes({1, 4, 0, 0, 0, id, 9, 9}); }

    const int id;
    Ref<IZNetSocketManager> link = ZNetSocketManagerFactory::getZNetSocketManager();
    std::vector<std::string> heard;
};

struct Battles : testing::Test {
    Battles() {
        net->use();
        relay->host()->listen(net, "localhost:1901");
        // The relay must listen before a client connects, hence the optionals, filled in place.
        one.emplace(1);
        two.emplace(2);
        clock.advance(10);
    }
    ~Battles() override { relay->dispose(); }

    StepClock clock;
    Ref<ScriptedNet> net = make<ScriptedNet>();
    Ref<BroadcastRelay> relay = make<BroadcastRelay>();
    std::optional<Client> one, two;
};

TEST_F(Battles, MessagesReachPlayersWhoJoinedTheSender) {
    one->join(2);
    two->join(3);
    clock.advance(10);
    EXPECT_THAT(one->heard, ElementsAre("s.JoinRe 0"));
    two->post("T", two->call());
    two->post("T", two->call());
    one->post("T", one->call());
    // Calls collect until a batch is due: two posts become one batch with the count 2 in its
    // second byte.
    clock.advance(BroadcastRelay::BATCH_MS);
    EXPECT_THAT(one->heard, ElementsAre("s.JoinRe 0", "batch 1 2 1 4 0 0 0 2 9 9 1 4 0 0 0 2 9 9"));
    EXPECT_THAT(two->heard, ElementsAre("s.JoinRe 0"));

    // From here on player 2 hears player 1. The batch below has the count 1, because only the
    // first of the six posts passes.
    two->post("C", bytes({0, 1, 1, 0, 0, 0, 1}));
    one->post("T", one->call());
    one->post("T", two->call()); // in the other one's name
    for (auto broken : {bytes({5, 0, 0, 0, 1}), bytes({1, 4, 0, 0, 0, 1, 9}), bytes({1, 99, 0, 0, 0, 1})})
        one->post("T", broken);
    one->post("T", bytes({1, 0, 0, 0, 0, 1, 1, 0, 0, 0, 0, 2})); // the other one's call behind the own
    clock.advance(BroadcastRelay::BATCH_MS);
    EXPECT_THAT(two->heard, ElementsAre("s.JoinRe 0", "batch 1 1 1 4 0 0 0 1 9 9"));
}

TEST_F(Battles, BatchesHoldAtMost127Items) {
    one->join(2);
    two->join(1);
    // 130 calls within one period give batches of 127 and 3, which with the answer to the join
    // makes three entries.
    for (int i = 0; i < 130; ++i) two->post("T", two->call());
    clock.advance(BroadcastRelay::BATCH_MS);
    ASSERT_EQ(one->heard.size(), 3u);
    EXPECT_THAT(one->heard[1], testing::StartsWith("batch 1 127 1 4"));
    EXPECT_THAT(one->heard[2], testing::StartsWith("batch 1 3 1 4"));
}

TEST_F(Battles, RefusalsPullsAndQuitsAreSentOnCommand) {
    // The first join uses up the refusal, so the second is answered with 0.
    relay->refuseJoins(1);
    one->join(2);
    one->join(2);
    clock.advance(10);
    const Ref<RelayLink> link = relay->host()->linkOf(one->link->getBroadcastID());
    relay->pullBack(link, 1, 2, 3);
    relay->quit(link);
    clock.advance(10);
    EXPECT_THAT(one->heard, ElementsAre("s.JoinRe 1", "s.JoinRe 0", "s.Pull", "s.Quit"));
}

} // namespace
} // namespace qm::sample
