/*
 * Lays out a notice with a text, a close button unless `noClose` is set, and a check button on
 * request. The buttons only send events; acting on them, including removing the notice, is left to
 * the owner.
 */
#include "mvc/ui/avoidAddiction/AvoidAddictionView.h"

#include "loading/LoadManager.h"
#include "mvc/ui/UIManager.h"
#include "platform/display/tree/Picture.h"
#include "uikit/display/button/VButton.h"
#include "uikit/display/text/VTextArea.h"

namespace qm {

static Ref<Picture> picture(const std::string& name) {
    return make<Picture>(LoadManager::getBitmapByClass("ui", "ui.common." + name, "resUI"));
}

AvoidAddictionView::AvoidAddictionView(const std::string& text, bool noClose)
    : VPopupPanel(picture("Confirm"), UIManager::s().WIDTH, UIManager::s().HEIGHT) {
    constexpr double textY = 70;
    auto area = make<VTextArea>(text, 300, 100, 0xFF9B3A, 5, "Microsoft Yahei", 14);
    area->setWordWrap(true);
    area->setPosition((bg_->width() - area->width()) / 2, textY);
    bgContainer_->add(area);
    if (noClose) return;
    closeBtn_ = addButton("closeText", 0);
    closeBtn_->addEventListener("click", bind(this, &AvoidAddictionView::onClose));
}

void AvoidAddictionView::showCheckBtn() {
    constexpr double apart = 80;
    // A second call would push the close button aside again.
    if (checkBtn_) return;
    // The buttons move apart from the centre by 80 each. On a background 400 wide, a button 100
    // wide is centred at 150, so close moves to 230 and check goes to 70. Without a close button,
    // check stays centred.
    if (closeBtn_) closeBtn_->setX(closeBtn_->x() + apart);
    checkBtn_ = addButton("checkText", closeBtn_ ? -apart : 0);
    checkBtn_->addEventListener("click", bind(this, &AvoidAddictionView::onCheck));
}

Ref<VButton> AvoidAddictionView::addButton(const std::string& name, double aside) {
    constexpr double buttonY = 220;
    auto button = make<VButton>(picture(name + "Normal"), picture(name + "Hover"), picture(name + "Down"));
    button->name = name;
    button->setPosition((bg_->width() - button->width()) / 2 + aside, buttonY);
    bgContainer_->add(button);
    return button;
}

void AvoidAddictionView::onClose() {
    // Removing the listener first keeps the event to a single sending. It also has to precede the
    // event because the receiver may dispose of this view.
    closeBtn_->removeEventListener("click", bind(this, &AvoidAddictionView::onClose));
    dispatchEvent(std::string(CLOSE));
}
void AvoidAddictionView::onCheck() {
    checkBtn_->removeEventListener("click", bind(this, &AvoidAddictionView::onCheck));
    dispatchEvent(std::string(CHECK));
}

} // namespace qm
