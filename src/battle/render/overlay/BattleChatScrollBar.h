#pragma once
#include "platform/loop/Timer.h"
#include "uikit/display/base/BaseSprite.h"

class MouseEvent;
class Stage;

namespace qm {

class VButton;

/// The scroll bar of the battle's chat. Its arrows move by rows, as does the mouse wheel over `container`. Sends
/// "SCROLL_MOVE" (`ScrollEvent`).
class BattleChatScrollBar : public BaseSprite {
public:
    BattleChatScrollBar(double width, double height, int rows, int limitRows, const Ref<DisplayObject>& container);
    ~BattleChatScrollBar() override;

    int rows, limitRows; // rows in all, and rows that show at once
    int posIndex = 0;    // the first row that shows
    int diffRows() const { return rows - limitRows; }

    void resetScorll(int newRows); // changes the number of rows, and scrolls to the end
    void moveToIndex(int newRows); // changes the number of rows, and keeps the place if it can
    double getPercent() const;     // the thumb's place, 0 to 1
    void dispose() override;

private:
    enum ButtonStatus { NONE, UP, DOWN };
    double track() const, freeRun() const, rowStep() const;
    bool scrolls() const { return rows > limitRows; }
    void resizeThumb();
    void placeThumb();
    void tell(double percent);

    void press(ButtonStatus button);
    void step();
    void stepUp(), stepDown();
    void onWheel(MouseEvent& event);
    void beginDrag(), onDrag(), onRelease();

    const double width_, height_;
    Ref<VButton> up_, down_, thumb_;
    Ref<Timer> repeat_;
    ButtonStatus buttonStatus = NONE;
    bool dragging_ = false;
    const WeakRef<DisplayObject> container_;
    WeakRef<Stage> pressedOn_; // the stage on which the mouse button was pressed; it also reports the button's release
};

} // namespace qm
