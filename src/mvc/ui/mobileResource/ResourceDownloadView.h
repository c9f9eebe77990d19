#pragma once
#include "uikit/component/BaseObject.h"

namespace qm {

class Progress;

/// A full-screen panel with a bar and a line of text, for all that is fetched before the login. Its skin is part of the
/// program: it shows before any bundle is there.
class ResourceDownloadView : public BaseObject {
public:
    ResourceDownloadView();

    std::string text; // what is being fetched; shown before the percentage

    void setProgress(int32_t percent);
    void setProgressNum(); // resets the bar, but not the text
    void setText(const std::string& text = "检查更新...");

    Ref<Progress> progressBar; // from 0 to 1
    Ref<TextField> textProgress;
    RECORD(ResourceDownloadView, (BaseObject), (progressBar, textProgress))
};

} // namespace qm
