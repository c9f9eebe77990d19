/*
 * Declares the popup in which the player picks a number of further places from a drop list, sees
 * what they cost and confirms or cancels.
 */
#pragma once
#include "uikit/component/BaseObject.h"

namespace qm {

class DropList2;
class TextButton;

/// Sells more places for members of the clan.
class TeamExtendView : public BaseObject {
public:
    TeamExtendView() : BaseObject("ui.ExtendTeamView", true, true) {}

    Ref<TextField> txtExtendT, txtCostT, txtCost;
    Ref<DropList2> btnExtend;
    Ref<TextButton> btnOk, btnCancel;
    RECORD(TeamExtendView, (BaseObject), (txtExtendT, txtCostT, txtCost, btnExtend, btnOk, btnCancel))

protected:
    void built() override;

private:
    void showCost();
    void onOk();
};

} // namespace qm
