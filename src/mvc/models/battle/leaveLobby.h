#pragma once
#include <string_view>

namespace qm {

/// Closes the main pages of the mobile lobby, except the one whose view class is `stays`.
void closePages(std::string_view stays = "");
/// Closes all screens and popups of the desktop lobby, and unlocks its menu. The lobby's frame stays: background, menu,
/// friends and chat.
void closeScreens();
/// Closes the whole lobby: all screens, popups and mobile pages, and the frame. Only the mobile page whose view class
/// is `stays` remains open. The player still counts as in the lobby.
void closeLobby(std::string_view stays = "");
/// Closes the whole lobby because a battle begins. Only the mobile page whose view class is `stays` remains open. From
/// now on the player counts as in the battle.
void leaveLobby(std::string_view stays = "");

} // namespace qm
