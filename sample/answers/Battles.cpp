#include "sample/Answers.h"
#include "sample/answers/Rooms.h"
#include "sample/battle/Battle.h"
#include "sample/battle/RoomOccasion.h"
#include "sample/Ladder.h"
#include "sample/Residents.h"
#include "zgamenet/logicServerData/Battle.h"
#include "zgamenet/logicServerData/BattleStart.h"
#include "zgamenet/logicServerData/Hall.h"
#include "zgamenet/logicServerData/Room.h"
#include "zgamenet/logicServerData/Servlet.h"

#include <algorithm>

// Beginning, joining and leaving battles.
namespace qm::sample {

namespace {

constexpr int32_t IN_BATTLE = 2;

void beginBattle(World& world, Room& room, const std::vector<Ref<Player>>& fighters) {
    room.fighting = true;
    const Ref<Battle> battle = world.battles[room.id] = newBattle(world, make<RoomOccasion>(world, room));
    for (const Ref<Player>& player : fighters) battle->invite(player);
}

/// Begins a room's battle, with its host, all players who are ready, and the residents (the server's own players).
void startGame(World& world, const Request& request) {
    constexpr int32_t begun = 5;
    Room* room = roomOf(world, request.player);
    auto refusal = world.refusal(BeginBattle::serverletName);
    if (!room || room->players.front() != request.player || room->fighting) refusal = 0;
    if (refusal) {
        Ref<BeginBattleReF> reply = make<BeginBattleReF>();
        reply->rlt = *refusal;
        return request.reply(reply);
    }
    if (world.opponents) evenOut(world, *room, room->settings->pMN);
    std::vector<Ref<Player>> fighters;
    for (const Ref<Player>& player : room->players)
        if (player->residentId ? world.opponents : player->ready || player == request.player)
            fighters.push_back(player);
    Ref<BeginBattleReB> news = make<BeginBattleReB>();
    news->rlt = begun;
    news->pss = List<Ref<PState>>::of();
    for (const Ref<Player>& player : room->players) {
        Ref<PState> state = make<PState>();
        state->bID = player->battleId();
        state->pp = std::ranges::count(fighters, player) > 0 ? IN_BATTLE : 0;
        news->pss.push(state);
    }
    tellRoom(world, room->id, news);
    beginBattle(world, *room, fighters);
}

/// Sends a player into his room's current battle. A battle between residents (the server's own players) only seems to
/// run, and is created when the first player joins.
void joinBattle(World& world, const Request& request) {
    Room* room = roomOf(world, request.player);
    const auto refusal = world.refusal("PlayerJoinBattle");
    if (refusal || !room || !room->fighting || request.player->battle) {
        Ref<JoinBattleReF> reply = make<JoinBattleReF>();
        reply->rlt = refusal.value_or(0);
        return request.reply(reply);
    }
    if (!world.battles.contains(room->id)) beginBattle(world, *room, fightersIn(world, *room));
    goToBattle(world, *room, request.player);
    evenOut(world, *room);
}

/// Connects a client with its battle, unless that has ended. The request comes by a new link, so only its entry code
/// (`a`) tells which player it is.
void enter(World& world, const Request& request) {
    auto wanted = request.as<JoinLadderBattle>();
    for (const auto& [id, battle] : world.battles)
        if (Ref<Battle>(battle)->enter(wanted->a, request.link)) return;
    request.reply(nobody());
}

/// Makes the client close the battle that it shows or loads.
void tellOut(const Request& request) {
    Ref<LdQBtl> reply = make<LdQBtl>();
    reply->bid = toInt32(request.link->broadcastId);
    request.reply(reply);
}

void begin(World& world, const Request& request) {
    if (const Ref<Battle> battle = battleOf(world, request.player)) return battle->begin(request.player);
    tellOut(request); // the battle ended while he loaded it
}

/// Takes a player out of his battle, and out of his ladder team, which his client leaves together with the battle. If
/// the battle has already ended, his client is still told to close it, because it waits for that.
void quit(World& world, const Request& request) {
    Ladder::of(world).leaveTeam(request.player);
    if (request.player->battle) return leaveBattle(world, request.player);
    tellOut(request);
}

} // namespace

void goToBattle(World& world, const Room& room, const Ref<Player>& player) {
    Ref<JoinBattlReB> news = make<JoinBattlReB>();
    news->bid = player->battleId();
    tellRoom(world, room.id, news);
    world.battles.at(room.id)->invite(player);
}

void addBattles(Answers& answers) {
    answers.add(servletOf<BeginBattle>(), startGame);
    answers.add("PlayerJoinBattle", joinBattle);
    answers.add(servletOf<JoinLadderBattle>(), enter);
    answers.add(servletOf<BattleBeginState>(), begin);
    answers.add("QuitLadderBattle", quit);
}

} // namespace qm::sample
