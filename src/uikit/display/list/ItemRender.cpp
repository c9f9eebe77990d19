#include "uikit/display/list/ItemRender.h"

#include "platform/display/tree/Graphics.h"
#include "platform/display/tree/Shape.h"
#include "uikit/display/event/ListEvents.h"
#include "uikit/display/label/VLabel.h"

namespace qm {

// --- row -------------------------------------------------------------------------------------------------------------

ItemRender::ItemRender(const Value& itemData, const Value& parentInfo, double width, double height, int index)
    : _itemData(itemData), width_(width), height_(height), parentInfo_(parentInfo), index_(index) {}

void ItemRender::grapAlpha(double alpha) {
    graphics().clear();
    graphics().fill(0xFFFFFF, alpha);
    graphics().rect({0, 0, width_, height_});
    graphics().endFill();
}

void ItemRender::showGround() {
    if (normalState_) addAt(normalState_, 0);
    else grapAlpha(0);
}

void ItemRender::setNormalState(const Ref<DisplayObject>& picture) {
    normalState_ = picture;
    if (!picture) {
        auto ground = make<Shape>();
        ground->graphics().fill(0xFFFFFF, 0);
        ground->graphics().rect({0, 0, width_, height_});
        ground->graphics().endFill();
        normalState_ = ground;
    }
    addAt(normalState_, 0);
}

void ItemRender::addNormalState() {
    showGround();
    handCursor = true;
}

void ItemRender::setHighLight(bool on) {
    handCursor = on;
    if (on) {
        addEventListener("rollOver", bind(this, &ItemRender::onRollOver));
        showGround();
    } else {
        removeEventListener("rollOver", bind(this, &ItemRender::onRollOver));
        graphics().clear();
    }
}

void ItemRender::setMouseEventEnable(bool on) {
    handCursor = on;
    auto hear = [&](std::string_view type, const EventHandler& handler) {
        if (on && !hasEventListener(type)) addEventListener(type, handler);
        if (!on && hasEventListener(type)) removeEventListener(type, handler);
    };
    hear("rollOver", bind(this, &ItemRender::onRollOver));
    hear("mouseDown", bind(this, &ItemRender::onMouseDown));
}

void ItemRender::showAboveNormal(const Ref<DisplayObject>& picture) {
    if (!picture) return;
    const int normal = indexOf(normalState_);
    addAt(picture, normal + 1); // without a normal picture at the bottom
}

void ItemRender::clearOverState() { remove(overState_); }
void ItemRender::clearSelectedState() {
    setSelected(false);
    clearOverState();
}

void ItemRender::onRollOver() {
    remove(downState_);
    remove(overState_);
    showAboveNormal(overState_);
    addEventListener("rollOut", bind(this, &ItemRender::onRollOut));
    dispatchEvent(make<VListEvent>(VListEvent::HOVER_ITEM, true, false, _itemData, index_));
}

void ItemRender::onRollOut() {
    removeEventListener("rollOut", bind(this, &ItemRender::onRollOut));
    remove(downState_);
    if (!selected()) clearSelectedState();
    showGround();
}

void ItemRender::onMouseDown() {
    remove(overState_);
    showAboveNormal(downState_);
    addEventListener("mouseUp", bind(this, &ItemRender::onRelease));
}

void ItemRender::onMouseUp(Event* event) {
    if (event) removeEventListener("mouseUp", bind(this, &ItemRender::onRelease));
    remove(downState_);
    showAboveNormal(overState_);
    if (event) dispatchEvent(make<VListEvent>(VListEvent::SELECTED_ITEM, true, false, Value(), index_));
}

void ItemRender::dispose() {
    BaseSprite::dispose();
    overState_ = normalState_ = downState_ = {};
}

// --- text row --------------------------------------------------------------------------------------------------------

DropListItem::DropListItem(const Value& itemData, const Value& parentInfo, double width, double height, int index,
                           uint32_t color, bool isOver)
    : ItemRender(itemData, parentInfo, width, height, index) {
    add(make<VLabel>(width, height, 12, color, itemData.toText(), "SimSun"));
    if (isOver) {
        auto over = make<Shape>();
        over->graphics().fill(0xCFDAE4, 0.4);
        over->graphics().rect({0, 0, width, height});
        over->graphics().endFill();
        setOverState(over);
    }
    addEventListener("click", bind(this, &DropListItem::onClick));
}

void DropListItem::onClick() { dispatchEvent(make<VListEvent>(VListEvent::CLICK_ITEM, true, false, Value(), index())); }

} // namespace qm
