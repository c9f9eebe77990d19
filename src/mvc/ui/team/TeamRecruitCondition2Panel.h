#pragma once
#include "uikit/component/BaseObject.h"

namespace qm {

class DropList2;
class TextButton;
class TextTab;

/// Asks whom the clan looks for. Its user data is the present notice, or null.
class TeamRecruitCondition2Panel : public BaseObject {
public:
    explicit TeamRecruitCondition2Panel(const Skin& skin = {}) : BaseObject(skin, true, true) {}
    void setUserData(const Value& notice) override;
    Function<void()> onNext;

    // --- What was chosen; 0 asks for nothing ---------------------------------------------------------------------
    int32_t lv() const, ladderLv() const, vipQuality() const;
    int32_t vipLv() const { return vipQuality(); }
    bool isAuto() const; // whether applicants are admitted automatically
    std::string slogan() const;

    Ref<TextField> txtLevelT, txtLadderLevelT, txtVipT, txtSloganT, txtSlogan, txtTip;
    Ref<DropList2> dropLevel, dropLadderLevel, dropVip;
    Ref<TextTab> tabAuto;
    Ref<TextButton> btnReset, btnCancel, btnNext;
    RECORD(TeamRecruitCondition2Panel, (BaseObject),
           (txtLevelT, txtLadderLevelT, txtVipT, txtSloganT, txtSlogan, txtTip, dropLevel, dropLadderLevel, dropVip,
            tabAuto, btnReset, btnCancel, btnNext))

protected:
    void built() override;

private:
    void reset();
};

/// Asks the clan screen to withdraw the clan's recruiting notice.
void cancelRecruit();

} // namespace qm
