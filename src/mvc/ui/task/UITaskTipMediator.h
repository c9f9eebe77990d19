#pragma once
#include "mvc/base/BaseMediator.h"

namespace qm {

class ShootingTip;
class TaskTipView;
struct BuRe;

/// Shows tips on completed missions, and on free bullets at the shooting range.
class UITaskTipMediator : public BaseMediator {
public:
    static constexpr const char* NAME = "UITaskTipMediator";
    UITaskTipMediator() : BaseMediator(NAME) {}

    struct Statics {
        bool clearTipEnable = true; // the weekly reminder has not been shown yet
    };
    static Statics& s();

    std::vector<std::string> listNotificationInterests() override;
    void handleNotification(const Notification& notification) override;

private:
    void showTaskTip();
    void disposeTaskTip();
    void showRangeTip(const Ref<BuRe>& information);
    void makeRoom();
    void disposeRangeTip();

    Ref<TaskTipView> taskTip_; // null unless it is shown
    Ref<ShootingTip> rangeTip_;
    Ref<BuRe> information_;
};

} // namespace qm
