#pragma once
#include "platform/display/tree/Sprite.h"

#include <climits>
#include <functional>

namespace qm {

/// Searches the display tree. A property is given as a pointer to a field or a method of `DisplayObject`:
///
///     auto field = SearchUtil::findChildByProperty(screen, &DisplayObject::name, "txtName");
///     SearchUtil::setPropertyByChild(screen, &DisplayObject::setAlpha, 0.5);
struct SearchUtil {
    using Test = std::function<bool(const DisplayObject&)>;

    /// Finds all objects that pass the test: `object` itself, and what is below it, `depth` levels deep. The result
    /// lists a container's children before what is inside them. Containers that hold a loaded file (`hostsFile`) are
    /// not searched.
    static std::vector<Ref<DisplayObject>> findChildrenByClass(const Ref<DisplayObject>& object, const Test& isOfClass,
                                                               int depth = INT_MAX);

    /// The first object found; null if there is none.
    template <class T>
    static Ref<T> findChildByClass(const Ref<DisplayObject>& object, int depth = INT_MAX) {
        return first(findChildrenByClass(object, &isA<T>, depth)).template as<T>();
    }
    template <class P, class V>
    static Ref<DisplayObject> findChildByProperty(const Ref<DisplayObject>& object, P property, const V& value,
                                                  int depth = INT_MAX) {
        return first(findChildrenByClass(object, has(property, value), depth));
    }

    /// The nearest container above the object; empty when there is none.
    template <class T>
    static Ref<T> findParentByClass(const Ref<DisplayObject>& object) {
        return findParent(object, &isA<T>).template as<T>();
    }
    template <class P, class V>
    static Ref<Sprite> findParentByProperty(const Ref<DisplayObject>& object, P property, const V& value) {
        return findParent(object, has(property, value));
    }

    /// Sets a property of the object and of all objects below it.
    template <class P, class V>
    static void setPropertyByChild(const Ref<DisplayObject>& object, P property, const V& value, int depth = INT_MAX) {
        for (const auto& child : findChildrenByClass(object, &isA<DisplayObject>, depth)) put(*child, property, value);
    }
    /// Sets a property of all containers above the object.
    template <class P, class V>
    static void setPropertyByParent(const Ref<DisplayObject>& object, P property, const V& value) {
        for (Ref<Sprite> above = object->parent(); above; above = above->parent()) put(*above, property, value);
    }

private:
    static Ref<Sprite> findParent(const Ref<DisplayObject>& object, const Test& fits);
    static Ref<DisplayObject> first(const std::vector<Ref<DisplayObject>>& found) {
        return found.empty() ? Ref<DisplayObject>() : found.front();
    }
    template <class T>
    static bool isA(const DisplayObject& object) {
        return dynamic_cast<const T*>(&object);
    }
    template <class P, class V>
    static Test has(P property, const V& value) {
        return [property, value](const DisplayObject& object) { return std::invoke(property, object) == value; };
    }
    template <class P, class V>
    static void put(DisplayObject& object, P property, const V& value) {
        if constexpr (std::is_member_function_pointer_v<P>) std::invoke(property, object, value);
        else std::invoke(property, object) = value;
    }
};

} // namespace qm
