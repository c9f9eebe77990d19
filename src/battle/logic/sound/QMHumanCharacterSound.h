#pragma once
#include "battle/logic/sound/QMCharacterSound.h"

class Timer;

namespace qm {

/// The sounds of a human character: his steps, his voice, and those that announce his kills. `soundType`: the folder of
/// the voice, such as "male01/".
class QMHumanCharacterSound : public QMCharacterSound {
public:
    static constexpr int BREATH_LATENCY = 2000; // ms

    explicit QMHumanCharacterSound(const std::string& soundType);
    ~QMHumanCharacterSound() override;
    void stopAll() override;
    void dispose() override;

    void playStep(const Vector3& place, const Model& model) override;
    void pauseStep() override;
    void stopStep() override; // also restarts the sequence of step sounds
    void playJump(const Vector3& place, const Model& model) override;
    void playLand(const Vector3& place, const Model& model) override;

    void playHeartBeat(const Vector3& place, const Model& model) override;
    void stopHeartBeat() override;
    void pauseHeartBeat() override;
    void playHarmed(const Vector3& place, const Model& model) override;
    void playDie(const Vector3& place, const Model& model) override;
    void playKill(const Vector3& place, const Model& model, int32_t count = 1) override;
    void playHeadShot(const Vector3& place, const Model& model) override;

    /// The local player's breath, after a while of looking through the scope.
    void playBreathLingeringly();
    void stopPlayingBreath(); // cancels a breath that hasn't begun

private:
    void playBreath();

    Sounds _steps, _headShots, _kills;
    Ref<Sound3D> _jump, _land, _heartBeat, _harmed, _breath, _die;
    size_t _curStepSeq = 0;
    Ref<Timer> _breathTimer;
};

} // namespace qm
