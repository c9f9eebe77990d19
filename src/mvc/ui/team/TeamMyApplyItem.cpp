/*
 * Shows one application with a countdown and a button to cancel it. `setUserData()` fills the row
 * and starts the ticking, which `tick()` ends once the time is up. Cancelling goes out as an event
 * on the clan screen; the row itself stays until its list is changed.
 */
#include "mvc/ui/team/TeamMyApplyItem.h"

#include "config/LanManager.h"
#include "hub/QMGameEngine.h"
#include "mvc/events/TeamEvents.h"
#include "mvc/ui/team/TeamView2.h"
#include "mvc/ui/UIManager.h"
#include "platform/display/tree/TextField.h"
#include "uikit/component/TextButton.h"
#include "util/DateUtil.h"
#include "zgamenet/logicServerData/Team.h"

namespace qm {

RECORD_TABLE(TeamMyApplyItem)

void TeamMyApplyItem::built() {
    BaseObject::built();
    btnCancel->setLabel(lang("cancelApply"));
    btnCancel->clickHandler = bind(this, &TeamMyApplyItem::onCancel);
}

void TeamMyApplyItem::setUserData(const Value& application) {
    BaseObject::setUserData(application);
    const ApyIf& shown = *application.as<ApyIf>();
    txtName->setText(shown.na);
    txtLeader->setText(lang("teamLeaderT") + shown.cna);
    // Ticking is restarted because the row may still be counting for an earlier application. The
    // direct `tick(0)` must come last: it shows the time at once and switches the ticking off
    // again if the application has already expired.
    setTickEnable(false);
    setTickEnable(true);
    tick(0);
}

void TeamMyApplyItem::tick(uint32_t) {
    // `t` is a moment on the server's clock. If it is 5000 and the clock says 5200, the result is
    // 0 instead of -200, which hides the button and ends the ticking.
    const double left = std::max(userData().as<ApyIf>()->t - QMGameEngine::getServerTime(), 0.0);
    btnCancel->setVisible(left > 0);
    txtTime->setText(lang("lastTime", DateUtil::formatTime(left, 2)));
    if (left == 0) setTickEnable(false);
}

void TeamMyApplyItem::destroy() {
    setTickEnable(false);
    BaseObject::destroy();
}

void TeamMyApplyItem::onCancel() {
    const Ref<TeamView2> screen = UIManager::instance().teamView;
    if (!screen) return;
    const auto event = make<TeamEvents>(TeamEvents::CANCEL_APPLY);
    event->id = userData().as<ApyIf>()->tid;
    screen->dispatchEvent(event);
}

} // namespace qm
