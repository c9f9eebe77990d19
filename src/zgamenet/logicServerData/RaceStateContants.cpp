#include "zgamenet/logicServerData/RaceStateContants.h"

#include "platform/core/PerWorker.h"

namespace qm {

namespace {
struct Current {
    int32_t id = 0;
};
} // namespace

int32_t RaceStateContants::cID() { return perWorker<Current>().id; }
void RaceStateContants::setCID(int32_t id) {
    if (id != 0) perWorker<Current>().id = id;
}

} // namespace qm
