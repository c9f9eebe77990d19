#pragma once
#include "platform/core/Geometry.h"

/// Where the screens of the desktop lobby stand, in a lobby of 1920 x 1080. Skins are drawn for that size. Lengths
/// that the code gives for a lobby of 1280 x 720 must be multiplied by `SCALE`.
namespace qm::places {

/// Converts lengths for a lobby of 1280 x 720, for which many tables and fixed sizes were made, to 1920 x 1080.
constexpr double SCALE = 1.5;

constexpr Rect LOBBY{0, 0, 1920, 1080};
constexpr Rect MENU{0, 0, 1920, 128};            // top menu
constexpr Rect SIDE{26, 152, 420, 394};          // room information in halls, above the open friend panel
constexpr Rect SIDE_LONG{26, 152, 420, 848};     // above the folded friend panel: bulletin, ranking, clan
constexpr Rect SIDE_SETTINGS{26, 152, 420, 500}; // a room's settings, above the loadout
constexpr Rect FRIENDS{26, 562, 420, 518};       // friend panel: open in halls, elsewhere folded to a strip
constexpr Rect LOADOUT{26, 668, 420, 332};       // the strip of weapon packages, in rooms
constexpr Rect MAIN{477, 152, 1417, 448};        // channel list, hall, room
constexpr Rect MAIN_LONG{477, 152, 1417, 848};   // choice of modes
constexpr Rect ACTION{1393, 616, 501, 384};      // the main screen's buttons, beside the chat
constexpr Rect CHAT{477, 615, 900, 465};         // only a bar during mode selection, warehouse, store and clan
/// Warehouse, store and clan; also match screens, competitions and squad rooms, whose skins leave room for the chat,
/// which is drawn over them. All these screens have an opaque background, since other screens may stay open below them.
constexpr Rect FULL{0, 128, 1920, 880};

} // namespace qm::places
