/*
 * Sends the dispose notification of each screen in a fixed table whose view name differs from the
 * given one. The comparison is by exact text, so a name without a row, such as "", disposes of all
 * the screens in the table.
 */
#include "mvc/ui/MobileDisposeView.h"

#include "mvc/facade/ApplicationConstants.h"
#include "mvc/facade/ApplicationFacade.h"

namespace qm {

namespace {
constexpr struct {
    std::string_view view, dispose;
} screens[] = {
    {"MobileFreeModelView", Names::MOBILE_DISPOSE_FREE_MODEL_VIEW},
    {"MobileHomeView", Names::MOBILE_DISPOSE_HOME_VIEW},
    {"MobileStoreView", Names::MOBILE_DISPOSE_STORE_VIEW},
    {"MobileChannelView", Names::MOBILE_DISPOSE_CHANNEL_VIEW},
    {"MobilePlayerListView", Names::MOBILE_DISPOSE_PLAYERLIST_VIEW},
    {"StorageView", Names::MOBILE_DISPOSE_STORAGE_VIEW},
    {"MobilePersonView", Names::MOBILE_DISPOSE_PERSON_VIEW},
};
} // namespace

void MobileDisposeView::disposeView(UIManager&, std::string_view viewName) {
    for (const auto& screen : screens)
        if (screen.view != viewName) sendNotification(screen.dispose);
}

} // namespace qm
