/*
 * Gives a HUD item its node, its batch of pictures and the switch that decides when it is drawn
 * anew. `update` calls the subclass's `render` only while `_needRender` is set; `render` fills the
 * batch through `addImage`, while texts hang on the root as nodes of their own. Nothing here
 * empties the batch, so a `render` that starts afresh must reset it first.
 */
#include "battle/render/hud/OverlayUIItem.h"

#include "battle/render/hud/BitmapText.h"
#include "battle/render/manager/OverlayBitmapTextManager.h"
#include "platform/core/Numbers.h"
#include "platform/core/Text.h"
#include "platform/layer2d/Image2D.h"
#include "platform/layer2d/QuadBatch.h"
#include "platform/layer2d/Sprite2D.h"

namespace qm {

OverlayUIItem::OverlayUIItem() : _root(make<Sprite2D>()), _quadBatch(make<QuadBatch>()) {
    _root->touchable = false;
    _root->addChild(_quadBatch);
}

void OverlayUIItem::update() {
    if (!_needRender) return;
    render();
    // Cleared after `render`, so a request made inside `render` is dropped.
    _needRender = false;
}

void OverlayUIItem::destory() {
    _root->removeFromParent();
    _root->dispose();
}

bool OverlayUIItem::batchable() const { return _quadBatch->batchable; }
void OverlayUIItem::setBatchable(bool on) { _quadBatch->batchable = on; }

bool OverlayUIItem::isShow() const { return _root->visible; }
// Clearing `canShow` later does not hide an item that is already shown; that takes `hide`.
void OverlayUIItem::show() {
    if (_canShow) _root->visible = true;
}
void OverlayUIItem::hide() { _root->visible = false; }

// --- What they draw with -----------------------------------------------------------------------------------------

void OverlayUIItem::addImage(const Ref<Image2D>& image) {
    if (image && image->visible) _quadBatch->addImage(*image);
}

void OverlayUIItem::addBitmapText(const Ref<BitmapText>& text) {
    if (!text || !text->visible) return;
    _root->addChild(text);
    OverlayBitmapTextManager::instance().addText(text);
}

// Takes two passes, because the total width must be known before the first picture can be placed.
// With pictures 10 wide, "12" centred at 100 starts at 90, goes on at 100 and returns 20.
double OverlayUIItem::addImageNumber(double x, double y, const std::string& num, const Images& images, Align alien) {
    constexpr size_t others = 10;
    Images row;
    double width = 0;
    for (const std::string& character : split(num, "")) {
        const char c = character.front();
        const size_t index = c >= '0' && c <= '9' ? static_cast<size_t>(c - '0') : others;
        // A character without a picture is left out and takes no width.
        if (index >= images.size() || !images[index]) continue;
        row.push_back(images[index]);
        width += images[index]->width();
    }
    if (alien == Align::center) x -= width / 2;
    if (alien == Align::right) x -= width;
    for (const Ref<Image2D>& image : row) {
        // The row may hold the same picture twice, as for "11", so each is drawn before the next
        // one is moved.
        image->x = x;
        image->y = y;
        addImage(image);
        x += image->width();
    }
    return width;
}

double OverlayUIItem::addImageNumber(double x, double y, double num, const Images& images, Align alien) {
    return addImageNumber(x, y, toText(num), images, alien);
}

} // namespace qm
