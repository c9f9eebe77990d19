/*
 * Sets up a battle character from its configuration rows and its player's bonuses, and rebuilds it
 * when its type, role or side changes. Such a change switches the abilities off, stores the new
 * state and runs the whole init again, so init must be repeatable and replaces values set earlier.
 * Health changes are written here and passed to the HUD if the camera follows this character.
 * Motion state lives in the move ability; the accessors forward to it.
 */
#include "battle/logic/model/character/QMBattleCharacter.h"

#include "battle/logic/controller/QMBattleCameraController.h"
#include "battle/logic/controller/QMBattleModeController.h"
#include "battle/logic/controller/QMBattlePlayerController.h"
#include "battle/logic/mode/QMBattleMode.h"
#include "battle/logic/model/ability/characterAbility/QMBattleCharacterMoveAbility.h"
#include "battle/logic/model/ability/characterAbility/QMBattleEvilAbility.h"
#include "battle/logic/model/ability/characterAbility/QMBattlePveAbility.h"
#include "battle/logic/model/adornment/QMBattleAdornment.h"
#include "battle/logic/model/buff/QMBattleBuff.h"
#include "battle/logic/model/effect/particles/EvilTransformEffect.h"
#include "battle/logic/model/effect/particles/HealingEffect.h"
#include "battle/logic/model/effect/QMBattleNameplateHealth.h"
#include "battle/logic/model/net/NetView.h"
#include "battle/logic/model/player/IQMBattlePlayer.h"
#include "battle/logic/model/player/QMBattleLocalPlayer.h"
#include "battle/logic/model/player/QMBattleNetPlayer.h"
#include "battle/logic/model/scene/QMWorld.h"
#include "battle/logic/model/weapon/QMBattleWeapon.h"
#include "battle/logic/QMBattle.h"
#include "battle/logic/sound/QMEvilCharacterSound.h"
#include "battle/logic/sound/QMHumanCharacterSound.h"
#include "battle/protocol/frame/QMUIDataCollector.h"
#include "battle/protocol/frame/UIRecords.h"
#include "config/PropConfig.h"
#include "constants/BattleConstants.h"
#include "constants/BuffConstants.h"
#include "hub/QMGameEngine.h"
#include "mvc/vo/commodity/CharacterVO.h"
#include "mvc/vo/commodity/EvilVO.h"
#include "mvc/vo/player/PackageVO.h"
#include "mvc/vo/player/PlayerBattleVO.h"
#include "mvc/vo/player/PlayerVO.h"
#include "mvc/vo/room/RoomVO.h"
#include "mvc/vo/VipVO.h"
#include "platform/scene/collider/SkinCollider.h"
#include "platform/scene/effects/Sprite3D.h"
#include "platform/scene/Material.h"
#include "util/StateMachine.h"
#include "zgamenet/zgame/executor/io/rpc/RPC.h"

