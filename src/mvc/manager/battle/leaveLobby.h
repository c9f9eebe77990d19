#pragma once

namespace qm {

/// Closes all screens of the lobby: a battle comes. The room's screen does this by itself.
void leaveLobby();

} // namespace qm
