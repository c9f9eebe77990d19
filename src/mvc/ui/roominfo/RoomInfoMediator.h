#pragma once
#include "mvc/base/BaseMediator.h"

namespace qm {

class RoomSetEvent;

/// Lives as long as the desktop room-info panel.
class RoomInfoMediator : public BaseMediator {
public:
    static constexpr const char* NAME = "RoomInfoMediator";
    RoomInfoMediator() : BaseMediator(NAME) {}

    std::vector<std::string> listNotificationInterests() override;
    void handleNotification(const Notification& notification) override;
    void onRegister() override;

private:
    void onChange(RoomSetEvent& event);
    void setPermission(); // only the host may change settings, while the room waits
};

} // namespace qm
