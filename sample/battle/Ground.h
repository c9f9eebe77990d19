#pragma once
#include "platform/scene/Vector3.h"

#include <map>

namespace qm {
struct DiscardWeapon;
struct DiscardWeaponRe;
struct DiscardedWeapon;
struct PickUpWeaponRe;
class WeaponVO;
} // namespace qm

namespace qm::sample {

/// The weapons that lie on a battle's ground, with their ammunition.
class Ground {
public:
    /// Puts a dropped weapon on the ground. In an exchange, also removes the weapon that the player takes instead,
    /// unless somebody else took it first. Fills in `news`, the message to all players.
    Ref<DiscardedWeapon> lay(int32_t id, const DiscardWeapon& dropped, DiscardWeaponRe& news);
    /// Puts a new, fully loaded weapon on the ground. Returns the list of all weapons there, as a message to all
    /// players.
    Ref<ByteArray> lay(int32_t id, const WeaponVO& weapon, const Vector3& place);
    Ref<DiscardedWeapon> find(int32_t id) const; // null if it is gone
    void take(int32_t id, PickUpWeaponRe& news);
    List<Ref<DiscardedWeapon>> weapons() const;

private:
    struct Lying {
        Ref<DiscardedWeapon> weapon;
        int32_t clip, spare, launcher;
    };
    std::map<int32_t, Lying> lying_; // by id
};

} // namespace qm::sample
