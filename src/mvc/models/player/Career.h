#pragma once
#include "mvc/vo/player/PlayerVO.h"

namespace qm {

/// Fills the player's battle counts. `reply` answers a login, or a request for the player's own or another profile: all
/// three replies name the counts alike.
template <class Reply>
void fillCareer(PlayerVO& player, const Reply& reply) {
    player.winCount = reply.wc;
    player.failCount = reply.lc;
    player.runCount = reply.fc;
    player.killCount = reply.kc;
    player.deadCount = reply.dc;
    player.hsCount = reply.hc;
    player.knifeKill = reply.nc;
    player.bombKill = reply.gc;
}

} // namespace qm
