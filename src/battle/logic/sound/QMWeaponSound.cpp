/*
 * Turns a path within the weapon sound folder into a sound at default volume.
 */
#include "battle/logic/sound/QMWeaponSound.h"

#include "config/ResourceUrl.h"

namespace qm {

Ref<Sound3D> QMWeaponSound::soundOf(const std::string& file, double scale) {
    return getSound3D(ResourceUrl::weaponSound() + file, scale);
}

} // namespace qm
