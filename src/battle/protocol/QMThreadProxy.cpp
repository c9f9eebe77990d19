/*
 * Defines the accessor that hands out the proxy kept by `perWorker`.
 */
#include "battle/protocol/QMThreadProxy.h"

#include "platform/core/PerWorker.h"

namespace qm {

QMThreadProxy& QMThreadProxy::instance() { return perWorker<QMThreadProxy>(); }

} // namespace qm
