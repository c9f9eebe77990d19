/*
 * Hands each worker its own copy of the start-up facts.
 */
#include "hub/PreLoader.h"

#include "platform/core/PerWorker.h"

namespace qm {

PreLoader::Statics& PreLoader::s() { return perWorker<Statics>(); }

} // namespace qm
