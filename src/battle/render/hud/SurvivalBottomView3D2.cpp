/*
 * Adds a money icon and amount above the bottom bar, drawing them after the base class has drawn
 * its part.
 */
#include "battle/render/hud/SurvivalBottomView3D2.h"

#include "platform/layer2d/Image2D.h"

namespace qm {

static constexpr double GAP = 10; // between the bottom bar and the money above it

void SurvivalBottomView3D2::initResource() {
    BottomView3D2::initResource();
    _moneyIcon = picture("CommonNumberIconMoney");
}

void SurvivalBottomView3D2::start() {
    BottomView3D2::start();
    _moneyIcon->x = 7;
    _moneyIcon->y = -bottomHeight() / 2 - GAP - _moneyIcon->height();
}

void SurvivalBottomView3D2::render() {
    BottomView3D2::render();
    addImage(_moneyIcon);
    // The icon's vertical middle: with a bar 40 high and an icon 20 high, the icon's y is -50 and
    // this gives -40.
    const double middle = -std::floor((bottomHeight() + _moneyIcon->height()) / 2) - GAP;
    addImageNumber(10 + _moneyIcon->width(), middle, _money, _smallDigits);
}

void SurvivalBottomView3D2::updateMoney(int32_t money) {
    _money = money;
    _needRender = true;
}

} // namespace qm
