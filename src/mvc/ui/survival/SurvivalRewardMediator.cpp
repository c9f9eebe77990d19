/*
 * Passes the popup's exchange requests to the server, and has the popup updated after a successful
 * answer.
 */
#include "mvc/ui/survival/SurvivalRewardMediator.h"

#include "mvc/events/SurvivalEvent.h"
#include "mvc/facade/ApplicationConstants.h"
#include "mvc/models/Notices.h"
#include "mvc/models/survivalbox/SurvivalProxy.h"
#include "mvc/ui/survival/SurvivalRewardView2.h"
#include "mvc/ui/UIManager.h"
#include "mvc/vo/survival/SurvivalVO.h"

namespace qm {

void SurvivalRewardMediator::onRegister() {
    const Ref<SurvivalRewardView2>& view = uiManager().survivalRewardView;
    // The popup must be in the UI manager before this mediator is registered, or its buttons have
    // no effect here.
    if (!view) return;
    view->addEventListener("close", bind(this, &SurvivalRewardMediator::onClose));
    view->addEventListener(SurvivalEvent::CONVERT, bind(this, &SurvivalRewardMediator::onConvert));
}

void SurvivalRewardMediator::onClose() { sendNotification(Names::DISPOSE_SURVIVALREWARD_VIEW); }

void SurvivalRewardMediator::onConvert(SurvivalEvent& event) {
    showBusy();
    // The exchange is copied into the callback, because the event is only borrowed for this call
    // and the answer comes later.
    survivalProxy()->convert(event.cr, guarded(this, [cr = event.cr] {
                                 closeBusy();
                                 // Looked up again, as the popup may have been closed in the
                                 // meantime.
                                 if (const Ref<SurvivalRewardView2> view = uiManager().survivalRewardView)
                                     view->resetLevel(cr);
                             }));
}

} // namespace qm
