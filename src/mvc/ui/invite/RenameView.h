#pragma once
#include "mvc/base/ModelAccess.h"
#include "uikit/component/BaseObject.h"

namespace qm {

class TextButton;

/// Asks the player for a new name, over the battle, when the server requires one.
class RenameView : public BaseObject, private ModelAccess {
public:
    RenameView() : BaseObject("ui.tutorial.naming", true, true) { mayLack = "btnRandomName"; }

    Ref<TextField> txt0, txtInput;
    Ref<TextField> txtCheck, txtInput1; // a check code, and where it would be typed; both hidden
    Ref<TextButton> btnOk, btnRandomName;

    RECORD(RenameView, (BaseObject), (txt0, txtInput, txtCheck, txtInput1, btnOk, btnRandomName))

protected:
    void built() override;

private:
    void onTyped();
    void emptyCheck();
    void confirm();
};

} // namespace qm
