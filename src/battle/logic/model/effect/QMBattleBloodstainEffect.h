/*
 * Shows a stain that fades in, stays and fades out within four seconds, driven by calls of `play`.
 */
#pragma once
#include "battle/logic/model/effect/SurfaceDecal.h"

#include <array>

namespace qm {

/// Blood on the ground.
class QMBattleBloodstainEffect : public StainDecal {
public:
    static constexpr const char* BLOOD_COLOR = "3214090";

    static void artResourceInit();
    static const std::array<Ref<TextureRef>, 4>& getSrcRes();
    QMBattleBloodstainEffect();

    void play(double currentTime);
};

} // namespace qm
