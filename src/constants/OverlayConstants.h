#pragma once
#include <cstdint>

namespace qm {

/// The design size of the battle's HUD and its team colours. The width follows the stage's shape.
struct OverlayConstants {
    struct Statics {
        Statics(); // by the screen's shape
        int32_t VIEW_Y = 1080, VIEW_X;
    };
    static Statics& s();

    static constexpr uint32_t COLOR1 = 0x79BCCA, COLOR2 = 0xE8A05A; // team 1, the other team
    static constexpr bool USE_NEW_RESOURCE = true;
    static constexpr int32_t BOTTOM_RETANGE_HEIGHT = 125;
    static constexpr double RIGHT_RETANGE_WIDTH = 0.9;
};

} // namespace qm
