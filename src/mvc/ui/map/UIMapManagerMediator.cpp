/*
 * Keeps at most one resource manager, in the UI manager's slot, and passes the outcome of
 * downloads on to its page.
 */
#include "mvc/ui/map/UIMapManagerMediator.h"

#include "mvc/facade/ApplicationConstants.h"
#include "mvc/ui/map/MapDetailView.h"
#include "mvc/ui/map/MapManagerMediator.h"
#include "mvc/ui/map/MapView.h"

namespace qm {

UIMapManagerMediator::UIMapManagerMediator()
    : PopupMediator(NAME, {Names::SHOW_MAP_VIEW, Names::DISPOSE_MAP_VIEW}, &UIManager::mapView,
                    Logic::of<MapManagerMediator>(),
                    {Names::RESOURCE_DOWNLOAD_COMPLETE, Names::RESOURCE_DOWNLOAD_ERROR}) {}

void UIMapManagerMediator::open(const Value&) {
    Ref<MapView>& view = uiManager().mapView;
    if (!view) add(view = make<MapView>());
}

void UIMapManagerMediator::handle(const Notification& notification) {
    const Ref<MapView> view = uiManager().mapView;
    // A download may end while the manager is closed; then there is no page to update. Any name
    // other than the one for completion is treated as a failure.
    if (!view) return;
    if (notification.name == Names::RESOURCE_DOWNLOAD_COMPLETE) view->activity->loadComplete();
    else view->activity->loadFailed();
}

} // namespace qm
