/*
 * Checks the callable type Function and the list of handlers built on it. A Function made with
 * bind or guarded does not keep its target alive and turns empty when the target ends, while one
 * made with hold does keep it. Functions compare by target and method, and the list relies on this
 * to refuse duplicates and to remove a handler through a freshly made equal one. The later tests
 * change the list, or end its owner, in the middle of a call.
 */
#include "platform/core/HandlerList.h"

#include <gmock/gmock.h>

using testing::ElementsAre;

namespace {

struct Press : Object {
    int key = 0;
};
struct LongPress : Press {};

struct Receiver : Object {
    std::vector<std::string> heard;
    Receiver() = default;
    explicit Receiver(std::vector<Function<void()>>& handlers) { handlers.push_back(bind(this, &Receiver::plain)); }
    void plain() { heard.push_back("plain"); }
    void number(int n) { heard.push_back(std::to_string(n)); }
    void press(Press& press) { heard.push_back("press " + std::to_string(press.key)); }
    void longPress(LongPress&) { heard.push_back("long"); }
    void byRef(const Ref<Press>& press) { heard.push_back("ref " + std::to_string(press->key)); }
    void text(const std::string& text) { heard.push_back(text); } // std::bind would like this one
    int answer() const noexcept { return 42; }
};
struct MoreReceiver : Receiver {};

TEST(Function, ComparesByWhatItCalls) {
    auto one = make<MoreReceiver>(), two = make<MoreReceiver>();
    using F = Function<void()>;
    // The lambda holds a plain pointer, because capturing the reference would keep the target
    // alive and defeat the guard.
    auto guardedOne = guarded(one, [one = one.get()] { one->plain(); });
    auto captured = [&] { one->plain(); };
    F copied = captured;
    // For bound methods it does not matter how the Function was made: bind and hold are equal for
    // the same target and method. Lambdas cannot be compared by content, so two Functions made
    // from the same lambda differ, and only copies of one Function are equal.
    struct {
        F a, b;
        bool equal;
    } cases[] = {
        {bind(one, &Receiver::plain), bind(one, &Receiver::plain), true},
        {bind(one, &Receiver::plain), bind<Receiver>(one.get(), &Receiver::plain), true}, // as its base class does
        {bind(one, &Receiver::plain), hold(one, &Receiver::plain), true},
        {bind(one, &Receiver::plain), bind(two, &Receiver::plain), false},
        {guardedOne, guardedOne, true},
        {guarded(one, [] {}), guarded(one, [] {}), false},
        {copied, F(copied), true},
        {F(captured), F(captured), false},
        {F(), F(), true},
        {F(), bind(one, &Receiver::plain), false},
    };
    for (size_t i = 0; i < std::size(cases); ++i) EXPECT_EQ(cases[i].a == cases[i].b, cases[i].equal) << i;
}

TEST(Function, HandsOverArguments) {
    auto receiver = make<Receiver>();
    LongPress longPress;
    Press press;
    press.key = 7;
    // The handler asks for a more special class than the Function passes. This is checked at the
    // call: a LongPress gets through, a plain Press throws TypeError and nothing is heard.
    Function<void(Press&)> exact = bind(receiver, &Receiver::longPress);
    exact(longPress);
    EXPECT_THROW(exact(press), TypeError);
    Function<void(Press&)>(bind(receiver, &Receiver::press))(press);
    // A handler may take fewer arguments than it is given.
    Function<void(Press&)>(bind(receiver, &Receiver::plain))(press);
    Function<void(Press&)>([&](LongPress&) { receiver->number(1); })(longPress);
    // The base-class reference that the handler asks for is made on the way and must last.
    Function<void(Ref<LongPress>)>(bind(receiver, &Receiver::byRef))(make<LongPress>());
    // The text is converted to a std::string on the way, which has to live until the handler
    // returns.
    Function<void(const char*)>(bind(receiver, &Receiver::text))("text");
    EXPECT_THAT(receiver->heard, ElementsAre("long", "press 7", "plain", "1", "ref 0", "text"));
    EXPECT_EQ(Function<int()>(bind(receiver, &Receiver::answer))(), 42);
}

TEST(Function, EndsWithItsTarget) {
    auto receiver = make<Receiver>();
    // The weak reference watches the object without keeping it, so it shows the moment the last
    // holder lets go.
    WeakRef<Receiver> watched = receiver;
    Function<int()> answer = bind(receiver, &Receiver::answer);
    Function<void()> body = guarded(receiver, [] { FAIL(); });
    Function<void()> held = hold(receiver, &Receiver::plain);
    receiver = nullptr;
    // At this point only `held` keeps the receiver alive, and so the other two still count as
    // usable.
    EXPECT_TRUE(watched.alive() && answer);
    held = nullptr;
    EXPECT_FALSE(watched.alive() || answer || body);
    // A call whose target has ended does nothing and returns the default value, so the FAIL in
    // `body` must not run.
    EXPECT_EQ(answer(), 0);
    body();
}

TEST(Function, KeepsItsTargetWhileItRuns) {
    struct Owner : Object {
        // Once the block below has dropped `owner`, this reference to itself is all that keeps the
        // object alive.
        Ref<Owner> self{this};
        int after = 0;
        void end(int& result) {
            // This drops the last reference while the method is running. The write to `after` that
            // follows is only valid because the call itself keeps the target until it returns. The
            // result leaves through an argument, since the object is gone afterwards.
            self = nullptr;
            after = 5;
            result = after;
        }
    };
    WeakRef<Owner> watched;
    Function<void(int&)> end;
    {
        auto owner = make<Owner>();
        watched = owner;
        end = bind(owner, &Owner::end);
    }
    int result = 0;
    end(result);
    EXPECT_EQ(result, 5);
    EXPECT_FALSE(watched.alive());
}

// --- Lists of handlers -------------------------------------------------------------------------------------------

struct Sender : Object {
    HandlerList<int> handlers;
};
// The name is noted before `then` runs, so a listener counts as heard even if its action throws or
// changes the list.
struct Listener : Object {
    explicit Listener(std::string name, std::vector<std::string>& heard) : name(std::move(name)), heard(heard) {}
    void hear(int) {
        heard.push_back(name);
        if (then) then();
    }
    std::string name;
    std::vector<std::string>& heard;
    Function<void()> then;
};

class HandlerListTest : public testing::Test {
protected:
    // Declared first because the listeners keep a reference to it, so it has to be built before
    // them and destroyed after them.
    std::vector<std::string> heard;
    Ref<Sender> sender = make<Sender>();
    Ref<Listener> a = make<Listener>("a", heard), b = make<Listener>("b", heard), c = make<Listener>("c", heard);
    void SetUp() override {
        for (auto& listener : {a, b, c}) add(listener);
    }
    void add(const Ref<Listener>& listener) { sender->handlers.add(bind(listener, &Listener::hear)); }
    // Binds anew instead of storing the handler from add; the two are equal, which is enough to
    // find it.
    void remove(const Ref<Listener>& listener) { sender->handlers.remove(bind(listener, &Listener::hear)); }
};

TEST_F(HandlerListTest, KeepsEachOnceInOrder) {
    // A second add of the same handler neither adds an entry nor moves it. Only removing and
    // adding again puts a at the end, giving b, c, a.
    add(a);
    EXPECT_EQ(sender->handlers.size(), 3);
    remove(a);
    add(a);
    // The list does not hold its listeners, so b disappears without being removed, and the size
    // and the indices after it adjust.
    b = nullptr;
    EXPECT_EQ(sender->handlers.size(), 2);
    EXPECT_EQ(sender->handlers.at(1), bind(a, &Listener::hear));
    EXPECT_FALSE(sender->handlers.at(2));
    sender->handlers.call(1);
    EXPECT_THAT(heard, ElementsAre("c", "a"));
}

TEST_F(HandlerListTest, ChangesWhileCalled) {
    auto late = make<Listener>("late", heard);
    // A removal counts at once, so b is skipped although it was in the list when the call began.
    // An added handler waits for the next call, so "late" is not heard in the first round.
    a->then = [&] {
        remove(a);
        remove(b);
        add(late);
    };
    sender->handlers.call(1);
    EXPECT_THAT(heard, ElementsAre("a", "c"));
    sender->handlers.call(1);
    EXPECT_THAT(heard, ElementsAre("a", "c", "c", "late"));
}

TEST_F(HandlerListTest, OwnerEndsWhileCalled) {
    // The list belongs to the sender, so ending the sender in the first handler would destroy the
    // list being walked. It must last until the walk is over, and b and c are still called.
    a->then = [&] { sender = nullptr; };
    sender->handlers.call(1);
    EXPECT_FALSE(sender);
    EXPECT_THAT(heard, ElementsAre("a", "b", "c"));
}

TEST_F(HandlerListTest, ErrorEndsTheWalk) {
    // The error reaches the caller and ends the walk: b is noted before it throws, and c is not
    // called.
    b->then = [] { throw Error("b"); };
    EXPECT_THROW(sender->handlers.call(1), Error);
    EXPECT_THAT(heard, ElementsAre("a", "b"));
}

} // namespace
