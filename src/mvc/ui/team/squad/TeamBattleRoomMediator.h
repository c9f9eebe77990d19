#pragma once
#include "mvc/base/BaseMediator.h"

namespace qm {

class TeamBattleRoomView;
class TeamEvents;

/// Lives as long as the squad's room: what happens in it, and the way into its battle. A reply that comes when the room has
/// closed changes no room, but still tells the player.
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

    Ref<TeamBattleRoomView> _battleRoomView; // none when it has closed
};

} // namespace qm
