#pragma once
#include "platform/loop/Timer.h"
#include "uikit/component/BaseObject.h"
#include "uikit/display/base/BaseSprite.h"

namespace qm {

struct BuRe;

/// Shows for three seconds that a mission is completed, then sends "HIDE".
class TaskTipView : public BaseSprite {
public:
    static constexpr const char* HIDE = "HIDE";
    TaskTipView();
    void dispose() override;

private:
    void onTime();

    Ref<Timer> timer_;
};

/// A note below the menu: there are free bullets at the shooting range.
class ShootingTip : public BaseObject {
public:
    ShootingTip() : BaseObject("ui.ShootingRangeTip", false, true) {}

    Ref<TextField> txtTip;
    Ref<Clip> bg;

    void setData(const Ref<BuRe>& information);
    const std::string& tip() const { return tip_; }
    void setTip(const std::string& markup);

    /// Whether to remind of the shooting range: on Sundays and in the following night.
    static bool isTipDay();

    RECORD(ShootingTip, (BaseObject), (txtTip, bg))

protected:
    void built() override;

private:
    std::string tip_;
};

} // namespace qm
