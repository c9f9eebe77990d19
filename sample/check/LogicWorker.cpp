#include "platform/core/PerWorker.h"
#include "platform/loop/Worker.h"
#include "platform/services/AppPackage.h"
#include "platform/services/LocalStorage.h"
#include "sample/check/Steps.h"

#include <thread>

// Checks that workers (threads) can exchange data as in a battle: the main thread sends bundles of input, and for each
// the worker writes a frame of output into one of three shared buffers.
namespace check {

namespace {

constexpr int BUFFERS = 3, STEPS = 300;
constexpr uint32_t FRAME_BYTES = 64 * 1024;
constexpr int32_t STUCK = -1; // input that makes the worker hang for 1 s

struct Steps {
    int32_t count = 0;
    List<Value> buffers;
    Ref<Channel> in, out;

    void step() {
        const int32_t sync = in->receive()["sync"].toInt32();
        if (sync == STUCK) std::this_thread::sleep_for(std::chrono::seconds(1));
        Ref<ByteArray> frame = buffers.at(count % BUFFERS).bytes();
        frame->setPosition(0);
        frame->writeInt32(sync);
        out->send(Value::record({{"buffer", count % BUFFERS}, {"count", ++count}}));
    }
};

struct Battle {
    Battle() {
        Ref<Worker> self = Worker::current();
        worker = Worker::create(AppPackage::instance().bytes());
        in = Channel::create(self, worker);
        out = Channel::create(worker, self);
        worker->setSharedProperty("in", in);
        worker->setSharedProperty("out", out);
        worker->start();
        await("the worker's buffers", [this] { return out->messageAvailable(); });
        buffers = out->receive().items();
    }
    /// Sends a bundle of input, and returns how many bundles the worker has received by now.
    int32_t step(int32_t sync) const {
        in->send(Value::record({{"sync", sync}}));
        await("a frame", [this] { return out->messageAvailable(); });
        const Value answer = out->receive();
        Ref<ByteArray> frame = buffers.at(answer["buffer"].toInt32()).bytes();
        frame->setPosition(0);
        expect(frame->readInt32() == sync, "a frame holds another step");
        return answer["count"].toInt32();
    }
    Ref<Worker> worker;
    Ref<Channel> in, out;
    List<Value> buffers;
};

} // namespace

std::string storedTextSeenByWorker() {
    Ref<Worker> reader = Worker::create(AppPackage::instance().bytes());
    Ref<Channel> out = Channel::create(reader, Worker::current());
    reader->setSharedProperty("out", out);
    reader->start();
    await("the storage", [&] { return out->messageAvailable(); });
    reader->terminate();
    return out->receive().toText();
}

void runWorker() {
    Steps& steps = perWorker<Steps>();
    steps.in = Worker::current()->getSharedProperty("in").as<Channel>();
    steps.out = Worker::current()->getSharedProperty("out").as<Channel>();
    if (!steps.in) return steps.out->send(LocalStorage::open(STORED)->get("token"));
    for (int i = 0; i < BUFFERS; ++i) {
        Ref<ByteArray> buffer = make<ByteArray>();
        buffer->setLength(FRAME_BYTES);
        buffer->setShareable(true);
        steps.buffers.push(buffer);
    }
    steps.out->send(steps.buffers);
    steps.in->addEventListener(Channel::CHANNEL_MESSAGE, [] { perWorker<Steps>().step(); });
}

void logicWorker() {
    Battle first;
    for (int32_t i = 1; i <= STEPS; ++i) expect(first.step(i) == i, "a bundle was lost");
    first.in->send(Value::record({{"sync", STUCK}}));
    EventLoop::current().turn(20);
    first.worker->terminate();

    Battle second; // starts while the first one's worker still hangs
    expect(second.step(1) == 1, "the new worker goes on where the old one was");
    await("the end of the first worker", [&] { return first.worker->state() == "terminated"; });
    second.worker->terminate();
}

} // namespace check
