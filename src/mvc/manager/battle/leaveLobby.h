#pragma once
#include <string_view>

namespace qm {

/// Closes whatever the desktop lobby shows, and frees its menu. Its frame stays: ground, menu, friends and chat. What isn't
/// open ignores its name.
void closeScreens();
/// The same with the frame and all mobile pages but one. The player stays in the lobby.
void closeLobby(std::string_view stays = "");
/// A battle comes: closes the lobby for it.
void leaveLobby(std::string_view stays = "");

/// While an unfinished battle is entered, the desktop lobby behind it takes no clicks.
void lockLobby(bool locked);

} // namespace qm
