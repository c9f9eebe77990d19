/*
 * Turns the local player's key and mouse actions into planting and defusing, and keeps the bomb's
 * countdown, beeps and status reports going. An action only starts a countdown or sends a request;
 * `_state` and `_holder` follow when the server's answer reaches `handleChange`. Planting counts
 * down first and then gives the bomb away, whereas defusing asks the server first and counts down
 * once it agrees. Both share `_plantTimer`, so only one of them can run at a time. `init` must
 * come first, because it loads the weapon data that later steps read.
 */
#include "battle/logic/model/weapon/QMBattleBomb.h"

#include "battle/logic/controller/QMBattleCameraController.h"
#include "battle/logic/controller/QMBattleModeController.h"
#include "battle/logic/controller/QMBattlePlayerController.h"
#include "battle/logic/controller/QMBattleWeaponController.h"
#include "battle/logic/mode/QMBattleBombMode.h"
#include "battle/logic/model/ability/weaponAbility/QMBattleWeaponAbility.h"
#include "battle/logic/model/camera/QMBattleCamera.h"
#include "battle/logic/model/character/QMBattleLocalCharacter.h"
#include "battle/logic/model/player/QMBattleLocalPlayer.h"
#include "battle/logic/model/weapon/local/QMBattleLocalBombWeapon.h"
#include "battle/logic/QMBattle.h"
#include "battle/logic/sound/QMC4Sound.h"
#include "battle/logic/util/GeometryUtil.h"
#include "battle/protocol/frame/NetData.h"
#include "battle/protocol/frame/QMNetDataCollector.h"
#include "battle/protocol/frame/QMStatusDataCollector.h"
#include "battle/protocol/frame/QMUIDataCollector.h"
#include "battle/protocol/frame/StatusData.h"
#include "battle/protocol/frame/UIModeRecords.h"
#include "battle/protocol/frame/UIRecords.h"
#include "config/PropConfig.h"
#include "hub/QMGameEngine.h"
#include "mvc/vo/commodity/WeaponVO.h"
#include "platform/loop/Timer.h"
#include "platform/scene/Camera.h"
#include "zgamenet/logicServerData/BattleObjects.h"

#include <numbers>

