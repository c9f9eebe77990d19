#pragma once
#include "uikit/component/BaseObject.h"

namespace qm {

/// What a competition's first three places win, how its rounds go, and its rules.
class RaceRolePanel : public BaseObject {
public:
    explicit RaceRolePanel(const Skin& skin) : BaseObject(skin, true, true) {}
    void setModeId(int32_t id);

    Ref<TextField> txtRewardTitle, txtReward1, txtReward2, txtReward3, txtRewardMin1, txtRewardMin2, txtRewardMin3,
        txtSystemTitle, txtSystemValue, txtRoleTitle, txtRoleValue;
    RECORD(RaceRolePanel, (BaseObject),
           (txtRewardTitle, txtReward1, txtReward2, txtReward3, txtRewardMin1, txtRewardMin2, txtRewardMin3,
            txtSystemTitle, txtSystemValue, txtRoleTitle, txtRoleValue))

protected:
    void built() override;
};

} // namespace qm
