#pragma once
#include <string_view>

namespace qm {

/// Closes the main pages of the mobile lobby, but for the one whose view's class is named.
void closePages(std::string_view stays = "");
/// Closes whatever the desktop lobby shows, and frees its menu. Its frame stays: ground, menu, friends and chat. What isn't
/// open ignores its name.
void closeScreens();
/// The same with the frame and all mobile pages but one. The player stays in the lobby.
void closeLobby(std::string_view stays = "");
/// A battle comes: closes the lobby for it.
void leaveLobby(std::string_view stays = "");

} // namespace qm
