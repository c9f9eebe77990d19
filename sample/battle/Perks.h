#pragma once
#include "platform/core/Ref.h"

namespace qm {
struct VipAdvanceVO;
}

namespace qm::sample {

struct Player;

/// What players bring into battles beside their weapons, until it ends.
struct Perks {
    const Player& player;
    const double now; // server time

    Ref<VipAdvanceVO> membership() const;                 // its tier; null without
    double withCards(int32_t effect, double value) const; // one of `BuffConstants`
    int32_t worn(int32_t type) const;                     // goods id of the equipment of that type; 0 for none
    bool owns(int32_t id) const;                          // a character or equipment
};

} // namespace qm::sample
