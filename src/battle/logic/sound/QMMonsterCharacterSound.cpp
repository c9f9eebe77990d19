/*
 * Plays a monster's steps, attack and death from three recordings in its own folder. Steps go
 * through the inherited `playStepEndlessly`; the other two sounds are played without repeats.
 */
#include "battle/logic/sound/QMMonsterCharacterSound.h"

#include "platform/scene/Node3D.h"

namespace qm {

QMMonsterCharacterSound::QMMonsterCharacterSound(const std::string& soundType) {
    const std::string own = "monster/" + soundType;
    _stepSound = soundOf(own + "step.mp3", 800);
    _attack = soundOf(own + "attack.mp3", 800);
    _die = soundOf(own + "die.mp3", 800);
}

// `_stepSound` is inherited but made by this class, so it is stopped and let go here as well.
void QMMonsterCharacterSound::stopAll() { stop(Sounds{_stepSound, _attack, _die}); }
void QMMonsterCharacterSound::dispose() {
    stopAll();
    _stepSound = _attack = _die = nullptr;
}

void QMMonsterCharacterSound::playStep(const Vector3& place, const Model& model) { playStepEndlessly(place, model, 3); }
void QMMonsterCharacterSound::playAttack(const Vector3& place, const Model& model) { playAt(_attack, place, 3, model); }
void QMMonsterCharacterSound::playDie(const Vector3& place, const Model& model) {
    // Ends the steps first, so they don't run on under the death sound.
    stopStep();
    playAt(_die, place, 2, model);
}

} // namespace qm
