/*
 * Plays back another client's player from its status units and applies the hits, deaths and spawns
 * reported for it. Each step of `update` writes the current unit to the character, updates the
 * character and then works out the next unit. A hit by a player goes through the damage record and
 * the death check before the new hp is set, because the record needs the old hp. A spawn
 * overwrites the pose in the current unit, drops the queue and begins a new period of
 * invincibility.
 */
#include "battle/logic/model/player/QMBattleNetPlayer.h"

#include "battle/logic/controller/QMBattleModeController.h"
#include "battle/logic/controller/QMBattlePlayerController.h"
#include "battle/logic/mode/QMBattleMode.h"
#include "battle/logic/model/character/QMBattleLocalCharacter.h"
#include "battle/logic/model/character/QMBattleNetCharacter.h"
#include "battle/logic/model/player/data/QMBattlePlayerRecord.h"
#include "battle/logic/model/player/QMBattleLocalPlayer.h"
#include "battle/logic/QMBattle.h"
#include "battle/logic/util/GeometryUtil.h"
#include "battle/protocol/frame/QMUIDataCollector.h"
#include "battle/protocol/frame/UIRecords.h"
#include "constants/BattleConstants.h"
#include "hub/QMGameEngine.h"
#include "mvc/vo/player/PlayerBattleVO.h"
#include "mvc/vo/player/PlayerVO.h"
#include "platform/scene/Node3D.h"
#include "zgamenet/logicServerData/Battle.h"
#include "zgamenet/logicServerData/Hit.h"
#include "zgamenet/logicServerData/Pve.h"

