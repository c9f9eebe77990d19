#pragma once

namespace qm {

/// Closes the screens of the current scene and its overlay, to make room for another screen, such as the store. The
/// player stays in his room or hall. `mobile`: closes an open store of the mobile lobby, not of the desktop one.
void closeSceneScreens(bool mobile = false);

/// Opens the player's own profile once the server has sent his current data.
void showOwnProfile();

} // namespace qm
