/*
 * Walks through a fixed table of resource kinds, skips those that are already complete and starts
 * the fetch of the next one. Each call of `loadNext` starts at most one fetch, so the owner has to
 * call it again when that fetch has ended. `_sourceId` remembers the place in the table between
 * calls.
 */
#include "mvc/ui/mobileResource/DownloadControlView.h"

#include "mvc/facade/ApplicationConstants.h"
#include "mvc/facade/ApplicationFacade.h"
#include "mvc/ui/mobileResource/ResourceDownload.h"
#include "mvc/ui/mobileResource/ResourceDownloadView.h"
#include "mvc/ui/UIManager.h"
#include "platform/display/tree/TextField.h"
#include "util/CalWidthHeight.h"

#include <algorithm>

namespace qm {

namespace {
constexpr struct {
    bool (ResourceDownload::*isThere)();
    void (ResourceDownload::*fetch)();
} kinds[] = {
    {&ResourceDownload::hasMapBackUp, &ResourceDownload::downloadMap},
    {&ResourceDownload::hasEvilBackUp, &ResourceDownload::downloadEvils},
    {&ResourceDownload::hasCharacterBackUp, &ResourceDownload::downloadCharacter},
    {&ResourceDownload::hasWeaponBackUp, &ResourceDownload::downloadWeapon},
    {&ResourceDownload::hasAnimsBackUp, &ResourceDownload::downloadAnims},
    {&ResourceDownload::hasMusicBackUp, &ResourceDownload::downloadMusic},
};
} // namespace

// The size is read before `placePanel` scales the panel, as later fits start from the size at
// scale 1.
DownloadControlView::DownloadControlView()
    : _panel(make<ResourceDownloadView>()),
      _download(make<ResourceDownload>()),
      _width(_panel->width()),
      _height(_panel->height()) {
    placePanel();
    add(_panel);
}

void DownloadControlView::placePanel() {
    const double width = UIManager::liveStageWidth(), height = UIManager::liveStageHeight();
    const auto fit = CalWidthHeight::calWidthHeight(width, height, _width, _height);
    _panel->setScale(fit.scale);
    _panel->setPosition((width - fit.width) / 2, (height - fit.height) / 2);
    // The text spans the whole stage, even if the panel is narrower.
    _panel->textProgress->setX(-_panel->x() / fit.scale);
    // Lengths inside the panel are scaled with it, hence the divisions. If the stage is 2400 wide
    // and the fitted panel 1920 at scale 1, the panel stands at x = 240, and the text starts at
    // -240 and is 2400 wide.
    _panel->textProgress->setWidth(width / fit.scale);
}

bool DownloadControlView::hasNewResource() {
    return !std::ranges::all_of(kinds, [this](const auto& kind) { return (*_download.*kind.isThere)(); });
}

void DownloadControlView::loadNext() {
    while (_sourceId < static_cast<int32_t>(std::size(kinds))) {
        // Moves on before the fetch, so the next call goes to the following kind and doesn't test
        // this one again.
        const auto& kind = kinds[_sourceId++];
        if ((*_download.*kind.isThere)()) continue;
        (*_download.*kind.fetch)();
        // Must precede `setProgressNum`, which writes this text together with the percentage.
        _panel->text = _download->downloadName();
        return setProgressNum(0);
    }
    downloadComplete();
}

void DownloadControlView::setProgressNum(int32_t percent) { _panel->setProgress(percent); }

void DownloadControlView::downloadComplete() {
    sendNotification(Names::DISPOSE_DOWNLOADCONTROL_VIEW);
    sendNotification(Names::SHOW_LOGIN_VIEW);
}

void DownloadControlView::destroy() {
    _panel->destroy();
    BaseObject::destroy();
}

} // namespace qm
