// Input of a battle: the user's turns of the view, his keys, and what the other players send.
#include "battle/logic/QMBattle.h"

#include "battle/logic/controller/QMBattleCameraController.h"
#include "battle/logic/controller/QMBattleModeController.h"
#include "battle/logic/controller/QMBattleMonsterController.h"
#include "battle/logic/controller/QMBattlePlayerController.h"
#include "battle/logic/controller/QMBattleWeaponController.h"
#include "battle/logic/mode/QMBattleMode.h"
#include "battle/logic/model/camera/QMBattleFirstPersonCamera.h"
#include "battle/logic/model/camera/QMBattleHoverCamera.h"
#include "battle/logic/model/character/QMBattleLocalCharacter.h"
#include "battle/logic/model/net/NetView.h"
#include "battle/logic/model/player/QMBattleLocalPlayer.h"
#include "battle/logic/model/player/QMBattleMonster.h"
#include "battle/logic/model/player/QMBattleNetPlayer.h"
#include "battle/logic/model/weapon/QMBattleBomb.h"
#include "battle/logic/util/QMPathRecordUtil.h"
#include "battle/protocol/LogicCmdBundle.h"
#include "battle/protocol/PoolUtil.h"
#include "config/ToolConfig.h"
#include "constants/BattleConstants.h"
#include "platform/scene/Camera.h"

#include <cmath>

