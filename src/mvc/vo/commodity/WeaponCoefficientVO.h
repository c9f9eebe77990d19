#pragma once
#include "platform/core/Object.h"
#include "platform/core/Ref.h"

class Xml;

namespace qm {

/// What hits and the spray of a burst are made with, of a weapon or of one of its abilities.
class WeaponCoefficientVO : public Object {
public:
    static Ref<WeaponCoefficientVO> valueOfXML(const Xml& row); // from its child `xishu`; zeros without one

    double lossRate = 0; // lost to each body or thin wall that a shot passes
    double headShotBonus = 0, upBodyShotBonus = 0, lowBodyShotBonus = 0;

    // --- Spray ---------------------------------------------------------------------------------------------------
    double posture1 = 0, posture2 = 0, posture3 = 0; // crouching still, moving slowly or standing, moving
    double basicalQuantity = 0;
    double overallControlX = 0, overallControlY = 0;
    double x_min = 0, x_max = 0; // bounds of the drift
    double rand_x_min = 0, rand_x_max = 0, rand_y_min = 0, rand_y_max = 0;
};

} // namespace qm
