#pragma once
#include "mvc/base/BaseMediator.h"

#include <optional>

namespace qm {

class Confirm;
class FriendEvent;
class RoomEvent;
class SurvivalConfirm;

/// Lives as long as the room screen.
class RoomMediator : public BaseMediator {
public:
    static constexpr const char* NAME = "RoomMediator";
    RoomMediator() : BaseMediator(NAME) {}

    std::vector<std::string> listNotificationInterests() override;
    void handleNotification(const Notification& notification) override;
    void onRegister() override;
    void onRemove() override;

    // --- the mobile room screen
    void changeTeam(RoomEvent& event);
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
    bool mayChangeSide() const;
    void showTip();   // the storage is full, or nearly
    void showKcTip(); // offers more of it
    void closePanels();

    Ref<SurvivalConfirm> tip_;
    Ref<Confirm> kcPanel_;
    std::optional<int64_t> selectLastTime_; // ms
};

} // namespace qm
