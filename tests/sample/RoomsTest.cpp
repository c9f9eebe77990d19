/*
 * Checks how rooms fill, empty and change hands while players and residents come and go, before,
 * during and after battles. A guest is a player with a line to the lobby and, once load has
 * answered the call to battle, a second line to the battle. Tests send the requests of a client
 * and then compare the server's room with what the lines have heard. Residents come and go when
 * visitRooms runs, which visit calls directly, or when a battle begins, so a test decides how many
 * passes take place between two steps.
 */
#include "sample/answers/Rooms.h"
#include "constants/ProtocolConstants.h"
#include "mvc/vo/room/RoomMode.h"
#include "sample/battle/Battle.h"
#include "sample/Catalogue.h"
#include "sample/People.h"
#include "sample/Residents.h"
#include "sample/SampleServer.h"
#include "sample/Storehouse.h"
#include "tests/sample/Line.h"
#include "zgamenet/logicServerData/Battle.h"
#include "zgamenet/logicServerData/BattleStart.h"
#include "zgamenet/logicServerData/Friend.h"
#include "zgamenet/logicServerData/Goods.h"
#include "zgamenet/logicServerData/Hall.h"
#include "zgamenet/logicServerData/Invite.h"
#include "zgamenet/logicServerData/Login.h"
#include "zgamenet/logicServerData/Player.h"
#include "zgamenet/logicServerData/Room.h"
#include "zgamenet/logicServerData/Root.h"
#include "zgamenet/logicServerData/Servlet.h"
#include "zgamenet/logicServerData/Warehouse.h"
#include "znet/relay/ScriptedNet.h"

#include <gmock/gmock.h>

#include <list>

namespace qm::sample {
namespace {

constexpr int32_t PLAIN = 2, BY_INVITATION = 1; // ways into a room

/// Players who create rooms and come into them, and the residents there.
struct Rooms : testing::Test {
    // Unlike in RoomBattles, world.opponents keeps its initial value, so a battle begun alone is
    // filled with residents unless a test switches that off.
    Rooms() {
        loadCatalogue(std::getenv("CONTENT_DIR"));
        net->use();
        server->start();
    }
    struct Guest {
        Ref<Line> line;
        Ref<Player> player;
        Ref<Line> battle;
    };
    // Login is skipped: the player is found by the id of his fresh link and given his account and
    // data by hand. The returned reference stays good while more guests come, because the list
    // doesn't move its elements.
    Guest& guest() {
        const Ref<Line> line = make<Line>(clock, at(0));
        const Ref<Player> player = server->world.byBroadcastId(line->link->getBroadcastID());
        player->account = "player" + toText(static_cast<uint64_t>(guests.size()));
        player->data = resident(player->account, 10);
        player->hall = 1, player->channel = 2;
        return guests.emplace_back(Guest{line, player, {}});
    }
    // Brings a guest of its own as host, who is then guests.back(), and guests.front() in a test
    // that creates its room first. If the server refuses the room, at() throws.
    Room& create(int32_t mode, int32_t places, const char* password = "") {
        Ref<CreateRoom> settings = make<CreateRoom>();
        settings->mN = mode;
        settings->mid = 7;
        settings->wT = 5;
        settings->tT = 600;
        settings->pMN = places;
        settings->ia = 1;
        settings->pwd = {password};
        const Guest& host = guest();
        host.line->tell(servletOf<CreateRoom>(), settings);
        return server->world.rooms.at(host.player->room);
    }
    // Success is read from the player's room on the server and not from an answer.
    bool enter(const Guest& one, const Room& room, int32_t way = PLAIN) {
        Ref<JoinRoom> wanted = make<JoinRoom>();
        wanted->rID = room.id;
        wanted->inv = way;
        one.line->tell(JoinRoom::serverletName, wanted);
        return one.player->room == room.id;
    }
    void visit(int times) {
        for (int i = 0; i < times; ++i) visitRooms(server->world);
        clock.advance(50);
    }
    void set(const Guest& host, int32_t type, int32_t value) {
        Ref<SetRoom> wish = make<SetRoom>();
        wish->type = type;
        wish->vs = value;
        host.line->tell(SetRoom::serverletName, wish);
    }
    void getReady(const Guest& one) {
        Ref<PlayerPrepare> wanted = make<PlayerPrepare>();
        wanted->pp = 1;
        one.line->tell(PlayerPrepare::serverletName, wanted);
    }
    /// His client has been called to a battle.
    Ref<LdBgnRe> load(Guest& one) {
        // A new line replaces that of an earlier battle, so news from the last one can't be
        // mistaken for this one's. The lobby line must have heard JoinRoomBattleInfo before.
        one.battle = make<Line>(clock, at(2));
        Ref<JoinLadderBattle> entry = make<JoinLadderBattle>();
        entry->a = one.line->last<JoinRoomBattleInfo>()->a;
        one.battle->tell(servletOf<JoinLadderBattle>(), entry);
        return one.battle->last<LdBgnRe>();
    }
    std::string at(size_t channel) const { return "localhost:" + toText(server->channels[channel].port); }
    // Whoever isn't on side 1 is counted for the second: five players with three on side 1 give 3
    // and 2.
    static std::pair<int, int> sides(const Room& room) {
        const auto first = static_cast<int>(std::ranges::count(room.players, 1, &Player::side));
        return {first, static_cast<int>(room.players.size()) - first};
    }
    // Players have a residentId of 0, so the rest are residents.
    static int residentsIn(const Room& room) {
        return static_cast<int>(room.players.size()) -
               static_cast<int>(std::ranges::count(room.players, 0, &Player::residentId));
    }

