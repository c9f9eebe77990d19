#include "mvc/ui/mobileResource/DownloadControlView.h"

#include "mvc/facade/ApplicationConstants.h"
#include "mvc/facade/ApplicationFacade.h"
#include "mvc/ui/UIManager.h"
#include "mvc/ui/mobileResource/ResourceDownload.h"
#include "mvc/ui/mobileResource/ResourceDownloadView.h"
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

DownloadControlView::DownloadControlView() : panel_(make<ResourceDownloadView>()), download_(make<ResourceDownload>()) {
    placePanel();
    add(panel_);
}

void DownloadControlView::placePanel() {
    const double width = UIManager::liveStageWidth(), height = UIManager::liveStageHeight();
    const auto fit = CalWidthHeight::calWidthHeight(width, height, panel_->width(), panel_->height());
    panel_->setScale(fit.scale);
    panel_->setPosition((width - fit.width) / 2, (height - fit.height) / 2);
    // The text has the whole stage, also where the panel is narrower.
    panel_->textProgress->setX(-panel_->x() / fit.scale);
    panel_->textProgress->setWidth(width / fit.scale);
}

bool DownloadControlView::hasNewResource() {
    return !std::ranges::all_of(kinds, [this](const auto& kind) { return (*download_.*kind.isThere)(); });
}

void DownloadControlView::loadNext() {
    while (_sourceId < static_cast<int32_t>(std::size(kinds))) {
        const auto& kind = kinds[_sourceId++];
        if ((*download_.*kind.isThere)()) continue;
        (*download_.*kind.fetch)();
        panel_->text = download_->downloadName();
        return setProgressNum(0);
    }
    downloadComplete();
}

void DownloadControlView::setProgressNum(int32_t percent) { panel_->setProgress(percent); }

void DownloadControlView::downloadComplete() {
    ApplicationFacade& facade = ApplicationFacade::getInstance();
    facade.sendNotification(ApplicationConstants::DISPOSE_DOWNLOADCONTROL_VIEW);
    facade.sendNotification(ApplicationConstants::SHOW_LOGIN_VIEW);
}

void DownloadControlView::destroy() {
    panel_->destroy();
    BaseObject::destroy();
}

} // namespace qm
