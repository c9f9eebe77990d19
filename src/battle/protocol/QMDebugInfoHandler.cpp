/*
 * Defines the accessor that hands out the handler kept by `perWorker`.
 */
#include "battle/protocol/QMDebugInfoHandler.h"

#include "platform/core/PerWorker.h"

namespace qm {

QMDebugInfoHandler& QMDebugInfoHandler::instance() { return perWorker<QMDebugInfoHandler>(); }

} // namespace qm
