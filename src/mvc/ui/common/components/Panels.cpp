#include "mvc/ui/common/components/Panels.h"

#include "constants/AssetsConstants.h"
#include "loading/LoadManager.h"
#include "mvc/ui/common/uiPicture.h"
#include "mvc/ui/UIManager.h"
#include "platform/display/tree/Graphics.h"
#include "uikit/display/button/VButton.h"

namespace qm {

static const std::string BUNDLE(AssetsConstants::RES_UI_KEY);

FramedPanel::FramedPanel(const char* frame, double width, double height, bool takesPointer)
    : container_(make<Sprite>()) {
    auto ground = make<Sprite>();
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
    container_->setPosition((UIManager::s().WIDTH - container_->width()) / 2,
                            (UIManager::s().HEIGHT - container_->height()) / 2);
}

SecondaryPanel::SecondaryPanel(double width, double height) : FramedPanel("ui.common.panelBg", width, height, true) {
    close_ = make<VButton>(uiPicture("ui.common.CloseNormal"), uiPicture("ui.common.CloseHover"),
                           uiPicture("ui.common.CloseDown"));
    close_->name = "btnClose";
    close_->setPosition(container_->width() - close_->width() - 16, 18);
    close_->addEventListener(VButton::CLICK, bind(this, &SecondaryPanel::onClose));
    container_->add(close_);
}

void SecondaryPanel::onClose() {
    close_->removeEventListener(VButton::CLICK, bind(this, &SecondaryPanel::onClose));
    dispatchEvent(make<Event>(CLOSE, true));
}

} // namespace qm
