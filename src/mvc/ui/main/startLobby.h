#pragma once

namespace qm {

/// Called when either lobby opens: loads what all battles share, prepares the strip for announcements, and reserves
/// disk space for the file cache.
void startLobby();

} // namespace qm
