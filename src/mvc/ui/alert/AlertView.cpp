/*
 * Shows a message with one or two buttons, in the loaded skin or, if that isn't there, in a plain
 * one drawn by code. The constructor picks the skin and keeps the texts and callbacks; `built`
 * then decides whether this is a question or a mere notice and lays it out. A click first
 * announces "close" and then runs the matching callback.
 */
#include "mvc/ui/alert/AlertView.h"

#include "config/LanManager.h"
#include "platform/display/skin/Symbols.h"
#include "platform/display/tree/Graphics.h"
#include "platform/display/tree/TextField.h"
#include "uikit/component/TextButton.h"

namespace qm {

RECORD_TABLE(AlertView)

namespace {

constexpr const char* SKIN = "ui.mobile.alertView";

Ref<TextField> line(const std::string& name, const Rect& area, double size, uint32_t colour) {
    auto field = make<TextField>("", TextFormat{.size = size, .colour = colour, .align = TextAlign::centre});
    field->name = name;
    field->setWidth(area.width);
    field->setHeight(area.height);
    field->setPosition(area.x, area.y);
    return field;
}

Ref<Clip> plainButton(const std::string& name, double x) {
    constexpr double width = 240, height = 88, y = 272;
    auto button = make<Clip>();
    button->name = name;
    button->graphics().fill(0xF2A93B);
    button->graphics().rect({0, 0, width, height});
    button->setPosition(x, y);
    auto label = line("txtLabel", {0, 22, width, height - 22}, 30, 0x15191E);
    // Lets pointer events reach the button instead of its label.
    label->pointer = false;
    button->add(label);
    return button;
}

/// A plain stand-in for the skin, of the same size.
Ref<Clip> plainSkin() {
    auto skin = make<Clip>();
    skin->graphics().fill(0x151B22);
    skin->graphics().rect({0, 0, 720, 400});
    skin->add(line("txtInfo", {40, 40, 640, 200}, 30, 0xE9EEF3));
    // The names are those of the view's fields. With a width of 240, the buttons span 88 to 328
    // and 392 to 632, which leaves 88 on both sides of the 720 wide panel.
    skin->add(plainButton("btnOk", 88));
    skin->add(plainButton("btnCancel", 392));
    return skin;
}

} // namespace

bool AlertView::hasSkin() { return Symbols::instance().has(SKIN); }

AlertView::AlertView(const std::string& info, Function<void()> okCallback, std::string okLabel,
                     Function<void()> cancelCallback, std::string cancelLabel)
    : BaseObject(hasSkin() ? Skin(SKIN) : Skin(plainSkin()), true, true),
      _info(info),
      _okLabel(std::move(okLabel)),
      _cancelLabel(std::move(cancelLabel)),
      _okCallback(std::move(okCallback)),
      _cancelCallback(std::move(cancelCallback)) {}

// An empty callback gives an empty function, not a wrapper that does nothing. `built` relies on
// this: a wrapper would count as an OK callback and bring up the OK button.
Function<void()> AlertView::answer(const Value& callback) {
    const FunctionObject call(callback);
    return call ? Function<void()>([call] { call.execuse(); }) : Function<void()>();
}

void AlertView::built() {
    // With neither an OK callback nor an OK label, this is a notice: the OK button is hidden and
    // the other one, labelled "close" by default, moves to the middle. On a 720 wide skin with a
    // 240 wide button, its x is 240.
    const bool asks = _okCallback || !_okLabel.empty();
    txtInfo->setMarkup(_info);
    // Needs the markup to be set already, since the position depends on the height of the text.
    placeMessage(*this, *txtInfo);
    btnOk->setLabel(_okLabel.empty() ? lang("confirm") : _okLabel);
    btnOk->clickHandler = bind(this, &AlertView::onOk);
    btnCancel->setLabel(_cancelLabel.empty() ? text(asks ? "cancel0" : "close") : _cancelLabel);
    btnCancel->clickHandler = bind(this, &AlertView::onCancel);
    if (asks) return;
    btnOk->setVisible(false);
    btnCancel->setX((width() - btnCancel->width()) / 2);
}

void AlertView::onOk() {
    // Listeners to "close" run before the callback, so a callback that opens another popup does so
    // after this one has been dismissed.
    dispatchEvent("close");
    _okCallback();
}
void AlertView::onCancel() {
    dispatchEvent("close");
    _cancelCallback();
}

void placeMessage(const BaseObject& popup, TextField& message) {
    message.setMultiline(true);
    message.setWordWrap(true);
    message.setAutoSize(AutoSize::centre);
    // The height is read after wrapping and automatic sizing are on. The message sits 40 above the
    // middle to leave room for the buttons: in a popup 400 high, a text 100 high starts at (400 -
    // 100) * 0.5 - 40 = 110.
    message.setY((popup.height() - message.height()) * 0.5 - 40);
}

} // namespace qm
