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

    static Protection of(const Ref<Player>& player, double now); // computed from character, equipment, cards, VIP tier
    static Protection vest();                                    // the vest that players get in some competitions
    int32_t harmOf(const HitOne& hit);                           // health that the hit costs; also uses up armour
};

} // namespace qm::sample
