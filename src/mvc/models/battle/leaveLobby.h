#pragma once
#include <string_view>

namespace qm {

/// Closes the main pages of the mobile lobby, except the one whose view class is `stays`.
void closePages(std::string_view stays = "");
/// Closes all screens and popups of the desktop lobby, and unlocks its menu. The lobby's frame stays: background, menu,
/// friends and chat.
void closeScreens();
/// `closeScreens`, and also closes the frame and all mobile pages but `stays`. The player still counts as in the lobby.
void closeLobby(std::string_view stays = "");
/// `closeLobby` for a battle that begins: from now on the player counts as in the battle.
void leaveLobby(std::string_view stays = "");

} // namespace qm
