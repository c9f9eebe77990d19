#pragma once
#include "config/LanManager.h"
#include "mvc/facade/ApplicationConstants.h"
#include "mvc/facade/ApplicationFacade.h"

// What the sources of `TeamMediator` say things by.
namespace qm {

using Names = ApplicationConstants;

template <class... A>
std::string text(std::string_view key, const A&... slots) {
    return LanManager::instance().getLang(key, slots...);
}
inline void tell(const char* name, const Value& body = {}) {
    ApplicationFacade::getInstance().sendNotification(name, body);
}

} // namespace qm
