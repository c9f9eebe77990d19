#pragma once
#include "uikit/component/BaseObject.h"

namespace qm {

class PicContainer;
class TextLinkButton;
struct RcutIf;

/// A clan that looks for members. Its user data is an `RcutIf`; set `applyfull`, `hasTeam` and `selfTeamId` first.
class TeamRecruiteItem : public BaseObject {
public:
    explicit TeamRecruiteItem(const Skin& skin) : BaseObject(skin, true, true) {}
    bool applyfull = false, hasTeam = false;
    int32_t selfTeamId = 0; // id of the player's clan, which is highlighted
    void setUserData(const Value& notice) override;
    void tick(uint32_t interval) override;
    void destroy() override;

    Ref<TextField> txtName, txtLeader, txtSlogan, txtMember, txtTimeT, txtTime, txtApplying, txtNoLimit;
    Ref<BaseObject> iconClock, sloganHotArea;
    Ref<PicContainer> iconLevel, iconLadderLevel, iconVip;
    Ref<TextLinkButton> btnOper;
    RECORD(TeamRecruiteItem, (BaseObject),
           (txtName, txtLeader, txtSlogan, txtMember, txtTimeT, txtTime, txtApplying, txtNoLimit, iconClock,
            sloganHotArea, iconLevel, iconLadderLevel, iconVip, btnOper))

protected:
    void built() override;

private:
    void showSlogan(const std::string& slogan);
    void showConditions(const RcutIf& notice);
    void showTime();
    void onApply();
    double _left = 0; // ms
    double _sloganMiddle = 0;
};

} // namespace qm
