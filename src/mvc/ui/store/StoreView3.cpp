/*
 * Joins the two halves of the desktop store. The catalogue and the balances go to the list of
 * goods, control of the drawing goes to the figure. A SHOW event that reaches this view puts its
 * goods on the figure according to their kind; goods of other kinds change nothing.
 */
#include "mvc/ui/store/StoreView3.h"

#include "mvc/events/StoreEvent.h"
#include "mvc/ui/store/StoreListView.h"
#include "mvc/ui/store/StoreShowView.h"
#include "mvc/vo/commodity/AdornmentVO.h"
#include "mvc/vo/commodity/CharacterVO.h"
#include "mvc/vo/commodity/EvilVO.h"
#include "mvc/vo/commodity/PropsVO.h"
#include "mvc/vo/commodity/WeaponVO.h"

namespace qm {

RECORD_TABLE(StoreView3)

void StoreView3::built() {
    BaseObject::built();
    addEventListener(StoreEvent::SHOW, bind(this, &StoreView3::onShow));
}

void StoreView3::initData(const HashMap<Ref<WeaponVO>>& weapons, const HashMap<Ref<PropsVO>>& props,
                          const HashMap<Ref<PropsVO>>& materials, const HashMap<Ref<CharacterVO>>& characters,
                          const HashMap<Ref<EvilVO>>& evils, const HashMap<Ref<EquipmentVO>>& equipments,
                          const Ref<LmtPrpsIf>& limitProps) {
    shop->initData(weapons, props, materials, characters, evils, equipments, limitProps);
}

void StoreView3::updateMoney() { shop->showMoney(); }
void StoreView3::continueRender() { show->continueRender(); }
void StoreView3::stopRender() { show->stopRender(); }

void StoreView3::onShow(StoreEvent& event) {
    // The event must carry goods, since their type is read without a check.
    const Ref<CommodityVO>& goods = event.prop;
    if (CommodityVO::isWeapon(goods->type)) {
        show->changeWeapon(toText(goods->id));
    } else if (CommodityVO::isRole(goods->type) || CommodityVO::isEvil(goods->type)) {
        show->changeRole(goods->id);
        // Only a change of character asks for the angle to be reset.
        show->resetAngle();
    } else if (const auto adornment = goods.as<AdornmentVO>()) {
        // A new adornment replaces the one of its own type. With types 1 and 2 worn, another of
        // type 1 leaves the 2 in place and is added after it.
        std::erase_if(tried_, [&](const Ref<AdornmentVO>& worn) { return worn->type == adornment->type; });
        tried_.push_back(adornment);
        std::vector<int32_t> ids;
        for (const Ref<AdornmentVO>& worn : tried_) ids.push_back(worn->id);
        // The figure takes the whole set in place of the former one, hence the ids of all
        // adornments and not just the new one.
        show->updataFashion(ids);
    }
}

} // namespace qm
