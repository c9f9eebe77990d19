#pragma once
#include "mvc/base/BaseMediator.h"

namespace qm {

/// The room screen of the desktop lobby, from entering a room until leaving it, the begin of its battle, or a screen
/// that takes its place.
class UIRoomMediator : public BaseMediator {
public:
    static constexpr const char* NAME = "UIMobilePlayerListMediator"; // name of the mobile mediator that it replaces
    UIRoomMediator() : BaseMediator(NAME) {}

    std::vector<std::string> listNotificationInterests() override;
    void handleNotification(const Notification& notification) override;

private:
    void showRoom();
    void disposeRoom();
};

} // namespace qm
