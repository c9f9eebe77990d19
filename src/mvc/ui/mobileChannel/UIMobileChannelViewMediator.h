#pragma once
#include "mvc/base/BaseMediator.h"

namespace qm {

class RoomVO;

/// Shows the rooms of the player's channel, and opens the room screen once he has joined a room.
class UIMobileChannelViewMediator : public BaseMediator {
public:
    static constexpr const char* NAME = "UIMobileChannelViewMediator";
    UIMobileChannelViewMediator() : BaseMediator(NAME) {}

    std::vector<std::string> listNotificationInterests() override;
    void handleNotification(const Notification& notification) override;

private:
    void showView();
    void disposeView();
    void nameChannel();
    void updateRooms(const List<Ref<RoomVO>>& rooms);
};

} // namespace qm
