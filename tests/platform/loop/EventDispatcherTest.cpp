/*
 * Pins down how an event travels: who hears it, in which order, and what happens when listeners
 * change the list, the tree or their own lives while being called. The nodes form a chain from the
 * root over the panel to the button, and listeners write into one log whose order is compared. No
 * loop has to turn, as the log is complete when dispatchEvent returns.
 */
#include "platform/loop/EventDispatcher.h"

#include "platform/loop/EventLoop.h"

#include <gmock/gmock.h>

using testing::ElementsAre;

namespace {

struct Node : EventDispatcher {
    explicit Node(std::string name, Ref<Node> parent = {}) : name(std::move(name)), parent(parent) {}
    Ref<EventDispatcher> eventParent() const override { return parent.lock(); }
    std::string name;
    // Weak, so a node does not own the one above it; the references in the fixture keep the chain
    // alive.
    WeakRef<Node> parent;
};

struct Answer : Event {
    // The two flags let it bubble and be cancelled. An event sent by its name alone does not
    // bubble.
    explicit Answer(int number) : Event("answer", true, true), number(number) {}
    // Copies the whole class, so the number is still there when the event is sent a second time.
    Ref<Event> clone() const override { return make<Answer>(*this); }
    int number;
};

/// Listens by methods, as most of the client does, and may end its own owner.
struct Listener : Object {
    explicit Listener(std::vector<std::string>& log) : log(log) {}
    void onAnswer(Answer& event) { log.push_back("answer " + std::to_string(event.number)); }
    void onPlain() { log.push_back("plain"); }
    void onEndOwner() {
        *owner = nullptr;
        // Uses a member after the owner's reference is gone, so whoever calls must keep the
        // listener alive until this returns.
        log.push_back("still here");
    }
    std::vector<std::string>& log;
    Ref<Listener>* owner = nullptr;
};

class EventDispatcherTest : public testing::Test {
protected:
    std::function<void()> note(std::string text) {
        return [this, text] { log.push_back(text); };
    }
    std::vector<std::string> log;
    Ref<Node> root = make<Node>("root");
    Ref<Node> panel = make<Node>("panel", root);
    Ref<Node> button = make<Node>("button", panel);
};

} // namespace

TEST_F(EventDispatcherTest, OneEntryForEachHandlerInOrderOfPriorityThenOfAdding) {
    auto listener = make<Listener>(log);
    button->addEventListener("answer", note("first"));
    button->addEventListener("answer", bind(listener, &Listener::onPlain));
    // The same method of the same object counts as the same handler, so this adds nothing and
    // "plain" is logged once.
    button->addEventListener("answer", bind(listener, &Listener::onPlain));
    button->addEventListener("answer", note("late"), false, -1);
    // Higher priorities come first: 10000, then the default, then -1.
    button->addEventListener("answer", note("guide"), false, 10000);
    button->addEventListener("answer", bind(listener, &Listener::onAnswer));
    button->dispatchEvent(make<Answer>(7));
    EXPECT_THAT(log, ElementsAre("guide", "first", "plain", "answer 7", "late"));

    log.clear();
    // A freshly bound handler equals the one that was added, so nobody has to store it for the
    // removal.
    button->removeEventListener("answer", bind(listener, &Listener::onPlain));
    // bind does not keep its object alive. The entry for onAnswer is still in the list, but stays
    // silent from here on.
    listener = nullptr;
    button->dispatchEvent(make<Answer>(8));
    EXPECT_THAT(log, ElementsAre("guide", "first", "late"));
}

TEST_F(EventDispatcherTest, ListenersMayRemoveThemselvesOthersAndTheirOwnersWhileCalled) {
    // Declared ahead of its body, because the body has to name the very handler it is stored in.
    EventHandler self, other = note("removed before its turn");
    self = [&] {
        log.push_back("once");
        button->removeEventListener("x", self);
        button->removeEventListener("x", other);
        button->addEventListener("x", other); // again, but for the next event
    };
    auto listener = make<Listener>(log);
    listener->owner = &listener;
    button->addEventListener("x", self);
    button->addEventListener("x", other);
    button->addEventListener("x", bind(listener, &Listener::onEndOwner));
    // Clears the fixture's reference to the dispatcher in the middle of its own call; "last" must
    // still be heard.
    button->addEventListener("x", [&] { button = nullptr; });
    button->addEventListener("x", note("last"));
    Ref<Node> kept = button;
    button->dispatchEvent("x");
    EXPECT_THAT(log, ElementsAre("once", "still here", "last"));
    EXPECT_FALSE(listener);

    log.clear();
    button = kept;
    button->dispatchEvent("x");
    // The handler that was added again now stands behind "last", while self was removed and the
    // bound listener has ended.
    EXPECT_THAT(log, ElementsAre("last", "removed before its turn"));
}

