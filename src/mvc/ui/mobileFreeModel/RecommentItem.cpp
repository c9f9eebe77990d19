#include "mvc/ui/mobileFreeModel/RecommentItem.h"

#include "loading/LoadManager.h"
#include "mvc/ui/mobileMain/DiscountPriceMobile.h"
#include "mvc/vo/commodity/WeaponVO.h"
#include "platform/display/tree/Picture.h"
#include "platform/display/tree/TextField.h"
#include "uikit/component/PicContainer.h"

namespace qm {

RECORD_TABLE(RecommentItem)

constexpr int32_t REAL_MONEY = 2;

void RecommentItem::built() {
    handCursor = true;
    for (const auto& picture : {itemPic, itemPicBg}) picture->setSize(448, 200);
}

Ref<CommodityVO> RecommentItem::commodity() const { return userData().as<CommodityVO>(); }

void RecommentItem::setUserData(const Value& data) {
    const Ref<CommodityVO> goods = data.as<CommodityVO>();
    if (!goods) return;
    BaseObject::setUserData(data);
    itemPic->clear();
    itemPic->setUrl(goods->smallUrl(), goods->smallUrl_backup());
    itemName->setText(goods->displayName());
    itemName->setColour(goods->currencyType() == REAL_MONEY ? RMB_COLOR : GB_COLOR);
    itemPicBg->clear();
    if (auto weapon = goods.as<WeaponVO>(); weapon && weapon->wt >= 1 && weapon->wt <= 10)
        itemPicBg->addBmp(LoadManager::getBmp("store.ItemBg" + toText(weapon->wt)));
    itemPrice->setGoods(*goods);
}

} // namespace qm
