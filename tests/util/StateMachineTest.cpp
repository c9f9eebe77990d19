/*
 * Checks a state machine with restricted and nested states by recording what it reports. Enter and
 * exit callbacks and the transition events append to one list, so each expectation fixes both
 * which steps happen and in what order. Helpers add a state with these callbacks and return only
 * what a single change caused.
 */
#include "util/StateMachine.h"

#include <gmock/gmock.h>

using namespace qm;
using testing::ElementsAre;

class StateMachineTest : public testing::Test {
protected:
    StateMachineTest() {
        auto hear = [this](Event& event) {
            auto& change = dynamic_cast<StateMachineEvent&>(event);
            heard.push_back(change.type + " " + change.fromState + ">" + change.toState);
            allowed = change.allowedStates;
        };
        machine->addEventListener(StateMachineEvent::TRANSITION_COMPLETE, hear);
        machine->addEventListener(StateMachineEvent::TRANSITION_DENIED, hear);
    }
    // Without a list a state may be entered from any other; an empty list lets none in. The same
    // callback serves enter and exit, as the event's type tells them apart.
    void add(const std::string& name, std::optional<std::vector<std::string>> from = {}, std::string parent = "") {
        auto note = [this](StateMachineEvent& event) { heard.push_back(event.type + " " + event.currentState); };
        machine->addState(name, {from, note, note, parent});
    }
    std::vector<std::string> changed(const std::string& to) {
        heard.clear();
        machine->changeState(to);
        return heard;
    }

    Ref<StateMachine> machine = make<StateMachine>();
    std::vector<std::string> heard;
    std::optional<std::vector<std::string>> allowed;
};

TEST_F(StateMachineTest, StatesAreEnteredOnlyFromTheirOrigins) {
    using Origins = std::vector<std::string>;
    add("idle");
    add("run", Origins{"idle"});
    add("jump", Origins{"idle", "run"});
    add("dead", Origins{});
    machine->setInitialState("idle");
    EXPECT_THAT(heard, ElementsAre("enter idle", "transition complete >idle"));
    // The initial state can be set once; a later call changes nothing.
    machine->setInitialState("run");
    EXPECT_EQ(machine->state(), "idle");

    EXPECT_TRUE(machine->canChangeStateTo("run"));
    // Idle has no list of origins, but it is the current state and cannot be entered again.
    EXPECT_FALSE(machine->canChangeStateTo("idle"));
    EXPECT_FALSE(machine->canChangeStateTo("dead"));
    EXPECT_THAT(changed("run"), ElementsAre("exit idle", "enter run", "transition complete idle>run"));
    EXPECT_THAT(changed("run"), ElementsAre("transition denied run>run"));
    // A denied event carries the origins that would have been accepted.
    EXPECT_EQ(allowed, Origins{"idle"});
    // An unknown state is ignored: no event, not even a denied one, and the state stays.
    EXPECT_THAT(changed("fly"), ElementsAre());
    EXPECT_EQ(machine->state(), "run");
}

TEST_F(StateMachineTest, NestedStatesEnterOutermostFirstAndLeaveInnermostFirst) {
    add("X");
    add("A");
    add("A1", {}, "A");
    add("A2", {}, "A");
    add("A21", {}, "A2");
    machine->setInitialState("X");
    EXPECT_THAT(changed("A1"), ElementsAre("exit X", "enter A", "enter A1", "transition complete X>A1"));
    // Both states lie in A, so A is neither left nor entered again; only the steps below the
    // common parent are run.
    EXPECT_THAT(changed("A21"), ElementsAre("exit A1", "enter A2", "enter A21", "transition complete A1>A21"));
    // Moving to an enclosing state only leaves the inner ones, since A has been active all along.
    EXPECT_THAT(changed("A"), ElementsAre("exit A21", "exit A2", "transition complete A21>A"));
    EXPECT_THAT(changed("A2"), ElementsAre("enter A2", "transition complete A>A2"));
    EXPECT_THAT(changed("X"), ElementsAre("exit A2", "exit A", "enter X", "transition complete A2>X"));
    // One step up from A1 to the common parent A, then one step down to A2.
    EXPECT_EQ(machine->findPath("A1", "A2"), std::pair(1, 1));

    // Adding a name again replaces the entry under that name with a new state object.
    machine->addState("A"); // its children keep the one they were attached to
    EXPECT_EQ(machine->getStateByName("A21")->root()->name, "A");
    EXPECT_NE(machine->getStateByName("A21")->root(), machine->getStateByName("A"));
}
