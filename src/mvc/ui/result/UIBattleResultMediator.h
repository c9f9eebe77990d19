#pragma once
#include "mvc/base/BaseMediator.h"

namespace qm {

/// Opens and closes the screens that show a battle's result.
class UIBattleResultMediator : public BaseMediator {
public:
    static constexpr const char* NAME = "UIBattleResultMediator";
    UIBattleResultMediator() : BaseMediator(NAME) {}

    std::vector<std::string> listNotificationInterests() override;
    void handleNotification(const Notification& notification) override;

private:
    void showResult();
    void disposeResult();
    void showLadderResult();
    void disposeLadderResult();
    void showRaceResult();
    void disposeRaceResult();
};

} // namespace qm
