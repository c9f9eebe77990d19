// From the local player's shots to proposed hits, and from confirmed hits to their targets.
#include "battle/logic/QMBattle.h"
#include "battle/logic/battle/QMRobotBattle.h"
#include "battle/logic/controller/QMBattleLocalNpcController.h"
#include "battle/logic/controller/QMBattleMonsterController.h"
#include "battle/logic/controller/QMBattlePlayerController.h"
#include "battle/logic/controller/QMBattleRobotController.h"
#include "battle/logic/model/ability/IDamageAbility.h"
#include "battle/logic/model/ability/characterAbility/QMBattleEvilAbility.h"
#include "battle/logic/model/ability/characterAbility/QMBattlePveAbility.h"
#include "battle/logic/model/character/QMBattleCharacter.h"
#include "battle/logic/model/character/monster/QMBattleMonsterCharacter.h"
#include "battle/logic/model/player/QMBattleLocalPlayer.h"
#include "battle/logic/model/player/QMBattleMonster.h"
#include "battle/logic/model/player/QMBattleNetPlayer.h"
#include "battle/logic/model/player/data/QMBattlePlayerRecord.h"
#include "battle/logic/model/weapon/QMBattleWeapon.h"
#include "battle/logic/model/weapon/calculator/QMBattleWeaponHitWhatContent.h"
#include "battle/protocol/frame/NetData.h"
#include "battle/protocol/frame/QMNetDataCollector.h"
#include "battle/protocol/frame/QMUIDataCollector.h"
#include "battle/protocol/frame/UIRecords.h"
#include "mvc/vo/commodity/WeaponCoefficientVO.h"
#include "mvc/vo/commodity/WeaponVO.h"
#include "platform/scene/Node3D.h"
#include "platform/services/Random.h"
#include "zgamenet/logicServerData/Hit.h"

namespace qm {

using HitWhat = QMBattleWeaponHitWhatContent;

// --- Proposals ---------------------------------------------------------------------------------------------------

void QMBattlePlayerController::setupHitPropose(const HitWhats& hitWhats, IDamageAbility& ability) {
    auto normal = make<BulletHit>(), npc = make<BulletHit>();
    normal->fID = npc->fID = toInt32(localPlayer->bid());
    calculateHit(hitWhats, *normal, *npc, ability);

    const int32_t type = QMBattle::battleType();
    if (!normal->hPR.empty()) {
        if (type == QMBattle::BATTLE_ROBOT) QMRobotBattle::getInstance()->robotController->handleSetHitPropose(normal);
        else if (type != QMBattle::BATTLE_TRAIN)
            QMNetDataCollector::instance().addNetData(make<BulletHitData>(normal->encode()));
    }
    if (!npc->hPR.empty()) {
        QMUIDataCollector::instance().addUIData(make<WeaponSightHitColorData>());
        handleBulletHit(npc);
    }
}

namespace {

/// What one part of a body takes more or less than another.
struct PartBonus {
    double head, body, leg;
    double of(const HitWhat& hit) const {
        return hit.hitWhere == HitWhat::HEAD ? head : hit.hitWhere == HitWhat::UPPER_BODY ? body : leg;
    }
};

const char* partOf(const HitWhat& hit) {
    return hit.hitWhere == HitWhat::HEAD ? "head" : hit.hitWhere == HitWhat::UPPER_BODY ? "body" : "leg";
}

/// Damage is whole: every factor cuts the fraction.
struct Damage {
    int32_t value = 0;
    Damage& operator*=(double factor) {
        value = toInt32(value * factor);
        return *this;
    }
    void spread(double domain) { *this *= 1 + (2 * Random::random() - 1) * domain; }
};

/// The shooter of one proposal.
struct Shooter {
    explicit Shooter(QMBattleLocalPlayer& player)
        : player(player),
          character(player.character()),
          weapon(character->currentWeapon ? character->currentWeapon->vo() : nullptr),
          time(player.getCurrentSC()->deltaTime) {}

