#pragma once
#include "battle/logic/model/effect/PooledEffect.h"

class Plane;

namespace qm {

/// The bomb's explosion: a disc that grows beyond the bomb site, particles, and a shaking view.
class QMBattleC4ExplosionEffect : public PooledEffect {
public:
    static void artResourceInit();
    QMBattleC4ExplosionEffect();

    void active(const Vector3& pVec, const Vector3& nVec, double currentTime);
    void play(double currentTime);
    void stop();

private:
    Ref<Material> haloTexture;
    Ref<Plane> halo;
    double _scaleDelta = 1.2;
};

} // namespace qm
