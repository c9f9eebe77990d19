/*
 * Creates a weapon's abilities by name and provides what they share: calls to other clients, late
 * shots of remote players and clips of the holder. start() and stop() run the base behaviour and
 * then announce it through call(), which sends only for the local player. For remote players,
 * delayIfEarly() marks a shot that comes while `_timer` still runs, and fireLate() starts it once
 * the time is over.
 */
#include "battle/logic/model/ability/weaponAbility/QMBattleWeaponAbility.h"

#include "battle/logic/controller/QMBattlePlayerController.h"
#include "battle/logic/model/ability/weaponAbility/QMBattleWeaponAimAbility.h"
#include "battle/logic/model/ability/weaponAbility/QMBattleWeaponFireAbility.h"
#include "battle/logic/model/ability/weaponAbility/QMBattleWeaponMeleeAbility.h"
#include "battle/logic/model/ability/weaponAbility/QMBattleWeaponMissileAbility.h"
#include "battle/logic/model/ability/weaponAbility/QMBattleWeaponPlantAbility.h"
#include "battle/logic/model/ability/weaponAbility/QMBattleWeaponReloadAbility.h"
#include "battle/logic/model/ability/weaponAbility/QMBattleWeaponThrowExplosionAbility.h"
#include "battle/logic/model/ability/weaponAbility/QMBattleWeaponWarmUpAbility.h"
#include "battle/logic/model/character/QMBattleCharacter.h"
#include "battle/logic/model/net/NetView.h"
#include "battle/logic/model/player/IQMBattlePlayer.h"
#include "battle/logic/model/weapon/QMBattleWeapon.h"
#include "battle/logic/QMBattle.h"
#include "mvc/vo/ability/AbilityVO.h"
#include "mvc/vo/commodity/WeaponVO.h"
#include "platform/core/Log.h"
#include "platform/scene/Node3D.h"

