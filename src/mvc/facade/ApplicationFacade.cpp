#include "mvc/facade/ApplicationFacade.h"

#include "platform/core/PerWorker.h"

namespace qm {

ApplicationFacade& ApplicationFacade::getInstance() { return perWorker<ApplicationFacade>(); }

void ApplicationFacade::startup() { sendNotifications({STARTUP_MANAGER, STARTUP_UI, STARTUP_LOAD}); }

} // namespace qm
