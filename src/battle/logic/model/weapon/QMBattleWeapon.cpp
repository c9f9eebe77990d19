/*
 * Runs one weapon in a character's hands: its ammunition, crosshair, first-person animations,
 * sound and abilities. init() takes the weapon's record and builds the rest from it; active() and
 * deactive() bring the weapon into the hands and put it away, while update() finishes loading the
 * models, follows the holder, resizes the crosshair and drives the abilities. The holder is kept
 * as a weak reference and is locked anew where it is needed. Output goes two ways: records for the
 * HUD if the first-person camera follows the holder, and a network call with the round counts if
 * the holder is the local player.
 */
#include "battle/logic/model/weapon/QMBattleWeapon.h"

#include "battle/logic/controller/QMBattleCameraController.h"
#include "battle/logic/controller/QMBattleGameBoxController.h"
#include "battle/logic/controller/QMBattlePlayerController.h"
#include "battle/logic/model/ability/characterAbility/QMBattlePveAbility.h"
#include "battle/logic/model/ability/weaponAbility/QMBattleWeaponFireAbility.h"
#include "battle/logic/model/animation/weapon/QMBattleShootingWeaponFPAnimation.h"
#include "battle/logic/model/buff/QMBattleSpeedBuff.h"
#include "battle/logic/model/character/QMBattleCharacter.h"
#include "battle/logic/model/net/NetView.h"
#include "battle/logic/model/player/IQMBattlePlayer.h"
#include "battle/logic/QMBattle.h"
#include "battle/logic/sound/QMAimShootingWeaponSound.h"
#include "battle/logic/sound/QMC4Sound.h"
#include "battle/logic/sound/QMDaggerSound.h"
#include "battle/logic/sound/QMElectricGrenadeSound.h"
#include "battle/logic/sound/QMShotgunWeaponSound.h"
#include "battle/logic/sound/QMStabShootingWeaponSound.h"
#include "battle/protocol/frame/QMUIDataCollector.h"
#include "battle/protocol/frame/UIRecords.h"
#include "config/AbilityConfig.h"
#include "constants/BuffConstants.h"
#include "constants/CommodityTypeConstants.h"
#include "hub/QMDebugText.h"
#include "hub/QMGameEngine.h"
#include "mvc/vo/ability/AbilityVO.h"
#include "mvc/vo/commodity/BoxWeaponVO.h"
#include "mvc/vo/commodity/FrontSightVO.h"
#include "mvc/vo/commodity/WeaponVO.h"
#include "mvc/vo/player/PlayerVO.h"
#include "mvc/vo/VipVO.h"
#include "platform/scene/Skin.h"

