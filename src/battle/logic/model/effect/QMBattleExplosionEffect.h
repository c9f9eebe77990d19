#pragma once
#include "battle/logic/model/effect/PooledEffect.h"

class Plane;

namespace qm {

/// An explosion: particles that depend on its type, and a scorch mark on the ground below.
class QMBattleExplosionEffect : public PooledEffect {
public:
    static constexpr int32_t TYPE_NORMAL = 1, TYPE_XMAS = 2, TYPE_SILVER_SNAKE = 3, TYPE_COLA = 4, TYPE_DUMPLINGS = 5,
                             TYPE_MOON = 6, TYPE_FIREWORKS = 7, TYPE_ELECTRIC = 8, TYPE_LADDER_HEITIE = 9,
                             TYPE_LADDER_QINGTONG = 10, TYPE_LADDER_BAIYIN = 11, TYPE_LADDER_HUANGJIN = 12,
                             TYPE_LADDER_BINGZUAN = 13, TYPE_LADDER_ZIJIN = 14, TYPE_ZUQIU = 15;

    static void artResourceInit();
    QMBattleExplosionEffect();

    void active(int32_t type, const Vector3& pos, double currentTime,
                double lifeTime = 0); // seconds; only for the electric type
    void playAll(double currentTime); // to be called in every step; fades out the scorch mark
    void stop();                      // removes the scorch mark; particles continue

private:
    void play();

    Ref<Material> _normalCharredTexture, _xmasCharredTexture, _currentCharredTexture;
    Ref<Plane> _normalCharred, _xmasCharred, _currentCharred;
    double _currentDeltaTimeS = 0;
};

} // namespace qm