namespace qm {

namespace {
// Gives all constructors the same signature, so that KINDS can hold them as plain function
// pointers.
template <class Ability>
Ref<QMBattleWeaponAbility> makeOne(const Ref<QMBattleWeapon>& weapon) {
    return make<Ability>(weapon);
}
struct Kind {
    std::string_view name;
    Ref<QMBattleWeaponAbility> (*make)(const Ref<QMBattleWeapon>& weapon);
};
// A new ability needs an entry here, or create() returns null for it. Both melee names lead to the
// same class, and only the `name` set in create() tells the objects apart.
constexpr Kind KINDS[] = {
    {QMBattleWeaponAbility::FIRE, makeOne<QMBattleWeaponFireAbility>},
    {QMBattleWeaponAbility::AIM, makeOne<QMBattleWeaponAimAbility>},
    {QMBattleWeaponAbility::RELOAD, makeOne<QMBattleWeaponReloadAbility>},
    {QMBattleWeaponAbility::MELEE, makeOne<QMBattleWeaponMeleeAbility>},
    {QMBattleWeaponAbility::SPECIAL_MELEE, makeOne<QMBattleWeaponMeleeAbility>},
    {QMBattleWeaponAbility::THROW, makeOne<QMBattleWeaponThrowExplosionAbility>},
    {QMBattleWeaponAbility::WARMUP, makeOne<QMBattleWeaponWarmUpAbility>},
    {QMBattleWeaponAbility::PLANT, makeOne<QMBattleWeaponPlantAbility>},
    {QMBattleWeaponAbility::MISSILE, makeOne<QMBattleWeaponMissileAbility>},
};
} // namespace

Ref<QMBattleWeaponAbility> QMBattleWeaponAbility::create(const Ref<AbilityVO>& avo, const Ref<QMBattleWeapon>& weapon) {
    for (const Kind& kind : KINDS) {
        if (kind.name != avo->name) continue;
        Ref<QMBattleWeaponAbility> made = kind.make(weapon);
        // The constructor receives just the weapon, so it cannot use `id`, `name` or `vo` yet.
        made->id = avo->id;
        made->name = avo->name;
        made->vo = avo;
        return made;
    }
    // An unknown name is logged and gives null, which callers have to expect.
    Log::warning("weapons have no ability called " + avo->name);
    return {};
}

QMBattleWeaponAbility::QMBattleWeaponAbility(const Ref<QMBattleWeapon>& weapon) : _weapon(weapon) {}
QMBattleWeaponAbility::~QMBattleWeaponAbility() = default;

void QMBattleWeaponAbility::start() {
    QMBattleAbility::start();
    call(AbilityRPC::FUNCTION_START);
}

void QMBattleWeaponAbility::stop() {
    QMBattleAbility::stop();
    call(AbilityRPC::FUNCTION_STOP);
}

Ref<QMBattleCharacter> QMBattleWeaponAbility::holder() const { return held().holdBy(); }

bool QMBattleWeaponAbility::isLocal() const {
    return QMBattle::getInstance()->playerController->isLocalPlayer(holder());
}

Vector3 QMBattleWeaponAbility::place() const { return held().model()->position(); }

void QMBattleWeaponAbility::countDown(double& timer, double deltaTime) {
    // Stops at exactly 0: with 100 ms left, a step of 150 ms gives 0 and not -50.
    timer = std::max(timer - QMBattle::deltaMilisecondFloat(deltaTime), 0.0);
}

// --- Other players' shots ----------------------------------------------------------------------------------------

bool QMBattleWeaponAbility::delayIfEarly() { return shotWaits = _timer > 0 && !isLocal(); }

void QMBattleWeaponAbility::fireLate() {
    // The late shot also waits for a running one to end. shotWaits is not cleared here; it changes
    // in delayIfEarly() and forgetCalls().
    if (!shotWaits || isRunning || _timer > 0) return;
    // start() may change isTurnOn, so the value from before is put back. The late shot thus does
    // not alter whether the remote player is still firing.
    const bool goesOn = isTurnOn;
    start();
    isTurnOn = goesOn;
}

/// Called when the weapon is put away. A remote player's next shot then needs no wait, because his own client enforces
/// the firing rate.
void QMBattleWeaponAbility::forgetCalls() {
    // Drops a waiting shot, so that it does not go off when the weapon is drawn again. The local
    // player's `_timer` keeps running down from its value, so putting the weapon away does not
    // shorten his wait.
    shotWaits = false;
    if (!isLocal()) _timer = 0;
}

// --- Calls to the other clients ----------------------------------------------------------------------------------

template <class Call>
Ref<Call> QMBattleWeaponAbility::newCall(int32_t functionID) const {
    // Fills in the fields that all calls share; callEffect() adds its own afterwards. The callers
    // check isLocal() first, so the `bid` sent is the local player's.
    Ref<Call> call = make<Call>();
    call->id = id;
    call->weapon = held().vo()->id;
    call->bid = toInt32(hero().belongTo()->bid());
    call->functionID = functionID;
    return call;
}

void QMBattleWeaponAbility::call(int32_t functionID) const {
    // Without this check, a client that replays a remote player's start() would send the call out
    // again.
    if (isLocal()) NetView::instance().call(newCall<WeaponAbilityRPC>(functionID));
}

void QMBattleWeaponAbility::callReload(int32_t functionID) const {
    if (isLocal()) NetView::instance().call(newCall<ReloadRPC>(functionID));
}

void QMBattleWeaponAbility::callEffect(const Vector3& startPos, const Vector3& endPos, const Vector3& plane) const {
    if (!isLocal()) return;
    const auto call = newCall<WeaponDamageEffectRPC>(AbilityRPC::FUNCTION_ADD_EFFECT);
    call->startPos = startPos;
    call->endPos = endPos;
    call->plane = plane;
    NetView::instance().call(call);
}

// --- Clips and states of the holder ------------------------------------------------------------------------------

void QMBattleWeaponAbility::playHands(const std::string& anim, double seconds, bool resetToStart, bool loop,
                                      double fadeTime) const {
    hero().playAnimation(anim, seconds, resetToStart, loop, fadeTime);
}

void QMBattleWeaponAbility::playBody(const std::string& anim, double seconds, bool reset, bool loop) const {
    QMBattleCharacter& owner = hero();
    // A dead character gets no upper body clip; playHands() makes no such check.
    if (owner.hp > 0) owner.playUpperAnimation(owner.upperSuffix(), anim, seconds, reset, loop);
}

void QMBattleWeaponAbility::leaveState(const std::string& state) const {
    const Ref<QMBattleCharacter> owner = holder();
    // Goes to idle only from the given state, so a state that something else has set since is not
    // overwritten. A weapon without a holder is ignored.
    if (owner && owner->state() == state) owner->setState(QMBattleCharacter::STATE_IDLE);
}

} // namespace qm
