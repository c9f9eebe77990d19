/*
 * Guards the per-worker competition id: constructing an instance throws, and storing zero changes
 * nothing.
 */
#include "zgamenet/logicServerData/RaceStateContants.h"

#include "platform/core/Errors.h"

namespace qm {

RaceStateContants::RaceStateContants() { throw Error("不可以实例化RaceStateContants类"); }

void RaceStateContants::setCID(int32_t id) {
    if (id != 0) s().cID = id;
}

} // namespace qm
