/*
 * Answers a request for the server time with the world's clock, read at the moment the request is
 * handled.
 */
#include "sample/Answers.h"
#include "zgamenet/logicServerData/Root.h"

namespace qm::sample {

static void serverTime(World& world, const Request& request) {
    Ref<ServerTime> answer = make<ServerTime>();
    answer->time = world.time();
    request.reply(answer);
}

void addClock(Answers& answers) { answers.add(ServerTime::serverletName, serverTime); }

} // namespace qm::sample
