/*
 * Maps a run of records onto a fixed set of rows. `curIndex_` is the record in the first row;
 * buttons, drags and the slider change it through `scrollTo`, which clamps it and lets `refresh`
 * hand the visible rows to `renderHandler`. The rows must exist first: `setLength` needs their
 * number to work out the pages and the records that don't fit. The selection is kept as a record
 * number, not as a row.
 */
#include "uikit/component/BaseList.h"

#include "hub/QMGameEngine.h"
#include "platform/display/input/Input.h"
#include "platform/display/input/InputEvents.h"
#include "platform/display/tree/Graphics.h"
#include "platform/display/tree/TextField.h"
#include "uikit/component/Button.h"
#include "uikit/component/SliderV.h"
#include "uikit/manager/FontsManager.h"

namespace qm {

BaseList::BaseList(const Skin& skin, RenderClass renderClass) : BaseObject(skin), renderClass_(renderClass) {}

void BaseList::built() {
    BaseObject::built();
    if (renderClass_) setRenderClass(renderClass_);
    addEventListener("mouseMove", bind(this, &BaseList::onMouseMoveEvent));
}

void BaseList::setRenderClass(RenderClass renderClass) {
    renderClass_ = renderClass;
    for (int i = 0;; ++i) {
        auto clip = getChildTimeclipInstance("item" + std::to_string(i));
        if (!clip) break;
        items.push_back(renderClass_.on(clip));
    }
    // `setSelectable` does nothing when the state is unchanged, so it is switched off and on to
    // give the rows just added their listeners.
    if (selectable_) {
        setSelectable(false);
        setSelectable(true);
    }

    auto scrollButton = [&](std::string_view name, int records) {
        Ref<Button> button;
        if (auto clip = getChildTimeclipInstance(name)) {
            button = make<Button>(clip);
            button->clickHandler = {bind(this, &BaseList::scroll), records};
        }
        return button;
    };
    // The page buttons fix their step here, so the rows must exist by now: with 10 rows they
    // scroll by -10 and 10. A button that the skin lacks stays null, which `refresh` checks.
    btnPrevPage_ = scrollButton("btnPrevPage", -slots());
    btnNextPage_ = scrollButton("btnNextPage", slots());
    btnPrev_ = scrollButton("btnPrev", -1);
    btnNext_ = scrollButton("btnNext", 1);
    txtPage_ = getChildTextFieldInstance("txtPage");
    if (txtPage_) FontsManager::setStrictSized(txtPage_);

    setIndex(0);
    if (!items.empty()) itemHeight_ = items.front()->height();
}

void BaseList::destroy() {
    removeEventListener("mouseMove", bind(this, &BaseList::onMouseMoveEvent));
    setSelectable(false);
    BaseObject::destroy();
}

// --- What shows --------------------------------------------------------------------------------------------------

void BaseList::setLength(int records) {
    if (records != length_) Input::replaced(*this);
    length_ = records;
    // Rounds up: 23 records in 10 rows make (23 + 9) / 10 = 3 pages.
    totalPage_ = slots() > 0 ? (records + slots() - 1) / slots() : 0;
    if (slider_) {
        // Clamped before `showPlace`, so that the share stays within 1: at record 15 with 10 rows,
        // a cut to 12 records leaves 2 hidden and moves the list to 2.
        curIndex_ = std::min(curIndex_, hidden());
        slider_->setRange(slots(), records);
        showPlace();
    }
    refresh();
}

void BaseList::setSlider(const Ref<SliderV>& slider) {
    slider_ = slider;
    slider_->bindObj(Ref(this), &BaseList::setPosition);
    slider_->setEnableMouseWheel(true);
    setLength(length_);
}

void BaseList::showPlace() {
    if (slider_) slider_->showShare(hidden() > 0 ? double(curIndex_) / hidden() : 0);
}

int BaseList::pageOf(int record) const { return slots() > 0 ? std::max((record + slots()) / slots(), 1) : 1; }

void BaseList::setIndex(int first) {
    scrollTo(first);
    showPlace();
}

void BaseList::scrollTo(int first) {
    if (first == curIndex_) return;
    // Steps past either end are cut here, so `scroll` needn't check: 23 records in 10 rows hide
    // 13, and paging on from 10 asks for 20 but gets 13.
    curIndex_ = std::clamp(first, 0, hidden());
    curPage_ = pageOf(curIndex_);
    refresh();
}

void BaseList::setPosition(double position) {
    constexpr double rounding = 1e-6; // a slider may return slightly less than `showShare` has set
    position_ = position;
    // Calls `scrollTo`, not `setIndex`, which would move the slider while it reports its own
    // place. The added fraction keeps a product such as 6.9999999 from being cut to record 6.
    scrollTo(toInt32(position * hidden() + rounding));
}

void BaseList::refresh() {
    for (int i = 0; i < slots(); ++i) {
        const Ref<BaseObject> row = items[static_cast<size_t>(i)];
        const int record = curIndex_ + i;
        row->setVisible(record < length_);
        if (record < length_) {
            renderHandler(row, record);
            // The last filled row decides the page, replacing the value from `scrollTo`: 23
            // records in 10 rows, scrolled to 13, end at record 22 on page 3, though record 13
            // itself is on page 2.
            curPage_ = pageOf(record);
        }
        if (selectable_) row->setSelected(record == selectedIndex_);
    }
    if (btnPrevPage_) btnPrevPage_->setDisable(curIndex_ == 0);
    if (btnNextPage_) btnNextPage_->setDisable(curIndex_ + slots() >= length_);
    if (btnPrev_) btnPrev_->setDisable(curIndex_ <= 0);
    if (btnNext_) btnNext_->setDisable(curIndex_ >= length_ - slots());
    if (txtPage_) txtPage_->setText(toText(curPage_) + "/" + toText(totalPage_));
}

/// Drags the list: scrolls by one record for each row's height that the mouse moves while pressed.
void BaseList::onMouseMoveEvent(MouseEvent& event) {
    if (!event.buttonDown) mouseY_ = event.stageY;
    if (slider_) return; // the slider handles drags on the list
    const double moved = event.stageY - mouseY_, unit = itemHeight_ * QMGameEngine::s().scaling;
    // With rows 40 high and a scaling of 1, a move of 45 scrolls by one record, while 60 only sets
    // a new starting point.
    if (std::abs(moved) <= unit) return;
    mouseY_ = event.stageY;
    if (std::abs(moved) > 1.2 * unit) return; // a jump, such as a touch at another place
    scroll(moved > 0 ? -1 : 1);
}

// --- Selection ---------------------------------------------------------------------------------------------------

void BaseList::setSelectable(bool on) {
    if (selectable_ == on) return;
    selectable_ = on;
    for (auto& row : items) {
        for (const char* type : {"click", "rollOver"}) {
            if (on) row->addEventListener(type, bind(this, &BaseList::mouseOverHandler));
            else row->removeEventListener(type, bind(this, &BaseList::mouseOverHandler));
        }
        if (on) row->addEventListener("rollOut", bind(this, &BaseList::mouseOutHandler));
        else row->removeEventListener("rollOut", bind(this, &BaseList::mouseOutHandler));
    }
    if (!on) mouseOutHandler();
}

void BaseList::mouseOverHandler(Event& event) {
    auto row = std::find(items.begin(), items.end(), event.currentTarget);
    if (row == items.end()) return;
    // Clicks and hovering share this handler. When hovering selects, the click that follows finds
    // the row selected already and calls `selectedHandler` only with `repeatSelect`.
    if (selectByClick && event.type == "rollOver") light(*row);
    else setSelectedIndex(curIndex_ + static_cast<int>(row - items.begin()));
}

void BaseList::light(const Ref<BaseObject>& row) {
    constexpr double alpha = 0.06;
    const Rect size = row->content ? row->content->bounds(*row) : row->bounds(*row);
    if (!light_) {
        light_ = make<Sprite>();
        light_->pointer = light_->childPointer = false; // clicks go through the highlight to the row's own buttons
    }
    light_->graphics().clear();
    light_->graphics().fill(0xFFFFFF, alpha);
    light_->graphics().rect(size);
    row->add(light_);
}

void BaseList::mouseOutHandler() {
    if (light_) light_->leaveParent();
    // Some kinds of rows keep their hovered look until `setSelected` is called.
    for (int i = 0; i < slots(); ++i) items[static_cast<size_t>(i)]->setSelected(curIndex_ + i == selectedIndex_);
}

bool BaseList::select(int index) {
    if (index == selectedIndex_ && !repeatSelect) return false;
    auto mark = [&](int record, bool on) {
        // A record out of view has no row to mark; in a selectable list, `refresh` marks it when
        // it scrolls back in.
        if (record >= curIndex_ && record < curIndex_ + slots())
            items[static_cast<size_t>(record - curIndex_)]->setSelected(on);
    };
    mark(selectedIndex_, false);
    selectedIndex_ = index;
    mark(index, true);
    return true;
}

void BaseList::setSelectedIndex(int index) {
    if (select(index)) selectedHandler(index);
}
void BaseList::markIndex(int index) { select(index); }

} // namespace qm
