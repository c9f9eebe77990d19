/*
 * Builds the lobby's question panel from pictures of the "ui" bundle: the constructor lays out one
 * or two buttons, and `setText` adds the message with the glow that the subclass chose.
 */
#include "mvc/ui/alert/Confirm.h"

#include "loading/LoadManager.h"
#include "mvc/ui/UIManager.h"
#include "platform/display/tree/Picture.h"
#include "uikit/display/button/VButton.h"
#include "uikit/display/text/VTextArea.h"

namespace qm {

static Ref<Picture> picture(const std::string& name) {
    return make<Picture>(LoadManager::getBitmapByClass("ui", "ui.common." + name, "resUI"));
}

PicturedConfirm::PicturedConfirm(Glow glow, bool withCancel)
    : VConfirmPanel(picture("Confirm"), UIManager::s().WIDTH, UIManager::s().HEIGHT), glow_(glow) {
    constexpr double buttonY = 220, apart = 65;
    // Centres the button by its normal picture, then shifts it. On a background 400 wide, a button
    // 100 wide gets x = 150 when alone, or 85 and 215 as one of a pair.
    auto button = [&](const std::string& name, bool isLeft, double aside) {
        Ref<Picture> normal = picture(name + "normal");
        setButton(normal, picture(name + "hover"), picture(name + "down"),
                  (bgContainer_->width() - normal->width()) / 2 + aside, buttonY, "", 0, 0, "", isLeft);
    };
    button("sure", true, withCancel ? -apart : 0);
    if (withCancel) button("cannel", false, apart);
}

void PicturedConfirm::setText(std::string_view message) {
    VConfirmPanel::setText(message, 14, 0xFF9B3A, "Microsoft Yahei", 230, 60);
    textLabel_->setFilters({Filter::glow(0xB68830, 0.7, glow_.blur, glow_.blur, glow_.strength)});
    setTipTextY(80);
}

} // namespace qm
