/*
 * Plays back the character of a remote player from received status units. `calculateNextSu` moves
 * the current unit towards the next one and leaves the step's movement in `_movedDeltaPos`, from
 * which `update` derives the leg direction, the running state and the step sounds. `die` and
 * `reborn` switch between the living and the dead branch of `update` through `hp`, and reset the
 * timers and flags that both share. Weapons are kept by id and created on demand, and the name
 * plate is drawn by the rendering worker, whose texture arrives later. If the character is the one
 * being followed, changes of health and weapon also go to the user interface.
 */
#include "battle/logic/model/character/QMBattleNetCharacter.h"

#include "battle/logic/assets/QMAssetsManager.h"
#include "battle/logic/controller/QMBattleModeController.h"
#include "battle/logic/controller/QMBattlePlayerController.h"
#include "battle/logic/mode/QMBattleMode.h"
#include "battle/logic/model/adornment/QMBattleAdornment.h"
#include "battle/logic/model/animation/QMBattleBodyAnimation.h"
#include "battle/logic/model/effect/particles/BloodSplashEffect.h"
#include "battle/logic/model/effect/particles/GetItemEffect.h"
#include "battle/logic/model/effect/particles/HumanHealingEffect.h"
#include "battle/logic/model/player/QMBattleLocalPlayer.h"
#include "battle/logic/model/scene/QMWorld.h"
#include "battle/logic/model/weapon/net/QMBattleNetBombWeapon.h"
#include "battle/logic/model/weapon/net/QMBattleNetThrowingWeapon.h"
#include "battle/logic/model/weapon/QMBattleBomb.h"
#include "battle/logic/QMBattle.h"
#include "battle/logic/sound/QMBattleSoundController.h"
#include "battle/logic/sound/QMBattleSystemEffectSound.h"
#include "battle/logic/sound/QMCharacterSound.h"
#include "battle/logic/util/GeometryUtil.h"
#include "battle/logic/util/QMWeaponPoolUtil.h"
#include "battle/protocol/frame/QMUIDataCollector.h"
#include "battle/protocol/frame/UIRecords.h"
#include "battle/protocol/RenderCtrlCmdData.h"
#include "config/PropConfig.h"
#include "constants/BattleConstants.h"
#include "hub/QMGameEngine.h"
#include "mvc/vo/commodity/WeaponVO.h"
#include "mvc/vo/player/PackageVO.h"
#include "mvc/vo/player/PlayerBattleVO.h"
#include "platform/loop/Clock.h"
#include "platform/scene/effects/Sprite3D.h"
#include "platform/scene/Skin.h"
#include "zgamenet/statistics/Code.h"
#include "zgamenet/statistics/RuntimeDataCollector.h"

