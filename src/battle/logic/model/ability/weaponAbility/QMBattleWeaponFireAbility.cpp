/*
 * Turns a held trigger into bursts of shots. `turn` and `update` call `press`, which starts a
 * burst when the holder and the clip allow it; `checkFire` then adds a shot whenever `_timer` has
 * run out, or ends the burst. Each shot passes through `fire`, which plays it, sets the timers,
 * spends a round and shows the effects. Hits are computed only on the local holder's client, while
 * shots of other players just play and count down their rounds. `_fireCnt`, the shot's number
 * within the burst, feeds both the deviation and the view's shake.
 */
#include "battle/logic/model/ability/weaponAbility/QMBattleWeaponFireAbility.h"

#include "battle/logic/controller/QMBattleCameraController.h"
#include "battle/logic/controller/QMBattleEffectController.h"
#include "battle/logic/controller/QMBattlePlayerController.h"
#include "battle/logic/model/ability/characterAbility/QMBattlePveAbility.h"
#include "battle/logic/model/animation/QMBattleAnimation.h"
#include "battle/logic/model/camera/QMBattleFirstPersonCamera.h"
#include "battle/logic/model/character/QMBattleCharacter.h"
#include "battle/logic/model/effect/QMBattleTrajectoryEffect.h"
#include "battle/logic/model/scene/QMWorld.h"
#include "battle/logic/model/weapon/calculator/QMBattleWeaponDeviationCalculator.h"
#include "battle/logic/model/weapon/calculator/QMBattleWeaponShootCalculator.h"
#include "battle/logic/model/weapon/QMBattleWeapon.h"
#include "battle/logic/QMBattle.h"
#include "battle/logic/sound/QMShootingWeaponSound.h"
#include "mvc/vo/ability/AbilityVO.h"
#include "mvc/vo/commodity/BoxWeaponVO.h"
#include "mvc/vo/commodity/FrontSightVO.h"
#include "mvc/vo/commodity/WeaponCoefficientVO.h"
#include "mvc/vo/commodity/WeaponVO.h"
#include "platform/scene/Camera.h"
#include "platform/scene/Skin.h"
#include "platform/services/Random.h"

