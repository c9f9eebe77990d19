/*
 * Turns the close event of the map view into a DISPOSE_MAP_VIEW notification; a view absent at
 * registration isn't listened to.
 */
#include "mvc/manager/map/MapManagerMediator.h"

#include "mvc/facade/ApplicationConstants.h"
#include "mvc/ui/UIManager.h"
#include "mvc/ui/map/MapView.h"

namespace qm {

void MapManagerMediator::onRegister() {
    if (const Ref<MapView>& view = uiManager().mapView)
        view->addEventListener("close", bind(this, &MapManagerMediator::onClose));
}

void MapManagerMediator::onClose() { sendNotification(ApplicationConstants::DISPOSE_MAP_VIEW); }

} // namespace qm
