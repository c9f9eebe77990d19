/*
 * Gives access to the table that each worker has for itself.
 */
#include "config/TokenConfig.h"

#include "platform/core/PerWorker.h"

namespace qm {

TokenConfig& TokenConfig::instance() { return perWorker<TokenConfig>(); }

} // namespace qm
