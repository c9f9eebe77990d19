#pragma once
#include "platform/core/Value.h"
#include "uikit/display/base/BaseSprite.h"

namespace qm {

/// A row of a list: its data, and its pictures for normal, hovered (or selected) and pressed. With `setHighLight` it
/// sends "HOVER_ITEM", with `setMouseEventEnable` also "SELECTED_ITEM" (`VListEvent`).
class ItemRender : public BaseSprite {
public:
    ItemRender(const Value& itemData, const Value& parentInfo, double width, double height, int index);

    Value _itemData;
    virtual Value itemObject() const { return _itemData; }
    virtual Value parentInfo() const { return _parentInfo; } // the same for all rows of a list
    virtual int index() const { return _index; }
    virtual bool selected() const { return _selected; }
    virtual void setSelected(bool on) { _selected = on; } // only sets the flag

    virtual Ref<DisplayObject> overState() const { return _overState; }
    virtual void setOverState(const Ref<DisplayObject>& picture) { _overState = picture; }
    virtual Ref<DisplayObject> normalState() const { return _normalState; }
    virtual void setNormalState(const Ref<DisplayObject>& picture); // null: an invisible background
    virtual Ref<DisplayObject> downState() const { return _downState; }
    virtual void setDownState(const Ref<DisplayObject>& picture) { _downState = picture; }

    virtual void setHighLight(bool on);
    virtual void setMouseEventEnable(bool on);
    virtual void addNormalState();
    virtual void clearSelectedState();
    virtual void clearOverState();
    virtual void grapAlpha(double alpha); // fills the row's background, so that the whole row reacts to the mouse
    /// Called without an event, it only shows the picture for the hovered row.
    virtual void onMouseUp(Event* event);
    void dispose() override;

protected:
    double _width, _height;

private:
    void onRollOver();
    void onRollOut();
    void onMouseDown();
    void onRelease(Event& event) { onMouseUp(&event); }
    void showAboveNormal(const Ref<DisplayObject>& picture);
    void showBackground();

    Value _parentInfo;
    int _index;
    bool _selected = false;
    Ref<DisplayObject> _overState, _normalState, _downState;
};

/// A row that shows a text. Sends "CLICK_ITEM" (`VListEvent`) when clicked.
class DropListItem : public ItemRender {
public:
    DropListItem(const Value& itemData, const Value& parentInfo, double width, double height, int index,
                 uint32_t color = 0xFFFBC2, bool isOver = true);

private:
    void onClick();
};

} // namespace qm
