#include "mvc/manager/ladder/LadderProxy.h"

#include "mvc/facade/ApplicationConstants.h"

namespace qm {

/// The ladder's own screen isn't built: the lobby's first one it is.
void LadderProxy::goMatchView() { sendNotification(ApplicationConstants::MOBILE_SHOW_HOME_VIEW); }

} // namespace qm
