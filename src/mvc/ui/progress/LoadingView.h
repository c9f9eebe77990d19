#pragma once
#include "mvc/ui/progress/IProgress.h"
#include "uikit/component/BaseObject.h"

namespace qm {

class PicContainer;
class Progress;
class TextLinkButton;

/// The loading picture, with a progress bar that never goes back. `width` and `height` return the unscaled size.
class LoadingView : public BaseObject, public IProgress {
public:
    static constexpr double WIDTH = 1000, HEIGHT = 600;
    LoadingView();

    Ref<Progress> bar;
    Ref<PicContainer> pic;
    Ref<TextLinkButton> btnRefresh; // never shown

    void setProgressText(int32_t percent) override;
    void destroy() override;
    double width() const override { return WIDTH; }
    double height() const override { return HEIGHT; }

    RECORD(LoadingView, (BaseObject), (bar, pic, btnRefresh))

protected:
    void built() override;

private:
    int32_t _progress = 0;
};

} // namespace qm
