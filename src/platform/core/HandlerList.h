#pragma once
#include "platform/core/Function.h"

#include <algorithm>
#include <vector>

/// Handlers in order of adding, each once. Those whose target is gone count as absent.
template <class... A> class HandlerList {
public:
    using Handler = Function<void(A...)>;

    /// Adds it once; one that is there keeps its place.
    void add(Handler handler) {
        sweep();
        if (handler && !has(handler)) handlers_.push_back(std::move(handler));
    }
    void remove(const Handler& handler) { std::erase(handlers_, handler); }
    void clear() { handlers_.clear(); }
    bool has(const Handler& handler) const {
        return std::any_of(handlers_.begin(), handlers_.end(), [&](auto& h) { return h && h == handler; });
    }
    int size() {
        sweep();
        return static_cast<int>(handlers_.size());
    }
    /// The live list, for callers that walk it while it changes.
    Handler at(int index) {
        sweep();
        return index >= 0 && index < size() ? handlers_[static_cast<size_t>(index)] : Handler();
    }

    /// Walks a copy and calls each one that is still listed at its turn. An error ends the walk and goes to the caller.
    void call(A... arguments) {
        std::vector<Handler> copy = handlers_;
        for (const Handler& handler : copy)
            if (has(handler)) handler(arguments...);
    }

private:
    void sweep() {
        std::erase_if(handlers_, [](auto& h) { return !h; });
    }
    std::vector<Handler> handlers_;
};
