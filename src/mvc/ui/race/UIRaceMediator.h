#pragma once
#include "mvc/base/BaseMediator.h"

namespace qm {

/// Opens and closes the views of competitions: their screen, the call to one that begins, and the wait for its battle.
/// Also starts that battle.
class UIRaceMediator : public BaseMediator {
public:
    static constexpr const char* NAME = "UIRaceMediator";
    UIRaceMediator() : BaseMediator(NAME) {}

    std::vector<std::string> listNotificationInterests() override;
    void handleNotification(const Notification& notification) override;

    void showRaceView();

private:
    void disposeRaceView();
    void closePopups();

    // --- The call ------------------------------------------------------------------------------------------------
    void call(int32_t race);
    void showInBattle();
    void awaitAnswer();
    void closeDialogs();

    // --- The wait ------------------------------------------------------------------------------------------------
    void showWait();
    void closeWait();
};

} // namespace qm
