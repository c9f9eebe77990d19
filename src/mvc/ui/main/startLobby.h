#pragma once

namespace qm {

/// What either lobby begins with: the load of what all battles share, the running text, and the space of the file cache.
void startLobby();

} // namespace qm
