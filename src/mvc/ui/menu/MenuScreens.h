#pragma once

namespace qm {

/// Closes what the current scene and its overlay show, so that a feature screen can open over them. The player stays in
/// his room or hall. The mobile menu closes the mobile store.
void closeSceneScreens(bool mobile = false);

/// Opens the player's own profile once his figures are up to date.
void showOwnProfile();

} // namespace qm