namespace qm {

QMBattleNetPlayer::QMBattleNetPlayer(std::string xid, std::string bid, std::string accountID)
    : BaseNetExecutor(std::move(xid), std::move(bid), std::move(accountID)), _damageRecord(make<DamageEntry>()) {}
QMBattleNetPlayer::~QMBattleNetPlayer() = default;

void QMBattleNetPlayer::init(const Ref<PlayerBattleVO>& record) {
    takeRecord(record);
    // The record has been taken by now, so a robot only lacks its character here. Until one is
    // set, `update` does nothing.
    if (record->curRole == CharacterConstants::TYPE_ROBOT) return; // robots create their own character
    _character = make<QMBattleNetCharacter>(Ref<IQMBattlePlayer>(Ref(this)));
    _character->init(record);
    _character->type = record->curRole == 0 ? CharacterConstants::TYPE_HUMAN : record->curRole;
}

void QMBattleNetPlayer::dispose() {
    if (_character) _character->dispose();
    _character = {};
    _playerRecount = make<QMBattlePlayerRecord>();
}

Ref<QMBattleCharacter> QMBattleNetPlayer::character() const { return _character; }

bool QMBattleNetPlayer::isTeammate() const {
    return team() == QMBattle::getInstance()->playerController->localPlayerVO->team;
}

void QMBattleNetPlayer::setHp(int32_t hp) { _character->setHp(hp); }

// --- Update, called in each logic step ---------------------------------------------------------------------------

void QMBattleNetPlayer::update(double deltaTime) {
    if (!_character) return;
    const int32_t milliseconds = QMBattle::deltaMilisecond(deltaTime);
    // A dead character keeps its pose and its invincibility countdown stands still, but it is
    // still updated and its units still advance.
    if (_character->hp > 0) {
        updateInvincibility(milliseconds);
        applyCurrentUnit();
    }
    _character->update(deltaTime);
    // Runs after `applyCurrentUnit`, so a change of unit made here shows in the next step at the
    // earliest.
    _character->calculateNextSu(milliseconds, _nextSu, _currentSu, _toPlaySuList);
}

void QMBattleNetPlayer::updateInvincibility(int32_t milliseconds) {
    if (!_isInvincible) return;
    // Zero means that the countdown hasn't begun, so the first call loads it from seconds: 3
    // becomes 3000 ms. With steps of 50 ms, 2950 are left after that call, and the 60th call finds
    // 50 left, which isn't more than the step, and ends the invincibility.
    if (_invincibleDuration == 0) {
        _invincibleDuration = toInt32(_character->invincibleTime * 1000);
        _character->startInvincibility();
    }
    if (_invincibleDuration > milliseconds) {
        _invincibleDuration -= milliseconds;
        return;
    }
    _isInvincible = false;
    _invincibleDuration = 0;
    _character->endInvincibility();
}

void QMBattleNetPlayer::applyCurrentUnit() {
    const auto state = [this](int index) { return _currentSu->executorStatus(index); };
    QMBattle::s().EnterFrameStackInfo = "PlayerControllerUpdate.NetPlayerOnTick2";
    // A unit without a pose leaves the model where it is, but its other slots below still apply.
    if (_currentSu->hasPose()) {
        _character->model->setPosition({state(StatusUnit::CHAPOSX).toNumber(), state(StatusUnit::CHAPOSY).toNumber(),
                                        state(StatusUnit::CHAPOSZ).toNumber()});
        // Units hold angles in radians, the character holds degrees: pi / 2 becomes 90.
        _character->rotateX = GeometryUtil::toDegree(state(StatusUnit::CHAROTX).toNumber());
        _character->rotateZ = GeometryUtil::toDegree(state(StatusUnit::CHAROTZ).toNumber());
    }
    QMBattle::s().EnterFrameStackInfo = "PlayerControllerUpdate.NetPlayerOnTick3";
    _rttToServer = state(StatusUnit::RTTTOSERVER).toInt32();
    _character->isMovingSlowly = state(StatusUnit::CHAMOVESLOWLY).isTrue();
    _character->isReloading = state(StatusUnit::CHARELOAD).isTrue();
    _character->onWall = state(StatusUnit::CHAONWALL).isTrue();
    _character->onRoof = state(StatusUnit::CHAONROOF).isTrue();
}

/// Gives the new current status unit (a record of the player's state) the pose and time of the former one. Otherwise
/// the character would jump to the new unit's pose instead of moving on from where it is.
void QMBattleNetPlayer::goOnFrom(const StatusUnit& former) {
    if (!former.hasPose() || !_currentSu->hasPose()) return;
    // Relies on the pose slots being consecutive in `StatusUnit`, from `CHAPOSX` to `CHAROTZ`. A
    // slot put between them would be copied as well.
    for (int slot = StatusUnit::CHAPOSX; slot <= StatusUnit::CHAROTZ; ++slot)
        _currentSu->setExecutorStatus(slot, former.executorStatus(slot));
    _currentSu->deltaTime = former.deltaTime;
}

// --- Lives -------------------------------------------------------------------------------------------------------

void QMBattleNetPlayer::reset(const Ref<PlayerReborn>& record) {
    if (!record || toText(record->bid) != _bid) return;
    const Vector3 place{double(record->x), double(record->y), double(record->z)};
    _character->reborn(place, record->r, record->wp, record->hp, record->amr);
    // The current unit still holds the pose of the former life. Unless it is changed too,
    // `applyCurrentUnit` would move the character back there in the next step.
    _currentSu->setExecutorStatus(StatusUnit::CHAPOSX, place.x);
    _currentSu->setExecutorStatus(StatusUnit::CHAPOSY, place.y);
    _currentSu->setExecutorStatus(StatusUnit::CHAPOSZ, place.z);
    _currentSu->setExecutorStatus(StatusUnit::CHAROTZ, GeometryUtil::toRad(record->r));
    // Units still waiting were recorded before the spawn and would pull the character away from
    // its new place.
    clearQueue();
    _isInvincible = true;
    // Zero makes `updateInvincibility` load the full time again, even if an earlier countdown was
    // still running.
    _invincibleDuration = 0;
    // A new entry, not a cleared one: the old one may be in the local player's list and must keep
    // its totals for the life that ended.
    _damageRecord = make<DamageEntry>();
}

void QMBattleNetPlayer::reborn(const Ref<PlayerReborn>& record) {
    if (!record || toText(record->bid) != _bid) return;
    debugLine("player name=" + name() + " bid=" + _bid + " reborn!");
    if (_character->type == 0) _character->type = CharacterConstants::TYPE_HUMAN;
    // The body changes back before `reset`, so the spawn values go to the human one.
    if (_character->isEvil()) _character->changeType(CharacterConstants::TYPE_HUMAN);
    reset(record);
}

// --- Hits --------------------------------------------------------------------------------------------------------

void QMBattleNetPlayer::hitByPlayer(const Ref<HitOne>& hit, const std::string& attacker) {
    // This order matters: both calls below need the character as it was before the hit, and
    // `setDamageRecord` reads its old hp.
    setDamageRecord(*hit, attacker);
    handlePvpHitHp(*hit, attacker);
    _character->armor = hit->amr;
    _character->setHp(hit->hp);
}

void QMBattleNetPlayer::handlePvpHitHp(const HitOne& hit, const std::string& attacker) {
    if (isSuicide(hit, attacker == _xid)) {
        die(attacker, KillTypeConstants::TYPE_SUICIDE, ORDINARY, "", 1);
    } else if (hit.s == 0) {
        // Here a human's death counts as ordinary with a streak of 1, even after a head shot.
        // Other battle types, and other bodies in this one, go on to the full report.
        if (QMBattle::battleType() == QMBattle::BATTLE_EVIL && _character->type == CharacterConstants::TYPE_HUMAN) {
            die(attacker, hit.wID, ORDINARY, "", 1);
            return;
        }
        const bool head = hit.hiW == "head";
        // `sj` matters only for head shots; a deadly body hit is `ORDINARY` whatever its `sj`.
        die(attacker, hit.wID,
            !head        ? ORDINARY
            : hit.sj > 0 ? HEAD_SHOT_THROUGH_WALL
                         : HEAD_SHOT,
            killTypeOf(hit), hit.ls);
    }
}

void QMBattleNetPlayer::hitByMonster(const Ref<MonsterHitOne>& hit, int32_t /*monster*/) {
    if (hit->hp <= 0) die("", "", ORDINARY, "", 1);
    _character->setHp(hit->hp);
}

void QMBattleNetPlayer::setDamageRecord(const HitOne& hit, const std::string& attacker) {
    if (attacker != QMGameEngine::s().chaPlayer->address) return;
    auto& entries = QMBattle::getInstance()->playerController->localPlayer->playerRecount()->damageOrKillRec;
    // The search is by reference, so the entry joins the list at the local player's first hit in
    // this life and later hits add to it.
    if (entries.indexOf(_damageRecord) < 0) {
        _damageRecord->xaddr = _xid;
        _damageRecord->name = name();
        _damageRecord->level = level();
        _damageRecord->hp = 0;
        _damageRecord->killed = false;
        entries.push(_damageRecord);
    }
    _damageRecord->weapon = hit.wID;
    if (hit.hp <= 0) _damageRecord->killed = true;
    // A deadly hit counts only the hp that was left: with 30 hp, a hit with a `dmgHp` of 80 adds
    // 30. This needs the character's hp from before the hit.
    _damageRecord->hp += hit.hp <= 0 ? _character->hp : hit.dmgHp;
}

void QMBattleNetPlayer::die(const std::string& killBy, const std::string& killByWeapon, int32_t jishaFangshi,
                            const std::string& killType, int32_t successiveKill) {
    debugLine("player name=" + name() + " bid=" + _bid + " dead!");
    ++_playerRecount->totalDeadCnt;
    const Ref<QMBattleMode> mode = QMBattle::getInstance()->modeController->mode;
    mode->handleNetDeath(_xid, killBy, killByWeapon, killType, successiveKill);
    mode->handleDeath(_character);

    const Ref<QMBattlePlayerController>& players = QMBattle::getInstance()->playerController;
    // Stays as it is for a suicide, a monster's kill or a killer who can't be found or has no
    // character, since there is no position to fall away from.
    std::string fall = "qiansi";
    if (killBy == QMGameEngine::s().chaPlayer->address) {
        fall = showKill(jishaFangshi, successiveKill);
    } else if (const Ref<QMBattleNetPlayer> killer = players->getNetPlayerByXid(killBy);
               killer && killBy != _xid && killer->_character) {
        const bool head = jishaFangshi == HEAD_SHOT || jishaFangshi == HEAD_SHOT_THROUGH_WALL;
        fall = head ? "baotousi" : fallingAway(*_character, *killer->_character);
    }
    _character->die(fall);
}

std::string QMBattleNetPlayer::showKill(int32_t manner, int32_t successiveKill) {
    const Ref<QMBattleLocalPlayer>& killer = QMBattle::getInstance()->playerController->localPlayer;
    // Must be read before `foe` is cleared. Clearing it makes one death count for one revenge
    // only.
    const bool revenge = killer->foe == _bid;
    if (revenge) killer->foe.clear();

    const bool ordinary = manner == ORDINARY;
    // These codes don't follow the numbers of `KillManner`: `HEAD_SHOT` is 2 but shows as 3, and
    // `HEAD_SHOT_THROUGH_WALL` is 3 but shows as 2. A manner outside the enum shows as 5.
    const int32_t status = ordinary ? 4 : manner == HEAD_SHOT ? 3 : manner == HEAD_SHOT_THROUGH_WALL ? 2 : 5;
    // Only ordinary kills show the streak: the third in a row passes 3, but a head shot passes 1.
    const int32_t count = ordinary ? successiveKill : 1;
    QMUIDataCollector::show<ShowKillIconData>(status, revenge, count);
    killer->localCharacter()->playKillSound(status, count);
    if (ordinary) return fallingAway(*_character, *killer->localCharacter());
    return status == 5 ? "qiansi" : "baotousi";
}

} // namespace qm
