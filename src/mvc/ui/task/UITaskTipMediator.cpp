/*
 * Shows and removes two notes: one in the centre of the stage when missions were completed, and
 * one below the menu's shooting range button. The first is shown once for a count that TaskProxy
 * holds and goes when its view sends HIDE. The second keeps its latest data, so a notification
 * without a body can show it again, and its visibility follows the current screen.
 */
#include "mvc/ui/task/UITaskTipMediator.h"

#include "config/LanManager.h"
#include "constants/SceneStateConstants.h"
#include "mvc/facade/ApplicationConstants.h"
#include "mvc/models/task/TaskProxy.h"
#include "mvc/ui/common/fitToStage.h"
#include "mvc/ui/menu/MorvaneMenuView.h"
#include "mvc/ui/task/TaskTips.h"
#include "mvc/ui/UIManager.h"
#include "platform/core/PerWorker.h"
#include "platform/display/tree/Stage.h"
#include "uikit/component/TextMaskButton.h"
#include "util/JavaScriptManager.h"
#include "zgamenet/logicServerData/ShootingRange.h"

namespace qm {

// The state is shared by all users within one worker; ShootingTip clears the reminder flag in it.
UITaskTipMediator::Statics& UITaskTipMediator::s() { return perWorker<Statics>(); }

std::vector<std::string> UITaskTipMediator::listNotificationInterests() {
    return {Names::SHOW_TASK_TIP,         Names::DISPOSE_TASK_TIP,
            Names::SHOW_SHOOTINGRAGE_TIP, Names::DISPOSE_SHOOTINGRAGE_TIP,
            Names::DISPOSE_ALL_POPUP,     Names::UPDATA_FRIEND_STATE};
}

// The final branch serves both DISPOSE_SHOOTINGRAGE_TIP and DISPOSE_ALL_POPUP. Closing all popups
// therefore leaves the mission note to its own timer.
void UITaskTipMediator::handleNotification(const Notification& notification) {
    const std::string& name = notification.name;
    if (name == Names::SHOW_TASK_TIP) showTaskTip();
    else if (name == Names::DISPOSE_TASK_TIP) disposeTaskTip();
    else if (name == Names::SHOW_SHOOTINGRAGE_TIP) showRangeTip(notification.body.as<BuRe>());
    else if (name == Names::UPDATA_FRIEND_STATE) makeRoom();
    else disposeRangeTip();
}

// --- A mission ---------------------------------------------------------------------------------------------------

void UITaskTipMediator::showTaskTip() {
    if (taskProxy()->overTasks == 0) return;
    // Resetting the count keeps the same completed missions from being announced twice.
    taskProxy()->overTasks = 0;
    const Ref<TaskTipView> tip = taskTip_ = uiManager().taskTipView();
    tip->addEventListener(TaskTipView::HIDE, guarded(this, [] { sendNotification(Names::DISPOSE_TASK_TIP); }));
    centreOnStage(tip);
    uiManager().stage()->add(tip);
}

void UITaskTipMediator::disposeTaskTip() {
    // Emptying the member first makes a repeated call harmless: it finds no note and returns.
    const Ref<TaskTipView> tip = std::exchange(taskTip_, nullptr);
    if (!tip) return;
    tip->dispose();
    uiManager().setTaskTipView({});
}

// --- The range ---------------------------------------------------------------------------------------------------

void UITaskTipMediator::showRangeTip(const Ref<BuRe>& information) {
    // Without new data the last known data is used again; if there was none, nothing is shown.
    if (information) {
        information_ = information;
        if (information->lt > 0) JavaScriptManager::quitAlert(lang("rangeTip3", information->lt));
        else JavaScriptManager::noQuitAlert();
    }
    if (!information_) return;
    // Must be worked out before setData(), which may clear the flag. With bn 0 and wn 2 the note
    // appears on a Sunday while the flag is set, but not on a Wednesday. With bn 3 it appears on
    // either day.
    const bool reminds =
        ShootingTip::isTipDay() && (information_->bn > 0 || information_->wn > 0) && s().clearTipEnable;
    if (!reminds && information_->bn <= 0) return;
    if (!rangeTip_) rangeTip_ = make<ShootingTip>();
    rangeTip_->setData(information_);
    const auto menu = uiManager().menuView.as<MorvaneMenuView>();
    // The note is placed relative to a menu button, so it needs a menu that is on the stage.
    if (!menu || !menu->stage()) return;
    uiManager().keepPlaced(rangeTip_, [](DisplayObject& tip) {
        const UIManager& ui = UIManager::instance();
        // The menu is looked up anew because this function can run again later, when the menu may
        // be gone.
        const auto menu = ui.menuView.as<MorvaneMenuView>();
        if (!menu) return;
        // The bounds are taken in the coordinates of the container that holds the note. A button
        // at x 400, y 10, 80 wide and 40 high puts the note at 420, 50.
        const Rect button = menu->btnShooting->bounds(*UIManager::s().ALERT_CONTAINER);
        tip.setScale(ui.lobbyScale());
        tip.setPosition(button.x + button.width / 4, button.y + button.height);
    });
    // Index 0 puts the note behind everything else in the container.
    UIManager::s().ALERT_CONTAINER->addAt(rangeTip_, 0);
    makeRoom();
}

/// Shows the tip of the shooting range only on the screen where the player chooses a mode: all other screens have tabs
/// in the tip's place.
void UITaskTipMediator::makeRoom() {
    using Scenes = SceneStateConstants;
    // The note is only hidden, not removed, so the next UPDATA_FRIEND_STATE can bring it back.
    if (rangeTip_) rangeTip_->setVisible(Scenes::fuState() == 0 && Scenes::state() == Scenes::CHANNEL_SELECT_STATE);
}

void UITaskTipMediator::disposeRangeTip() {
    // Forgetting the data stops a later notification without a body from showing the note again.
    // The view itself is kept for reuse.
    information_ = {};
    if (rangeTip_) rangeTip_->leaveParent();
}

} // namespace qm
