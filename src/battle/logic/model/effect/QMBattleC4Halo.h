#pragma once
#include "battle/logic/model/effect/PooledEffect.h"

class Sprite3D;

namespace qm {

/// Pulses over the planted bomb until it is stopped.
class QMBattleC4Halo : public PooledEffect {
public:
    static constexpr double haloRadius = 60, scaleDelta = 30;

    static void artResourceInit();
    QMBattleC4Halo();

    void active(double px, double py, double pz, double nx, double ny, double nz, double currentTime);
    void play(double currentTime);
    void stop();

    Vector3 pVec, nVec; // the last place and its normal; they outlast the halo

private:
    Ref<Material> haloTexture;
    Ref<Sprite3D> halo;
};

} // namespace qm
