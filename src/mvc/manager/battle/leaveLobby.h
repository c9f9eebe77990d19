#pragma once
#include <string_view>

namespace qm {

/// Closes all screens and popups of the lobby, apart from one of its mobile pages; what isn't open ignores its name. The
/// player stays in the lobby.
void closeLobby(std::string_view stays = "");
/// A battle comes: closes the lobby for it.
void leaveLobby(std::string_view stays = "");

/// While an unfinished battle is entered, the desktop lobby behind it takes no clicks.
void lockLobby(bool locked);

} // namespace qm
