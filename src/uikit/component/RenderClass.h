#pragma once
#include "uikit/component/Skin.h"

namespace qm {

class BaseObject;

/// The class of a list's rows: `RenderClass::of<MailItem>()`.
struct RenderClass {
    template <class T>
    static RenderClass of() {
        RenderClass c;
        if constexpr (std::is_constructible_v<T, Skin>)
            c.on = +[](const Skin& skin) -> Ref<BaseObject> { return ::make<T>(skin); };
        if constexpr (std::is_default_constructible_v<T>) c.make = +[]() -> Ref<BaseObject> { return ::make<T>(); };
        return c;
    }
    explicit operator bool() const { return on || make; }

    Ref<BaseObject> (*on)(const Skin& skin) = nullptr; // makes a row on a child of the list's skin
    Ref<BaseObject> (*make)() = nullptr;               // makes a row with its own skin
};

} // namespace qm
