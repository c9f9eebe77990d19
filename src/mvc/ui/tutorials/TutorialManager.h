#pragma once
#include "uikit/component/BaseObject.h"

namespace qm {

/// The guide of a new player. It doesn't lead yet.
class TutorialManager : public BaseObject {
public:
    explicit TutorialManager(int32_t /*step*/) {}
};

} // namespace qm
