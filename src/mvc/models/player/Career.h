#pragma once
#include "mvc/vo/player/PlayerVO.h"

namespace qm {

/// Fills the player's battle counts, which the login and both kinds of profile carry under the same names.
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
