#pragma once
#include "uikit/component/BaseObject.h"

namespace qm {

class Button;
class PicContainer;

/// Recommends a better browser. The toggle for not showing the view again is saved however the view is closed.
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
