#pragma once
#include "mvc/base/BaseMediator.h"

namespace qm {

class TopEvent;

/// Gets the rankings that an open ranking popup asks for. Lives as long as the popup.
class TopMediator : public BaseMediator {
public:
    static constexpr const char* NAME = "TopMediator";
    TopMediator() : BaseMediator(NAME) {}

    void onRegister() override;
    std::vector<std::string> listNotificationInterests() override;
    void handleNotification(const Notification& notification) override;

private:
    void onClose();
    void onCategory(TopEvent& event);
    void onTeam(TopEvent& event);
    void onMobileCategory(TopEvent& event);
    void showDesktop(int32_t category);
};

} // namespace qm
