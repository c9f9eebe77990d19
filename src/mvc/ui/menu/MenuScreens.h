#pragma once

namespace qm {

/// Closes the screens of the current scene and its overlay, to make room for a feature screen. The player stays in his
/// room or hall. `mobile`: an open store is that of the mobile lobby.
void closeSceneScreens(bool mobile = false);

/// Opens the player's own profile once the server has sent his current data.
void showOwnProfile();

} // namespace qm
