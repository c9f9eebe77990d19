/*
 * Computes pivots and positions for pictures and texts of the HUD. Pivots come from the size of
 * the texture, positions from the present size of the picture or text, so a text needs its content
 * before it is placed.
 */
#include "battle/render/hud/Placing.h"

#include "battle/render/hud/BitmapText.h"
#include "battle/render/manager/OverlayUIManager.h"
#include "platform/layer2d/Image2D.h"

namespace qm {

Placing::Controls Placing::controls() {
    return OverlayUIManager::instance().hasControls() ? Controls{180, 155, 900} : Controls{};
}

void Placing::anchor(const Ref<Image2D>& image, double x, double y) {
    // A texture 25 wide with a share of 0.5 gets its pivot at 12, not 12.5.
    image->pivotX = std::floor(image->texture()->width() * x);
    image->pivotY = std::floor(image->texture()->height() * y);
}
void Placing::centre(const Ref<Image2D>& image) { anchor(image, 0.5, 0.5); }
void Placing::centre(const Ref<Image2D>& image, double x, double y) {
    centre(image);
    image->x = x;
    image->y = y;
}

void Placing::left(const Ref<BitmapText>& text, double x, double line) {
    text->x = x;
    text->y = line - text->height() / 2;
}
// A text 80 wide with its middle at 560 starts at 520.
void Placing::middle(const Ref<BitmapText>& text, double x, double line) { left(text, x - text->width() / 2, line); }
void Placing::right(const Ref<BitmapText>& text, double x, double line) { left(text, x - text->width(), line); }

void Placing::left(const Ref<Image2D>& image, double x, double line) {
    image->x = x;
    image->y = line - image->height() / 2;
}

} // namespace qm
