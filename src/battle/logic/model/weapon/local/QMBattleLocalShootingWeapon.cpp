/*
 * Runs a gun of the local player from the shot through the ejected shell to the reload.
 * `fireCalculate` is the centre: it settles the burst count, has `setupHitPropose` trace the
 * bullet and pass the hits to the holder, then widens the crosshair, takes a round from the clip
 * and attacks. `init` must run first, because it makes the cool-down timer and picks the
 * right-click ability, which other methods use without a null check. `update` keeps the shells'
 * starting point on the weapon and times the reload for the animations. The shells are a fixed set
 * made by `addBulletEffect` and used in turn.
 */
#include "battle/logic/model/weapon/local/QMBattleLocalShootingWeapon.h"

#include "battle/logic/assets/QMAssetsManager.h"
#include "battle/logic/controller/QMBattleEffectController.h"
#include "battle/logic/model/ability/characterAbility/QMBattlePveAbility.h"
#include "battle/logic/model/ability/weaponAbility/QMBattleWeaponAimAbility.h"
#include "battle/logic/model/ability/weaponAbility/QMBattleWeaponFireAbility.h"
#include "battle/logic/model/ability/weaponAbility/QMBattleWeaponMeleeAbility.h"
#include "battle/logic/model/ability/weaponAbility/QMBattleWeaponReloadAbility.h"
#include "battle/logic/model/ability/weaponAbility/QMBattleWeaponWarmUpAbility.h"
#include "battle/logic/model/animation/weapon/QMBattleShootingWeaponBulletFPAnimation.h"
#include "battle/logic/model/character/QMBattleCharacter.h"
#include "battle/logic/model/scene/QMWorld.h"
#include "battle/logic/model/weapon/calculator/QMBattleWeaponDeviationCalculator.h"
#include "battle/logic/model/weapon/calculator/QMBattleWeaponShootCalculator.h"
#include "battle/logic/QMBattle.h"
#include "battle/logic/sound/QMShootingWeaponSound.h"
#include "battle/protocol/frame/QMUIDataCollector.h"
#include "battle/protocol/frame/UIRecords.h"
#include "mvc/vo/ability/AbilityVO.h"
#include "mvc/vo/commodity/BoxWeaponVO.h"
#include "mvc/vo/commodity/FrontSightVO.h"
#include "mvc/vo/commodity/WeaponVO.h"
#include "platform/loop/Timer.h"
#include "platform/scene/Camera.h"
#include "platform/scene/Material.h"
#include "platform/scene/Skin.h"
#include "platform/services/Random.h"

