/*
 * Turns the view's "close" event into the notification that disposes of it; the view must already
 * be in the UI manager at registration.
 */
#include "mvc/ui/achievement/AchievementMediator.h"

#include "mvc/facade/ApplicationConstants.h"
#include "mvc/ui/achievement/AchievementView2.h"
#include "mvc/ui/UIManager.h"

namespace qm {

void AchievementMediator::onRegister() {
    if (const auto& view = uiManager().achiView)
        view->addEventListener("close", bind(this, &AchievementMediator::onClose));
}

void AchievementMediator::onClose() { sendNotification(Names::DISPOSE_ACHI_VIEW); }

} // namespace qm
