/*
 * Sets up running battles for tests, largely through the messages that clients send. RoomBattles
 * starts a server on a scripted net, puts players into room 1 and gives each a line to the lobby
 * and a second one to the battle. The lists lobby and fight run in parallel, so an index means the
 * same player in both; begin has to come before the helpers that shoot or plant, as these speak
 * through fight. BattlesWithResidents adds fighters without lines straight to the room and its
 * battle, so they appear in neither list.
 */
#pragma once
#include "platform/core/Text.h"
#include "platform/loop/Clock.h"
#include "sample/battle/Battle.h"
#include "sample/Catalogue.h"
#include "sample/People.h"
#include "sample/SampleServer.h"
#include "tests/sample/Line.h"
#include "zgamenet/logicServerData/Battle.h"
#include "zgamenet/logicServerData/BattleObjects.h"
#include "zgamenet/logicServerData/BattleStart.h"
#include "zgamenet/logicServerData/Evil.h"
#include "zgamenet/logicServerData/Hall.h"
#include "zgamenet/logicServerData/Hit.h"
#include "zgamenet/logicServerData/Login.h"
#include "zgamenet/logicServerData/Room.h"
#include "zgamenet/logicServerData/Servlet.h"
#include "znet/relay/ScriptedNet.h"

#include <gmock/gmock.h>

namespace qm::sample {

/// Players in a room whose battle begins, on one side and the other in turn.
struct RoomBattles : testing::Test {
    RoomBattles() {
        loadCatalogue(std::getenv("CONTENT_DIR"));
        net->use();
        server->start();
        // Otherwise the server could fill a battle with residents of its own, and a test would no
        // longer know who fights.
        server->world.opponents = false;
    }
    void begin(int32_t mode, int32_t winRule, int32_t players = 2, int32_t map = 2) {
        Room& room = server->world.rooms[1];
        room.id = 1;
        room.settings = make<CreateRoom>();
        room.settings->mN = mode;
        room.settings->mid = map;
        room.settings->wR = winRule;
        room.settings->wT = 1;
        room.settings->tT = 600;
        room.settings->pMN = 8;
        while (static_cast<int32_t>(lobby.size()) < players) enterRoom();
        // The room must be full before this, since the call to battle that it brings to each lobby
        // line is what enter reads.
        lobby[0]->tell(servletOf<BeginBattle>());
        for (const Ref<Line>& line : lobby) enter(*line);
        for (const Ref<Line>& battle : fight) battle->tell(BattleBeginState::servletName);
    }
    Ref<Player> enterRoom() {
        const Ref<Line> line = lobby.emplace_back(make<Line>(clock, at(0)));
        const Ref<Player> player = server->world.byBroadcastId(line->link->getBroadcastID());
        player->account = "player" + toText(lobby.size());
        player->data = make<LoginRe>();
        player->data->n = player->account;
        player->room = 1;
        // The size already counts the new line, so the first player gets side 1, the second side
        // 2, the third side 1 again.
        player->side = lobby.size() % 2 == 0 ? 2 : 1;
        player->ready = true;
        server->world.rooms[1].players.push_back(player);
        return player;
    }
    void enter(const Line& from) {
        const Ref<Line> battle = fight.emplace_back(make<Line>(clock, at(2)));
        Ref<JoinLadderBattle> entry = make<JoinLadderBattle>();
        entry->a = from.last<JoinRoomBattleInfo>()->a;
        battle->tell(servletOf<JoinLadderBattle>(), entry);
    }
    /// One more, while it runs.
    Ref<Line> join(int32_t side) {
        // This overrides the side that enterRoom gives by turn, and has to happen before he asks
        // to join the battle.
        enterRoom()->side = side;
        lobby.back()->tell("PlayerJoinBattle");
        enter(*lobby.back());
        fight.back()->tell(BattleBeginState::servletName);
        return fight.back();
    }
    std::string at(size_t channel) const { return "localhost:" + toText(server->channels[channel].port); }
    int32_t bid(size_t player) const { return toInt32(fight[player]->link->getBroadcastID()); }
    /// Index of the first infected player.
    size_t infected() const {
        constexpr int32_t mother = 3;
        // Each line up to the mother's must have heard a ChangeType. If nobody is the mother, at()
        // throws at the end of the list.
        size_t player = 0;
        while (fight.at(player)->last<ChangeType>()->type != mother) ++player;
        return player;
    }

