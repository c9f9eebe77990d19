/*
 * Checks callbacks that carry their arguments, and queues that run delayed operations in turn,
 * also nested.
 */
#include "uikit/oper/Queue.h"
#include "tests/uikit/Kit.h"

namespace qm {
namespace {

struct QueueTest : Kit {
    std::string did;
    struct Target : Object {
        std::string did;
        void show(int number, const std::string& text) { did += text + toText(number) + " "; }
        void plain() { did += "plain "; }
    };
};

TEST_F(QueueTest, CallbacksKeepTheirArguments) {
    auto target = make<Target>();
    FunctionObject call{bind(target, &Target::show), 2, "a"};
    FunctionObject copy = call;
    call.execuse();
    // Copies share one list of arguments, so the original call passes the new value too, cut to 3
    // for an int parameter.
    copy.params().set(0, 3.7); // whoever holds it sees the change
    call.execuse();
    const Value body = Value::record({{"callback", call}});
    FunctionObject(body["callback"]).execuse();
    FunctionObject(body["absent"]).execuse();
    FunctionObject plain = bind(target, &Target::plain);
    plain.execuse();
    plain.destory();
    // After destory() a call does nothing.
    plain.execuse();
    FunctionObject([&](int number) { did += toText(number); }, 5).execuse();
    EXPECT_EQ(target->did, "a2 a3 a3 plain ");
    EXPECT_EQ(did, "5");
    target = {};
    call.execuse();
}

TEST_F(QueueTest, RunsOneAfterAnother) {
    const int64_t start = Clock::runtimeMs();
    auto at = [&](int delay) {
        return make<DelayOper>(delay, [this, start] { heard.push_back(static_cast<int>(Clock::runtimeMs() - start)); });
    };
    auto outer = make<Queue>();
    auto inner = make<Queue>(outer); // counts as one operation
    inner->push(at(0));
    inner->push(at(300));
    outer->push(at(200));
    outer->execuse();
    // Even a delay of 0 waits for the clock and does not run inside execuse().
    EXPECT_THAT(heard, IsEmpty());
    inner = {};
    clock.advance(1000);
    // The inner queue takes 0 and 300, and the outer one then adds 200. One jump of the clock
    // covers them, yet each callback reads the time at which it was due.
    EXPECT_THAT(heard, ElementsAre(0, 300, 500));
    outer->execuse();

    auto oper = at(0);
    oper->commit(outer);
    oper->commit(make<Queue>()); // a second parent is refused
    // The finished operations have left the queue, so the new one stands alone.
    EXPECT_EQ(outer->arr().size(), 1u);
}

} // namespace
} // namespace qm
