#pragma once
#include "mvc/ui/race/RaceCallDialog.h"

namespace qm {

class TextButton;

/// The lobby's dialog that calls the player to a competition.
class RaceBeginDialog : public RaceCallDialog {
public:
    RaceBeginDialog() : RaceCallDialog("ui.RaceBeginDialog", true, true) {}

    Ref<TextButton> btnAccept, btnCancel;
    RECORD(RaceBeginDialog, (RaceCallDialog), (btnAccept, btnCancel))

protected:
    void built() override;
    std::string timeText(const std::string& seconds) const override;
};

} // namespace qm
