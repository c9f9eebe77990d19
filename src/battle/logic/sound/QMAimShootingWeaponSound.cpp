/*
 * Adds a scope and a bolt sound to those of a shooting weapon, both loaded from file names that
 * begin with the weapon's sound type. Each override calls the base first and then treats its own
 * two sounds alike. `init` has to run before the play methods, and `dispose` drops both sounds.
 */
#include "battle/logic/sound/QMAimShootingWeaponSound.h"

#include "platform/scene/Node3D.h"

namespace qm {

void QMAimShootingWeaponSound::init(const std::string& soundType) {
    QMShootingWeaponSound::init(soundType);
    _aim = soundOf(soundType + "aim.mp3", 150);
    _bolt = soundOf(soundType + "bolt.mp3", 150);
}
void QMAimShootingWeaponSound::stopAll() {
    QMShootingWeaponSound::stopAll();
    stop(_aim);
    stop(_bolt);
}
void QMAimShootingWeaponSound::dispose() {
    QMShootingWeaponSound::dispose();
    _aim = _bolt = nullptr;
}

void QMAimShootingWeaponSound::playAim(const Vector3& place, const Model& weaModel) {
    playAt(_aim, place, 2, weaModel);
}
void QMAimShootingWeaponSound::playBolt(const Vector3& place, const Model& weaModel) {
    playAt(_bolt, place, 2, weaModel);
}

} // namespace qm
