#pragma once
#include "battle/logic/model/effect/SurfaceDecal.h"

namespace qm {

/// The green stain on the ground where an infected character's spit has burst. It uses the pictures of blood stains.
class QMBattlePoisonMarshEffect : public StainDecal {
public:
    static constexpr const char* MARSH_COLOR = "11330816";

    static void artResourceInit(); // to be called after `QMBattleBloodstainEffect::artResourceInit`
    QMBattlePoisonMarshEffect();

    void play(double currentTime);
};

} // namespace qm
