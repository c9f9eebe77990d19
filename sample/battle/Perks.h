#pragma once
#include "platform/core/Ref.h"

namespace qm {
struct VipAdvanceVO;
}

namespace qm::sample {

struct Player;

/// A player's advantages in battles beside his weapons, as long as they haven't expired.
struct Perks {
    const Player& player;
    const double now; // server time

    Ref<VipAdvanceVO> membership() const;                 // tier of the membership; null if he has none
    double withCards(int32_t effect, double value) const; // `value` raised by cards with that effect (`BuffConstants`)
    int32_t worn(int32_t type) const;                     // goods id of the equipment of that type; 0 for none
    bool owns(int32_t id) const;                          // whether he has that character or equipment
};

} // namespace qm::sample
