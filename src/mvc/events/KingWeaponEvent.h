#pragma once
#include "platform/loop/Event.h"

namespace qm {

class WeaponVO;

/// A season's king weapons.
class KingWeaponEvent : public Event {
public:
    static constexpr const char* BUY = "KING_WEAPON_BUY";

    explicit KingWeaponEvent(std::string type, bool bubbles = true, bool cancelable = false)
        : Event(std::move(type), bubbles, cancelable) {}

    int32_t wid = 0;
    Ref<WeaponVO> weapon; // to buy
};

} // namespace qm
