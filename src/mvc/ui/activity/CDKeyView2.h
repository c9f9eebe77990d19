#pragma once
#include "mvc/ui/common/TypingPopup.h"
#include "uikit/component/BaseObject.h"

namespace qm {

class PicContainer;
class TextButton;

/// Where a gift code is typed. It sends an `ActEvent` "EXCHNAGE_GIFT", bubbling.
class CDKeyView2 : public BaseObject, public TypingPopup {
public:
    explicit CDKeyView2(const Skin& skin) : BaseObject(skin, true, true) {}

    Ref<TextField> txtTitle, txtInput;
    Ref<PicContainer> imgTitle;
    Ref<TextButton> btnOk;

    Typing typing() const override;

    RECORD(CDKeyView2, (BaseObject), (txtTitle, txtInput, imgTitle, btnOk))

protected:
    void built() override;

private:
    void onOk();
};

} // namespace qm