namespace qm {

QMBattleCharacter::QMBattleCharacter(const Ref<IQMBattlePlayer>& belongTo) : IQMBattleCharacter(belongTo) {
    // Done here and not in init, which runs again with each change of the body.
    buildStates();
}
QMBattleCharacter::~QMBattleCharacter() = default;

// Needs the owning player to be alive, as the weak link is followed without a test.
Ref<PlayerBattleVO> QMBattleCharacter::playerBattleInfo() const { return belongTo()->playerBattleInfo(); }

bool QMBattleCharacter::isFollowed() const {
    // Without a camera controller nobody counts as followed. The followed character need not be
    // the local player's.
    const Ref<QMBattleCameraController>& cameras = QMBattle::getInstance()->cameraController;
    return cameras && cameras->fpTarget().get() == this;
}

bool QMBattleCharacter::isLocalPlayer() const {
    return QMBattle::getInstance()->playerController->isLocalPlayer(*this);
}

// --- Set-up ------------------------------------------------------------------------------------------------------

void QMBattleCharacter::init(const Ref<PlayerBattleVO>& playerBattleVO) {
    // The order matters: initConfig loads the rows and base values that the later steps read, and
    // initBonusEffects builds on them. As the base values are assigned afresh, bonuses don't pile
    // up when init runs again.
    initConfig();
    initAbilities();
    initModel(playerBattleVO);
    initAnimations();
    initSound();
    initWeapons(playerBattleVO);
    initBonusEffects(playerBattleVO);
    initHightLight();
    initAdornments(playerBattleVO->adornments);
}

void QMBattleCharacter::initConfig() {
    const Ref<PlayerBattleVO> info = playerBattleInfo();
    const PlayerVO& player = *info->player;
    // Ids that are already set are kept, so a role chosen by changeRole survives the new init.
    if (!characterRoleID) characterRoleID = player.rid;
    if (!evilRoleID) evilRoleID = player.bcrid;
    characterVO = PropConfig::instance().characters.getValue(toText(characterRoleID));
    if (!characterVO) throw Error("characterVO: " + toText(player.rid));
    evilVO = PropConfig::instance().evils.getValue(toText(evilRoleID));
    // Both rows are required, whichever type the character has now, because it can change its type
    // later.
    if (!evilVO) throw Error("evilVO: " + toText(player.bcrid));

    const CharacterVO& row = *characterVO;
    runSpeed = row.runningSpeed * 0.85;
    baohuwuqi = 0;
    hangTime = row.hangTime;
    standardBurden = row.standardLoad;
    burden = row.load;
    armor = row.armor;
    damagePromotion = 0;
    maxHp = toInt32(row.life);
    hitStiffnessTime = row.stiffnessTime;
    hitStiffnessSlowRate = 0.2;
    squatMoveCoefficient = row.squatMoveCoefficient;
    fallHarmCoefficient = row.fallHarmCoefficient;
    anquangaodu = row.safeSpeed;
    sizeLength = row.characterLength;
    sizeWidth = row.characterWidth;
    sizeHeight = row.characterHeight;
    sizeSquatHeight = row.characterSquatHeight;
    invincibleTime = info->invincibleTime;
}

void QMBattleCharacter::initSound() {
    disposeSound();
    if (isEvil()) characterSound = make<QMEvilCharacterSound>(evilVO->soundType);
    else characterSound = make<QMHumanCharacterSound>(characterVO->soundType);
}

void QMBattleCharacter::initBonusEffects(const Ref<PlayerBattleVO>& playerBattleVO) {
    const PlayerVO& player = *playerBattleVO->player;
    const Ref<RoomVO>& room = QMBattle::getInstance()->room;
    armor = player.getBuffEffectByType(BuffConstants::zybl_armor, armor);
    // The buff on speed counts in rooms with `fightType` 0; without a room it is left out.
    if (room && room->fightType == 0) runSpeed = player.getBuffEffectByType(BuffConstants::zybl_speed, runSpeed);
    invincibleTime = player.getBuffEffectByType(BuffConstants::zybl_invinc, invincibleTime);
    baohuwuqi = player.getBuffEffectByType(BuffConstants::zybl_baohuwuqi, baohuwuqi);
    hasC4Tool = playerBattleVO->c4Tool;
    // Must stay below the buffs, which apply to players without VIP too. The VIP speed is a
    // percentage on top of the buffed speed: 17 with 10 percent becomes 18.7, while health and
    // armor are added as they are.
    if (!player.vip) return;
    maxHp += player.vip->hp;
    armor += player.vip->ac;
    runSpeed *= 1 + player.vip->mvSpdPercent / 100.0;
    damagePromotion += player.vip->dmgProPercent;
}

// --- Disposal ----------------------------------------------------------------------------------------------------

void QMBattleCharacter::dispose() {
    disposeSound();
    disposeModel();
    disposeWeapons();
    disposeAbilities();
    disposeAdornments();
}

void QMBattleCharacter::disposeSound() {
    // The sound is null on the first init, and again after a disposal.
    if (characterSound) characterSound->dispose();
    characterSound = {};
}

// --- Change of type, role and side -------------------------------------------------------------------------------

void QMBattleCharacter::changeBody() {
    _inited = false;
    // The weapon is deactivated and released before disposeWeapons clears the rest, so that
    // `currentWeapon` doesn't keep a disposed weapon.
    if (currentWeapon) currentWeapon->deactive();
    currentWeapon = {};
    disposeWeapons();
    init(playerBattleInfo());
}

void QMBattleCharacter::changeType(int32_t newType) {
    // The abilities are switched off while the old type is still set; `type` must then change
    // before changeBody, because init chooses the sound by it.
    deactiveAbilities();
    type = newType;
    changeBody();

    const bool followed = isFollowed();
    // A followed character that becomes infected is announced on the HUD, since its own body isn't
    // in the picture; others get a sound and an effect at their model. A change to a human type
    // shows neither.
    if (isEvil() && followed) {
        QMUIDataCollector::instance().addUIData(make<ChangeToData>(type));
    } else if (isEvil()) {
        characterSound->playTransform(model->position(), model);
        addEffect(make<EvilTransformEffect>(model), {});
    }
    if (isLocalPlayer()) {
        auto call = make<ChangeTypeRPC>();
        call->bid = toInt32(belongTo()->bid());
        call->characterType = type;
        // Read after changeBody, so it is the speed of the new body with its bonuses.
        call->moveSpeed = runSpeed;
        NetView::instance().call(call);
    }
    showBodies(followed);
}

void QMBattleCharacter::changeRole(int32_t id, int32_t newType, int32_t newHp, int32_t newArmor) {
    // Must precede changeType, whose init loads `evilVO` by this id. For a human type the id is
    // not stored.
    if (CharacterConstants::isEvil(newType)) evilRoleID = id;
    changeType(newType);
    // Set after changeType, because its init overwrites both with values from the configuration.
    maxHp = newHp;
    armor = newArmor;
    writeHp(newHp); // also updates the HUD
    if (isLocalPlayer()) QMBattle::getInstance()->playerController->localPlayer->moveAsHeld();
    QMBattle::getInstance()->modeController->mode->handleChangeRole(toInt32(belongTo()->bid()), id, newType, newHp, 0);
    debugLine("character change Role: name: " + playerBattleInfo()->player->name + " id: " + toText(id) +
              " type : " + toText(newType) + " hp: " + toText(newHp));
}

void QMBattleCharacter::changeSide() {
    deactiveAbilities();
    // The side changes between switching off the abilities and the rebuild, so init already works
    // with the new side. Unlike changeType, this sends no RPC.
    playerBattleInfo()->changeSide();
    changeBody();
}

// --- Health ------------------------------------------------------------------------------------------------------

void QMBattleCharacter::writeHp(int32_t value) {
    hp = value;
    // Raises the maximum if needed but never lowers it: 120 hp with a maximum of 100 makes both
    // 120.
    maxHp = std::max(maxHp, hp);
    if (isFollowed()) sendHp();
}

void QMBattleCharacter::sendHp(bool heal) const {
    QMUIDataCollector::instance().addUIData(make<UpdateHpData>(hp, toInt32(armor), maxHp, maxArmor, heal));
}

void QMBattleCharacter::evilAbilityUpgrade(int32_t level, int32_t newMaxHp, int32_t newHp) {
    evilAbility->setLevel(level);
    // Adds the growth of the maximum, so it must run before `maxHp` is overwritten: going from
    // 1000 to 1200 adds 200.
    evilAbility->hp += newMaxHp - maxHp;
    maxHp = newMaxHp;
    hp = newHp;
}

// `value` is the new health, not the amount healed, and `maxHp` stays as it is. The effect and the
// nameplate are for characters seen from outside, so the local player gets just the sound and the
// HUD update.
void QMBattleCharacter::evilHpRecover(int32_t value) {
    hp = value;
    characterSound->playHeal(model->position(), model);
    if (!isLocalPlayer()) {
        const Vector3 middle{0, 0, sizeHeight / 2};
        addEffect(make<HealingEffect>(1, model, middle), middle);
        if (_nameplate) _nameplate->setWink(true);
    }
    if (isFollowed()) sendHp(true);
}

// Takes the new total as well, and leaves the HUD alone.
void QMBattleCharacter::personalRecover(int32_t value) { hp = value; }

void QMBattleCharacter::addEffect(const Ref<ParticleEffect>& effect, const Vector3& offset) const {
    // `offset` counts from the feet, where the model has its origin.
    effect->setPosition(model->position() + offset);
    QMBattle::getInstance()->world->addParticleEffect(effect);
}

// --- Motion ------------------------------------------------------------------------------------------------------

double QMBattleCharacter::speed() const { return runSpeed * speedPlus * (pveAbility ? pveAbility->getMoveSpeed() : 1); }

// Squatting uses the full squat height, standing 95 percent of the body height: 100 gives 95.
double QMBattleCharacter::getEyeHeight() const { return isSquatingDown() ? sizeSquatHeight : sizeHeight * 0.95; }

// Without a move ability the character counts as standing still, and the setters below do nothing.
bool QMBattleCharacter::isJumping() const { return _move && _move->isJumping; }
bool QMBattleCharacter::isMoving() const { return _move && _move->isMoving; }
bool QMBattleCharacter::isSquatingDown() const { return _move && _move->isSquatingDown; }
Vector3 QMBattleCharacter::curMoveSpeed() const { return _move ? _move->currentMoveSpeed : Vector3{}; }

void QMBattleCharacter::setIsJumping(bool jumping) {
    if (_move) _move->isJumping = jumping;
}
void QMBattleCharacter::setIsMoving(bool moving) {
    if (_move) _move->isMoving = moving;
}
void QMBattleCharacter::setIsSquatingDown(bool squating) {
    if (_move) _move->isSquatingDown = squating;
}

void QMBattleCharacter::beRepelled(const Vector3& push) {
    Vector3 centre = model->position();
    // The collision test works from the middle of the body, whereas the model's origin is at the
    // feet.
    centre.z += (isSquatingDown() ? sizeSquatHeight : sizeHeight) / 2;
    QMWorld& world = *QMBattle::getInstance()->world;
    // Searches 20 units wider than the collider, so that meshes just beyond its edge are included.
    const double reach = sizeWidth + 20;
    const std::vector<Ref<Node3D>>& meshes = world.getCollision(centre, push, reach, reach, reach);
    Vector3 destination;
    world.getCollider(sizeWidth, sizeWidth, sizeWidth)->calculateDestination(centre, push, meshes, destination);
    // The height is not copied: `destination` belongs to the middle of the body and would lift the
    // feet by half its height.
    model->x = destination.x;
    model->y = destination.y;
}

// Places the feet at the given point directly, without a collision test.
void QMBattleCharacter::pullBack(double x, double y, double z) { model->setPosition({x, y, z}); }

bool QMBattleCharacter::getRadioGender() const {
    // Uses the player's own `rid` and not `characterRoleID`. A missing row, or any value other
    // than "female", counts as male.
    const Ref<CharacterVO> row = PropConfig::instance().characters.getValue(toText(playerBattleInfo()->player->rid));
    return !row || row->radio != "female";
}

} // namespace qm
