#pragma once
#include "mvc/ui/race/RaceCallDialog.h"

struct KeyboardEvent;

namespace qm {

/// The call to a competition in the corner of a battle, where the pointer aims: Y and N answer it.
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
