/*
 * Shows the picture, grade, name and price of one commodity, and ties a GoodsHover to the area of
 * `uiMouse`.
 */
#include "mvc/ui/announcement/HotItem.h"

#include "mvc/ui/goods/GoodsHover.h"
#include "mvc/ui/goods/GoodsLook.h"
#include "mvc/ui/mobileMain/DiscountPriceMobile.h"
#include "mvc/vo/commodity/CommodityVO.h"
#include "platform/display/tree/TextField.h"
#include "uikit/component/PicContainer.h"

namespace qm {

RECORD_TABLE(HotItem)

HotItem::HotItem(const Skin& skin) : BaseObject(skin, true, true), hover_(make<GoodsHover>()) {}

void HotItem::built() {
    for (const auto& picture : {uiImage, uiImgBg}) {
        picture->fitToBg = picture->keepScale = true;
        // The pictures ignore the pointer, leaving it to `uiMouse`.
        picture->setInteractiveEnable(false);
    }
    uiMouse->handCursor = true;
    hover_->on(uiMouse);
}

void HotItem::setUserData(const Value& data) {
    BaseObject::setUserData(data);
    const Ref<CommodityVO> goods = data.as<CommodityVO>();
    // Null is passed on too, so the hover isn't left with earlier goods. The rest then stays
    // untouched, which lets an owner put its own picture into `uiImgBg`.
    hover_->setGoods(goods);
    if (!goods) return;
    uiImage->setUrl(goods->smallUrl(), goods->smallUrl_backup());
    GoodsLook::showGrade(*uiImgBg, goods);
    txtName->setText(goods->displayName());
    txtName->setColour(GoodsLook::nameColour(*goods));
    uiPrice->setGoods(*goods);
}

void HotItem::destroy() {
    hover_->close();
    BaseObject::destroy();
}

} // namespace qm
