/*
 * Adds a stab sound to those of a shooting weapon. Each override of the base class runs its part
 * first, so the firing and reloading sounds share the life of the stab.
 */
#include "battle/logic/sound/QMStabShootingWeaponSound.h"

#include "platform/scene/Node3D.h"

namespace qm {

void QMStabShootingWeaponSound::init(const std::string& soundType) {
    QMShootingWeaponSound::init(soundType);
    _stab = soundOf(soundType + "stab.mp3", 800);
}
void QMStabShootingWeaponSound::stopAll() {
    QMShootingWeaponSound::stopAll();
    stop(_stab);
}
void QMStabShootingWeaponSound::dispose() {
    QMShootingWeaponSound::dispose();
    _stab = nullptr;
}

void QMStabShootingWeaponSound::playStab(const Vector3& place, const Model& weaModel) {
    playAt(_stab, place, 2, weaModel);
}

} // namespace qm
