/*
 * Turns events of the missions popup into requests to the task proxy and brings the answers back
 * to the popup. onRegister attaches handlers only to views that exist at that moment, so a popup
 * has to be in uiManager() before the mediator is registered. Answers arrive later, when the popup
 * may be gone, so the view is looked up again each time. The handlers for the shooting range are
 * attached here too, but defined in TaskMediatorRange.cpp.
 */
#include "mvc/ui/task/TaskMediator.h"

#include "mvc/events/ExchangeEvent.h"
#include "mvc/events/ShootingRangeEvent.h"
#include "mvc/events/TaskEvent.h"
#include "mvc/facade/ApplicationConstants.h"
#include "mvc/models/Notices.h"
#include "mvc/models/task/TaskProxy.h"
#include "mvc/ui/alert/Question.h"
#include "mvc/ui/store/buying/BuyPanel2.h"
#include "mvc/ui/task/ShootRewardView.h"
#include "mvc/ui/task/TaskShootingView.h"
#include "mvc/ui/UIManager.h"
#include "mvc/vo/task/TaskVO.h"
#include "zgamenet/logicServerData/ShootingRange.h"
#include "zgamenet/logicServerData/Task.h"

namespace qm {

TaskMediator::TaskMediator() : BaseMediator(NAME), exchange_(make<Question>()), full_(make<Question>()) {}

std::vector<std::string> TaskMediator::listNotificationInterests() { return {Names::INIT_TASK_DATA}; }

// The notification itself isn't read: it is the only one asked for, and the proxy already holds
// the new data.
void TaskMediator::handleNotification(const Notification&) {
    const Ref<TaskShootingView> view = uiManager().taskView;
    if (!view) return;
    view->setDataProvider(taskProxy()->tasks);
    view->setExchanged(taskProxy()->exchanged);
}

void TaskMediator::onRegister() {
    using Range = ShootingRangeEvent;
    if (const Ref<TaskShootingView> view = uiManager().taskView) {
        view->addEventListener("close", guarded(this, [] { sendNotification(Names::DISPOSE_TASK_VIEW); }));
        view->addEventListener(TaskEvent::GET_REWARD, bind(this, &TaskMediator::getReward));
        view->addEventListener(ExchangeEvent::EXCHANGE, bind(this, &TaskMediator::exchange));
    }
    if (const Ref<TaskShootingView2> view = uiManager().shootingView) {
        view->addEventListener(Range::GET_RANGE_INFO, bind(this, &TaskMediator::getRangeInfo));
        view->addEventListener(Range::SHOW_ANNO, bind(this, &TaskMediator::showAnno));
        view->addEventListener(Range::USE_BULLET, bind(this, &TaskMediator::useBullet));
        view->addEventListener(Range::GET_AWARD, bind(this, &TaskMediator::getAwardAlert));
        view->addEventListener(Range::CHANGE_WP_PARTS, bind(this, &TaskMediator::changeWeaponHandler));
        view->addEventListener(Range::SHOW_RULE, guarded(this, [] { //
                                   sendNotification(Names::SHOW_RANGE_RULE_VIEW);
                               }));
        view->addEventListener(Range::BUY_BULLET, bind(this, &TaskMediator::buyBulletHandler));
    }
}

// Closes the windows that the mediator opened itself, because their handlers call back into it.
void TaskMediator::onRemove() {
    closePurchase();
    exchange_->close();
    full_->close();
    closeAwards();
}

// --- Missions ----------------------------------------------------------------------------------------------------

void TaskMediator::getReward(TaskEvent& event) {
    showBusy();
    // The answer comes after this handler has returned, so the callback keeps the task and not the
    // event.
    const Ref<TaskVO> task = event.task;
    taskProxy()->getReward(task, guarded(this, [this, task](GetRewardRe& reply) {
                               if (const Ref<TaskShootingView> view = uiManager().taskView)
                                   view->resetItem(task, reply.nms);
                               // Runs even if the popup has closed meanwhile, since the gain also
                               // shows in other windows.
                               showGain();
                           }));
}

void TaskMediator::exchange(ExchangeEvent& event) {
    showBusy();
    // event.kind is the index that the reward's row put into its event.
    taskProxy()->exchange(event.kind, guarded(this, [this](int32_t) {
                              if (const Ref<TaskShootingView> view = uiManager().taskView) view->changeExchange();
                              showGain();
                          }));
}

/// Updates the store or the warehouse, which may be open behind the missions.
void TaskMediator::showGain() {
    sendNotification(Names::UPDATE_MONEY);
    sendNotification(Names::REFRESH_WAREHOUSE);
}

} // namespace qm
