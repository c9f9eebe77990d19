#pragma once
#include "uikit/component/BaseObject.h"

namespace qm {

class Button;
class TextButton;
class TextTab;
struct VipAdvanceVO;

/// For how many months the membership begins or goes on, or its next level. It sends `VipEvent`s with the months.
class VipBuyView : public BaseObject {
public:
    VipBuyView() : BaseObject("ui.VipBuyView", true, true) {}

    Ref<TextTab> uiTab;
    Ref<TextField> txtTitle, txtTotal;
    Ref<TextButton> btnYes, btnNot;
    Ref<Button> btnClose;

    void updataCost();               // what a renewal costs is asked for
    void setRenewCost(int32_t cost); // the answer

    RECORD(VipBuyView, (BaseObject), (uiTab, txtTitle, txtTotal, btnYes, btnNot, btnClose))

protected:
    void built() override;

private:
    void onTab(int index);
    void onYes();
    void onNot();
    int32_t months() const;
    void tell(const char* event);

    Ref<VipAdvanceVO> _advanceVO; // whose price counts
};

} // namespace qm
