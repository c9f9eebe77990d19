/*
 * Dashes forward and ends with a blow. start() shortens the way with predictPath() and turns its
 * length into a time; update() counts this down, calls strike(), then counts the strike down and
 * calls stop(). isRunning stays set throughout, so canStart() refuses a second dash. Hits are
 * worked out for the local player's character alone, in proposeHits() and setupHitProposeEvil().
 */
#include "battle/logic/model/ability/characterAbility/QMBattleCharacterSpurtAbility.h"

#include "battle/logic/controller/QMBattleEffectController.h"
#include "battle/logic/controller/QMBattlePlayerController.h"
#include "battle/logic/model/character/QMBattleCharacter.h"
#include "battle/logic/model/player/QMBattleLocalPlayer.h"
#include "battle/logic/model/player/QMBattleNetPlayer.h"
#include "battle/logic/model/scene/QMWorld.h"
#include "battle/logic/model/weapon/calculator/QMBattleWeaponShootCalculator.h"
#include "battle/logic/model/weapon/calculator/SelfHit.h"
#include "battle/logic/QMBattle.h"
#include "battle/logic/sound/QMEvilCharacterSound.h"
#include "constants/BattleConstants.h"
#include "mvc/vo/ability/AbilityVO.h"
#include "platform/scene/Camera.h"
#include "zgamenet/zgame/executor/io/StatusUnit.h"

