#pragma once
#include "uikit/component/BaseObject.h"

namespace qm {

class Button;
class TextButton;

/// A popup in which a clan could bid for its notice's place in the list. No screen opens it, and only its close button
/// works.
class TeamRecruitFundPopup : public BaseObject {
public:
    TeamRecruitFundPopup() : BaseObject("ui.TeamRecruitFundView", true, true) {}

    Ref<TextField> txtInfo, txtTimeT, txtTime, txtPriceRangeT, txtPriceRange, txtPriceT, txtPrice, txtPriceTip,
        txtPriceAll, txtTip;
    Ref<TextButton> btnOk, btnCancel, btnTitle;
    Ref<Button> btnClose;
    RECORD(TeamRecruitFundPopup, (BaseObject),
           (txtInfo, txtTimeT, txtTime, txtPriceRangeT, txtPriceRange, txtPriceT, txtPrice, txtPriceTip, txtPriceAll,
            txtTip, btnOk, btnCancel, btnTitle, btnClose))

protected:
    void built() override;
};

} // namespace qm
