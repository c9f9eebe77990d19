#pragma once
#include "platform/loop/EventDispatcher.h"

#include <map>
#include <optional>

namespace qm {

class StateMachineEvent : public Event {
public:
    static constexpr std::string_view ENTER_CALLBACK = "enter", EXIT_CALLBACK = "exit";
    static constexpr std::string_view TRANSITION_COMPLETE = "transition complete",
                                      TRANSITION_DENIED = "transition denied";
    using Event::Event;

    std::string fromState, toState;
    std::string currentState;                              // whose callback runs
    std::optional<std::vector<std::string>> allowedStates; // of a refused target; absent: any
    Ref<Event> clone() const override { return make<StateMachineEvent>(*this); }
};

using StateCallback = Function<void(StateMachineEvent&)>;

/// What a state is made from.
struct StateData {
    std::optional<std::vector<std::string>> from; // where it may be entered from; absent: anywhere, empty: nowhere
    StateCallback enter, exit;
    std::string parent; // a state added earlier
};

/// A change that is noted beside the states' own rules.
struct StateTransition {
    std::string from, to;
    StateCallback func;
};

class State : public Object {
public:
    State(std::string stateName, StateData data)
        : name(std::move(stateName)), from(data.from), enter(data.enter), exit(data.exit) {}

    const std::string name;
    const std::optional<std::vector<std::string>> from;
    const StateCallback enter, exit;

    void setParent(const Ref<State>& parent);
    const Ref<State>& parent() const { return parent_; }
    std::vector<Ref<State>> parents() const; // the nearest first
    Ref<State> root() const;                 // empty without a parent
    std::vector<Ref<State>> children() const;

private:
    Ref<State> parent_;
    std::vector<WeakRef<State>> children_;
};

/// Named states that may lie in one another, with rules from where each may be entered. Sends "transition complete" and
/// "transition denied".
class StateMachine : public EventDispatcher {
public:
    std::string id; // for developers' lines

    void addState(const std::string& stateName, const StateData& data = {});
    void addTransition(StateTransition tran) { transitions_.push_back(std::move(tran)); } // consulted by nothing
    Ref<State> getStateByName(const std::string& name) const;
    const std::map<std::string, Ref<State>>& states() const { return states_; }

    /// Enters the first state, its ancestors before it; once.
    void setInitialState(const std::string& name);
    const std::string& state() const { return state_; } // "" before
    bool canChangeStateTo(const std::string& name) const;
    /// Leaves states up to the nearest common ancestor, innermost first, then enters down to the target.
    void changeState(const std::string& stateTo);
    /// How many states a change leaves and how many it enters.
    std::pair<int, int> findPath(const std::string& stateFrom, const std::string& stateTo) const;

private:
    void enter(const Ref<State>& target, size_t ancestors, const Ref<StateMachineEvent>& event);
    void report(std::string_view type, const std::string& from, const Ref<State>& target);

    std::map<std::string, Ref<State>> states_;
    std::vector<StateTransition> transitions_;
    std::string state_;
};

} // namespace qm