namespace qm {

/// The local player; null before the battle is set up.
static Ref<QMBattleLocalPlayer> localPlayer(const QMBattle& battle) {
    return battle.playerController ? battle.playerController->localPlayer : nullptr;
}

// --- Look --------------------------------------------------------------------------------------------------------

void QMBattle::handleMouseMove(int32_t dx, int32_t dy) {
    const Ref<QMBattleCamera>& current = cameraController->currentCamera;
    // The current field of view relative to this camera's default, so 1 means no magnification.
    // With a default of 60 and a current value of 30 it is 0.5, and the same mouse movement turns
    // the view half as far.
    const double zoom = current->camera()->fov / current->defaultFov;
    // A deviation of up to 0.05 still counts as unzoomed, so a small change of the field of view
    // doesn't switch to the sniper speed.
    const bool zoomed = std::abs(zoom - 1) > 0.05;
    // A setting of 150 gives 150 / 750 = 0.2 per unit of mouse movement; with a zoom of 0.5, a dx
    // of 10 then becomes a yaw of 1.
    const double speed = (zoomed ? userConfig->sniperMoveSpeed : userConfig->mouseMoveSpeed) / MouseMoveScaleConst;
    const double pitch = dy * speed * zoom, yaw = dx * speed * zoom;

    // Only a living player's character is turned. The hovering camera further down doesn't depend
    // on this, so the view can still be turned after death.
    if (const Ref<QMBattleLocalPlayer> player = localPlayer(*this); player && player->character()->hp > 0) {
        QMBattleCharacter& character = *player->character();
        // While the first-person camera is upside down, the yaw is added to the target rotation
        // instead of subtracted. Its state is ignored while the view hovers.
        const bool upsideDown = !cameraController->isHovering() && cameraController->firstpersonCamera->getUpsideDown();
        character.targetRotationX -= pitch;
        character.targetRotationZ -= upsideDown ? -yaw : yaw;
        // These hold the latest movement alone: they are overwritten, not summed, and don't get
        // the reversed sign of the upside-down case.
        character.curDeltaX = yaw;
        character.curDeltaY = pitch;
    }
    if (cameraController->isHovering()) cameraController->hoverCamera->turnBy(-pitch, -yaw);
}

// --- Keys --------------------------------------------------------------------------------------------------------

static bool is(const Ref<KeyCode>& key, const std::string& keyCode) { return key && key->code == keyCode; }

// A key passes through several stages in a fixed order: the mode, the path recorder, the bomb, the
// player's actions, then what only a press triggers. The mode and the bomb can stop it before it
// reaches the player; the recorder only listens.
void QMBattle::handleInput(const std::string& keyCode, bool pushDown) {
    if (modeController && modeController->mode && modeController->mode->handleInput(keyCode, pushDown)) return;
    if (QMPathRecordUtil& recorder = QMPathRecordUtil::instance(); recorder.recording && pushDown)
        recorder.handleKey(keyCode);
    if (battleType() == BATTLE_BOMB && handleBombInput(keyCode, pushDown)) return;
    const Ref<QMBattleLocalPlayer> player = localPlayer(*this);
    if (!player) return;
    handleActions(*player, keyCode, pushDown);
    // A press that was used up here, for instance to change the weapon, must not also switch the
    // target of the hovering camera. Actions have already been started by then, so a key bound to
    // both does both.
    if (pushDown && handlePress(*player, keyCode)) return;
    if (pushDown && (is(userConfig->shot, keyCode) || is(userConfig->weaponSp, keyCode)) &&
        cameraController->isHovering())
        cameraController->onChangeHoverTarget();
    // The release arms the key for the last weapon again; `slotOf` disarms it on the first press.
    if (!pushDown && is(userConfig->switchLastWeapon, keyCode)) _switchLastWeaponKeyDown = false;
}

/// Passes the keys that plant and defuse to the bomb. True if a key press must do nothing else, because the player is
/// planting or defusing the bomb.
bool QMBattle::handleBombInput(const std::string& keyCode, bool pushDown) {
    QMBattleBomb& bomb = *weaponController->bomb();
    // Press and release are both passed on, since the bomb follows how long the key is held. If
    // one key is bound to both settings, only defusing gets it.
    if (is(userConfig->defuseBomb, keyCode)) pushDown ? bomb.onRemoveKeyDown() : bomb.onRemoveKeyUp();
    else if (is(userConfig->shot, keyCode)) pushDown ? bomb.onMouseDown() : bomb.onMouseUp();
    // A release is never held back, so an action that was started before the planting or defusing
    // can still be ended by `handleActions`.
    return pushDown && (bomb.isSettingBomb() || bomb.isRemovingBomb());
}

/// Starts or ends every action that the key is bound to.
void QMBattle::handleActions(QMBattleLocalPlayer& player, const std::string& keyCode, bool pushDown) {
    // `held` points to the player's flag that mirrors whether the key is down. It stays null for
    // actions without such a flag, which is why it is tested before use.
    struct Action {
        Ref<KeyCode> ToolConfig::* key;
        const char* name;
        bool QMBattleLocalPlayer::* held = nullptr;
    };
    static constexpr Action actions[] = {
        {&ToolConfig::skill, ActionConstants::ACTION_SKILL},
        {&ToolConfig::forward, ActionConstants::ACTION_FORWARD, &QMBattleLocalPlayer::isForwardButtonDown},
        {&ToolConfig::back, ActionConstants::ACTION_BACKWARD, &QMBattleLocalPlayer::isBackwardButtonDown},
        {&ToolConfig::left, ActionConstants::ACTION_LEFTWARD, &QMBattleLocalPlayer::isLeftwardButtonDown},
        {&ToolConfig::right, ActionConstants::ACTION_RIGHTWARD, &QMBattleLocalPlayer::isRightwardButtonDown},
        {&ToolConfig::jump, ActionConstants::ACTION_JUMP},
        {&ToolConfig::squat, ActionConstants::ACTION_SQUAT},
        {&ToolConfig::shot, ActionConstants::ACTION_NORMAL},
        {&ToolConfig::weaponSp, ActionConstants::ACTION_SPECIAL},
        {&ToolConfig::reloadBullets, ActionConstants::ACTION_RELOAD},
        {&ToolConfig::slowMove, ActionConstants::ACTION_SLOW},
    };
    // The loop doesn't stop at the first match: a key bound to two actions starts both when
    // pressed and ends both when released.
    for (const Action& action : actions) {
        if (!is((*userConfig).*action.key, keyCode)) continue;
        player.character()->turnAction(pushDown, action.name);
        if (action.held) player.*action.held = pushDown;
    }
}

/// True when the key press is used up.
bool QMBattle::handlePress(QMBattleLocalPlayer& player, const std::string& keyCode) {
    QMBattleCharacter& character = *player.character();
    // With `shieldInput` set, weapon keys do nothing and the press counts as not used up. Movement
    // and the other actions are not affected, as `handleActions` ran before.
    if (character.hp > 0) return !character.shieldInput && handleWeaponKey(character, keyCode);
    if (keyCode != "8") return false; // Backspace opens and closes the statistics of the last life
    if (player.isShowingStatistics()) player.closeStatistics();
    else player.showStatistics();
    return true;
}

bool QMBattle::handleWeaponKey(QMBattleCharacter& character, const std::string& keyCode) {
    if (is(userConfig->discardWeapon, keyCode)) {
        // In training, robot and challenge battles nothing is proposed, but the key is still used
        // up.
        if (battleType() >= BATTLE_UNKNOWN) character.proposeDiscardWeapon();
        return true;
    }
    if (is(userConfig->paint, keyCode)) {
        character.painting();
        return true;
    }
    // Key codes arrive as text, so the numeric commands are converted before they are compared.
    // The previous weapon is requested with 1, the next one with 2.
    for (const auto& [code, step] : {std::pair{UserCmd::PREVIOUS_WEAPON, 1}, {UserCmd::NEXT_WEAPON, 2}}) {
        if (keyCode != toText(code)) continue;
        character.proposeChangeWeaponIndex(step);
        return true;
    }
    // Slot 0 means that the key selects no weapon, so the press stays available to the rest of
    // `handleInput`. Call `slotOf` just once per press, because it changes the state of the key
    // for the last weapon.
    const int32_t slot = slotOf(character, keyCode);
    if (slot > 0) character.proposeChangeWeaponSlot(slot);
    return slot > 0;
}

// The slot is the position in the list, counted from 1: the primary weapon's key gives 1, the
// bomb's key gives 5. Changing the order of the list changes the slots.
int32_t QMBattle::slotOf(const QMBattleCharacter& character, const std::string& keyCode) {
    static constexpr Ref<KeyCode> ToolConfig::* slots[] = {
        &ToolConfig::switchPrimaryWeapon, &ToolConfig::switchSecondaryWeapon, &ToolConfig::switchMeleeWeapon,
        &ToolConfig::switchThrowingWeapon, &ToolConfig::switchBomb};
    for (int32_t slot = 1; Ref<KeyCode> ToolConfig::* key : slots) {
        if (is((*userConfig).*key, keyCode)) return slot;
        ++slot;
    }
    // Further presses without a release in between give 0. Otherwise a repeating key would keep
    // switching back and forth between two weapons.
    if (_switchLastWeaponKeyDown || !is(userConfig->switchLastWeapon, keyCode)) return 0;
    _switchLastWeaponKeyDown = true;
    return character.lastWeapon();
}

// --- From other players ------------------------------------------------------------------------------------------

void QMBattle::handleStatusUnit(ByteArray& ba) {
    // The unit comes from a pool. It is either handed to the player with this bid or, if there is
    // none, given back here; after the handover this function must not restore it.
    const Ref<StatusUnit> unit = PoolUtil::instance().createStatusUnit();
    const int32_t bid = unit->fromSendableSU(ba);
    if (const Ref<QMBattleNetPlayer> player = playerController->getNetPlayerByBid(bid))
        player->setGameStateClosure(unit);
    else PoolUtil::instance().restoreStatusUnit(unit);
}
void QMBattle::handleRemoteCall(ByteArray& call) { NetView::instance().handle(call); }
void QMBattle::handleMonsterStatusArray(ByteArray& array) {
    MStatusArray all;
    all.fromSendableSU(array);
    // Each unit goes to the monster with its bid; units of monsters that don't exist here return
    // to the pool at once.
    for (const Ref<MStatusUnit>& unit : all.monsters)
        if (const Ref<QMBattleMonster> monster = monsterController->getMonster(unit->bid))
            monster->setGameStateClosure(unit);
        else PoolUtil::instance().restoreMStatusUnit(unit);
}

} // namespace qm
