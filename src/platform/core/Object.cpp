#include "platform/core/Object.h"

#include <cstdio>
#include <cstdlib>
#include <exception>
#include <limits>
#include <new>

#ifdef PLATFORM_CHECKS
#include "platform/core/PerWorker.h"
#endif

namespace {
constexpr int32_t ended = std::numeric_limits<int32_t>::min() / 2;
}

Object::~Object() {
#ifdef PLATFORM_CHECKS
    // A constructor that throws may leave references behind; make() takes care of those.
    bool observed = strong_ > 1 || (strong_ == 1 && weak_ > 0);
    if (!memory_ && observed && std::uncaught_exceptions() == 0) {
        std::fputs("an object that make() did not make ended while references to it are left\n", stderr);
        std::abort();
    }
#endif
}

/// The last strong reference went, or later the last one that was left to an ended object.
void ObjectCounts::dropped(Object* o) {
    if (o->strong_ == 0) {
        // References that are taken while the destructor runs must not end the object a second time.
        o->strong_ = ended;
        ++o->weak_;
        o->~Object();
        --o->weak_;
    }
    if (o->strong_ == ended && o->weak_ == 0 && o->memory_) ::operator delete(o->memory_);
}

__attribute__((no_sanitize("vptr"))) void ObjectCounts::abandon(Object* o, void* memory) {
    if (o->strong_ == 0) return ::operator delete(memory); // `Object` has not even begun
    o->strong_ += ended - 1;                               // without the count of the construction itself
    o->memory_ = memory;
    dropped(o);
}

#ifdef PLATFORM_CHECKS
Object::Object() : owner_(WorkerStatics::threadNumber()) {}

void ObjectCounts::check(const Object* o) {
    if (o->owner_ != WorkerStatics::threadNumber()) {
        std::fputs("an object was touched by another worker than its own\n", stderr);
        std::abort();
    }
}
#endif
