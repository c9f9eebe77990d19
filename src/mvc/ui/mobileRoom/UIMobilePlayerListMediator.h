#pragma once
#include "mvc/base/BaseMediator.h"

namespace qm {

class RoomSetEvent;

/// The room screen, from entering a room until leaving it or the begin of its battle.
class UIMobilePlayerListMediator : public BaseMediator {
public:
    static constexpr const char* NAME = "UIMobilePlayerListMediator";
    UIMobilePlayerListMediator() : BaseMediator(NAME) {}

    std::vector<std::string> listNotificationInterests() override;
    void handleNotification(const Notification& notification) override;

private:
    void showRoom();
    void fillRoom();
    void disposeRoom();
    void onChangeInfo(RoomSetEvent& event);

    void startBattle();

    void showSettings();
    void disposeSettings();

    bool staysInRoom_ = false; // whether the lobby is closing because the room's battle begins
};

} // namespace qm
