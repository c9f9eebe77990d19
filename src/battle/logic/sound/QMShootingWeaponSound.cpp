/*
 * Holds a weapon's sounds from `init` to `dispose`. Shots draw from a list that grows when they
 * overlap, while deploying, reloading and the empty gun have one sound each.
 */
#include "battle/logic/sound/QMShootingWeaponSound.h"

#include "platform/scene/Node3D.h"

namespace qm {

static constexpr double fireScale = 1500;

void QMShootingWeaponSound::init(const std::string& soundType) {
    // Kept because `playFire` may have to make more copies later.
    _fireFile = soundType + "fire.mp3";
    _fire = {soundOf(_fireFile, fireScale), soundOf(_fireFile, fireScale)};
    _deploy = soundOf(soundType + "deploy.mp3", 150);
    _reload = soundOf(soundType + "reload.mp3", 150);
    _empty = soundOf("others/empty_gun/rifle.mp3", 150);
}
void QMShootingWeaponSound::stopAll() {
    stop(_fire);
    for (const auto& sound : {_deploy, _reload, _empty}) stop(sound);
}
void QMShootingWeaponSound::dispose() {
    stopAll();
    _fire.clear();
    _deploy = _reload = _empty = nullptr;
}

void QMShootingWeaponSound::playFire(const Vector3& place, const Model& weaModel) {
    // `free` gives null for an empty list, and `playing` below needs a real sound.
    if (_fire.empty()) return;
    Ref<Sound3D> sound = free(_fire);
    // `free` falls back to the first sound when none is idle, so a playing result means that all
    // are busy. With the two from `init` still sounding, a third shot adds a third sound, which
    // stays for later shots.
    if (sound->playing()) _fire.push_back(sound = soundOf(_fireFile, fireScale));
    playAt(sound, place, 5, weaModel);
}

void QMShootingWeaponSound::playDeploy(const Vector3& place, const Model& weaModel) {
    playAt(_deploy, place, 20, weaModel);
}
void QMShootingWeaponSound::stopDeploy() { stop(_deploy); }
void QMShootingWeaponSound::playReload(const Vector3& place, const Model& weaModel) {
    stop(_reload);
    playAt(_reload, place, 20, weaModel);
}
void QMShootingWeaponSound::stopReload() { stop(_reload); }
void QMShootingWeaponSound::playEmpty(const Vector3& place, const Model& weaModel) {
    playAt(_empty, place, 20, weaModel);
}

} // namespace qm
