#pragma once
#include "uikit/component/BaseObject.h"
#include "uikit/component/RenderClass.h"

struct MouseEvent;

namespace qm {

class Button;
class SliderV;

/// Shows records in the fixed rows that its skin holds: "item0", "item1" ... Scrolls by record and by page, by the
/// skin's "btnPrevPage", "btnNextPage", "btnPrev" and "btnNext", by dragging, or by a slider and the mouse wheel. The
/// last page overlaps the one before, so that it is full.
///
///     list->renderHandler = bind(this, &MailView::onRow);   // void onRow(const Ref<MailItem>& row, int index)
///     list->setRenderClass(RenderClass::of<MailItem>());
///     list->setSlider(slider);
///     list->setLength(mails.size());
class BaseList : public BaseObject {
public:
    explicit BaseList(const Skin& skin = {}, RenderClass renderClass = {});

    std::vector<Ref<BaseObject>> items; // the rows
    Function<void(const Ref<BaseObject>&, int)> renderHandler;
    Function<void(int)> selectedHandler;
    bool repeatSelect = false; // selecting the selected record calls the handler again

    const RenderClass& renderClass() const { return renderClass_; }
    void setRenderClass(RenderClass renderClass); // makes the rows
    int length() const { return length_; }
    void setLength(int records);
    /// Lets the slider scroll the list, and show its length and place. With a slider, `setLength` also scrolls back if
    /// fewer records are left.
    void setSlider(const Ref<SliderV>& slider);
    void refresh();

    // --- What shows ----------------------------------------------------------------------------------------------
    int index() const { return curIndex_; } // the first visible record
    void setIndex(int first);
    double position() const { return position_; } // 0 to 1
    void setPosition(double position);
    using BaseObject::setPosition;

    // --- Selection: by a click on a row, and by the pointer entering it ------------------------------------------
    bool selectByClick = false; // false: hovering selects a row, too; true: hovering only highlights it
    bool selectable() const { return selectable_; }
    void setSelectable(bool on);
    int selectedIndex() const { return selectedIndex_; }
    void setSelectedIndex(int index);
    void markIndex(int index); // selects without calling the handler

    void destroy() override;

protected:
    void built() override;
    virtual void onMouseMoveEvent(MouseEvent& event); // dragging
    void mouseOverHandler(Event& event);
    void mouseOutHandler();

    int slots() const { return static_cast<int>(items.size()); }
    void scroll(int records) { setIndex(curIndex_ + records); }

    Ref<SliderV> slider_;
    double itemHeight_ = -1, mouseY_ = -1; // height of a row; last y of the pointer on the stage

private:
    int pageOf(int record) const;
    int hidden() const { return std::max(length_ - slots(), 0); } // records that don't fit
    void scrollTo(int first);
    void showPlace();
    bool select(int index);
    void light(const Ref<BaseObject>& row);

    RenderClass renderClass_;
    int curIndex_ = 0, length_ = 0, curPage_ = 0, totalPage_ = 0, selectedIndex_ = 0;
    double position_ = 0;
    bool selectable_ = false;
    Ref<Button> btnPrevPage_, btnNextPage_, btnPrev_, btnNext_;
    Ref<TextField> txtPage_;
    Ref<Sprite> light_; // highlights the row under the pointer
};

} // namespace qm