namespace qm {

QMBattleLocalShootingWeapon::QMBattleLocalShootingWeapon(const Ref<QMBattleCharacter>& holdBy)
    : QMBattleLocalWeapon(holdBy) {}
QMBattleLocalShootingWeapon::~QMBattleLocalShootingWeapon() = default;

// --- Life cycle --------------------------------------------------------------------------------------------------

void QMBattleLocalShootingWeapon::init(const Ref<WeaponVO>& vo) {
    QMBattleLocalWeapon::init(vo);
    runningFireCnt = 0;
    // The timer runs once for 500 ms. Since `fireCalculate` resets and restarts it, it completes
    // only when no shot has come for that long, and then clears the click count.
    _coolDownTimer = make<Timer>(PAUSE, 1);
    _coolDownTimer->addEventListener(Timer::TIMER_COMPLETE, bind(this, &QMBattleLocalShootingWeapon::onCooledDown));
    // Without a fire ability the calculator stays uninitialised. `setupHitPropose` returns early
    // in that case, so it isn't asked for a direction.
    if (const auto fire = fireAbility()) _deviationCalculator->init(fire);
    _rightClickAbility = findRightClickAbility();
}

Ref<QMBattleWeaponFireAbility> QMBattleLocalShootingWeapon::fireAbility() const {
    return getAbilityByName(QMBattleWeaponAbility::FIRE).as<QMBattleWeaponFireAbility>();
}

/// The ability for the right mouse button: spinning up the barrel, stabbing or aiming.
Ref<QMBattleWeaponAbility> QMBattleLocalShootingWeapon::findRightClickAbility() {
    // The order is a priority: a weapon that has both a warm-up and an aim ability gets the
    // warm-up.
    for (const char* name :
         {QMBattleWeaponAbility::WARMUP, QMBattleWeaponAbility::SPECIAL_MELEE, QMBattleWeaponAbility::AIM})
        if (const auto ability = getAbilityByName(name)) return ability;
    // A plain ability stands in when none of the three exists, so `active` and
    // `useRightClickAbility` can call it without a null check.
    return make<QMBattleWeaponAbility>(Ref<QMBattleWeapon>(this));
}

void QMBattleLocalShootingWeapon::active() {
    QMBattleLocalWeapon::active();
    // Taking up the gun starts with the right-click ability switched off, so no aiming or spinning
    // carries over from its last use.
    _rightClickAbility->deactive();
}

void QMBattleLocalShootingWeapon::deactive() {
    QMBattleLocalWeapon::deactive();
    runningFireCnt = 0;
    if (const auto sound = soundAs<QMShootingWeaponSound>()) sound->stopReload();
}

void QMBattleLocalShootingWeapon::dispose() {
    QMBattleLocalWeapon::dispose();
    // The timer is missing if `init` hasn't run. Resetting it before it is dropped keeps a pending
    // completion from calling back into a disposed weapon.
    if (_coolDownTimer) _coolDownTimer->reset();
    _coolDownTimer = nullptr;
    _deviationCalculator->dispose();
    for (const auto& animation : _bulletAnimationVec) animation->dispose();
    _bulletAnimationVec.clear();
    _bullets.clear();
}

void QMBattleLocalShootingWeapon::update(double deltaTime) {
    QMBattleLocalWeapon::update(deltaTime);
    // The node follows the weapon model each step, so that `playFireAnimation` can read from it
    // where a shell has to start.
    if (_bulletModel) _bulletModel->setTransform(_model->transform());
    const Ref<QMBattleCharacter> holder = holdBy();
    const bool loads = holder && holder->state() == QMBattleCharacter::STATE_RELOAD;
    // Any state other than reloading sets the time back to 0, so the next reload counts from its
    // beginning.
    _reloadStatusTimer = loads ? _reloadStatusTimer + QMBattle::deltaMilisecondFloat(deltaTime) : 0;
    _lastShoot -= QMBattle::deltaMilisecond(deltaTime);
}

// --- Control -----------------------------------------------------------------------------------------------------

bool QMBattleLocalShootingWeapon::checkIfCanFire() {
    if (clipBulletsNumber > 0) return true;
    // The click needs both an empty clip and an empty reserve. With 0 in the clip and 30 in
    // reserve the method returns false silently, as a reload is still possible.
    if (remainingBulletsNumber <= 0)
        if (const auto sound = soundAs<QMShootingWeaponSound>()) sound->playEmpty(_model->position(), _model);
    return false;
}

bool QMBattleLocalShootingWeapon::checkIfCanReload() {
    return clipBulletsNumber < vo()->clipCapacity && remainingBulletsNumber > 0;
}

void QMBattleLocalShootingWeapon::useRightClickAbility(bool on) {
    // Durability matters only for aiming. A worn-out gun can still spin up its barrel or stab.
    const bool aims = _rightClickAbility.as<QMBattleWeaponAimAbility>() != nullptr;
    if (aims && vo()->currDurable <= WeaponVO::BROKEN_DURABILITY) return;
    _rightClickAbility->turn(on);
}

int32_t QMBattleLocalShootingWeapon::calculateReloadTime() const {
    const auto reload = getAbilityByName(QMBattleWeaponAbility::RELOAD).as<QMBattleWeaponReloadAbility>();
    return reload ? toInt32(reload->reloadTime()) : 0;
}

// --- A shot ------------------------------------------------------------------------------------------------------

void QMBattleLocalShootingWeapon::fireCalculate(bool randomShoot) {
    if (const auto sound = soundAs<QMShootingWeaponSound>()) sound->playFire(_model->position(), _model);
    ++_clickCount;
    _coolDownTimer->reset();
    _coolDownTimer->start();

    // A count of 0 doesn't mean that the crosshair has closed again. A new burst that begins while
    // it is still open continues from the count that matches its size, instead of from the first
    // shot's accuracy.
    if (runningFireCnt == 0) runningFireCnt = burstFromSight();
    setupHitPropose(QMBattle::getInstance()->world, runningFireCnt + 1, randomShoot);
    const FrontSightVO& sight = *vo()->frontSight;
    // The logarithm makes later shots widen the crosshair less. At a count of 0 it is ln 1 = 0 and
    // only the coefficient remains; at 3 it is ln 4, about 1.39.
    runningFireExpand(std::log(runningFireCnt + 1) * sight.runningFireLn + sight.runningFireCoefficient);
    // An `ammoNumber` of -1 marks a weapon whose shots don't use up the clip. The HUD is told
    // afterwards, so it shows the number that is left.
    if (!INFINITE_BULLETS && vo()->ammoNumber != -1) --clipBulletsNumber;
    QMUIDataCollector::show<UpdateBulletsData>(clipBulletsNumber, remainingBulletsNumber);
    attackOnce();
    // Converts shots per second to the ms between two shots: a rate of 10 gives 100.
    if (const auto fire = fireAbility()) _lastShoot = 1000 / fire->firingRate();
}

/// The number of shots in a burst that would widen the crosshair to its current size.
int32_t QMBattleLocalShootingWeapon::burstFromSight() const {
    const FrontSightVO& sight = *vo()->frontSight;
    const double open = _currentSize / sightSize() - 1;
    // Written as a negation so that NaN, which 0 / 0 yields for a crosshair size of 0, also counts
    // as closed. The small tolerance absorbs rounding.
    if (!(open > 0.001)) return 0;
    const auto fire = fireAbility();
    const bool single = !fire || !static_cast<const FireAbilityVO&>(*fire->vo).canRunningFire;
    const double spread = open - sight.runningFireCoefficient - (single ? 0 : posture());
    // Solves the logarithmic widening for the count. With a crosshair at 1.5 times its base size,
    // a coefficient of 0.1, a `runningFireLn` of 0.2 and a posture of 0, the spread is 0.4 and
    // exp(2) = 7.39, which gives 7, or 8 for a gun without running fire.
    const int32_t count = toInt32(std::exp(spread / sight.runningFireLn)) + (single ? 1 : 0);
    // The burst can't be longer than the clip less the coming shot. The inner `max` keeps the
    // upper bound from going below 0 for an empty capacity, which `std::clamp` doesn't allow.
    return std::clamp(count, 0, std::max(vo()->clipCapacity - 1, 0));
}

void QMBattleLocalShootingWeapon::setupHitPropose(const Ref<QMWorld>& world, int32_t n, bool randomShoot) {
    const auto fire = fireAbility();
    if (!fire) return;
    const Ref<QMBattleCharacter> holder = holdBy();
    const double radius = static_cast<const FireAbilityVO&>(*fire->vo).bulletVolome;
    const Vector3 eye = world->camera()->position();
    Vector3 direction;
    _deviationCalculator->calculateDirection(n, direction, randomShoot);
    HitRecords hits;
    QMBattleWeaponShootCalculator::fireCalculate(eye, direction, *world->getCollider(radius, radius, radius),
                                                 holder->model, hits);
    holder->setupHitPropose(hits);
    if (WeaponVO::isLaserWeapon(voShow()->id)) {
        const Vector3 muzzle = QMBattleWeaponFireAbility::laserMuzzle(eye, holder->model->rotationZ);
        QMBattleEffectController& effects = *QMBattle::getInstance()->effectController;
        // Without a hit the beam is given just its direction. With hits it runs to the position of
        // the last record.
        if (hits.empty()) effects.addLaserEffect(muzzle, direction, 3333);
        else effects.addLaserEffect2(muzzle, hits.back()->hitPos);
    }
    // Comes last, because the laser above still reads the records.
    restoreHits(hits);
}

// --- Shells ------------------------------------------------------------------------------------------------------

void QMBattleLocalShootingWeapon::addBulletEffect(const Ref<WeaponVO>& vo) {
    QMAssetsManager& assets = QMAssetsManager::instance();
    const Ref<QMAsset> asset = assets.effectModelAssets.getValue(vo->mc + "Bullet");
    // A weapon without a shell model gets no shells. `_bullets` then stays empty, and
    // `playFireAnimation` skips the ejection.
    if (!asset || asset->modelList.empty()) return;
    Ref<Skin> shell;
    // If the model has several skins, the last one becomes the shell.
    for (const Ref<Mesh>& mesh : asset->modelList.front()->modelList)
        if (const Ref<Skin> skin = mesh.as<Skin>()) shell = skin;
    if (!shell) return;

    _bulletModel = make<Node3D>();
    // The clones are made in advance and hidden, so a shot only has to move and show one.
    for (int32_t i = 0; i < BULLET_OBJECT_NUM; ++i) {
        const Ref<Skin> skin = shell->clone<Skin>();
        if (!skin->surfaces.empty() && !skin->surfaces.front().material)
            skin->setMaterial(Material::textured(assets.effectATFResourceAssets.getValue("bullet")));
        skin->visible = false;
        const auto animation = make<QMBattleShootingWeaponBulletFPAnimation>();
        animation->init(vo->mc + "Bullet_fp", skin);
        _bulletAnimationVec.push_back(animation);
        _bullets.push_back(skin);
    }
    QMBattle::getInstance()->world->addObject(_bulletModel);
}

void QMBattleLocalShootingWeapon::playFireAnimation() {
    QMBattleLocalWeapon::playFireAnimation();
    if (_bullets.empty()) return;
    // Walks the shells in a ring. The first shot takes index 1, the 15th takes 0, and the 16th
    // takes index 1 again, so the shell that was ejected longest ago is reused.
    _bulletRound = (_bulletRound + 1) % BULLET_OBJECT_NUM;
    const size_t round = static_cast<size_t>(_bulletRound);
    const Ref<Skin>& shell = _bullets[round];
    // Copies the transform at the moment of the shot. Later moves of the weapon change
    // `_bulletModel` but not the shell.
    shell->setTransform(_bulletModel->transform());
    shell->visible = true;
    QMBattle::getInstance()->world->addObject(shell);
    const auto& animation = _bulletAnimationVec[round];
    // Picks one of the numbered clips: with three clips and a random value of 0.7, 2.1 is cut to 2
    // and `kaiqiang2` plays. The duration varies too; a value of 0.5 makes it 1.9 times
    // `animFireTime`.
    const int32_t clip = toInt32(Random::random() * animation->animCnt);
    animation->playAnimation("bullet", "kaiqiang" + toText(clip), vo()->animFireTime * (1 + Random::random() * 1.8),
                             true);
}

void QMBattleLocalShootingWeapon::updateBulletEffect() {
    for (const auto& animation : _bulletAnimationVec) animation->update();
}

// --- Reloading ---------------------------------------------------------------------------------------------------

void QMBattleLocalShootingWeapon::playReload(double seconds) const { holdBy()->playAnimation("huanzidan", seconds); }
void QMBattleLocalShootingWeapon::playPreReloadAnimation() { playReload(vo()->animReloadTime * 2); }
void QMBattleLocalShootingWeapon::playPostReloadAnimation() { playReload(vo()->animReloadTime); }

void QMBattleLocalShootingWeapon::playReloadAnimation(double /*deltaTime*/) {
    const double clip = vo()->animReloadTime, seconds = calculateReloadTime() / 1000.0;
    // The reload time is in seconds here and the timer in ms, so the factor 500 takes half of the
    // sum. For a reload of 3 s and a clip of 1 s the switch comes at 2000 ms: before it the clip
    // plays at its normal length, afterwards at double length.
    playReload(_reloadStatusTimer < 500 * (seconds + clip) ? clip : clip * 2);
}

} // namespace qm