namespace qm {

namespace {
using Hit = QMBattleWeaponHitWhatContent;

// Links the part named in a hit to the word that is sent and to its damage factor. A damage of 100
// becomes 200 for the head, 100 for the body and 50 for a leg.
struct Part {
    std::string_view name;
    const char* where;
    double factor;
};
const Part& partOf(std::string_view name) {
    static constexpr Part HEAD{Hit::HEAD, "head", 2}, BODY{Hit::UPPER_BODY, "body", 1},
        LEG{Hit::LOWER_BODY, "leg", 0.5};
    // A name that is neither of the first two counts as a leg.
    return name == HEAD.name ? HEAD : name == BODY.name ? BODY : LEG;
}
} // namespace

void QMBattleCharacterSpurtAbility::init() {
    QMBattleCharacterSkillAbility::init();
    cooldown = row<SpurtAbilityVO>().thumpCoolDown * 1000;
    // `duration` stays 0 for this skill, so the buff does not end by itself: strike() or stop()
    // has to remove it.
    _speedBuff = speedBuff(row<SpurtAbilityVO>().spurtSpeed);
}

bool QMBattleCharacterSpurtAbility::canStart() const {
    return QMBattleCharacterSkillAbility::canStart() && !isRunning &&
           character().canChangeStateTo(QMBattleCharacter::STATE_ATTACK);
}

void QMBattleCharacterSpurtAbility::start() {
    QMBattleCharacterSkillAbility::start();
    QMBattleCharacter& owner = character();
    owner.setState(QMBattleCharacter::STATE_ATTACK);
    owner.addBuff(_speedBuff);
    isRunning = true;
    // Set directly and not by beginCooldown(), so no cooldown is sent to the HUD.
    _timer = cooldown;
    Vector3 way = owner.direction * row<SpurtAbilityVO>().spurtDistance;
    predictPath(way);
    // A way of 592 at a speed of 20 gives 592 / 11.84 = 50 units, which is 2500 ms.
    _spurtTimer = way.length() / (owner.speed() * 0.592);
    owner.turn(true, ActionConstants::ACTION_FORWARD);
    // When the way is blocked at once, update() would find both timers at 0 and never end the
    // dash, so the blow is struck here.
    if (_spurtTimer <= 0) strike();
}

void QMBattleCharacterSpurtAbility::stop() {
    QMBattleCharacterSkillAbility::stop();
    isRunning = false;
    // Clearing both timers keeps update() from striking after a dash that was cut short.
    _spurtTimer = _strikeTimer = 0;
    // Matters when the dash ends early, before strike() has removed the buff.
    character().removeBuff(_speedBuff);
    // If another state has replaced the attack in the meantime, it is kept.
    if (character().state() == QMBattleCharacter::STATE_ATTACK) character().startIdle();
}

/// Stops the dash, so that a character that dies during it no longer strikes.
void QMBattleCharacterSpurtAbility::deactive() {
    QMBattleCharacterSkillAbility::deactive();
    if (isRunning) stop();
}

void QMBattleCharacterSpurtAbility::update(double deltaTime) {
    QMBattleCharacterSkillAbility::update(deltaTime);
    if (_spurtTimer > 0) {
        // Repeated at each update, so that letting go of the forward key does not halt the dash.
        character().turn(true, ActionConstants::ACTION_FORWARD);
        // Subtracted without conversion, unlike `_strikeTimer` below, which is in milliseconds.
        _spurtTimer -= deltaTime;
        if (_spurtTimer <= 0) strike();
    } else if (_strikeTimer > 0) {
        _strikeTimer -= QMBattle::deltaMilisecondFloat(deltaTime);
        if (_strikeTimer <= 0) stop();
    }
}

// --- Path of the dash --------------------------------------------------------------------------------------------

void QMBattleCharacterSpurtAbility::predictPath(Vector3& way) const {
    const QMBattleCharacter& owner = character();
    const QMBattle& battle = *QMBattle::getInstance();
    const double size = owner.sizeWidth, height = owner.isSquatingDown() ? owner.sizeSquatHeight : owner.sizeHeight;
    const Vector3 origin = owner.model->position() + Vector3{0, 0, height / 2};
    const auto& near = battle.world->getCollision(origin, way, size + 20, size + 20, size + 20);
    Vector3 destination;
    battle.world->getCollider(size, size, size)->calculateDestination(origin, way, near, destination);
    way = destination - origin;

    // Taken once, before the loop shortens `way`, so that all characters are measured against the
    // same line.
    const Vector3 heading = way.normalised();
    for (const auto& [address, player] : battle.playerController->netPlayers) {
        const Ref<QMBattleCharacter> other = player->character();
        if (!other || !other->model || other->hp <= 0 || other.get() == &owner) continue;
        const double turn = other->model->rotationZ;
        // Aims at a point 25 units from the other's position that turns with him; at rotation 0 it
        // is at y - 25. `height` is this character's own, so on level ground `to` has no vertical
        // part.
        const Vector3 to = other->model->position() + Vector3{std::sin(turn) * 25, -std::cos(turn) * 25, height / 2} -
                           origin; // from this character's centre to the other's
        // Splits `to` into the distance along the dash and the distance beside it. With heading
        // (1, 0, 0) and `to` (100, 30, 0) these are 100 and 30. If sizeLength is 40, the limit
        // beside the line is 60, so a way of 120 is cut to 100.
        const double along = to.dot(heading), aside = (to - heading * along).length();
        if (along > 0 && to.length() < way.length() + owner.sizeLength && aside < owner.sizeLength * 1.5)
            way = way.normalised() * along;
    }
    // The loop also accepts characters a little beyond the end, so `way` can grow: with a
    // sizeLength of 40, one straight ahead at 330 turns 300 into 330. This cap brings it back to
    // the configured distance.
    const double longest = row<SpurtAbilityVO>().spurtDistance;
    if (way.length() > longest) way = way.normalised() * longest;
}

// --- Strike ------------------------------------------------------------------------------------------------------

void QMBattleCharacterSpurtAbility::strike() {
    _spurtTimer = 0;
    // For other players' characters the strike is only shown here; no hits are calculated.
    if (isLocal()) proposeHits();
    character().removeBuff(_speedBuff);
    _strikeTimer = STRIKE_TIME;
    playBody(row<SpurtAbilityVO>().anim, STRIKE_TIME / 1000);
}

void QMBattleCharacterSpurtAbility::proposeHits() {
    QMBattleCharacter& owner = character();
    const QMBattle& battle = *QMBattle::getInstance();
    // start() and update() have forced the forward action on, so it now goes back to what the
    // player really holds.
    owner.turn(battle.playerController->localPlayer->isForwardButtonDown, ActionConstants::ACTION_FORWARD);
    const double range = row<SpurtAbilityVO>().attackRange;
    Vector3 direction = owner.direction * range;
    HitRecords hits;
    // The trace starts at the camera but follows the character's direction, and its length is the
    // attack range.
    QMBattleWeaponShootCalculator::fireCalculate(battle.world->camera()->position(), direction,
                                                 *battle.world->getCollider(range, range, range), owner.model, hits);
    setupHitProposeEvil(hits, 1);
    restoreHits(hits);
    owner.characterSound->playHeavyAttack(owner.model->position(), owner.model);
}

/// Reports a hit on the nearest character. If a wall is nearer, only leaves a cut in the wall.
void QMBattleCharacterSpurtAbility::setupHitProposeEvil(const HitRecords& hits, int32_t attackType) {
    const QMBattle& battle = *QMBattle::getInstance();
    for (const auto& hit : hits) {
        if (hit->type == Hit::GROUND) return battle.effectController->addCutEffect(hit->hitPos, hit->hitPlane);
        if (hit->type != Hit::CHARACTER) continue;
        const Ref<QMBattleNetPlayer> player = battle.playerController->getNetPlayerByXid(hit->name);
        // Unknown and dead players are passed over, so the blow can reach someone behind them.
        if (!player || !player->character() || player->character()->hp <= 0) continue;
        // Shown at once on this client, even if the damage turns out too small to be sent.
        player->character()->setState(QMBattleCharacter::STATE_ATTACKED);

        const Part& part = partOf(hit->hitWhere);
        // The part's factor comes first, then the promotion in percent: 50 on a leg is 25, and a
        // promotion of 20 makes it 30.
        const double damage = toInt32(row<SpurtAbilityVO>().damage * part.factor);
        const Ref<BulletHit> proposal =
            selfHit(bid(), "paw", toInt32(damage * (1 + character().damagePromotion / 100)), hit->hitPlane);
        HitOne& one = *proposal->hPR.at(0);
        one.id = toInt32(player->bid());
        one.hiW = part.where;
        one.hiP = hit->hitPos;
        one.hiTt = player->getCurrentSC() ? player->getCurrentSC()->deltaTime : 0;
        one.gjfs = attackType;
        if (one.dmgHp >= 1) sendHit(*proposal);
        // One blow hits one character at most.
        return;
    }
}

} // namespace qm
