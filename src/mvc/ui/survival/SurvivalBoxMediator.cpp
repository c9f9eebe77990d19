/*
 * Connects the view of the reward boxes with the server: a choice in either row becomes a request,
 * and the rewards in the answer start that row's animation. The busy sign is shown from the
 * request to the answer.
 */
#include "mvc/ui/survival/SurvivalBoxMediator.h"

#include "hub/QMGameEngine.h"
#include "mvc/events/SurvivalEvent.h"
#include "mvc/facade/ApplicationConstants.h"
#include "mvc/models/Notices.h"
#include "mvc/models/survivalbox/SurvivalProxy.h"
#include "mvc/ui/survival/SurvivalBoxView.h"
#include "mvc/ui/UIManager.h"
#include "mvc/vo/player/PlayerVO.h"
#include "zgamenet/logicServerData/Survival.h"

namespace qm {

void SurvivalBoxMediator::onRegister() {
    const Ref<SurvivalBoxView>& view = uiManager().survivalBox;
    // The view must be in the UI manager before this mediator is registered, or nothing listens to
    // it.
    if (!view) return;
    view->addEventListener(SurvivalBoxView::CLOSE, bind(this, &SurvivalBoxMediator::onClose));
    view->addEventListener(SurvivalEvent::NORMAL_SELECT, bind(this, &SurvivalBoxMediator::onNormal));
    view->addEventListener(SurvivalEvent::SPAECIAL_SELECT, bind(this, &SurvivalBoxMediator::onSpecial));
}

void SurvivalBoxMediator::onClose() { sendNotification(Names::DISPOSE_SURVIVALBOX_VIEW); }

void SurvivalBoxMediator::onNormal(SurvivalEvent& event) {
    showBusy();
    // The third argument tells the rows apart: 0 for a free box, 1 for a special one.
    survivalProxy()->selectBox(event.index, event.t, 0, guarded(this, [](const List<Ref<Rwd>>& rewards) {
                                   // The view is looked up again because it may have been closed
                                   // while the request was under way.
                                   if (const Ref<SurvivalBoxView> view = uiManager().survivalBox)
                                       view->playNormal(rewards);
                                   closeBusy();
                               }));
}

void SurvivalBoxMediator::onSpecial(SurvivalEvent& event) {
    // Gold equal to the price is enough; with less, no request is sent.
    if (QMGameEngine::s().chaPlayer->gold < SurvivalProxy::SPECIAL_PRICE) return showToast("shengcun_openspboxfail");
    showBusy();
    survivalProxy()->selectBox(event.index, event.t, 1, guarded(this, [](const List<Ref<Rwd>>& rewards) {
                                   if (const Ref<SurvivalBoxView> view = uiManager().survivalBox)
                                       view->playSpecial(rewards);
                                   // Outside the condition, so that the busy sign also goes when
                                   // the view is no longer there.
                                   closeBusy();
                               }));
}

} // namespace qm
