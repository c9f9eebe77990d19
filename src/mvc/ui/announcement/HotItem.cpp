#include "mvc/ui/announcement/HotItem.h"

#include "loading/LoadManager.h"
#include "mvc/ui/common/AtPointer.h"
#include "mvc/ui/goods/GoodsTips.h"
#include "mvc/ui/mobileMain/DiscountPriceMobile.h"
#include "mvc/vo/commodity/WeaponVO.h"
#include "platform/display/tree/Picture.h"
#include "platform/display/tree/TextField.h"
#include "uikit/component/PicContainer.h"

namespace qm {

RECORD_TABLE(HotItem)

constexpr int32_t REAL_MONEY = 2;

void HotItem::built() {
    for (const auto& picture : {uiImage, uiImgBg}) {
        picture->fitToBg = picture->keepScale = true;
        picture->setInteractiveEnable(false);
    }
    uiMouse->handCursor = true;
    uiMouse->addEventListener("rollOver", bind(this, &HotItem::showTip));
    uiMouse->addEventListener("mouseMove", bind(this, &HotItem::moveTip));
    uiMouse->addEventListener("rollOut", bind(this, &HotItem::closeTip));
}

void HotItem::setUserData(const Value& data) {
    BaseObject::setUserData(data);
    const Ref<CommodityVO> goods = data.as<CommodityVO>();
    if (!goods) return;
    uiImage->setUrl(goods->smallUrl(), goods->smallUrl_backup());
    uiImgBg->clear();
    if (auto weapon = goods.as<WeaponVO>(); weapon && weapon->wt >= 1 && weapon->wt <= 10)
        uiImgBg->addBmp(LoadManager::getBmp("store.ItemBg" + toText(weapon->wt)));
    txtName->setText(goods->displayName());
    txtName->setColour(goods->currencyType() == REAL_MONEY ? RMB_COLOR : GB_COLOR);
    uiPrice->setGoods(*goods);
}

void HotItem::showTip() {
    closeTip();
    const Ref<CommodityVO> goods = userData().as<CommodityVO>();
    if (!goods) return;
    tip_ = GoodsTip::of(goods, GoodsTip::STORE_SCENE);
    tip_->showAtPointer();
}

void HotItem::moveTip() {
    if (tip_) AtPointer::follow(tip_);
}

void HotItem::closeTip() {
    if (const Ref<GoodsTip> tip = std::exchange(tip_, {})) tip->dispose();
}

void HotItem::destroy() {
    closeTip();
    BaseObject::destroy();
}

} // namespace qm
