#pragma once
#include "mvc/base/BaseMediator.h"
#include "platform/loop/Timer.h"

namespace qm {

class LoadView;

/// Shows the busy indicator while a request runs, for 15 seconds at most. If the server has gone silent by then, the
/// player is asked to restart the game.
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
