/*
 * Holds the worker's one facade and sets off the start-up notifications in their fixed order.
 */
#include "mvc/facade/ApplicationFacade.h"

#include "platform/core/PerWorker.h"

namespace qm {

ApplicationFacade& ApplicationFacade::getInstance() { return perWorker<ApplicationFacade>(); }

void ApplicationFacade::startup() { sendNotifications({STARTUP_MANAGER, STARTUP_UI, STARTUP_LOAD}); }

// A mediator registered without interests counts as a mere name, as does one not found.
bool hasScreen(const char* mediator) {
    const Ref<Mediator> found = ApplicationFacade::getInstance().retrieveMediator(mediator);
    return found && !found->listNotificationInterests().empty();
}

} // namespace qm
