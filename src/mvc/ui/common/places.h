#pragma once
#include "platform/core/Geometry.h"

/// Where the screens of the desktop lobby stand, in pixels of its 1920 x 1080. Screens take their lengths from their skins,
/// which are drawn for that size; what code must set is a length of the smaller lobby below, times `SCALE`.
namespace qm::places {

/// From a lobby of 1280 x 720, for which many tables and fixed sizes were made, to this one.
constexpr double SCALE = 1.5;

constexpr Rect LOBBY{0, 0, 1920, 1080};
constexpr Rect MENU{0, 0, 1920, 128};            // top menu
constexpr Rect SIDE{26, 152, 420, 394};          // information on a hall's rooms, above the open friends
constexpr Rect SIDE_LONG{26, 152, 420, 848};     // where friends are folded: bulletin, ranking panel, clan panel
constexpr Rect SIDE_SETTINGS{26, 152, 420, 500}; // a room's settings, above the loadout
constexpr Rect FRIENDS{26, 562, 420, 518};       // open in halls, else a strip at the foot
constexpr Rect LOADOUT{26, 668, 420, 332};       // the strip of weapon packages, in rooms
constexpr Rect MAIN{477, 152, 1417, 448};        // channel list, hall, room
constexpr Rect MAIN_LONG{477, 152, 1417, 848};   // choice of modes
constexpr Rect ACTION{1393, 616, 501, 384};      // beside the small chat: the main screen's buttons
constexpr Rect CHAT{477, 615, 900, 465};         // folded to a strip over mode selection, warehouse, store and clan
/// Warehouse, store, clan; match, competition and squad room, which leave the chat its place. Its ground is opaque, since
/// what is below may stay.
constexpr Rect FULL{0, 128, 1920, 880};

} // namespace qm::places
