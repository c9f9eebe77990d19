#pragma once
#include "config/AwardVO.h"
#include "uikit/component/BaseObject.h"

namespace qm {

class BaseTab;
class Button;
class FresherAwardView;
class Queue;
class ScrollListV;
class Slice;

/// What the game gives to members of the messaging platform.
class AmberView : public BaseObject {
public:
    enum GainType : int32_t { DAILY, LEVEL_UP, YEAR, FRESHER }; // numbered as in the server's messages
    AmberView() : BaseObject("ui.AmberRightView", true, true) {}

    Ref<Button> btnClose, btnCharge;
    // Buttons that buy or renew a membership. `btnOpenA` is for members, `btnOpenYearA` for yearly members.
    Ref<Button> btnOpen, btnOpenA, btnOpenYear, btnOpenYearA;
    Ref<BaseTab> tab;
    Ref<Sprite> rightView;
    Ref<ScrollListV> dailyAwardList, levelUpAwardList;
    Ref<FresherAwardView> fresherAward;

    /// Claims a reward; the server decides. The awards are then shown as toasts, one a second.
    void getAward(int32_t type, const std::vector<AwardItem>& awards);

    RECORD(AmberView, (BaseObject),
           (btnClose, btnCharge, btnOpen, btnOpenA, btnOpenYear, btnOpenYearA, tab, rightView, dailyAwardList,
            levelUpAwardList, fresherAward))

protected:
    void built() override;

private:
    void showMembership();
    void received(const std::vector<AwardItem>& awards);

    Ref<Slice> pages_;
    Ref<Queue> toasts_;
};

} // namespace qm
