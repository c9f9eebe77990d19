#pragma once
#include "mvc/ui/race/RaceCallDialog.h"

struct KeyboardEvent;

namespace qm {

/// Calls the player to a competition during a battle. Lies in a corner of the screen, and is answered by the keys Y and
/// N, because the pointer aims the weapon.
class RaceBeginDialogInBattle : public RaceCallDialog {
public:
    RaceBeginDialogInBattle() : RaceCallDialog("ui.RaceBeginDialogInBattle", true, true) {}
    void destroy() override;

    Ref<TextField> txtTip;
    RECORD(RaceBeginDialogInBattle, (RaceCallDialog), (txtTip))

protected:
    void built() override;
    void init() override;
    std::string timeText(const std::string& seconds) const override;

private:
    void onKey(KeyboardEvent& event);
};

} // namespace qm
