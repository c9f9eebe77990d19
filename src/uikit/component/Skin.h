#pragma once
#include "platform/display/tree/Sprite.h"

#include <string>

namespace qm {

/// What a component is built on: a container, or the name of a symbol in the loaded skins.
struct Skin {
    Skin() = default;
    Skin(std::nullptr_t) {}
    template <class T>
        requires std::is_base_of_v<Sprite, T>
    Skin(const Ref<T>& content) : content(content) {}
    Skin(std::string name) : name(std::move(name)) {}
    Skin(std::string_view name) : name(name) {}
    Skin(const char* name) : name(name) {}
    explicit operator bool() const { return content || !name.empty(); }

    Ref<Sprite> content;
    std::string name;
};

} // namespace qm
