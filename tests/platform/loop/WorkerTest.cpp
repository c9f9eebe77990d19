/*
 * Checks what a channel carries, how it announces messages, and how workers start, answer and end.
 * The channel tests keep both ends in this worker, so sending and receiving follow each other in
 * one thread. The tests with real workers set a start function first, since that is what a started
 * worker runs. A Link then adds a channel for each direction under a shared name, and its waiting
 * methods turn this side's loop until the other side has answered or is gone.
 */
#include "platform/loop/Worker.h"

#include "platform/data/Aliases.h"
#include "platform/data/Record.h"
#include "platform/loop/Clock.h"
#include "platform/loop/EventLoop.h"

#include <gmock/gmock.h>

#include <atomic>
#include <chrono>
#include <thread>

using testing::ElementsAre;

namespace {

struct Item : Record {
    int32_t id = 0;
    std::string name;
    // Not in the list of fields below, so it does not travel: a received record has the keys id
    // and name only.
    int fills = 0;
    void filled() override { ++fills; }
    RECORD(Item, (Record), (id, name))
};
struct Bundle : Record {
    List<Ref<Item>> items;
    Ref<Item> best;
    Ref<ByteArray> keys;
    double deltaTime = 0;
    Value extra;
    Xml config;
    RECORD(Bundle, (Record), (items, best, keys, deltaTime, extra, config))
};
// Has no table of fields, so a channel has to refuse it.
struct Undescribed : Object {};
RECORD_TABLE(Item)
RECORD_TABLE(Bundle)

Ref<Item> item(int id, std::string name) {
    auto made = make<Item>();
    made->id = id;
    made->name = std::move(name);
    return made;
}

// Looks the name up in whichever worker makes the call, so a start function needs to capture no
// channel.
Ref<Channel> shared(const char* name) { return Worker::current()->getSharedProperty(name).as<Channel>(); }

/// A worker with a channel there and one back.
struct Link {
    Link() {
        there = Channel::create(Worker::current(), worker);
        back = Channel::create(worker, Worker::current());
        // Both names are set before anybody can call start(), because the worker's code asks for
        // them as soon as it runs.
        worker->setSharedProperty("there", there);
        worker->setSharedProperty("back", back);
    }
    /// Turns this worker's loop until a message comes back.
    Value answer() {
        // Bounds the wait, so a worker that never answers fails the test and does not hang it.
        const auto deadline = std::chrono::steady_clock::now() + std::chrono::seconds(20);
        while (!back->messageAvailable() && std::chrono::steady_clock::now() < deadline) EventLoop::current().turn(1);
        EXPECT_TRUE(back->messageAvailable());
        return back->receive();
    }
    void end() {
        worker->terminate();
        const auto deadline = std::chrono::steady_clock::now() + std::chrono::seconds(20);
        WeakRef<Worker> watched = worker;
        // Gives up the link's own reference, so that the weak one shows when nobody else holds the
        // worker any more. The channels stay usable after this, the worker does not.
        worker = nullptr;
        while (watched.alive() && std::chrono::steady_clock::now() < deadline) EventLoop::current().turn(1);
        EXPECT_FALSE(watched.alive());
    }

    // Made before the body of the constructor runs, which needs it for both channels.
    Ref<Worker> worker = Worker::create(make<ByteArray>("this program"));
    Ref<Channel> there, back;
};

} // namespace

// --- What a channel carries; both ends in one worker -------------------------------------------------------------

