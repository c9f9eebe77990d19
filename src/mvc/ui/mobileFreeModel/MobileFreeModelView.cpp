/*
 * Fills two groups of six channel buttons and shows one recommended weapon, which changes with the
 * button pressed. Each group is filled by its own call, so the lists can arrive one after the
 * other. Both go through fill(), which differs only in the name and the kind it passes on.
 */
#include "mvc/ui/mobileFreeModel/MobileFreeModelView.h"

#include "config/AnnouncementConfig.h"
#include "config/LanManager.h"
#include "config/PropConfig.h"
#include "mvc/models/channel/ChannelProxy.h"
#include "mvc/ui/mobileFreeModel/ChannelItemView.h"
#include "mvc/ui/mobileFreeModel/RecommentItem.h"
#include "mvc/vo/commodity/CommodityVO.h"
#include "platform/display/tree/TextField.h"
#include "uikit/component/TextButton.h"
#include "zgamenet/logicServerData/Login.h"

namespace qm {

RECORD_TABLE(MobileFreeModelView)

using Entries = std::initializer_list<Ref<ChannelItemView>>;

static void fill(Entries entries, const List<Ref<ChannelInfo>>& channels, const char* typeKey, int32_t kind) {
    const std::string type = text(typeKey);
    int32_t index = 0;
    for (const auto& entry : entries) {
        // An entry's place in the braces is its index. With four channels the entries 4 and 5 get
        // null and hide themselves; channels after the sixth are not shown. A touched entry later
        // sends its index plus 1, so freeModel2 asks for hall 3.
        entry->setData(channels.get(index), type, index, kind);
        ++index;
    }
}

void MobileFreeModelView::built() {
    freeModelTitle->setText(lang("free_mode"));
    evilModelTitle->setText(lang("evil_mode"));
    freeRecommend->clickHandler = bind(this, &MobileFreeModelView::onFreeRecommend);
    evilRecommend->clickHandler = bind(this, &MobileFreeModelView::onEvilRecommend);
    // Shows a weapon at once, before either button has been pressed.
    onFreeRecommend();
}

void MobileFreeModelView::setFreeModel(const List<Ref<ChannelInfo>>& his) {
    fill({freeModel0, freeModel1, freeModel2, freeModel3, freeModel4, freeModel5}, his, "free",
         ChannelProxy::CHANNEL_FREE);
}
void MobileFreeModelView::setEvilModel(const List<Ref<ChannelInfo>>& his) {
    fill({evilModel0, evilModel1, evilModel2, evilModel3, evilModel4, evilModel5}, his, "evil",
         ChannelProxy::CHANNEL_EVIL);
}

// Required, not a mix-up: the free-mode button shows the weapon `gun_evil`, the infection button shows `gun_free`.
void MobileFreeModelView::onFreeRecommend() { recommend(AnnouncementConfig::s().gun_evil); }
void MobileFreeModelView::onEvilRecommend() { recommend(AnnouncementConfig::s().gun_free); }

void MobileFreeModelView::recommend(const std::string& id) {
    // The configuration holds the id as text. If the lookup gives null, the item keeps the goods
    // it shows.
    recommendItem0->setUserData(PropConfig::instance().getCommodity(toInt32(id)));
}

} // namespace qm
