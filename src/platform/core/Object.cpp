#include "platform/core/Object.h"

#include <atomic>
#include <cstdio>
#include <cstdlib>
#include <limits>
#include <new>

#ifdef PLATFORM_CHECKS
#include "platform/core/PerWorker.h"
#endif

namespace {
constexpr int32_t destroying = std::numeric_limits<int32_t>::min() / 2;
}

Object::Object() {
#ifdef PLATFORM_CHECKS
    owner_ = WorkerStatics::threadNumber();
#endif
}

Object::~Object() {
#ifdef PLATFORM_CHECKS
    if (strong_ > 0 && weak_ > 0 && memory_ == nullptr) {
        std::fputs("an object that make() did not make is still observed\n", stderr);
        std::abort();
    }
#endif
}

void ObjectCounts::destroy(Object* o) {
    // References that are taken while the destructor runs must not end the object a second time.
    o->strong_ = destroying;
    ++o->weak_;
    o->~Object();
    releaseWeak(o);
}

void ObjectCounts::abandon(Object* o, void* memory) {
    bool held = o->strong_ != 1;
    o->strong_ = destroying;
    o->memory_ = memory;
    if (!held && o->weak_ == 0) freeMemory(o);
}

void ObjectCounts::freeMemory(Object* o) {
    if (o->memory_) ::operator delete(o->memory_, std::align_val_t(alignof(std::max_align_t)));
}

#ifdef PLATFORM_CHECKS
void ObjectCounts::check(const Object* o) {
    if (o->owner_ != WorkerStatics::threadNumber()) {
        std::fputs("an object was touched by another worker than its own\n", stderr);
        std::abort();
    }
}
#endif
