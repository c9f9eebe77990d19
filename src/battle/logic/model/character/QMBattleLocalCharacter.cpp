/*
 * Drives the local player's character through its lives and reports its state and hits. Each
 * update turns the view toward its target angles, advances the death timer and the arm sway,
 * writes the status unit and then runs the shared character step. reborn and die begin and end a
 * life, and both pass through reset, which clears the action flags and the weapon state. The
 * health changes made here go through setHp, which picks the sounds and sends the value. Shotgun
 * pellets are gathered into one hit proposal, with the damage rules supplied as callbacks.
 */
#include "battle/logic/model/character/QMBattleLocalCharacter.h"

#include "battle/logic/controller/HitProposal.h"
#include "battle/logic/controller/QMBattlePaintController.h"
#include "battle/logic/controller/QMBattlePlayerController.h"
#include "battle/logic/controller/QMBattleWeaponController.h"
#include "battle/logic/model/ability/characterAbility/QMBattleEvilAbility.h"
#include "battle/logic/model/adornment/QMBattleAdornment.h"
#include "battle/logic/model/animation/QMBattleBodyAnimation.h"
#include "battle/logic/model/buff/QMBattleSpeedBuff.h"
#include "battle/logic/model/effect/particles/BloodSplashEffect.h"
#include "battle/logic/model/effect/QMBattleTrajectoryEffect.h"
#include "battle/logic/model/player/QMBattleLocalPlayer.h"
#include "battle/logic/model/scene/QMWorld.h"
#include "battle/logic/model/weapon/QMBattleWeapon.h"
#include "battle/logic/QMBattle.h"
#include "battle/logic/QMLogicThread.h"
#include "battle/logic/sound/QMBattleMessageRadioSound.h"
#include "battle/logic/sound/QMBattleSoundController.h"
#include "battle/logic/sound/QMBattleSystemEffectSound.h"
#include "battle/logic/sound/QMHumanCharacterSound.h"
#include "battle/logic/sound/QMWeaponSound.h"
#include "battle/logic/util/GeometryUtil.h"
#include "battle/protocol/frame/QMUIDataCollector.h"
#include "battle/protocol/frame/UIRecords.h"
#include "battle/protocol/QMThreadProxy.h"
#include "battle/protocol/RenderCtrlCmd.h"
#include "config/PropConfig.h"
#include "hub/QMGameEngine.h"
#include "mvc/vo/commodity/BoxWeaponVO.h"
#include "mvc/vo/commodity/EquipmentVO.h"
#include "mvc/vo/commodity/WeaponCoefficientVO.h"
#include "mvc/vo/commodity/WeaponVO.h"
#include "mvc/vo/player/PlayerBattleVO.h"
#include "mvc/vo/player/PlayerVO.h"
#include "mvc/vo/VipVO.h"
#include "platform/scene/Camera.h"
#include "platform/scene/Node3D.h"

