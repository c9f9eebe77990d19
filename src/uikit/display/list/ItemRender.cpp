/*
 * Swaps a row's pictures as the mouse enters, presses and leaves it, and tells the list through
 * bubbling events. Entering adds the listener for leaving, and pressing the one for releasing, so
 * a row that was never pressed ignores a release. The hover picture doubles as the mark of a
 * selected row. The release doesn't set the selected flag: it sends SELECTED_ITEM, and the list
 * answers by calling setSelected on that row and clearSelectedState on the others. DropListItem
 * adds a text and reports plain clicks.
 */
#include "uikit/display/list/ItemRender.h"

#include "platform/display/tree/Graphics.h"
#include "platform/display/tree/Shape.h"
#include "uikit/display/event/ListEvents.h"
#include "uikit/display/label/VLabel.h"

namespace qm {

// --- Row ---------------------------------------------------------------------------------------------------------

ItemRender::ItemRender(const Value& itemData, const Value& parentInfo, double width, double height, int index)
    : _itemData(itemData), _width(width), _height(height), _parentInfo(parentInfo), _index(index) {}

void ItemRender::grapAlpha(double alpha) {
    // Clears first, or each call would lay another fill over the last. Even with an alpha of 0 the
    // rectangle catches the mouse.
    graphics().clear();
    graphics().fill(0xFFFFFF, alpha);
    graphics().rect({0, 0, _width, _height});
    graphics().endFill();
}

void ItemRender::showBackground() {
    if (_normalState) addAt(_normalState, 0);
    else grapAlpha(0);
}

void ItemRender::setNormalState(const Ref<DisplayObject>& picture) {
    _normalState = picture;
    if (!picture) {
        auto ground = make<Shape>();
        ground->graphics().fill(0xFFFFFF, 0);
        ground->graphics().rect({0, 0, _width, _height});
        ground->graphics().endFill();
        _normalState = ground;
    }
    addAt(_normalState, 0);
}

void ItemRender::addNormalState() {
    showBackground();
    handCursor = true;
}

void ItemRender::setHighLight(bool on) {
    handCursor = on;
    if (on) {
        addEventListener("rollOver", bind(this, &ItemRender::onRollOver));
        showBackground();
    } else {
        removeEventListener("rollOver", bind(this, &ItemRender::onRollOver));
        graphics().clear();
    }
}

void ItemRender::setMouseEventEnable(bool on) {
    handCursor = on;
    auto hear = [&](std::string_view type, const EventHandler& handler) {
        // The check looks at the type alone, so a rollOver listener that setHighLight has added
        // isn't added twice.
        if (on && !hasEventListener(type)) addEventListener(type, handler);
        if (!on && hasEventListener(type)) removeEventListener(type, handler);
    };
    hear("rollOver", bind(this, &ItemRender::onRollOver));
    hear("mouseDown", bind(this, &ItemRender::onMouseDown));
}

void ItemRender::showAboveNormal(const Ref<DisplayObject>& picture) {
    if (!picture) return;
    // With the normal picture at 0 the new one goes to 1, so that a text added above stays
    // readable.
    const int normal = indexOf(_normalState);
    addAt(picture, normal + 1); // at the bottom if there is no normal picture
}

void ItemRender::clearOverState() { remove(_overState); }
void ItemRender::clearSelectedState() {
    setSelected(false);
    clearOverState();
}

void ItemRender::onRollOver() {
    remove(_downState);
    remove(_overState);
    showAboveNormal(_overState);
    addEventListener("rollOut", bind(this, &ItemRender::onRollOut));
    dispatchEvent(make<VListEvent>(VListEvent::HOVER_ITEM, true, false, _itemData, _index));
}

void ItemRender::onRollOut() {
    removeEventListener("rollOut", bind(this, &ItemRender::onRollOut));
    remove(_downState);
    // A selected row keeps the hover picture after the mouse has left, as that is how the
    // selection shows.
    if (!selected()) clearSelectedState();
    showBackground();
}

void ItemRender::onMouseDown() {
    remove(_overState);
    showAboveNormal(_downState);
    addEventListener("mouseUp", bind(this, &ItemRender::onRelease));
}

void ItemRender::onMouseUp(Event* event) {
    if (event) removeEventListener("mouseUp", bind(this, &ItemRender::onRelease));
    remove(_downState);
    showAboveNormal(_overState);
    if (event) dispatchEvent(make<VListEvent>(VListEvent::SELECTED_ITEM, true, false, Value(), _index));
}

void ItemRender::dispose() {
    BaseSprite::dispose();
    _overState = _normalState = _downState = {};
}

// --- Text row ----------------------------------------------------------------------------------------------------

DropListItem::DropListItem(const Value& itemData, const Value& parentInfo, double width, double height, int index,
                           uint32_t color, bool isOver)
    : ItemRender(itemData, parentInfo, width, height, index) {
    add(make<VLabel>(width, height, 12, color, itemData.toText(), "SimSun"));
    if (isOver) {
        auto over = make<Shape>();
        over->graphics().fill(0xCFDAE4, 0.4);
        over->graphics().rect({0, 0, width, height});
        over->graphics().endFill();
        // Only stored here; hovering shows it after setHighLight or setMouseEventEnable has been
        // turned on.
        setOverState(over);
    }
    addEventListener("click", bind(this, &DropListItem::onClick));
}

// The event has no data, so a listener must look the entry up by the index, as VChatList does.
void DropListItem::onClick() { dispatchEvent(make<VListEvent>(VListEvent::CLICK_ITEM, true, false, Value(), index())); }

} // namespace qm
