/*
 * Keeps one `ResultCommand` per worker and hands it out by reference.
 */
#include "mvc/manager/ResultCommand.h"
#include "platform/core/PerWorker.h"

namespace qm {

ResultCommand& ResultCommand::instance() { return perWorker<ResultCommand>(); }

} // namespace qm
