#pragma once
#include "battle/render/overlay/loading/ILoading.h"
#include "uikit/component/BaseObject.h"

namespace qm {

class Progress;

/// The progress bar on the screen where players download resources ahead of time. It also writes the progress into the
/// text field `textView`, which its owner places.
class MapLoadingView : public BaseObject, public ILoading {
public:
    explicit MapLoadingView(const Ref<TextField>& textView);
    ~MapLoadingView() override;

    /// `percent`: 76 to 90, the part of the battle's loading bar that downloads fill.
    void showPercent(int32_t percent, const std::string& text) override;
    void destroy() override;

private:
    Ref<Progress> _progressBar;
    Ref<TextField> _textView;
};

} // namespace qm
