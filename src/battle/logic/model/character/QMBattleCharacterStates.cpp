// The states of hands and legs, and their animations.
#include "battle/logic/model/animation/character/QMBattleChaFPAnimation.h"
#include "battle/logic/model/animation/character/QMBattleChaTPLowerBodyAnimation.h"
#include "battle/logic/model/animation/character/QMBattleChaTPUpperBodyAnimation.h"
#include "battle/logic/model/animation/evil/QMBattleEvilTPUpperAnimation.h"
#include "battle/logic/model/character/QMBattleCharacter.h"
#include "battle/logic/model/weapon/QMBattleWeapon.h"
#include "battle/logic/QMBattle.h"
#include "battle/logic/sound/QMWeaponSound.h"
#include "constants/BattleConstants.h"
#include "mvc/vo/commodity/BoxWeaponVO.h"
#include "mvc/vo/commodity/WeaponVO.h"
#include "platform/scene/Node3D.h"
#include "util/StateMachine.h"

namespace qm {

using Arms = QMBattleChaFPAnimation;
using Upper = QMBattleChaTPUpperBodyAnimation;
using Lower = QMBattleChaTPLowerBodyAnimation;

// --- States ------------------------------------------------------------------------------------------------------

void QMBattleCharacter::buildStates() {
    using Names = std::vector<std::string>;
    using Character = QMBattleCharacter;
    // The list names the states from which a state may be entered. `{}` gives an empty optional,
    // not an empty list: idle, not held and die name no source, and `updateState` relies on this
    // to return to idle from deploy and attacked.
    _characterSM = make<StateMachine>();
    auto add = [&](const std::string& state, std::optional<Names> from, void (Character::*enter)()) {
        _characterSM->addState(state, {.from = std::move(from), .enter = bind(this, enter)});
    };
    add(STATE_ATTACK, Names{STATE_IDLE, STATE_RUN, STATE_WARMUP}, &Character::onAttack);
    // With idle as the only source, a character that is running or reloading has to go through
    // idle before it can deploy.
    add(STATE_DEPLOY, Names{STATE_IDLE}, &Character::onDeploy);
    add(STATE_IDLE, {}, &Character::onIdle);
    add(STATE_NOT_HELD, {}, &Character::onNotHeld);
    add(STATE_RELOAD, Names{STATE_IDLE, STATE_RUN, STATE_ATTACK}, &Character::onReload);
    add(STATE_WARMUP, Names{STATE_IDLE, STATE_RUN}, &Character::onWarmup);
    add(STATE_RUN, Names{STATE_IDLE}, &Character::onRun);
    add(STATE_DIE, {}, &Character::onDie);
    // Deploy and reload are missing from this list, so a hit doesn't interrupt them.
    add(STATE_ATTACKED, Names{STATE_IDLE, STATE_RUN, STATE_ATTACK}, &Character::onAttacked);
    _characterSM->setInitialState(STATE_IDLE);

    // The legs have their own machine, so a character can reload or attack while it runs or jumps.
    // Run is entered only from idle, so a landing must pass through idle before the run goes on.
    _characterLowerSM = make<StateMachine>();
    _characterLowerSM->addState(STATE_IDLE);
    _characterLowerSM->addState(STATE_JUMP,
                                {.from = Names{STATE_IDLE, STATE_RUN}, .enter = bind(this, &Character::onJump)});
    _characterLowerSM->addState(STATE_RUN, {.from = Names{STATE_IDLE}});
    _characterLowerSM->addState(STATE_DIE);
    _characterLowerSM->setInitialState(STATE_IDLE);
}

const std::string& QMBattleCharacter::state() const { return _characterSM->state(); }
const std::string& QMBattleCharacter::lowerState() const { return _characterLowerSM->state(); }
void QMBattleCharacter::setState(const std::string& state) { _characterSM->changeState(state); }
bool QMBattleCharacter::canChangeStateTo(const std::string& state) const {
    return _characterSM->canChangeStateTo(state);
}
bool QMBattleCharacter::canChangeLowerStateTo(const std::string& state) const {
    return _characterLowerSM->canChangeStateTo(state);
}
void QMBattleCharacter::startLowerIdle() { _characterLowerSM->changeState(STATE_IDLE); }
void QMBattleCharacter::startLowerRun() { _characterLowerSM->changeState(STATE_RUN); }
void QMBattleCharacter::startJump() { _characterLowerSM->changeState(STATE_JUMP); }
// Both machines have to change, or the legs would go on with their idle clip, which depends on
// their own state.
void QMBattleCharacter::startDie() {
    setState(STATE_DIE);
    _characterLowerSM->changeState(STATE_DIE);
}

// Only switches off the abilities; the states are changed by `startDie` and the clips are started
// by `playDeath`.
void QMBattleCharacter::die(const std::string& /*animType*/) { deactiveAbilities(); }

// The third-person body must already be visible, or the play calls return without effect. For
// humans the upper body now holds the death set instead of that of the weapon, so
// `attatchedAnimations` must be cleared before weapon clips can be attached again, as `onDeploy`
// and `initAnimations` do.
void QMBattleCharacter::playDeath(const std::string& animType) {
    // Infected characters have a single death animation, in the set that they always use.
    const std::string suffix = type == CharacterConstants::TYPE_HUMAN ? "_siwangAnim_tp" : "",
                      clip = type == CharacterConstants::TYPE_HUMAN ? animType : "siwang";
    // If a set isn't loaded, the flag becomes false and both calls below do nothing.
    if (type == CharacterConstants::TYPE_HUMAN)
        attatchedAnimations = attach(tpUpperBodyAnimation, suffix) && attach(tpLowerBodyAnimation, {});
    playUpperAnimation(suffix, clip, 1.5, true);
    playLowerAnimation(clip, 1.5, true);
}

// --- Called on entering a state ----------------------------------------------------------------------------------

void QMBattleCharacter::onAttack() { dispatchEvent(STATE_ATTACK); }
void QMBattleCharacter::onReload() { dispatchEvent(STATE_RELOAD); }

void QMBattleCharacter::onDeploy() {
    // The clip sets depend on the weapon, so they are attached afresh even if those of the
    // previous weapon were complete.
    attatchedAnimations = false;
    checkAndInitAnimations();
    // Only a followed character waits for the weapon: a rate of 0.8 gives 800 ms here and 0.8 s
    // for the clip below. For others the timer is 0, and the next `updateState` ends the state.
    _stateDeployTimer = currentWeapon && isFollowed() ? currentWeapon->vo()->deployRate * 1000 : 0;
    playAnimation(Arms::NAQIANG, _stateDeployTimer / 1000, true, false, 0);
    if (currentWeapon && currentWeapon->weaponSound())
        currentWeapon->weaponSound()->playDeploy(model->position(), model);
}

void QMBattleCharacter::onAttacked() {
    // For a followed character the state ends in the next update; others show the hit for 300 ms,
    // passed on as 0.3 s. A dead character gets no hit clip, which would replace its death clip.
    _beingAttackedTimer = isFollowed() ? 0 : 300;
    if (hp > 0) playUpperAnimation(upperSuffix(), Upper::BEIJIZHONG, _beingAttackedTimer / 1000);
}

// A timer runs only while its state lasts. With steps of 50 ms, 300 ms are used up in the sixth
// update, which also returns the hands to idle; a timer that starts at 0 does so in the first.
void QMBattleCharacter::updateState(double deltaTime) {
    auto count = [&](const std::string& lasting, double& timer) {
        if (state() != lasting) return;
        if (timer > 0) timer -= QMBattle::deltaMilisecondFloat(deltaTime);
        if (timer > 0) return;
        timer = 0;
        startIdle();
    };
    count(STATE_DEPLOY, _stateDeployTimer);
    count(STATE_ATTACKED, _beingAttackedTimer);
}

// --- Clips -------------------------------------------------------------------------------------------------------

/// Returns "_" and the name; "" without a name. Called in each step, so it reuses the text in `kept` if possible.
static const std::string& keepSuffix(std::string& kept, const std::string* name) {
    // Comparing the length and the ending is enough, because a kept text is either empty or "_"
    // and a name. For the name "abc", a kept "_abc" has length 4 and the right ending, so no new
    // string is built.
    if (!name) kept.clear();
    else if (kept.size() != name->size() + 1 || !kept.ends_with(*name)) kept = "_" + *name;
    return kept;
}

// The reference is to a member that the next call may overwrite after a change of weapon, so copy
// it to keep it longer.
const std::string& QMBattleCharacter::upperSuffix() const {
    return keepSuffix(_upperSuffix, currentWeapon ? &currentWeapon->tpAnim() : nullptr);
}

void QMBattleCharacter::initAnimations() {
    attatchedAnimations = false;
    checkAndInitAnimations();
}

// Can be called again until everything is loaded: any missing set leaves the flag false, and the
// next call starts over. The weapon's own clips come first; without a weapon, the suffixes are
// empty and the plain sets are used.
void QMBattleCharacter::checkAndInitAnimations() {
    if (attatchedAnimations) return;
    std::string arms, body;
    if (currentWeapon) {
        arms = "_" + currentWeapon->fpAnim();
        body = "_" + currentWeapon->tpAnim();
        if (!currentWeapon->checkAndInitAnimations()) return;
    }
    attatchedAnimations =
        attach(fpAnimation, arms) && attach(tpUpperBodyAnimation, body) && attach(tpLowerBodyAnimation, {});
}

void QMBattleCharacter::playAnimation(const std::string& index, double time, bool resetToStart, bool loop,
                                      double fadeTime) {
    // With the arms hidden, the clip of the weapon is skipped too, since it is started at the end
    // of this method.
    if (!attatchedAnimations || !fpModel || !fpModel->visible) return;
    // The local reference keeps the same weapon for the suffix and for its own clip throughout the
    // call.
    const Ref<QMBattleWeapon> weapon = currentWeapon;
    const std::string& suffix = keepSuffix(_armsSuffix, weapon ? &weapon->fpAnim() : nullptr);
    for (const Ref<QMBattleAnimation>& player : fpAnimation)
        player->playAnimation(player->typeWith(suffix), index, time, resetToStart, loop, fadeTime);
    if (weapon) weapon->playAnimation(index, time, resetToStart, loop, fadeTime);
}

void QMBattleCharacter::playUpperAnimation(const std::string& type_suffix, const std::string& index, double time,
                                           bool reset, bool loop) {
    if (!attatchedAnimations || !tpModel || !tpModel->visible) return;
    for (const Ref<QMBattleBodyAnimation>& player : tpUpperBodyAnimation)
        player->playAnimation(player->typeWith(type_suffix), index, time, reset, loop);
}

// The clips of the legs don't depend on the weapon, so the plain set is used, the one attached
// with an empty suffix.
void QMBattleCharacter::playLowerAnimation(const std::string& index, double time, bool reset, bool loop) {
    if (!attatchedAnimations || !tpModel || !tpModel->visible) return;
    for (const Ref<QMBattleBodyAnimation>& player : tpLowerBodyAnimation)
        player->playAnimation(player->animationConfig, index, time, reset, loop);
}

// Only players of a visible body are updated, which saves the work for the hidden one.
void QMBattleCharacter::updateAnimation() {
    if (!model || !model->visible) return;
    if (fpModel && fpModel->visible)
        for (const Ref<QMBattleAnimation>& player : fpAnimation) player->update();
    if (!tpModel || !tpModel->visible) return;
    for (const Ref<QMBattleBodyAnimation>& player : tpUpperBodyAnimation) player->update();
    for (const Ref<QMBattleBodyAnimation>& player : tpLowerBodyAnimation) player->update();
}

// Runs in each update and asks for looping clips without a restart, so repeated calls let the clip
// play on. Infected characters differ only in the standing clip; squatting uses the same one for
// both.
void QMBattleCharacter::updateAnimator() {
    if (state() != STATE_IDLE) return;
    playAnimation(Arms::DAIJI, 3, false, true);
    const char* standing = isEvil() ? QMBattleEvilTPUpperAnimation::PINGSHI : Upper::DAIJI;
    if (hp > 0) playUpperAnimation(upperSuffix(), isSquatingDown() ? Upper::XIADUNDAIJI : standing, 3, false, true);
}

void QMBattleCharacter::updateLowerAnimator() {
    // The legs are checked by their own state, so they can idle while the hands attack. Without
    // the check of `hp`, the idle clip could replace the death clip.
    if (lowerState() != STATE_IDLE || hp <= 0) return;
    playLowerAnimation(isSquatingDown() ? Lower::XIADUNDAIJI : Lower::ZHANLIDAIJI, 3, false, true);
}

} // namespace qm
