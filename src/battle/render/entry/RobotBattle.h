#pragma once

namespace qm {

/// The lobby gives way to a battle of twelve, in which all others are robots.
void startRobotBattle();

} // namespace qm
