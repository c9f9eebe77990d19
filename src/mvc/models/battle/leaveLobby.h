#pragma once
#include <string_view>

namespace qm {

/// Closes the main pages of the mobile lobby, but for the one whose view's class is named.
void closePages(std::string_view stays = "");
/// Closes whatever the desktop lobby shows, and frees its menu. Its frame stays: ground, menu, friends and chat. What
/// isn't open ignores its name.
void closeScreens();
/// `closeScreens`, and also closes the frame and all mobile pages but `stays`. The player still counts as in the lobby.
void closeLobby(std::string_view stays = "");
/// A battle comes: closes the lobby for it.
void leaveLobby(std::string_view stays = "");

} // namespace qm
