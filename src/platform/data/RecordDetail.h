/*
 * Turns the C++ type of a class member into a `FieldType`: a kind, two functions that read and
 * write the member through a `void*`, and, for a reference, the means to describe, make or wrap
 * the class behind it. `Convert<T>` holds the rules for one type, `getAs` and `setAs` put them
 * behind plain function pointers, and `type()` gathers the result. A list builds on the `Convert`
 * of its element, so nested lists work by recursion. The functions at the end collect a class's
 * own fields and its described bases into arrays.
 */
#pragma once
// The templates behind RECORD and RECORD_TABLE.
#include "platform/data/Record.h"

#include <array>

namespace recordDetail {

template <class... B>
struct Bases {};

template <class T>
struct Convert; // get() and set() for each type that a member may have

// An inherited `describe()` counts too, so a derived class without its own is described by the one
// of its base.
template <class T>
concept Described = requires { T::describe(); };

// Gives the function, not the table, so nothing is described until somebody calls it. Null for a
// class without a description.
template <class T>
constexpr const RecordTable& (*tableOf())() {
    if constexpr (Described<T>) return &T::describe;
    else return nullptr;
}
template <class T>
constexpr Ref<Object> (*makerOf())() {
    if constexpr (std::is_default_constructible_v<T> && !std::is_abstract_v<T>)
        return +[]() -> Ref<Object> { return make<T>(); };
    else return nullptr;
}

/// A class that names the other one: `using MadeOn = Sprite;`.
template <class T>
constexpr Ref<Object> (*wrapperOf())(const Ref<Object>&) {
    // The two conditions stay nested: in a single one, naming `T::MadeOn` would fail to compile
    // for classes that lack it.
    if constexpr (requires { typename T::MadeOn; }) {
        if constexpr (std::is_constructible_v<T, Ref<typename T::MadeOn>> && !std::is_abstract_v<T>)
            return +[](const Ref<Object>& inner) -> Ref<Object> { return make<T>(castTo<typename T::MadeOn>(inner)); };
    }
    return nullptr;
}

template <class T>
Value getAs(const void* member) {
    return Convert<T>::get(*static_cast<const T*>(member));
}
template <class T>
void setAs(void* member, const Value& value) {
    Convert<T>::set(*static_cast<T*>(member), value);
}
// One constant per type with a fixed address, so that a list's type can point to that of its
// elements.
template <class T>
inline constexpr FieldType fieldType = Convert<T>::template type<T>();

// Knows only the kind, so `fieldType` passes the member's type to `type()`. References and lists
// know theirs and ignore that parameter.
template <FieldKind K>
struct Plain {
    template <class T>
    static constexpr FieldType type() {
        return {K, &getAs<T>, &setAs<T>, nullptr, nullptr, nullptr};
    }
};

// `Get` and `Set` are pasted into function bodies, where `m` is the member and `v` the incoming
// value.
#define PLATFORM_CONVERT(Type, Kind, Get, Set)                             \
    template <>                                                            \
    struct Convert<Type> : Plain<FieldKind::Kind> {                        \
        static Value get([[maybe_unused]] const Type& m) { return Get; }   \
        static void set(Type& m, [[maybe_unused]] const Value& v) { Set; } \
    };
// Protected numbers and `Secret` travel as their bare content; only the kind marks them as
// special. A none value empties an optional text, while a plain string takes what `toText()`
// gives.
PLATFORM_CONVERT(bool, flag, Value(m), m = v.isTrue())
PLATFORM_CONVERT(int32_t, int32, Value(m), m = v.toInt32())
PLATFORM_CONVERT(uint32_t, uint32, Value(m), m = v.toUint32())
PLATFORM_CONVERT(double, real, Value(m), m = v.toNumber())
PLATFORM_CONVERT(ProtectedInt, protectedInt, Value(m.value), m.value = v.toInt32())
PLATFORM_CONVERT(ProtectedUint, protectedUint, Value(m.value), m.value = v.toUint32())
PLATFORM_CONVERT(ProtectedNumber, protectedNumber, Value(m.value), m.value = v.toNumber())
PLATFORM_CONVERT(std::string, text, Value(m), m = v.toText())
PLATFORM_CONVERT(Secret, secret, Value(m.text), m.text = v.toText())
PLATFORM_CONVERT(Value, value, m, m = v)
PLATFORM_CONVERT(Ref<ByteArray>, bytes, Value(m), m = v.bytes())
PLATFORM_CONVERT(Xml, xml, m.toValue(), m = Xml::fromValue(v))
PLATFORM_CONVERT(std::optional<std::string>, optionalText, m ? Value(*m) : Value(), if (v.none()) m.reset();
                 else m = v.toText())
#undef PLATFORM_CONVERT

/// The object itself, or a new one filled from an untyped record. Another class is a `TypeError`.
Ref<Object> objectFrom(const Value& value, Ref<Object> (*make)());

template <class T>
struct Convert<Ref<T>> {
    static Value get(const Ref<T>& m) { return Value(m); }
    // `objectFrom` knows nothing of `T` but its maker, which is null for an abstract class or one
    // without a default constructor; the cast restores the static type.
    static void set(Ref<T>& m, const Value& v) { m = castTo<T>(objectFrom(v, makerOf<T>())); }
    template <class>
    static constexpr FieldType type() {
        return {FieldKind::object, &getAs<Ref<T>>, &setAs<Ref<T>>, tableOf<T>(), makerOf<T>(), nullptr, wrapperOf<T>()};
    }
};

template <class T>
struct Convert<List<T>> {
    static Value get(const List<T>& m) {
        // A list that is none reads as a none value, not as an empty list; `set` keeps the same
        // distinction.
        if (m.none()) return {};
        if constexpr (std::is_same_v<T, Value>) {
            return Value(m);
        } else {
            std::vector<Value> items;
            for (int i = 0; i < m.size(); ++i) items.push_back(Convert<T>::get(m.at(i)));
            return Value::list(std::move(items));
        }
    }
    static void set(List<T>& m, const Value& v) {
        if constexpr (std::is_same_v<T, Value>) {
            m = v.items();
        } else {
            m = List<T>();
            if (v.items().none()) return;
            std::vector<T> items;
            for (const Value& item : v.items().items()) {
                T element{};
                Convert<T>::set(element, item);
                items.push_back(std::move(element));
            }
            m = List<T>::of(std::move(items));
        }
    }
    template <class>
    static constexpr FieldType type() {
        // The last value describes the elements. For `List<List<int32_t>>` the chain is list,
        // list, int32.
        return {FieldKind::list, &getAs<List<T>>, &setAs<List<T>>, nullptr, nullptr, &fieldType<T>};
    }
};

// `owner` must really be a `C`, as the cast doesn't check. It is needed because, with several
// bases, the `C` part may start at another address than the `Object` part.
template <class C>
void* self(Object& owner) {
    return &static_cast<C&>(owner);
}

// Stands for an empty field list, since C++ has no arrays of length zero to pass.
struct NoMembers {};
consteval std::array<Field, 0> fields(NoMembers) { return {}; }
template <size_t count>
consteval std::array<Field, count> fields(Field (&&list)[count]) {
    return std::to_array(list);
}

template <class... B>
constexpr auto basesOf(Bases<B...>) {
    // Counts first because the array's size must be a constant. Of three bases with only the first
    // and third described, the result holds two functions, in the order of declaration.
    constexpr size_t count = (0 + ... + (Described<B> ? 1 : 0));
    std::array<const RecordTable& (*)(), count> tables{};
    [[maybe_unused]] size_t n = 0;
    ((Described<B> ? void(tables[n++] = tableOf<B>()) : void()), ...);
    return tables;
}

} // namespace recordDetail
