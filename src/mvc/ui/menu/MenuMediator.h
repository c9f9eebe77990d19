#pragma once
#include "mvc/base/BaseMediator.h"
#include "platform/loop/Timer.h"

namespace qm {

/// Lives as long as the desktop top menu. Also looks for newly completed missions now and then.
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
