/*
 * Makes players that this client runs itself and feeds them through the same player controller as
 * those from the server. Each is made in two steps: `addLocalNpc` enters its data and creates the
 * player, then `localNpcReborn` places it with health and a weapon. `initNpcs` does this for a
 * challenge's round, and `addDebugPlayers` for test players around the local player. Both need the
 * local player's data to be there, as battle ids and teams are derived from it.
 */
#include "battle/logic/controller/QMBattleLocalNpcController.h"

#include "battle/logic/model/character/QMBattleCharacter.h"
#include "battle/logic/model/player/QMBattleLocalNPCPlayer.h"
#include "battle/logic/model/player/QMBattleLocalPlayer.h"
#include "battle/logic/QMBattle.h"
#include "config/PropConfig.h"
#include "constants/BattleConstants.h"
#include "constants/CommodityConstants.h"
#include "mvc/vo/challenge/ChallengeLevel.h"
#include "mvc/vo/commodity/WeaponVO.h"
#include "mvc/vo/player/PackageVO.h"
#include "mvc/vo/player/PlayerBattleVO.h"
#include "mvc/vo/player/PlayerVO.h"
#include "platform/scene/Node3D.h"
#include "platform/services/Random.h"
#include "zgamenet/logicServerData/Battle.h"

namespace qm {

static QMBattlePlayerController& players() { return *QMBattle::getInstance()->playerController; }

QMBattleLocalNpcController::QMBattleLocalNpcController() = default;
QMBattleLocalNpcController::~QMBattleLocalNpcController() = default;
void QMBattleLocalNpcController::dispose() { localNpcs.clear(); }

// --- One of them -------------------------------------------------------------------------------------------------

static Ref<PackageVO> loadoutWith(int32_t weaponId) {
    // Puts the wanted weapon into the slot that it fits and a default into the others. A melee
    // weapon's id, for example, gives that weapon with primary 305, secondary 1 and the default
    // grenade.
    auto choose = [&](bool fits, int32_t otherwise) {
        return PropConfig::instance().getWeapon(fits ? weaponId : otherwise);
    };
    auto loadout = make<PackageVO>();
    loadout->packageIndex = 1;
    loadout->primaryWeapon = choose(WeaponVO::isPrimaryWeapon(weaponId), 305);
    loadout->secondaryWeapon = choose(WeaponVO::isSecondaryWeapon(weaponId), 1);
    loadout->meleeWeapon = choose(WeaponVO::isMeleeWeapon(weaponId), PropIDConstants::QM_KNIFE);
    loadout->grenade = choose(WeaponVO::isGrenadeWeapon(weaponId), PropIDConstants::QM_BOMB);
    return loadout;
}

void QMBattleLocalNpcController::addLocalNpc(const std::string& name, int32_t bid, int32_t roleId, int32_t weaponId,
                                             int32_t team) {
    const std::string id = toText(bid);
    auto player = make<PlayerVO>();
    player->address = "address_" + id;
    player->account = "account_" + id;
    player->name = name;
    player->bID = bid;
    player->rid = roleId;
    player->teamName = "npc";
    player->title = "npc" + id;

    auto entry = make<PlayerBattleVO>();
    entry->index = 999;
    entry->player = player;
    entry->team = team;
    entry->status = PlayerBattleVO::INBATTLE;
    entry->packages.push("1", loadoutWith(weaponId));
    // A provisional place: `spawn` and `addDebugPlayers` call `localNpcReborn` straight
    // afterwards, which gives the real one.
    entry->x = -3765.282, entry->y = 2023.116, entry->z = -720.995;
    entry->curRole = CharacterConstants::TYPE_HUMAN;

    // `localNpcReborn` reads the team from this entry, so it has to be in the list before the
    // first rebirth.
    players().playerList.push(id, entry);
    players().addPlayer(bid, true);
    // The lookup goes through the player controller, so it works only after `addPlayer`. An id
    // that is used again gets its entry overwritten here.
    localNpcs[bid] = getLocalNpcById(bid);
}

void QMBattleLocalNpcController::localNpcReborn(int32_t bid, double x, double y, double z, double rotation, int32_t hp,
                                                int32_t weaponId) {
    // Builds the message that the server would send, so that local players are revived by the same
    // handler as the others. The id must already be in `playerList`, since its team is read
    // without a check. Coordinates and rotation become whole numbers.
    auto reborn = make<PlayerReborn>();
    reborn->bid = bid;
    reborn->sd = players().playerList.getValue(toText(bid))->team;
    reborn->x = toInt32(x), reborn->y = toInt32(y), reborn->z = toInt32(z);
    reborn->r = toInt32(rotation);
    reborn->hp = hp;
    reborn->wp = weaponId;
    players().handlePlayerReborn(reborn);
}

Ref<QMBattleLocalNPCPlayer> QMBattleLocalNpcController::getLocalNpcById(BattleId bid) const {
    return players().getNetPlayerByBid(bid).as<QMBattleLocalNPCPlayer>();
}

bool QMBattleLocalNpcController::isLocalNpcsAllDead() const {
    // The cast gives null for players of other kinds, which are thus skipped. Allies count too:
    // one living teammate makes the answer false. With no local players at all it is true.
    for (const auto& [xid, player] : players().netPlayers)
        if (player.as<QMBattleLocalNPCPlayer>() && player->character()->hp > 0) return false;
    return true;
}

// --- A challenge's stages ----------------------------------------------------------------------------------------

void QMBattleLocalNpcController::spawn(const ChallengeAI& ai, const std::string& name, int32_t bid, int32_t team) {
    addLocalNpc(name, bid, ai.roleId, ai.wId, team);
    // The rebirth needs the list entry that `addLocalNpc` has just made.
    localNpcReborn(bid, ai.pos.x, ai.pos.y, ai.pos.z, ai.dir, 100, ai.wId);
    getLocalNpcById(bid)->aiLevel = ai.aiLevel;
}

/// Adds the enemies and allies of a round; `stage` is its index. Enemies have the same battle ids in each round, so
/// that the dead ones of the previous round are revived. Allies get new ids.
bool QMBattleLocalNpcController::initNpcs(const Ref<ChallengeLevel>& level, int32_t stage) {
    // Enemies take the other side: team 2 if the local player is in team 1, otherwise team 1.
    const int32_t team = players().localPlayerVO->team, enemyTeam = team == 1 ? 2 : 1;
    // Rounds are numbered from 1 and `stage` from 0, so stage 0 takes the allies of round 1. They
    // are added even if the stage turns out to have no enemies and the method returns false.
    for (const ChallengeRoundAI& round : level->teammate)
        if (round.round == stage + 1)
            for (const ChallengeAI& ai : round.ai) spawn(ai, "teammate", _nextAlly++, team);
    if (!level->isRoundExist(stage)) return false;
    // `_enemyNum` is also the offset of the next enemy's id. Starting again from 0 is what gives
    // each round the same ids: if the local player has id 7, three enemies get 8, 9 and 10.
    _enemyNum = enemyDied = 0;
    for (const ChallengeAI& ai : level->enemy[static_cast<size_t>(stage)].ai)
        spawn(ai, "enemy", firstEnemy() + _enemyNum++, enemyTeam);
    return _enemyNum > 0;
}

int32_t QMBattleLocalNpcController::firstEnemy() { return players().localPlayerVO->player->bID + 1; }

// --- For developers ----------------------------------------------------------------------------------------------

static int32_t somePrimaryWeapon() {
    std::vector<int32_t> ids;
    for (const Ref<WeaponVO>& weapon : PropConfig::instance().weaponList)
        if (weapon->id < 1000 && WeaponVO::isPrimaryWeapon(weapon->id)) ids.push_back(weapon->id);
    // The random number is below 1, so the index stays below the size: with 5 ids, 0.5 gives 2.5
    // and thus index 2. Weapon 305 stands in if the list has no match.
    return ids.empty() ? 305 : ids[static_cast<size_t>(Random::random() * static_cast<double>(ids.size()))];
}

void QMBattleLocalNpcController::addDebugPlayers(int32_t count) {
    constexpr double spread = 1200;
    const Vector3 place = players().localPlayer->character()->model->position();
    for (int32_t i = 0; i < count; ++i) {
        // These ids start where a challenge's enemies do, and a second call starts there again.
        const int32_t bid = firstEnemy() + i, role = PropIDConstants::QM_ROLE + toInt32(Random::random() * 10),
                      weapon = somePrimaryWeapon();
        addLocalNpc("debugger", bid, role, weapon, 1);
        // Shifts each player by up to 600 either way on both axes: a random 0.25 gives (0.25 -
        // 0.5) * 1200 = -300. The height stays that of the local player.
        const double dx = (Random::random() - 0.5) * spread, dy = (Random::random() - 0.5) * spread;
        localNpcReborn(bid, place.x + dx, place.y + dy, place.z, 0, 100, weapon);
        const Ref<QMBattleLocalNPCPlayer> player = getLocalNpcById(bid);
        player->aiLevel = QMBattleLocalNPCPlayer::AI_NONE;
        player->isDebugPlayer = true;
    }
}

} // namespace qm