namespace qm {

QMBattleLocalCharacter::QMBattleLocalCharacter(const Ref<IQMBattlePlayer>& belongTo) : QMBattleCharacter(belongTo) {
    _lastWeapon = PACKAGE_SLOT_PRIMARY;
    const Ref<PlayerBattleVO> info = playerBattleInfo();
    const Ref<EquipmentVO> paint = PropConfig::instance().equipments.getValue(toText(info->paintId));
    // Without a paint the time stays 0. A vip adds its bonus: a useTime of 10 and a bonus of 5
    // give 15.
    if (paint) _maxPaintTime = paint->useTime + (info->player->vip ? info->player->vip->paint : 0);
}

QMBattleLocalCharacter::~QMBattleLocalCharacter() = default;

void QMBattleLocalCharacter::dispose() {
    // Must come before the base dispose, because reset still works on the current weapon and its
    // package.
    reset();
    QMBattleCharacter::dispose();
}

// --- Update, called in each logic step ---------------------------------------------------------------------------

void QMBattleLocalCharacter::update(double deltaTime) {
    // Runs before updateView, so that target angles changed by the aim assistance take effect in
    // this same step. A dead character gets no assistance.
    if (hp > 0) updateAim();
    QMBattle::s().EnterFrameStackInfo = "PlayerControllerUpdate.LocalCharacterUpdate1";
    updateView();
    updateDying(deltaTime);
    for (const Ref<QMBattleAdornment>& adornment : adornmentList) adornment->update(deltaTime);
    updateTurn(deltaTime);
    QMBattle::s().EnterFrameStackInfo = "PlayerControllerUpdate.LocalCharacterUpdate5";
    updateStatusUnit();
    // The base step comes last, so it computes the direction after updateView has turned the view.
    QMBattleCharacter::update(deltaTime);
}

void QMBattleLocalCharacter::updateView() {
    constexpr double up = -1, down = -180;
    // The remaining angles are stored before turning; updateTurn reads lastRotateZ later in the
    // same step.
    lastRotateX = targetRotationX - rotateX;
    lastRotateZ = targetRotationZ - rotateZ;
    // Covers a fixed share of the rest, so the view eases in. With a share of 0.9, going from -100
    // to a target of -90 gives -91, then -90.1.
    rotateX += lastRotateX * RotateSmooth;
    rotateZ += lastRotateZ * RotateSmooth;
    // The target is pulled back together with the angle; otherwise it would stay beyond the limit
    // and the view would stick there until the input had made up the excess. From -5 with a target
    // of 10, the step reaches 8.5 and both become -1.
    if (rotateX < down || rotateX > up) rotateX = targetRotationX = std::clamp(rotateX, down, up);
}

void QMBattleLocalCharacter::updateDying(double deltaTime) {
    constexpr int32_t duration = 3000;
    // Counts while isDying is set, and starts from 0 again at the next death.
    _dyingCount = isDying ? _dyingCount + QMBattle::deltaMilisecond(deltaTime) : 0;
    // Ends the dying phase once more than 3000 ms have passed; at exactly 3000 it still lasts.
    if (_dyingCount > duration) isDying = false, _dyingCount = 0;
}

/// Lets the arms lag behind fast turns.
void QMBattleLocalCharacter::updateTurn(double deltaTime) {
    constexpr double limit = 2, still = 0.2;
    if (hp <= 0) turnDiff = turnAngle = 0;
    // Both values follow the same rule. A fast turn pushes them toward its side until they pass
    // the limit, a nearly still view lets them return at half that speed, and for turns between
    // 0.2 and 2 they stay as they are.
    for (double* sway : {&turnDiff, &turnAngle}) {
        if (lastRotateZ > limit && *sway <= limit) *sway += deltaTime / 1.5;
        else if (lastRotateZ < -limit && *sway >= -limit) *sway -= deltaTime / 1.5;
        else if (std::abs(lastRotateZ) < still)
            *sway = std::copysign(std::max(std::abs(*sway) - deltaTime / 3, 0.0), *sway);
    }
}

void QMBattleLocalCharacter::updateStatusUnit() {
    // Written before the base step, so the reload flag shows the state as it was before
    // updateState runs in this step.
    StatusUnit& unit = *belongTo()->getCurrentSC();
    unit.setExecutorStatus(StatusUnit::CHAPOSX, toInt32(model->x));
    unit.setExecutorStatus(StatusUnit::CHAPOSY, toInt32(model->y));
    unit.setExecutorStatus(StatusUnit::CHAPOSZ, toInt32(model->z));
    // The view angles are kept in degrees, but the status unit takes radians.
    unit.setExecutorStatus(StatusUnit::CHAROTX, GeometryUtil::toRad(rotateX));
    unit.setExecutorStatus(StatusUnit::CHAROTZ, GeometryUtil::toRad(rotateZ));
    unit.setExecutorStatus(StatusUnit::RTTTOSERVER, QMGameEngine::s().rttToServer);
    unit.setExecutorStatus(StatusUnit::CHARELOAD, state() == STATE_RELOAD);
    unit.setExecutorStatus(StatusUnit::CHAMOVESLOWLY, isMovingSlowly);
    unit.setExecutorStatus(StatusUnit::CHAONWALL, onWall);
}

// --- Lives -------------------------------------------------------------------------------------------------------

void QMBattleLocalCharacter::reborn(const Vector3& pos, double yaw, int32_t newHp, int32_t newArmor, int32_t curPack,
                                    int32_t curWeaponID) {
    const QMBattle& battle = *QMBattle::getInstance();
    debugLine("born: " + toText(pos.x) + "," + toText(pos.y) + "," + toText(pos.z) + " " + toText(yaw));
    evilAbility->setLevel(1);
    // The first paint of each life is marked as such; painting() clears the flag.
    _firstPaint = hasReborn = true;
    if (QMBattle::battleType() == QMBattle::BATTLE_BOMB) battle.paintController->resetPaint();
    characterSound->stopAll();

    // The package is settled first, since reset and the weapon lookups below go by the current
    // package index. An unknown `curPack` falls back to the first package, so weaponList must not
    // be empty here.
    changePack(_currentWeaponPacIndex, weaponList.contains(curPack) ? curPack : weaponList.begin()->first);
    if (currentWeapon) currentWeapon->deactive();
    // Cleared before reset, which then skips its own weapon part; the old weapon was already
    // deactivated above.
    currentWeapon = {};
    reset();
    model->setPosition(pos);
    rotateZ = yaw;
    targetRotationX = -90;
    release(); // ends the aim assistance of the last life
    battle.weaponController->recoverFromChange();

    // Goes through setHp rather than assigning hp, so that the new value is sent and the heartbeat
    // sound is brought in line with it.
    maxHp = newHp;
    setHp(newHp);
    maxArmor = newArmor;
    armor = newArmor;
    setIsJumping(false);
    isFiring = isReloading = isMovingSlowly = false;
    startIdle();
    startLowerIdle();
    showBodies(isFollowed());
    if (!isEvil()) {
        QMBattleMessageRadioSound& radio = *battle.soundController->btlMsgRadio;
        if (belongTo()->team() == 1) radio.playRoundStartCT(getRadioGender());
        else radio.playRoundStartT(getRadioGender());
    }
    for (const Ref<QMBattleAdornment>& adornment : adornmentList) adornment->resetAttachPoint();
    // If the package lacks the weapon `curWeaponID`, takes another one; each package has at least a knife.
    const Ref<QMBattleWeapon> next = getWeaponIndexById(curWeaponID) < 0 ? getNextWeapon() : Ref<QMBattleWeapon>();
    // `next` is set only if the wanted weapon is missing from the package and another one was
    // found; otherwise the requested id is used.
    changeWeapon(next ? next->vo()->id : curWeaponID);
    if (isFollowed()) QMUIDataCollector::instance().addUIData(make<ChangeToData>(type));
    // Clears the crouch on the render side, so that the new life does not start with the pose of
    // the last one.
    QMThreadProxy::instance().logicThread()->addOneRenderCtrlCmd(
        make<RenderCtrlCmd>(RenderCtrlCmd::TYPE_PLAYER_SQUAT_DATA, false));
}

// The order matters: the weapon is discarded first, the body is shown before its death animation
// starts, and reset runs before the base class finishes the death.
void QMBattleLocalCharacter::die(const std::string& animType) {
    if (QMBattle::battleType() > QMBattle::BATTLE_UNKNOWN) {
        try {
            // An exception here is caught and logged with the current stack info, so that a failed
            // discard does not keep the character from dying.
            QMBattle::getInstance()->weaponController->discardWp(false, -1, true);
        } catch (const std::exception& error) {
            QMThreadProxy::instance().logicThread()->createLogErrorMessage(
                QMBattle::s().EnterFrameStackInfo + ".local discard weapon error." + error.what());
        }
    }
    _animType = animType;
    // Starts the timer in updateDying, which clears this flag again.
    isDying = true;
    for (const Ref<QMBattleAdornment>& adornment : adornmentList) adornment->resetAttachPoint();
    startDie();
    if (tpModel) {
        showBody();
        playDeath(animType);
    }
    if (currentWeapon && currentWeapon->weaponSound()) currentWeapon->weaponSound()->stopAll();
    // Stopped before the death sound starts, as the call would otherwise cut that off too.
    characterSound->stopAll();
    characterSound->playDie(model->position(), model);
    if (animType == "baotousi" && BloodSplashEffect::isOpen()) addEffect(make<BloodSplashEffect>(), {0, 0, 150});
    reset();
    QMBattleCharacter::die(animType);
}

/// Shows the third-person body. If `hideNextShow` was set, this call clears the flag and hides the body instead.
void QMBattleLocalCharacter::showBody() {
    const bool hidden = tpModel->userData["hideNextShow"].isTrue();
    if (hidden) tpModel->userData.set("hideNextShow", false);
    tpModel->visible = !hidden;
    // The adornments have models of their own, so they must follow the visibility of the body.
    for (const Ref<QMBattleAdornment>& adornment : adornmentList) adornment->model->visible = !hidden;
}

// Called by reborn, die and dispose. It deactivates the current weapon but leaves currentWeapon
// set; clearing _isWeaponUsed allows the package to be changed again.
void QMBattleLocalCharacter::reset() {
    if (fpModel) fpModel->visible = false;
    setIsJumping(false);
    isFalling = isFiring = isReloading = _isWeaponUsed = false;
    if (currentWeapon) {
        currentWeapon->deactive();
        if (currentWeapon->weaponSound()) currentWeapon->weaponSound()->stopAll();
    }
    resetPackWeapons(_currentWeaponPacIndex);
}

// --- Health ------------------------------------------------------------------------------------------------------

void QMBattleLocalCharacter::setHp(int32_t value, bool heal) {
    // Compares with the old hp, so it must run before the assignment below.
    if (value < hp) characterSound->playHarmed(model->position(), model);
    // With the threshold of 10, values from 1 to 9 play the heartbeat; 10 and more pause it, and
    // so does 0.
    if (value > 0 && value < _heartBeatThreshold) characterSound->playHeartBeat(model->position(), model);
    else characterSound->pauseHeartBeat();
    hp = value;
    sendHp(heal);
}

void QMBattleLocalCharacter::evilAbilityUpgrade(int32_t level, int32_t newMaxHp, int32_t newHp) {
    QMBattleCharacter::evilAbilityUpgrade(level, newMaxHp, newHp);
    setHp(newHp);
    QMBattle::getInstance()->soundController->btlSysEffectSound->playEvilLevelUp();
}

// `value` is the new health, not the amount gained; it is sent marked as healing.
void QMBattleLocalCharacter::personalRecover(int32_t value) {
    QMBattleCharacter::personalRecover(value);
    setHp(value, true);
    QMBattle::getInstance()->soundController->btlSysEffectSound->playPersonalHumanHealing(model->position(), model);
}

void QMBattleLocalCharacter::showStiffnessEffect(double time, double slowRate) {
    // Takes the previous slowdown off first, so that repeated hits restart the effect instead of
    // adding up. If that buff has already ended, removeBuff does nothing.
    if (_stiffness) removeBuff(_stiffness);
    _stiffness = make<QMBattleSpeedBuff>(Ref(this));
    // The rate is the share of speed that remains: a slowRate of 0.3 gives 0.7. Rate and duration
    // are set before addBuff, which activates the buff at once.
    _stiffness->rate = 1 - slowRate;
    // Seconds to milliseconds: 0.5 becomes 500.
    _stiffness->duration = time * 1000;
    addBuff(_stiffness);
}

// --- Shotguns ----------------------------------------------------------------------------------------------------

/// Shows the tracer and the bullet hole of a pellet.
static void showPellet(const QMBattleWeaponHitWhatContent& what) {
    // The tracer starts at the camera, not at the muzzle of the weapon.
    const Vector3 eye = QMBattle::getInstance()->world->camera()->position();
    QMBattleTrajectoryEffect::instance().show(eye, what.hitPos, 300, true, what.hitPos, what.hitPlane, 1000);
}

void QMBattleLocalCharacter::setupShotgunHitPropose(const std::vector<HitWhats>& hitWhats, int32_t /*attackType*/) {
    if (!currentWeapon) return;
    using HitWhat = HitProposal::HitWhat;
    const WeaponVO& weapon = *currentWeapon->vo();
    const WeaponCoefficientVO& parts = *weapon.weaponCoefficients;
    const HitProposal::PartBonus bonus{parts.headShotBonus, parts.upBodyShotBonus, parts.lowBodyShotBonus};

    // The callbacks below capture this proposal and other locals by reference, so it must be sent
    // before the method returns.
    HitProposal proposal(*castTo<QMBattleLocalPlayer>(belongTo()));
    const auto damageOf = [&](const HitWhat& what, double loss) {
        // Damage falls linearly with distance. With a harmfulness of 30, an attenuation of 0.01
        // and a distance of 500, the base is 25; a part bonus of 2 and a loss of 0.2 then make it
        // 40, before spread and promotion.
        const double base = weapon.harmfulness - weapon.attenuation * proposal.distanceTo(what);
        HitProposal::Damage damage{toInt32(base * bonus.of(what) * (1 - loss))};
        damage.spread(weapon.attackingDomain);
        return damage *= proposal.promotion();
    };
    proposal.lossRate = parts.lossRate;
    proposal.damageToCharacter = [&](const HitWhat& what, const QMBattleCharacter&, double loss) {
        return damageOf(what, loss).value;
    };
    proposal.damageToMonster = [&](const HitWhat& what, double loss) {
        // Monsters get the same damage as characters, multiplied further by the two harm factors.
        return (damageOf(what, loss) *= proposal.pveHarm() * proposal.evilHarm()).value;
    };
    // The look of the shot goes by voShow(), while the damage goes by vo(); the two may be
    // different weapons. Lasers get no tracer or bullet hole from here.
    if (!WeaponVO::isLaserWeapon(currentWeapon->voShow()->id)) proposal.onGround = showPellet;
    // All pellets go into one proposal, which is sent once for the whole shot.
    for (const HitWhats& pellet : hitWhats) proposal.add(pellet);
    proposal.send();
}

// --- Spray paint, and sounds of kills ----------------------------------------------------------------------------

void QMBattleLocalCharacter::painting() {
    QMBattlePaintController& paints = *QMBattle::getInstance()->paintController;
    // Set before the paint is created, and left at 0 if the constructor found no paint.
    paints.maxPaint = _maxPaintTime;
    paints.createLocalPaint(playerBattleInfo()->paintId, toInt32(belongTo()->bid()), _firstPaint);
    _firstPaint = false;
}

// Chooses the sound by `status`: 4 passes `jishacishu` along, 5 and 6 play the kill sound without
// it, and values outside 1 to 6 stay silent.
void QMBattleLocalCharacter::playKillSound(int32_t status, int32_t jishacishu) {
    const Vector3 place = model->position();
    if (status >= 1 && status <= 3) characterSound->playHeadShot(place, model); // only humans have this sound
    else if (status == 4) characterSound->playKill(place, model, jishacishu);
    else if (status == 5 || status == 6) characterSound->playKill(place, model);
}

} // namespace qm
