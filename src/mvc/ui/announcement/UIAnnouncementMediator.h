#pragma once
#include "mvc/base/BaseMediator.h"

namespace qm {

/// The bulletin of the desktop lobby, and the popup that recommends a browser.
class UIAnnouncementMediator : public BaseMediator {
public:
    static constexpr const char* NAME = "UIAnnouncementMediator";
    UIAnnouncementMediator() : BaseMediator(NAME) {}

    std::vector<std::string> listNotificationInterests() override;
    void handleNotification(const Notification& notification) override;

private:
    void showBulletin(int32_t channelType);
    void closeBulletin();
    void showPrompt();
    void closePrompt();
};

} // namespace qm
