#pragma once
#include "uikit/component/BaseObject.h"

namespace qm {

class Button;
class TextButton;
class TextTab;

/// Offers a higher tier: the next one for good, or the top one for a month. Sends `VipEvent`s.
class VipUpgradeView : public BaseObject {
public:
    VipUpgradeView() : BaseObject("ui.VipUpgradeView", true, true) {}

    Ref<TextTab> uiTab;
    Ref<TextField> txtTitle_p, txtTitle_n, txtLevel_p, txtLevel_n, txtTime, txtCost; // p: present, n: next
    Ref<Clip> uiLevel_p, uiLevel_n;
    Ref<TextButton> btnYes, btnNot;
    Ref<Button> btnClose;

    // Show the prices that the server asks for, in paid currency.
    void setNCost(int32_t cost); // for the next tier
    void setTCost(int32_t cost); // for the top tier

    RECORD(VipUpgradeView, (BaseObject),
           (uiTab, txtTitle_p, txtTitle_n, txtLevel_p, txtLevel_n, txtTime, txtCost, uiLevel_p, uiLevel_n, btnYes,
            btnNot, btnClose))

protected:
    void built() override;

private:
    void onTab(int index);
    void showTiers();
    void showCost(const char* key, int32_t cost);
    void onYes();
    void onNot();
};

} // namespace qm
