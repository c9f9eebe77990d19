/*
 * On registration, hands the open resource manager and its form to the base class; without a view,
 * nothing is served.
 */
#include "mvc/ui/map/MapManagerMediator.h"

#include "mvc/facade/ApplicationConstants.h"
#include "mvc/ui/map/MapView.h"
#include "mvc/ui/UIManager.h"

namespace qm {

MapManagerMediator::MapManagerMediator() : GiftCodeMediator(NAME, Names::DISPOSE_MAP_VIEW) {}

void MapManagerMediator::onRegister() {
    if (const Ref<MapView>& view = uiManager().mapView) serve(view, view->cdKey);
}

} // namespace qm
