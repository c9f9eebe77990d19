/*
 * Adds a pump sound to those of a shooting weapon; `init`, `stopAll` and `dispose` each call the
 * base class first, so both sets are made, stopped and let go together.
 */
#include "battle/logic/sound/QMShotgunWeaponSound.h"

#include "platform/scene/Node3D.h"

namespace qm {

void QMShotgunWeaponSound::init(const std::string& soundType) {
    QMShootingWeaponSound::init(soundType);
    _pump = soundOf(soundType + "pump.mp3", 150);
}
void QMShotgunWeaponSound::stopAll() {
    QMShootingWeaponSound::stopAll();
    stop(_pump);
}
void QMShotgunWeaponSound::dispose() {
    QMShootingWeaponSound::dispose();
    _pump = nullptr;
}

void QMShotgunWeaponSound::playPump(const Vector3& place, const Model& weaModel) { playAt(_pump, place, 15, weaModel); }

} // namespace qm
