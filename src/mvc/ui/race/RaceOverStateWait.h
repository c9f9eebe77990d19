#pragma once
#include "uikit/component/BaseObject.h"

namespace qm {

/// The result panel for a player who waits until others have ended their round. Never shown yet, and nothing fills its
/// fields.
class RaceOverStateWait : public BaseObject {
public:
    explicit RaceOverStateWait(const Skin& skin) : BaseObject(skin, true, true) {}

    Ref<TextField> txtTitle, txtRank, txtArea, txtWait;
    RECORD(RaceOverStateWait, (BaseObject), (txtTitle, txtRank, txtArea, txtWait))
};

} // namespace qm
