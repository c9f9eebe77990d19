#pragma once
#include "mvc/base/BaseMediator.h"

namespace qm {

/// Opens and closes the views of competitions: their screen, the dialog that calls the player to a competition, and the
/// notice that other players' answers are awaited. Also starts the competition's battle.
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
