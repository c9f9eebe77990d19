/*
 * Turns a reported hit into what the user sees and suffers: the view shakes, the character slows
 * down or is pushed back, and the screen shows where the attack came from. Hits by players and by
 * monsters enter separately, but both run these effects first, then `die` if the hit is deadly,
 * and pass on the new hp after that. In `BATTLE_EVIL` and `BATTLE_BIANYI` the victim's body
 * decides the reaction. The effects use `_character` unchecked, so it must exist before a hit
 * arrives.
 */
#include "battle/logic/controller/QMBattleCameraController.h"
#include "battle/logic/controller/QMBattleMonsterController.h"
#include "battle/logic/controller/QMBattlePlayerController.h"
#include "battle/logic/model/camera/QMBattleFirstPersonCamera.h"
#include "battle/logic/model/character/QMBattleLocalCharacter.h"
#include "battle/logic/model/character/QMBattleNetCharacter.h"
#include "battle/logic/model/player/QMBattleLocalPlayer.h"
#include "battle/logic/model/player/QMBattleNetPlayer.h"
#include "battle/logic/model/weapon/QMBattleWeapon.h"
#include "battle/logic/QMBattle.h"
#include "battle/logic/util/GeometryUtil.h"
#include "battle/protocol/frame/NetData.h"
#include "battle/protocol/frame/QMNetDataCollector.h"
#include "battle/protocol/frame/QMUIDataCollector.h"
#include "battle/protocol/frame/UIRecords.h"
#include "config/PropConfig.h"
#include "constants/BattleConstants.h"
#include "hub/QMGameEngine.h"
#include "mvc/vo/commodity/FrontSightVO.h"
#include "mvc/vo/commodity/WeaponCoefficientVO.h"
#include "mvc/vo/commodity/WeaponVO.h"
#include "mvc/vo/player/PlayerVO.h"
#include "platform/scene/Node3D.h"
#include "zgamenet/logicServerData/Hit.h"
#include "zgamenet/logicServerData/Pve.h"

