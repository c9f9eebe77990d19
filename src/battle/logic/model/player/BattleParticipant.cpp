/*
 * Holds what a battle knows about one participant, and works out from a hit how a death is
 * classified and animated. takeRecord() has to come first, because name, team and level are read
 * through the stored record without a check. The character type is kept in the character instead,
 * so it can be asked or set only while there is one. The static helpers use nothing but their
 * arguments.
 */
#include "battle/logic/model/player/BattleParticipant.h"

#include "battle/logic/model/character/QMBattleCharacter.h"
#include "battle/logic/model/player/data/QMBattlePlayerRecord.h"
#include "battle/logic/util/GeometryUtil.h"
#include "constants/BattleConstants.h"
#include "constants/CommodityConstants.h"
#include "mvc/vo/commodity/WeaponVO.h"
#include "mvc/vo/ladder/LadderBattleVO.h"
#include "mvc/vo/player/PlayerBattleVO.h"
#include "mvc/vo/player/PlayerVO.h"
#include "platform/scene/Node3D.h"
#include "zgamenet/logicServerData/Hit.h"

namespace qm {

namespace {

// The highest ids of human and of infected roles.
constexpr int32_t LAST_ROLE = 2600, LAST_EVIL_ROLE = 3100;

} // namespace

BattleParticipant::BattleParticipant() : _playerRecount(make<QMBattlePlayerRecord>()) {}
BattleParticipant::~BattleParticipant() = default;

void BattleParticipant::takeRecord(const Ref<PlayerBattleVO>& record) {
    _playerBattleVo = record;
    // A new record starts a new score; only a ladder battle brings kills and deaths along from
    // before.
    _playerRecount = make<QMBattlePlayerRecord>();
    if (const Ref<LadderBattleVO>& ladder = record->ladder) {
        _playerRecount->totalKillCnt = ladder->killCnt;
        _playerRecount->totalDeadCnt = ladder->deadCnt;
    }
    PlayerVO& player = *record->player;
    // Both limits are valid ids: 2600 stays, 2601 becomes the default. The change is made in the
    // shared PlayerVO itself, so other holders of it see the replacement too.
    if (player.rid < PropIDConstants::QM_ROLE || player.rid > LAST_ROLE) player.rid = PropIDConstants::QM_ROLE;
    if (player.bcrid < PropIDConstants::QM_EVIL || player.bcrid > LAST_EVIL_ROLE)
        player.bcrid = PropIDConstants::QM_EVIL;
}

const Ref<PlayerVO>& BattleParticipant::playerInfo() const { return _playerBattleVo->player; }
const std::string& BattleParticipant::name() const { return playerInfo()->name; }
int32_t BattleParticipant::team() const { return _playerBattleVo->team; }
int32_t BattleParticipant::level() const { return playerInfo()->level; }

int32_t BattleParticipant::characterType() const { return character()->type; }
void BattleParticipant::setCharacterType(int32_t type) { character()->type = type; }

void BattleParticipant::setPveGold(int32_t gold) { _playerRecount->gold = gold; }
void BattleParticipant::setPveScore(int32_t score) { _playerRecount->score = score; }

std::string BattleParticipant::fallingAway(const QMBattleCharacter& victim, const QMBattleCharacter& killer) {
    const Vector3 way = killer.model->position() - victim.model->position();
    // The killer's direction relative to the way the victim faces, which is rotateZ - 90. With
    // rotateZ = 90 the victim faces along x, and a killer towards positive y is at 90 degrees, so
    // "zuosi". Wrapping matters near the half turn: a direction of 170 and a facing of -170 differ
    // by 340, which becomes -20 and counts as the front.
    const double angle =
        GeometryUtil::wrapDegrees(GeometryUtil::toDegree(std::atan2(way.y, way.x)) - (victim.rotateZ - 90));
    // The limits belong to the smaller angles: exactly 120 is still a side, exactly 30 still the
    // front.
    if (std::abs(angle) > 120) return "housi";
    return angle > 30 ? "zuosi" : angle < -30 ? "yousi" : "qiansi";
}

bool BattleParticipant::isSuicide(const HitOne& hit, bool byItself) {
    // A suicide needs no look at the health, but a fall counts only if it leaves none, whoever is
    // named as the attacker.
    return (byItself && hit.wID == KillTypeConstants::TYPE_SUICIDE) ||
           (hit.hp <= 0 && hit.wID == KillTypeConstants::TYPE_FALLDEAD);
}

std::string BattleParticipant::killTypeOf(const HitOne& hit) {
    const bool throughWall = hit.sj > 0;
    // The order sets the priority: head, then wall, then weapon. A grenade hit with sj above 0 is
    // therefore a kill through a wall, not a grenade kill.
    if (hit.hiW == "head")
        return throughWall ? KillTypeConstants::TYPE_CROSSWALL_HEADSHOT : KillTypeConstants::TYPE_HEADSHOT;
    if (throughWall) return KillTypeConstants::TYPE_CROSSWALL_KILL;
    const int32_t weapon = toInt32(hit.wID);
    return WeaponVO::isGrenadeWeapon(weapon) ? KillTypeConstants::TYPE_GRENADE_KILL
           : WeaponVO::isMeleeWeapon(weapon) ? KillTypeConstants::TYPE_MELEE_KILL
                                             : "";
}

} // namespace qm
