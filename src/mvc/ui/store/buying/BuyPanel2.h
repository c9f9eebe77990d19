#pragma once
#include "uikit/component/BaseObject.h"

namespace qm {

class CommodityVO;
class DropList2;
class PicContainer;
class TextButton;

/// Asks for the duration or the number of goods to buy or renew. Sends "BUY" or "CANCEL"; the panel's owner checks the
/// balance and closes the panel.
class BuyPanel2 : public BaseObject {
public:
    static constexpr int32_t BUY = 0, RENEW = 1; // values of `type`, for the button's label
    /// `original`: sell at the regular price, not at that of a present offer.
    BuyPanel2(const Ref<CommodityVO>& goods, bool original, int32_t type = BUY)
        : BaseObject("ui.BuyPopup", true, true), goods_(goods), original_(original), type_(type) {}
    void dispose();

    Ref<PicContainer> itemIcon;
    Ref<TextField> txtTitle, txtNameT, txtName, txtNumT, txtCostT, txtCost;
    Ref<DropList2> dropNum;
    Ref<TextButton> btnOk, btnCancel;
    RECORD(BuyPanel2, (BaseObject),
           (itemIcon, txtTitle, txtNameT, txtName, txtNumT, dropNum, txtCostT, txtCost, btnOk, btnCancel))

protected:
    void built() override;

private:
    void onChoice(int index);
    void onOk();
    void onCancel();

    Ref<CommodityVO> goods_;
    bool original_;
    int32_t type_, index_ = 0;
};

} // namespace qm