TEST_F(EventDispatcherTest, GoesDownFromTheRootAndBubblesUp) {
    for (auto& node : {root, panel, button})
        for (bool capture : {true, false})
            node->addEventListener(
                "answer",
                [&, capture](Event& event) {
                    EXPECT_EQ(event.target, button);
                    log.push_back((capture ? "down " : "up ") + event.currentTarget.as<Node>()->name);
                },
                capture);
    // The way is fixed when the event starts.
    button->addEventListener("answer", [&] { button->parent = nullptr; });
    button->dispatchEvent(make<Answer>(1));
    // No "down button": at the target itself the capturing listener is not called. The parents are
    // still reached on the way up although the button has just left its panel.
    EXPECT_THAT(log, ElementsAre("down root", "down panel", "up button", "up panel", "up root"));

    log.clear();
    // The listener above has cut this link during the first event.
    button->parent = panel;
    // Sent by name, the event does not bubble, yet capturing parents hear it all the same.
    button->dispatchEvent("answer");
    EXPECT_THAT(log, ElementsAre("down root", "down panel", "up button"));
}

TEST_F(EventDispatcherTest, StopsForParentsOrForEverybody) {
    struct Case {
        void (Event::*stop)();
        std::vector<std::string> heard;
    };
    for (const Case& test :
         {Case{&Event::stopPropagation, {"stops", "beside"}}, Case{&Event::stopImmediatePropagation, {"stops"}}}) {
        log.clear();
        // A new child each round keeps its listeners from piling up. Those on the panel do stay,
        // but must be silent in both rounds.
        auto child = make<Node>("child", panel);
        child->addEventListener("answer", [&](Event& event) {
            log.push_back("stops");
            (event.*test.stop)();
            event.preventDefault();
        });
        child->addEventListener("answer", note("beside"));
        panel->addEventListener("answer", note("parent"));
        // The result tells whether the default may go ahead, so preventDefault turns it to false
        // however the event was stopped.
        EXPECT_FALSE(child->dispatchEvent(make<Answer>(1)));
        EXPECT_EQ(log, test.heard);
    }
}

TEST_F(EventDispatcherTest, AnErrorEndsOnlyItsOwnListener) {
    std::vector<std::string> errors;
    // Errors of listeners go to the loop's handler and not to the caller of dispatchEvent.
    EventLoop::current().onError([&](const std::exception& error) { errors.push_back(error.what()); });
    auto listener = make<Listener>(log);
    button->addEventListener("x", [] { throw Error("broken"); });
    button->addEventListener("x", bind(listener, &Listener::onAnswer)); // expects another class of event
    button->addEventListener("x", note("next"));
    // A failed listener does not count as a cancelled event, so the result stays true.
    EXPECT_TRUE(button->dispatchEvent("x"));
    EXPECT_THAT(errors, ElementsAre("broken", "handler expects another class"));
    EXPECT_THAT(log, ElementsAre("next"));
}

TEST_F(EventDispatcherTest, AnEventThatWasSentGoesOnAsItsClone) {
    auto listener = make<Listener>(log);
    root->addEventListener("answer", bind(listener, &Listener::onAnswer));
    button->addEventListener("answer", [&](Event& event) {
        // Keeps the original from bubbling up to the root, so the one entry in the log can come
        // from the clone alone.
        event.stopImmediatePropagation();
        // This event is still under way, so a clone goes out instead. It does not inherit the
        // stop, and the original keeps its target.
        root->dispatchEvent(Ref(&event));
        EXPECT_EQ(event.target, button);
    });
    button->dispatchEvent(make<Answer>(5));
    EXPECT_THAT(log, ElementsAre("answer 5"));
}