    StepClock clock;
    Ref<ScriptedNet> net = make<ScriptedNet>();
    Ref<SampleServer> server = make<SampleServer>(SampleServer::Options{{}, net});
    std::list<Guest> guests;
};

TEST_F(Rooms, WhenTheHostLeavesAPlayerSucceedsHim) {
    const Room& room = create(RoomMode::TEAM, 8);
    // Copied, so that the room can be looked up by id before the reference to it is used again.
    const int32_t id = room.id;
    visit(4);
    const Guest &bea = guest(), &cy = guest();
    ASSERT_TRUE(enter(bea, room) && enter(cy, room));
    // A resident is next in line behind the host. Without him the test couldn't show that
    // residents are passed over.
    ASSERT_NE(room.players[1]->residentId, 0);
    guests.front().line->tell(servletOf<PlayerLeaveRoom>());
    ASSERT_TRUE(server->world.rooms.contains(id));
    EXPECT_EQ(room.players.front(), bea.player) << "residents begin no battles";
    EXPECT_EQ(cy.line->last<PlayerLeaveRoomRe>()->oID, bea.player->battleId());
    const Ref<Player> last = room.players.back();
    leaveRoom(server->world, cy.player);
    EXPECT_EQ(room.players.front(), bea.player);
}

TEST_F(Rooms, ABattleStartedAloneIsFilledWithResidents) {
    // The last number is how many fight, the host included. Twelve places for teams are filled to
    // 8 only, and a password or switched-off opponents leave the host alone.
    const struct {
        int32_t mode, places;
        const char* password;
        bool opponents;
        int fighters;
    } cases[] = {{RoomMode::TEAM, 12, "", true, 8},    {RoomMode::DUEL, 2, "", true, 2},
                 {RoomMode::SURVIVAL, 4, "", true, 4}, {RoomMode::PERSONAL, 6, "", true, 6},
                 {RoomMode::TEAM, 8, "key", true, 1},  {RoomMode::TEAM, 8, "", false, 1}};
    for (const auto& c : cases) {
        SCOPED_TRACE(c.mode);
        server->world.opponents = c.opponents;
        const Room& room = create(c.mode, c.places, c.password);
        Guest& host = guests.back();
        host.line->tell(servletOf<BeginBattle>());
        // An odd one goes to side 1: 8 fighters give 4 and 4, and a host alone gives 1 and 0.
        EXPECT_EQ(sides(room), std::pair((c.fighters + 1) / 2, c.fighters / 2));
        const Ref<LdBgnRe> battle = load(host);
        ASSERT_TRUE(battle);
        // Sets drop duplicates, so their sizes reach the number of fighters only if no address,
        // name or id occurs twice.
        std::set<std::string> addresses, names;
        std::set<int32_t> ids;
        for (const Ref<LdBgnReI>& one : battle->brs.items()) {
            addresses.insert(one->p2pID);
            names.insert(one->n);
            ids.insert(one->bID);
        }
        EXPECT_THAT((std::vector{addresses.size(), names.size(), ids.size()}), testing::Each(c.fighters));
    }
}

TEST_F(Rooms, ResidentsLeaveAsPlayersEnterAndKeepSidesEven) {
    const Room& room = create(RoomMode::TEAM, 12);
    // The host and 7 residents make 8, and each player who enters takes the place of one resident
    // until 8 players are alone. The ninth makes the sides uneven, so one resident comes back and
    // they are 10.
    for (const int residents : {7, 6, 5, 4, 3, 2, 1, 0, 1}) {
        visit(7);
        EXPECT_EQ(residentsIn(room), residents);
        EXPECT_EQ(sides(room), std::pair((residents + static_cast<int>(guests.size()) + 1) / 2,
                                         (residents + static_cast<int>(guests.size())) / 2));
        ASSERT_TRUE(enter(guest(), room));
        // Twice the players on side 1 less all players is the difference between the sides: 3 of 5
        // give 6 - 5 = 1. Residents are left out, so the players alone must be spread evenly.
        EXPECT_LE(std::abs(std::ranges::count_if(guests, [](auto& one) { return one.player->side == 1; }) * 2 -
                           std::ssize(guests)),
                  1);
    }
}

TEST_F(Rooms, SixResidentsHaveSixDifferentFigures) {
    Room& room = create(RoomMode::TEAM, 8);
    const auto looks = [&room] {
        std::set<int32_t> looks;
        for (const Ref<Player>& player : room.players)
            if (player->residentId) looks.insert(player->data->amid);
        return looks.size();
    };
    visit(7);
    ASSERT_EQ(residentsIn(room), 7);
    // Seven residents share six figures, so exactly one figure is seen twice.
    EXPECT_EQ(looks(), 6);
    std::set<int32_t> guns;
    for (const Ref<Player>& player : room.players) guns.insert(Storehouse::of(*player).goods->wps.get(0)->id);
    EXPECT_EQ(guns.size(), 5);
    // Taken out of the list directly. Index 2 is a resident, as the host is at 0, and the one who
    // comes for him must again leave six figures among seven.
    room.players.erase(room.players.begin() + 2);
    visit(1);
    EXPECT_EQ(looks(), 6) << "who comes later, too";
}

TEST_F(Rooms, ResidentsBalanceFriendsOnOneSide) {
    Room& room = create(RoomMode::TEAM, 8);
    room.settings->ib = 1;
    visit(3);
    const auto choose = [&](const Guest& one, int32_t side) {
        Ref<SelectTeam> wish = make<SelectTeam>();
        wish->sd = side;
        one.line->tell(SelectTeam::serverletName, wish);
        return one.player->side == side;
    };
    // After three rounds the host and his friends are 4 on side 1, and the residents have moved
    // over to make 4 on side 2.
    for (int i = 0; i < 3; ++i) {
        const Guest& friendly = guest();
        ASSERT_TRUE(enter(friendly, room));
        EXPECT_TRUE(choose(friendly, 1)) << i;
        visit(3);
        EXPECT_EQ(sides(room).first, sides(room).second) << i;
    }
    EXPECT_EQ(residentsIn(room), 4);
    // The room is full, but a resident gives way to the new player. Side 1 already has 4 of the 8
    // places, so he can't choose it.
    ASSERT_TRUE(enter(guest(), room));
    EXPECT_FALSE(choose(guests.back(), 1)) << "half of the places are a side's";
}

TEST_F(Rooms, ResidentsLeaveWhenTheHostReducesThePlaces) {
    Room& room = create(RoomMode::TEAM, 6);
    const Guest& host = guests.front();
    visit(5);
    ASSERT_EQ(room.players.size(), 6);
    set(host, 1, RoomMode::DUEL);
    EXPECT_EQ(room.settings->mN, RoomMode::DUEL);
    EXPECT_EQ(room.settings->pMN, 2);
    EXPECT_EQ(sides(room), std::pair(1, 1));
    // Two are in the room, yet 1 is published: the resident isn't counted, so the room doesn't
    // look full.
    EXPECT_EQ(infoOf(room)->pN, 1) << "clients don't even ask for a full one";
    set(host, 1, RoomMode::TEAM);
    // The number chosen at the start outlives the change to a duel, which had cut it to 2.
    EXPECT_EQ(room.settings->pMN, 6) << "as its host chose";
}

TEST_F(Rooms, APlayerReplacesTheResidentOfADuelInProgress) {
    const Room& room = create(RoomMode::DUEL, 2);
    Guest& host = guests.front();
    host.line->tell(servletOf<BeginBattle>());
    load(host);
    host.battle->tell(BattleBeginState::servletName);
    Guest& second = guest();
    ASSERT_TRUE(enter(second, room));
    second.line->tell("PlayerJoinBattle");
    EXPECT_EQ(load(second)->len, 2);
    EXPECT_EQ(residentsIn(room), 0);
    EXPECT_NE(host.player->side, second.player->side);

    // Clients fail when they hear of a fighter whom they don't know from the room, or of more players than places.
    std::vector<int> heard;
    // The host's news is put down as 1 when someone leaves the room, 2 when the new player enters
    // it and 3 when he joins the battle. The match is exact, so a missing, repeated or misplaced
    // message fails.
    for (const Value& message : host.line->heard)
        if (message.is<PlayerLeaveRoomRe>()) heard.push_back(1);
        else if (const auto news = message.as<JoinRoomBroadCast>(); news && news->bID == second.player->battleId())
            heard.push_back(2);
        else if (message.is<JoinBattlReB>()) heard.push_back(3);
    EXPECT_THAT(heard, testing::ElementsAre(1, 2, 3));
    EXPECT_FALSE(enter(guest(), room)) << "these are players";
}

TEST_F(Rooms, AResidentReplacesAnOpponentWhoLeaves) {
    const Room& room = create(RoomMode::DUEL, 2);
    ASSERT_TRUE(enter(guest(), room));
    Guest &stays = guests.front(), &goes = guests.back();
    getReady(goes);
    stays.line->tell(servletOf<BeginBattle>());
    load(stays);
    ASSERT_EQ(load(goes)->len, 2);
    for (const Guest& one : guests) one.battle->tell(BattleBeginState::servletName);
    goes.battle->tell("QuitLadderBattle");
    // The opponent has left the battle but not the room, so this pass must not bring a resident.
    // The next one may, after he has left the room as well.
    visit(1);
    EXPECT_FALSE(stays.battle->last<LdBgnReB>()) << "he keeps his place in the room";
    goes.line->tell(servletOf<PlayerLeaveRoom>());
    visit(1);
    const Ref<LdBgnReB> news = stays.battle->last<LdBgnReB>();
    ASSERT_TRUE(news);
    // In the battle's news the resident goes by the negative of his battleId.
    EXPECT_EQ(news->inf->bID, -room.players.back()->battleId());
    EXPECT_TRUE(stays.line->last<JoinBattlReB>());
}

TEST_F(Rooms, AResidentWhoReplacedAPlayerLeavesWhenThePlayerReturns) {
    const Room& room = create(RoomMode::TEAM, 12);
    ASSERT_TRUE(enter(guest(), room));
    for (int battle = 0; battle < 3; ++battle) {
        getReady(guests.back());
        guests.front().line->tell(servletOf<BeginBattle>());
        // Two players and six residents, in each of the three battles. Players leave one by one
        // below with a pass after each, and whoever stood in for them must be gone by the next
        // start, or the number would grow.
        EXPECT_EQ(room.players.size(), 8) << battle;
        for (Guest& one : guests) {
            load(one);
            one.battle->tell(BattleBeginState::servletName);
        }
        for (const Guest& one : guests) {
            one.battle->tell("QuitLadderBattle");
            visit(1);
        }
    }
    EXPECT_EQ(sides(room), std::pair(4, 4));
}

TEST_F(Rooms, AHostWhoLeftTheBattleCannotChangeItsRoom) {
    const Room& room = create(RoomMode::TEAM, 8);
    ASSERT_TRUE(enter(guest(), room));
    getReady(guests.back());
    // Being a reference, it also shows the battle line that load puts into the guest below.
    const Guest& host = guests.front();
    host.line->tell(servletOf<BeginBattle>());
    for (Guest& one : guests) {
        load(one);
        one.battle->tell(BattleBeginState::servletName);
    }
    host.battle->tell("QuitLadderBattle");
    set(host, 1, RoomMode::DUEL);
    EXPECT_TRUE(host.line->last<SetRoomReF>());
    EXPECT_EQ(room.settings->mN, RoomMode::TEAM);
    Ref<KickPlayer> dismissal = make<KickPlayer>();
    dismissal->kId = guests.back().player->battleId();
    host.line->tell(KickPlayer::serverletName, dismissal);
    // The dismissal must have no effect, just as the change of mode was refused.
    EXPECT_EQ(guests.back().player->room, room.id);
}

TEST_F(Rooms, PlayersCanJoinABattleOfResidentsInProgress) {
    // The channel 2 and the 1 match what guest() gives its players, so the late one can enter
    // these rooms.
    furnish(server->world, 2, 1);
    const auto running = std::ranges::find_if(
        server->world.rooms, [](const auto& entry) { return entry.second.fighting && entry.second.settings->ia; });
    ASSERT_NE(running, server->world.rooms.end());
    const size_t before = running->second.players.size();
    Guest& late = guest();
    ASSERT_TRUE(enter(late, running->second));
    late.line->tell("PlayerJoinBattle");
    const Ref<LdBgnRe> battle = load(late);
    ASSERT_TRUE(battle);
    EXPECT_EQ(battle->len, std::ssize(running->second.players));
    EXPECT_GT(battle->len, 4);

    late.battle->tell(BattleBeginState::servletName);
    late.battle->tell("QuitLadderBattle");
    late.line->tell(servletOf<PlayerLeaveRoom>());
    // He came into a running battle and left again, and the room has to be as full as before. With
    // no player in it, the battle of the residents goes on.
    EXPECT_EQ(running->second.players.size(), before);
    EXPECT_TRUE(running->second.fighting) << "they go on as before he came";
}

TEST_F(Rooms, PlayersReturningFromABattleSeeWhoIsReady) {
    server->world.opponents = false;
    const Room& room = create(RoomMode::TEAM, 8);
    enter(guest(), room);
    visit(7);
    Guest &slow = guests.front(), &quick = guests.back();
    getReady(quick);
    slow.line->tell(servletOf<BeginBattle>());
    for (Guest* one : {&slow, &quick}) {
        load(*one);
        one->battle->tell(BattleBeginState::servletName);
    }
    // One second more than the 600 s that create sets, so the battle ends by its time.
    clock.advance(601'000);
    ASSERT_TRUE(slow.line->last<RoomBattleOver>());
    quick.battle->link->close();
    // One player is back and ready, and a pass lets residents come, while the other still has his
    // battle line open. This is the state that he must be told of when he returns.
    getReady(quick);
    visit(1);
    // Cleared so that the names gathered below come from news that he hears on his return and not
    // from before.
    slow.line->heard.clear(); // he still looks at the results
    slow.battle->link->close();
    clock.advance(50);
    std::set<int32_t> ready;
    for (const Value& message : slow.line->heard)
        if (const auto news = message.as<PlayerPrepareRe>(); news && news->pp == 1) ready.insert(news->bID);
    std::set<int32_t> others;
    for (const Ref<Player>& player : room.players)
        if (player != slow.player) others.insert(player->battleId());
    // He must hear of everybody else in the room, and of more than the one player, so residents
    // are among them.
    EXPECT_EQ(ready, others);
    EXPECT_GT(others.size(), 1);
}

TEST_F(Rooms, AnInvitationOpensALockedRoomOnce) {
    const Room& room = create(RoomMode::TEAM, 8, "key");
    const Guest &host = guests.front(), &invited = guest(), &other = guest();
    Ref<Invite> invitation = make<Invite>();
    invitation->fids = List<Ref<UserID>>::of({make<UserID>()});
    invitation->fids.at(0)->aid = invited.player->account;
    host.line->tell(servletOf<Invite>(), invitation);
    // Claiming an invitation isn't enough for someone who has none, and the invited one can't come
    // in by the plain way either. His invitation is used up when he enters, so it doesn't bring
    // him back after he is sent away.
    EXPECT_FALSE(enter(other, room, BY_INVITATION));
    EXPECT_FALSE(enter(invited, room));
    EXPECT_TRUE(enter(invited, room, BY_INVITATION));
    Ref<KickPlayer> dismissal = make<KickPlayer>();
    dismissal->kId = invited.player->battleId();
    host.line->tell(KickPlayer::serverletName, dismissal);
    EXPECT_FALSE(enter(invited, room, BY_INVITATION));
}

TEST_F(Rooms, AnInvitedResidentReplacesAnotherOnTheHostsSide) {
    Room& room = create(RoomMode::TEAM, 8);
    const Guest& host = guests.front();
    visit(7);
    ASSERT_EQ(sides(room), std::pair(4, 4));
    people(server->world);
    const Ref<GetFriendList> question = make<GetFriendList>();
    question->fids = List<Ref<UserID>>::of();
    for (const Ref<Player>& neighbour : server->world.neighbours) question->fids.push(infoOf(*neighbour)->aid);
    // Asks the server anew with each call and returns the friends whom it lists, so comparing
    // sizes shows who is taken and who is about.
    const auto free = [&] {
        host.line->tell(servletOf<GetFriendList>(), question);
        return host.line->last<GetFriendListRe>()->gfi;
    };
    const auto before = free();
    ASSERT_GT(before.size(), 3);
    const Ref<Invite> invitation = make<Invite>();
    invitation->fids = List<Ref<UserID>>::of({before.at(0)->aid, before.at(1)->aid});
    host.line->tell(servletOf<Invite>(), invitation);
    // The room's id is captured by value because the last call comes after the host has left, when
    // the room may be gone.
    const auto isThere = [&, id = room.id](int32_t which) {
        const Ref<Player> one = person(server->world, before.at(which)->aid->aid);
        return one->room == id && one->side == host.player->side;
    };
    EXPECT_TRUE(isThere(0) && isThere(1));
    // Two residents came to the host's side, so two others had to leave it for the sides to stay
    // at 4 and 4.
    EXPECT_EQ(sides(room), std::pair(4, 4));
    EXPECT_EQ(free().size(), before.size() - 2);
    host.line->tell(servletOf<BeginBattle>());
    load(guests.front());
    EXPECT_TRUE(isThere(0) && isThere(1));
    host.line->tell("QuitLadderBattle");
    host.line->tell(servletOf<PlayerLeaveRoom>());
    EXPECT_FALSE(isThere(0));
    create(RoomMode::TEAM, 8);
    EXPECT_EQ(free().size(), before.size()) << "they are about again";
}

TEST_F(Rooms, SidesCannotBeChangedOnceTheBattleStarts) {
    const Room& room = create(RoomMode::TEAM, 8);
    const Guest& host = guests.front();
    host.line->tell(servletOf<BeginBattle>());
    const Ref<SelectTeam> wish = make<SelectTeam>();
    wish->sd = 2;
    host.line->tell(SelectTeam::serverletName, wish);
    // The request to begin is enough to fix the sides; no client has loaded the battle yet.
    EXPECT_EQ(host.player->side, 1);
    EXPECT_TRUE(host.line->last<SelectTeamReF>());
    EXPECT_EQ(sides(room), std::pair(4, 4));
}

TEST_F(Rooms, NoResidentHostsTwoRoomsOfAHall) {
    for (const int32_t channel : {2, 3}) {
        furnish(server->world, channel, 1);
        // A multiset keeps repeated names, so someone who hosts two rooms of a channel shows up
        // with a count of 2.
        std::multiset<std::string> hosts;
        for (const auto& [id, room] : server->world.rooms)
            if (room.channel == channel) hosts.insert(room.players.front()->data->n);
        EXPECT_GT(hosts.size(), 5);
        for (const std::string& host : hosts) EXPECT_EQ(hosts.count(host), 1) << host;
    }
}

TEST_F(Rooms, APlayerStillLoadingIsReleasedWhenTheBattleEnds) {
    server->world.opponents = false;
    create(RoomMode::TEAM, 8);
    Guest& host = guests.front();
    host.line->tell(servletOf<BeginBattle>());
    load(host);
    // He has loaded but not yet said that he is there. Taking out the one fighter ends the battle
    // while his client still prepares for it.
    leaveBattle(server->world, host.player);
    // Cleared so that an LdQBtl found below can only be the answer to the late message.
    host.battle->heard.clear();
    host.battle->tell(BattleBeginState::servletName);
    const Ref<LdQBtl> out = host.battle->last<LdQBtl>();
    ASSERT_TRUE(out);
    EXPECT_EQ(toText(out->bid), host.battle->link->getBroadcastID());
}

} // namespace
} // namespace qm::sample
