/*
 * Carries a throwing weapon from the hand through its flight to the explosion. A press starts a
 * wind-up and the release marks the throw as due; update makes it once the wind-up is over. For
 * the local player, requestThrow builds one launch, sends it if there is a server, and feeds the
 * same data to throwAndExplosion, which also takes the reported throws. From there on the weapon
 * has no holder, so the thrower is kept in _hold, while one timer brings the next weapon into the
 * hand and another sets off the explosion.
 */
#include "battle/logic/model/ability/weaponAbility/QMBattleWeaponThrowExplosionAbility.h"

#include "battle/logic/controller/QMBattleEffectController.h"
#include "battle/logic/controller/QMBattleModeController.h"
#include "battle/logic/controller/QMBattlePlayerController.h"
#include "battle/logic/controller/QMBattleWeaponController.h"
#include "battle/logic/mode/QMBattleMode.h"
#include "battle/logic/model/character/QMBattleCharacter.h"
#include "battle/logic/model/effect/IGrenadeTraceEffect.h"
#include "battle/logic/model/player/IQMBattlePlayer.h"
#include "battle/logic/model/weapon/calculator/Launch.h"
#include "battle/logic/model/weapon/calculator/QMBattleWeaponElectricGrenadeExplosionCalculator.h"
#include "battle/logic/model/weapon/calculator/QMBattleWeaponFlashbangExplosionCalculator.h"
#include "battle/logic/model/weapon/calculator/QMBattleWeaponSmokebangExplosionCalculator.h"
#include "battle/logic/model/weapon/QMBattleWeapon.h"
#include "battle/logic/QMBattle.h"
#include "battle/logic/sound/QMBattleMessageRadioSound.h"
#include "battle/logic/sound/QMBattleSoundController.h"
#include "battle/protocol/frame/NetData.h"
#include "battle/protocol/frame/QMNetDataCollector.h"
#include "hub/QMDebugText.h"
#include "hub/QMGameEngine.h"
#include "mvc/vo/commodity/WeaponVO.h"
#include "platform/scene/Skin.h"
#include "zgamenet/logicServerData/Hit.h"

