#pragma once
#include "mvc/base/BaseMediator.h"

namespace qm {

/// Opens and closes the panel beside halls and rooms.
class UIRoomInfoMediator : public BaseMediator {
public:
    static constexpr const char* NAME = "UIRoomInfoMediator";
    UIRoomInfoMediator() : BaseMediator(NAME) {}

    std::vector<std::string> listNotificationInterests() override;
    void handleNotification(const Notification& notification) override;

private:
    void show();
    void dispose();
};

} // namespace qm
