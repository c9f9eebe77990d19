/*
 * Plays back a monster from the server's status units. In each step `calculateNextMsu` reads the
 * owner's current and next unit, sets the state and leaves the new place in `_next` and
 * `_nextRotZ`; `update` applies them to the model. A change of state doesn't start animations or
 * sounds itself: it raises two flags that `update` consumes. The model is borrowed from a pool in
 * `initModel` and given back in `dispose`. `init` must run before any update, as it makes the
 * sounds.
 */
#include "battle/logic/model/character/monster/QMBattleMonsterCharacter.h"

#include "battle/logic/model/animation/monster/QMBattleMonsterAnimation.h"
#include "battle/logic/model/player/QMBattleMonster.h"
#include "battle/logic/model/scene/QMWorld.h"
#include "battle/logic/QMBattle.h"
#include "battle/logic/sound/QMMonsterCharacterSound.h"
#include "battle/logic/util/QMModel3DPoolUtil.h"
#include "mvc/vo/challenge/MonsterVO.h"
#include "platform/scene/Node3D.h"
#include "zgamenet/logicServerData/Hit.h"

#include <numbers>

namespace qm {

using Animation = QMBattleMonsterAnimation;

QMBattleMonsterCharacter::QMBattleMonsterCharacter(const Ref<QMBattleMonster>& belongTo) : _belongTo(belongTo) {}
QMBattleMonsterCharacter::~QMBattleMonsterCharacter() = default;

// --- Set-up and disposal -----------------------------------------------------------------------------------------

void QMBattleMonsterCharacter::init(const Ref<MonsterVO>& vo) {
    _state = STATE_STAND;
    isBeingAttacked = false;
    _sound = make<QMMonsterCharacterSound>(vo->soundType);
}

/// Takes a model from the pool. It is hidden until the monster spawns.
void QMBattleMonsterCharacter::initModel(std::string_view modelName, std::string_view animationName) {
    _record = QMModel3DPoolUtil::instance().popFromMonstersPool(std::string(modelName), std::string(animationName));
    model = _record->model;
    model->userData.set("bid", belongTo()->bid);
    model->visible = false;
    _isReborn = false;
    QMBattle::getInstance()->world->addNpc(model);
}

void QMBattleMonsterCharacter::dispose() {
    if (_sound) _sound->dispose();
    if (!_record) return;
    model->visible = false;
    QMBattle::getInstance()->world->removeNpc(model);
    // Emptying `_record` makes a second call return above, so the same model can't go back to the
    // pool twice.
    QMModel3DPoolUtil::instance().pushToMonstersPool(std::exchange(_record, nullptr));
    model = nullptr;
}

// --- Lives -------------------------------------------------------------------------------------------------------

void QMBattleMonsterCharacter::reborn(double x, double y, double z) {
    _next = {x, y, z};
    _nextRotZ = 0;
    isBeingAttacked = _isDead = false;
    model->visible = true;
    _isReborn = true;
    // Restarts the animation even if the state is the same as in the last life, when `setState`
    // wouldn't.
    _needToChangeAnimation = true;
}

void QMBattleMonsterCharacter::handleHitOne(const Ref<HitOne>& hit) {
    if (hit->hp <= 0) die();
    else harmed();
}

// `changeAnimation` calls this again if a new animation is requested after death, so a late
// `onHarmedEnd` can't bring back the idle pose.
void QMBattleMonsterCharacter::die() {
    play(Animation::DIE, false);
    _isDead = true;
    _needToChangeSound = true;
}

// The legs go on walking if the monster walks. At the end `onHarmedEnd` has `update` choose the
// animation for the state again.
void QMBattleMonsterCharacter::harmed() {
    auto handler = bind(this, &QMBattleMonsterCharacter::onHarmedEnd);
    _record->upperAnimation->playMonsterAnimation(Animation::HARMED, false, handler);
    if (_state != STATE_WALK) _record->lowerAnimation->playMonsterAnimation(Animation::HARMED, false);
}

void QMBattleMonsterCharacter::onHarmedEnd() {
    isBeingAttacked = false;
    _needToChangeAnimation = _needToChangeSound = true;
}

void QMBattleMonsterCharacter::setState(int32_t state) {
    // `takeState` sets the state in each step; without this check the animation would start anew
    // every time.
    if (state == _state) return;
    _state = state;
    _needToChangeAnimation = _needToChangeSound = true;
}

// --- Update, called in each logic step ---------------------------------------------------------------------------

void QMBattleMonsterCharacter::update(double) {
    model->setPosition(_next);
    model->rotationZ = _nextRotZ;
    // The animation comes before the sound: `die`, called from `changeAnimation`, raises
    // `_needToChangeSound`, which is then still handled in this step.
    if (std::exchange(_needToChangeAnimation, false)) changeAnimation();
    if (model->visible) {
        _record->upperAnimation->update();
        _record->lowerAnimation->update();
    }
    if (std::exchange(_needToChangeSound, false)) changeSound();
}

void QMBattleMonsterCharacter::play(uint32_t animation, bool repeatedly) {
    _record->upperAnimation->playMonsterAnimation(animation, repeatedly);
    _record->lowerAnimation->playMonsterAnimation(animation, repeatedly);
}

void QMBattleMonsterCharacter::changeAnimation() {
    const bool crash = _currentSkill == 6; // the only skill with animations of its own
    if (_isDead) return die();
    if (isBeingAttacked && (_state == STATE_STAND || _state == STATE_WALK)) return harmed();
    switch (_state) {
    case STATE_STAND: return play(Animation::IDLE, true);
    case STATE_WALK: return play(Animation::MOVE, true);
    case STATE_PREPARE_ATTACK: return play(crash ? Animation::ATTACK2_PREPARE : Animation::ATTACK1_PREPARE, false);
    case STATE_ATTACK: return play(Animation::ATTACK_CRASH, true);
    case STATE_END_ATTACK: return play(crash ? Animation::ATTACK2 : Animation::ATTACK1, false);
    }
}

// Preparing an attack and `STATE_ATTACK` leave the sounds as they are.
void QMBattleMonsterCharacter::changeSound() {
    const Vector3 place = model->position();
    if (_isDead) {
        _sound->stopAll();
        _sound->playDie(place, model);
    } else if (_state == STATE_STAND) {
        _sound->pauseStep();
    } else if (_state == STATE_WALK) {
        _sound->playStep(place, model);
    } else if (_state == STATE_END_ATTACK) {
        _sound->playAttack(place, model);
    }
}

// --- Status units from the server --------------------------------------------------------------------------------

static int32_t status(const MStatusUnit& unit, int index) { return unit.executorStatus(index).toInt32(); }
// `STATE_ATTACK` counts as moving, since the monster then follows its path too.
static bool isMoving(int32_t state) {
    return state == QMBattleMonsterCharacter::STATE_WALK || state == QMBattleMonsterCharacter::STATE_ATTACK;
}

void QMBattleMonsterCharacter::calculateNextMsu(double deltaTime) {
    const Ref<QMBattleMonster> owner = belongTo();
    if (!owner || !owner->msu) return;
    if (!_isReborn) return appear(*owner);
    double step = QMBattle::deltaMilisecond(deltaTime);
    if (owner->toPlayMsuList.size() > 1) step *= 1.5; // catches up if several updates from the server are waiting
    const bool changed = takeState(*owner, toInt32(step));
    // Read after `takeState`, which may have moved on to another unit.
    const Ref<MStatusUnit> unit = owner->msu;
    const bool attacks = _state >= STATE_PREPARE_ATTACK && _state <= STATE_END_ATTACK;
    _currentSkill = attacks ? status(*unit, MStatusUnit::SKILLID) : 0;

    constexpr int32_t rest = 490; // ms to go on without another update from the server
    // `move` advances the unit's clock itself. For a monster on the spot it runs here: as long as
    // a next unit is waiting, else only until `rest` has passed. From a `beginTime` and clock of
    // 1000, steps of 20 stop at 1500.
    if (isMoving(_state)) move(*owner, step);
    else if (!changed && (owner->nextMsu || unit->deltaTime - unit->beginTime < rest)) unit->deltaTime += toInt32(step);
}

/// Spawns the monster at the start of its first path.
void QMBattleMonsterCharacter::appear(QMBattleMonster& owner) {
    if (const auto& way = owner.msu->positions; !way.empty()) {
        owner.msu->posIndex = 0;
        reborn(way[0].x, way[0].y, way[0].z);
    } else if (owner.nextMsu) {
        // A unit without a path gives no place to spawn at, so the monster stays hidden and turns
        // to the next one.
        owner.playNext();
    }
}

/// Sets the state and speed from the server's updates (status units). Returns true if the current unit's `deltaTime`
/// already includes `step`: then the caller mustn't add it again.
bool QMBattleMonsterCharacter::takeState(QMBattleMonster& owner, int32_t step) {
    const MStatusUnit& unit = *owner.msu;
    // Copied now, because `playNext` puts another unit in `owner.msu`.
    const int32_t old = unit.deltaTime, now = old + step;
    _speed = status(unit, MStatusUnit::SPEED);
    if (!owner.nextMsu || now < owner.nextMsu->deltaTime) {
        // A transfer time of 0 or less means that `STATE1` holds throughout. With 5000, a clock of
        // 4990 and a step of 20, `now` is 5010 and `STATE2` applies.
        const int32_t transfer = status(unit, MStatusUnit::TRANSFERTIME);
        setState(status(unit, transfer > 0 && now >= transfer ? MStatusUnit::STATE2 : MStatusUnit::STATE1));
        return false;
    }
    // The next unit is due: its state applies at once, even if the current path isn't finished.
    setState(status(*owner.nextMsu, MStatusUnit::STATE1));
    if (!isMoving(_state)) {
        owner.playNext();
        owner.msu->deltaTime = now;
        return true;
    }
    if (unit.positions.empty()) { // otherwise `move` first walks the current path to its end
        owner.playNext();
        // Without `step`, since `move` adds it.
        owner.msu->deltaTime = old;
        // Lasts for this step only: the next call reads the speed from the unit again.
        _speed = 2 * status(*owner.msu, MStatusUnit::SPEED);
    }
    return false;
}

/// Moves along the paths of the current status unit and those that follow, as far as the monster gets in this step.
void QMBattleMonsterCharacter::move(QMBattleMonster& owner, double step) {
    // For example, 20 ms at a speed of 300 give 6 units. Each round of the loop uses up the part
    // needed to reach one point.
    double left = step * _speed / 1000; // world units to move in this step
    while (true) {
        MStatusUnit& unit = *owner.msu;
        const bool within = static_cast<size_t>(unit.posIndex) < unit.positions.size();
        const bool onward = !within && owner.nextMsu && !owner.nextMsu->positions.empty();
        if (!within && !onward) {
            if (owner.nextMsu) unit.deltaTime += toInt32(step);
            return;
        }
        const Vector3 target =
            within ? unit.positions[static_cast<size_t>(unit.posIndex)] : owner.nextMsu->positions.front();
        const Vector3 way = target - _next;
        const double distance = way.length();
        if (left <= distance) {
            unit.deltaTime += toInt32(step);
            // Avoids dividing by 0 and keeps the heading when there is no way to go.
            if (distance == 0 || left == 0) return;
            _next += way * (left / distance);
            // A heading of 0 faces down the y axis: a way of (0, -1) gives 0, (1, 0) gives pi / 2.
            _nextRotZ = std::atan2(way.y, way.x) + std::numbers::pi / 2;
            return;
        }
        // `_speed` can't be 0 here, as `left` is greater than `distance`.
        const double share = distance * 1000 / _speed; // ms needed for this distance
        left -= distance;
        step -= share;
        unit.deltaTime += toInt32(share);
        _next = target;
        if (within) ++unit.posIndex;
        else owner.playNext(1);
    }
}

} // namespace qm
