#pragma once
#include "uikit/component/BaseObject.h"

namespace qm {

class Button;
class TextButton;
class TextTab;
struct VipAdvanceVO;

/// Asks for how many months to begin or renew the membership, or whether to buy its next level. Sends `VipEvent`s with
/// the months.
class VipBuyView : public BaseObject {
public:
    VipBuyView() : BaseObject("ui.VipBuyView", true, true) {}

    Ref<TextTab> uiTab;
    Ref<TextField> txtTitle, txtTotal;
    Ref<TextButton> btnYes, btnNot;
    Ref<Button> btnClose;

    void updataCost();               // shows the price, or asks the server for that of a renewal
    void setRenewCost(int32_t cost); // shows the price

    RECORD(VipBuyView, (BaseObject), (uiTab, txtTitle, txtTotal, btnYes, btnNot, btnClose))

protected:
    void built() override;

private:
    void onTab(int index);
    void onYes();
    void onNot();
    int32_t months() const;
    void tell(const char* event);

    Ref<VipAdvanceVO> _advanceVO; // membership tier; its `cost` is the price of a month
};

} // namespace qm
