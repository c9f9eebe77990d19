#pragma once
#include <string>

namespace qm {

class RoomSetVO;

/// The category that a room's mode is shown under; "" when none has it. Screens call the category the game mode, and
/// the mode itself the choice of weapons.
std::string getModelName(const RoomSetVO& settings);

} // namespace qm
