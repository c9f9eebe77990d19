#pragma once
#include "battle/logic/model/effect/PooledEffect.h"

class Sprite3D;

namespace qm {

/// A halo that pulses above the planted bomb until it is stopped.
class QMBattleC4Halo : public PooledEffect {
public:
    static constexpr double haloRadius = 60, scaleDelta = 30;

    static void artResourceInit();
    QMBattleC4Halo();

    void active(double px, double py, double pz, double nx, double ny, double nz, double currentTime);
    void play(double currentTime);
    void stop();

    Vector3 pVec, nVec; // the last position and its surface normal; kept after the halo is stopped

private:
    Ref<Material> haloTexture;
    Ref<Sprite3D> halo;
};

} // namespace qm
