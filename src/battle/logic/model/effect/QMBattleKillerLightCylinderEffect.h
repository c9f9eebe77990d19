#pragma once
#include "battle/logic/model/effect/PooledEffect.h"

class BeamSprite;

namespace qm {

/// A column of light that shoots up from a player.
class QMBattleKillerLightCylinderEffect : public PooledEffect {
public:
    static void artResourceInit();
    QMBattleKillerLightCylinderEffect();

    void active(const Ref<Node3D>& attachObject, uint32_t color, double currentTime);
    void play(double currentTime);
    void stop();

private:
    static constexpr double acc = 8, sta = 32;

    Ref<Material> texture_;
    Ref<BeamSprite> sprite_;
    double length_ = 0, velocity_ = 0;
};

} // namespace qm