// The local player's reactions to hits.
namespace qm {

namespace {

// Sine of the shake angle: asin(0.012) is about 0.012 radians, or 0.7 degrees, on both axes.
constexpr double EVIL_SHAKE = 0.012;

Ref<WeaponVO> weaponOf(const HitOne& hit) {
    return PropConfig::instance().getCommodity(toInt32(hit.wID)).as<WeaponVO>();
}

/// The first-person camera of the local player; null while another view is shown.
Ref<QMBattleFirstPersonCamera> ownEyes() {
    const Ref<QMBattleCameraController>& cameras = QMBattle::getInstance()->cameraController;
    return cameras->isHovering() ? Ref<QMBattleFirstPersonCamera>() : cameras->firstpersonCamera;
}

} // namespace

void QMBattleLocalPlayer::hitByPlayer(const Ref<HitOne>& hit, const std::string& attacker) {
    const int32_t type = QMBattle::battleType();
    if (type == QMBattle::BATTLE_EVIL || type == QMBattle::BATTLE_BIANYI) {
        hitByEvilPlayer(hit, attacker);
    } else {
        // `stiffen` accepts an unknown weapon and would then slow the character by its own time
        // alone. This check leaves such hits with the shake only.
        if (weaponOf(*hit)) stiffen(*hit);
        showHitShake();
    }
    showAttackSource(attacker);

    // Suicide comes first, so a deadly hit on oneself isn't passed on as a kill with the weapon
    // and the streak `hit->ls`. The hit's hp isn't applied yet while `die` runs.
    if (isSuicide(*hit, attacker == xid())) die(attacker, KillTypeConstants::TYPE_SUICIDE, "", 1);
    else if (hit->s == 0) die(attacker, hit->wID, killTypeOf(*hit), hit->ls);
    _character->armor = hit->amr;
    setHp(hit->hp);
    if (hit->hiW == "head") QMNetDataCollector::instance().addNetData(make<HeadShotedData>());
}

void QMBattleLocalPlayer::hitByEvilPlayer(const Ref<HitOne>& hit, const std::string& attacker) {
    if (_character->type == CharacterConstants::TYPE_HUMAN) {
        _character->showStiffnessEffect(_character->hitStiffnessTime + 0.1, _character->hitStiffnessSlowRate);
        showHitShake();
    } else if (_character->isEvil()) {
        stiffen(*hit);
        showEvilHitShake();
        repel(*hit, attacker);
    }
}

void QMBattleLocalPlayer::hitByMonster(const Ref<MonsterHitOne>& hit, int32_t monster) {
    _character->showStiffnessEffect(_character->hitStiffnessTime, _character->hitStiffnessSlowRate);
    showHitShake();
    if (QMBattle::getInstance()->monsterController->getMonster(monster))
        QMUIDataCollector::show<AttackSourceShowData>(AttackSourceShowData::MONSTER, monster);
    // Death is judged by the remaining hp here, not by a field like `s` in player hits. No player
    // is named as the killer.
    if (hit->hp <= 0) die("", KillTypeConstants::TYPE_MONSTER_KILL, KillTypeConstants::TYPE_MONSTER_KILL, 1);
    setHp(hit->hp);
}

void QMBattleLocalPlayer::stiffen(const HitOne& hit) {
    const Ref<WeaponVO> weapon = weaponOf(hit);
    const double byWeapon = weapon && weapon->frontSight ? weapon->frontSight->hitStiffnessTime : 0;
    _character->showStiffnessEffect(_character->hitStiffnessTime + byWeapon, _character->hitStiffnessSlowRate);
}

void QMBattleLocalPlayer::repel(const HitOne& hit, const std::string& attacker) {
    const Ref<WeaponVO> weapon = weaponOf(hit);
    const Ref<QMBattleNetPlayer> other = QMBattle::getInstance()->playerController->getNetPlayerByXid(attacker);
    if (!weapon || weapon->repelDistance <= 0 || !other || !other->character()) return;
    // Points from the attacker to the victim. Dropping z before normalising keeps the push level
    // and at full length: an offset of (3, 4, 2) and a `repelDistance` of 10 give (6, 8, 0).
    Vector3 away = _character->model->position() - other->character()->model->position();
    away.z = 0;
    _character->beRepelled(away.normalised() * weapon->repelDistance);
}

void QMBattleLocalPlayer::showAttackSource(const std::string& attacker) {
    if (attacker == xid()) {
        QMUIDataCollector::show<AttackSourceShowData>(AttackSourceShowData::SELF, QMGameEngine::s().chaPlayer->bID);
        return;
    }
    const Ref<QMBattleNetPlayer> other = QMBattle::getInstance()->playerController->getNetPlayerByXid(attacker);
    if (!other) return;
    QMUIDataCollector::show<AttackSourceShowData>(AttackSourceShowData::PLAYER, toInt32(other->bid()));
    if (other->character() && other->characterType() == CharacterConstants::TYPE_EVIL)
        QMUIDataCollector::show<AttackSourceShowEvilData>();
}

// The strength comes from the weapon the victim holds, not from the attacker's. The products are
// taken as sines, so they pass `adjustToOne` before `asin`, which is defined only from -1 to 1. A
// `shake` of 0.02 and an `s1` of 0.5 give 0.01, a turn of about 0.6 degrees.
void QMBattleLocalPlayer::showHitShake() {
    const Ref<QMBattleFirstPersonCamera> camera = ownEyes();
    if (!camera || !_character->currentWeapon) return;
    const WeaponVO& weapon = *_character->currentWeapon->vo();
    const double shake = weapon.frontSight->bx * weapon.weaponCoefficients->basicalQuantity;
    const double sideways = GeometryUtil::adjustToOne(shake * weapon.frontSight->s1);
    const double upwards = GeometryUtil::adjustToOne(shake * weapon.frontSight->s2);
    if (std::isnan(sideways) || std::isnan(upwards)) throw Error("Cannot set beigongjidoudong");
    camera->showHitShake(std::asin(upwards), -std::asin(sideways));
}

void QMBattleLocalPlayer::showEvilHitShake() {
    if (const Ref<QMBattleFirstPersonCamera> camera = ownEyes())
        camera->showHitShake(std::asin(EVIL_SHAKE), -std::asin(EVIL_SHAKE));
}

} // namespace qm
