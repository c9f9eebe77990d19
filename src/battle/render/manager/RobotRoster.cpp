// Who plays in a battle against robots.
#include "battle/render/manager/QMBattleInfoManager.h"
#include "config/LanManager.h"
#include "config/PropConfig.h"
#include "constants/BattleConstants.h"
#include "hub/QMGameEngine.h"
#include "mvc/vo/commodity/WeaponVO.h"
#include "mvc/vo/player/PackageVO.h"
#include "mvc/vo/player/PlayerBattleVO.h"
#include "mvc/vo/player/PlayerVO.h"
#include "platform/services/Random.h"

#include <span>

namespace qm {

namespace {

// Slots run from 1 to 12, and slot 6 is the local player, so a battle gets eleven robots.
constexpr int32_t ROBOT_ROOM_PLAYER_NUM = 12, OWN_SLOT = 6;
constexpr int32_t ROLE_ID[] = {2501, 2502, 2504, 2505};
constexpr int32_t DAOWEAPON_ID[] = {905, 906}, LEIWEAPON_ID[] = {802, 803}, FUWEAPON_ID[] = {5, 8};
constexpr int32_t ZHUWEAPON_ID[] = {102, 308, 319, 327, 704};

int32_t pick(std::span<const int32_t> ids, double chance) {
    return ids[toUint32(chance * static_cast<double>(ids.size()))];
}

Ref<PackageVO> weapons() {
    auto package = make<PackageVO>();
    package->packageIndex = 1;
    // The same random number picks from every list. The lists go roughly from weak to strong, so that a robot's weapons
    // are about equally good.
    const double chance = Random::random();
    // With a chance of 0.5 the lists yield 906, 803, 319 and 8. An id that PropConfig doesn't know
    // is skipped, and the pack then holds fewer weapons.
    for (std::span<const int32_t> ids : {std::span<const int32_t>(DAOWEAPON_ID), std::span<const int32_t>(LEIWEAPON_ID),
                                         std::span<const int32_t>(ZHUWEAPON_ID), std::span<const int32_t>(FUWEAPON_ID)})
        if (const Ref<WeaponVO> weapon = PropConfig::instance().weapons.getValue(toText(pick(ids, chance))))
            package->valueOfServer(weapon);
    return package;
}

void makeRobot(PlayerBattleVO& entry, int32_t slot) {
    entry.player = make<PlayerVO>();
    entry.player->name = text("room_aimode_player" + toText(slot) + "_name");
    // Slots start at 1, so no robot shares the local player's battle id or another robot's. The
    // map of players relies on this.
    entry.player->bID = QMGameEngine::s().chaPlayer->bID + slot;
    entry.player->address = "robot" + toText(slot - 1);
    entry.player->rid = pick(ROLE_ID, Random::random());
    entry.player->bcrid = 3002;
    entry.player->setVipIntegral(-1);
    entry.curRole = CharacterConstants::TYPE_ROBOT;
    entry.status = PlayerBattleVO::INBATTLE;
    // The key is the pack's index as text and must agree with the `packageIndex` that weapons()
    // sets.
    entry.packages.push("1", weapons());
}

} // namespace

HashMap<Ref<PlayerBattleVO>> QMBattleInfoManager::productRobots() {
    HashMap<Ref<PlayerBattleVO>> players;
    for (int32_t slot = 1; slot <= ROBOT_ROOM_PLAYER_NUM; ++slot) {
        auto entry = make<PlayerBattleVO>();
        entry->index = slot;
        // Slots 1 to 6 are conquerors and 7 to 12 revengers, so the local player is the last of
        // the first team.
        entry->team = slot <= ROBOT_ROOM_PLAYER_NUM / 2 ? PlayerBattleVO::CONQUEROR : PlayerBattleVO::REVENGER;
        entry->isHost = slot == 1;
        if (slot == OWN_SLOT) entry->player = QMGameEngine::s().chaPlayer;
        else makeRobot(*entry, slot);
        // The key is the battle id, not the slot.
        players.push(toText(entry->player->bID), entry);
    }
    return players;
}

} // namespace qm
