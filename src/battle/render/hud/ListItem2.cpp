/*
 * Holds a row's pictures and texts in two batches that a subclass fills again whenever they are
 * asked for, so a returned batch shows the row as it was at its latest call.
 */
#include "battle/render/hud/ListItem2.h"

#include "battle/render/hud/BitmapText.h"
#include "battle/render/manager/OverlayBitmapTextManager.h"

namespace qm {

ListItem2::ListItem2() : _images(make<QuadBatch>()), _texts(make<QuadBatch>()) {}

const QuadBatch& ListItem2::images() {
    renderImages();
    return *_images;
}
const QuadBatch& ListItem2::texts() {
    renderTexts();
    return *_texts;
}

void ListItem2::setPosition(double x, double y) {
    _x = x;
    _y = y;
}

// The flag and both batches change together; subclasses read the flag to leave their batches
// empty.
void ListItem2::setVisible(bool on) { _visible = _images->visible = _texts->visible = on; }

void ListItem2::addBitmapText(const Ref<BitmapText>& text) {
    if (!text || !text->visible) return;
    OverlayBitmapTextManager::instance().addText(text);
    _texts->addQuadBatch(*text);
}

} // namespace qm
