#pragma once
#include <cstddef>
#include <cstdint>

struct RecordTable;

/// Base of all that is shared through `Ref`. Made by `make<T>()` only.
///
/// The counts are plain integers: an object belongs to the worker that made it. They lie in the object and start at
/// one, so that `Ref(this)` and `bind(this, ...)` work inside constructors. While a `WeakRef` is left, the memory is
/// kept, so a weak reference can serve as a key.
class Object {
public:
    virtual ~Object();

    /// The description that RECORD() gives a class; none for all others.
    virtual const RecordTable* recordTable() const { return nullptr; }

protected:
#ifdef PLATFORM_CHECKS
    Object();
#else
    Object() = default;
#endif
    Object(const Object&) : Object() {}
    Object& operator=(const Object&) { return *this; }

private:
    friend struct ObjectCounts;
    int32_t strong_ = 1;
    int32_t weak_ = 0;
    void* memory_ = nullptr;
    uint32_t owner_ = 0;
};

/// What `Ref` and `WeakRef` do with an object's counts.
struct ObjectCounts {
    static void retain(Object* o) {
        check(o);
        ++o->strong_;
    }
    static void release(Object* o) {
        check(o);
        if (--o->strong_ <= 0) dropped(o);
    }
    static void retainWeak(Object* o) { ++o->weak_; }
    static void releaseWeak(Object* o) {
        if (--o->weak_ == 0 && o->strong_ <= 0) dropped(o);
    }
    static bool alive(const Object* o) { return o->strong_ > 0; }
    /// A place where an object is about to be made: a count of 0 until `Object` begins.
    __attribute__((no_sanitize("vptr"))) static void prepare(Object* place) {
        const_cast<volatile int32_t&>(place->strong_) = 0; // volatile: else it may be dropped, as no object lives there
    }
    static void adopt(Object* o, void* memory) { o->memory_ = memory; }
    /// A constructor threw: nothing may reach the half-made object any more.
    static void abandon(Object* o, void* memory);

private:
#ifdef PLATFORM_CHECKS
    static void check(const Object* o);
#else
    static void check(const Object*) {}
#endif
    static void dropped(Object* o);
};
