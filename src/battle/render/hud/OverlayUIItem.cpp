#include "battle/render/hud/OverlayUIItem.h"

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
    _needRender = false;
}

void OverlayUIItem::destory() {
    _root->removeFromParent();
    _root->dispose();
}

bool OverlayUIItem::batchable() const { return _quadBatch->batchable; }
void OverlayUIItem::setBatchable(bool on) { _quadBatch->batchable = on; }

bool OverlayUIItem::isShow() const { return _root->visible; }
void OverlayUIItem::show() {
    if (_canShow) _root->visible = true;
}
void OverlayUIItem::hide() { _root->visible = false; }

} // namespace qm
