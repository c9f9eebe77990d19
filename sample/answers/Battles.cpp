#include "sample/Answers.h"
#include "sample/answers/Rooms.h"
#include "sample/battle/Battle.h"
#include "sample/battle/RoomOccasion.h"
#include "sample/Ladder.h"
#include "zgamenet/logicServerData/Battle.h"
#include "zgamenet/logicServerData/BattleStart.h"
#include "zgamenet/logicServerData/Room.h"
#include "zgamenet/logicServerData/Servlet.h"

// From a room into its battle, and out of it.
namespace qm::sample {

namespace {

constexpr int32_t IN_BATTLE = 2;

/// The host, and all who are ready.
void beginBattle(World& world, const Request& request) {
    constexpr int32_t begun = 5;
    Room* room = roomOf(world, request.player);
    auto refusal = world.refusal(BeginBattle::serverletName);
    if (!room || room->players.front() != request.player || room->fighting) refusal = 0;
    if (refusal) {
        Ref<BeginBattleReF> reply = make<BeginBattleReF>();
        reply->rlt = *refusal;
        return request.reply(reply);
    }
    room->fighting = true;
    const Ref<Battle> battle = world.battles[room->id] = newBattle(world, make<RoomOccasion>(world, *room));
    Ref<BeginBattleReB> news = make<BeginBattleReB>();
    news->rlt = begun;
    news->pss = List<Ref<PState>>::of();
    for (const Ref<Player>& player : room->players) {
        const bool goes = !player->links.empty() && (player->ready || player == request.player);
        Ref<PState> state = make<PState>();
        state->bID = player->battleId();
        state->pp = goes ? IN_BATTLE : 0;
        news->pss.push(state);
    }
    tellRoom(world, room->id, news);
    for (const Ref<Player>& player : std::vector(room->players))
        if (!player->links.empty() && (player->ready || player == request.player)) battle->invite(player);
}

void joinBattle(World& world, const Request& request) {
    Room* room = roomOf(world, request.player);
    auto battle = room ? world.battles.find(room->id) : world.battles.end();
    const auto refusal = world.refusal("PlayerJoinBattle");
    if (refusal || battle == world.battles.end() || request.player->battle) {
        Ref<JoinBattleReF> reply = make<JoinBattleReF>();
        reply->rlt = refusal.value_or(0);
        return request.reply(reply);
    }
    Ref<JoinBattlReB> news = make<JoinBattlReB>();
    news->bid = request.player->battleId();
    tellRoom(world, room->id, news);
    battle->second->invite(request.player);
}

/// On a link of its own, which nobody knows yet. The battle may have ended meanwhile.
void enter(World& world, const Request& request) {
    auto wanted = request.as<JoinLadderBattle>();
    for (const auto& [id, battle] : world.battles)
        if (Ref<Battle>(battle)->enter(wanted->a, request.link)) return;
    request.reply(nobody());
}

void begin(World& world, const Request& request) {
    if (const Ref<Battle> battle = battleOf(world, request.player)) battle->begin(request.player);
}

/// A battle that has ended meanwhile can be left, too. His client leaves the ladder's team with it.
void quit(World& world, const Request& request) {
    Ladder::of(world).leaveTeam(request.player);
    if (request.player->battle) return leaveBattle(world, request.player);
    Ref<LdQBtl> reply = make<LdQBtl>();
    reply->bid = toInt32(request.link->broadcastId);
    request.reply(reply);
}

} // namespace

void addBattles(Answers& answers) {
    answers.add(servletOf<BeginBattle>(), beginBattle);
    answers.add("PlayerJoinBattle", joinBattle);
    answers.add(servletOf<JoinLadderBattle>(), enter);
    answers.add(servletOf<BattleBeginState>(), begin);
    answers.add("QuitLadderBattle", quit);
}

} // namespace qm::sample
