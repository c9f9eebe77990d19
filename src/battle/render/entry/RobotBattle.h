#pragma once

namespace qm {

/// Closes the lobby and starts a battle of twelve, in which all others are robots.
void startRobotBattle();

} // namespace qm
