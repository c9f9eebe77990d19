#pragma once
#include "platform/core/Ref.h"

namespace qm {
struct HitOne;
}

namespace qm::sample {

struct Player;

/// A fighter's armour and helmet.
struct Protection {
    int32_t armour = 0; // points left; hits use them up
    double helmet = 0;  // share of a headshot's damage that it absorbs

    static Protection of(const Ref<Player>& player, double now); // given by character, equipment, cards and membership
    static Protection vest();                                    // that of the vest which competitions hand out
    int32_t harmOf(const HitOne& hit);                           // damage left for the health; wears off the armour
};

} // namespace qm::sample
