/*
 * Times buffs and applies their effects to the character. Activation changes the character,
 * updates count milliseconds, and an expired buff asks the character to remove it; deactivation
 * undoes the change. Speed and shield buffs multiply their factors into one product on the
 * character, so each activation needs exactly one deactivation.
 */
#include "battle/logic/model/buff/QMBattleBuff.h"

#include "battle/logic/model/ability/characterAbility/QMBattleCharacterMoveAbility.h"
#include "battle/logic/model/buff/QMBattleFreezeBuff.h"
#include "battle/logic/model/buff/QMBattleShieldBuff.h"
#include "battle/logic/model/buff/QMBattleSpeedBuff.h"
#include "battle/logic/model/character/QMBattleCharacter.h"
#include "battle/logic/QMBattle.h"
#include "hub/QMGameEngine.h"

namespace qm {

QMBattleBuff::QMBattleBuff(const Ref<QMBattleCharacter>& character) : _character(character) {}
QMBattleBuff::~QMBattleBuff() = default;

void QMBattleBuff::active() {
    _timer = 0;
    _isActive = true;
}

void QMBattleBuff::deactive() { _isActive = false; }

void QMBattleBuff::update(double deltaTime) {
    if (!_isActive) return;
    _timer += QMBattle::deltaMilisecondFloat(deltaTime);
    // A duration of 0 ends at the first update, a negative one never.
    if (duration < 0 || _timer < duration) return;
    if (const Ref<QMBattleCharacter> character = _character.lock()) character->removeBuff(Ref(this));
}

namespace {

/// Removes the factor of an ended buff from the product of all buffs. A factor of 0 can't be divided out, so the
/// product is then computed again from the remaining buffs.
template <class Buff, class Share>
void takeBack(double& product, double factor, const QMBattleCharacter& character, Share share) {
    // Speed factors 2 and 4 give 8, and ending the 4 leaves 2. With factors 2 and 0 the product is
    // 0, so ending the 0 needs the loop to get back to 2.
    if (factor != 0) {
        product /= factor;
        return;
    }
    product = 1;
    for (const Ref<QMBattleBuff>& other : character.buffs)
        if (const Ref<Buff> buff = other.as<Buff>(); buff && buff->isActive()) product *= share(*buff);
}

double speedShare(const QMBattleSpeedBuff& buff) { return buff.rate; }
// A rate of 0.3 lets 0.7 of the damage through; a rate of 1 gives the factor 0.
double shieldShare(const QMBattleShieldBuff& buff) { return 1 - buff.rate; }

} // namespace

// `rate` must stay the same while the buff is active, because `deactive` divides by its current
// value.
void QMBattleSpeedBuff::active() {
    QMBattleBuff::active();
    if (const Ref<QMBattleCharacter> character = _character.lock()) character->speedPlus *= rate;
    debugLine("QMBattleSpeedBuff active" + toText(rate));
}

void QMBattleSpeedBuff::deactive() {
    // Must come first: the buff may still be in the character's list, and a new product must leave
    // it out.
    QMBattleBuff::deactive();
    if (const Ref<QMBattleCharacter> character = _character.lock())
        takeBack<QMBattleSpeedBuff>(character->speedPlus, rate, *character, speedShare);
    debugLine("QMBattleSpeedBuff deactive" + toText(rate));
}

void QMBattleShieldBuff::active() {
    QMBattleBuff::active();
    // Shields of 0.5 and 0.2 together leave 0.5 * 0.8 = 0.4 of the damage.
    if (const Ref<QMBattleCharacter> character = _character.lock()) character->damageProtection *= 1 - rate;
}

void QMBattleShieldBuff::deactive() {
    QMBattleBuff::deactive();
    if (const Ref<QMBattleCharacter> character = _character.lock())
        takeBack<QMBattleShieldBuff>(character->damageProtection, 1 - rate, *character, shieldShare);
}

void QMBattleFreezeBuff::active() {
    QMBattleBuff::active();
    setFreeze(true);
}

void QMBattleFreezeBuff::deactive() {
    QMBattleBuff::deactive();
    setFreeze(false);
}

void QMBattleFreezeBuff::setFreeze(bool on) {
    const Ref<QMBattleCharacter> character = _character.lock();
    if (!character) return;
    // A character without this ability is left unchanged.
    if (const Ref<QMBattleCharacterMoveAbility> move =
            character->getAbilityByName("move").as<QMBattleCharacterMoveAbility>())
        move->freeze = on;
}

} // namespace qm