TEST(Channel, CopiesTheWholeGraphAtTheSend) {
    // The alias lets the bundle arrive as its own class; without one it would arrive as a plain
    // record.
    aliases().add<Bundle>("test.Bundle");
    auto channel = Channel::create(Worker::current(), Worker::current());
    auto bundle = make<Bundle>();
    bundle->best = item(2, "zwei");
    bundle->items = {item(1, "eins"), bundle->best, nullptr};
    bundle->keys = make<ByteArray>("keys");
    bundle->keys->setPosition(3);
    bundle->keys->setEndian(Endian::little);
    bundle->deltaTime = 1.4;
    bundle->extra =
        Value::record({{"flag", true}, {"big", int64_t{1} << 53}, {"none", Value()}, {"list", Value::list()}});
    // A record that contains itself. The copying has to recognise what it has already copied, or
    // it would never come to an end.
    bundle->extra.set("itself", bundle->extra);
    bundle->config = Xml::parse("<a><b c=\"1\"/></a>");
    channel->send(bundle);
    bundle->items.clear(); // the sender uses its bundle again
    bundle->keys->clear();
    bundle->best->name = "changed";

    Value got = channel->receive();
    auto copy = got.as<Bundle>();
    ASSERT_TRUE(copy);
    EXPECT_NE(copy, bundle);
    ASSERT_EQ(copy->items.size(), 3);
    EXPECT_EQ(copy->items.at(0)->name, "eins");
    EXPECT_EQ(copy->items.at(1)->name, "zwei");
    EXPECT_FALSE(copy->items.at(2));
    EXPECT_EQ(copy->best->id, 2);
    EXPECT_EQ(copy->keys->toString(), "keys");
    EXPECT_EQ(copy->keys->position(), 3);
    // The position travels with the bytes but the byte order does not, so a reader has to set it
    // again.
    EXPECT_EQ(copy->keys->endian(), Endian::big);
    EXPECT_EQ(copy->deltaTime, 1.4);
    EXPECT_THAT(copy->extra.keys(), ElementsAre("flag", "big", "none", "list", "itself"));
    EXPECT_EQ(copy->extra["big"], Value(int64_t{1} << 53));
    EXPECT_TRUE(copy->extra["list"].isList());
    EXPECT_EQ(copy->extra["itself"], copy->extra);
    EXPECT_EQ(copy->config.child("b").attr("c"), "1");
    // A record that refers to itself would never be freed by counting references, so both rings
    // are opened by hand. The elements of the braced list are constant, hence the removal through
    // a second value that shares the same record.
    for (auto& record : {bundle->extra, copy->extra}) Value(record).remove("itself");
}

TEST(Channel, ClassesWithoutAliasArriveAsRecordsAndStrangersThrow) {
    auto channel = Channel::create(Worker::current(), Worker::current());
    channel->send(item(3, "drei"));
    channel->send(nullptr);
    Value got = channel->receive();
    EXPECT_TRUE(got.isRecord());
    EXPECT_THAT(got.keys(), ElementsAre("id", "name"));
    EXPECT_EQ(got["name"], Value("drei"));

    // An empty value is a message too. receive() gives none both for it and for an empty channel,
    // so only messageAvailable() tells them apart.
    EXPECT_TRUE(channel->messageAvailable());
    EXPECT_TRUE(channel->receive().none());
    EXPECT_FALSE(channel->messageAvailable());
    EXPECT_TRUE(channel->receive().none());

    // The stranger sits inside a list and is found while the message is being copied; the send
    // fails as a whole and leaves nothing in the channel.
    EXPECT_THROW(channel->send(Value::list({1, make<Undescribed>()})), ArgumentError);
    EXPECT_FALSE(channel->messageAvailable());
    channel->close();
    // Sending into a closed channel is no error, but nothing arrives.
    channel->send(1);
    EXPECT_TRUE(channel->receive().none());
}

TEST(Channel, TellsItsListenerEachTurnUntilTheMessagesAreTaken) {
    StepClock clock;
    EventLoop& loop = EventLoop::current();
    auto channel = Channel::create(Worker::current(), Worker::current());
    std::vector<int> log;
    // Sent before anybody listens, and still announced once there is a listener.
    channel->send(1);
    EventHandler take = [&] {
        // The first call takes nothing, so the same message has to be announced again. The later
        // calls take 1 and 2, after which the listener removes itself and leaves 3 behind.
        if (log.empty()) log.push_back(0); // leaves it for the next turn
        else log.push_back(channel->receive().toInt32());
        if (log.size() == 3) channel->removeEventListener(Channel::CHANNEL_MESSAGE, take);
    };
    channel->addEventListener(Channel::CHANNEL_MESSAGE, take);
    channel->send(2);
    channel->send(3);
    // send() never calls a listener itself; that is left to a turn of the loop.
    EXPECT_TRUE(log.empty());
    loop.turn();
    EXPECT_THAT(log, ElementsAre(0));
    clock.advance(10);
    EXPECT_THAT(log, ElementsAre(0, 1, 2));
    EXPECT_EQ(channel->receive().toInt32(), 3); // polled from now on
}