namespace qm {

namespace {
/// Types of the buffs that give a type of weapon more clips (`clips`) and more rounds per clip (`capacity`); 0: none.
struct AmmoBuffs {
    int32_t clips, capacity;
};
// Bayonet rifles share the buffs of rifles. Types not listed, such as grenades, get {0, 0}, which
// makes restoreAmmo() skip the buffs.
AmmoBuffs ammoBuffsOf(int32_t type) {
    using Buff = BuffConstants;
    using Type = CommodityTypeConstants;
    switch (type) {
    case Type::PISTOL: return {Buff::zybl_danjia_shouqiang, Buff::zybl_ammo_shouqiang};
    case Type::SHOTGUN: return {Buff::zybl_danjia_sandan, Buff::zybl_ammo_sandan};
    case Type::SUBMACHINE: return {Buff::zybl_danjia_chongfeng, Buff::zybl_ammo_chongfeng};
    case Type::RIFLE:
    case Type::BAYONET_RIFLE: return {Buff::zybl_danjia_buqiang, Buff::zybl_ammo_buqiang};
    case Type::SNIPE: return {Buff::zybl_danjia_juji, Buff::zybl_ammo_juji};
    case Type::MACHINE: return {Buff::zybl_danjia_jiqiang, Buff::zybl_ammo_jiqiang};
    default: return {0, 0};
    }
}
} // namespace

QMBattleWeapon::QMBattleWeapon(const Ref<QMBattleCharacter>& holdBy) : _holdBy(holdBy) {}
QMBattleWeapon::~QMBattleWeapon() = default;

bool QMBattleWeapon::isFollowed() const {
    // Without the test of `holder`, a weapon that has no holder would count as followed whenever
    // the camera has no target.
    const Ref<QMBattleCharacter> holder = holdBy();
    return holder && QMBattle::getInstance()->cameraController->fpTarget() == holder;
}

bool QMBattleWeapon::isLocal() const { return QMBattle::getInstance()->playerController->isLocalPlayer(holdBy()); }

// The bid is copied as a number so that holdByBid() still answers after the holder is gone;
// without a holder the last value stays.
void QMBattleWeapon::takeHolderBid() {
    if (const Ref<QMBattleCharacter> holder = holdBy()) _holdByBid = toInt32(holder->belongTo()->bid());
}

// --- Life cycle --------------------------------------------------------------------------------------------------

void QMBattleWeapon::init(const Ref<WeaponVO>& weaponVO) {
    _vo = weaponVO;
    const Ref<QMBattleGameBoxController>& looks = QMBattle::getInstance()->gameboxController;
    _voBoxSpecial = looks->getBoxWeaponIfSet(_vo);
    _voBoxOrigin = looks->getWeaponIfSet(_vo);
    // The order matters: initModel() reads `_voShow`, which is created here, and restoreAmmo()
    // resets the abilities, so they must exist by then.
    initVOShow();
    initModel();
    initAbilities();
    initSlot();
    initSound();
    restoreAmmo();
}

void QMBattleWeapon::initVOShow() {
    _voShow = make<ShowWeaponVO>();
    // A generic lambda, so that one body can copy from both BoxWeaponVO and WeaponVO.
    const auto takeFrom = [this](const auto& look) {
        _voShow->id = look.id;
        _voShow->name = look.name;
        _voShow->mc = look.mc;
        _voShow->type = look.type;
        _voShow->fpAnim = look.fpAnim;
        _voShow->showAnim = look.showAnim;
    };
    // The look set by the game box wins over the other two. It hands over no effect type, so
    // `effectType` keeps the value a new ShowWeaponVO has.
    if (_voBoxSpecial) return takeFrom(*_voBoxSpecial);
    const WeaponVO& look = _voBoxOrigin ? *_voBoxOrigin : *_vo;
    takeFrom(look);
    _voShow->effectType = look.effectType;
}

void QMBattleWeapon::initAbilities() {
    // Old abilities are disposed of before the list is emptied, so that a second init() does not
    // leave them behind undisposed.
    for (const auto& ability : _abilities) ability->dispose();
    _abilities.clear();
    for (const Ref<AbilityVO>& row : AbilityConfig::instance().props.getValue(toText(_vo->id)).items())
        createAbility(row);
    // A second loop, run after all rows have been turned into abilities, so that an ability's
    // init() can already find the others by id or name.
    for (const auto& ability : _abilities) ability->init();

    initBurden();
}

void QMBattleWeapon::setHoldBy(const Ref<QMBattleCharacter>& holder) {
    // The buff was made for the former holder, so it has to be removed before initBurden()
    // replaces it. The new holder receives the new buff at the next active().
    if (const Ref<QMBattleCharacter> before = holdBy(); before && _burdenSpeedBuff)
        before->removeBuff(_burdenSpeedBuff); // the weapon's weight no longer slows its former holder
    _holdBy = holder;
    initBurden();
}

/// Creates the buff that slows the holder while a heavy weapon is in hand.
void QMBattleWeapon::initBurden() {
    const Ref<QMBattleCharacter> holder = holdBy();
    _burdenSpeedBuff = nullptr;
    if (!holder || !_vo) return;
    _burdenSpeedBuff = make<QMBattleSpeedBuff>(holder);
    // Only weight above `standardBurden` counts. With weight 30, standardBurden 20 and burden 100,
    // the excess is 10 and the rate 1 - 10 / 100 = 0.9. At weight 20 or less the rate is 1.
    const double tooMuch = std::max(_vo->weight - holder->standardBurden, 0.0);
    _burdenSpeedBuff->rate = tooMuch > 0 ? 1 - tooMuch / holder->burden : 1;
}

// Types other than these three keep the value `slot` already has. active() uses it as an index
// into the holder's clip counts.
void QMBattleWeapon::initSlot() {
    if (_vo->type == CommodityTypeConstants::GRENADE) slot = QMBattleCharacter::PACKAGE_SLOT_GRENADE;
    if (_vo->type == CommodityTypeConstants::FLASH_) slot = QMBattleCharacter::PACKAGE_SLOT_FLASH;
    if (_vo->type == CommodityTypeConstants::SMOG) slot = QMBattleCharacter::PACKAGE_SLOT_SMOKE;
}

void QMBattleWeapon::initSound() {
    const int32_t id = _vo->id;
    // The first match wins, so the tests go from a single id to broader kinds: the magnetic bomb
    // gets its own sound even if it also counts as a throwing weapon.
    if (id == CommodityTypeConstants::ID_MAGNETIC_BOMB) _weaponSound = make<QMElectricGrenadeSound>();
    else if (WeaponVO::isThorwingWeapon(id)) _weaponSound = make<QMRegularGrenadeSound>();
    else if (WeaponVO::isMeleeWeapon(id)) _weaponSound = make<QMDaggerSound>();
    else if (_vo->type == CommodityTypeConstants::BAYONET_RIFLE) _weaponSound = make<QMStabShootingWeaponSound>();
    else if (_vo->type == CommodityTypeConstants::SNIPE) _weaponSound = make<QMAimShootingWeaponSound>();
    else if (_vo->type == CommodityTypeConstants::SHOTGUN) _weaponSound = make<QMShotgunWeaponSound>();
    else if (WeaponVO::isC4(id)) _weaponSound = make<QMC4Sound>();
    else _weaponSound = make<QMShootingWeaponSound>();
    _weaponSound->init(_vo->soundType);
}

// Call this only while the holder exists. The crosshair is reset before it is shown, and the round
// counts are settled before showBullets() passes them on.
void QMBattleWeapon::active() {
    const Ref<QMBattleCharacter> holder = holdBy();
    holder->model->visible = true;
    takeHolderBid();
    _model->visible = true;
    // The holder may have changed since the models were built, and setHoldBy() does not touch the
    // bones, so the skins are attached again here.
    resetAttachPoint();
    resetSight();
    showSight();
    for (const auto& ability : _abilities) ability->active();
    if (isLocal() && WeaponVO::isThorwingWeapon(_vo->id)) { // the HUD shows the grenades left and the maximum
        // Grenades are counted in the holder's package, not in the weapon, so the numbers are
        // copied from there first. With 2 left of at most 3, showBullets() below gets 2 and 3.
        const int32_t pack = holder->curWeaponPacIndex();
        setBullets(holder->weaponClipNumber[pack][slot], holder->weaponClipCapacity[pack][slot]);
    }
    showBullets(clipBulletsNumber, remainingBulletsNumber);
    if (_burdenSpeedBuff) holder->addBuff(_burdenSpeedBuff);
    QMGameEngine::s().debugText->appendText("active weapon: " + toText(_vo->id));
}

// Abilities, sound and model are stopped before the test of the holder, because they have to stop
// even if the holder is already gone. dispose() relies on this too.
void QMBattleWeapon::deactive() {
    for (const auto& ability : _abilities) ability->deactive();
    if (const auto sound = soundAs<QMShootingWeaponSound>()) sound->stopDeploy();
    if (_model) _model->visible = false;
    const Ref<QMBattleCharacter> holder = holdBy();
    if (!holder) return;
    if (_burdenSpeedBuff) holder->removeBuff(_burdenSpeedBuff);
    hideSight();
}

void QMBattleWeapon::dispose() {
    // Has to come first: it still needs the sound and the abilities, which are released further
    // down.
    deactive();
    _inited = false;
    if (_model) _model->removeChildren();
    fpModel = tpModel = nullptr;
    if (_weaponSound) _weaponSound->stopAll();
    _weaponSound = nullptr;
    for (const auto& ability : _abilities) ability->dispose();
    disposeAnimation();
}

void QMBattleWeapon::update(double deltaTime) {
    // Tried on each update until the weapon's own models are loaded; after that the call returns
    // at once.
    initModels();
    updateModelPosition();
    updateSight(deltaTime);
    // Counts by index because createAbility() may append to the list during an update, which would
    // invalidate the iterators of a range loop.
    for (size_t i = 0; i < _abilities.size(); ++i) _abilities[i]->update(deltaTime);
}

// --- Abilities ---------------------------------------------------------------------------------------------------

Ref<QMBattleWeaponAbility> QMBattleWeapon::createAbility(const Ref<AbilityVO>& abilityVO) {
    const Ref<QMBattleWeaponAbility> ability = QMBattleWeaponAbility::create(abilityVO, Ref(this));
    // A null result is not stored, so the loops over `_abilities` need no null test. Calling
    // init() is left to the caller, as in initAbilities().
    if (ability) _abilities.push_back(ability);
    return ability;
}

// Returns the first match in order of creation, or null, which rpcAbility() passes on to its
// caller.
Ref<QMBattleWeaponAbility> QMBattleWeapon::getAbilityByID(int32_t id) const {
    for (const auto& ability : _abilities)
        if (ability->id == id) return ability;
    return {};
}

Ref<QMBattleWeaponAbility> QMBattleWeapon::getAbilityByName(std::string_view name) const {
    for (const auto& ability : _abilities)
        if (ability->name == name) return ability;
    return {};
}

void QMBattleWeapon::turn(bool on, const std::string& action) {
    for (size_t i = 0; i < _abilities.size(); ++i) _abilities[i]->turn(on, action);
}

// Shows a shot without firing one: the round counts stay as they are, and `type` makes no
// difference.
void QMBattleWeapon::attackOnce(int32_t /*type*/) { playFireAnimation(); }

int32_t QMBattleWeapon::rpcID() const { return _vo->id; }
Ref<IRPCAbility> QMBattleWeapon::rpcAbility(int32_t id) const { return getAbilityByID(id); }

// --- Ammunition --------------------------------------------------------------------------------------------------

void QMBattleWeapon::restoreAmmo() {
    const WeaponVO& weapon = *_vo;
    const Ref<PlayerVO>& player = QMGameEngine::s().chaPlayer;
    // A capacity of 0 would divide by zero, so it gives 0 clips. Fractions are dropped: 100 rounds
    // at 30 per clip make 3 clips.
    int32_t clips = weapon.clipCapacity > 0 ? weapon.getBulletsCarryingCapacity() / weapon.clipCapacity : 0;
    clipCapacity = weapon.clipCapacity;
    if (const AmmoBuffs buffs = ammoBuffsOf(weapon.type); player && buffs.clips) {
        // The clips were counted with the capacity before buffs. If a buff raises it from 30 to
        // 35, 3 clips give a reserve of 3 * 35 = 105 rounds instead of 90. The buffs are those of
        // `chaPlayer`, whoever holds the weapon.
        clips = toInt32(player->getBuffEffectByType(buffs.clips, clips));
        clipCapacity = toInt32(player->getBuffEffectByType(buffs.capacity, clipCapacity));
    }
    // The VIP bonus is counted in whole clips: a bonus of 1 turns 3 clips of 30 rounds into a
    // reserve of 120. Melee weapons, throwing weapons and C4 get none.
    if (player && player->vip && !WeaponVO::isMeleeWeapon(weapon.id) && !WeaponVO::isThorwingWeapon(weapon.id) &&
        !WeaponVO::isC4(weapon.id))
        clips += toInt32(player->vip->danxia);
    // The loaded clip comes on top of the reserve. For throwing weapons the second number is the
    // maximum instead, as in active().
    setBullets(clipCapacity, WeaponVO::isThorwingWeapon(weapon.id) ? clipCapacity : clips * clipCapacity);
    for (const auto& ability : _abilities) ability->reset();
}

// Only stores the counts; the HUD and the other players learn of them through showBullets().
void QMBattleWeapon::setBullets(int32_t clip, int32_t remaining) {
    clipBulletsNumber = clip;
    remainingBulletsNumber = remaining;
}

void QMBattleWeapon::showBullets(int32_t cb, int32_t rb) {
    // The two tests are independent. While the camera follows someone else, the local player's
    // counts are still sent but not shown, and those of the followed player are shown but not
    // sent.
    if (isLocal()) {
        const auto call = make<BulletSyncRPC>();
        call->bid = toInt32(holdBy()->belongTo()->bid());
        call->cb = cb;
        call->rb = rb;
        NetView::instance().call(call);
    }
    if (isFollowed()) QMUIDataCollector::show<UpdateBulletsData>(cb, rb);
}

// --- Crosshair ---------------------------------------------------------------------------------------------------

void QMBattleWeapon::showSight(int32_t index) {
    if (isFollowed()) QMUIDataCollector::show<WeaponSightShowData>(index);
}

void QMBattleWeapon::hideSight() {
    if (isFollowed()) QMUIDataCollector::show<WeaponSightHideData>();
}

void QMBattleWeapon::resetSight() {
    const auto fire = getAbilityByName(QMBattleWeaponAbility::FIRE).as<QMBattleWeaponFireAbility>();
    const Ref<QMBattleCharacter> holder = holdBy();
    // `haste` multiplies the interval, so smaller values make the crosshair recover faster: at 10
    // shots per second the interval is 1000 / 10 = 100 ms, and a haste of 0.5 makes it 50 ms.
    // Without a fire ability the interval is 10 ms before haste.
    const double haste = holder && holder->pveAbility ? holder->pveAbility->getFiringRate() : 1;
    resetFrontSight(sightSize(), _vo->frontSight->runningFireRecoverRate,
                    1000 / (fire ? fire->firingRate() : 100) * haste);
}

double QMBattleWeapon::sightSize() const {
    return _vo->currDurable <= WeaponVO::BROKEN_DURABILITY ? _vo->frontSight->size1 : _vo->frontSight->size0;
}

void QMBattleWeapon::resetFrontSight(double size, double restoreRate, double attackInterval) {
    // The size jumps to its rest value and a pending burst is dropped. `_postureMultiple` stays,
    // so the next updateSight() heads for the current posture again.
    _oriSize = _currentSize = size;
    _restoreRate = restoreRate;
    _attackInterval = attackInterval;
    _runningFireExpanding = false;
    _runningFireMultiple = 0;
    if (isFollowed()) QMUIDataCollector::show<WeaponSightResetData>(size);
}

// The first state that applies wins, so a holder who jumps while isMoving() holds gets the value
// for running, not the one for jumping.
double QMBattleWeapon::posture() const {
    const FrontSightVO& sight = *_vo->frontSight;
    const Ref<QMBattleCharacter> holder = holdBy();
    if (!holder) return sight.stand;
    if (holder->isSquatingDown()) return sight.squat;
    if (holder->isMovingSlowly) return sight.walk;
    if (holder->isMoving()) return sight.run;
    return holder->isJumping() || holder->isFalling ? sight.jump : sight.stand;
}

void QMBattleWeapon::runningFireExpand(double expandingMultiple) {
    // Valid for a single updateSight(), which clears the flag. The multiple replaces the spread of
    // the posture for that update and is not added to it.
    _runningFireExpanding = true;
    _runningFireMultiple = expandingMultiple;
}

void QMBattleWeapon::updateSight(double deltaTime) {
    // Both values are negative until resetFrontSight() has run, so there is nothing to resize
    // before that.
    if (_oriSize < 0 || _restoreRate < 0) return;
    const double spread = std::exchange(_runningFireExpanding, false) ? _runningFireMultiple : _postureMultiple;
    // With a rest size of 20 and a spread of 0.5, the target is 30.
    const double target = _oriSize * (1 + spread);
    if (target > _currentSize) {
        _currentSize = target;
    } else if (target < _currentSize) {
        // Widening is immediate, narrowing gradual. With a rest size of 20, a rate of 0.5 and an
        // interval of 100 ms, a frame of 20 ms takes off 0.5 * 20 * 20 / 100 = 2. The clamp below
        // keeps the size from passing the target.
        _currentSize -= _restoreRate * _oriSize * QMBattle::deltaMilisecond(deltaTime) / _attackInterval;
        if (_currentSize <= target) {
            _currentSize = target;
            return;
        }
    } else {
        return;
    }
    if (isFollowed()) QMUIDataCollector::show<WeaponSightSizeData>(_currentSize);
}

// --- Animations --------------------------------------------------------------------------------------------------

void QMBattleWeapon::playAnimation(const std::string& anim, double time, bool resetToStart, bool loop,
                                   double fadeTime) {
    // Nothing plays before checkAndInitAnimations() has succeeded. Both hands get the same clip
    // and time, which keeps a pair of weapons in step.
    if (!_attatchedAnimations || !_holdBy.alive()) return;
    for (const auto& animation : {fpAnimation, _fpLeftAnimation})
        if (animation) animation->playAnimation(fpAnim(), anim, time, resetToStart, loop, fadeTime);
}

void QMBattleWeapon::setAnimationTime(double time) {
    if (fpAnimation) fpAnimation->setAnimTime(time);
    if (_fpLeftAnimation) _fpLeftAnimation->setAnimTime(time);
}

void QMBattleWeapon::setAnimationTimePercent(double time) {
    if (fpAnimation) fpAnimation->setAnimTimePercent(time);
    if (_fpLeftAnimation) _fpLeftAnimation->setAnimTimePercent(time);
}

void QMBattleWeapon::updateAnimation() {
    if (fpAnimation) fpAnimation->update();
    if (_fpLeftAnimation) _fpLeftAnimation->update();
}

// Meant to be called again until it returns true. The flag is set only after each existing
// animation has been attached, so one failure makes the next call go through them all again. The
// left hand and the flashes are optional, `fpAnimation` is not.
bool QMBattleWeapon::checkAndInitAnimations() {
    if (_attatchedAnimations) return true;
    if (!fpAnimation) return false;
    for (const auto& animation : {fpAnimation, _fpLeftAnimation, fpFireEffectAnimation, fpLeftFireEffectAnimation})
        if (animation && !animation->Attach(animation->animationConfig)) return false;
    return _attatchedAnimations = true;
}

void QMBattleWeapon::disposeAnimation() {
    // The list holds pointers to the members, because a list of references by value would set only
    // copies to null.
    for (auto* animation : {&fpAnimation, &_fpLeftAnimation, &fpFireEffectAnimation, &fpLeftFireEffectAnimation}) {
        if (*animation) (*animation)->dispose();
        *animation = nullptr;
    }
    _attatchedAnimations = false;
}

void QMBattleWeapon::playFireAnimation() {
    const bool left = fireTurn == 2;
    if (const Ref<QMBattleCharacter> holder = holdBy())
        holder->playAnimation(left ? "teshukaiqiang" : "kaiqiang", _vo->animFireTime, true);
    // The holder has a separate clip for a shot from the left hand, but the flash uses the same
    // clip for both hands.
    showMuzzleFire(left, "kaiqiang");
}

void QMBattleWeapon::showMuzzleFire(bool left, const std::string& clip) {
    const Ref<Skin>& model = left ? fpLeftFireModel : fpFireModel;
    const Ref<QMBattleAnimation>& animation = left ? fpLeftFireEffectAnimation : fpFireEffectAnimation;
    if (!_attatchedAnimations || !model || !animation) return;
    model->visible = true;
    (left ? _leftFireShown : _fireShown) = true;
    animation->playAnimation(_vo->fpAnim, clip, _vo->animFireTime, true);
}

void QMBattleWeapon::hideMuzzleFire() {
    // The first call after a flash only clears the flag, and the second one hides the model.
    // Hiding it at once could remove the flash before it was drawn.
    if (!std::exchange(_fireShown, false) && fpFireModel) fpFireModel->visible = false;
    if (!std::exchange(_leftFireShown, false) && fpLeftFireModel) fpLeftFireModel->visible = false;
}

} // namespace qm
