#pragma once
#include "mvc/base/BaseMediator.h"
#include "platform/loop/Timer.h"

namespace qm {

class LoadView;

/// Shows that a request is under way. After 15 seconds without an end it gives up, and asks to start anew when the
/// server's clock is silent as well.
class UILoadMediator : public BaseMediator {
public:
    static constexpr const char* NAME = "LoadMediator";
    UILoadMediator() : BaseMediator(NAME) {}

    struct Statics {
        Ref<Timer> timer; // while the indicator shows
    };
    static Statics& s();

    std::vector<std::string> listNotificationInterests() override;
    void handleNotification(const Notification& notification) override;

private:
    void show(const std::string& text);
    void close();
    void onTimeOut();

    Ref<LoadView> _loadView;
};

} // namespace qm
