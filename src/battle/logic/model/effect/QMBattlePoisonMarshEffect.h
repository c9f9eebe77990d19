#pragma once
#include "battle/logic/model/effect/PooledEffect.h"

class Plane;

namespace qm {

/// The green stain below a burst of the jet projectile. It shares the blood stains' pictures.
class QMBattlePoisonMarshEffect : public PooledEffect {
public:
    static constexpr const char* MARSH_COLOR = "11330816";

    static void artResourceInit(); // after the blood stains'
    QMBattlePoisonMarshEffect();

    void active(double px, double py, double pz, double nx, double ny, double nz, double currentTime);
    void play(double currentTime);
    void stop();

private:
    Ref<Material> texture_;
    Ref<Plane> plane_;
    double zos = 0;
};

} // namespace qm
