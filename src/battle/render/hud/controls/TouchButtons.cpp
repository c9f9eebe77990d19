/*
 * Places the single buttons of the HUD and turns their touches into input codes.
 * TouchButton::resize asks the subclass for its place, and put sets the picture's scale and the
 * touch area together. Buttons of the top row act once, when the touch ends, while the special
 * action and reloading also need the begin, because they hold keys down.
 */
#include "battle/render/hud/controls/TouchButtons.h"

#include "battle/render/hud/BattleLink.h"
#include "battle/render/hud/PlayerListView3D2.h"
#include "battle/render/hud/SimpleTouch.h"
#include "battle/render/manager/OverlayTextureAtlasManager.h"
#include "battle/render/manager/QMBattleInfoManager.h"
#include "config/ToolConfig.h"
#include "constants/BattleConstants.h"
#include "constants/OverlayConstants.h"
#include "platform/layer2d/Image2D.h"
#include "platform/layer2d/Sprite2D.h"
#include "platform/loop/Clock.h"

namespace qm {

// Neighbours in the top row are 20 units apart. In a view 1920 wide, the button with _fromRight 2
// starts at x = 1430.
static constexpr double SIZE = 150, STEP = 170, MARGIN = 10;

TouchButton::TouchButton(const char* picture)
    : BitmapButton(OverlayTextureAtlasManager::texture(OverlayTextureAtlasManager::RADAR_AND_MAP, picture)) {
    _isHitTest = true;
}

void TouchButton::resize() { put(place(), SIZE); }

// Each axis gets its own scale, so the button becomes a square of the given size whatever the
// texture's shape. The margin widens only the bound, not the picture.
void TouchButton::put(Point place, double size, double margin) {
    _root->x = place.x;
    _root->y = place.y;
    _root->scaleX = size / _background->texture()->width();
    _root->scaleY = size / _background->texture()->height();
    _bound = Rect{place.x, place.y, size, size}.grown(margin);
}

// --- The row at the top ------------------------------------------------------------------------------------------

Point TopButton::place() const { return {OverlayConstants::s().VIEW_X - SIZE - _fromRight * STEP, 3}; }

void TopButton::onTouch(SimpleTouch& event) {
    event.isDown = true;
    if (event.phase == "ended") act(event);
}

void EscButton::act(const SimpleTouch&) { BattleLink::handleInput("27", true); }
// The flag goes out as the key's state: the first tap presses the key, and the second releases it.
void MapButton::act(const SimpleTouch&) {
    _isMapShow = !_isMapShow;
    BattleLink::handleInput("192", _isMapShow);
}
// Works as in MapButton, but the key comes from the player's configuration.
void StaticButton::act(const SimpleTouch& event) {
    _isStaticShown = !_isStaticShown;
    BattleLink::handleInput(BattleLink::code(event.userConfig->checkStatistics), _isStaticShown);
}
void BagButton::act(const SimpleTouch& event) {
    BattleLink::handleInput(BattleLink::code(event.userConfig->switchPackage), true);
}

// --- The special action ------------------------------------------------------------------------------------------

void rightMouseStrick::resize() { put(place(), SIZE, MARGIN); }
Point rightMouseStrick::place() const {
    return {OverlayConstants::s().VIEW_X - 735.0, OverlayConstants::s().VIEW_Y - 330.0};
}

void rightMouseStrick::update() {
    constexpr double faint = 0.2;
    _root->alpha = PlayerListView3D2::isOpen() ? faint : 1;
    TouchButton::update();
}

void rightMouseStrick::onTouch(SimpleTouch& event) {
    event.isDown = true;
    // A move has to be left out: its phase isn't "began", so it would go out as a release and end
    // the action under a resting finger.
    if (event.phase != "moved") BattleLink::sendKey("2", event.phase == "began");
}

// --- Reloading ---------------------------------------------------------------------------------------------------

Point ReloadBullets::place() const { return {300, OverlayConstants::s().VIEW_Y - 170.0}; }
void ReloadBullets::resize() { put(place(), SIZE, MARGIN); }

void ReloadBullets::onTouch(SimpleTouch& event) {
    constexpr int64_t tap = 500;
    event.isDown = true;
    // A move would otherwise count as the end of the touch, releasing the defuse key and perhaps
    // reloading.
    if (event.phase == "moved") return;
    const bool isBegin = event.phase == "began";
    if (BattleLink::info().battleType == QMBattleInfoManager::BATTLE_BOMB)
        BattleLink::sendKey(event.userConfig->defuseBomb, isBegin);
    // The time is taken at the begin and compared at the end: a touch of 300 ms reloads, one of
    // 500 ms or more doesn't. In a bomb battle a short tap does both, pressing and releasing the
    // defuse key and then reloading.
    if (isBegin) _leftLastTime = Clock::runtimeMs();
    else if (Clock::runtimeMs() - _leftLastTime < tap) BattleLink::sendKey(event.userConfig->reloadBullets, true);
}

void ReloadBullets::changeTo(int32_t characterType) {
    characterType == CharacterConstants::TYPE_HUMAN ? show() : hide();
}

} // namespace qm
