#include "sample/Races.h"

#include "sample/Answers.h"
#include "sample/Ladder.h"
#include "zgamenet/logicServerData/Competition.h"
#include "zgamenet/logicServerData/Servlet.h"

// Competitions, and the exchange of their points for prizes.
namespace qm::sample {

namespace {

/// Called when a player opens the competitions. Takes him out of the ladder's zone, so that nobody invites him into a
/// ladder team meanwhile.
void enterZone(World& world, const Request& request) {
    Races::of(world);
    Standing::of(*request.player).inZone = false;
}

void list(World& world, const Request& request) {
    const Ref<CmpDts> reply = make<CmpDts>();
    reply->cds = Races::of(world).list(request.player);
    request.reply(reply);
}

void ownRecord(World&, const Request& request) { request.reply(make<GPCIRe>(*Races::recordOf(*request.player))); }

void enrol(World& world, const Request& request) {
    const Ref<RegCmpRe> reply = make<RegCmpRe>();
    const auto refusal = world.refusal(RegCmp::serverletName);
    reply->r = refusal ? *refusal : Races::of(world).enrol(request.player, request.as<RegCmp>()->cID);
    request.reply(reply);
}

void takePart(World& world, const Request& request) {
    const Ref<IfPcpCmp> wanted = request.as<IfPcpCmp>();
    Races::of(world).answer(request.player, wanted->cID, wanted->r != 0);
}

void exchange(World& world, const Request& request) {
    const Ref<ComExgRe> reply = make<ComExgRe>();
    const auto refusal = world.refusal(ComExg::serverletName);
    if (refusal) reply->sts = *refusal;
    else Races::of(world).exchange(request.player, request.as<ComExg>()->id, *reply);
    request.reply(reply);
}

} // namespace

void addRaces(Answers& answers) {
    answers.add("EnterCompetitionGameZone", enterZone);
    answers.add("GetCompetitionData", list);
    answers.add(servletOf<GPCI>(), ownRecord);
    answers.add(servletOf<RegCmp>(), enrol);
    answers.add(servletOf<IfPcpCmp>(), takePart);
    answers.add(servletOf<ComExg>(), exchange);
}

} // namespace qm::sample
