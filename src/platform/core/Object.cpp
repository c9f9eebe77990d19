#include "platform/core/Object.h"

#include <cstdio>
#include <cstdlib>
#include <limits>
#include <new>

#ifdef PLATFORM_CHECKS
#include "platform/core/PerWorker.h"
#endif

namespace {
constexpr int32_t ended = std::numeric_limits<int32_t>::min() / 2;
}

Object::~Object() = default;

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

void ObjectCounts::abandon(Object* o, void* memory) {
    o->strong_ += ended - 1; // without the count of the construction itself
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
