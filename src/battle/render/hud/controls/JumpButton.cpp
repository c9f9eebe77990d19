/*
 * Turns touches on one tall strip into key presses. onTouch tells swipes from taps: a swipe goes
 * through hold and letGo, a tap through onTap. They share _lastCode, the key now held down, which
 * may outlive the touch after a tap. render takes the pose from the battle thread's isSquat, not
 * from the touch.
 */
#include "battle/render/hud/controls/JumpButton.h"

#include "battle/render/hud/BattleLink.h"
#include "battle/render/hud/Placing.h"
#include "battle/render/hud/SimpleTouch.h"
#include "battle/render/manager/OverlayTextureAtlasManager.h"
#include "battle/render/QMRenderThread.h"
#include "config/ToolConfig.h"
#include "constants/OverlayConstants.h"
#include "platform/layer2d/Image2D.h"
#include "platform/layer2d/QuadBatch.h"
#include "platform/layer2d/Sprite2D.h"

#include <numbers>

namespace qm {

// The pictures' places count from the strip's upper left corner, and the round button's y of 205
// is half of HEIGHT.
static constexpr double WIDTH = 170, HEIGHT = 410;

static Ref<Image2D> picture(const char* name, double y, double width, double height) {
    const Ref<Image2D> image = OverlayTextureAtlasManager::picture(OverlayTextureAtlasManager::RADAR_AND_MAP, name);
    Placing::centre(image);
    image->x = WIDTH / 2;
    image->y = y;
    image->setWidth(width);
    image->setHeight(height);
    return image;
}

JumpButton::JumpButton() { _isHitTest = true; }

void JumpButton::initResource() {
    _arrowUp = picture("arrow", 55, 68, 110);
    _backgroundButton = picture("buttonBack", 205, 150, 150);
    _normalPose = picture("normal", 205, 74, 110);
    _squatPose = picture("squat", 205, 92, 110);
    _arrowDown = picture("arrow", 355, 68, 110);
    _arrowDown->rotation = std::numbers::pi;
}

void JumpButton::start() { resize(); }

void JumpButton::resize() {
    const OverlayConstants::Statics& view = OverlayConstants::s();
    _root->x = view.VIEW_X - WIDTH;
    _root->y = (view.VIEW_Y - HEIGHT) / 2;
    // getBound hands out this copy of the place, so it has to change together with the root.
    _retangle = {_root->x, _root->y, WIDTH, HEIGHT};
}

// --- Touches -----------------------------------------------------------------------------------------------------

void JumpButton::onTouch(SimpleTouch& event) {
    constexpr double least = 25;
    event.isDown = true;
    if (event.phase == "began") {
        _isChanged = false;
        _swiped = 0;
    } else if (event.phase == "moved") {
        // Opposite signs give a negative product. After 20 down, a move of 5 up starts again at
        // -5, so the threshold counts from the turning point.
        if (_swiped * event.moveGlobalY < 0) _swiped = 0; // the finger turns back
        _swiped += event.moveGlobalY;
        // A key that is already held stays down here: after a squat swipe, the finger must go more
        // than 25 up before jump replaces it.
        if (std::abs(_swiped) <= least) return;
        _isChanged = true;
        hold(_swiped > 0 ? event.userConfig->squat : event.userConfig->jump);
    } else if (_isChanged) {
        letGo();
    } else {
        onTap(event);
    }
}

void JumpButton::hold(const Ref<KeyCode>& key) {
    const std::string code = BattleLink::code(key);
    // Moves keep coming while the finger swipes on. Without this check each of them would release
    // the key and press it again.
    if (code == _lastCode) return;
    letGo();
    BattleLink::sendKey(code, true);
    _lastCode = code;
}

// Empties _lastCode while handing it over, so a later call can't release the same key twice.
void JumpButton::letGo() { BattleLink::sendKey(std::exchange(_lastCode, {}), false); }

void JumpButton::onTap(const SimpleTouch& event) {
    const double x = event.globalX - _root->x, y = event.globalY - _root->y;
    // 120 to 290 is 85 to either side of the round button's middle at 205, so a tap on an arrow
    // does nothing.
    if (x <= 0 || y <= 120 || y >= 290) return;
    const std::string squat = BattleLink::code(event.userConfig->squat);
    // The battle's own state decides, so the toggle stays right even if the pose has changed by
    // other means.
    const bool isUp = !BattleLink::thread().isSquat;
    BattleLink::sendKey(squat, isUp);
    // Remembering the key lets a later swipe up release the squat before it presses jump, and a
    // swipe down end it when the finger lifts.
    _lastCode = isUp ? squat : "";
}

// --- Drawing -----------------------------------------------------------------------------------------------------

void JumpButton::update() {
    _needRender = true;
    OverlayUIItem::update();
}

void JumpButton::render() {
    _quadBatch->reset();
    addImage(_arrowUp);
    addImage(_backgroundButton);
    addImage(BattleLink::thread().isSquat ? _squatPose : _normalPose);
    addImage(_arrowDown);
}

} // namespace qm
