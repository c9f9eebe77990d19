#pragma once
#include "mvc/ui/common/TypingPopup.h"
#include "uikit/component/BaseObject.h"

namespace qm {

class Button;
class TextButton;

/// Asks for the new name that a rename card allows: the player's, or his clan's.
class ChangeNameView : public BaseObject, public TypingPopup {
public:
    ChangeNameView(int32_t slot, int32_t id) : BaseObject("ui.ChangeNameView", true, true), _slot(slot), _id(id) {}

    Ref<TextButton> btnTitle, btnOk, btnCancel;
    Ref<Button> btnClose;
    Ref<TextField> txtOldNameT, txtOldName, txtNewNameT, txtNewName;
    Typing typing() const override;
    RECORD(ChangeNameView, (BaseObject),
           (btnTitle, btnOk, btnCancel, btnClose, txtOldNameT, txtOldName, txtNewNameT, txtNewName))

protected:
    void built() override;

private:
    struct Card;
    const Card& card() const;
    void onFocus();
    void onOk();

    int32_t _slot, _id;    // slot and id of the card
    bool _touched = false; // whether the prompt has been cleared
};

} // namespace qm
