/*
 * Derives the HUD's design width from the screen's shape, separately for each worker.
 */
#include "constants/OverlayConstants.h"

#include "platform/core/PerWorker.h"
#include "platform/services/Device.h"

namespace qm {

OverlayConstants::Statics::Statics() {
    Device::Size screen = Device::screenSize();
    // A 1600 by 900 screen gives 1080 * 1600 / 900 = 1920.
    VIEW_X = toInt32(double(VIEW_Y) * screen.width / screen.height);
}

OverlayConstants::Statics& OverlayConstants::s() { return perWorker<Statics>(); }

} // namespace qm
