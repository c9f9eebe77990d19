#pragma once
#include "platform/data/ForEach.h"

/// Lists the members of a struct that `Memory` stores for the server's next run. All others begin with their defaults.
#define LASTS(...)                                     \
    template <class Visit>                             \
    void eachLasting(Visit&& visit) {                  \
        PLATFORM_FOR_EACH(SAMPLE_LASTING, __VA_ARGS__) \
    }
#define SAMPLE_LASTING(member) visit(#member, member);
