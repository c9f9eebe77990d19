#pragma once
#include "mvc/ui/race/RaceCallDialog.h"

namespace qm {

class TextButton;

/// The call to a competition in the lobby.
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
