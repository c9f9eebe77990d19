#pragma once
#include "uikit/component/BaseObject.h"

namespace qm {

class Button;
class ComplexTab;
class Progress;
class Slice;
class TextButton;
class VipBuyView;
class VipComparePanel;
class VipGiftPanel;
class VipPrivilegePanel;
class VipUpgradeView;

/// What the membership is, in words.
class VipRulePanel : public BaseObject {
public:
    explicit VipRulePanel(const Skin& skin) : BaseObject(skin, true, true) {}
    Ref<TextField> txtRule;
    RECORD(VipRulePanel, (BaseObject), (txtRule))

protected:
    void built() override;
};

/// The player's membership: its tier and points, how long it lasts, and what it gives. Sends the `VipEvent`s "open buy"
/// and "open up", whose listener opens the two dialogs.
class VipView : public BaseObject {
public:
    VipView() : BaseObject("ui.VipView2", true, true) {}

    Ref<Button> btnClose;
    Ref<TextButton> btnGs, btnUp; // begins or renews the membership; raises its tier
    Ref<TextField> txtLevel1, txtLevel2, txtLevel3, txtLevel4, txtLevel5, txtTime;
    Ref<Clip> uiIcon;
    Ref<ComplexTab> uiTab;
    Ref<Progress> uiProgress;
    Ref<VipPrivilegePanel> uiPrivilege;
    Ref<VipComparePanel> uiCompare;
    Ref<VipGiftPanel> uiGift;
    Ref<VipRulePanel> uiRule;

    // To be called when the player's membership has changed.
    void resetDay();
    void resetPoints(); // updates the whole view
    void resetGifts();

    // The dialogs; empty while closed.
    Ref<VipBuyView> viewBuy;
    Ref<VipUpgradeView> viewUpgrade;
    void openBuy(), destoryBuy();
    void openUpgrade(), destoryUpgrade();
    void destroy() override;

    /// Returns a duration such as "3天5小时" (3 days, 5 hours), with no more than two units; "" within the last minute.
    static std::string duration(double ms);

    RECORD(VipView, (BaseObject),
           (btnClose, btnGs, btnUp, txtLevel1, txtLevel2, txtLevel3, txtLevel4, txtLevel5, txtTime, uiIcon, uiTab,
            uiProgress, uiPrivilege, uiCompare, uiGift, uiRule))

protected:
    void built() override;

private:
    void showMembership();
    void onTab(int index);

    Ref<Slice> panels_;
    Ref<BaseObject> barTip_; // lies over `uiProgress` and shows its tip
};

} // namespace qm
