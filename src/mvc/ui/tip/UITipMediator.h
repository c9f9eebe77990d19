#pragma once
#include "mvc/base/BaseMediator.h"

#include <deque>

namespace qm {

class AlertView;
class TipView;

/// Shows messages that rise and fade above everything else, and windows with buttons, which "DISPOSE_ALERT_WINDOW"
/// closes.
class UITipMediator : public BaseMediator {
public:
    static constexpr const char* NAME = "UITipMediator";
    UITipMediator() : BaseMediator(NAME) {}

    std::vector<std::string> listNotificationInterests() override;
    void handleNotification(const Notification& notification) override;

private:
    void showTip(const std::string& text, uint32_t colour, double duration = 3.5, double delay = 1);
    void stack();
    void endOldest();
    void disposeTip();
    void showWindow(const Value& body);
    void disposeWindow();

    // The oldest first.
    std::deque<Ref<TipView>> tips_;
    std::deque<Ref<AlertView>> windows_;
};

} // namespace qm
