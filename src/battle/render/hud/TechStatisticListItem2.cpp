/*
 * Fills one row's picture and text batches for a statistics panel. setPosition stores the row's
 * place and moves the texts, while pictures are placed from it as they are added. The survival
 * variant shifts rank and name to the right and aligns the points at the right.
 */
#include "battle/render/hud/TechStatisticListItem2.h"

#include "battle/render/hud/BitmapText.h"
#include "battle/render/hud/TechStatisticView3D2.h"
#include "platform/layer2d/Image2D.h"

namespace qm {

TechStatisticListItem2::TechStatisticListItem2(const Ref<Image2D>& background)
    : name(TechStatisticView3D2::makeText()), hp(TechStatisticView3D2::makeText()), _background(background) {}

void TechStatisticListItem2::setPosition(double x, double y) {
    ListItem2::setPosition(x, y);
    name->x = x + 25.5;
    hp->x = x + 250;
    name->y = hp->y = y + 3.25;
}

void TechStatisticListItem2::addImage(const Ref<Image2D>& image, double x, double y) {
    // Rank and star may be missing; the row is then drawn without them.
    if (!image) return;
    image->x = _x + x;
    image->y = _y + y;
    _images->addImage(*image);
}

void TechStatisticListItem2::renderImages() {
    // The reset comes before the visibility test, so that a hidden row leaves an empty batch and
    // not its last pictures.
    _images->reset();
    if (!_visible) return;
    addImage(_background, 0, 0);
    addImage(rank, rankX, 0);
    addImage(star, 215.2, 0.25);
}

void TechStatisticListItem2::renderTexts() {
    _texts->reset();
    if (!_visible) return;
    addBitmapText(name);
    addBitmapText(hp);
}

SurvivalTechStatisticListItem2::SurvivalTechStatisticListItem2(const Ref<Image2D>& background)
    : TechStatisticListItem2(background) {
    rankX = 50;
}

void SurvivalTechStatisticListItem2::setPosition(double x, double y) {
    TechStatisticListItem2::setPosition(x, y);
    name->x = x + 75.5;
    // Depends on the width of the present text, so setPosition must run again after hp changes;
    // the panel does this at each drawing.
    hp->x = TechStatisticView3D2::RIGHT - hp->width();
}

} // namespace qm
