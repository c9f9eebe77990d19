/*
 * Gives each worker its own pair of render-side objects.
 */
#include "loading/RenderSide.h"

#include "platform/core/PerWorker.h"

namespace qm {

RenderSide& RenderSide::s() { return perWorker<RenderSide>(); }

} // namespace qm
