#pragma once
#include "mvc/base/BaseMediator.h"

namespace qm {

struct EtBgtR;

/// Leads from the login into the desktop lobby: opens its frame, and shows the choice of modes and the channel list.
class UIChannelMediator : public BaseMediator {
public:
    static constexpr const char* NAME = "UIChannelMediator";
    UIChannelMediator() : BaseMediator(NAME) {}

    std::vector<std::string> listNotificationInterests() override;
    void handleNotification(const Notification& notification) override;

private:
    void startGame();

    // --- The choice of modes -------------------------------------------------------------------------------------
    void showChannelSelect();
    void disposeChannelSelect();

    // --- The channel list ----------------------------------------------------------------------------------------
    void showChannel();
    void showChannelView();
    void showKind(int32_t channelType);
    void enterTeamZone();
    void disposeChannelView();

    // --- Once a run ----------------------------------------------------------------------------------------------
    void showAct();
    void disposeAct();
    void showBrowserPrompt();
};

} // namespace qm
