#include "mvc/ui/progress/LoadingView.h"

#include "config/ResourceUrl.h"
#include "platform/display/tree/Graphics.h"
#include "uikit/component/PicContainer.h"
#include "uikit/component/Progress.h"
#include "uikit/component/TextButton.h"
#include "util/JavaScriptManager.h"

namespace qm {

RECORD_TABLE(LoadingView)

LoadingView::LoadingView() : BaseObject("ui.LoadingView", true, true) { widthConst = heightConst = true; }

void LoadingView::built() {
    // The background fills the whole stage until the picture is loaded, and then the margins around the picture if the
    // stage has another aspect ratio.
    constexpr uint32_t ground = 0x0C1015;
    graphics().fill(ground);
    graphics().rect({-WIDTH, -HEIGHT, 3 * WIDTH, 3 * HEIGHT});
    graphics().endFill();

    btnRefresh->setVisible(false);
    btnRefresh->clickHandler = Function<void()>(&JavaScriptManager::refreshPage);
    bar->setProgress(Progress::MODE_FRAME, 1, 100);
    pic->fitToBg = pic->keepScale = true;
    pic->fitToMin = false;
    pic->setGap(0);
    pic->cacheToBmp = false;
    pic->setUrl(ResourceUrl::loadingPic(), ResourceUrl::loadingPic_backup());
}

void LoadingView::setProgressText(int32_t percent) {
    if (percent <= _progress) return;
    _progress = percent;
    bar->setValue(percent);
}

void LoadingView::destroy() {
    if (content)
        for (const auto& child : content->children())
            if (auto clip = child.as<Clip>()) clip->stop();
    BaseObject::destroy();
}

} // namespace qm
