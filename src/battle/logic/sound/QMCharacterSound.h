#pragma once
#include "battle/logic/sound/QMSoundResource.h"

namespace qm {

/// What a character can sound like. Each kind overrides what it has a sound for; all else is silent. A sound begins at
/// its place and then follows the character's model.
class QMCharacterSound : public QMSoundResource {
public:
    using Model = Ref<Node3D>;

    void dispose() override { stopAll(); }

    virtual void playStep(const Vector3& /*place*/, const Model& /*model*/) {}
    virtual void pauseStep();
    virtual void stopStep();
    virtual void playJump(const Vector3& /*place*/, const Model& /*model*/) {}
    virtual void playLand(const Vector3& /*place*/, const Model& /*model*/) {}
    virtual void playClimb(const Vector3& /*place*/, const Model& /*model*/) {}
    virtual void pauseClimb() {}
    virtual void stopClimb() {}

    virtual void playHeartBeat(const Vector3& /*place*/, const Model& /*model*/) {}
    virtual void stopHeartBeat() {}
    virtual void pauseHeartBeat() {}
    virtual void playHeal(const Vector3& /*place*/, const Model& /*model*/) {}
    virtual void playHarmed(const Vector3& /*place*/, const Model& /*model*/) {}
    virtual void playDie(const Vector3& /*place*/, const Model& /*model*/) {}
    virtual void playKill(const Vector3& /*place*/, const Model& /*model*/, int32_t /*count*/ = 1) {}
    virtual void playHeadShot(const Vector3& /*place*/, const Model& /*model*/) {}

    virtual void playThrow(const Vector3& /*place*/, const Model& /*model*/) {}
    virtual void playTransform(const Vector3& /*place*/, const Model& /*model*/) {}
    virtual void playAttack(const Vector3& /*place*/, const Model& /*model*/) {}
    virtual void playHeavyAttack(const Vector3& /*place*/, const Model& /*model*/) {}
    virtual void playSkill(const Vector3& /*place*/, const Model& /*model*/) {}

protected:
    /// Makes a sound. `file`: its path in the folder of all characters' sounds.
    static Ref<Sound3D> soundOf(const std::string& file, double scale);
    static Sounds killSounds(const std::string& folder);
    static const Ref<Sound3D>& killSound(const Sounds& kills, int32_t count);
    void playStepEndlessly(const Vector3& place, const Model& model, double volume);

    Ref<Sound3D> _stepSound;
};

} // namespace qm