    void shoot(size_t shooter, size_t target, int32_t damage, const char* part = "body") {
        shootAt(shooter, bid(target), damage, part);
    }
    // Takes a broadcast id rather than an index, so residents, who have no line, can be hit as
    // well. The shooter is told by the line that the message goes through.
    void shootAt(size_t shooter, int32_t target, int32_t damage, const char* part = "body") {
        Ref<HitOne> hit = make<HitOne>();
        hit->id = target;
        hit->hiW = part;
        hit->hiT = "cha";
        hit->wID = "305";
        hit->dmgHp = damage;
        BulletHit shot;
        shot.fID = target; // whatever a client claims
        shot.hPR = List<Ref<HitOne>>::of({hit});
        fight[shooter]->tell(BulletHit::servletName, shot.encode());
    }
    void slay(size_t shooter, int32_t monster, const char* part = "body", const char* weapon = "305") {
        Ref<HitOne> hit = make<HitOne>();
        hit->id = monster;
        hit->hiT = "mon";
        hit->hiW = part;
        hit->wID = weapon;
        hit->dmgHp = 10'000;
        BulletHit shot;
        shot.hPR = {hit};
        fight[shooter]->tell(BulletHit::servletName, shot.encode());
    }
    /// Where they have begun their lives, as the first one has heard it.
    std::vector<Vector3> births() const {
        // A later birth overwrites an earlier one, so the latest counts. Who hasn't been born yet
        // keeps a default place.
        std::vector<Vector3> places(fight.size());
        for (const Value& message : fight[0]->heard)
            if (const Ref<PlayerReborn> birth = message.as<PlayerReborn>())
                for (size_t i = 0; i < fight.size(); ++i)
                    if (birth->bid == bid(i)) places[i] = {double(birth->x), double(birth->y), double(birth->z)};
        return places;
    }
    /// In his first life.
    void plantBomb(size_t player, const Vector3& place) {
        DiscardWeapon plant;
        plant.wId = 1000;
        plant.x = place.x, plant.y = place.y, plant.z = place.z;
        plant.doPick = 4;
        plant.lc = 1;
        fight[player]->tell(DiscardWeapon::servletName, plant.encode());
    }
    void bomb(size_t player, int32_t state) {
        C4Request request;
        request.state = state;
        fight[player]->tell(C4Request::servletName, request.encode());
    }

    // The order matters: members are made from top to bottom and destroyed in reverse. The server
    // takes the net in its options, and the lines go before the server and the clock that they
    // use.
    StepClock clock;
    Ref<ScriptedNet> net = make<ScriptedNet>();
    Ref<SampleServer> server = make<SampleServer>(SampleServer::Options{{}, net});
    std::vector<Ref<Line>> lobby, fight;
};

/// Players, and residents who join them.
struct BattlesWithResidents : RoomBattles {
    Ref<Fighter> resident(int32_t side) {
        Room& room = server->world.rooms.at(1);
        const Ref<Player> player = room.players.emplace_back(make<Player>());
        // The size counts the newcomer, so beside one player the first resident gets -9002 and the
        // next -9003. The ids stay distinct as long as nobody leaves the room between two calls.
        player->residentId = -9000 - toInt32(static_cast<double>(room.players.size()));
        player->account = "resident" + toText(player->residentId);
        // The qualifier is needed because this method's own name hides the free function.
        player->data = sample::resident(player->account, 10);
        player->side = side;
        const Ref<Battle> battle = server->world.battles.at(1);
        battle->invite(player);
        return battle->fighterOf(player);
    }
};

} // namespace qm::sample
