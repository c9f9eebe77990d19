#pragma once
#include "platform/data/ForEach.h"

/// Names the members of a struct that last from one run of the server to the next; see `Memory`. All others begin anew.
#define LASTS(...)                                     \
    template <class Visit>                             \
    void eachLasting(Visit&& visit) {                  \
        PLATFORM_FOR_EACH(SAMPLE_LASTING, __VA_ARGS__) \
    }
#define SAMPLE_LASTING(member) visit(#member, member);
