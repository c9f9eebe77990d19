/*
 * Builds a ready participant from a bid and a team alone. The address, account and name all derive
 * from the bid, so different bids give players that can be told apart, and the same bid gives
 * equal texts again.
 */
#pragma once
#include "config/PropConfig.h"
#include "mvc/vo/commodity/WeaponVO.h"
#include "mvc/vo/player/PackageVO.h"
#include "mvc/vo/player/PlayerBattleVO.h"
#include "mvc/vo/player/PlayerVO.h"

namespace qm {

/// A player in a battle, with two packages of the fighters' weapons of `SampleContent`.
inline Ref<PlayerBattleVO> sampleParticipant(int32_t bid, int32_t team) {
    auto player = make<PlayerVO>();
    player->bID = bid;
    player->address = "peer" + toText(bid);
    player->account = "account" + toText(bid);
    player->name = "player" + toText(bid);
    player->rid = 2501, player->bcrid = 3001;
    auto entry = make<PlayerBattleVO>();
    entry->player = player;
    entry->team = team;
    entry->status = PlayerBattleVO::INBATTLE;
    for (int32_t index : {1, 2}) {
        auto package = make<PackageVO>();
        package->packageIndex = index;
        for (int32_t weapon : {305, 1, 901, 801}) package->valueOfServer(PropConfig::instance().getWeapon(weapon));
        // The key is the index as text, so a test reaches the second package with
        // packages.getValue("2").
        entry->packages.push(toText(index), package);
    }
    return entry;
}

} // namespace qm
