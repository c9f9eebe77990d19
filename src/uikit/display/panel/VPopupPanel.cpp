/*
 * Builds a dialog from two layers: a transparent rectangle of the full size at the bottom, and
 * above it a container with the background, centred in that rectangle. Text, input line and
 * buttons are added to the container, so their positions count from its top left corner. The text
 * takes its height from the input line if there is one, so `setInput` comes before `setText`.
 * Click handlers go straight to a button, which has to be made first.
 */
#include "uikit/display/panel/VPopupPanel.h"

#include "hub/QMGameEngine.h"
#include "platform/display/tree/Graphics.h"
#include "platform/display/tree/Stage.h"
#include "uikit/display/button/VButton.h"
#include "uikit/display/text/VInputText.h"
#include "uikit/display/text/VTextArea.h"

namespace qm {

// --- Frame -------------------------------------------------------------------------------------------------------

VPopupPanel::VPopupPanel(const Ref<DisplayObject>& bg, double width, double height)
    : bgContainer_(make<BaseSprite>()), templete_(make<BaseSprite>()), bg_(bg) {
    // The container takes its size from its content, so the background must be in it before it is
    // centred below.
    bgContainer_->add(bg_);
    add(bgContainer_);
    // Alpha 0 keeps the rectangle invisible, yet it still counts as a drawn area that the mouse
    // can hit.
    templete_->graphics().fill(0xFFFFFF, 0);
    templete_->graphics().rect({0, 0, width, height});
    templete_->graphics().endFill();
    // Index 0 puts the area behind the container added above; in front, it would take the clicks
    // meant for the dialog.
    addAt(templete_, 0);
    // With a width of 1000 and a background of 400, x is 300. A background larger than the area
    // gets a negative position and sticks out evenly on both sides.
    bgContainer_->setPosition((width - bgContainer_->width()) / 2, (height - bgContainer_->height()) / 2);
}

void VPopupPanel::setClose(const Ref<DisplayObject>& closeNormal, const Ref<DisplayObject>& closeHover,
                           const Ref<DisplayObject>& closeDown) {
    // The button is made once. Later calls ignore their skins and only place it again, for
    // instance after the container has changed its width.
    if (!close_) close_ = make<VButton>(closeNormal, closeHover, closeDown);
    close_->setPosition(bgContainer_->width() - close_->width() - 3, 3);
    bgContainer_->add(close_);
}

// Needs `setClose` first, since `close_` is null until then.
void VPopupPanel::close(const EventHandler& handler) { close_->addEventListener("click", handler); }

// --- Dialog ------------------------------------------------------------------------------------------------------

VConfirmPanel::VConfirmPanel(const Ref<DisplayObject>& bg, double width, double height)
    : VPopupPanel(bg, width, height) {}

void VConfirmPanel::setText(std::string_view value, double fontSize, uint32_t color, std::string_view font,
                            double width, double height, std::string_view align) {
    if (textLabel_) textLabel_->setText(value);
    else textLabel_ = make<VTextArea>(value, width, height, color, 5, font, fontSize, align);
    textLabel_->setWordWrap(true);
    const double textHeight = textLabel_->height();
    // The text ends 3 above the input line: with the input at y 100 and a text height of 40, y is
    // 57. Without an input it is centred: in a container of 200, y is 80. `setInput` doesn't move
    // a text that is already there.
    textLabel_->setPosition((bgContainer_->width() - textLabel_->width()) / 2,
                            inpuText_ ? inpuText_->y() - textHeight - 3 : (bgContainer_->height() - textHeight) / 2);
    bgContainer_->add(textLabel_);
}
// Works only after `setText`, and the next `setText` computes y anew.
void VConfirmPanel::setTipTextY(double y) { textLabel_->setY(y); }

void VConfirmPanel::setInput(double width, double height, double y, double fontSize, uint32_t color,
                             std::string_view font, const Ref<DisplayObject>& background) {
    // Centres by the requested width, not by the object's own, so background and input line get
    // the same x.
    auto place = [&](const Ref<DisplayObject>& object) {
        object->setPosition((bgContainer_->width() - width) / 2, y);
        bgContainer_->add(object);
    };
    // The background is added before the input line and so lies beneath it.
    if (background) {
        background->setWidth(width);
        background->setHeight(height);
        place(background);
    }
    inpuText_ = make<VInputText>(width, height, fontSize, color, font);
    // `VInputText` also uses this number as its limit in GB2312 bytes, so six Chinese characters
    // fill the line.
    inpuText_->setMaxChars(12);
    place(inpuText_);
    if (auto on = QMGameEngine::s()._stage) on->setFocus(inpuText_);
}

void VConfirmPanel::setButton(const Ref<DisplayObject>& normal, const Ref<DisplayObject>& hover,
                              const Ref<DisplayObject>& down, double x, double y, std::string_view title,
                              uint32_t color, double fontSize, std::string_view font, bool isLeft, bool isRotation) {
    auto button = make<VButton>(normal, hover, down);
    button->setPosition(x, y);
    button->setTitle(color, fontSize, title, font);
    // `isRotation` has no effect on the right button.
    if (isLeft && isRotation) button->reverseButton();
    (isLeft ? leftButton_ : rightButton_) = button;
    bgContainer_->add(button);
}

// The handler goes to the button set at this moment; a button set later for the same side needs it
// again.
void VConfirmPanel::setLeftClick(const EventHandler& handler) {
    leftButton_->addEventListener(VButton::CLICK, handler);
}
void VConfirmPanel::setRightClick(const EventHandler& handler) {
    rightButton_->addEventListener(VButton::CLICK, handler);
}

} // namespace qm
