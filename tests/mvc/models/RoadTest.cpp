/*
 * Runs the client's login, hall and room code against a sample server that lives in the same
 * process and is reached through `server->world`. A request leaves through a proxy or a
 * notification, and its answer takes effect while the shared clock is advanced; the tests then
 * read the proxies and the notifications collected by `told()`. A second player on a link of his
 * own uses the same clock and server, so what one side does reaches the other as a broadcast. The
 * steps build on each other: connect, log in, enter the hall, then create or join a room.
 */
#include "constants/SceneStateConstants.h"
#include "Lobby.h"
#include "mvc/models/channel/ChannelProxy.h"
#include "mvc/models/hall/HallProxy.h"
#include "mvc/models/login/LoginProxy.h"
#include "mvc/models/regsiter/RegsiterProxy.h"
#include "mvc/models/room/RoomProxy.h"
#include "mvc/ui/hall/HallMediator.h"
#include "mvc/ui/LogicMediatorManager.h"
#include "mvc/ui/login/LoginMediator.h"
#include "mvc/vo/player/PackageVO.h"
#include "mvc/vo/player/PlayerBattleVO.h"
#include "mvc/vo/room/RoomSetVO.h"
#include "mvc/vo/room/RoomVO.h"
#include "sample/Residents.h"
#include "zgamenet/logicServerData/Hall.h"
#include "zgamenet/logicServerData/Login.h"
#include "zgamenet/logicServerData/Room.h"
#include "zgamenet/logicServerData/Root.h"
#include "zgamenet/logicServerData/Servlet.h"
#include "znet/ZNetSocketManagerFactory.h"

using testing::Contains;
using testing::ElementsAre;

namespace qm {
namespace {

/// Another player, who plays by requests alone.
struct Other : Object {
    // The listener goes on before `init`, so nothing the link reports while connecting is missed.
    // Login, channel and hall are then asked for in the same order as the client's own steps, and
    // the hall is number 1, where `enterHall` takes Ada too. The aid "bea-0" is what later shows
    // up as the player name "bea".
    explicit Other(Lobby& lobby) : lobby(lobby) {
        link->addEventListener(IZNetSocketManager::NOTIFY, bind(this, &Other::hear));
        link->init("rtmfp://localhost:1931", "");
        lobby.clock.advance(100);
        Ref<PlayerLogin> login = make<PlayerLogin>();
        login->pID = make<UserID>();
        login->pID->aid = "bea-0";
        ask(login);
        ask(make<Refresh>(ChannelProxy::CHANNEL_FREE, 0));
        Ref<EnterHall> hall = make<EnterHall>();
        hall->hID = 1;
        ask(hall);
    }
    // The request type alone picks the servlet at the end of the address. Advancing 20 ms lets the
    // answer and its broadcasts arrive, so a test can check Ada's side right after the call.
    template <class Request>
    void ask(const Ref<Request>& request) {
        link->notifyServer(std::string("http://0/") + servletOf<Request>(), request);
        lobby.clock.advance(20);
    }
    // Keeps just the type name of the first item, enough to tell that a broadcast such as
    // "SetRoomRe" has come.
    void hear(ZNetSocketManagerServerNotificationEvent& event) { heard.push_back(event.data[0].typeName()); }

