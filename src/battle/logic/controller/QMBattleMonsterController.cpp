/*
 * Keeps the survival mode's monsters by battle id and passes the server's messages on to them. A
 * monster is made when a rebirth or state message first names it, is updated in each step, and
 * goes when the round ends or the controller is disposed of. Messages about hits don't make
 * monsters or players: those with an unknown id are ignored. Every tenth step the positions of all
 * monsters are also reported as status data.
 */
#include "battle/logic/controller/QMBattleMonsterController.h"

#include "battle/logic/controller/QMBattleModeController.h"
#include "battle/logic/mode/QMBattleMode.h"
#include "battle/logic/model/character/monster/QMBattleMonsterCharacter.h"
#include "battle/logic/model/player/QMBattleLocalPlayer.h"
#include "battle/logic/model/player/QMBattleMonster.h"
#include "battle/logic/model/player/QMBattleNetPlayer.h"
#include "battle/logic/QMBattle.h"
#include "battle/logic/util/QMModel3DPoolUtil.h"
#include "battle/protocol/frame/QMStatusDataCollector.h"
#include "battle/protocol/frame/StatusData.h"
#include "config/MapConfig.h"
#include "config/MonsterConfig.h"
#include "mvc/vo/challenge/MonsterVO.h"
#include "mvc/vo/room/RoomSetVO.h"
#include "mvc/vo/room/RoomVO.h"
#include "platform/scene/Node3D.h"
#include "zgamenet/logicServerData/Hit.h"
#include "zgamenet/logicServerData/Pve.h"

namespace qm {

QMBattleMonsterController::QMBattleMonsterController() = default;
QMBattleMonsterController::~QMBattleMonsterController() = default;

/// Builds the monsters' bodies before the first wave, so that building them doesn't delay the fight.
void QMBattleMonsterController::init() {
    if (QMBattle::battleType() != QMBattle::BATTLE_SURVIVAL) return;
    // Takes the monsters of the room's map. One whose model name has no `Kind` is left out, as the
    // animation's name comes from there.
    for (const Ref<MonsterVO>& monster : MonsterConfig::monstersOn(QMBattle::getInstance()->room->mode->map->id))
        if (const MonsterConfig::Kind* kind = MonsterConfig::kindOf(monster->modelName))
            QMModel3DPoolUtil::instance().addMonstersToPool(monster->modelName, std::string(kind->animation),
                                                            POOL_SIZE);
}

void QMBattleMonsterController::update(double deltaTime) {
    for (const auto& [bid, monster] : Monsters) monster->onTick(deltaTime);
    // After a report the counter restarts at 1, so the next nine steps see 1 to 9 and return, and
    // the tenth sees 10 and reports. Restarting at 0 would report again in the very next step.
    if (_syncCount++ % 10 != 0) return;
    _syncCount = 1;
    auto array = make<MonsterStatusArrayData>();
    for (const auto& [bid, monster] : Monsters) {
        const Vector3 place = monster->character()->model->position();
        array->monsters.push(make<MonsterStatusData>(bid, place.x, place.y, place.z));
    }
    QMStatusDataCollector::instance().addStatusData(array);
}

void QMBattleMonsterController::dispose() {
    // The map is emptied before the first monster is disposed of. If that leads to
    // `removeMonster`, it can't disturb this loop, which runs over the old content.
    for (const auto& [bid, monster] : std::exchange(Monsters, {})) monster->dispose();
}

// --- Who is there ------------------------------------------------------------------------------------------------

Ref<QMBattleMonster> QMBattleMonsterController::getMonster(BattleId bid) const {
    // `find` and not `[]`, which would add an empty entry for an unknown id, and `update` would
    // then call a null monster.
    const auto found = Monsters.find(bid);
    return found == Monsters.end() ? nullptr : found->second;
}
void QMBattleMonsterController::addMonster(BattleId bid, const Ref<QMBattleMonster>& monster) {
    Monsters[bid] = monster;
}
void QMBattleMonsterController::removeMonster(BattleId bid) { Monsters.erase(bid); }

/// The monster with this id, made when the server first mentions it.
Ref<QMBattleMonster> QMBattleMonsterController::monsterOf(int32_t bid, int32_t type) {
    if (const auto known = getMonster(bid)) return known;
    auto monster = make<QMBattleMonster>(bid, type);
    // Done before the monster joins the map, so that `update` meets only initialised ones. For a
    // known id the type in the message is ignored.
    monster->init(type);
    addMonster(bid, monster);
    return monster;
}

// --- The server's word -------------------------------------------------------------------------------------------

void QMBattleMonsterController::handleMonsterReborn(const Ref<MonsterReborn>& message) {
    for (const Ref<Monster>& one : message->ms.items())
        monsterOf(one->id, one->type)->reborn(one->x, one->y, one->z, one->hp);
}

void QMBattleMonsterController::handlePveMonsterState(const Ref<PveMonsterState>& message) {
    // The mode sees the message before the monsters do, and must exist by now, as it isn't
    // checked.
    QMBattle::getInstance()->modeController->mode->handlePveMonsterState(message);
    for (const Ref<MonsterBattleState>& one : message->mf.items())
        monsterOf(one->id, one->type)->handleMonsterBattleState(one);
}

void QMBattleMonsterController::handleHitOne(const Ref<HitOne>& hit, const std::string& shooterXid) {
    // A hit doesn't create a missing monster.
    if (const auto monster = getMonster(hit->id)) monster->handleHitOne(hit, shooterXid);
}

void QMBattleMonsterController::handleMonsterHit(const Ref<MonsterHit>& message) {
    const QMBattlePlayerController& players = *QMBattle::getInstance()->playerController;
    for (const Ref<MonsterHitOne>& hit : message->hPR.items()) {
        // The local player is reached through his own field, the others by id. `fID` belongs to
        // the whole message, so each victim gets the same one.
        if (players.isLocalPlayerByBid(hit->bid)) players.localPlayer->hitByMonster(hit, message->fID);
        else if (const auto player = players.getNetPlayerByBid(hit->bid)) player->hitByMonster(hit, message->fID);
    }
}

// Nothing carries over to the next round: its first messages make all monsters anew, even under
// ids used before.
void QMBattleMonsterController::handlePveRoundOver(const Ref<PveRoundOver>&) { dispose(); }

} // namespace qm