    Ref<HitOne> hit(const HitWhat& what, const char* kind, int32_t target, double loss) const {
        auto one = make<HitOne>();
        one->id = target;
        one->hiT = kind;
        one->hiW = partOf(what);
        one->hiP = what.hitPos, one->hiPln = what.hitPlane;
        one->sj = loss;
        one->wID = weapon ? toText(weapon->id) : "0";
        one->hiTf = time;
        return one;
    }
    double distanceTo(const HitWhat& what) const { return (what.hitPos - character->model->position()).length(); }
    double promotion() const { return 1 + toInt32(character->damagePromotion) / 100.0; }
    double evilHarm() const { return character->evilAbility ? character->evilAbility->harmfulness() : 1; }
    double pveHarm() const { return character->pveAbility ? character->pveAbility->getHarmfulness() : 1; }

    QMBattleLocalPlayer& player;
    const Ref<QMBattleCharacter> character;
    const Ref<WeaponVO> weapon;
    const int32_t time;
};

int32_t damageToCharacter(const Shooter& shooter, const HitWhat& what, const QMBattleCharacter& target,
                          const IDamageAbility& ability, double loss) {
    const PartBonus bonus{ability.headShotBonus(), ability.upBodyShotBonus(), ability.lowBodyShotBonus()};
    const double base = ability.damage() - ability.attenuation() * shooter.distanceTo(what);
    Damage damage{toInt32(base * bonus.of(what) * (1 - loss))};
    damage.spread(ability.attackingDomain());
    damage *= shooter.promotion();
    damage *= target.damageProtection;
    if (target.isEvil()) {
        if (shooter.weapon && !std::isnan(shooter.weapon->evilPromotion)) damage *= 1 + shooter.weapon->evilPromotion;
        damage *= shooter.evilHarm();
    }
    return damage.value;
}

/// By the weapon in hand, whatever it does it with.
int32_t damageToMonster(const Shooter& shooter, const HitWhat& what, double loss) {
    if (!shooter.weapon || !shooter.weapon->weaponCoefficients) return 0;
    const WeaponVO& weapon = *shooter.weapon;
    const WeaponCoefficientVO& parts = *weapon.weaponCoefficients;
    const double share =
        PartBonus{parts.headShotBonus, parts.upBodyShotBonus, parts.lowBodyShotBonus}.of(what) * (1 - loss);
    Damage damage;
    if (WeaponVO::isMeleeWeapon(weapon.id)) {
        damage.value = toInt32(weapon.meleeChop * share);
    } else if (WeaponVO::isShootingWeapon(weapon.id)) {
        damage.value = toInt32((weapon.harmfulness - weapon.attenuation * shooter.distanceTo(what)) * share);
        damage.spread(weapon.attackingDomain);
    }
    damage *= shooter.promotion();
    damage *= shooter.pveHarm() * shooter.evilHarm();
    return damage.value;
}

} // namespace

/// A shot goes on through bodies and thin walls, weaker each time, until it has lost everything.
void QMBattlePlayerController::calculateHit(const HitWhats& hitWhats, BulletHit& normal, BulletHit& npc,
                                            IDamageAbility& ability) {
    const Ref<QMBattle>& battle = QMBattle::getInstance();
    const Shooter shooter(*localPlayer);
    double loss = 0;
    for (size_t i = 0; i < hitWhats.size() && loss < 1; ++i) {
        const HitWhat& what = *hitWhats[i];
        if (what.type == HitWhat::GROUND) {
            loss += what.name.starts_with("chuanqiang") ? ability.lossRate() : 1;
        } else if (what.type == HitWhat::CHARACTER) {
            const Ref<QMBattleNetPlayer> player = getNetPlayerByXid(what.name);
            const Ref<QMBattleCharacter> target = player ? player->character() : nullptr;
            if (!target || target->hp <= 0) continue;
            const int32_t bid = toInt32(player->bid());
            if (const int32_t damage = damageToCharacter(shooter, what, *target, ability, loss); damage >= 1) {
                const Ref<HitOne> hit = shooter.hit(what, HitWhat::CHARACTER, bid, loss);
                hit->ls = localPlayer->successiveKill();
                hit->hiTt = player->getCurrentSC()->deltaTime;
                hit->dmgHp = damage;
                const bool own = QMBattle::battleType() == QMBattle::BATTLE_CHALLENGE && battle->localNpcController &&
                                 battle->localNpcController->isLocalNpc(bid);
                if (!own) hit->hp = target->hp - damage;
                (own ? npc : normal).hPR.push(hit);
            }
            loss += ability.lossRate();
        } else if (what.type == HitWhat::MONSTER) {
            const auto monster = battle->monsterController ? battle->monsterController->getMonster(what.name) : nullptr;
            if (!monster || monster->hp() <= 0) continue;
            monster->character()->isBeingAttacked = true;
            if (const int32_t damage = damageToMonster(shooter, what, loss); damage >= 1) {
                const Ref<HitOne> hit = shooter.hit(what, HitWhat::MONSTER, monster->bid, loss);
                hit->hiTt = monster->msu ? monster->msu->deltaTime : shooter.time;
                hit->dmgHp = damage;
                normal.hPR.push(hit);
            }
            loss += ability.lossRate();
        }
    }
}

// --- Confirmed hits ----------------------------------------------------------------------------------------------

/// How far the work on a hit has come, for reports of errors.
static void stage(int32_t number) {
    std::string& step = QMBattle::s().EnterFrameStackInfo;
    step = "QMBattleMessageDispatcher.BulletHit.PlayerController";
    if (number > 0) step += std::to_string(number);
}

void QMBattlePlayerController::handleBulletHit(const Ref<BulletHit>& result) {
    stage(0);
    const bool byLocal = isLocalPlayerByBid(result->fID);
    const std::string shooter = byLocal ? localPlayer->xid() : getP2pIDFromBroadcastID(result->fID);
    if (!byLocal && shooter.empty()) return;
    stage(1);
    for (const Ref<HitOne>& hit : result->hPR.items()) {
        stage(2);
        if (hit->hiT == HitWhat::CHARACTER) {
            applyHit(hit, result->fID, shooter);
        } else if (hit->hiT == HitWhat::MONSTER) {
            stage(12);
            if (const auto& monsters = QMBattle::getInstance()->monsterController) monsters->handleHitOne(hit, shooter);
        }
    }
    stage(13);
}

static void announceKill(const IQMBattlePlayer& killer, const IQMBattlePlayer& dead, const HitOne& hit) {
    QMUIDataCollector::instance().addUIData(
        make<AppendKillTextData>(killer.name(), killer.team(), dead.name(), dead.team(), hit.wID, "", hit.ls));
    ++killer.playerRecount()->totalKillCnt;
    ++dead.playerRecount()->totalDeadCnt;
}

static void showOwnHit(const QMBattleCharacter& target, const HitOne& hit) {
    constexpr double above = 200;
    QMUIDataCollector::instance().addUIData(make<WeaponSightHitColorData>());
    if (!target.isEvil() || !target.model) return;
    const Vector3 place = target.model->position();
    QMUIDataCollector::instance().addUIData(make<ShowDamageData>(hit.dmgHp, place.x, place.y, place.z + above));
}

void QMBattlePlayerController::applyHit(const Ref<HitOne>& hit, BattleId shooterBid, const std::string& shooterXid) {
    constexpr int32_t killToAnnounce = 2;
    const Ref<IQMBattlePlayer> shooter = getPlayerByBid(shooterBid);
    const Ref<QMBattleNetPlayer> other = isLocalPlayerByBid(hit->id) ? nullptr : getNetPlayerByBid(hit->id);
    if (!shooter || (!other && !isLocalPlayerByBid(hit->id))) return;
    stage(3);
    if (other) other->hitByPlayer(hit, shooterXid);
    else localPlayer->hitByPlayer(hit, shooterXid);
    stage(6);
    if (hit->s == killToAnnounce)
        announceKill(*shooter, other ? static_cast<const IQMBattlePlayer&>(*other) : *localPlayer, *hit);
    stage(8);
    const Ref<QMBattleCharacter> target = other ? other->character() : nullptr;
    if (!target) return;
    target->isBeingAttacked = true;
    target->setState(QMBattleCharacter::STATE_ATTACKED);
    stage(10);
    if (shooter == localPlayer) showOwnHit(*target, *hit);
}

} // namespace qm
