/*
 * Shows three weapon slots and turns touches on them into commands. The strip never changes the
 * slots itself: render reads them from the battle thread each time, so a swipe shows only once the
 * battle has followed it. _swiped links the touch methods: it is emptied when a touch begins,
 * filled by onSwipe, and onTap runs only if it is still empty at the end.
 */
#include "battle/render/hud/controls/changeWeapon.h"

#include "battle/protocol/LogicCmdBundle.h"
#include "battle/render/hud/BattleLink.h"
#include "battle/render/hud/Placing.h"
#include "battle/render/hud/SimpleTouch.h"
#include "battle/render/manager/OverlayTextureAtlasManager.h"
#include "battle/render/QMRenderThread.h"
#include "config/ToolConfig.h"
#include "constants/BattleConstants.h"
#include "constants/OverlayConstants.h"
#include "platform/layer2d/Image2D.h"
#include "platform/layer2d/QuadBatch.h"
#include "platform/layer2d/Sprite2D.h"

#include <numbers>

namespace qm {

// MIDDLE is half of HEIGHT, so pictures are lined up along the strip's centre line.
static constexpr double MIDDLE = 85, HEIGHT = 170;

static Ref<Image2D> centred(const char* name) {
    const Ref<Image2D> image = OverlayTextureAtlasManager::picture(OverlayTextureAtlasManager::RADAR_AND_MAP, name);
    Placing::centre(image);
    image->y = MIDDLE;
    return image;
}

changeWeapon::changeWeapon() { _isHitTest = true; }

void changeWeapon::initResource() {
    // The order is the slot order, since stamp takes the picture at slot - 1. "flashBomb" stands
    // twice because slots 6 and 7 share its look, so neither entry may be dropped.
    for (const char* name : {"masterWeapon", "secondMasterWeapon", "knife", "bomb", "C4", "flashBomb", "flashBomb"})
        _weapons.push_back(centred(name));
    _leftArrow = centred("arrow");
    _rightArrow = centred("arrow");
    _buttonBack = centred("buttonBack");
}

// --- Places ------------------------------------------------------------------------------------------------------

void changeWeapon::start() {
    constexpr double quarterTurn = std::numbers::pi / 2;
    for (const Ref<Image2D>& arrow : {_leftArrow, _rightArrow}) {
        arrow->setWidth(68);
        arrow->setHeight(110);
    }
    _leftArrow->rotation = quarterTurn; // points right: a swipe to the right takes the previous weapon
    _rightArrow->rotation = -quarterTurn;
    _leftArrow->x = 185;
    _rightArrow->x = 485;
    _buttonBack->x = 335;
    _buttonBack->setWidth(150);
    _buttonBack->setHeight(150);
    resize();
}

void changeWeapon::resize() {
    const OverlayConstants::Statics& view = OverlayConstants::s();
    // The strip is 670 wide, so its right edge stays 220 units away from the view's, and its lower
    // edge lies on the view's.
    _root->x = view.VIEW_X - 890.0;
    _root->y = view.VIEW_Y - HEIGHT;
    _retangle = {_root->x, _root->y, 670, HEIGHT};
}

void changeWeapon::changeTo(int32_t characterType) {
    characterType == CharacterConstants::TYPE_HUMAN ? show() : hide();
}

// --- Touches -----------------------------------------------------------------------------------------------------

void changeWeapon::onTouch(SimpleTouch& event) {
    event.isDown = true;
    // Any "moved" event fills _swiped, however short the way, so only a touch without one ends as
    // a tap.
    if (event.phase == "began") _swiped.reset();
    else if (event.phase == "moved") onSwipe(event);
    else if (!_swiped) onTap(event);
}

/// Changes the weapon when the finger has moved far enough, but only once per touch.
void changeWeapon::onSwipe(const SimpleTouch& event) {
    constexpr double least = 25;
    const double before = _swiped.value_or(0), way = before + event.moveGlobalX;
    // Moves of 10, 10 and 10 add up to 30, and the third sends the command. _swiped then stays at
    // 30, so every later move of this touch stops here. Below the threshold, moving back is
    // subtracted: 20 right and 20 left give 0.
    if (std::abs(before) > least) return;
    _swiped = way;
    if (way > least) BattleLink::sendKey(toText(UserCmd::PREVIOUS_WEAPON), true);
    else if (way < -least) BattleLink::sendKey(toText(UserCmd::NEXT_WEAPON), true);
}

void changeWeapon::onTap(const SimpleTouch& event) {
    const double x = event.globalX - _root->x, y = event.globalY - _root->y;
    // The range surrounds the middle button at x = 335. Since y counts from the strip's upper
    // edge, a tap may end up to 85 units above it.
    if (x > 250 && x < 430 && y > -85) BattleLink::sendKey(event.userConfig->discardWeapon, true);
}

// --- Drawing -----------------------------------------------------------------------------------------------------

void changeWeapon::update() {
    // A hidden strip asks for no redraw and skips the base class's update, too.
    if (!isShow()) return;
    _needRender = true;
    OverlayUIItem::update();
}

void changeWeapon::render() {
    const QMRenderThread& battle = BattleLink::thread();
    _quadBatch->reset();
    stamp(battle.preWeapon, 70, 75);
    addImage(_leftArrow);
    addImage(_buttonBack);
    // The held weapon is drawn larger than its neighbours, 100 against 75.
    stamp(battle.curWeapon, 335, 100);
    addImage(_rightArrow);
    stamp(battle.nextWeapon, 600, 75);
}

void changeWeapon::stamp(int32_t slot, double x, double size) {
    // Slots count from 1. A slot of 0, or one beyond the list, leaves its spot empty.
    if (slot < 1 || slot > static_cast<int32_t>(_weapons.size())) return;
    const Ref<Image2D>& weapon = _weapons[static_cast<size_t>(slot - 1)];
    // One picture object serves all three spots, so place and size must be set anew at each call.
    weapon->x = x;
    weapon->setWidth(size);
    weapon->setHeight(size);
    addImage(weapon);
}

} // namespace qm
