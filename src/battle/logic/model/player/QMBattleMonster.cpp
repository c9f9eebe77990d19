/*
 * Keeps the hp and the character of one monster in step with what the server reports, and clears
 * it away after its death. A deadly hit starts a timer and credits the killer; when the timer
 * ends, the monster leaves its controller and is disposed of. `init` must run before spawns and
 * hits, because they use the character and the timer unchecked.
 */
#include "battle/logic/model/player/QMBattleMonster.h"

#include "battle/logic/controller/QMBattleMonsterController.h"
#include "battle/logic/controller/QMBattlePlayerController.h"
#include "battle/logic/model/character/monster/QMBattleMonsterBeetleCharacter.h"
#include "battle/logic/model/character/monster/QMBattleMonsterMummyCharacter.h"
#include "battle/logic/model/character/monster/QMBattleMonsterSkeletonCharacter.h"
#include "battle/logic/model/character/QMBattleLocalCharacter.h"
#include "battle/logic/model/player/data/QMBattlePlayerRecord.h"
#include "battle/logic/model/player/QMBattleLocalPlayer.h"
#include "battle/logic/model/player/QMBattleNetPlayer.h"
#include "battle/logic/QMBattle.h"
#include "battle/protocol/frame/QMUIDataCollector.h"
#include "battle/protocol/frame/UIRecords.h"
#include "config/MonsterConfig.h"
#include "hub/QMGameEngine.h"
#include "mvc/vo/challenge/MonsterVO.h"
#include "mvc/vo/player/PlayerVO.h"
#include "platform/loop/Timer.h"
#include "zgamenet/logicServerData/Hit.h"
#include "zgamenet/logicServerData/Pve.h"

namespace qm {

namespace {

// A kind that is neither beetle nor mummy becomes a skeleton, so a new kind in the config looks
// like one until it gets its own branch here. A model without a kind throws.
Ref<QMBattleMonsterCharacter> characterOf(std::string_view model, const Ref<QMBattleMonster>& monster) {
    const MonsterConfig::Kind* kind = MonsterConfig::kindOf(model);
    if (!kind) throw Error("No monster type matched!");
    if (kind->model == MonsterConfig::MODEL_BEETLE) return make<QMBattleMonsterBeetleCharacter>(monster);
    if (kind->model == MonsterConfig::MODEL_MUMMY) return make<QMBattleMonsterMummyCharacter>(monster);
    return make<QMBattleMonsterSkeletonCharacter>(monster);
}

} // namespace

QMBattleMonster::QMBattleMonster(int32_t bid, int32_t type, int32_t hp) : BaseNPCExecutor(bid), _hp(hp), _type(type) {}
QMBattleMonster::~QMBattleMonster() = default;

void QMBattleMonster::init(int32_t type) {
    _vo = MonsterConfig::s().monsters.getValue(toText(type));
    _character = characterOf(_vo ? _vo->modelName : "", Ref(this));
    _character->init(_vo);
    // One shot, and not running yet: `die` starts it.
    _deathTimer = make<Timer>(DEATH_DELAY, 1);
    _deathTimer->addEventListener(Timer::TIMER_COMPLETE, bind(this, &QMBattleMonster::remove));
}

void QMBattleMonster::dispose() {
    if (_character) _character->dispose();
    _character = {};
    // Without this, a monster disposed of while dying would still get the call to `remove`.
    if (_deathTimer) _deathTimer->stop();
    _deathTimer = {};
    clearUnits();
}

void QMBattleMonster::onGameTick(double deltaTime) {
    if (!_character) return;
    _character->update(deltaTime);
    _character->calculateNextMsu(deltaTime);
}

void QMBattleMonster::reborn(double x, double y, double z, int32_t hp) {
    _character->reborn(x, y, z);
    _hp = hp;
}

void QMBattleMonster::handleMonsterBattleState(const Ref<MonsterBattleState>& state) { _hp = state->hp; }

void QMBattleMonster::handleHitOne(const Ref<HitOne>& hit, const std::string& attacker) {
    // The hit carries the hp that is left, not the damage, so it replaces the value.
    _hp = hit->hp;
    if (_hp <= 0) {
        die(attacker);
        if (attacker == QMGameEngine::s().chaPlayer->address) {
            // The same codes as in `QMBattleNetPlayer::showKill`: 3 for a head shot, 4 for an
            // ordinary kill.
            const int32_t status = hit->hiW == "head" ? 3 : 4;
            QMUIDataCollector::show<ShowKillIconData>(status, false, hit->ls);
            QMBattle::getInstance()->playerController->localPlayer->localCharacter()->playKillSound(status, hit->ls);
        }
    }
    // Deadly hits reach the character too, after `die` has started the removal delay.
    _character->handleHitOne(hit);
}

void QMBattleMonster::die(const std::string& killer) {
    // Resetting first makes the full `DEATH_DELAY` count from this death.
    _deathTimer->reset();
    _deathTimer->start();
    const Ref<QMBattlePlayerController>& players = QMBattle::getInstance()->playerController;
    // The local player isn't looked up among the net players, so it has its own branch. If the
    // killer is found in neither way, nobody gets the kill.
    if (killer == QMGameEngine::s().chaPlayer->address) ++players->localPlayer->playerRecount()->totalKillCnt;
    else if (const Ref<QMBattleNetPlayer> other = players->getNetPlayerByXid(killer))
        ++other->playerRecount()->totalKillCnt;
}

void QMBattleMonster::remove() {
    const Ref<QMBattleMonsterController>& monsters = QMBattle::getInstance()->monsterController;
    if (!monsters) return;
    monsters->removeMonster(bid);
    dispose();
}

} // namespace qm
