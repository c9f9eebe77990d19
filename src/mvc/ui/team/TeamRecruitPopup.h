#pragma once
#include "uikit/component/BaseObject.h"

namespace qm {

class Button;
class TeamRecruitCondition1Panel;
class TeamRecruitCondition2Panel;
class TextButton;

/// Publishes the clan's notice in two steps. Its user data is the present notice, an `RcutIf`, or null.
class TeamRecruitPopup : public BaseObject {
public:
    TeamRecruitPopup() : BaseObject("ui.TeamRecruitConditionView", true, true) {}
    void setUserData(const Value& notice) override;
    void next();
    void prev();

    Ref<TextButton> btnCondition; // shows the popup's title
    Ref<Button> btnClose;
    Ref<TeamRecruitCondition2Panel> condition2; // first step: whom the clan looks for
    Ref<TeamRecruitCondition1Panel> condition1; // second step: for how long
    RECORD(TeamRecruitPopup, (BaseObject), (btnCondition, btnClose, condition2, condition1))

protected:
    void built() override;
};

} // namespace qm
