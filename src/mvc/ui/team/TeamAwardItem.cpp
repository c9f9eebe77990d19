/*
 * Draws a gift's name and picture in a row, and asks for the gift when the button is clicked. Both
 * kinds of row share showGoods() but read different records: TeamAwardItem adds number and
 * duration to the name, while TeamSpecialAwardItem hides the button and shows the winner or a
 * deadline. The click goes as an event to the clan screen, and does nothing if there is none.
 */
#include "mvc/ui/team/TeamAwardItem.h"

#include "config/LanManager.h"
#include "config/PropConfig.h"
#include "mvc/events/TeamEvents.h"
#include "mvc/ui/goods/GoodsLook.h"
#include "mvc/ui/team/TeamView2.h"
#include "mvc/ui/UIManager.h"
#include "mvc/vo/commodity/CommodityVO.h"
#include "platform/display/tree/TextField.h"
#include "uikit/component/PicContainer.h"
#include "uikit/component/TextButton.h"
#include "util/DateUtil.h"
#include "zgamenet/logicServerData/Team.h"

namespace qm {

RECORD_TABLE(TeamAwardItem)

void TeamAwardItem::built() {
    BaseObject::built();
    for (const auto& picture : {img, imgBg}) {
        picture->fitToBg = picture->keepScale = true;
        picture->setGap(0);
    }
    btnLock->setVisible(false);
    btnGet->setLabel(lang("lq"));
    btnGet->clickHandler = bind(this, &TeamAwardItem::onGet);
}

void TeamAwardItem::showGoods(int32_t id) {
    const PropConfig& catalogue = PropConfig::instance();
    txtName->setText(catalogue.getAwardName(id));
    img->clear();
    img->setUrl(catalogue.getAwardPic(id), catalogue.getAwardPic_backup(id));
    GoodsLook::showGrade(*imgBg, catalogue.getCommodity(id));
}

void TeamAwardItem::setUserData(const Value& record) {
    // The same record object isn't drawn twice, so a change inside it doesn't show; that takes a
    // new object.
    if (record.object() == userData().object()) return;
    BaseObject::setUserData(record);
    const MGfIf& gift = *record.as<MGfIf>();
    showGoods(gift.gid);
    const std::string name = txtName->text();
    if (name.empty()) return;
    const bool lasts = static_cast<bool>(PropConfig::instance().getCommodity(gift.gid)); // money has no duration
    // A negative `d` means that the gift has no end. With the name "Gun", `num` 2 and `d` 7, the
    // text is "Gunx2" followed by the text for 7 days.
    const std::string time = !lasts ? "" : gift.d < 0 ? lang("lastEver") : lang("lastDays", gift.d);
    txtName->setText(name + "x" + toText(gift.num) + time);
}

void TeamAwardItem::onGet() {
    const Ref<TeamView2> screen = UIManager::instance().teamView;
    const auto gift = userData().as<MGfIf>();
    if (!screen || !gift) return;
    const auto event = make<TeamEvents>(TeamEvents::GET_MEMBBER_GIFT);
    event->id = gift->id;
    event->oper = gift->gid;
    event->name = txtName->text();
    event->index = gift->lv; // for the confirmation, which names the level
    screen->dispatchEvent(event);
}

void TeamSpecialAwardItem::built() {
    TeamAwardItem::built();
    btnGet->setVisible(false);
}

void TeamSpecialAwardItem::setUserData(const Value& record) {
    if (record.object() == userData().object()) return;
    // Skips TeamAwardItem::setUserData(), which would read the record as an `MGfIf`, while this
    // one is a `TGfIf`.
    BaseObject::setUserData(record);
    const TGfIf& gift = *record.as<TGfIf>();
    showGoods(gift.gid);
    txtOwner->setText(gift.ia ? lang("awardWinner", gift.n) : lang("noAssignTip", DateUtil::formatTime(gift.et, 1)));
}

} // namespace qm
