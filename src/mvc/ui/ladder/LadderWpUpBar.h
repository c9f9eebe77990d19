#pragma once
#include "uikit/component/BaseObject.h"

namespace qm {

class Progress;

/// A rating of a weapon, and what the weapon's next level adds to it. The bars are full at 100.
class LadderWpUpBar : public BaseObject {
public:
    explicit LadderWpUpBar(const Skin& skin) : BaseObject(skin, false, true) {}
    void setValue(int32_t current, int32_t next);

    Ref<Progress> bar0, bar1;
    Ref<TextField> txtValue;
    RECORD(LadderWpUpBar, (BaseObject), (bar0, bar1, txtValue))
};

} // namespace qm
