#pragma once
#include "battle/logic/model/effect/PooledEffect.h"

#include <array>

class Plane;

namespace qm {

/// Blood on the ground.
class QMBattleBloodstainEffect : public PooledEffect {
public:
    static constexpr const char* BLOOD_COLOR = "3214090";

    static void artResourceInit();
    static const std::array<Ref<TextureRef>, 4>& getSrcRes();
    QMBattleBloodstainEffect();

    void active(double px, double py, double pz, double nx, double ny, double nz, double currentTime);
    void play(double currentTime);
    void stop();

private:
    Ref<Material> texture_;
    Ref<Plane> plane_;
    double zos = 0; // stains on one floor lie at different heights
};

} // namespace qm