// --- Real workers ------------------------------------------------------------------------------------------------

TEST(Worker, RunsTheStartFunctionWithFreshStaticsAndAnswersInOrder) {
    struct Count {
        int value = 0;
    };
    Worker::setStart([] {
        EXPECT_FALSE(Worker::current()->isPrimordial());
        shared("there")->addEventListener(Channel::CHANNEL_MESSAGE, [] {
            // Takes everything that has come by now, so the answers do not depend on one
            // announcement for each message.
            while (shared("there")->messageAvailable()) {
                Value bundle = shared("there")->receive();
                shared("back")->send(Value::list({bundle, ++perWorker<Count>().value}));
            }
        });
        shared("back")->send(Worker::current()->getSharedProperty("name"));
    });
    EXPECT_TRUE(Worker::current()->isPrimordial());
    perWorker<Count>().value = 100;
    for (int battle = 0; battle < 2; ++battle) {
        Link link;
        link.worker->setSharedProperty("name", "logic");
        std::vector<std::string> states;
        link.worker->addEventListener(
            Worker::WORKER_STATE, [&states](Event& event) { states.push_back(event.target.as<Worker>()->state()); });
        EXPECT_EQ(link.worker->state(), "new");
        link.worker->start();
        // The listener hears of a new state through the loop and not from within start().
        EXPECT_TRUE(states.empty());
        EXPECT_EQ(link.answer(), Value("logic"));
        constexpr int bundles = 300;
        // All are sent before the first answer is read, so a lost or overtaken message would shift
        // the numbers below.
        for (int i = 1; i <= bundles; ++i) link.there->send(i);
        for (int i = 1; i <= bundles; ++i) {
            Value answer = link.answer();
            ASSERT_EQ(answer.at(0), Value(i));
            // Counts from 1 in both battles, as each new worker has a Count of its own.
            ASSERT_EQ(answer.at(1), Value(i));
        }
        link.end();
        // With the worker gone, sending must simply do nothing.
        link.there->send("nobody there");
        EXPECT_THAT(states, ElementsAre("running", "terminated"));
    }
    EXPECT_EQ(perWorker<Count>().value, 100);
}

/// The frames of a battle: written in turn into three buffers that both workers see, guarded by the channel alone.
TEST(Worker, SharesItsFrameBuffersWithoutCopies) {
    Worker::setStart([] {
        struct Ring {
            Ref<ByteArray> buffers[3] = {make<ByteArray>(), make<ByteArray>(), make<ByteArray>()};
            Ring() {
                // Lets a message pass on the memory itself and not a copy, so writer and reader
                // must never use one buffer at the same time.
                for (auto& buffer : buffers) buffer->setShareable(true);
            }
        };
        shared("there")->addEventListener(Channel::CHANNEL_MESSAGE, [] {
            const int sync = shared("there")->receive().toInt32();
            ByteArray& frame = *perWorker<Ring>().buffers[sync % 3];
            frame.setEndian(Endian::little);
            frame.setPosition(0);
            for (int i = 0; i <= 100 + sync % 7; ++i) frame.writeInt32(sync);
            // A buffer may hold a longer frame from before: sync 6 writes 107 numbers into buffer
            // 0, sync 9 only 103. The rest has to be cut off.
            frame.setLength(frame.position());
            shared("back")->send(Ref(&frame));
        });
    });
    Link link;
    link.worker->start();
    std::set<const uint8_t*> places;
    int sent = 0;
    for (int sync = 0; sync < 300; ++sync) {
        while (sent <= sync + 1) link.there->send(sent++);
        auto frame = link.answer().bytes();
        ASSERT_TRUE(frame);
        frame->setEndian(Endian::little);
        ASSERT_EQ(frame->length(), 4u * static_cast<uint32_t>(101 + sync % 7));
        frame->setPosition(0);
        while (frame->bytesAvailable()) ASSERT_EQ(frame->readInt32(), sync);
        // The longest frames are those of sync 6, 13 and 20, which fall into buffers 0, 1 and 2.
        // From 21 on no buffer has to grow and move.
        if (sync > 20) places.insert(frame->data()); // the buffers have reached their size
    }
    // Copies would have shown addresses of their own.
    EXPECT_EQ(places.size(), 3);
    link.end();
}

