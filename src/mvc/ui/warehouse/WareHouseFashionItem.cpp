/*
 * Switches a place for an adornment between empty, with label and outline, and filled, with
 * picture, name and expiry mark. `addFashion` and `removeFashion` set the same elements, so either
 * may follow the other, but `init` has to come first to supply the label. A click only sends an
 * event; the place stays as it is until its owner calls `removeFashion`.
 */
#include "mvc/ui/warehouse/WareHouseFashionItem.h"

#include "config/LanManager.h"
#include "constants/CommodityTypeConstants.h"
#include "mvc/events/WarehouseEvent.h"
#include "mvc/ui/tip/TextTips.h"
#include "mvc/vo/commodity/EquipmentVO.h"
#include "platform/display/tree/TextField.h"
#include "uikit/component/PicContainer.h"

namespace qm {

RECORD_TABLE(WareHouseFashionItem)

void WareHouseFashionItem::built() {
    BaseObject::built();
    img->fitToBg = img->fitToMin = img->keepScale = true;
    img->addEventListener("click", bind(this, &WareHouseFashionItem::onClick));
    iconTimeout->setVisible(false);
    bwMc->show(1);
}

void WareHouseFashionItem::init(const std::string& label, int32_t type) {
    label_ = label;
    type_ = type;
    txtName->setText(label);
    // Frames count from 1 in the order of the types: `HEAD` shows frame 1, the type after it frame
    // 2.
    bwMc->show(type - CommodityTypeConstants::HEAD + 1);
}

void WareHouseFashionItem::addFashion(const Ref<EquipmentVO>& item) {
    item_ = item;
    img->setUrl(item->smallUrl(), item->smallUrl_backup());
    img->setTip(Ref<IToolTip>(&ChangeTip::instance()), text("removeFashion"));
    img->handCursor = true;
    txtName->setText(item->displayName());
    bwMc->setVisible(false);
    iconTimeout->setVisible(item->isExpired());
}

void WareHouseFashionItem::removeFashion() {
    item_ = nullptr;
    img->clear();
    img->setTip({});
    img->handCursor = false;
    txtName->setText(label_);
    bwMc->setVisible(true);
    iconTimeout->setVisible(false);
}

void WareHouseFashionItem::onClick() {
    if (item_) dispatchEvent(make<WarehouseEvent>(WarehouseEvent::UNEQUIP_CLICK, item_, true));
}

} // namespace qm
