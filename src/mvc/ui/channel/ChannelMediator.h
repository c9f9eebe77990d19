/*
 * Declares a mediator that lists the notifications it wants, handles them by channel type, and
 * answers join, refresh and item events. Requests for halls and for the ladder are split from the
 * methods that take in what came.
 */
#pragma once
#include "mvc/base/BaseMediator.h"

namespace qm {

class ChannelEvent;
struct GlCInfRe;

/// Handles the events of the desktop channel screen, as long as it is open.
class ChannelMediator : public BaseMediator {
public:
    static constexpr const char* NAME = "ChannelMediator";
    ChannelMediator() : BaseMediator(NAME) {}

    std::vector<std::string> listNotificationInterests() override;
    void handleNotification(const Notification& notification) override;
    void onRegister() override;

private:
    void showKind(int32_t channelType);
    void showNormal();
    void showEvil();
    void showHalls(int32_t channelType);
    void hallsCame(int32_t channelType);
    void setHalls(int32_t channelType);
    void showLadder();
    void ladderCame(const Ref<GlCInfRe>& info);
    void onTeamGame();

    void onJoin(ChannelEvent& event);
    void onRefresh();
    void onItem(ChannelEvent& event);

    // Half of the minimum leaves room for a subtraction: a time from 0 up to 2^62 minus this value
    // still fits into 64 bits, while minus INT64_MIN it would overflow.
    int64_t lastRefresh_ = INT64_MIN / 2;
};

} // namespace qm
