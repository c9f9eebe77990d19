#include "constants/ProtocolConstants.h"
#include "sample/Answers.h"
#include "sample/Ladder.h"
#include "zgamenet/logicServerData/Hall.h"

namespace qm::sample {

namespace {

constexpr int32_t REFUSED = 1;

/// Adds a new relay link to a player. The request must name the link's port, id and address, which nobody but the
/// link's own client knows yet.
void playerChangeZServer(World& world, const Request& request) {
    Ref<ChangeZServer> wanted = request.as<ChangeZServer>();
    Ref<RelayLink> link = world.linkAt(wanted->xSer, toText(wanted->bID));
    Ref<ChangeZServerRe> answer = make<ChangeZServerRe>();
    const bool theirs = link && link->zAddress == wanted->p2pID && world.addLink(request.player, link);
    answer->rlt = theirs ? ProtocolConstants::SUCCESS : REFUSED;
    if (theirs && wanted->xSer != world.ladderPort) Ladder::of(world).leave(request.player);
    request.reply(answer);
}

} // namespace

void addZones(Answers& answers) { answers.add(ChangeZServer::servletName, playerChangeZServer); }

} // namespace qm::sample
