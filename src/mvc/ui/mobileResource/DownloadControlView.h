#pragma once
#include "uikit/component/BaseObject.h"

namespace qm {

class ResourceDownload;
class ResourceDownloadView;

/// Downloads the resources that battles need, one kind after the other, behind a panel that covers the stage. Then
/// opens the login.
class DownloadControlView : public BaseObject {
public:
    DownloadControlView();

    bool hasNewResource(); // whether any kind is incomplete
    void loadNext();       // fetches the next incomplete kind; after the last one `downloadComplete`
    void downloadComplete();
    void setProgressNum(int32_t percent); // progress of the present kind, such as maps or weapons

    const Ref<ResourceDownloadView>& resourceDownload() const { return _panel; }
    void placePanel(); // for the present size of the stage
    void destroy() override;

private:
    Ref<ResourceDownloadView> _panel;
    Ref<ResourceDownload> _download;
    double _width, _height; // of the panel at scale 1
    int32_t _sourceId = 0;  // the next kind
};

} // namespace qm
