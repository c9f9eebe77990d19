#pragma once
#include "mvc/base/BaseMediator.h"

#include <optional>

namespace qm {

class Confirm;
class FriendEvent;
class RoomEvent;
class SurvivalConfirm;

/// Lives as long as the room screen, mobile or desktop.
class RoomMediator : public BaseMediator {
public:
    static constexpr const char* NAME = "RoomMediator";
    RoomMediator() : BaseMediator(NAME) {}

    std::vector<std::string> listNotificationInterests() override;
    void handleNotification(const Notification& notification) override;
    void onRegister() override;
    void onRemove() override;

    // --- both room screens
    void changeTeam(RoomEvent& event); // to the other side
    void readyClick(RoomEvent& event);
    void startClick();

    // --- the desktop room screen, and the menus of its players
    void selectTeam(RoomEvent& event);
    void kickClick(RoomEvent& event);
    void inviteClick();
    void convertClick();
    void copyUrl() {}
    void addFriend(FriendEvent& event);
    void removeFriend(FriendEvent& event);
    void addBlack(FriendEvent& event);
    void removeBlack(FriendEvent& event);
    void checkInfo(FriendEvent& event);
    void onChat(FriendEvent& event);

private:
    void listen(EventDispatcher& view);
    void fillRoom();
    bool mayChangeSide() const;
    void showTip();   // the storage is full, or nearly
    void showKcTip(); // offers more of it
    void closePanels();

    Ref<SurvivalConfirm> tip_;
    Ref<Confirm> kcPanel_;
    std::optional<int64_t> selectLastTime_; // ms
};

} // namespace qm
