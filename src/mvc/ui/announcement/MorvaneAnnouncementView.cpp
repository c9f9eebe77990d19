/*
 * Shows either the bulletin text or an advert, depending on the channel type, above a map picture
 * that opens another view when clicked. The constructor only stores the channel type; `built`
 * fills the panel, and later changes come in through `refreshContent`.
 */
#include "mvc/ui/announcement/MorvaneAnnouncementView.h"

#include "config/LanManager.h"
#include "config/RoomConfig.h"
#include "loading/LoadManager.h"
#include "mvc/facade/ApplicationConstants.h"
#include "mvc/facade/ApplicationFacade.h"
#include "mvc/ui/announcement/HotItem.h"
#include "platform/display/tree/Picture.h"
#include "platform/display/tree/TextField.h"
#include "uikit/component/PicContainer.h"
#include "uikit/component/TextMask.h"

namespace qm {

RECORD_TABLE(MorvaneAnnouncementView)

MorvaneAnnouncementView::MorvaneAnnouncementView(int32_t channelType)
    : BaseObject("ui.morvane.BulletinPanel", true, true), channelType_(channelType) {}

void MorvaneAnnouncementView::built() {
    txtBulletin->setText(text("placard"));
    txtHotT->setText("资源管理");
    showMapPicture();
    // `channelType_` only carries the constructor's argument to this call. Later refreshes don't
    // update it.
    refreshContent(channelType_);
    hotAmt->leaveParent();
    hotItem->addEventListener("click", bind(this, &MorvaneAnnouncementView::onHotItem));
}

void MorvaneAnnouncementView::showMapPicture() {
    const auto& maps = RoomConfig::instance().maps;
    Ref<MapConfig> map = maps.getValue("lanxiaohao");
    // The first map stands in if the named one isn't configured. If there is no map at all, the
    // picture is left unset.
    if (!map) map = maps.getValueAtIndex(0);
    if (map) hotItem->uiImgBg->setUrl(map->smallUrl(), map->smallUrl_backup());
}

// Type 3 shows the infection advert under "evilArea", type 2 the free mode advert under
// "freeArea", and any other type the text under "sysBulletin".
void MorvaneAnnouncementView::refreshContent(int32_t channelType) {
    constexpr int32_t freeMode = 2, infection = 3;
    const bool advert = channelType == freeMode || channelType == infection;
    txtBulletin->setVisible(!advert);
    bg->setVisible(advert);
    if (advert) showAdvert(channelType == infection ? "ui.evil.advertise" : "ui.free.advertise");
    txtTitle->setText(text(channelType == infection  ? "evilArea"
                           : channelType == freeMode ? "freeArea"
                                                     : "sysBulletin"));
}

void MorvaneAnnouncementView::showAdvert(const char* picture) {
    // The view is reused for other channels, so the former advert must go first or the pictures
    // would pile up.
    bg->removeAll();
    bg->add(LoadManager::getBmp(picture));
}

void MorvaneAnnouncementView::onHotItem() { sendNotification(Names::SHOW_MAP_VIEW); }

void MorvaneAnnouncementView::destroy() {
    hotItem->removeEventListener("click", bind(this, &MorvaneAnnouncementView::onHotItem));
    // The mediator only empties its slot and calls `destroy`, so the view has to take itself out
    // of the lobby.
    leaveParent();
    BaseObject::destroy();
}

} // namespace qm
