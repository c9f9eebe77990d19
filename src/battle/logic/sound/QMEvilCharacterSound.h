/*
 * Declares the sound set of an infected character, in which each event has its own play method
 * that takes a place and a model. The sounds are held as members, so that play, pause and stop
 * calls can work on the same objects. Climbing and the heartbeat have pause and stop methods of
 * their own, while for the other sounds this class declares just `stopAll`.
 */
#pragma once
#include "battle/logic/sound/QMCharacterSound.h"

namespace qm {

/// What an infected character sounds like. `soundType`: the folder of its kind, such as "hulk/".
class QMEvilCharacterSound : public QMCharacterSound {
public:
    explicit QMEvilCharacterSound(const std::string& soundType);
    void stopAll() override;
    void dispose() override;

    void playStep(const Vector3& place, const Model& model) override;
    void playJump(const Vector3& place, const Model& model) override;
    void playLand(const Vector3& place, const Model& model) override;
    void playClimb(const Vector3& place, const Model& model) override;
    void pauseClimb() override;
    void stopClimb() override;

    void playHeartBeat(const Vector3& place, const Model& model) override;
    void stopHeartBeat() override;
    void pauseHeartBeat() override;
    void playHeal(const Vector3& place, const Model& model) override;
    void playHarmed(const Vector3& place, const Model& model) override;
    void playDie(const Vector3& place, const Model& model) override;
    // The default of `count` is taken from the type through which the call is made, not from the
    // object, so it must stay equal in all declarations of this method.
    void playKill(const Vector3& place, const Model& model, int32_t count = 1) override;

    void playThrow(const Vector3& place, const Model& model) override;
    void playTransform(const Vector3& place, const Model& model) override;
    void playAttack(const Vector3& place, const Model& model) override;
    void playHeavyAttack(const Vector3& place, const Model& model) override;
    void playSkill(const Vector3& place, const Model& model) override;

private:
    Ref<Sound3D> _jump, _land, _climb, _heartBeat, _heal, _harmed;
    Sounds _kills;
    Ref<Sound3D> _die, _throw, _transform, _attack, _heavyAttack, _skill;
};

} // namespace qm
