/*
 * Opens the activity centre and translates notifications in both directions. Requests from the
 * pages go to the activity proxy, some of them after a question to the player, and answers go to
 * the view if it is still open. The view is kept in the UI manager's slot, which is read afresh
 * for each notification. One `Question` object serves both dialogs.
 */
#include "mvc/ui/activity/UIActivityMediator.h"

#include "config/LanManager.h"
#include "mvc/facade/ApplicationConstants.h"
#include "mvc/models/activity/ActivityProxy.h"
#include "mvc/models/Notices.h"
#include "mvc/ui/activity/ActivityDetailView2.h"
#include "mvc/ui/activity/ActivityMediator.h"
#include "mvc/ui/activity/ActivityView2.h"
#include "uikit/data/FunctionObject.h"
#include "util/ShortcutManager.h"
#include "zgamenet/logicServerData/Activity.h"

namespace qm {

UIActivityMediator::UIActivityMediator()
    : PopupMediator(NAME, {Names::SHOW_ACT_VIEW, Names::DISPOSE_ACT_VIEW}, &UIManager::actView,
                    Logic::of<ActivityMediator>(),
                    {Names::GET_CHARGE_RANK, Names::SHOW_CHARGE_RANK, Names::GET_DAILY_DATA, Names::SHOW_DAILY_DATA,
                     Names::GET_DAILY_RWD, Names::DAILY_PAT, Names::REFRESH_STORE, Names::SAVE_SHORTCUT}) {}

void UIActivityMediator::open(const Value&) {
    // A reference to the manager's slot, so the assignment below fills it. If the view is already
    // open, nothing happens.
    Ref<ActivityView2>& view = uiManager().actView;
    if (view) return;
    add(view = make<ActivityView2>());
}

void UIActivityMediator::ended() {
    question_->close();
    sendNotification(Names::REFRESH_BTN);
}

// The order of the branches matters. Those above the check for `view` work without an open centre;
// those below it use the view. The last branch takes whatever is left, which is `REFRESH_STORE`,
// so a name added to the constructor's list needs a branch of its own.
void UIActivityMediator::handle(const Notification& notification) {
    const std::string& name = notification.name;
    const Value& body = notification.body;
    const Ref<ActivityView2> view = uiManager().actView;
    if (name == Names::GET_CHARGE_RANK) {
        actProxy()->getChargeRankInfo();
    } else if (name == Names::GET_DAILY_DATA) {
        actProxy()->getDailyData();
    } else if (name == Names::GET_DAILY_RWD) {
        const Ref<AtnGs> reward = body["data"].as<AtnGs>();
        const FunctionObject done(body["callback"]);
        actProxy()->getDailyRwd(
            reward->t, reward->d, [done](int32_t, int32_t) { done.execuse(); },
            bind(this, &UIActivityMediator::tellFull));
    } else if (name == Names::DAILY_PAT) {
        askMakeUp(body.toInt32());
    } else if (name == Names::SAVE_SHORTCUT) {
        // The handler is registered before `save` starts, so it is in place when the shortcut has
        // been installed.
        ShortcutManager::instance().init(bind(this, &UIActivityMediator::onInstalled), {});
        ShortcutManager::instance().save();
    } else if (!view) {
        return;
    } else if (name == Names::SHOW_CHARGE_RANK) {
        view->showChargeRank(listFrom<PPy>(body));
    } else if (name == Names::SHOW_DAILY_DATA) {
        view->showDailyData(body.as<Atn>());
    } else {
        view->activity->refresh();
    }
}

// --- Questions ---------------------------------------------------------------------------------------------------

void UIActivityMediator::askMakeUp(int32_t day) {
    // The day is captured by value and sent to the server after the player confirms; cancelling
    // sends no request.
    question_->ask(lang("daily_pat_msg"),
                   guarded(this,
                           [this, day] {
                               question_->close();
                               actProxy()->dailyPat(day);
                           }),
                   lang("confirm"), lang("cancel0"));
}

void UIActivityMediator::tellFull() {
    // The proxy can answer after the centre has closed, and then the question is dropped.
    if (!uiManager().actView) return;
    question_->ask(lang("rangeTip8"),
                   guarded(this,
                           [] {
                               // The centre is closed before the warehouse opens.
                               sendNotification(Names::DISPOSE_ACT_VIEW);
                               sendNotification(Names::GO_WAREHOUSE);
                           }),
                   lang("enter_warehouse"));
}

void UIActivityMediator::onInstalled() {
    // The model is told even if the centre has closed meanwhile; just the refresh of the list
    // needs the view.
    actProxy()->saveShortcut();
    if (const Ref<ActivityView2> view = uiManager().actView) view->activity->refreshActs();
}

} // namespace qm
