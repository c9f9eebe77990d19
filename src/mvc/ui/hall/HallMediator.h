#pragma once
#include "mvc/base/BaseMediator.h"

namespace qm {

class AlertInputView;
class CreateRoomEvent;
class HallEvent;
struct VListEvent;
class RoomSetVO;
class RoomVO;

/// Creates and joins rooms for the hall screens, desktop and mobile, after the checks that need no server.
class HallMediator : public BaseMediator {
public:
    static constexpr const char* NAME = "HallMediator";
    static constexpr int32_t MAX_ROOM = 60;
    HallMediator() : BaseMediator(NAME) {}

    std::vector<std::string> listNotificationInterests() override;
    void handleNotification(const Notification& notification) override;
    void onRegister() override;
    void onRemove() override;

    /// Shows the rooms of the current channel kind on the desktop hall.
    void updateRooms(const List<Ref<RoomVO>>& rooms);

private:
    void onJoinClick(HallEvent& event);
    void onCreateClick(CreateRoomEvent& event);
    void onHover(VListEvent& event);
    void onChallenge();

    void createRoom(const Ref<RoomSetVO>& settings);
    void joinRoom(const Ref<RoomVO>& room); // asks the server for the room's present state first
    void joinFound(const Ref<RoomVO>& room);
    void joinInvited(const Ref<RoomVO>& room);
    void sureJoinRoom(const Ref<RoomVO>& room, bool invited);
    void askPassword(const Ref<RoomVO>& room);
    void closePrompt();

    Ref<AlertInputView> prompt_;
};

} // namespace qm
