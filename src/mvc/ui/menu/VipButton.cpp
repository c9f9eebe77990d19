/*
 * Shows a level as digits on a button and passes a click anywhere on it to clickHandler. The
 * listeners are added once the parts of the skin are built and removed in destroy().
 */
#include "mvc/ui/menu/VipButton.h"

#include "platform/core/Text.h"
#include "uikit/component/BitmapTextField.h"
#include "uikit/component/Button.h"

namespace qm {

RECORD_TABLE(VipButton)

void VipButton::built() {
    BaseObject::built();
    txtVip->setContainText("0123456789");
    txtVip->setVisible(false);
    handCursor = true;
    addEventListener("rollOut", bind(this, &VipButton::onOut));
    addEventListener("click", bind(this, &VipButton::onClick));
}

void VipButton::setVipLevel(int32_t level) {
    _vipLevel = level;
    txtVip->setText(toText(level));
    // The stored level stays as given, so onOut() can apply it again at any time; 0 and below hide
    // the number.
    txtVip->setVisible(level > 0);
}

void VipButton::destroy() {
    removeEventListener("rollOut", bind(this, &VipButton::onOut));
    removeEventListener("click", bind(this, &VipButton::onClick));
    BaseObject::destroy();
}

} // namespace qm
