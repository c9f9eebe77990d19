#pragma once
#include "platform/core/Function.h"
#include "platform/core/List.h"

/// Handlers in order of adding, each once. Those whose target is gone count as absent.
template <class... A>
class HandlerList {
public:
    using Handler = Function<void(A...)>;

    HandlerList() = default;
    HandlerList(HandlerList&&) = default;
    HandlerList& operator=(HandlerList&&) = default;

    /// Adds it once; one that is there keeps its place.
    void add(Handler handler) {
        if (handler && !has(handler)) handlers_.push(std::move(handler));
    }
    void remove(const Handler& handler) { handlers_.remove(handler); }
    void clear() { handlers_.clear(); }
    bool has(const Handler& handler) const {
        sweep();
        return handlers_.contains(handler);
    }
    int size() const {
        sweep();
        return handlers_.size();
    }
    /// The live list, for callers that walk it while it changes; an empty one past its end.
    Handler at(int index) const {
        sweep();
        return handlers_.get(index);
    }

    /// Walks a copy and calls each one that is still listed at its turn, also when the owner of this list ends
    /// meanwhile. An error ends the walk and goes to the caller.
    void call(A... arguments) const {
        List<Handler> listed = handlers_;
        std::vector<Handler> copy = listed.items();
        for (size_t i = 0; i < copy.size(); ++i) {
            int place = static_cast<int>(i);
            bool unmoved = place < listed.size() && listed.at(place) == copy[i];
            if (unmoved || listed.contains(copy[i])) copy[i](arguments...);
        }
    }

private:
    void sweep() const {
        for (int i = handlers_.size(); i-- > 0;)
            if (!handlers_.at(i)) handlers_.removeAt(i);
    }
    mutable List<Handler> handlers_;
};
