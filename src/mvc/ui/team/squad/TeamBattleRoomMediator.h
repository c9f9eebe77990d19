#pragma once
#include "mvc/base/BaseMediator.h"

namespace qm {

class TeamBattleRoomView;
class TeamEvents;

/// Handles what happens in the squad's room, and leads into its battle. Exists as long as the room screen. If the
/// server's reply arrives after the screen has closed, the player still gets the message.
class TeamBattleRoomMediator : public BaseMediator {
public:
    static constexpr const char* NAME = "TeamBattleRoomMediator";
    explicit TeamBattleRoomMediator(const Ref<TeamBattleRoomView>& room);
    ~TeamBattleRoomMediator() override;

    void onRegister() override;
    void onRemove() override;
    std::vector<std::string> listNotificationInterests() override;
    void handleNotification(const Notification& notification) override;

private:
    template <class F>
    void eachEvent(F&& f);

    void readyHandler(TeamEvents&);
    void startHandler(TeamEvents&);
    void cancelHandler(TeamEvents&);
    void inviteHandler(TeamEvents&);
    void kickHandler(TeamEvents& event);
    void kicked(const std::string& account);
    void lockMenu(bool on);

    Ref<TeamBattleRoomView> _battleRoomView; // null once it has closed
};

} // namespace qm
