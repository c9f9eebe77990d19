/*
 * Holds the bomb's sounds and sees to it that its five beeps replace one another instead of
 * overlapping. `_lastPlayingBeep` carries the state for this: `playBeep` sets it, `stopBeep` stops
 * what it points to, and `playExplode` stops and forgets it.
 */
#include "battle/logic/sound/QMC4Sound.h"

#include "platform/core/Text.h"
#include "platform/scene/Node3D.h"

namespace qm {

void QMC4Sound::init(const std::string&) {
    sndBeep.clear();
    for (int32_t speed = 1; speed <= 5; ++speed) sndBeep.push_back(soundOf("c4/beep" + toText(speed) + ".mp3", 1000));
    sndClick = soundOf("c4/click.mp3", 500);
    sndDisarm = soundOf("c4/disarm.mp3", 150);
    sndDisarmed = soundOf("c4/disarmed.mp3", 150);
    sndExplode = soundOf("c4/c4explode.mp3", 5000);
    sndPlant = soundOf("c4/plant.mp3", 500);
}
void QMC4Sound::stopAll() {
    stop(sndBeep);
    for (const auto& sound : {sndClick, sndDisarm, sndDisarmed, sndExplode, sndPlant}) stop(sound);
}
void QMC4Sound::dispose() {
    // Stopping comes first, as it needs the references that the next lines drop.
    stopAll();
    sndBeep.clear();
    sndClick = sndDisarm = sndDisarmed = sndExplode = sndPlant = _lastPlayingBeep = nullptr;
}

void QMC4Sound::playBeep(int32_t speed, const Vector3& place) {
    // Speed 1 is entry 0 and speed 5 is entry 4. Before `init` and after `dispose` the list is
    // empty, so this check then turns every speed away.
    if (speed < 1 || static_cast<size_t>(speed) > sndBeep.size()) return;
    const Ref<Sound3D>& beep = sndBeep[static_cast<size_t>(speed - 1)];
    if (_lastPlayingBeep && _lastPlayingBeep->playing()) {
        // Asking again for the speed that is already sounding lets it run on; another speed cuts
        // off the old beep first.
        if (_lastPlayingBeep == beep) return;
        stop(_lastPlayingBeep);
    }
    _lastPlayingBeep = beep;
    playAt(beep, place, 5, {}, 100);
}
void QMC4Sound::stopBeep() {
    if (_lastPlayingBeep) stop(_lastPlayingBeep);
}

void QMC4Sound::playClick(const Vector3& place, const Ref<Node3D>& srcObject) {
    playAt(sndClick, place, 10, srcObject);
}
void QMC4Sound::stopClick() { stop(sndClick); }
void QMC4Sound::playDisarm(const Vector3& place, const Ref<Node3D>& srcObject) {
    playAt(sndDisarm, place, 5, srcObject);
}
void QMC4Sound::playDisarmed(const Vector3& place, const Ref<Node3D>& srcObject) {
    playAt(sndDisarmed, place, 5, srcObject);
}
void QMC4Sound::playPlant(const Vector3& place, const Ref<Node3D>& srcObject) { playAt(sndPlant, place, 8, srcObject); }
void QMC4Sound::playExplode(const Vector3& place, const Ref<Node3D>& srcObject) {
    stopBeep();
    _lastPlayingBeep = nullptr;
    playAt(sndExplode, place, 6, srcObject);
}

} // namespace qm
