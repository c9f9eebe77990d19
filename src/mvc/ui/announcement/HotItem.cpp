#include "mvc/ui/announcement/HotItem.h"

#include "mvc/ui/common/AtPointer.h"
#include "mvc/ui/goods/GoodsTips.h"
#include "mvc/ui/goods/GoodsLook.h"
#include "mvc/ui/mobileMain/DiscountPriceMobile.h"
#include "mvc/vo/commodity/CommodityVO.h"
#include "platform/display/tree/TextField.h"
#include "uikit/component/PicContainer.h"

namespace qm {

RECORD_TABLE(HotItem)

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
    GoodsLook::showGrade(*uiImgBg, goods);
    txtName->setText(goods->displayName());
    txtName->setColour(GoodsLook::nameColour(*goods));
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
