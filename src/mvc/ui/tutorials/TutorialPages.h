#pragma once
#include "mvc/base/ModelAccess.h"
#include "mvc/ui/common/TypingPopup.h"
#include "uikit/component/BaseObject.h"

namespace qm {

class PicContainer;
class TextButton;
class TextTab;

/// Asks a new player for the name of his character. Stays open until the server has created the character.
class TutorialAlert0 : public BaseObject, public TypingPopup, private ModelAccess {
public:
    TutorialAlert0();

    Ref<TextField> txt0, txtInput;
    Ref<TextField> txtCheck, txtInput1; // a code from the server, and the field to repeat it in; both hidden
    Ref<TextButton> btnOk, btnRandomName;

    Typing typing() const override;

    RECORD(TutorialAlert0, (BaseObject), (txt0, txtInput, txtCheck, txtInput1, btnOk, btnRandomName))

protected:
    void built() override;

private:
    void proposeName();
    void proposeAnother();
    void emptyCheck();
    void confirm();
};

/// The bubble with the guide's text.
class TutorialAlert1 : public BaseObject {
public:
    TutorialAlert1() : BaseObject("ui.ToturialAlertView1", false, true) {}

    Ref<TextField> txt0;
    void setInfo(const std::string& text); // may hold markup

    RECORD(TutorialAlert1, (BaseObject), (txt0))
};

/// The guide's welcome page. The tabs on which the player would choose his skill level are hidden, so the level is
/// always 0.
class TutorialView0 : public BaseObject {
public:
    TutorialView0();

    Ref<TextField> txt0, txt1, txt2, txt3, txt4, txt5;
    Ref<TextTab> tab;
    Ref<TextButton> btnOk;

    RECORD(TutorialView0, (BaseObject), (txt0, txt1, txt2, txt3, txt4, txt5, tab, btnOk))

protected:
    void built() override;

private:
    void showTip(int index);
    void confirm();
    Ref<PicContainer> pic_;
};

} // namespace qm
