#pragma once
#include "platform/core/Object.h"
#include "platform/core/Ref.h"

class Xml;

namespace qm {

/// A weapon's crosshair, and how the view is thrown about.
class FrontSightVO : public Object {
public:
    static Ref<FrontSightVO> valueOfXML(const Xml& row); // from its child `zhunxin`; zeros without one

    double size0 = 0, size1 = 0;                              // at rest, whole and broken
    double squat = 0, walk = 0, run = 0, jump = 0, stand = 0; // spread, as a share of the size
    double runningFireLn = 0, runningFireCoefficient = 0;     // spread of a burst
    double runningFireRecoverRate = 0;
    double s1 = 0, s2 = 0;       // shares of the spray that move the view: sideways, upwards
    double bx = 0;               // shake of the view when hit
    double hitStiffnessTime = 0; // seconds that a hit adds to the victim's stiffness
};

} // namespace qm
