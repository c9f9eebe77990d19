#pragma once
#include "uikit/component/BaseObject.h"

namespace qm {

class Button;
class ChirpQuestionListView;
class PictureChoice;
class TextTab;

/// The messages about a question, with a form for a further message and for rating the service.
class ChirpZuiWenView : public BaseObject {
public:
    ChirpZuiWenView() : BaseObject("ui.customerquestion", true, true) {}

    Ref<Button> btnClose, btnSendZW;
    Ref<TextField> zuiwentype, txtInputzw, zuiwenimage;
    Ref<ChirpQuestionListView> questionstatic;
    Ref<TextTab> diaocha; // how satisfied the player is with the service
    Ref<Clip> imageone;
    int32_t id = 0; // the question's

    void send();
    void close();

    RECORD(ChirpZuiWenView, (BaseObject),
           (btnClose, btnSendZW, zuiwentype, txtInputzw, zuiwenimage, questionstatic, diaocha, imageone))

protected:
    void built() override;

private:
    Ref<PictureChoice> picture_;
};

} // namespace qm
