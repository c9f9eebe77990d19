/*
 * Gives an infected character its sounds, some from a folder common to all of them and some from
 * the character's own. Steps, climbing and the heartbeat repeat until they are paused or stopped,
 * and a call to play one that is already playing is ignored. The others are started anew by each
 * call. Some of these actions also end the step sound, which is held by the base class.
 */
#include "battle/logic/sound/QMEvilCharacterSound.h"

#include "battle/logic/sound/QMBattleSoundController.h"
#include "platform/scene/Node3D.h"

namespace qm {

QMEvilCharacterSound::QMEvilCharacterSound(const std::string& soundType) {
    // Movement, heartbeat and healing use the common files. The rest are found by putting `own`
    // straight before the file name, so `soundType` has to end with its separator.
    const std::string common = "evil/common/", own = "evil/" + soundType;
    _stepSound = soundOf(common + "step.mp3", 800);
    _jump = soundOf(common + "jump.mp3", 800);
    _land = soundOf(common + "land.mp3", 800);
    _climb = soundOf(common + "climb.mp3", 500);
    _heartBeat = soundOf(common + "heartbeat.mp3", 100);
    _heal = soundOf(common + "heal.mp3", 500);
    _harmed = soundOf(own + "harmed.mp3", 500);
    // Fills eight entries, the number that `killSound` limits its count to.
    _kills = killSounds(own);
    _die = soundOf(own + "die.mp3", 500);
    _throw = soundOf(own + "throw.mp3", 1500);
    _transform = soundOf(own + "transform.mp3", 500);
    _attack = soundOf(own + "attack.mp3", 800);
    _heavyAttack = soundOf(own + "heavyattack.mp3", 800);
    _skill = soundOf(own + "skill.mp3", 800);
}

void QMEvilCharacterSound::stopAll() {
    stop(_kills);
    // `_stepSound` is listed with the others because the base class's `dispose` only calls
    // `stopAll` and does not stop it by itself.
    for (const auto& sound : {_stepSound, _jump, _land, _climb, _heartBeat, _heal, _harmed, _die, _throw, _transform,
                              _attack, _heavyAttack, _skill})
        stop(sound);
}
void QMEvilCharacterSound::dispose() {
    stopAll();
    _kills.clear();
    _stepSound = _jump = _land = _climb = _heartBeat = _heal = _harmed = nullptr;
    _die = _throw = _transform = _attack = _heavyAttack = _skill = nullptr;
}

void QMEvilCharacterSound::playStep(const Vector3& place, const Model& model) { playStepEndlessly(place, model, 2); }
void QMEvilCharacterSound::playJump(const Vector3& place, const Model& model) {
    // The step sound is endless and would otherwise be heard on through the jump. `playHarmed` and
    // `playDie` stop it for the same reason, while `playLand` leaves it alone.
    stopStep();
    playAt(_jump, place, 2, model);
}
void QMEvilCharacterSound::playLand(const Vector3& place, const Model& model) { playAt(_land, place, 2, model); }
void QMEvilCharacterSound::playClimb(const Vector3& place, const Model& model) {
    // `dispose` sets the sound to null, so it is tested before `playing` is called on it. The
    // second test keeps repeated calls from starting the loop over.
    if (_climb && !_climb->playing()) playAt(_climb, place, 3, model, ENDLESS);
}
void QMEvilCharacterSound::pauseClimb() {
    if (_climb) QMBattleSoundController::instance().pauseObjectSound(_climb);
}
void QMEvilCharacterSound::stopClimb() { stop(_climb); }

void QMEvilCharacterSound::playHeartBeat(const Vector3& place, const Model& model) {
    // Guarded like climbing: a call during the beat does nothing, and the loop lasts until
    // `stopHeartBeat`, `pauseHeartBeat` or `stopAll`.
    if (_heartBeat && !_heartBeat->playing()) playAt(_heartBeat, place, 3, model, ENDLESS);
}
void QMEvilCharacterSound::stopHeartBeat() { stop(_heartBeat); }
void QMEvilCharacterSound::pauseHeartBeat() {
    if (_heartBeat) QMBattleSoundController::instance().pauseObjectSound(_heartBeat);
}
void QMEvilCharacterSound::playHeal(const Vector3& place, const Model& model) { playAt(_heal, place, 4, model); }
void QMEvilCharacterSound::playHarmed(const Vector3& place, const Model& model) {
    stopStep();
    playAt(_harmed, place, 4, model);
}
void QMEvilCharacterSound::playDie(const Vector3& place, const Model& model) {
    stopStep();
    playAt(_die, place, 5, model);
}
void QMEvilCharacterSound::playKill(const Vector3& place, const Model& model, int32_t count) {
    // After `dispose` the list is empty and `killSound` would throw, so the kill is then silent.
    // Otherwise counts above 8 keep using the eighth sound.
    if (!_kills.empty()) playAt(killSound(_kills, count), place, 6, model);
}

void QMEvilCharacterSound::playThrow(const Vector3& place, const Model& model) { playAt(_throw, place, 6, model); }
void QMEvilCharacterSound::playTransform(const Vector3& place, const Model& model) {
    playAt(_transform, place, 4, model);
}
void QMEvilCharacterSound::playAttack(const Vector3& place, const Model& model) { playAt(_attack, place, 4, model); }
void QMEvilCharacterSound::playHeavyAttack(const Vector3& place, const Model& model) {
    playAt(_heavyAttack, place, 4, model);
}
void QMEvilCharacterSound::playSkill(const Vector3& place, const Model& model) { playAt(_skill, place, 4, model); }

} // namespace qm
