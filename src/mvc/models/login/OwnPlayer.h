#pragma once

namespace qm {

class PlayerVO;
struct LoginRe;

/// Fills `player` from the reply to a login, and with his id and address on the relay servers. The caller sets the
/// account and the steps of the guides.
void fillOwnPlayer(PlayerVO& player, const LoginRe& reply);

/// Whether the player is a minor whose time is used up. If so, shows the notice; the caller must then stop the login.
bool isTimeUsedUp(PlayerVO& player);

} // namespace qm
