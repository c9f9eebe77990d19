#pragma once
#include "platform/core/Function.h"

#include <string>
#include <string_view>
#include <unordered_map>

/// Makes objects by name, for names that are put together at run time. An unknown name gives an empty `Ref`, so that
/// callers can try several.
template <class Base, class... Args>
class Factory {
public:
    using Maker = Function<Ref<Base>(Args...)>;

    void add(std::string_view name, Maker maker) { makers_.insert_or_assign(std::string(name), std::move(maker)); }
    /// A class whose constructor takes just these arguments.
    template <class T>
    void add(std::string_view name) {
        add(name, [](Args... args) -> Ref<Base> { return ::make<T>(std::forward<Args>(args)...); });
    }
    bool has(std::string_view name) const { return makers_.contains(std::string(name)); }

    Ref<Base> make(std::string_view name, Args... args) const {
        auto found = makers_.find(std::string(name));
        return found == makers_.end() ? Ref<Base>() : found->second(std::forward<Args>(args)...);
    }

private:
    std::unordered_map<std::string, Maker> makers_;
};
