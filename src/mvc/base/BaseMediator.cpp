/*
 * Looks up the lobby's models by name through the application facade, and turns byte counts into
 * short texts for the screens.
 */
#include "mvc/base/BaseMediator.h"

#include "mvc/facade/ApplicationFacade.h"

namespace qm {

Ref<Proxy> ModelAccess::model(const char* name) { return ApplicationFacade::getInstance().retrieveProxy(name); }

std::string BaseMediator::bytesToString(uint32_t memory) {
    constexpr uint32_t kb = 1024, mb = kb * kb;
    if (memory < kb) return toText(memory) + "b";
    const uint32_t unit = memory < mb ? kb : mb;
    const double amount = static_cast<double>(memory) / unit;
    const char* name = unit == kb ? "kb" : "mb";
    // The integer division drops the fraction: 153600 gives "150kb". Below that, 20480 gives
    // "20.0kb".
    if (memory >= 100 * unit) return toText(memory / unit) + name;
    return toFixed(amount, memory < 10 * unit ? 2 : 1) + name;
}

} // namespace qm
