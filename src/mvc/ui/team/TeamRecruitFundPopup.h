#pragma once
#include "uikit/component/BaseObject.h"

namespace qm {

class Button;

/// About a fund that no clan has.
class TeamRecruitFundPopup : public BaseObject {
public:
    TeamRecruitFundPopup() : BaseObject("ui.TeamRecruitFundView", true, true) {}

    Ref<Button> btnClose;
    RECORD(TeamRecruitFundPopup, (BaseObject), (btnClose))

protected:
    void built() override;
};

} // namespace qm
