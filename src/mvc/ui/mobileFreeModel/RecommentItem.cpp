/*
 * Shows the picture, name, grade and price of one commodity, and keeps it as user data so that
 * commodity() can return it.
 */
#include "mvc/ui/mobileFreeModel/RecommentItem.h"

#include "mvc/ui/goods/GoodsLook.h"
#include "mvc/ui/mobileMain/DiscountPriceMobile.h"
#include "mvc/vo/commodity/CommodityVO.h"
#include "platform/display/tree/TextField.h"
#include "uikit/component/PicContainer.h"

namespace qm {

RECORD_TABLE(RecommentItem)

void RecommentItem::built() {
    handCursor = true;
    for (const auto& picture : {itemPic, itemPicBg}) picture->setSize(448, 200);
}

Ref<CommodityVO> RecommentItem::commodity() const { return userData().as<CommodityVO>(); }

void RecommentItem::setUserData(const Value& data) {
    const Ref<CommodityVO> goods = data.as<CommodityVO>();
    // Returns before the user data is stored, so commodity() still matches what is shown.
    if (!goods) return;
    BaseObject::setUserData(data);
    // Removes the picture of the former goods before the new address is set.
    itemPic->clear();
    itemPic->setUrl(goods->smallUrl(), goods->smallUrl_backup());
    itemName->setText(goods->displayName());
    itemName->setColour(GoodsLook::nameColour(*goods));
    GoodsLook::showGrade(*itemPicBg, goods);
    itemPrice->setGoods(*goods);
}

} // namespace qm
