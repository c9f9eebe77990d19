#pragma once
#include "uikit/component/BaseObject.h"
#include "uikit/component/RenderClass.h"

#include <optional>

struct MouseEvent;

namespace qm {

class SliderV;

/// Shows any number of records in a rectangle, scrolled by pixels. It makes only as many renderers as can be visible,
/// and reuses them for other records when scrolling. A renderer gets its record by `setUserData`.
class ScrollList : public BaseObject {
public:
    ScrollList(const Skin& skin, bool interactive, bool autoBuild, int buildLayer);

    Ref<SliderV> slider; // the skin's child, bound to `position`
    Function<void(int)> selectedHandler;

    /// Call it once, before setting records. `showRect`: the visible area, by default as large as the skin.
    /// `renderWidth`, `renderHeight`: the space for each renderer, by default the renderer's own size.
    void setRender(RenderClass renderClass, int row, const std::optional<Rect>& showRect = {}, int renderWidth = 0,
                   int renderHeight = 0);

    /// A list of records; shows them from the first on.
    void setUserData(const Value& records) override;
    template <class T>
    void setUserData(const List<T>& records) {
        std::vector<Value> values;
        for (const T& record : records.items()) values.emplace_back(record);
        setUserData(Value::list(std::move(values)));
    }
    void refresh() { render(); } // after records have changed in place
    virtual void reset();

    double position() const { return position_; } // 0 to 1
    virtual void setPosition(double position) = 0;
    using BaseObject::setPosition;
    bool enableMouseWheel() const { return enableMouseWheel_; }
    void setEnableMouseWheel(bool on);

    bool selectable() const { return selectable_; }
    void setSelectable(bool on);
    int selectedIndex() const { return selectedIndex_; } // -1: none
    void setSelectedIndex(int index);
    void markIndex(int index); // selects without calling the handler

    void destroy() override;

    RECORD(ScrollList, (BaseObject), (slider))

protected:
    void built() override;
    void render();
    void scrollTo(int offset, double position);
    int scrollRange() const; // in pixels

    bool sideways_ = false;
    Ref<BaseObject> listContainer_;
    int showNum_ = 0; // records that fit wholly
    int length_ = 0;
    int row_ = 1; // renderers in a line
    int renderWidth_ = 0, renderHeight_ = 0;
    int offset_ = 0; // in pixels

private:
    int cell() const { return sideways_ ? renderWidth_ : renderHeight_; }
    Point placeOf(int record) const; // in the container
    void onClick(Event& event);
    bool select(int index);

    Rect showRect_;
    std::vector<Ref<BaseObject>> activeItems_;
    List<Value> data_;
    double position_ = 0;
    int curIndex_ = 0, selectedIndex_ = -1;
    bool selectable_ = false, enableMouseWheel_ = false;
};

/// Scrolls up and down, in rows of `row` renderers. Without a slider that can be dragged, the list itself handles
/// drags.
class ScrollListV : public ScrollList {
public:
    explicit ScrollListV(const Skin& skin = {}, bool interactive = true, bool autoBuild = false, int buildLayer = 1);
    void setPosition(double position) override;
    using ScrollList::setPosition;
    int maxHeight() const; // height of all rows together
    /// How far the list is scrolled, in pixels. `setUserData` scrolls to the top; `setOffset` then restores the place.
    int offset() const { return offset_; }
    void setOffset(double pixels);

protected:
    void built() override;

private:
    void onPress(MouseEvent& event);
    void onDrag(MouseEvent& event);
    void onRelease();

    double grabbed_ = 0; // the pressed point, in pixels below the first record's top
};

/// Scrolls sideways, in columns of `row` renderers. Its skin has a slider.
class ScrollListH : public ScrollList {
public:
    explicit ScrollListH(const Skin& skin = {}, bool interactive = true, bool autoBuild = false, int buildLayer = 1);
    void setPosition(double position) override;
    using ScrollList::setPosition;
    void reset() override;
};

} // namespace qm
