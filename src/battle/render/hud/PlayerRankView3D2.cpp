/*
 * Draws the local player's place at the right edge of the view: a large number, then a slash and
 * the total in small digits. The place and total arrive through updatePlayerRank, which asks for a
 * redraw, and render builds the text again from them. It works from right to left, because each
 * piece starts where the width of the one before it ends.
 */
#include "battle/render/hud/PlayerRankView3D2.h"

#include "battle/render/hud/Placing.h"
#include "battle/render/manager/OverlayTextureAtlasManager.h"
#include "constants/OverlayConstants.h"
#include "platform/layer2d/Image2D.h"
#include "platform/layer2d/QuadBatch.h"
#include "platform/layer2d/Sprite2D.h"

namespace qm {

void RaceAdversarialPlayerRankView3D2::initResource() {
    using Atlases = OverlayTextureAtlasManager;
    constexpr const char* atlas = Atlases::GAME_INFORMATION;
    _commonNumberTextSizeBigImages = Atlases::pictures(atlas, "CommonNumberSizeBig", 0, 9);
    _commonNumberTextSizeSmallImages = Atlases::pictures(atlas, "CommonNumberSizeSmall", 0, 9);
    // The slash must come last, at index 10 behind the ten digits, because render draws "/" and
    // the total from this one set.
    _commonNumberTextSizeSmallImages.push_back(Atlases::picture(atlas, "CommonNumberSizeSmallDiv"));
    _bgImage = Atlases::picture(atlas, "PlayerRankBg");
}

void RaceAdversarialPlayerRankView3D2::start() {
    resize();
    // A pivot at the lower edge makes digits of both heights stand on the same base line in
    // render.
    for (const Images* digits : {&_commonNumberTextSizeBigImages, &_commonNumberTextSizeSmallImages})
        for (const Ref<Image2D>& digit : *digits) digit->pivotY = digit->texture()->height();
}

void RaceAdversarialPlayerRankView3D2::resize() {
    constexpr double margin = 20;
    _root->x = OverlayConstants::s().VIEW_X - margin;
    // Usually the rank stands halfway up the right edge. If touch controls cover that place, the rank moves up, to just
    // below the controls in the corner.
    const double covered = Placing::controls().height;
    _root->y = covered > 0 ? covered + 85 : OverlayConstants::s().VIEW_Y / 2.0;
}

void RaceAdversarialPlayerRankView3D2::render() {
    constexpr double baseLine = 15, gap = 10;
    _quadBatch->reset();
    const double all = addImageNumber(0, baseLine, "/" + toText(_rm), _commonNumberTextSizeSmallImages, Align::right);
    const double own = addImageNumber(-all, baseLine, _rk, _commonNumberTextSizeBigImages, Align::right);
    // With own 40, all 30 and a background 100 wide, its left edge lies at -180 and its right edge
    // at -80, 10 short of the digits.
    Placing::left(_bgImage, -own - all - _bgImage->width() - gap, 0);
    addImage(_bgImage);
}

} // namespace qm
