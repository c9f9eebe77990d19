/*
 * Declares the mediator between the channel screen and the lobby: notifications come in through
 * `handleNotification`, the screen's events through the `on...` handlers.
 */
#pragma once
#include "mvc/base/BaseMediator.h"

namespace qm {

class ChannelEvent;

/// Lives as long as the desktop channel screen.
class ChannelMediator : public BaseMediator {
public:
    static constexpr const char* NAME = "ChannelMediator";
    ChannelMediator() : BaseMediator(NAME) {}

    std::vector<std::string> listNotificationInterests() override;
    void handleNotification(const Notification& notification) override;
    void onRegister() override;

private:
    void showKind(int32_t channelType);
    void showHalls(int32_t channelType); // free or infection
    void showLadder();
    void showTeam();
    void setHalls(int32_t channelType);

    void onJoin(ChannelEvent& event);
    void onRefresh();
    void onItem(ChannelEvent& event);
    void onNormal();
    void onEvil();
    void onRace();
    void onTeamGame();

    // Lies so far back that the first refresh counts as long overdue; half the minimum, because
    // subtracting INT64_MIN itself from a clock time would overflow.
    int64_t lastRefresh_ = INT64_MIN / 2;
};

} // namespace qm
