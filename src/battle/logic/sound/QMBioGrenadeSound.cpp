/*
 * Loads, plays and releases a single explosion sound; `soundType` is put straight before the file
 * name, so it must bring its own separator.
 */
#include "battle/logic/sound/QMBioGrenadeSound.h"

#include "platform/scene/Node3D.h"

namespace qm {

void QMBioGrenadeSound::init(const std::string& soundType) { _bangSound = soundOf(soundType + "explode.mp3", 1000); }
void QMBioGrenadeSound::stopAll() { stop(_bangSound); }
void QMBioGrenadeSound::dispose() {
    stopAll();
    _bangSound = nullptr;
}
void QMBioGrenadeSound::playBang(const Vector3& place) { playAt(_bangSound, place, 8); }

} // namespace qm
