#pragma once
#include "uikit/component/BaseObject.h"

namespace qm {

class Button;
class ChirpQuestionStatisticsView;
class PictureChoice;
class TextButton;
class TextTab;

/// A form for a question to the customer service, and the list of the player's earlier questions.
class ChirpCustomServiceView : public BaseObject {
public:
    ChirpCustomServiceView() : BaseObject("ui.ChirpCustomServicce", true, true, 2) {}

    Ref<TextField> cstitleinput, cstextinput, imageinput, txtcustitle, txtchirpgroup1, txtcustip, txtlinkcs;
    Ref<TextTab> btnChirpServiceRadio, tab; // `btnChirpServiceRadio`: kind of question; `tab`: form or list
    Ref<Clip> textbg, chirpfeedback;
    Ref<TextButton> ChirpServiceSend, delAllQu;
    Ref<Button> ChirpServiceClose;
    Ref<ChirpQuestionStatisticsView> chirpquestion;

    void send();
    void close();
    void delAll();

    RECORD(ChirpCustomServiceView, (BaseObject),
           (cstitleinput, cstextinput, imageinput, txtcustitle, txtchirpgroup1, txtcustip, txtlinkcs,
            btnChirpServiceRadio, tab, textbg, chirpfeedback, ChirpServiceSend, delAllQu, ChirpServiceClose,
            chirpquestion))

protected:
    void built() override;

private:
    void showHelp();
    void showHint(); // until something is typed

    Ref<PictureChoice> picture_;
    bool typed_ = false;
};

} // namespace qm
