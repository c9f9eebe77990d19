#pragma once
#include "mvc/base/BaseMediator.h"
#include "platform/loop/Timer.h"

namespace qm {

class AvoidAddictionView;

/// Tells under-age players how long they have been online: at most one notice at a time, over everything else. A notice
/// that falls due during a battle is shown after it.
class UIAvoidAddictionMediator : public BaseMediator {
public:
    static constexpr const char* NAME = "UIAvoidAddictionMediator";
    UIAvoidAddictionMediator() : BaseMediator(NAME) {}

    std::vector<std::string> listNotificationInterests() override;
    void handleNotification(const Notification& notification) override;

private:
    void show(int level);
    void showWaiting();
    void put(const Ref<AvoidAddictionView>& view);
    void close();
    void startTimer();

    Ref<AvoidAddictionView> _waitView;
    Ref<Timer> _timer;
};

} // namespace qm