    Lobby& lobby;
    Ref<IZNetSocketManager> link = ZNetSocketManagerFactory::getZNetSocketManager();
    std::vector<std::string> heard;
};

/// Against the sample server's own answers.
struct Road : Lobby {
    // Doesn't assert success, as some tests log in to be refused; they look at `loginResult` or
    // `told()` afterwards.
    void logIn(const std::string& account, const std::string& password = "secret") {
        LogicMediatorManager::instance().createMediator<LoginMediator>(LoginMediator::NAME);
        model<LoginProxy>()->checkPlayer(account, password, 0);
        clock.advance(100);
    }
    void enterHall() {
        ChannelProxy& channels = *model<ChannelProxy>();
        LogicMediatorManager::instance().createMediator<HallMediator>(HallMediator::NAME);
        channels.channelType = ChannelProxy::CHANNEL_FREE;
        // Each step waits for the one before: the zone is entered once the channel is joined, and
        // hall 1 is joined once the zone is entered. The 500 ms below have to cover the whole
        // chain.
        channels.joinInHall(ChannelProxy::CHANNEL_FREE,
                            [&] { ZNetManager::instance().enterHallZone([&] { channels.joinHall(1, {}); }, {}); });
        clock.advance(500);
        ASSERT_EQ(channels.channelIndex, 1);
        model<HallProxy>()->matchRoom();
        clock.advance(100);
    }
    Ref<RoomSetVO> settings() {
        Ref<RoomSetVO> settings = make<RoomSetVO>();
        settings->roomName = "Ada's";
        settings->playerNum = 10;
        return settings;
    }
    Ref<RoomProxy> room = model<RoomProxy>();
};

TEST_F(Road, FromTheLoginToTheStartOfABattle) {
    connect();
    logIn("ada");
    EXPECT_THAT(told(), Contains("MOBILE_SHOW_HOME_VIEW_AFTER_LOGIN"));
    EXPECT_EQ(QMGameEngine::s().chaPlayer->tutorialStep, 17);

    enterHall();
    // Counted before Ada has a room, to serve as the base for both counts at the end.
    const int residents = model<HallProxy>()->_matchRooms.size();
    EXPECT_GE(residents, 10);
    EXPECT_EQ(model<LoginProxy>()->loginResult->his.size(), 6);

    facade.sendNotification(Names::MOBILE_CREATE_ROOM, settings());
    clock.advance(100);
    ASSERT_TRUE(room->room);
    SceneStateConstants::setState(SceneStateConstants::MOBILE_ROOM_STATE);

    Ref<Other> bea = make<Other>(*this);
    Ref<JoinRoom> join = make<JoinRoom>();
    join->rID = room->room->id;
    bea->ask(join);
    ASSERT_EQ(room->players.size(), 2);
    // A reference to the list's own entry: the readiness and the change of side below must show up
    // in this same object, without fetching it again.
    const PlayerBattleVO& guest = *room->players.getValueAtIndex(1);
    EXPECT_EQ(guest.player->name, "bea");
    EXPECT_EQ(guest.team, 2);
    Ref<PlayerPrepare> ready = make<PlayerPrepare>();
    ready->pp = 1;
    bea->ask(ready);
    EXPECT_EQ(guest.status, 1);
    Ref<SelectTeam> side = make<SelectTeam>();
    side->sd = 1;
    bea->ask(side);
    EXPECT_EQ(guest.team, 1);

    room->setRoom(7, 1);
    clock.advance(100);
    EXPECT_EQ(room->room->mode->isBalanceOpen, 1);
    EXPECT_THAT(bea->heard, Contains("SetRoomRe"));

    // Empties the log, so that the exact list below holds what the start of the battle caused and
    // nothing earlier.
    told();
    // A refusal is used up by the next request of that servlet. Code 0 makes the start fail with a
    // tip, and the room stays open.
    server->world.refusals[BeginBattle::serverletName] = 0;
    room->startGame();
    clock.advance(100);
    EXPECT_THAT(told(), ElementsAre("DISPOSE_LOAD_VIEW", "SHOW_TIP_VIEW start_game_error"));

    // The host goes while a guest remains, so the room passes to Bea and still counts: residents
    // plus one.
    room->leaveRoom();
    clock.advance(100);
    EXPECT_FALSE(room->room);
    EXPECT_THAT(bea->heard, Contains("PlayerLeaveRoomRe"));
    facade.sendNotification(Names::MATCH_ROOM_VIEW);
    clock.advance(100);
    EXPECT_EQ(model<HallProxy>()->_matchRooms.size(), residents + 1) << "the guest is the host now";
    // Once Bea's link is closed nobody is left in the room. The test doesn't ask for the list
    // again; it has to renew itself within these 10.1 seconds.
    bea->link->close();
    clock.advance(10'100);
    EXPECT_EQ(model<HallProxy>()->_matchRooms.size(), residents);
}

/// With one client a room can be inherited, and visitors kicked.
TEST_F(Road, ResidentsLeaveTheirRoomToWhoIsReady) {
    connect();
    logIn("ada");
    enterHall();
    const std::vector<Ref<RoomVO>> rooms = model<HallProxy>()->_matchRooms.items();
    const Ref<RoomVO> theirs = *std::ranges::find(rooms, "刀锋对决", [](auto& one) { return one->name; });
    room->joinRoom(theirs, [] {});
    clock.advance(100);
    // At least three are needed for what follows: of 3, the host leaves after Ada is ready, making
    // 2, and Ada, now host, kicks one, making 1.
    const int together = room->players.size();
    ASSERT_GE(together, 3);
    EXPECT_FALSE(room->room->isHost);
    room->ready(1);
    clock.advance(100);
    EXPECT_TRUE(room->room->isHost);
    EXPECT_EQ(room->players.size(), together - 1);
    room->kickPlayer(room->players.getValueAtIndex(0));
    clock.advance(100);
    EXPECT_EQ(room->players.size(), together - 2);
    // Called on the world directly instead of waiting for visitors. Eight rounds fill the room to
    // 6 and no further.
    for (int i = 0; i < 8; ++i) sample::visitRooms(server->world);
    clock.advance(100);
    EXPECT_EQ(room->players.size(), 6) << "three on each side, as there are places";
    EXPECT_EQ(room->players.getValueAtIndex(5)->status, 1);
}

TEST_F(Road, EveryRefusalLeavesThePlayerAbleToGoOn) {
    connect();
    // Holds for one request, so the same call made again gets the server's normal answer.
    auto refuse = [&](const char* servlet, int32_t code) { server->world.refusals[servlet] = code; };
    refuse("PlayerLogin", 3);
    logIn("ada");
    EXPECT_FALSE(model<LoginProxy>()->loginResult);
    logIn("ada");
    logIn("ada", "wrong");
    EXPECT_THAT(told(), Contains("LOGIN_RESULT 126"));
    logIn("ada");

    enterHall();
    refuse("CreateRoom", 126);
    // The first pass uses up the refusal and shows the tip; the second sends the same request and
    // opens the room.
    for (const char* expected : {"SHOW_TIP_VIEW data_er", "SHOW_ROOM"}) {
        told();
        facade.sendNotification(Names::MOBILE_CREATE_ROOM, settings());
        clock.advance(100);
        EXPECT_THAT(told(), Contains(expected));
    }
}

TEST_F(Road, AnInvitationLeadsStraightIntoTheRoom) {
    connect();
    Ref<Other> bea = make<Other>(*this); // whose hall has the rooms of its residents
    auto& hub = QMGameEngine::s();
    // Set before the login, which then leads to hall and room without a call of `enterHall`.
    PreLoader::s().isInvite = true;
    hub.channeltype = ChannelProxy::CHANNEL_FREE;
    hub.hallid = 1;
    // The missing room 999 goes first, while the player list is still empty; the existing room
    // then fills it with 4.
    for (bool exists : {false, true}) {
        hub.roomid = exists ? server->world.rooms.begin()->first : 999;
        told();
        logIn("ada");
        clock.advance(1000);
        EXPECT_THAT(told(), Contains(exists ? "INVITE_STEP 2" : "INVITE_STEP 3"));
        EXPECT_EQ(room->players.size(), exists ? 4 : 0);
    }
}

TEST_F(Road, ANewAccountGetsItsCharacter) {
    connect();
    model<RegsiterProxy>()->validCheck("cyrus", "secret");
    clock.advance(100);
    EXPECT_THAT(told(), Contains("GO_CREAHI"));
    // The same account again: the first call has registered it, so this one is turned down as a
    // repeat.
    model<RegsiterProxy>()->validCheck("cyrus", "secret");
    clock.advance(100);
    EXPECT_THAT(told(), Contains("REG_REPEAT"));
}

} // namespace
} // namespace qm
