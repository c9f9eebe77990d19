/*
 * Shows a long list with a pool of renderers that are moved and given other records as it scrolls.
 * `setRender` sizes the pool to the visible area and has to run first, as `render` does nothing
 * without a pool. `setUserData` stores the records and goes back to the start. A scroll comes in
 * as a share of the range in `setPosition`, or in pixels in `setOffset`, and goes through
 * `scrollTo` to `render`, which lays the pool over the records at `offset_`.
 */
#include "uikit/component/ScrollList.h"

#include "platform/display/input/Input.h"
#include "platform/display/input/InputEvents.h"
#include "platform/display/tree/Graphics.h"
#include "platform/display/tree/Stage.h"
#include "uikit/component/SliderV.h"

namespace qm {

RECORD_TABLE(ScrollList)

ScrollList::ScrollList(const Skin& skin, bool interactive, bool autoBuild, int buildLayer)
    : BaseObject(skin, interactive, autoBuild, buildLayer) {
    mayLack = "slider";
}

void ScrollList::built() {
    BaseObject::built();
    if (!slider)
        if (auto clip = getChildTimeclipInstance("slider")) slider = make<SliderV>(clip);
    listContainer_ = make<BaseObject>();
    addObject(listContainer_);
}

void ScrollList::setRender(RenderClass renderClass, int row, const std::optional<Rect>& showRect, int renderWidth,
                           int renderHeight) {
    showRect_ = showRect ? *showRect : content ? Rect{0, 0, content->width(), content->height()} : Rect{};
    row_ = std::max(row, 1);
    renderWidth_ = renderWidth;
    renderHeight_ = renderHeight;
    // One missing size is enough to take both from a sample renderer. They are kept at 1 or more
    // because `cell` is used as a divisor.
    if (renderWidth <= 0 || renderHeight <= 0) {
        auto sample = renderClass.make();
        renderWidth_ = std::max(toInt32(sample->width()), 1);
        renderHeight_ = std::max(toInt32(sample->height()), 1);
    }

    const double lines = (sideways_ ? showRect_.width : showRect_.height) / cell();
    showNum_ = toInt32(lines) * row_;
    // The window can cut through a line at both ends, so the pool has one line to spare. With a
    // window of 250, cells of 100 and `row_` 2, `lines` is 2.5, `showNum_` 4 and the pool 8: at
    // offset 60 the window touches four lines.
    const int pool = (toInt32(std::ceil(lines)) + 1) * row_;
    for (int i = 0; i < pool; ++i) {
        auto item = renderClass.make();
        if (!sideways_) item->parentObject = parentObject;
        item->setVisible(false);
        listContainer_->addObject(item);
        activeItems_.push_back(item);
    }
    if (!sideways_) listContainer_->setPosition(showRect_.x, showRect_.y);
    listContainer_->setViewport(showRect_);
    graphics().fill(0, 0); // an invisible background: the wheel and drags also work between the rows
    graphics().rect(showRect_);
    if (selectable_) {
        // The flag may have been set before the pool existed. Unless it is cleared first,
        // `setSelectable` returns early and the new renderers get no click listener.
        selectable_ = false;
        setSelectable(true);
    }
    if (slider && !slider->showsOnly()) slider->bindObj(Ref(this), &ScrollList::setPosition);
}

void ScrollList::setUserData(const Value& records) {
    BaseObject::setUserData(records);
    // Has to come before `data_` and `length_` are overwritten, as it compares with the previous
    // list.
    if (records.items().size() != length_ || records.items().items() != data_.items()) Input::replaced(*this);
    data_ = records.items();
    length_ = data_.size();
    reset();
    if (slider) slider->setRange(showNum_, length_);
    render();
}

// Doesn't draw; the caller has to call `render` afterwards, as `setUserData` does.
void ScrollList::reset() {
    position_ = 0;
    offset_ = 0;
    if (slider) slider->reset();
}

// A partly filled last line counts in full: seven records with `row_` 2 make 4 lines, so cells of
// 100 in a window of 250 give 150. Negative if the lines don't fill the window.
int ScrollList::scrollRange() const {
    const int lines = (length_ + row_ - 1) / row_;
    return toInt32(lines * cell() - (sideways_ ? showRect_.width : showRect_.height));
}

void ScrollList::scrollTo(int offset, double position) {
    offset_ = offset;
    position_ = position;
    render();
}

Point ScrollList::placeOf(int record) const {
    const int line = record / row_, inLine = record % row_;
    if (sideways_) return {double(line * renderWidth_ - offset_), double(inLine * renderHeight_)};
    return {inLine * renderWidth_ + showRect_.x, line * renderHeight_ - offset_ + showRect_.y};
}

void ScrollList::render() {
    if (activeItems_.empty()) return; // no renderers yet
    curIndex_ = offset_ / cell() * row_;
    int record = curIndex_;
    for (auto& item : std::vector(activeItems_)) {
        const Point place = placeOf(record);
        const bool shown = record >= 0 && record < length_;
        item->setPosition(place.x, place.y);
        item->setVisible(shown);
        if (shown) {
            item->setUserData(data_.get(record));
            // The renderer may still carry the mark of the record it showed before.
            if (selectable_) item->setSelected(record == selectedIndex_);
        }
        ++record;
    }
}

void ScrollList::setEnableMouseWheel(bool on) {
    enableMouseWheel_ = on;
    if (slider) slider->setEnableMouseWheel(on);
}

// --- Selection ---------------------------------------------------------------------------------------------------

void ScrollList::setSelectable(bool on) {
    if (selectable_ == on) return;
    selectable_ = on;
    for (auto& item : activeItems_) {
        if (on) item->addEventListener("click", bind(this, &ScrollList::onClick));
        else item->removeEventListener("click", bind(this, &ScrollList::onClick));
    }
}

void ScrollList::onClick(Event& event) {
    auto item = std::find(activeItems_.begin(), activeItems_.end(), event.currentTarget);
    // The pool shows consecutive records from `curIndex_` on: with `curIndex_` 2, its third
    // renderer stands for record 4.
    if (item != activeItems_.end()) setSelectedIndex(curIndex_ + static_cast<int>(item - activeItems_.begin()));
}

bool ScrollList::select(int index) {
    if (index == selectedIndex_) return false;
    auto mark = [&](int record, bool on) {
        const int place = record - curIndex_;
        // A record outside the pool, or -1 for none, has no renderer to mark. If the list is
        // selectable, `render` marks it once it scrolls into view.
        if (place >= 0 && place < static_cast<int>(activeItems_.size()))
            activeItems_[static_cast<size_t>(place)]->setSelected(on);
    };
    mark(selectedIndex_, false);
    selectedIndex_ = index;
    mark(index, true);
    return true;
}

void ScrollList::setSelectedIndex(int index) {
    if (select(index)) selectedHandler(index);
}
void ScrollList::markIndex(int index) { select(index); }

void ScrollList::destroy() {
    setSelectable(false);
    BaseObject::destroy();
}

// --- Up and down -------------------------------------------------------------------------------------------------

ScrollListV::ScrollListV(const Skin& skin, bool interactive, bool autoBuild, int buildLayer)
    : ScrollList(skin, interactive, autoBuild, buildLayer) {}

void ScrollListV::built() {
    ScrollList::built();
    if (slider && !slider->showsOnly()) return; // the slider handles drags on the list
    addEventListener("mouseDown", bind(this, &ScrollListV::onPress));
    for (const char* end : {"mouseUp", "rollOut"}) addEventListener(end, bind(this, &ScrollListV::onRelease));
}

int ScrollListV::maxHeight() const { return (length_ + row_ - 1) / row_ * renderHeight_; }

void ScrollListV::setPosition(double position) {
    constexpr double rounding = 1e-6; // a slider may return slightly less than `showShare` has set
    const int range = scrollRange();
    if (showNum_ >= length_ || range <= 0) position = 0;
    // `range` may be negative, and `std::clamp` needs an upper bound no less than the lower one.
    // Thanks to `rounding`, a share of 0.2999999999 in a range of 150 gives 45 pixels, not 44.
    const int offset = std::clamp(toInt32(position * range + rounding), 0, std::max(range, 0));
    scrollTo(offset, position < 0 ? 0 : position > 1 ? 1 : position);
}

void ScrollListV::setOffset(double pixels) {
    const double range = std::max(scrollRange(), 0), offset = std::clamp(pixels, 0.0, range);
    const double share = range > 0 ? offset / range : 0;
    scrollTo(toInt32(offset), share);
    if (slider) slider->showShare(share);
}

void ScrollListV::onPress(MouseEvent& event) {
    grabbed_ = offset() + fromStage({event.stageX, event.stageY}).y;
    addEventListener("mouseMove", bind(this, &ScrollListV::onDrag));
}

/// Keeps the pressed point of the list under the finger, as far as the list can scroll.
void ScrollListV::onDrag(MouseEvent& event) {
    const int range = scrollRange();
    if (range <= 0) return;
    const double y = fromStage({event.stageX, event.stageY}).y;
    // Past either end the grabbed point slips along with the pointer, so turning back scrolls at
    // once. With 140 grabbed and the pointer at 160, it becomes 160 and the offset 0; back at 150,
    // the offset is 10.
    grabbed_ = std::clamp(grabbed_, y, y + range);
    setOffset(grabbed_ - y);
    stage()->input().pressScrolls();
}

void ScrollListV::onRelease() { removeEventListener("mouseMove", bind(this, &ScrollListV::onDrag)); }

// --- Sideways ----------------------------------------------------------------------------------------------------

ScrollListH::ScrollListH(const Skin& skin, bool interactive, bool autoBuild, int buildLayer)
    : ScrollList(skin, interactive, autoBuild, buildLayer) {
    // `cell`, `scrollRange` and `placeOf` choose their axis by this, so it has to be set before
    // `setRender`.
    sideways_ = true;
}

void ScrollListH::setPosition(double position) { scrollTo(toInt32(position * scrollRange()), position); }

void ScrollListH::reset() {
    ScrollList::reset();
    listContainer_->setY(0);
}

} // namespace qm
