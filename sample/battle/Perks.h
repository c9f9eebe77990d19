#pragma once
#include "platform/core/Ref.h"

namespace qm {
struct VipAdvanceVO;
}

namespace qm::sample {

struct Player;

/// What helps a player in battles besides his weapons: VIP membership, bonus cards, equipment. Expired items don't
/// count.
struct Perks {
    const Player& player;
    const double now; // server time

    Ref<VipAdvanceVO> membership() const;                 // tier of his VIP membership; null if he has none
    double withCards(int32_t effect, double value) const; // applies his bonus cards for `effect` (`BuffConstants`)
    int32_t worn(int32_t type) const;                     // goods id of the equipment of that type; 0 for none
    bool owns(int32_t id) const;                          // whether he has that character or equipment
};

} // namespace qm::sample
