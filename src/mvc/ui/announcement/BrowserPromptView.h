#pragma once
#include "uikit/component/BaseObject.h"

namespace qm {

class Button;
class PicContainer;

/// Recommends a better browser. Closing the view, in whichever way, saves the toggle for not showing the view again.
class BrowserPromptView : public BaseObject {
public:
    BrowserPromptView() : BaseObject("ui.BrowserPromptView", true, true) {}

    Ref<Button> btnEver;
    Ref<PicContainer> uiContainer;
    void destroy() override;

    RECORD(BrowserPromptView, (BaseObject), (btnEver, uiContainer))

protected:
    void built() override;

private:
    void onPicture();
    bool ended_ = false;
};

} // namespace qm