namespace qm {

namespace {
QMBattleLocalPlayer& localPlayer() { return *QMBattle::getInstance()->playerController->localPlayer; }
QMBattleLocalCharacter& localCharacter() { return *localPlayer().localCharacter(); }
int32_t localBid() { return toInt32(localPlayer().bid()); }
} // namespace

QMBattleBomb::QMBattleBomb() : _c4Sound(make<QMC4Sound>()) {}
QMBattleBomb::~QMBattleBomb() = default;

void QMBattleBomb::init() {
    _c4Sound->init("c4/");
    _vo = PropConfig::instance().getWeapon(weaponTypeId);
}

// Stops the countdown as well, because its listener would otherwise still call a method of this
// bomb after its sounds are gone.
void QMBattleBomb::dispose() {
    _state = STATE_INVALID;
    stopCountdown();
    _c4Sound->dispose();
}

void QMBattleBomb::handleRoundOver() {
    // Releases the mouse on the player's behalf, which also stops the click sound and the planting
    // ability and resets the progress bar.
    if (_planting) onMouseUp();
    stopCountdown();
    // From this state `findChange` accepts a change to each of the other states, so the next round
    // can begin with any of them.
    _state = STATE_INVALID;
    QMBattle::getInstance()->weaponController->clearDiscardedWeapons();
}

// --- Conditions --------------------------------------------------------------------------------------------------

bool QMBattleBomb::isBombTeam() const { return localPlayer().team() == 2; }
bool QMBattleBomb::isHeldBySelf() const { return _state == STATE_HELD && _holder == localBid(); }
bool QMBattleBomb::isRemovingBomb() const { return _state == STATE_REMOVING && _holder == localBid(); }
bool QMBattleBomb::isSettingBomb() const { return isHeldBySelf() && _planting; }

// The bomb must be in hand, not just carried. `requestPlant` asks this again at the end of the
// countdown, as the answer may have changed by then.
bool QMBattleBomb::canPlant() const {
    const Ref<QMBattleWeapon>& weapon = localCharacter().currentWeapon;
    return isHeldBySelf() && weapon && weapon->vo()->id == weaponTypeId && isInPlantArea;
}

bool QMBattleBomb::canRemove() const {
    return !isBombTeam() && pointToTheBomb() && isInRemoveArea && localCharacter().hp > 0;
}

bool QMBattleBomb::pointToTheBomb() const {
    // `STATE_REMOVING` counts too, because `finishRemoveTimer` repeats this test while the
    // defusing is under way.
    if (_state != STATE_PLANTED && _state != STATE_REMOVING) return false;
    const QMBattleCamera& eyes = *QMBattle::getInstance()->cameraController->currentCamera;
    Vector3 view;
    eyes.getDirection(view);
    // The bomb must lie less than 45 degrees from the middle of the view. Looking along x, an
    // offset of (2, 1, 0) is about 27 degrees away and passes, while (1, 2, 0) is about 63 degrees
    // away and fails.
    return GeometryUtil::angleBetween(view, _place - eyes.camera()->position()) < std::numbers::pi / 4;
}

// --- Planting ----------------------------------------------------------------------------------------------------

void QMBattleBomb::onMouseDown() {
    if (!canPlant()) return;
    _planting = true;
    startCountdown(localCharacter().plantTime(), PLANTING, &QMBattleBomb::requestPlant);
    _c4Sound->playClick(_soundPlace, localCharacter().model);
    if (const auto plant = plantAbility()) plant->start();
}

void QMBattleBomb::onMouseUp() {
    // `_planting` alone is enough to go on: a player who has left the area or changed weapons
    // during the countdown must still have it stopped.
    if (!canPlant() && !_planting) return;
    _planting = false;
    stopCountdown();
    QMUIDataCollector::show<C4PlantResetData>();
    _c4Sound->stopClick();
    if (const auto plant = plantAbility()) plant->stop();
}

Ref<QMBattleWeaponAbility> QMBattleBomb::plantAbility() {
    const Ref<QMBattleWeapon>& weapon = localCharacter().currentWeapon;
    return weapon ? weapon->getAbilityByName(QMBattleWeaponAbility::PLANT) : Ref<QMBattleWeaponAbility>();
}

// Runs when the planting countdown completes. `_state` isn't changed here; `plantBomb` handles the
// rest when the server reports the bomb as planted.
void QMBattleBomb::requestPlant() {
    if (canPlant()) {
        QMBattle::getInstance()->weaponController->discardWp(false, -1, false, true);
    } else {
        _c4Sound->stopClick();
        if (const auto plant = plantAbility()) plant->stop();
        tip("btl_bomb_setfail", "btl_bomb_setfail");
    }
    _planting = false;
    stopCountdown();
}

// --- Defusing ----------------------------------------------------------------------------------------------------

void QMBattleBomb::onRemoveKeyDown() {
    if (canRemove()) requestStartRemove();
}
void QMBattleBomb::onRemoveKeyUp() { requestQuitRemove(); }

void QMBattleBomb::requestStartRemove() {
    // While somebody is defusing, `canRemove` can still be true, but the state is no longer
    // `STATE_PLANTED`, so a second player's key press sends nothing.
    if (_state == STATE_PLANTED) request(STATE_REMOVING, _place, localBid());
}

// Gives the bomb back as planted, with no holder. Only the player whom the server has named as the
// defuser sends this, so releasing the key at other times has no effect.
void QMBattleBomb::requestQuitRemove() {
    if (isRemovingBomb()) request(STATE_PLANTED, _place, 0);
}

// Checks the conditions once more at the end of the countdown: a player who has died, turned away
// or left the area gives up the defusing instead of completing it.
void QMBattleBomb::finishRemoveTimer() {
    if (!canRemove()) requestQuitRemove();
    else if (isRemovingBomb()) request(STATE_REMOVED, {}, 0);
    stopCountdown();
}

// Only sends the wish; the fields of this class stay as they are. The time in the message counts
// from the start of the battle.
void QMBattleBomb::request(int32_t state, const Vector3& place, int32_t holder) const {
    C4Request message;
    message.state = state;
    message.x = place.x;
    message.y = place.y;
    message.z = place.z;
    message.hlbID = holder;
    message.t = toInt32(QMGameEngine::getServerTime() - QMBattle::getInstance()->beginTime);
    QMNetDataCollector::instance().addNetData(make<C4RequestData>(message.encode()));
}

void QMBattleBomb::startCountdown(int32_t ms, Work kind, void (QMBattleBomb::*done)()) {
    // Ends a countdown that is still running, so that its `done` can't be called after the new one
    // has begun.
    stopCountdown();
    _plantTimer = make<Timer>(ms, 1);
    _plantTimer->addEventListener(Timer::TIMER_COMPLETE, bind(this, done));
    _plantTimer->start();
    // The timer takes milliseconds, but the progress bar gets seconds: 5000 becomes 5.0.
    QMUIDataCollector::show<C4PlantStartData>(kind, ms / 1000.0);
}

// May be called with no countdown running. It leaves the progress bar alone, so callers that end
// the work early send `C4PlantResetData` themselves.
void QMBattleBomb::stopCountdown() {
    if (_plantTimer) _plantTimer->stop();
    _plantTimer = nullptr;
}

// --- Update ------------------------------------------------------------------------------------------------------

void QMBattleBomb::update(double deltaTime) {
    // The count restarts at 1, not 0, so the status goes out on every ninth call.
    if (++_syncCount == 10) {
        _syncCount = 1;
        sendStatus();
    }
    _latency += deltaTime;
    if (_latency < CHECK_PERIOD) return;
    _latency = 0;
    if (_state == STATE_PLANTED || _state == STATE_REMOVING) beep();
    else _startTime = 0;
}

void QMBattleBomb::beep() {
    // One `CHECK_PERIOD` is 20 ticks of 50 ms, hence 1000 ms.
    _startTime += 1000;
    // If the first period beeps, the sounds come at 1000, 3000, 5000 and so on: up to 19000 with
    // 1, from 21000 to 33000 with 3, and from 35000 with 5.
    if (_flicker) _c4Sound->playBeep(_startTime < 20000 ? 1 : _startTime < 35000 ? 3 : 5, _place);
    _flicker = !_flicker;
}

void QMBattleBomb::sendStatus() {
    const auto mode = QMBattle::getInstance()->modeController->mode.as<QMBattleBombMode>();
    // In a mode other than the bomb mode, both sites are reported as zero.
    const Vector3 a = mode ? mode->siteA : Vector3{}, b = mode ? mode->siteB : Vector3{};
    QMStatusDataCollector::instance().addStatusData(make<BombStatusData>(_state, _place.x, _place.y, _place.z, _holder,
                                                                         toInt32(a.x), toInt32(a.y), toInt32(a.z),
                                                                         toInt32(b.x), toInt32(b.y), toInt32(b.z)));
}

// The local player's team picks the text, so the two sides can read different messages about the
// same event.
void QMBattleBomb::tip(const char* bombTeam, const char* others, const std::string& name) const {
    QMUIDataCollector::show<VanishTextTipShowData>(isBombTeam() ? bombTeam : others, name);
}

} // namespace qm
