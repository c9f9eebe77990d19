#pragma once

namespace qm {

class PlayerVO;
struct LoginRe;

/// What a login says of the player, apart from the guides, and how the relay servers know him.
void fillOwnPlayer(PlayerVO& player, const LoginRe& reply);

/// Whether the player is a minor whose time is used up: the notice is shown, and the login goes no further.
bool isTimeUsedUp(PlayerVO& player);

} // namespace qm
