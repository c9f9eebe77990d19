#pragma once
#include "uikit/component/BaseObject.h"

namespace qm {

/// The clan's name and wins, shown beside the list of squads. Its user data is a `TpIfR`.
class TeamGuardInfo : public BaseObject {
public:
    explicit TeamGuardInfo(const Skin& skin = {}) : BaseObject(skin, true, true) {}
    void setUserData(const Value& player) override;

    Ref<TextField> txtTitle, txtWinTime;
    RECORD(TeamGuardInfo, (BaseObject), (txtTitle, txtWinTime))
};

} // namespace qm
