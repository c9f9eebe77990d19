/*
 * Runs a tree of named states. addState builds the tree, setInitialState enters the first state,
 * and changeState checks the target's rule, finds the common ancestor with findPath, runs the exit
 * callbacks, switches state_ and runs the enter callbacks. Listeners hear of the result last.
 * Parents must be added before their children, because the link is made by name at the moment of
 * adding.
 */
#include "util/StateMachine.h"

#include "platform/core/Log.h"

namespace qm {

// --- State -------------------------------------------------------------------------------------------------------

void State::setParent(const Ref<State>& parent) {
    // A child holds its parent strongly while the parent holds its children weakly; strong links
    // both ways would keep both alive for good.
    parent_ = parent;
    if (parent) parent->children_.push_back(Ref(this));
}

std::vector<Ref<State>> State::parents() const {
    std::vector<Ref<State>> found;
    for (Ref<State> next = parent_; next; next = next->parent_) found.push_back(next);
    return found;
}

// parents lists the nearest first, so the root is the last. The test is needed because back must
// not be called on an empty list.
Ref<State> State::root() const { return parent_ ? parents().back() : Ref<State>(); }

std::vector<Ref<State>> State::children() const {
    std::vector<Ref<State>> found;
    for (const WeakRef<State>& child : children_)
        if (Ref<State> state = child.lock()) found.push_back(state);
    return found;
}

// --- StateMachine ------------------------------------------------------------------------------------------------

namespace {

/// A state and its ancestors, itself first.
std::vector<Ref<State>> chainOf(const Ref<State>& state) {
    std::vector<Ref<State>> chain;
    for (Ref<State> next = state; next; next = next->parent()) chain.push_back(next);
    return chain;
}

Ref<StateMachineEvent> eventOf(std::string_view type, const std::string& from, const std::string& to) {
    Ref<StateMachineEvent> event = make<StateMachineEvent>(std::string(type));
    event->fromState = from;
    event->toState = to;
    return event;
}

void call(const StateCallback& callback, const Ref<State>& state, const Ref<StateMachineEvent>& event) {
    // One event object serves a whole row of callbacks, so currentState is set anew before each; a
    // callback that keeps the event will see it change.
    event->currentState = state->name;
    callback(*event);
}

} // namespace

void StateMachine::addState(const std::string& stateName, const StateData& data) {
    if (states_.contains(stateName)) Log::warning("[StateMachine] " + id + " Overriding existing state " + stateName);
    Ref<State> state = make<State>(stateName, data);
    // States added under an overridden state keep the old object as their parent; only later ones
    // get the new object.
    if (Ref<State> parent = getStateByName(data.parent)) state->setParent(parent);
    states_[stateName] = state;
}

Ref<State> StateMachine::getStateByName(const std::string& name) const {
    auto found = states_.find(name);
    return found == states_.end() ? Ref<State>() : found->second;
}

void StateMachine::setInitialState(const std::string& name) {
    Ref<State> target = getStateByName(name);
    // Works only while no state is set, and does not consult the target's from list.
    if (!state_.empty() || !target) return;
    state_ = name;
    enter(target, target->parents().size(), eventOf(StateMachineEvent::ENTER_CALLBACK, "", name));
    report(StateMachineEvent::TRANSITION_COMPLETE, "", target);
}

bool StateMachine::canChangeStateTo(const std::string& name) const {
    Ref<State> target = getStateByName(name);
    if (!target || name == state_) return false;
    // Only the current state's own name is compared, not its ancestors': a target that allows
    // "idle" refuses a change from "walk", even if "walk" lies in "idle".
    return !target->from || std::find(target->from->begin(), target->from->end(), state_) != target->from->end();
}

std::pair<int, int> StateMachine::findPath(const std::string& stateFrom, const std::string& stateTo) const {
    std::vector<Ref<State>> from = chainOf(getStateByName(stateFrom)), to = chainOf(getStateByName(stateTo));
    // Common ancestors end both chains alike.
    while (!from.empty() && !to.empty() && from.back() == to.back()) {
        // With B in A, C in B and D in A, going from C to D compares C, B, A with D, A. A is
        // dropped from both, which leaves 2 states to leave and 1 to enter.
        from.pop_back();
        to.pop_back();
    }
    return {static_cast<int>(from.size()), static_cast<int>(to.size())};
}

void StateMachine::changeState(const std::string& stateTo) {
    Ref<State> target = getStateByName(stateTo);
    if (!target) {
        Log::warning("[StateMachine] " + id + " Cannot make transition: State " + stateTo + " is not defined");
        return;
    }
    // A copy, because state_ is overwritten below while the events still need the old name.
    const std::string old = state_;
    if (!canChangeStateTo(stateTo)) {
        report(StateMachineEvent::TRANSITION_DENIED, old, target);
        return;
    }
    auto [leaving, entering] = findPath(old, stateTo);
    if (leaving > 0) {
        Ref<StateMachineEvent> event = eventOf(StateMachineEvent::EXIT_CALLBACK, old, stateTo);
        std::vector<Ref<State>> chain = chainOf(getStateByName(old));
        // The chain starts at the innermost state, so cutting its end spares the common ancestors.
        chain.resize(static_cast<size_t>(leaving));
        for (const Ref<State>& state : chain) call(state->exit, state, event);
    }
    // Switched between the two rows of callbacks: exit callbacks still see the old name in
    // state(), enter callbacks the new one.
    state_ = stateTo;
    // Going up to an ancestor enters nothing, since it was never left; the change is still
    // reported. Otherwise one is subtracted because enter counts only the ancestors and calls the
    // target itself.
    if (entering > 0)
        enter(target, static_cast<size_t>(entering - 1), eventOf(StateMachineEvent::ENTER_CALLBACK, old, stateTo));
    report(StateMachineEvent::TRANSITION_COMPLETE, old, target);
}

/// Outermost first, the target last.
void StateMachine::enter(const Ref<State>& target, size_t ancestors, const Ref<StateMachineEvent>& event) {
    std::vector<Ref<State>> parents = target->parents();
    // Counts down because parents has the nearest first: with 2 ancestors it calls parents[1],
    // then parents[0].
    for (size_t i = ancestors; i-- > 0;) call(parents[i]->enter, parents[i], event);
    call(target->enter, target, event);
}

void StateMachine::report(std::string_view type, const std::string& from, const Ref<State>& target) {
    if (!hasEventListener(type)) return;
    Ref<StateMachineEvent> event = eventOf(type, from, target->name);
    if (type == StateMachineEvent::TRANSITION_DENIED) event->allowedStates = target->from;
    dispatchEvent(event);
}

} // namespace qm
