/*
 * Gives the container its background at 70 percent opacity, before any other child is added.
 */
#include "mvc/ui/mobileMain/MobileContainerView.h"

#include "loading/LoadManager.h"
#include "platform/display/tree/Picture.h"

namespace qm {

MobileContainerView::MobileContainerView() : _bg(LoadManager::getBmp("ui.mobile.MainBg")) {
    _bg->setAlpha(0.7);
    add(_bg);
}

} // namespace qm
