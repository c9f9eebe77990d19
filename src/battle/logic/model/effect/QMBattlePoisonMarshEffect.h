#pragma once
#include "battle/logic/model/effect/SurfaceDecal.h"

namespace qm {

/// The green stain below a burst of the jet projectile. It shares the blood stains' pictures.
class QMBattlePoisonMarshEffect : public StainDecal {
public:
    static constexpr const char* MARSH_COLOR = "11330816";

    static void artResourceInit(); // to be called after `QMBattleBloodstainEffect::artResourceInit`
    QMBattlePoisonMarshEffect();

    void play(double currentTime);
};

} // namespace qm
