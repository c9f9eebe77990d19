/*
 * Pages through the pictures of the configured activities and asks to be disposed of after the
 * last. `next_` is already one ahead of the picture on display.
 */
#include "mvc/ui/activity/ActivityTipView2.h"

#include "config/ActConfig.h"
#include "config/LanManager.h"
#include "mvc/facade/ApplicationConstants.h"
#include "mvc/facade/ApplicationFacade.h"
#include "mvc/vo/act/ActivityVO.h"
#include "mvc/vo/AssetFolder.h"
#include "uikit/component/PicContainer.h"
#include "uikit/component/TextButton.h"

namespace qm {

RECORD_TABLE(ActivityTipView2)

static void close() { sendNotification(Names::DISPOSE_ACT); }

void ActivityTipView2::built() {
    BaseObject::built();
    pic->alignCenter = false;
    btnClose->clickHandler = Function<void()>(close);
    btnNext->clickHandler = bind(this, &ActivityTipView2::onNext);
    btnNext->setLabel(lang("page_down"));
    // Without activities `onNext` would send the closing notification while the view is still
    // being built.
    if (!ActConfig::s().imgs.empty()) onNext();
}

void ActivityTipView2::onNext() {
    const std::vector<Ref<ActivityVO>>& news = ActConfig::s().imgs;
    if (next_ >= news.size()) return close();
    const AssetFolder folder = AssetFolder::of("assets/act", "actassetsPic");
    const std::string& file = news[next_++]->url;
    pic->setUrl(folder.url(file), folder.backup(file));
    // With 3 pictures, the third call changes the label and the fourth closes.
    if (next_ == news.size()) btnNext->setLabel(lang("close"));
}

} // namespace qm
