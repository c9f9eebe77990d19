#include "battle/render/hud/BitmapButton.h"

#include "battle/render/hud/SimpleTouch.h"
#include "platform/layer2d/Image2D.h"
#include "platform/layer2d/Sprite2D.h"

namespace qm {

BitmapButton::BitmapButton(const Ref<Texture2D>& upState, const Ref<Texture2D>& downState)
    : scaleWhenDown(downState ? 1 : 0.9),
      _contents(make<Sprite2D>()),
      _background(make<Image2D>(upState)),
      _upState(upState),
      _downState(downState ? downState : upState) {
    _contents->addChild(_background);
    _root->addChild(_contents);
}

void BitmapButton::onTouch(SimpleTouch& event) {
    if (!_enabled) return;
    event.isDown = true;
    if (event.phase == "began" && !_isDown) {
        _isDown = true;
        _background->setTexture(_downState);
        _contents->scaleX = _contents->scaleY = scaleWhenDown;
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
    showUp();
}

void BitmapButton::setUpState(const Ref<Texture2D>& texture) {
    _upState = texture;
    if (!_isDown) _background->setTexture(texture);
}
void BitmapButton::setDownState(const Ref<Texture2D>& texture) {
    _downState = texture;
    if (_isDown) _background->setTexture(texture);
}

} // namespace qm
