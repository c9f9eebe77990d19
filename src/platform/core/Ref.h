#pragma once
#include "platform/core/Errors.h"
#include "platform/core/Object.h"

#include <functional>
#include <new>
#include <type_traits>
#include <utility>

template <class T>
class WeakRef;

/// A counted reference. Reaching through an empty one throws `NullReference`. A forward declaration of T is enough to
/// hold, copy and drop one. Compares and hashes by identity.
template <class T>
class Ref {
public:
    using element_type = T;

    Ref() = default;
    Ref(std::nullptr_t) {}
    explicit Ref(T* target) : target_(target), object_(objectOf(target)) { retain(); }
    Ref(const Ref& other) : target_(other.target_), object_(other.object_) { retain(); }
    Ref(Ref&& other) noexcept
        : target_(std::exchange(other.target_, nullptr)), object_(std::exchange(other.object_, nullptr)) {}
    template <class U>
        requires std::is_convertible_v<U*, T*>
    Ref(const Ref<U>& other) : target_(other.target_), object_(other.object_) {
        retain();
    }
    ~Ref() {
        if (object_) ObjectCounts::release(object_);
    }
    Ref& operator=(Ref other) noexcept {
        std::swap(target_, other.target_);
        std::swap(object_, other.object_);
        return *this;
    }

    T* operator->() const { return &**this; }
    std::add_lvalue_reference_t<T> operator*() const {
        if (!target_) throw NullReference();
        return *target_;
    }
    explicit operator bool() const { return target_ != nullptr; }
    /// The bare pointer, for comparing and for calls that do not keep it.
    T* get() const { return target_; }
    Object* object() const { return object_; }

    /// The same object as another class; empty when it is of another class.
    template <class U>
    Ref<U> as() const {
        return Ref<U>(dynamic_cast<U*>(object_), object_);
    }

    template <class U>
    bool operator==(const Ref<U>& other) const {
        return object_ == other.object();
    }
    bool operator==(std::nullptr_t) const { return !target_; }

private:
    template <class>
    friend class Ref;
    template <class>
    friend class WeakRef;
    template <class U, class... A>
    friend Ref<U> make(A&&... args);

    Ref(T* target, Object* object) : target_(target), object_(target ? object : nullptr) { retain(); }
    void retain() {
        if (object_) ObjectCounts::retain(object_);
    }
    static Object* objectOf(T* target) {
        if constexpr (std::is_convertible_v<T*, Object*>) {
            return target;
        } else {
            Object* object = dynamic_cast<Object*>(target);
            if (target && !object) throw TypeError("not a shared object");
            return object;
        }
    }

    T* target_ = nullptr;
    Object* object_ = nullptr;
};
template <class T>
Ref(T*) -> Ref<T>;

/// Makes an object; the only way to make a shared one. A class with an `afterMake()` has it called once the whole
/// object is there: its virtual functions then reach the class that was asked for.
template <class T, class... A>
Ref<T> make(A&&... args) {
    static_assert(std::is_base_of_v<Object, T> && alignof(T) <= __STDCPP_DEFAULT_NEW_ALIGNMENT__);
    void* memory = ::operator new(sizeof(T));
    ObjectCounts::prepare(static_cast<T*>(memory));
    T* made;
    try {
        made = ::new (memory) T(std::forward<A>(args)...);
    } catch (...) {
        ObjectCounts::abandon(static_cast<T*>(memory), memory);
        throw;
    }
    ObjectCounts::adopt(made, memory);
    Ref<T> ref(made);
    ObjectCounts::release(made); // the count of the construction itself
    if constexpr (requires { made->afterMake(); }) made->afterMake();
    return ref;
}

/// The object as class U, or a `TypeError`. An empty reference stays empty.
template <class U, class T>
Ref<U> castTo(const Ref<T>& ref) {
    if (!ref) return {};
    Ref<U> result = ref.template as<U>();
    if (!result) throw TypeError("object of another class");
    return result;
}

/// Does not keep its object alive. Its identity lasts, so it can serve as a key after the object is gone.
template <class T>
class WeakRef {
public:
    WeakRef() = default;
    WeakRef(std::nullptr_t) {}
    template <class U>
        requires std::is_convertible_v<U*, T*>
    WeakRef(const Ref<U>& ref) : target_(ref.get()), object_(ref.object()) {
        retain();
    }
    WeakRef(const WeakRef& other) : target_(other.target_), object_(other.object_) { retain(); }
    WeakRef(WeakRef&& other) noexcept
        : target_(std::exchange(other.target_, nullptr)), object_(std::exchange(other.object_, nullptr)) {}
    ~WeakRef() {
        if (object_) ObjectCounts::releaseWeak(object_);
    }
    WeakRef& operator=(WeakRef other) noexcept {
        std::swap(target_, other.target_);
        std::swap(object_, other.object_);
        return *this;
    }

    /// The object, or empty when it is gone.
    Ref<T> lock() const { return alive() ? Ref<T>(target_, object_) : Ref<T>(); }
    bool alive() const { return object_ && ObjectCounts::alive(object_); }
    const void* identity() const { return object_; }
    bool operator==(const WeakRef& other) const { return object_ == other.object_; }

private:
    void retain() {
        if (object_) ObjectCounts::retainWeak(object_);
    }
    T* target_ = nullptr;
    Object* object_ = nullptr;
};

template <class T>
struct std::hash<Ref<T>> {
    size_t operator()(const Ref<T>& ref) const { return std::hash<const void*>()(ref.object()); }
};
template <class T>
struct std::hash<WeakRef<T>> {
    size_t operator()(const WeakRef<T>& ref) const { return std::hash<const void*>()(ref.identity()); }
};