namespace qm {

QMBattleWeaponFireAbility::QMBattleWeaponFireAbility(const Ref<QMBattleWeapon>& weapon)
    : QMBattleWeaponAbility(weapon), _deviationCalculator(make<QMBattleWeaponDeviationCalculator>()) {}
QMBattleWeaponFireAbility::~QMBattleWeaponFireAbility() = default;

// Takes the first fire ability in the weapon's list, whatever its name.
Ref<QMBattleWeaponFireAbility> QMBattleWeaponFireAbility::of(const QMBattleWeapon& weapon) {
    for (const Ref<QMBattleWeaponAbility>& ability : weapon.abilities())
        if (const auto trigger = ability.as<QMBattleWeaponFireAbility>()) return trigger;
    return {};
}

// --- Numbers from the table --------------------------------------------------------------------------------------

const FireAbilityVO& QMBattleWeaponFireAbility::fireRow() const { return row<FireAbilityVO>(); }

double QMBattleWeaponFireAbility::firingRate() const {
    const Ref<QMBattleCharacter> owner = holder();
    // The holder's PvE ability scales the rate: 10 shots a second with a factor of 1.5 give 15. A
    // weapon without a holder has the plain rate of its row.
    return fireRow().firingRate * (owner && owner->pveAbility ? owner->pveAbility->getFiringRate() : 1);
}
double QMBattleWeaponFireAbility::damage() const { return fireRow().harmfulness; }
double QMBattleWeaponFireAbility::attenuation() const { return fireRow().attenuation; }
double QMBattleWeaponFireAbility::attackingDomain() const { return fireRow().attackingDomain; }
// This and the three bonuses below need `weaponCoefficients` to be set in the gun's row.
double QMBattleWeaponFireAbility::lossRate() const { return fireRow().weaponCoefficients->lossRate; }
double QMBattleWeaponFireAbility::headShotBonus() const { return fireRow().weaponCoefficients->headShotBonus; }
double QMBattleWeaponFireAbility::upBodyShotBonus() const { return fireRow().weaponCoefficients->upBodyShotBonus; }
double QMBattleWeaponFireAbility::lowBodyShotBonus() const { return fireRow().weaponCoefficients->lowBodyShotBonus; }

// --- Life cycle --------------------------------------------------------------------------------------------------

void QMBattleWeaponFireAbility::init() {
    QMBattleWeaponAbility::init();
    _canRunningFire = fireRow().canRunningFire;
    _deviationCalculator->init(Ref(this));
    // A pair of weapons begins with the right hand; 0 switches the alternation in `fire` off.
    _fireTurn = WeaponVO::isDoubleWeapon(held().vo()->id) ? 1 : 0;
    for (const Ref<Skin>& fire : {held().fpFireModel, held().fpLeftFireModel})
        if (fire) fire->visible = false;
}

void QMBattleWeaponFireAbility::deactive() {
    QMBattleWeaponAbility::deactive();
    // Must precede `stop`, which copies it to `isTurnOn`; otherwise the next update would press
    // the trigger again.
    _triggerHeld = false;
    stop();
    // A remembered shot outlives `stop`, so it has to be dropped separately or a gun put away
    // could still fire it.
    forgetCalls();
}

void QMBattleWeaponFireAbility::dispose() {
    _deviationCalculator->dispose();
    QMBattleWeaponAbility::dispose();
}

void QMBattleWeaponFireAbility::turn(bool on, const std::string& action) {
    QMBattleWeaponAbility::turn(on, action);
    if (!isMainAction(action)) return;
    // Keeps the real position of the trigger, from which `stop` restores `isTurnOn`.
    _triggerHeld = on;
    if (on) press();
}

void QMBattleWeaponFireAbility::press() {
    // Only an empty clip clicks. Other obstacles, such as a state that can't change to attack,
    // stay silent.
    if (canStartFire()) start();
    else if (held().clipBulletsNumber <= 0)
        if (const auto sound = held().soundAs<QMShootingWeaponSound>()) sound->playEmpty(place(), held().model());
}

void QMBattleWeaponFireAbility::start() {
    QMBattleWeaponAbility::start();
    // A shot that comes too early is only remembered here; `fireLate` in `update` makes up for it.
    // State and counters of the burst stay untouched until then.
    if (delayIfEarly()) return;
    _fireCnt = 0; // `stop` also does this, but a remote player's call of `stop` may be missing
    isRunning = hero().isFiring = true;
    // `checkFire` continues a burst only in this state, so another state that takes over ends the
    // firing.
    hero().setState(QMBattleCharacter::STATE_ATTACK);
    hero().setWeaponUsed();
    fire();
}

void QMBattleWeaponFireAbility::stop() {
    QMBattleWeaponAbility::stop();
    isTurnOn = _triggerHeld; // so that the next burst follows while the trigger is held
    isRunning = false;
    // The holder may already be gone when the weapon is put away.
    if (const Ref<QMBattleCharacter> owner = holder()) owner->isFiring = false;
    _fireCnt = 0;
    leaveState(QMBattleCharacter::STATE_ATTACK);
    _deviationCalculator->refreshDeviateCache();
}

void QMBattleWeaponFireAbility::update(double deltaTime) {
    QMBattleWeaponAbility::update(deltaTime);
    if (isTurnOn) press();
    // `playShot` sets both the flash and `_muzzleSeen`. A shot that arrives between two steps thus
    // stays visible through the next update and is hidden by the one after, instead of vanishing
    // before it was seen.
    if (const Ref<Skin>& fire = held().tpFireModel) fire->visible = std::exchange(_muzzleSeen, false);
    checkFire();
    fireLate();
    updateFireModel();
    // Counting comes last, so that the checks above see the time left at the start of the step and
    // the flash of a new shot gets posed before its time shrinks.
    updateTimer(deltaTime);
}

// --- The burst ---------------------------------------------------------------------------------------------------

bool QMBattleWeaponFireAbility::canFire() const {
    // A gun without running fire gets one shot per burst. When its interval is over, `checkFire`
    // calls `stop`, which resets `_fireCnt`, and a trigger still held can start the next burst of
    // one.
    return hero().hp > 0 && ableToFire && held().clipBulletsNumber > 0 && (_canRunningFire || _fireCnt == 0);
}

bool QMBattleWeaponFireAbility::canStartFire() const {
    return canFire() && hero().canChangeStateTo(QMBattleCharacter::STATE_ATTACK);
}

void QMBattleWeaponFireAbility::checkFire() {
    // Within the interval nothing is decided, so a trigger released just after a shot ends the
    // burst only when the interval is over.
    if (_timer > 0 || !isRunning) return;
    if (isTurnOn && canFire() && hero().state() == QMBattleCharacter::STATE_ATTACK) fire();
    else stop();
}

void QMBattleWeaponFireAbility::fire() {
    isRunning = true;
    shotWaits = false;
    playShot(_fireTurn == 2);
    // Swaps 1 and 2 and leaves 0 alone.
    if (_fireTurn) _fireTurn = 3 - _fireTurn;
    if (_canRunningFire || _fireCnt == 0) {
        // At 10 shots a second the interval is 100 ms and the flash lasts 10 ms. The interval is
        // set anew, not added to, so shots fall on whole steps: with steps of 16 ms the next one
        // comes after 112 ms.
        _timer = 1000 / firingRate();
        _fireTimer = _timer / 10;
    }
    // Counted before `calcFire`, so the first shot of a burst is number 1 for the deviation.
    ++_fireCnt;
    calcFire();
    calcActors();
    // `calcActors` still reads `_hitWhat`, so this has to follow it.
    restoreHits(_hitWhat);
}

void QMBattleWeaponFireAbility::playShot(bool leftHand) {
    QMBattleWeapon& gun = held();
    const std::string clip = leftHand ? "teshukaiqiang" : "kaiqiang";
    playHands(clip, gun.vo()->animFireTime, true, false, 0.01);
    if (!leftHand) playBody(clip, gun.vo()->animFireTime, true);
    if (const auto sound = gun.soundAs<QMShootingWeaponSound>()) sound->playFire(place(), gun.model());
    if (isLocal()) gun.showMuzzleFire(leftHand, clip);
    else if (gun.tpFireModel) gun.tpFireModel->visible = _muzzleSeen = true;
}

void QMBattleWeaponFireAbility::updateFireModel() {
    QMBattleWeapon& gun = held();
    if (_fireTimer <= 0) gun.hideMuzzleFire();
    const auto pose = [&](const Ref<Skin>& model, const Ref<QMBattleAnimation>& animation) {
        if (!model || !model->visible || !animation) return;
        // The part of the interval that has passed: 0.25 with 75 of 100 ms left. The random factor
        // between 0.9 and 1.1 makes the flash flicker.
        const double progress = 1 - _timer * firingRate() / 1000;
        animation->setAnimTimePercent(progress * (0.9 + Random::random() * 0.2));
        animation->update();
    };
    pose(gun.fpFireModel, gun.fpFireEffectAnimation);
    pose(gun.fpLeftFireModel, gun.fpLeftFireEffectAnimation);
}

void QMBattleWeaponFireAbility::updateTimer(double deltaTime) {
    countDown(_timer, deltaTime);
    countDown(_fireTimer, deltaTime);
}

// --- A shot's hits -----------------------------------------------------------------------------------------------

void QMBattleWeaponFireAbility::calcFire() {
    QMBattleWeapon& gun = held();
    // Matters for guns that don't spend rounds: with a capacity of 30, the 31st shot of a long
    // burst still counts as number 30.
    _fireCnt = std::min(_fireCnt, gun.vo()->clipCapacity);
    const bool local = isLocal();
    if (local) {
        // Shots start at the camera, not at the muzzle, so they go where the player looks.
        _fireFrom = QMBattle::getInstance()->world->camera()->position();
        if (WeaponVO::isShotgun(gun.vo()->id)) shootPellets();
        else shootBullet();
    }
    // An `ammoNumber` of -1 means that firing costs no rounds.
    if (gun.vo()->ammoNumber != -1) --gun.clipBulletsNumber;
    if (local) gun.showBullets(gun.clipBulletsNumber, gun.remainingBulletsNumber);
}

void QMBattleWeaponFireAbility::shootPellets() {
    // A negative count would turn into a huge size when converted, hence the lower bound of 0.
    std::vector<Vector3> directions(static_cast<size_t>(std::max(fireRow().shrapnelsPerBullet, 0)));
    _deviationCalculator->calculateShotGunDirections(_fireCnt, fireRow().shrapnelsPerBullet, directions);
    const double radius = fireRow().bulletVolome;
    std::vector<HitRecords> hits;
    QMBattleWeaponShootCalculator::shotgunFireCalculate(
        _fireFrom, directions, *QMBattle::getInstance()->world->getCollider(radius, radius, radius), hero().model,
        hits);
    // Pellet hits stay in this local list and don't reach `_hitWhat`, which `calcActors` reads.
    // They are handed back only after this call has used them.
    hero().setupShotgunHitPropose(hits);
    for (HitRecords& pellet : hits) restoreHits(pellet);
}

void QMBattleWeaponFireAbility::shootBullet() {
    const QMBattle& battle = *QMBattle::getInstance();
    // `randomShoot` is set on each step by the aim ability of a weapon that has one.
    _deviationCalculator->calculateDirection(_fireCnt, _fireDirection, randomShoot);
    const double radius = fireRow().bulletVolome;
    QMBattleWeaponShootCalculator::fireCalculate(
        _fireFrom, _fireDirection, *battle.world->getCollider(radius, radius, radius), hero().model, _hitWhat);
    battle.playerController->setupHitPropose(_hitWhat, *this);
}

// --- Effects of a shot -------------------------------------------------------------------------------------------

void QMBattleWeaponFireAbility::calcActors() {
    // Null unless the current camera is a first-person one; then neither the tracer nor the shake
    // is shown.
    const auto eyes = QMBattle::getInstance()->cameraController->currentCamera.as<QMBattleFirstPersonCamera>();
    if (WeaponVO::isLaserWeapon(held().voShow()->id)) {
        addLaser();
    } else {
        const auto ground = std::ranges::find_if(
            _hitWhat, [](const auto& hit) { return hit->type == QMBattleWeaponHitWhatContent::GROUND; });
        if (ground != _hitWhat.end() && eyes)
            addEffect(eyes->camera()->position(), (*ground)->hitPos, (*ground)->hitPlane);
    }
    if (eyes && eyes->player() == holder()) shakeView(*eyes);
}

void QMBattleWeaponFireAbility::addLaser() {
    const QMBattle& battle = *QMBattle::getInstance();
    const QMBattleCharacter& owner = hero();
    if (battle.cameraController->fpTarget() == holder()) {
        const Vector3 muzzle = laserMuzzle(_fireFrom, owner.model->rotationZ);
        // In first person the beam follows the computed shot: along its direction if nothing was
        // hit, otherwise to the last record, past the earlier ones.
        if (_hitWhat.empty()) battle.effectController->addLaserEffect(muzzle, _fireDirection, 3333);
        else battle.effectController->addLaserEffect2(muzzle, _hitWhat.back()->hitPos);
        return;
    }
    const Vector3 forward = owner.getDirection(), right = owner.getRight();
    // Seen from outside, the beam leaves 30 ahead and 30 to the right of the model. For a height
    // of 180 it starts 110 above the model's position, and its end ignores hits.
    const Vector3 muzzle = owner.model->position() +
                           Vector3{(forward.x + right.x) * 30, (forward.y + right.y) * 30, owner.sizeHeight / 2 + 20};
    battle.effectController->addLaserEffect1(muzzle, forward * 2100);
}

Vector3 QMBattleWeaponFireAbility::laserMuzzle(const Vector3& eye, double turn) {
    // The muzzle lies 50 ahead of the eye, 20 to the side and 25 below. A yaw of 0 looks along
    // negative y and gives the offset (-20, -50, -25); a quarter turn gives (50, -20, -25).
    return eye + Vector3{std::sin(turn) * 50 - std::cos(turn) * 20, -(std::cos(turn) * 50 + std::sin(turn) * 20), -25};
}

void QMBattleWeaponFireAbility::shakeView(QMBattleFirstPersonCamera& eyes) {
    const FrontSightVO& sight = *held().vo()->frontSight;
    // The logarithm makes the crosshair grow quickly at first and then ever more slowly: its
    // factor is about 0.14 for the first shot and 0.46 for the ninth.
    held().runningFireExpand(std::log(_fireCnt + 1) * 0.2 * sight.runningFireLn + sight.runningFireCoefficient);
    eyes.showRunningFireShake(_deviationCalculator->rotx * 0.4, _deviationCalculator->rotz * 0.4,
                              _deviationCalculator->reachMaxDy);
}

void QMBattleWeaponFireAbility::addEffect(const Vector3& start, const Vector3& end, const Vector3& plane) {
    // Notifies others only for the local player's weapon, so showing another player's shot doesn't
    // send it on again.
    callEffect(start, end, plane);
    QMBattleTrajectoryEffect::instance().show(start, end, 300, true, end, plane, isLocal() ? 2000 : 1000);
}

} // namespace qm