namespace qm {

namespace {
constexpr int32_t ELECTRIC = 8; // the effect type of electric grenades
} // namespace

QMBattleWeaponThrowExplosionAbility::QMBattleWeaponThrowExplosionAbility(const Ref<QMBattleWeapon>& weapon)
    : QMBattleWeaponAbility(weapon) {}
QMBattleWeaponThrowExplosionAbility::~QMBattleWeaponThrowExplosionAbility() = default;

// The type picks the calculator, and for type 7 the effect type decides between the electric and
// the ordinary grenade. A null result is allowed: explode then just removes the weapon.
Ref<IQMBattleWeaponCalculator> QMBattleWeaponThrowExplosionAbility::createCalculator(const WeaponVO& weapon) {
    switch (weapon.type) {
    case 7:
        if (weapon.effectType == ELECTRIC) return make<QMBattleWeaponElectricGrenadeExplosionCalculator>();
        return make<QMBattleWeaponGrenadeExplosionCalculator>();
    case 8: return make<QMBattleWeaponFlashbangExplosionCalculator>();
    case 9: return make<QMBattleWeaponSmokebangExplosionCalculator>();
    default: return {}; // flies without exploding
    }
}

// --- In the hand -------------------------------------------------------------------------------------------------

void QMBattleWeaponThrowExplosionAbility::init() {
    QMBattleWeaponAbility::init();
    _hold = holder();
    _explosionCalculator = createCalculator(*held().vo());
}

// Undoes what an earlier throw has left behind, so that the same weapon object can be held and
// thrown again.
void QMBattleWeaponThrowExplosionAbility::active() {
    QMBattleWeaponAbility::active();
    _hold = holder();
    _isFlying = false;
    _throwTimer = 0;
    held().updatePosition = true;
    held().fpModel->setPosition({}); // back into the hand, because flights change its position
}

// stop leaves _isFlying, _throwTimer and _explosionTimer alone, so this ends neither a flight nor
// a pending change of weapon.
void QMBattleWeaponThrowExplosionAbility::deactive() { stop(); }

void QMBattleWeaponThrowExplosionAbility::turn(bool on, const std::string& action) {
    QMBattleWeaponAbility::turn(on, action);
    if (!isMainAction(action)) return;
    if (!on) isRunning = true; // `update` throws the weapon once the button is released
    else if (holder() && canStartThrow()) start();
}

void QMBattleWeaponThrowExplosionAbility::start() {
    QMBattleWeaponAbility::start();
    // A release left over from before would otherwise throw the weapon as soon as the wind-up
    // ends, even with the button still down.
    isRunning = false;
    hero().setState(QMBattleCharacter::STATE_ATTACK);
    playHands("zhunbeirenglei", 0.6, false);
    // If the button is released 200 ms after the press, 400 ms of the wind-up remain and the throw
    // waits for them.
    _timer = WIND_UP;
    hero().setWeaponUsed();
}

void QMBattleWeaponThrowExplosionAbility::stop() {
    QMBattleWeaponAbility::stop();
    leaveState(QMBattleCharacter::STATE_ATTACK);
    _timer = 0;
    isRunning = false;
}

bool QMBattleWeaponThrowExplosionAbility::canStartThrow() const {
    return hero().hp > 0 && _timer <= 0 && _throwTimer <= 0 && hero().canChangeStateTo(QMBattleCharacter::STATE_ATTACK);
}

void QMBattleWeaponThrowExplosionAbility::update(double deltaTime) {
    QMBattleWeaponAbility::update(deltaTime);
    // A weapon in flight has no holder, so this is tested before canStartThrow reads hero().
    if (isTurnOn && holder() && canStartThrow()) start();
    if (_isFlying) fly(deltaTime);
    const Ref<QMBattleCharacter> thrower = _hold.lock();
    // The attack state is required too, so a thrower who has been moved to another state during
    // the wind-up keeps the weapon.
    if (_timer <= 0 && isRunning && thrower && thrower->state() == QMBattleCharacter::STATE_ATTACK) requestThrow();
    countDown(_timer, deltaTime);
    // Returning here when no change is pending makes changeWeapon run once for a throw, in the
    // update that brings the timer to 0.
    if (_throwTimer <= 0) return;
    countDown(_throwTimer, deltaTime);
    if (_throwTimer <= 0) changeWeapon();
}

void QMBattleWeaponThrowExplosionAbility::changeWeapon() {
    const Ref<QMBattleCharacter> thrower = _hold.lock();
    if (!thrower || !_data || thrower->currentWeapon) return; // the thrower may already hold another weapon
    QMGameEngine::s().debugText->appendText("after throw change weapon: " + toText(_data->wp));
    thrower->changeWeapon(_data->wp);
}

// --- The throw ---------------------------------------------------------------------------------------------------

/// Throws the local player's weapon, and tells the server if the battle has one. Messages report all other throws.
void QMBattleWeaponThrowExplosionAbility::requestThrow() {
    const Ref<QMBattleCharacter> thrower = _hold.lock();
    if (!QMBattle::getInstance()->playerController->isLocalPlayer(thrower)) return;
    _timer = 0;
    isRunning = false;

    const WeaponVO& weapon = *held().vo();
    // In a grenade battle the same weapon comes back into the hand. Otherwise it is the thrower's
    // next one, and if there is none, the message falls back to this weapon's own id.
    const Ref<QMBattleWeapon> next =
        QMBattle::battleType() == QMBattle::BATTLE_GRENADE ? this->weapon() : thrower->getNextWeapon();
    Launch launch = Launch::from(*thrower, weapon.grenadeInitialHeight, weapon.grenadeInitialSpeed);
    // Rounded before both messages are filled, so the local flight starts from the same numbers
    // that the server gets.
    launch.round();

    FireInTheHole request;
    const auto fill = [&](auto& message) {
        launch.write(message);
        message.wp = next ? next->vo()->id : weapon.id;
    };
    fill(request);
    if (QMBattle::hasServer()) QMNetDataCollector::instance().addNetData(make<FireInTheHoleData>(request.encode()));

    const auto replay = make<FireInTheHoleReB>();
    fill(*replay);
    replay->bid = toInt32(thrower->belongTo()->bid());
    throwAndExplosion(replay);
}

void QMBattleWeaponThrowExplosionAbility::throwAndExplosion(const Ref<FireInTheHoleReB>& data) {
    const QMBattle& battle = *QMBattle::getInstance();
    // The weapon and its thrower are fetched first, because the steps below clear the thrower's
    // currentWeapon and the weapon's holder.
    const Ref<QMBattleWeapon> weapon = this->weapon();
    const Ref<QMBattleCharacter> thrower = holder();
    if (QMBattle::battleType() != QMBattle::BATTLE_GRENADE)
        battle.soundController->btlMsgRadio->playThrowGrenade(thrower->getRadioGender());
    _data = data;
    _hold = thrower;
    _throwTimer = CHANGE_DELAY;
    playHands("renglei", 0.3, false);
    playBody("kaiqiang", 0.3);

    weapon->updatePosition = false;
    // changeWeapon tests this after CHANGE_DELAY: if it is still null, the thrower gets the weapon
    // named in _data, otherwise the weapon taken meanwhile stays.
    thrower->currentWeapon = nullptr;
    battle.weaponController->addThrowingWeapon(weapon);
    thrower->createNewThrowingWeapon(weapon->vo());
    weapon->setHoldBy(nullptr);

    _flight = {Vector3{data->dx, data->dy, data->dz}.normalised(), data->v, weapon->vo()->grenadeExplodeDetention};
    // The fuse is in seconds, so a value of 3 gives 3000 ms.
    _explosionTimer = _flight.fuse * 1000;
    _isFlying = true;
    letGo(*weapon, Vector3{1.0 * data->x, 1.0 * data->y, 1.0 * data->z});
    _traceEffect = battle.effectController->addGrenadeTrace(weapon->fpModel, {});
    battle.modeController->mode->handleThrow(thrower, weapon);
}

void QMBattleWeaponThrowExplosionAbility::letGo(QMBattleWeapon& weapon, const Vector3& place) {
    weapon.model()->visible = true;
    weapon.model()->setPosition(place);
    weapon.fpModel->visible = true;
    // active sets this offset back to zero when the weapon is taken in hand again.
    weapon.fpModel->setPosition({-35, 0, 10});
    weapon.tpModel->visible = false;
    if (const Ref<Skin> skin = weapon.fpModel->find("weapon").as<Skin>()) skin->clearAttach();
}

// --- In the air --------------------------------------------------------------------------------------------------

void QMBattleWeaponThrowExplosionAbility::fly(double deltaTime) {
    Node3D& model = *held().model();
    Vector3 place = model.position();
    // The flight moves place, which is then written back to the model. Meeting the map doesn't set
    // off the explosion; only the timer does.
    _flight.fly(place, deltaTime, held().vo()->grenadeSpring, meetsMap);
    model.setPosition(place);
    model.visible = true;
    _explosionTimer -= QMBattle::deltaMilisecond(deltaTime);
    if (_explosionTimer <= 0) explode();
}

void QMBattleWeaponThrowExplosionAbility::explode() {
    _isFlying = false;
    if (_traceEffect) _traceEffect->stop();
    _traceEffect = nullptr;
    const Ref<QMBattleWeapon> weapon = this->weapon();
    // The explosion happens at the model's last position, which is why fly stores the new position
    // before it calls explode.
    if (_explosionCalculator) _explosionCalculator->explosionCalculate(Ref(this), weapon->model()->position());
    QMBattle::getInstance()->weaponController->removeThrowingWeapon(weapon);
}

} // namespace qm
