#pragma once
#include "mvc/facade/ApplicationConstants.h"
#include "mvc/facade/ApplicationFacade.h"

// What the sources of `TeamMediator` say things by.
namespace qm {

using Names = ApplicationConstants;

inline void tell(const char* name, const Value& body = {}) {
    ApplicationFacade::getInstance().sendNotification(name, body);
}

} // namespace qm
