#pragma once
#include "uikit/component/BaseObject.h"

namespace qm {

class Button;
class PicContainer;
class TextButton;

/// The news: the pictures of all activities, one after the other.
class ActivityTipView2 : public BaseObject {
public:
    ActivityTipView2() : BaseObject("ui.NewsView", true, true) {}

    Ref<Button> btnClose;
    Ref<TextButton> btnNext;
    Ref<PicContainer> pic;

    RECORD(ActivityTipView2, (BaseObject), (btnClose, btnNext, pic))

protected:
    void built() override;

private:
    void onNext();
    size_t next_ = 0;
};

} // namespace qm
