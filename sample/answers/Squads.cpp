/*
 * Answers clients' requests about clan battles: entering their zone, forming squads, inviting clan
 * members and searching for opponents. Handlers look up the player's clan or squad, work out a
 * result code and leave the lasting changes mostly to Squads. A squad passes through stages:
 * members join, those other than the captain get ready, and the captain begins a search, during
 * which readiness can't change. The numbers behind the codes belong to each reply, so the same
 * number can mean different things in two handlers.
 */
#include "sample/Squads.h"

#include "config/team/TeamSeasonConfig.h"
#include "sample/answers/clanRequest.h"
#include "sample/battle/Battle.h"
#include "util/DateUtil.h"
#include "zgamenet/logicServerData/Login.h"
#include "zgamenet/logicServerData/Root.h"
#include "zgamenet/logicServerData/Servlet.h"
#include "zgamenet/logicServerData/Squad.h"

#include <algorithm>

// Clan battles: their zone, squads, and the search for opponents.
namespace qm::sample {

namespace {

// May be empty, if the player has no clan. Callers must test it, as they must test squadOf below.
Ref<Clan> clanOf(World& world, const Request& request) { return Clans::of(world).clanOf(*request.player); }
Ref<Squad> squadOf(World& world, const Request& request) { return Squads::of(world).squadOf(*request.player); }

// --- The zone, and the list of squads ----------------------------------------------------------------------------

void enterZone(World& world, const Request& request) {
    Squads& squads = Squads::of(world);
    squads.enterZone(request.player);
    const Ref<EtBgtR> reply = make<EtBgtR>();
    // Read after enterZone, so that the numbers include whatever that call changed.
    reply->fn = squads.players(1);
    reply->bn = squads.players(2);
    // Between seasons the reply goes out without a season's id and times.
    if (const Ref<TeamSeasonVO> season = Clans::of(world).season()) {
        reply->sid = season->id;
        reply->st = DateUtil::str2Time(season->starttime);
        reply->et = DateUtil::str2Time(season->endtime);
    }
    request.reply(reply);
}

void listSquad(World& world, const Request& request) {
    const Ref<TSdsR> reply = make<TSdsR>();
    // A player without a clan gets this empty list rather than no answer.
    reply->sds = List<Ref<SdIf>>::of();
    if (const Ref<Clan> clan = clanOf(world, request))
        for (const Ref<Squad>& squad : Squads::of(world).all(clan, request.as<TSds>()->tp)) {
            const Ref<SdIf> row = make<SdIf>();
            row->sid = squad->id;
            row->st = squad->fights();
            row->ps = List<Ref<SdPIf>>::of();
            for (const Squad::Member& member : squad->members) {
                const Ref<SdPIf> one = make<SdPIf>();
                one->n = member.player->data->n;
                one->lv = member.player->data->lv;
                one->iC = squad->isCaptain(*member.player);
                row->ps.push(one);
            }
            reply->sds.push(row);
        }
    request.reply(reply);
}

// --- Joining and leaving -----------------------------------------------------------------------------------------

constexpr int32_t FIGHTS = 2;

// Tests for a missing squad first, since the other checks dereference it. A squad that is both
// full and fighting is reported as fighting.
int32_t whyNoJoin(const Ref<Squad>& squad) {
    constexpr int32_t full = 1, unknown = 3;
    if (!squad) return unknown;
    if (squad->fights()) return FIGHTS;
    return std::ssize(squad->members) >= squad->places() ? full : DONE;
}

// The common end of joinSquad and quickJoin. The squad may be empty, and is then refused as
// unknown.
void join(World& world, const Request& request, const char* servlet, const Ref<Squad>& squad) {
    // The server's refusal comes first, then the player's own battle, then the state of the squad.
    const int32_t code = world.refusal(servlet).value_or(request.player->battle ? FIGHTS : whyNoJoin(squad));
    if (code != DONE) {
        const Ref<JsdR> refusal = make<JsdR>();
        refusal->st = code;
        refusal->ms = List<Ref<SdMBcIf>>::of();
        return request.reply(refusal);
    }
    Squads::of(world).join(*squad, request.player);
    // Described after joining, so the reply already lists the new member.
    request.reply(Squads::of(world).describe(*squad));
}

// Serves two requests, JSd and AplBInvt, which both name the squad in `sid`. The squad is looked
// up within the player's own clan, so the id of another clan's squad isn't enough.
template <class Wanted>
void joinSquad(World& world, const Request& request) {
    const Ref<Clan> clan = clanOf(world, request);
    join(world, request, Wanted::serverletName,
         clan ? Squads::of(world).byId(clan, request.as<Wanted>()->sid) : Ref<Squad>());
}

/// Joins the squad with the most members that still has a place.
void quickJoin(World& world, const Request& request) {
    // Stays empty if no squad has a place; join then refuses. Among equals the first wins: of
    // squads with 2, 3 and 3 members that can be joined, the second is taken.
    Ref<Squad> best;
    if (const Ref<Clan> clan = clanOf(world, request))
        for (const Ref<Squad>& squad : Squads::of(world).all(clan, request.as<QJSd>()->tp))
            if (whyNoJoin(squad) == DONE && (!best || squad->members.size() > best->members.size())) best = squad;
    join(world, request, JsdR::serverletName, best);
}

void leave(World& world, const Request& request) {
    answerClan<LvSdR>(world, request, LvSdR::serverletName, [&] {
        constexpr int32_t fights = 1;
        if (!squadOf(world, request)) return DONE; // a competition may have taken him out of it, into its own battle
        const Ref<Battle> battle = battleOf(world, request.player);
        const Ref<Fighter> fighter = battle ? battle->fighterOf(request.player) : Ref<Fighter>();
        // Only a fighter who has already entered is held back. One who is in the battle but hasn't
        // entered may still go.
        if (fighter && fighter->entered) return fights;
        leaveBattle(world, request.player); // a battle may have begun while this request was on its way
        Squads::of(world).leave(request.player);
        return DONE;
    });
}

/// Removes a member from the squad, and tells him and the others. Only the captain may do that.
void kick(World& world, const Request& request) {
    answerClan<BTKickR>(world, request, BTKick::serverletName, [&] {
        constexpr int32_t gone = 1, refused = 2;
        const Ref<Squad> squad = squadOf(world, request);
        const Ref<UserID> id = request.as<BTKick>()->ac;
        // The captain can't remove himself this way; he gets the same code as someone who isn't
        // captain.
        if (!squad || !squad->isCaptain(*request.player) || id->aid == request.player->account) return refused;
        auto found = std::ranges::find(squad->members, id->aid, [](auto& member) { return member.player->account; });
        // The member may have left while the request was on its way, which gets a code of its own.
        if (found == squad->members.end()) return gone;
        if (found->fights) return refused;
        // Keeps the player after remove has taken away the member that `found` points to.
        const Ref<Player> player = found->player;
        const Ref<BTKickB> news = make<BTKickB>();
        news->a = id;
        // Told before the removal, so the removed player is still among those who hear it. The
        // captain is left out because he gets the reply.
        Squads::of(world).tell(*squad, news, request.player.get());
        Squads::of(world).remove(*squad, player);
        return DONE;
    });
}

// --- Invitations -------------------------------------------------------------------------------------------------

void membersOnline(World& world, const Request& request) {
    const Ref<InvBTmtRe> reply = make<InvBTmtRe>();
    reply->ms = List<Ref<BTmt>>::of();
    if (const Ref<Clan> clan = clanOf(world, request))
        for (const Ref<ClanMember>& member : clan->members) {
            const Player& player = *member->player;
            // Filters out members who can't be invited now, by the same test that getInviteFriend
            // uses for residents.
            if (!Squads::of(world).canBeInvited(player)) continue;
            const Ref<BTmt> row = make<BTmt>();
            row->a = make<UserID>();
            row->a->aid = player.account;
            row->nk = player.data->n;
            row->lv = player.data->lv;
            row->idt = identityOf(*member);
            reply->ms.push(row);
        }
    request.reply(reply);
}

void invite(World& world, const Request& request) {
    const Ref<Squad> squad = squadOf(world, request);
    if (!squad) return;
    // Accounts outside the squad's clan are passed over silently, and the sender gets no reply.
    for (const Ref<UserID>& id : request.as<InvBTmtI>()->mids.items())
        if (const Ref<ClanMember> member = squad->clan->memberOf(id->aid))
            Squads::of(world).invite(squad, member->player, request.player->data->n);
}

// --- To the battle -----------------------------------------------------------------------------------------------

void prepare(World& world, const Request& request) {
    constexpr int32_t refused = 1;
    const Ref<Squad> squad = squadOf(world, request);
    const Ref<SdPrpRe> reply = make<SdPrpRe>();
    // The captain has no readiness to change, as whyNoSearch doesn't ask for it. During a search
    // or a battle it stays as it was.
    const bool may = squad && !squad->isCaptain(*request.player) && !squad->search && !request.player->battle;
    reply->rlt = world.refusal(SdPrpRe::serverletName).value_or(may ? DONE : refused);
    // Tests `may` as well, because the code can come from world.refusal and then says nothing
    // about whether there is a squad to use below.
    if (reply->rlt == DONE && may) {
        // A reference to the member's own flag. Each request turns it round, and both the reply
        // and the news carry the new value.
        bool& ready = squad->find(*request.player)->ready;
        reply->pp = ready = !ready;
        const Ref<SdPrpBc> news = make<SdPrpBc>();
        news->a = make<UserID>();
        news->a->aid = request.player->account;
        news->pp = ready;
        Squads::of(world).tell(*squad, news, request.player.get());
    }
    request.reply(reply);
}

/// Returns why the squad can't search for opponents, or `DONE` if it can. Squads needn't be full for that.
int32_t whyNoSearch(const Ref<Squad>& squad, const Player& player) {
    constexpr int32_t notReady = 1, fights = 3, refused = 4;
    if (!squad || !squad->isCaptain(player) || squad->search) return refused;
    if (squad->fights()) return fights;
    // Skips the first member, whose readiness isn't needed. A squad with just its captain has
    // nobody left to ask, so it counts as ready.
    const bool ready =
        std::all_of(squad->members.begin() + 1, squad->members.end(), [](auto& one) { return one.ready; });
    return ready ? DONE : notReady;
}

/// Replies before the search begins, because clients only expect a match after the reply.
void beginMatch(World& world, const Request& request) {
    constexpr int32_t usualWait = 20; // seconds
    const Ref<Squad> squad = squadOf(world, request);
    const Ref<BgSdMtR> reply = make<BgSdMtR>();
    reply->r = world.refusal(BgSdMtR::serverletName).value_or(whyNoSearch(squad, *request.player));
    reply->pT = usualWait;
    // Sent in every case, so a refusal reaches the captain too, with its code in `r`.
    request.reply(reply);
    if (reply->r != DONE) return;
    const Ref<BgSdMtB> news = make<BgSdMtB>();
    news->pT = usualWait;
    // The other members are also told before the search begins, so that news of a match can't
    // overtake this message.
    Squads::of(world).tell(*squad, news, request.player.get());
    Squads::of(world).search(squad);
}

void cancelMatch(World& world, const Request& request) {
    constexpr int32_t tooLate = 1;
    const Ref<Squad> squad = squadOf(world, request);
    const Ref<ClSdMtR> reply = make<ClSdMtR>();
    // Once the search is over there is nothing to cancel, and the captain gets `tooLate`. The same
    // code goes to members who aren't captain.
    const bool may = squad && squad->search && squad->isCaptain(*request.player);
    reply->r = world.refusal(ClSdMtR::serverletName).value_or(may ? DONE : tooLate);
    // As in prepare, `may` guards the use of the squad, whatever code the server gave.
    if (reply->r == DONE && may) Squads::of(world).stopSearch(*squad, request.player.get());
    request.reply(reply);
}

} // namespace

// Some handlers are added under the type of their reply, others under that of the request.
// quickJoin, for example, is added under JsdR but reads a QJSd, so the type here doesn't show what
// a handler reads.
void addSquads(Answers& answers) {
    answers.add(servletOf<EtBgtR>(), enterZone);
    answers.add(servletOf<TSdsR>(), listSquad);
    answers.add(servletOf<JsdR>(), quickJoin);
    answers.add(servletOf<JSd>(), joinSquad<JSd>);
    answers.add(servletOf<AplBInvt>(), joinSquad<AplBInvt>);
    answers.add(servletOf<LvSdR>(), leave);
    answers.add(servletOf<BTKick>(), kick);
    answers.add(servletOf<InvBTmtRe>(), membersOnline);
    answers.add(servletOf<InvBTmtI>(), invite);
    answers.add(servletOf<SdPrpRe>(), prepare);
    answers.add(servletOf<BgSdMtR>(), beginMatch);
    answers.add(servletOf<ClSdMtR>(), cancelMatch);
}

} // namespace qm::sample
