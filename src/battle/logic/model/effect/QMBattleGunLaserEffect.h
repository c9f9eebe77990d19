#pragma once
#include "battle/logic/model/effect/PooledEffect.h"

class BeamSprite;

namespace qm {

/// The laser weapon's beam. It shows in full for a moment, then shrinks towards its end.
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
    double _speed = 0; // speed at which the start of the beam moves, in units per millisecond
};

} // namespace qm
