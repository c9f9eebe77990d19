#pragma once
#include "mvc/base/BaseMediator.h"

namespace qm {

class RoomSetEvent;

/// Fills the desktop panel beside halls and rooms, and sends the settings that the host changes there. Exists as long
/// as the panel.
class RoomInfoMediator : public BaseMediator {
public:
    static constexpr const char* NAME = "RoomInfoMediator";
    RoomInfoMediator() : BaseMediator(NAME) {}

    std::vector<std::string> listNotificationInterests() override;
    void handleNotification(const Notification& notification) override;
    void onRegister() override;

private:
    void onChange(RoomSetEvent& event);
    void setPermission(); // lets only the host change settings, and only while the room waits
};

} // namespace qm
