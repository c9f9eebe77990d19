#pragma once
#include "uikit/component/BaseObject.h"

namespace qm {

class DropListCustom;
class TeamRecruitCondition2Panel;
class TextButton;

/// Asks how long the clan's recruiting notice is to run, and shows what that costs. Its user data is the present
/// notice, or null.
class TeamRecruitCondition1Panel : public BaseObject {
public:
    explicit TeamRecruitCondition1Panel(const Skin& skin = {}) : BaseObject(skin, true, true) {}
    void setUserData(const Value& notice) override;
    Function<void()> onPrev;
    Ref<TeamRecruitCondition2Panel> conditions; // the popup's first page: whom the clan looks for; set by the popup

    Ref<TextField> txtTip, txtTimeT, txtCostT, txtCost, txtLastTimeT, txtLastTime;
    Ref<DropListCustom> dropTime;
    Ref<TextButton> btnPrev, btnCancel, btnOk;
    RECORD(TeamRecruitCondition1Panel, (BaseObject),
           (txtTip, txtTimeT, txtCostT, txtCost, txtLastTimeT, txtLastTime, dropTime, btnPrev, btnCancel, btnOk))

protected:
    void built() override;

private:
    void onTime();
    void showLastTime();
    void onOk();
    int32_t hours() const;
};

} // namespace qm
