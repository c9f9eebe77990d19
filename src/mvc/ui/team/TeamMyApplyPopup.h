#pragma once
#include "uikit/component/BaseObject.h"

namespace qm {

class BaseList;
class Button;
class TeamMyApplyItem;
class TextButton;
struct ApyIf;

/// The clans to which the player has applied. Its user data is a list of `ApyIf`.
class TeamMyApplyPopup : public BaseObject {
public:
    TeamMyApplyPopup() : BaseObject("ui.TeamMyApplyPopup", true, true) {}
    void setUserData(const Value& applications) override;
    void cancelApply(int32_t teamId); // removes the clan's row

    Ref<TextButton> btnTitle;
    Ref<Button> btnClose;
    Ref<BaseList> list;
    Ref<TextField> txtEmpty;
    RECORD(TeamMyApplyPopup, (BaseObject), (btnTitle, btnClose, list, txtEmpty))

protected:
    void built() override;

private:
    void onRow(const Ref<TeamMyApplyItem>& row, int index);
    void showRows();
    std::vector<Ref<ApyIf>> _applications;
};

} // namespace qm
