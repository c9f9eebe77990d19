/*
 * Sends a guide step to the server as a one-entry list; step 0 sends nothing.
 */
#include "mvc/models/newGuide/GuideProxy.h"

#include "mvc/models/ServerReply.h"
#include "zgamenet/logicServerData/Root.h"

namespace qm {

void GuideProxy::setGuide(int32_t step) {
    if (step == 0) return;
    Ref<PlayerGuide> request = make<PlayerGuide>();
    request->g = {step};
    tellServer(request);
}

} // namespace qm
