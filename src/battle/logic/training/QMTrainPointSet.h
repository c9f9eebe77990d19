#pragma once
#include "platform/scene/Vector3.h"

#include <array>

namespace qm {

/// Where things are on the map of the training course. Areas are polygons in x and y; height doesn't count.
struct QMTrainPointSet {
    using Area = std::array<Vector3, 4>;

    // --- What the arrow hovers over ------------------------------------------------------------------------------
    static constexpr Vector3 ARROW_TARGET_MOVE{-3840, 622, -710}, ARROW_TARGET_ALONGLINE{-4155, -500, -732},
        ARROW_TARGET_JUMP{-4155, -1070, -732}, ARROW_TARGET_SHOOT{-1632, 1390, -650},
        ARROW_TARGET_GRENADE{-65, 1330, -650}, ARROW_TARGET_CUT{1082, -792, -732}, ARROW_TARGET_OVER{3200, -1350, -732};

    // --- Where the player stands for an exercise, and what he must not leave -------------------------------------
    static constexpr Vector3 TRAIN_MOVE_LOCATION{-3900, 1100, -732}, TRAIN_SHOOT_LOCATION{-1550, -990, -732},
        TRAIN_GRENADE_LOCATION{-110, -940, -732}, TRAIN_CUT_LOCATION{1310, -940, -732};
    static constexpr Area TRAIN_MOVE_AREA{{{-4500, 2700}, {-4600, -500}, {-3150, -500}, {-3300, 2700}}},
        TRAIN_SHOOT_AREA{{{-2061, -700}, {-2061, -1270}, {-1089, -1288}, {-1042, -700}}},
        TRAIN_GRENADE_AREA{{{-727, -716}, {-740, -1182}, {506, -1235}, {534, -718}}},
        TRAIN_CUT_AREA{{{820, -728}, {826, -1161}, {1791, -1168}, {1797, -715}}};
    static constexpr Area TRAIN_MOVE_FINISH{{{-4400, -170}, {-4400, -470}, {-3950, -470}, {-3950, -170}}};
    /// Corners of the area behind the barrier.
    static constexpr Vector3 JUMP_AREA_A{-4400, -540}, JUMP_AREA_B{-4400, -830}, JUMP_AREA_C{-3950, -830},
        JUMP_AREA_D{-3950, -540};

    // --- What must be hit ----------------------------------------------------------------------------------------
    static constexpr double SHOT_TARGET_RADIUS = 90, CUT_TARGET_RADIUS = 80;
    static constexpr Vector3 SHOT_TARGET1_CENTER{-1968, 380, -480}, SHOT_TARGET2_CENTER{-1632, 1460, -480},
        SHOT_TARGET3_CENTER{-1210, 2280, -480};
    static constexpr Vector3 CUT_TARGET1_CENTER{1082, -720, -555}, CUT_TARGET2_CENTER{1431, -720, -555};
    static constexpr Vector3 GRENADE_AREA1_A{-366, 1702}, GRENADE_AREA1_B{-386, 990}, GRENADE_AREA1_C{254, 289},
        GRENADE_AREA1_D{273, 1612};

    /// Where the award box of each level stands.
    static constexpr std::array<Vector3, 5> AWARDBOXES{
        {{-4157, -257, -680}, {-4155, -1070, -680}, {-1204, -900, -680}, {390, -928, -680}, {1615, -923, -680}}};

    /// The two corridors that the player can't leave.
    static constexpr Area TRAIN_RESTRICT_AREA1{{{-4500, 2700}, {-4800, -2000}, {-3150, -2000}, {-3300, 2700}}},
        TRAIN_RESTRICT_AREA2{{{-4000, -700}, {-4100, -2000}, {4050, -2000}, {4050, -700}}};
};

} // namespace qm
