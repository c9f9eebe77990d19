#pragma once
#include "platform/loop/Timer.h"
#include "uikit/component/BaseObject.h"
#include "uikit/display/base/BaseSprite.h"

namespace qm {

struct BuRe;

/// A mission is done: a picture for three seconds. Sends "HIDE" when they are over.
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

    /// On Sundays, and in the night after them.
    static bool isTipDay();

    RECORD(ShootingTip, (BaseObject), (txtTip, bg))

protected:
    void built() override;

private:
    std::string tip_;
};

} // namespace qm
