#pragma once
#include "mvc/ui/common/TypingPopup.h"
#include "uikit/component/BaseObject.h"

namespace qm {

class TextButton;

/// Asks for the name of a new clan.
class TeamCreatePopup : public BaseObject, public TypingPopup {
public:
    TeamCreatePopup() : BaseObject("ui.CreateTeamView", true, true) {}

    Ref<TextField> txtInfo, txtInput;
    Ref<TextButton> btnOk, btnCancel;
    Typing typing() const override;
    RECORD(TeamCreatePopup, (BaseObject), (txtInfo, txtInput, btnOk, btnCancel))

protected:
    void built() override;

private:
    void onFocus();
    void onOk();
    bool _touched = false; // whether the hint has been cleared
};

} // namespace qm
