#pragma once
#include "platform/core/Ref.h"

namespace qm {
struct HitOne;
}

namespace qm::sample {

struct Player;

/// What keeps a fighter's health.
struct Protection {
    int32_t armour = 0; // points, until they are worn off
    double helmet = 0;  // the share of a hit on the head that it stops

    static Protection of(const Ref<Player>& player, double now); // by all that he wears, uses and is a member of
    static Protection vest();                                    // that competitions hand out
    int32_t harmOf(const HitOne& hit);                           // what is left of the hit
};

} // namespace qm::sample
