#pragma once
#include "mvc/ui/friend/PlayerMenuMediator.h"

#include <optional>

namespace qm {

class Confirm;
class RoomEvent;
class SurvivalConfirm;

/// Carries out what the player does in the room screen, mobile or desktop. Exists as long as that screen.
class RoomMediator : public PlayerMenuMediator {
public:
    static constexpr const char* NAME = "RoomMediator";
    RoomMediator() : PlayerMenuMediator(NAME) {}

    std::vector<std::string> listNotificationInterests() override;
    void handleNotification(const Notification& notification) override;
    void onRegister() override;
    void onRemove() override;

    // --- Both room screens ---------------------------------------------------------------------------------------
    void changeTeam(RoomEvent& event); // to the other side
    void readyClick(RoomEvent& event);
    void startClick();

    // --- The desktop room screen ---------------------------------------------------------------------------------
    void selectTeam(RoomEvent& event);
    void kickClick(RoomEvent& event);
    void inviteClick();
    void convertClick();
    void copyUrl() {}

private:
    void listen(EventDispatcher& view);
    void fillRoom();
    bool mayChangeSide() const;
    void showTip();   // warns of a full or nearly full storage before a survival battle
    void showKcTip(); // offers to buy more storage
    void closePanels();

    Ref<SurvivalConfirm> tip_;
    Ref<Confirm> kcPanel_;
    std::optional<int64_t> selectLastTime_; // when the player last tried to change teams (runtime, ms)
};

} // namespace qm
