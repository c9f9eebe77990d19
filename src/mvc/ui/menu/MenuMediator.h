#pragma once
#include "mvc/base/BaseMediator.h"
#include "platform/loop/Timer.h"

namespace qm {

/// Handles the buttons of the desktop top menu, and regularly looks for newly completed missions. Lives as long as the
/// menu.
class MenuMediator : public BaseMediator {
public:
    static constexpr const char* NAME = "MenuMediator";
    static constexpr int32_t CHECK_INTERVAL = 60000; // ms
    MenuMediator() : BaseMediator(NAME) {}

    std::vector<std::string> listNotificationInterests() override;
    void handleNotification(const Notification& notification) override;
    void onRegister() override;
    void onRemove() override;

private:
    void onWarehouse();
    void onStore();
    void onTeam();
    void onAchi();
    void onTask();
    void onCheck();
    void openOverScene(const char* show, const Value& body = {});

    // --- The way back --------------------------------------------------------------------------------------------
    void onReturn();
    bool closeOverlay();
    void leaveScene();

    Ref<Timer> timer_;
};

} // namespace qm
