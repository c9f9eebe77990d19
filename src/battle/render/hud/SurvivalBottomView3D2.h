#pragma once
#include "battle/render/hud/BottomView3D2.h"

namespace qm {

/// The bottom bar with the money that the player may spend in a survival battle.
class SurvivalBottomView3D2 : public BottomView3D2 {
public:
    void initResource() override;
    void start() override;
    void render() override;
    void updateMoney(int32_t money) override;

private:
    Ref<Image2D> _moneyIcon;
    int32_t _money = 0;
};

} // namespace qm
