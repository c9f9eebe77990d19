#pragma once
#include "uikit/component/Button.h"

struct MouseEvent;

namespace qm {

/// A scroll bar. Its handle is called the cursor. Passes the cursor's place on the track, as 0 to 1, to the bound
/// object. Moved by dragging the cursor, by the step buttons, by a click on the track, and by a drag or the mouse wheel
/// on the bound object itself. Skin children: "cursor", "pole", and if wanted "btnUp" and "btnDown".
///
///     list->setSlider(slider); // a `BaseList`
///
///     slider->bindObj(text, bind(this, &LogView::scrollTo)); // anything else
///     slider->setEnableMouseWheel(true);
///     slider->setRange(height, textHeight);
class SliderV : public BaseObject {
public:
    explicit SliderV(const Skin& skin = {});

    /// Binds an object, and the function that takes the value. Scrolling by a drag on the object only works if the
    /// object is bound before the slider first gets onto the stage.
    template <class T, class C>
    void bindObj(const Ref<T>& object, void (C::*set)(double)) {
        bindObj(object, Function<void(double)>(bind(object, set)));
    }
    void bindObj(const Ref<DisplayObject>& object, Function<void(double)> set);

    /// Sets how much is visible at once, and how much there is in all. If all is visible, the slider is disabled.
    void setRange(double pageItems, double totalItems);
    /// Whether the slider only shows the position and can't be dragged. The skin file marks such a slider
    /// by the word "through", which makes any part of a skin ignore the mouse.
    bool showsOnly() const { return !content->pointer; }
    void reset(); // moves the cursor to the top without scrolling the bound object

    double value() const { return value_; }
    void setValue(double value);
    double position() const { return curY_; } // of the cursor, in pixels
    void setPosition(double y);               // clamped to the track
    using BaseObject::setPosition;
    void showShare(double share);         // moves the cursor without scrolling the bound object
    double step() const { return step_; } // visible share of the content
    void setStep(double step) { step_ = step; }
    bool instantChange() const { return instantChange_; }
    void setInstantChange(bool on) { instantChange_ = on; } // off: the value is only passed on when a drag ends
    bool enableMouseWheel() const { return enableMouseWheel_; }
    void setEnableMouseWheel(bool on);
    bool isDragged() const { return dragging_; } // whether the user is dragging the cursor

    void tick(uint32_t interval) override;
    void destroy() override;

protected:
    void built() override;
    void init() override;
    /// Scrolls by steps of a third of the visible part; for the step buttons, the track and the wheel.
    virtual void clickHandler(double steps);
    void scrollBy(double pixels); // if `pixels` is the track's height, scrolls by the whole visible part
    virtual void clickPoleHandler(MouseEvent& event);
    virtual void downHandler();
    virtual void moveHandler(MouseEvent& event);
    virtual void upHandler();
    virtual void mouseDownHandler(MouseEvent& event);
    virtual void mouseWheelHandler(MouseEvent& event);
    void setButtonState();

    Ref<Button> cursor_, btnUp_, btnDown_;
    Ref<Clip> pole_;
    WeakRef<DisplayObject> bindingObj_;
    Function<void(double)> bindingParam_;
    double value_ = 0, totalHeight_ = 0, step_ = 0.1, initY_ = 0, curY_ = 0;
    bool instantChange_ = true, enableMouseWheel_ = false;
    static constexpr int minHeight_ = 20;

private:
    double alongTrack(const MouseEvent& event) const;
    void putCursor(double y);
    void takeValue();
    void onTouchMove(MouseEvent& event);
    void onTouchEnd();
    void onRemoved();

    WeakRef<Stage> stage_;
    double mouseLocation_ = 0;
    std::vector<double> moveLenArray_; // the last three moves of a drag
    bool isMouseDown_ = false, dragging_ = false;
};

} // namespace qm
