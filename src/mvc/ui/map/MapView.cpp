/*
 * Cuts the activity centre's skin down to one page: the first tab stays, and the form for gift
 * codes is hidden. The close button only sends a notification, leaving the disposal to its
 * listeners.
 */
#include "mvc/ui/map/MapView.h"

#include "mvc/facade/ApplicationConstants.h"
#include "mvc/facade/ApplicationFacade.h"
#include "mvc/ui/activity/CDKeyView2.h"
#include "mvc/ui/map/MapDetailView.h"
#include "uikit/component/Button.h"
#include "uikit/component/TextTab.h"

namespace qm {

RECORD_TABLE(MapView)

void MapView::built() {
    BaseObject::built();
    tab->setLabels({"资源管理"});
    const std::vector<Ref<ILabelBtn>> tabs = tab->btnArr();
    for (size_t i = 1; i < tabs.size(); ++i) tabs[i]->setVisible(false);
    tab->setIndex(0);
    cdKey->setVisible(false);
    btnClose->clickHandler = [] { sendNotification(Names::DISPOSE_MAP_VIEW); };
}

} // namespace qm
