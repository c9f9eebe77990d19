/*
 * Builds panels from two layers: an invisible ground of the lobby's size and, above it, a
 * container with the frame, which also receives the children. `TPanel` lets the pointer through
 * and centres the container; `SecondaryPanel` blocks the pointer and adds a close button above the
 * container.
 */
#include "mvc/ui/common/components/Panels.h"

#include "constants/AssetsConstants.h"
#include "loading/LoadManager.h"
#include "mvc/ui/common/uiPicture.h"
#include "mvc/ui/UIManager.h"
#include "platform/display/tree/Shape.h"
#include "uikit/display/button/VButton.h"

namespace qm {

static const std::string BUNDLE(AssetsConstants::RES_UI_KEY);

FramedPanel::FramedPanel(const char* frame, double width, double height, bool takesPointer)
    : container_(make<Sprite>()) {
    auto ground = make<Sprite>();
    // Opacity 0 keeps the ground invisible, while the rectangle still gives it an area for the
    // pointer.
    ground->graphics().fill(0, 0);
    ground->graphics().rect({0, 0, UIManager::s().WIDTH, UIManager::s().HEIGHT});
    ground->pointer = takesPointer;
    add(ground);
    if (auto picture = LoadManager::getObject("ui", frame, BUNDLE)) {
        picture->setWidth(width);
        picture->setHeight(height);
        container_->add(picture);
    }
    add(container_);
}

TPanel::TPanel(double width, double height) : FramedPanel("ui.common.TPanel", width, height, false) {
    container_->pointer = false;
    // The base constructor has already added the frame, so its size is known: 800 wide in a lobby
    // 1000 wide gives x = 100.
    container_->setPosition((UIManager::s().WIDTH - container_->width()) / 2,
                            (UIManager::s().HEIGHT - container_->height()) / 2);
}

SecondaryPanel::SecondaryPanel(double width, double height) : FramedPanel("ui.common.panelBg", width, height, true) {
    const Ref<DisplayObject> cross = uiPicture("ui.common.CloseNormal");
    const double x = container_->width() - cross->width() - 16, y = 18;
    const Ref<Shape> corner = make<Shape>(); // reacts to presses; larger than the picture, so that a thumb hits it
    corner->graphics().fill(0);
    // Reaches from 24 left of the cross to the frame's right edge, and 18 above and below. With a
    // frame 811 wide and a cross 30 wide, x is 765 and the area is 70 wide, ending at 811.
    corner->graphics().rect({-24, -y, container_->width() - x + 24, cross->height() + 2 * y});
    close_ = make<VButton>(cross, uiPicture("ui.common.CloseHover"), uiPicture("ui.common.CloseDown"), corner);
    close_->name = "btnClose";
    close_->setPosition(x, y);
    close_->addEventListener(VButton::CLICK, bind(this, &SecondaryPanel::onClose));
    add(close_); // stays on top: children that are added later go into the frame, which lies below the button
}

void SecondaryPanel::onClose() {
    // Removed before the event goes out, so that a further click sends nothing, even while the
    // owner is still handling this one.
    close_->removeEventListener(VButton::CLICK, bind(this, &SecondaryPanel::onClose));
    dispatchEvent(make<Event>(CLOSE, true));
}

} // namespace qm
