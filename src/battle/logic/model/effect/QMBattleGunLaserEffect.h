#pragma once
#include "battle/logic/model/effect/PooledEffect.h"

class BeamSprite;

namespace qm {

/// The laser weapon's beam: it stands a moment, then its tail catches up with its head.
class QMBattleGunLaserEffect : public PooledEffect {
public:
    static void artResourceInit();
    QMBattleGunLaserEffect();

    void active(const Vector3& emission, const Vector3& direction, double distance, double currentTime);
    void play(double currentTime);
    void stop();

private:
    static constexpr int32_t _maxFrame = 5;

    Ref<BeamSprite> _sprite;
    Vector3 _direction;
    double _speed = 0; // of the tail, in units per millisecond
};

} // namespace qm