namespace qm {

/// Stores the current stage of the update for error reports.
static void stage(const char* name) { QMBattle::s().EnterFrameStackInfo = name; }

// --- Update, called in each logic step ---------------------------------------------------------------------------

void QMBattleNetCharacter::update(double deltaTime) {
    stage("PlayerControllerUpdate.NetCharacterUpdate1");
    // Runs for living characters too, because it also ends the dying stage and clears its timer.
    updateDying(QMBattle::deltaMilisecond(deltaTime));
    if (hp <= 0) {
        stage("PlayerControllerUpdate.NetCharacterUpdate12");
        // The dead get no leg turning, weapon or step updates, but the lower body must still
        // advance to play the death animation.
        for (const Ref<QMBattleBodyAnimation>& player : tpLowerBodyAnimation) player->update();
        stage("PlayerControllerUpdate.NetCharacterUpdate13");
    } else if (model) {
        updateAlive(deltaTime);
    }
    QMBattleCharacter::update(deltaTime);
}

// Keeps two timers: `isDying` ends after more than 3 seconds, and `isDead` is set after more than
// 10 seconds without health. With steps of 50 ms, that is in the 61st and the 201st step.
void QMBattleNetCharacter::updateDying(int32_t milliseconds) {
    constexpr int32_t dying = 3000, dead = 10000;
    stage("PlayerControllerUpdate.NetCharacterUpdate11");
    _dyingCount = isDying ? _dyingCount + milliseconds : 0;
    if (_dyingCount > dying) isDying = false, _dyingCount = 0;
    if (hp > 0) return;
    _isDeadTimeCount += milliseconds;
    if (_isDeadTimeCount > dead) isDead = true;
}

void QMBattleNetCharacter::updateAlive(double deltaTime) {
    stage("PlayerControllerUpdate.NetCharacterUpdate2");
    model->rotationZ = GeometryUtil::toRad(rotateZ);
    stage("PlayerControllerUpdate.NetCharacterUpdate3");
    // `deltaTime` counts in units of 50 ms, so a movement of 12 during a `deltaTime` of 2 gives 6.
    // A step without duration counts as standing still, which avoids a division by zero.
    const Vector3 way = deltaTime > 0 ? _movedDeltaPos * (1 / deltaTime) : Vector3(); // movement per 50 ms
    // Movement that is almost purely up or down, such as (0, 0, -8), must not turn the legs or
    // count as running.
    const bool vertical = std::abs(way.z) > 2 && std::abs(way.x) < 2 && std::abs(way.y) < 2;
    // Must precede the spine rotation, which uses the new `_lowerRotZ`.
    turnLegs(way, vertical, QMBattle::deltaMilisecond(deltaTime));
    stage("PlayerControllerUpdate.NetCharacterUpdate4");
    // The lower body gets the horizontal twist between view and legs, the upper body the pitch of
    // the view.
    for (const Ref<QMBattleBodyAnimation>& player : tpLowerBodyAnimation)
        player->setSpineRotationX(rotateZ - _lowerRotZ);
    for (const Ref<QMBattleBodyAnimation>& player : tpUpperBodyAnimation) player->setSpineRotationZ(rotateX);
    // This must be set before `playSteps`, which decides by it whether steps are heard.
    setIsMoving(way.length() > 3 && !vertical);
    stage("PlayerControllerUpdate.NetCharacterUpdate7");
    for (const Ref<QMBattleAdornment>& adornment : adornmentList) adornment->update(deltaTime);
    showWeapon();
    stage("PlayerControllerUpdate.NetCharacterUpdate8");
    playSteps();
    if (nameBoard) nameBoard->setPosition(model->position() + Vector3{0, 0, 190});
}

/// Brings an angle into the range from 0 to below 360 degrees.
static double wholeTurn(double degrees) {
    // `fmod` keeps the sign of its argument: -30 stays -30 and becomes 330 by adding a turn.
    const double rest = std::fmod(degrees, 360);
    return rest < 0 ? rest + 360 : rest;
}

/// Turns the legs in the direction of movement, for running forwards, backwards or sideways. When the body turns on the
/// spot, the legs follow later.
void QMBattleNetCharacter::turnLegs(const Vector3& way, bool vertical, int32_t milliseconds) {
    constexpr double twistLimit = 45, ease = 30;
    // The added 90 degrees match the heading to the yaw of the character: movement along negative
    // y gives -90 + 90 = 0.
    const double heading = GeometryUtil::toDegree(std::atan2(way.y, way.x)) + 90;
    deltaRotZ = wholeTurn(heading - rotateZ);
    if (way.length() > 3) {
        const double off = deltaRotZ;
        // Near forwards the legs point along the movement, near backwards against it, and sideways
        // at a right angle to it. With a yaw of 0 and a heading of 100, the legs turn to 10 and
        // the character sidesteps; with a heading of 180 they turn to 360, which is straight
        // ahead.
        if (off <= 70 || off >= 290) _lowerRotZ = heading;
        else if (off >= 110 && off <= 250) _lowerRotZ = heading + 180;
        else _lowerRotZ = heading + (off < 180 ? -90 : 90);
    }
    if (vertical) _lowerRotZ = rotateZ, _lowerRotDelay = 0;

    double twist = GeometryUtil::wrapDegrees(rotateZ - _lowerRotZ);
    if (twist == 0) return;
    twist = std::clamp(twist, -twistLimit, twistLimit);
    // Enforces the limit by pulling the legs along: with a yaw of 0 and legs at 70, the twist of
    // -70 becomes -45 and the legs go to 45. This also removes whole turns from the stored angle.
    _lowerRotZ = rotateZ - twist;
    // A small twist first starts a delay. The legs rest until the delay has fallen to
    // `_lowerRotChasingDelay`, and then catch up during what remains of it.
    if (std::abs(twist) <= ease && _lowerRotDelay <= 0) {
        _lowerRotDelay = _lowerRotTotalDelay;
    } else if (_lowerRotDelay > _lowerRotChasingDelay) {
        _lowerRotDelay -= milliseconds;
    } else if (_lowerRotDelay <= milliseconds) {
        _lowerRotZ = rotateZ;
        _lowerRotDelay = 0;
    } else {
        // Dividing by the remaining time gives an even turn. With a twist of 20 and 200 ms left, a
        // step of 50 ms turns by 5; then 15 and 150 ms give 5 again. The branch above takes the
        // last step, so the divisor is greater than the step and the legs can't overshoot.
        _lowerRotZ += twist * milliseconds / _lowerRotDelay;
        _lowerRotDelay -= milliseconds;
    }
}

void QMBattleNetCharacter::showWeapon() {
    const bool body = tpModel && tpModel->visible;
    // Adornments aren't below the body in the scene tree, so they must be hidden separately.
    for (const Ref<QMBattleAdornment>& adornment : adornmentList) adornment->model->visible = body && model->visible;
    // Stands after the loop over the adornments, which must be hidden or shown for unarmed
    // characters as well.
    if (!currentWeapon) return;
    if (currentWeapon->tpModel) currentWeapon->tpModel->visible = body;
    // The first-person weapon is only ever switched on here. Hiding it is left to other code.
    if (currentWeapon->fpModel && fpModel && fpModel->visible) currentWeapon->fpModel->visible = true;
}

void QMBattleNetCharacter::playSteps() {
    // Squatting and slow movement are silent. The position is passed in each step, so the sound
    // can follow the character.
    if (isMoving() && !isSquatingDown() && !isMovingSlowly) characterSound->playStep(model->position(), model);
    else characterSound->stopStep();
}

// --- Playback of received status units ---------------------------------------------------------------------------

/// How fast to play back a remote player's movement; 1: real time. `lag`: by how many status units (regular records of
/// the player's state) the playback is behind.
static double chaseOf(double lag) {
    using Character = QMBattleNetCharacter;
    // Up to the lower threshold the speed is normal. Beyond it, the speed grows with the lag up to
    // a limit, and from the upper threshold on it grows at another rate without a limit, so that a
    // large backlog is worked off. With a ratio of 0.1, a lag of 3 units would give 2 * 0.1 + 1 =
    // 1.2.
    if (lag <= Character::LOW_SPEED_CHASE_MIN_SU_COUNT) return 1;
    if (lag < Character::LOW_SPEED_CHASE_MAX_SU_COUNT)
        return std::min((lag - 1) * Character::LOW_SPEED_CHASE_RATIO + 1, Character::MAX_LOW_SPEED_CHASE);
    return (lag - 1) * Character::HIGH_SPEED_CHASE_RATIO + 1;
}

// Moves `current`, the state being played back, one step towards `next`. `queue` holds the units
// after that and serves to measure how far the playback is behind.
void QMBattleNetCharacter::calculateNextSu(int32_t milliseconds, const Ref<StatusUnit>& next,
                                           const Ref<StatusUnit>& current, const std::deque<Ref<StatusUnit>>& queue) {
    _unheardMs = next ? 0 : _unheardMs + milliseconds;
    if (_unheardMs > SU_SYNC_FREQ) _movedDeltaPos = {}; // without new data, the character must not run on the spot
    if (!next || hp <= 0) return;
    // `deltaTime` is used as a point on the time line of the units. As `current` advances, this is
    // the time still left until `next`, not the full distance between two units.
    const int32_t span = next->deltaTime - current->deltaTime;
    const int32_t lag = (queue.empty() ? next : queue.back())->deltaTime - current->deltaTime;
    const double steps = double(lag) / SU_SYNC_FREQ;
    if (steps > WARNING_SU_COUNT) debugLine("lost time: " + toText(lag));
    // The share of the remaining way to cover now. With 100 ms left, a step of 50 ms at normal
    // speed covers half; the next step finds 50 ms left and covers the rest, so the speed is even.
    // Without time left, the character goes straight to the target.
    const double due = span > 0 ? milliseconds / double(span) * chaseOf(steps) : 1;
    // A share above 1 would carry the character past the target.
    const double ratio = std::min(due, 1.0);
    if (!next->hasPose()) return;

    const auto numberOf = [&](int slot) { return next->executorStatus(slot).toNumber(); };
    const Vector3 target{numberOf(StatusUnit::CHAPOSX), numberOf(StatusUnit::CHAPOSY), numberOf(StatusUnit::CHAPOSZ)};
    // Measured from where the model stands, so a deviation from the received path is corrected
    // along the way.
    _movedDeltaPos = (target - model->position()) * ratio;
    const Vector3 place = model->position() + _movedDeltaPos;
    const double pitch = GeometryUtil::toDegree(numberOf(StatusUnit::CHAROTX)),
                 yaw = GeometryUtil::toDegree(numberOf(StatusUnit::CHAROTZ));
    current->setExecutorStatus(StatusUnit::CHAPOSX, place.x);
    current->setExecutorStatus(StatusUnit::CHAPOSY, place.y);
    current->setExecutorStatus(StatusUnit::CHAPOSZ, place.z);
    // Units store radians, the character degrees. Wrapping the difference makes the turn take the
    // shorter way: from 350 to 10 degrees it is +20, not -340.
    current->setExecutorStatus(StatusUnit::CHAROTX,
                               GeometryUtil::toRad(rotateX + GeometryUtil::wrapDegrees(pitch - rotateX) * ratio));
    current->setExecutorStatus(StatusUnit::CHAROTZ,
                               GeometryUtil::toRad(rotateZ + GeometryUtil::wrapDegrees(yaw - rotateZ) * ratio));
    // Time advances by the same share as the position, which keeps the remaining time and the
    // remaining way in step for the next call.
    current->deltaTime += toInt32(ratio * span);
}

// --- Lives -------------------------------------------------------------------------------------------------------

void QMBattleNetCharacter::reborn(const Vector3& pos, double yaw, int32_t weaponID, int32_t newHp, int32_t newArmor) {
    for (const auto& [id, weapon] : weapons()) {
        weapon->deactive();
        weapon->restoreAmmo();
        weapon->resetAttachPoint();
    }
    for (const Ref<QMBattleAdornment>& adornment : adornmentList) adornment->resetAttachPoint();
    model->setPosition(pos);
    // View and legs start in the same direction, so the new life begins without a twist.
    rotateZ = _lowerRotZ = yaw;
    maxHp = newHp;
    maxArmor = newArmor;
    armor = newArmor;
    // Health must be restored before `changeWeapon`, which ignores characters without health.
    setHp(maxHp);
    changeWeapon(weaponID);
    // Movement left over from the previous life would make the character run on the spot.
    _movedDeltaPos = {};
    setIsJumping(false);
    isFiring = isMovingSlowly = isDead = false;
    _isDeadTimeCount = 0;
    showBodies(isFollowed());
    // Must be set before `resetNameboard`, which shows no plate for a character that has never
    // been reborn.
    hasReborn = true;
    resetNameboard();
    startIdle();
    startLowerIdle();
    if (isFollowed()) QMUIDataCollector::instance().addUIData(make<ChangeToData>(type));
    endFlash();
    debugLine("net player reborn: " + belongTo()->name());
}

void QMBattleNetCharacter::die(const std::string& animType) {
    if (isSquatingDown()) model->z += sizeHeight - sizeSquatHeight; // squatting had lowered the model into the ground
    for (const auto* players : {&tpUpperBodyAnimation, &tpLowerBodyAnimation})
        for (const Ref<QMBattleBodyAnimation>& player : *players) player->resetSpineRotation();
    startDie();
    playDeath(animType);
    isDying = true;
    _isDeadTimeCount = 0;
    // Lowering the health sets `isBeingAttacked`, so the flags are cleared after this call.
    setHp(0);
    isFiring = isReloading = isBeingAttacked = false;
    if (currentWeapon) currentWeapon->deactive();
    // The order matters: stopping the sounds after `playDie` would cut off the cry.
    characterSound->stopAll();
    if (type == CharacterConstants::TYPE_HUMAN) characterSound->playDie(model->position(), model);
    if (animType == "baotousi" && BloodSplashEffect::isOpen()) addEffect(make<BloodSplashEffect>(), {0, 0, 150});
    removeNameBoard();
    endFlash();
    QMBattleCharacter::die(animType);
}

void QMBattleNetCharacter::setHp(int32_t value) {
    // Only a loss counts as an attack; healing or an unchanged value leaves the flag as it is.
    if (value < hp) isBeingAttacked = true;
    hp = value;
    if (isFollowed()) sendHp();
}

void QMBattleNetCharacter::evilAbilityUpgrade(int32_t level, int32_t newMaxHp, int32_t newHp) {
    QMBattleCharacter::evilAbilityUpgrade(level, newMaxHp, newHp);
    // This sound is played without a position, unlike the healing sound in `personalRecover`,
    // which comes from the character.
    QMBattle::getInstance()->soundController->btlSysEffectSound->playEvilLevelUp();
    addEffect(make<GetItemEffect>(80, model), {});
}

void QMBattleNetCharacter::personalRecover(int32_t value) {
    QMBattleCharacter::personalRecover(value);
    QMBattle::getInstance()->soundController->btlSysEffectSound->playPersonalHumanHealing(model->position(), model);
    addEffect(make<HumanHealingEffect>(80, model), {});
}

// --- Weapons -----------------------------------------------------------------------------------------------------

void QMBattleNetCharacter::initWeapons(const Ref<PlayerBattleVO>& playerBattleVO) {
    QMBattleCharacter::initWeapons(playerBattleVO);
    const int64_t begin = Clock::runtimeMs();
    weapons().clear();
    for (int32_t index = 1; index <= 5; ++index) {
        const Ref<PackageVO> package = weaponPackages.getValue(toText(index));
        if (!package) continue;
        for (const Ref<WeaponVO>& row : {package->primaryWeapon, package->secondaryWeapon, package->meleeWeapon,
                                         package->grenade, package->flashBomb, package->somkeBomb}) {
            // Weapons are stored by id, not by package and slot, so one that occurs in several
            // packages is created once.
            if (!row || weapons().contains(row->id)) continue;
            const Ref<QMBattleWeapon> weapon = QMWeaponPoolUtil::instance().popWeapon(row, Ref(this));
            weapon->deactive();
            weapons()[row->id] = weapon;
        }
    }
    debugLine("init net character weapons cost:" + toText(Clock::runtimeMs() - begin));
}

void QMBattleNetCharacter::disposeWeapons() {
    const auto giveBack = [](const Ref<QMBattleWeapon>& weapon) {
        QMWeaponPoolUtil::instance().pushWeapon(weapon);
        if (weapon->model()) QMBattle::getInstance()->world->removeObject(weapon->model());
    };
    // The map is emptied before the weapons go back to the pool, so the character no longer refers
    // to weapons that others may take.
    for (const auto& [id, weapon] : std::exchange(weapons(), {})) giveBack(weapon);
    if (currentWeapon) giveBack(currentWeapon); // may be the bomb, which `weapons()` doesn't contain
}

// Finds or creates the weapon for a received id. The bomb comes from the pool on each call and
// isn't stored; other weapons outside the packages are added to the map and reused the next time.
Ref<QMBattleWeapon> QMBattleNetCharacter::weaponById(int32_t weaponID) {
    if (const auto known = weapons().find(weaponID); known != weapons().end()) return known->second;
    if (weaponID == QMBattleBomb::weaponTypeId) return QMWeaponPoolUtil::instance().getNetBombWeapon(Ref(this));
    const Ref<WeaponVO> row = PropConfig::instance().getCommodity(weaponID).as<WeaponVO>();
    return weapons()[weaponID] = QMWeaponPoolUtil::instance().popFromNetWeaponPool(row, Ref(this));
}

// Unlike the local character, this one deploys the weapon again even if it is already in hand.
void QMBattleNetCharacter::changeWeapon(int32_t weaponID) {
    if (hp <= 0 || isEvil()) return;
    const Ref<QMBattleWeapon> weapon = weaponById(weaponID);
    if (currentWeapon) {
        currentWeapon->deactive();
        startIdle();
    }
    currentWeapon = weapon;
    weapon->active();
    setState(STATE_DEPLOY);
    debugLine("net character change weapon! " + toText(weaponID));
    if (isFollowed()) QMUIDataCollector::instance().addUIData(make<ShowAmmoWeaponData>(weaponID));
    QMBattleCharacter::changeWeapon(weaponID);
}

// Replaces the entry for this id with a new, inactive weapon, which `changeWeapon` then finds by
// its id.
void QMBattleNetCharacter::createNewThrowingWeapon(const Ref<WeaponVO>& weaponVO) {
    const auto weapon = QMWeaponPoolUtil::instance().popFromNetThrowingWeaponPool(weaponVO, Ref(this));
    weapon->deactive();
    weapons()[weaponVO->id] = weapon;
}

// --- Name plate --------------------------------------------------------------------------------------------------

void QMBattleNetCharacter::initModel(const Ref<PlayerBattleVO>& playerBattleVO) {
    QMBattleCharacter::initModel(playerBattleVO);
    if (nameBoard) return;
    // A failed name plate is just counted for the statistics. The character remains usable, since
    // the other methods check `nameBoard` before they use it.
    try {
        createNameBoard();
    } catch (const std::exception& error) {
        RuntimeDataCollector::count(Code::BATTLE_ENTERFRAME_ERROR, QMGameEngine::getDay() + ".NetChaNameboardError" +
                                                                       toText(belongTo()->team()) + "." + error.what());
    }
}

void QMBattleNetCharacter::createNameBoard() {
    if (!QMBattle::getInstance()->playerController->localPlayer) throw Error("localPlayer null");
    // The plate starts with an empty texture, which `setNameboardTexture` replaces when the worker
    // has replied.
    requestPlate();
    const Ref<Material> material = Material::textured(make<TextureRef>());
    material->opaquePass = false;
    // Alpha goes up to 1, so no pixel reaches this threshold.
    material->alphaThreshold = 1.1;
    nameBoard = make<Sprite3D>(NAME_BOARD_WIDTH, NAME_BOARD_HEIGHT, material);
    nameBoard->alwaysOnTop = true;
    nameBoard->originY = 1;
    nameBoard->perspectiveScale = false;
}

/// Asks the rendering worker to draw the name plate. That worker replies with the texture's id.
void QMBattleNetCharacter::requestPlate(const std::optional<std::string>& text) {
    const int32_t team = belongTo()->team();
    // There are plate designs for teams 1 and 2 only; for other teams no texture is requested.
    if (team != 1 && team != 2) return;
    const int32_t kind =
        team == 1 ? BitmapTextureUploadData::TYPE_NAMEBOARD_1 : BitmapTextureUploadData::TYPE_NAMEBOARD_2;
    QMAssetsManager::instance().uploadBitmapTexure(kind, toInt32(belongTo()->bid()), text);
}

void QMBattleNetCharacter::setNameBoardText(const std::string& text) { requestPlate(text); }

void QMBattleNetCharacter::setNameboardTexture(int32_t textureId) {
    // A reply is ignored if the plate could not be created.
    if (nameBoard) nameBoard->material->texture = make<TextureRef>(textureId);
}

void QMBattleNetCharacter::removeNameBoard() {
    // Takes the plate out of the scene but keeps the object, so that `resetNameboard` can add it
    // again in the next life.
    if (nameBoard) QMBattle::getInstance()->world->removeObject(nameBoard);
}

bool QMBattleNetCharacter::isPartner() const {
    constexpr int32_t everyoneForHimself = 5;
    const QMBattle& battle = *QMBattle::getInstance();
    const Ref<QMBattleLocalPlayer>& local = battle.playerController->localPlayer;
    // The mode decides who is a partner. Until there is one, equal teams count as partners, except
    // in the mode where each player fights alone.
    if (battle.modeController && battle.modeController->mode)
        return battle.modeController->mode->isPartnership(local, belongTo());
    return local->team() == belongTo()->team() && battle.getModeIndex() != everyoneForHimself;
}

void QMBattleNetCharacter::resetNameboard() {
    if (!nameBoard) return;
    // The plate is shown only for living partners who have been reborn at least once. Call this
    // again when one of these conditions changes.
    if (hasReborn && hp > 0 && isPartner()) QMBattle::getInstance()->world->addObject(nameBoard);
    else removeNameBoard();
}

// --- Showing the character through walls -------------------------------------------------------------------------

void QMBattleNetCharacter::setCanBeSeenBehindWall(bool seen) {
    QMBattleCharacter::setCanBeSeenBehindWall(seen);
    if (!tpModel) return;
    for (const Ref<Node3D>& child : tpModel->children())
        if (const Ref<Skin> skin = child.as<Skin>()) skin->onTop = seen;
    // The material object outlives the highlight, so its red must be set back from 0.9 to 0.3 when
    // the highlight ends.
    invincibleMaterial->add.red = seen ? 0.9 : 0.3;
    wear(tpModel, seen ? invincibleMaterial : tpMaterial);
}

} // namespace qm
