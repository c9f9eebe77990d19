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

/// The weapons that lie on a battle's ground, with the rounds that are in them.
class Ground {
public:
    /// Lays a dropped weapon on the ground, and takes away the one that its owner picks up for it, if nobody was faster.
    /// Fills the news that all players hear.
    Ref<DiscardedWeapon> lay(int32_t id, const DiscardWeapon& dropped, DiscardWeaponRe& news);
    /// Lays a new weapon with all its rounds on the ground, and returns the list of weapons that all players hear.
    Ref<ByteArray> lay(int32_t id, const WeaponVO& weapon, const Vector3& place);
    Ref<DiscardedWeapon> find(int32_t id) const; // or none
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
