/*
 * Shows one gift for each membership tier and, below the choice, the goods that the selected gift
 * contains. Selecting a gift runs `select`, which looks up its contents, keeps them in `props_`
 * and resizes the second list; `onProp` then fills each entry from `props_`. Only the gift of the
 * player's own running tier can be received, and a click on its button just sends an event.
 */
#include "mvc/ui/vip/VipGiftPanel.h"

#include "config/LanManager.h"
#include "config/PropConfig.h"
#include "config/vip/VipAdvanceConfig.h"
#include "hub/QMGameEngine.h"
#include "mvc/events/VipEvent.h"
#include "mvc/ui/goods/GoodsLook.h"
#include "mvc/vo/commodity/PropsVO.h"
#include "mvc/vo/player/PlayerVO.h"
#include "platform/display/tree/TextField.h"
#include "platform/services/Calendar.h"
#include "uikit/component/BaseList.h"
#include "uikit/component/PicContainer.h"
#include "uikit/component/TextButton.h"

namespace qm {

RECORD_TABLE(VipGiftItem)
RECORD_TABLE(VipGiftPropItem)
RECORD_TABLE(VipGiftPanel)

static const PlayerVO& player() { return *QMGameEngine::s().chaPlayer; }

// --- A tier's gift -----------------------------------------------------------------------------------------------

void VipGiftItem::built() {
    BaseObject::built();
    uiImage->fitToBg = uiImage->keepScale = true;
    hover_->on(uiImage);
    btnRcv->setLabel(lang("lq"));
    btnRcv->clickHandler = bind(this, &VipGiftItem::onReceive);
}

// The event names no tier. It needs none, because `setUserData` enables the button only on the
// item of the player's own tier.
void VipGiftItem::onReceive() { dispatchEvent(make<VipEvent>(VipEvent::RCV, true)); }

void VipGiftItem::setUserData(const Value& data) {
    BaseObject::setUserData(data);
    const Ref<VipAdvanceVO> tier = data.as<VipAdvanceVO>();
    if (!tier) return;
    // An expired membership owns no tier, so then no item has an enabled button or a filling dial.
    const bool isOwn = tier->level == player().vipAdvance() && !player().vipIsTimeout();
    const bool isReady = isOwn && player().vipIsRcv != 0;
    btnRcv->setDisable(!isReady);
    constexpr int sunday = 7;
    const int weekday = Calendar::local(QMGameEngine::getServerTime()).weekday;
    // A gift that is ready shows the full dial on any day. The player's own tier otherwise fills
    // by weekday, with Sunday counted as 7 instead of 0: of 70 frames, Wednesday shows 70 * 3 / 7
    // = 30 and Sunday all 70. Other tiers stay on frame 1. Multiplying before dividing keeps the
    // integer division from losing the fraction.
    if (isReady) uiTime->show(uiTime->frames());
    else uiTime->show(isOwn ? uiTime->frames() * (weekday == 0 ? sunday : weekday) / sunday : 1);

    const Ref<CommodityVO> gift = PropConfig::instance().getCommodity(tier->lb);
    hover_->setGoods(gift);
    if (gift) uiImage->setUrl(gift->smallUrl(), gift->smallUrl_backup());
    else uiImage->clear();
}

void VipGiftItem::setSelected(bool on) {
    constexpr double blur = 10;
    selected_ = on;
    // The glow lies on the dial alone; an empty filter list takes it away again.
    uiTime->setFilters(on ? std::vector<Filter>{Filter::glow(0x00FF00, 1, blur, blur)} : std::vector<Filter>{});
}

void VipGiftItem::destroy() {
    // The hover is a separate object, so it is closed here before the item itself goes.
    hover_->close();
    BaseObject::destroy();
}

// --- What is in it -----------------------------------------------------------------------------------------------

void VipGiftPropItem::built() {
    BaseObject::built();
    for (const auto& box : {uiImage, uiImageBg}) box->fitToBg = box->keepScale = true;
    hover_->on(Ref(this));
}

void VipGiftPropItem::render(const std::vector<std::string>& pair) {
    // Cleared first, because unknown goods set no new picture below and the old one would remain.
    // `pair` must have both entries, as neither index is checked.
    uiImage->clear();
    const Ref<CommodityVO> goods = PropConfig::instance().getCommodity(toInt32(pair[0]));
    hover_->setGoods(goods);
    txtNum->setText(pair[1]);
    GoodsLook::showGrade(*uiImageBg, goods);
    if (goods) uiImage->setUrl(goods->smallUrl(), goods->smallUrl_backup());
}

void VipGiftPropItem::destroy() {
    hover_->close();
    BaseObject::destroy();
}

// --- All of them -------------------------------------------------------------------------------------------------

void VipGiftPanel::built() {
    BaseObject::built();
    prop_list->renderHandler = bind(this, &VipGiftPanel::onProp);
    prop_list->setRenderClass(RenderClass::of<VipGiftPropItem>());
    gift_list->markIndex(-1);
    gift_list->renderHandler = bind(this, &VipGiftPanel::onGift);
    gift_list->setRenderClass(RenderClass::of<VipGiftItem>());
    gift_list->setSelectable(true);
    gift_list->selectedHandler = bind(this, &VipGiftPanel::select);
    // The handlers and item classes are set before this, so that items created for the new length
    // can be filled at once.
    gift_list->setLength(VipAdvanceConfig::h().size());
    // Comes after the length, since the index must refer to an existing item, and after
    // `selectedHandler`, so that the selection can fill the second list.
    updataGiftSelectedIndex();
    txtGiftTime->setText(lang("vipGiftTime"));
}

// Tiers count from 1 and the list from 0, so tier 3 selects index 2. Tier 0 would give -1 and is
// raised to the first gift.
void VipGiftPanel::updataGiftSelectedIndex() { gift_list->setSelectedIndex(std::max(player().vipAdvance() - 1, 0)); }

void VipGiftPanel::onGift(const Ref<VipGiftItem>& item, int index) {
    item->setUserData(VipAdvanceConfig::rows()[static_cast<size_t>(index)]);
}
void VipGiftPanel::onProp(const Ref<VipGiftPropItem>& item, int index) {
    item->render(props_[static_cast<size_t>(index)]);
}

void VipGiftPanel::select(int index) {
    const std::vector<Ref<VipAdvanceVO>> tiers = VipAdvanceConfig::rows();
    // Also covers a list with nothing selected; the goods shown so far then stay.
    if (index < 0 || index >= static_cast<int>(tiers.size())) return;
    const Ref<PropsVO> gift = PropConfig::instance().getCommodity(tiers[static_cast<size_t>(index)]->lb).as<PropsVO>();
    // Replaced before the length changes, because `onProp` reads `props_` by index without a
    // check. A gift that is unknown or not a `PropsVO` gives an empty list.
    props_ = gift ? gift->subProps : std::vector<std::vector<std::string>>();
    prop_list->setLength(static_cast<int>(props_.size()));
}

} // namespace qm
