#include "mvc/facade/ApplicationFacade.h"

#include "platform/core/PerWorker.h"

namespace qm {

ApplicationFacade& ApplicationFacade::getInstance() { return perWorker<ApplicationFacade>(); }

void ApplicationFacade::startup() {
    for (auto step : {STARTUP_MANAGER, STARTUP_UI, STARTUP_LOAD}) sendNotification(step);
}

} // namespace qm
