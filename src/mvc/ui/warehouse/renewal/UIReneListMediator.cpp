/*
 * Keeps at most one renewal list open and makes sure that a WarehouseMediator exists to serve it.
 * A second request refills the open list. Without a warehouse on screen, the mediator is created
 * on opening and removed at the end.
 */
#include "mvc/ui/warehouse/renewal/UIReneListMediator.h"

#include "mvc/facade/ApplicationConstants.h"
#include "mvc/models/Notices.h"
#include "mvc/ui/LogicMediatorManager.h"
#include "mvc/ui/warehouse/renewal/ReneListView2.h"
#include "mvc/ui/warehouse/WarehouseMediator.h"
#include "mvc/vo/commodity/CommodityVO.h"

namespace qm {

UIReneListMediator::UIReneListMediator()
    : PopupMediator(NAME, {Names::SHOW_RENE_LIST_VIEW, Names::DISPOSE_RENE_LIST_VIEW}, &UIManager::reneListView) {}

void UIReneListMediator::open(const Value& body) {
    const List<Ref<CommodityVO>> goods = listFrom<CommodityVO>(body);
    // A reference to the manager's slot, so the assignment below registers the new view there.
    Ref<ReneListView2>& view = uiManager().reneListView;
    if (view) return view->reset(goods);
    view = make<ReneListView2>(goods);
    uiManager().addPopup(view);
    if (!hasWarehouse()) LogicMediatorManager::instance().createMediator<WarehouseMediator>(WarehouseMediator::NAME);
}

void UIReneListMediator::ended() {
    // Tested again at the end: if a warehouse has been opened meanwhile, it still needs the
    // mediator.
    if (!hasWarehouse()) LogicMediatorManager::instance().removeMediator(WarehouseMediator::NAME);
}

bool UIReneListMediator::hasWarehouse() { return uiManager().warehouseView || uiManager().mobileStorageView; }

} // namespace qm
