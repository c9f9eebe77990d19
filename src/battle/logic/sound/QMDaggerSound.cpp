/*
 * Loads a dagger's three kinds of sound from one path prefix, plays them on the weapon's model,
 * and on `dispose` stops them before letting them go.
 */
#include "battle/logic/sound/QMDaggerSound.h"

#include "platform/scene/Node3D.h"

namespace qm {

void QMDaggerSound::init(const std::string& soundType) {
    _deploy = soundOf(soundType + "deploy.mp3", 250);
    // The same file is listed twice, so that `free` has two entries to choose from in `playSlash`.
    _slash = {soundOf(soundType + "slash.mp3", 400), soundOf(soundType + "slash.mp3", 400)};
    _stab = soundOf(soundType + "stab.mp3", 500);
}
void QMDaggerSound::stopAll() {
    stop(_deploy);
    stop(_slash);
    stop(_stab);
}
void QMDaggerSound::dispose() {
    stopAll();
    _slash.clear();
    _deploy = _stab = nullptr;
}

void QMDaggerSound::playDeploy(const Vector3& place, const Model& weaModel) { playAt(_deploy, place, 12, weaModel); }
void QMDaggerSound::playSlash(const Vector3& place, const Model& weaModel) { playAt(free(_slash), place, 6, weaModel); }
void QMDaggerSound::playStab(const Vector3& place, const Model& weaModel) { playAt(_stab, place, 12, weaModel); }

} // namespace qm