TEST(Worker, EndsInMidStepWithoutHoldingAnybodyUp) {
    std::atomic<bool> inStep = false, endStep = false;
    std::atomic<int> tooLate = 0;
    std::atomic<int> disposed = 0;
    struct Session {
        std::atomic<int>* disposed = nullptr;
        // Counts the per-worker objects that were ended together with their workers.
        void dispose() { ++*disposed; }
    };
    Worker::setStart([&] {
        perWorker<Session>().disposed = &disposed;
        Worker::current()->addEventListener(Worker::WORKER_STATE, [] {
            if (Worker::current()->state() == "terminated") shared("back")->send("saw its end");
        });
        EventLoop::current().post([&] {
            // Waits for a turn after the present step. As the worker is terminated during that
            // step, it must never run.
            EventLoop::current().post([&] { ++tooLate; });
            inStep = true;
            while (!endStep) std::this_thread::sleep_for(std::chrono::milliseconds(1));
        });
    });
    Link first;
    first.worker->start();
    while (!inStep) std::this_thread::sleep_for(std::chrono::milliseconds(1));
    // Returns while the step is still running, and the new state can be seen at once.
    first.worker->terminate();
    EXPECT_EQ(first.worker->state(), "terminated");

    // Can be used again for the second worker, because the first has already set it and now
    // watches endStep alone.
    inStep = false;
    Link second; // starts before the first one is gone
    second.worker->start();
    while (!inStep) std::this_thread::sleep_for(std::chrono::milliseconds(1));
    second.worker->terminate();
    // Both workers are still inside their steps, so neither may have lost its objects yet.
    EXPECT_EQ(disposed, 0);
    endStep = true;
    // The worker hears of its own end after the step is over, and can still send from that
    // listener.
    EXPECT_EQ(first.answer(), Value("saw its end"));
    first.end();
    second.end();
    EXPECT_EQ(tooLate, 0);
    EXPECT_EQ(disposed, 2);
}

TEST(Worker, IsNotStartedAfterItsEndAndEndsWithItsCreator) {
    std::atomic<int> starts = 0;
    Worker::setStart([&] { ++starts; });
    auto never = Worker::create(make<ByteArray>());
    never->terminate();
    never->start();
    EXPECT_EQ(never->state(), "terminated");
    {
        // The worker belongs to the loop of this thread. The wait below makes sure that it has
        // started before the block ends its creator.
        LoopThread creator([] { Worker::create(make<ByteArray>())->start(); });
        while (starts == 0) std::this_thread::sleep_for(std::chrono::milliseconds(1));
    }
    // The one start is that of the second worker; the one terminated beforehand never ran.
    EXPECT_EQ(starts, 1);
}

TEST(WorkerDeathTest, AHungOneDoesNotHoldUpTheProgramsEnd) {
    // Runs the test program afresh for the child process, which does not depend on threads
    // surviving a fork.
    testing::GTEST_FLAG(death_test_style) = "threadsafe";
    // The inner block ends the main loop while the worker still sleeps. Code 7 proves that the
    // program got as far as its own exit, and the text on the error stream that the worker was
    // given up.
    EXPECT_EXIT(
        {
            std::atomic<bool> hangs = false;
            {
                EventLoop main;
                Worker::setStart([&hangs] {
                    hangs = true;
                    // This step never returns, so waiting for its end would hold up the program
                    // forever.
                    for (;;) std::this_thread::sleep_for(std::chrono::hours(1));
                });
                Worker::create(make<ByteArray>())->start();
                while (!hangs) std::this_thread::sleep_for(std::chrono::milliseconds(1));
            }
            std::exit(7);
        },
        testing::ExitedWithCode(7), "worker 1 does not end");
}
