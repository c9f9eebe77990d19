/*
 * Shows a picture with an optional caption, both inside _contents, so that one scale and shift
 * moves them together during a press. Touch phases switch _isDown and with it texture and size,
 * and showUp restores the released look. The setters for the caption end in placeText, which fits
 * the words into _textBounds again.
 */
#include "battle/render/hud/BitmapButton.h"

#include "battle/render/hud/BitmapText.h"
#include "battle/render/hud/SimpleTouch.h"
#include "battle/render/manager/OverlayBitmapTextManager.h"
#include "platform/layer2d/Image2D.h"
#include "platform/layer2d/Sprite2D.h"

namespace qm {

BitmapButton::BitmapButton(const Ref<Texture2D>& upState, const std::string& text, const Ref<Texture2D>& downState)
    : scaleWhenDown(downState ? 1 : 0.9),
      _contents(make<Sprite2D>()),
      _background(make<Image2D>(upState)),
      _upState(upState),
      _downState(downState ? downState : upState) {
    _contents->addChild(_background);
    _root->addChild(_contents);
    // Has to be set before setText, which already fits the caption into these bounds.
    _textBounds = _background->content();
    setText(text);
}

void BitmapButton::onTouch(SimpleTouch& event) {
    if (!_enabled) return;
    event.isDown = true;
    // _isDown pairs the phases: a second "began" during a press changes nothing, nor does an
    // "ended" without a "began".
    if (event.phase == "began" && !_isDown) {
        _isDown = true;
        _background->setTexture(_downState);
        _contents->scaleX = _contents->scaleY = scaleWhenDown;
        // Half of the lost size goes to each side, so the button shrinks towards its middle: 100
        // wide at scale 0.9, it moves by 5.
        _contents->x = (1 - scaleWhenDown) / 2 * _background->width();
        _contents->y = (1 - scaleWhenDown) / 2 * _background->height();
    } else if (event.phase == "ended" && _isDown) {
        showUp();
    }
}

void BitmapButton::showUp() {
    _isDown = false;
    _background->setTexture(_upState);
    _contents->scaleX = _contents->scaleY = 1;
    _contents->x = _contents->y = 0;
}

void BitmapButton::setEnabled(bool on) {
    if (on == _enabled) return;
    _enabled = on;
    _contents->alpha = on ? 1 : alphaWhenDisabled;
    // Also releases a button that is disabled during a press, as onTouch ignores the "ended" that
    // follows.
    showUp();
}

void BitmapButton::setUpState(const Ref<Texture2D>& texture) {
    _upState = texture;
    // During a press the new picture is just stored; showUp brings it in later.
    if (!_isDown) _background->setTexture(texture);
}
void BitmapButton::setDownState(const Ref<Texture2D>& texture) {
    // scaleWhenDown stays as it is, so a button built without a pressed picture still shrinks with
    // this one.
    _downState = texture;
    if (_isDown) _background->setTexture(texture);
}

// --- The caption -------------------------------------------------------------------------------------------------

void BitmapButton::setText(const std::string& text) {
    _text = text;
    placeText();
}
void BitmapButton::setTextBounds(const Rect& bounds) {
    _textBounds = bounds;
    placeText();
}
void BitmapButton::setFormat(const TextFormat& format) {
    _format = format;
    placeText();
}
void BitmapButton::setTextVAlign(VAlign align) {
    _textVAlign = align;
    placeText();
}

void BitmapButton::placeText() {
    if (_text.empty()) {
        if (_textField) _textField->removeFromParent();
        _textField = nullptr;
        return;
    }
    if (!_textField) {
        _textField = make<BitmapText>();
        _textField->touchable = false;
        _contents->addChild(_textField);
        // Done once for each new text field; later changes reuse the field.
        OverlayBitmapTextManager::instance().addText(_textField);
    }
    _textField->setFormat(_format);
    _textField->setText(_text);
    const Rect size = _textField->content();
    // Without an extent there is nothing to place, and the scale below would divide by zero.
    if (size.empty()) return;
    // The caption is shrunk but not enlarged: 200 by 20 in an area of 100 by 30 gets min(1, 0.5,
    // 1.5) = 0.5. That leaves 0 spare across and 20 down, so a centred caption starts 10 below the
    // area's top.
    const double scale = std::min({1.0, _textBounds.width / size.width, _textBounds.height / size.height});
    _textField->scaleX = _textField->scaleY = scale;
    const double right = _textBounds.width - size.width * scale, bottom = _textBounds.height - size.height * scale;
    const double leanX = _format.align == TextAlign::left ? 0 : _format.align == TextAlign::right ? 1 : 0.5;
    const double leanY = _textVAlign == VAlign::top ? 0 : _textVAlign == VAlign::bottom ? 1 : 0.5;
    _textField->x = _textBounds.x + right * leanX;
    _textField->y = _textBounds.y + bottom * leanY;
}

} // namespace qm
