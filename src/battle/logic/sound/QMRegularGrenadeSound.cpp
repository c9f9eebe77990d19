/*
 * Plays the bang of a grenade from a single sound, which each bang moves to its new place; before
 * `init` and after `dispose` it is silent.
 */
#include "battle/logic/sound/QMRegularGrenadeSound.h"

#include "platform/scene/Node3D.h"

namespace qm {

void QMRegularGrenadeSound::init(const std::string& soundType) { _bangSound = soundOf(soundType + "bang.mp3", 3000); }
void QMRegularGrenadeSound::stopAll() { stop(_bangSound); }
void QMRegularGrenadeSound::dispose() {
    stopAll();
    _bangSound = nullptr;
}
void QMRegularGrenadeSound::playBang(const Vector3& place, const Ref<Node3D>& srcObj) {
    playAt(_bangSound, place, 6, srcObj);
}

} // namespace qm
