/*
 * Drives the desktop room screen from both ends: messages are handed to say() as though the server
 * had sent them, and the driver clicks and presses keys as the player would. The checks then
 * compare the texts on the screen, the requests that went out and the notices that were sent.
 * asked() and told() hand over what has gathered since their last call, so a bare call throws away
 * what came before the step under test. The room, its settings and its players are the proxy's own
 * objects; tests may change them directly, but must then send UPDATE_ROOM_LIST to have the screen
 * follow.
 */
#include "battle/protocol/QMThreadProxy.h"
#include "constants/SceneStateConstants.h"
#include "mvc/models/room/RoomProxy.h"
#include "mvc/ui/room/MorvaneRoomItemView.h"
#include "mvc/ui/room/MorvaneRoomView.h"
#include "mvc/vo/player/PackageVO.h"
#include "mvc/vo/player/PlayerBattleVO.h"
#include "mvc/vo/room/RoomSetVO.h"
#include "mvc/vo/room/RoomVO.h"
#include "RoomTables.h"
#include "zgamenet/logicServerData/Hall.h"
#include "zgamenet/logicServerData/Room.h"
#include "zgamenet/logicServerData/Root.h"

using testing::Contains;
using testing::ElementsAre;
using testing::IsEmpty;

namespace qm {
namespace {

/// Ada has made a room, into which Bea and Cy have come.
struct DesktopRoom : RoomTables {
    // The order matters: the settings are complete before createRoom, the reply gives the room its
    // number, and only then can others join room 7. The room is taken from the proxy after the
    // reply, so that the tests hold the one it works with. The last call discards the requests
    // made on the way.
    DesktopRoom() {
        own.level = 12;
        settings->modeId = 0;
        settings->setModeName("团队对抗");
        settings->winRule = "杀敌数";
        settings->winTarget = 80;
        settings->playerNum = 12;
        settings->currentPlayerNum = 1;
        settings->isBalanceOpen = 1;
        settings->map = RoomConfig::instance().maps.getValue("gongdi");
        rooms->createRoom(settings);
        const auto created = make<CreateRoomRe>();
        created->rlt = 99;
        created->rId = 7;
        say(created);
        room = rooms->room;
        room->hID = 3;
        enter(-2, "七个字的玩家名", 1);
        enter(-3, "Cyrus the Great", 2);
        send(Names::SHOW_ROOM_ALL);
        asked();
    }
    // Side 1 stands on the left and side 2 on the right. The players who join have negative ids,
    // which keeps them apart from each other in the proxy's table.
    void enter(int32_t id, const std::string& name, int32_t side) {
        const auto news = make<JoinRoomBroadCast>();
        news->rID = 7;
        news->bID = id;
        news->sd = side;
        news->pID = make<UserID>();
        news->pID->aid = name;
        news->p2pID = name;
        news->p = make<CrmPlayerInfo>();
        news->p->n = name;
        news->p->l = 5;
        news->p->amid = 2501;
        news->p->tn = "远山";
        say(news);
    }
    // The second argument names who is host afterwards; passing the own id hands the room to this
    // player.
    void leave(int32_t id, int32_t host) {
        const auto news = make<PlayerLeaveRoomRe>();
        news->rlt = 99;
        news->bID = id;
        news->oID = host;
        say(news);
    }
    /// A guest in somebody's room.
    void becomeGuest() {
        // Being host is noted both in the room and in the player's entry, and the two must agree.
        room->isHost = ownEntry()->isHost = false;
        ownEntry()->status = 0;
        rooms->players.getValue("-2")->isHost = true;
        rooms->cleanTimer();
        send(Names::UPDATE_ROOM_LIST);
    }
    // Looked up anew on each call, since the table is keyed by the id as text, such as "-2".
    Ref<PlayerBattleVO> ownEntry() { return rooms->players.getValue(toText(own.bID)); }
    // Reads the six places from the top and skips the free ones. Each name ends in a semicolon, so
    // both order and number can be compared, and an empty side gives an empty text.
    std::string names(const std::string& team) {
        std::string all;
        for (int i = 0; i < 6; ++i)
            if (driver.find(team + ".player" + toText(i)))
                all += text(team + ".player" + toText(i) + ".playerNameText") + ";";
        return all;
    }

    // These are initialised before the constructor's body runs, which already uses them; only the
    // room has to wait for the server's reply.
    PlayerVO& own = *QMGameEngine::s().chaPlayer;
    Ref<RoomProxy> rooms = model<RoomProxy>();
    Ref<RoomSetVO> settings = make<RoomSetVO>();
    Ref<RoomVO> room;
};

TEST_F(DesktopRoom, ShowsBothTeams) {
    shot("room-host");
    EXPECT_EQ(SceneStateConstants::state(), SceneStateConstants::ROOM_STATE);
    EXPECT_EQ(text("txtRoom"), "自由频道2#房间号:7");
    // Names are cut to twelve columns, and a Chinese character takes two: six of the seven
    // characters remain, just as twelve letters of "Cyrus the Great" do.
    EXPECT_EQ(names("teamLeft"), "Ada;七个字的玩家;");
    EXPECT_EQ(names("teamRight"), "Cyrus the Gr;");
    // Six more come to a side that holds two, so P4 to P7 find a place while P8 and P9 are not
    // shown.
    for (int32_t id = -4; id > -10; --id) enter(id, "P" + toText(-id), 1);
    EXPECT_EQ(names("teamLeft"), "Ada;七个字的玩家;P4;P5;P6;P7;") << "six places";
    clock.advance(3000);
    EXPECT_EQ(text("txtCountDown"), "设置倒计时:117秒");
    // 203 seconds have now passed of 120, and the count stops at zero instead of going below it.
    clock.advance(200'000);
    EXPECT_EQ(text("txtCountDown"), "设置倒计时:0秒");
}

// The label follows from three things: a room in state 2 offers to join the battle, whoever asks;
// otherwise the host may begin, and a guest's status decides between getting ready and taking it
// back. Both of the guest's labels send the same request.
TEST_F(DesktopRoom, ItsButtonsDependOnTheRoomAndThePlayer) {
    const struct {
        bool host;
        int32_t roomState, status;
        const char *label, *asks;
    } cases[] = {{true, 1, 1, "开始游戏", "BeginBattle"},
                 {true, 2, 1, "加入战斗", "PlayerJoinBattle"},
                 {false, 1, 0, "准备", "PlayerPrepare"},
                 {false, 1, 1, "取消准备", "PlayerPrepare"},
                 {false, 2, 0, "加入战斗", "PlayerJoinBattle"}};
    for (const auto& c : cases) {
        room->isHost = ownEntry()->isHost = c.host;
        settings->roomState = c.roomState;
        ownEntry()->status = c.status;
        send(Names::DISPOSE_LOAD_VIEW);
        send(Names::UPDATE_ROOM_LIST);
        EXPECT_EQ(text("btnStart.txtLabel"), c.label);
        // Kicking is for the host alone, and only while the room is in state 1.
        EXPECT_EQ(!!driver.find("btnKick"), c.host && c.roomState == 1) << c.label;
        driver.click("btnStart");
        EXPECT_THAT(asked(), ElementsAre(c.asks)) << c.label;
    }
}

TEST_F(DesktopRoom, TheHostKicksWhomHeHasChosen) {
    EXPECT_THROW(driver.click("btnKick"), UiError) << "nobody is chosen";
    driver.click("teamLeft.player0"); // himself
    EXPECT_THROW(driver.click("btnKick"), UiError);
    driver.click("teamRight.player0");
    shot("room-menu");
    // Closes the menu that choosing a player has opened; the choice itself remains, as the next
    // click shows.
    driver.key("Esc");
    driver.click("btnKick");
    EXPECT_THAT(asked(), ElementsAre("KickPlayer"));
    EXPECT_EQ(request.as<KickPlayer>()->kId, -3);
    const auto kicked = make<KickPlayerReS>();
    kicked->bId = -3;
    kicked->rN = 2;
    say(kicked);
    EXPECT_EQ(names("teamRight"), "");
}

TEST_F(DesktopRoom, TheFrameShowsWhomTheHostWouldKick) {
    // Gathers the names from both teams, so a second frame left standing anywhere would show up as
    // well.
    const auto framed = [this] {
        std::string all;
        for (const char* team : {"teamLeft", "teamRight"})
            for (int i = 0; i < 6; ++i) {
                const std::string place = std::string(team) + ".player" + toText(i);
                if (driver.find(place + ".bg2")) all += text(place + ".playerNameText") + ";";
            }
        return all;
    };
    // The pointer is moved far off the stage, so that a frame seen afterwards comes from the
    // choice and not from hovering.
    const auto look = [this] { driver.key("Esc"), driver.mouse(-2000, 0); };
    enter(-4, "Dan", 1);
    driver.click("teamLeft.player2");
    look();
    EXPECT_EQ(framed(), "Dan;");
    // With Bea gone Dan moves from place 2 to place 1, and the choice must follow the player, not
    // the place.
    leave(-2, own.bID);
    EXPECT_EQ(framed(), "Dan;") << "one place higher";
    driver.click("btnKick");
    EXPECT_EQ(request.as<KickPlayer>()->kId, -4);

    driver.click("teamRight.player0");
    driver.key("Esc");
    // A click on free ground drops the choice, after which there is neither a frame nor anybody to
    // kick.
    driver.click("teamLeft.area"); // at its middle, where nobody stands
    look();
    EXPECT_EQ(framed(), "");
    EXPECT_THROW(driver.click("btnKick"), UiError);
}

TEST_F(DesktopRoom, SidesAreChosenByButtonsAndFreePlaces) {
    driver.click("btnstrike"); // there already
    EXPECT_THAT(asked(), IsEmpty());
    driver.click("btnAlliance");
    EXPECT_THAT(asked(), ElementsAre("PlayerChooseSide"));
    EXPECT_EQ(request.as<SelectTeam>()->sd, 2);
    driver.click("btnalliance1");
    EXPECT_THAT(asked(), IsEmpty()) << "too soon";
    // Half a second is enough for the next request to be let through. Ada still stands on the
    // left, because no answer has come yet.
    clock.advance(500);
    driver.click("teamRight.area");
    EXPECT_THAT(asked(), ElementsAre("PlayerChooseSide"));
    const auto refused = make<SelectTeamReF>();
    refused->sd = 1;
    told();
    say(refused);
    EXPECT_THAT(told(), Contains("SHOW_TIP_VIEW 这一方人数已满，或双方人数须保持平衡"));
    EXPECT_EQ(names("teamLeft"), "Ada;七个字的玩家;");
    becomeGuest();
    ownEntry()->status = 1;
    // The wait is over by now, so that the silence can only come from the player being ready.
    clock.advance(500);
    told();
    driver.click("btnAlliance");
    EXPECT_THAT(asked(), IsEmpty());
    EXPECT_THAT(told(), Contains("SHOW_TIP_VIEW 请先取消准备"));
}

TEST_F(DesktopRoom, AGuestInheritsTheRoom) {
    becomeGuest();
    shot("room-guest");
    EXPECT_FALSE(driver.find("btnKick"));
    EXPECT_FALSE(driver.find("roomSetView.btnMap.btn"));
    leave(-2, own.bID);
    EXPECT_TRUE(driver.find("btnKick"));
    EXPECT_TRUE(driver.find("roomSetView.btnMap.btn"));
    EXPECT_EQ(text("btnStart.txtLabel"), "开始游戏");
    // The new host gets a full count: after one second 119 of 120 are left.
    clock.advance(1000);
    EXPECT_EQ(text("txtCountDown"), "设置倒计时:119秒");
}

TEST_F(DesktopRoom, ItsBackgroundTellsTheKindOfBattle) {
    // Names every background that is visible, so a comparison with one name also demands that the
    // other two are hidden.
    const auto ground = [this] {
        const auto view = ui.roomView.as<MorvaneRoomView>();
        return std::string(view->bgNormal->visible() ? "normal " : "") + (view->bgBio->visible() ? "bio " : "") +
               (view->bgBalance->visible() ? "balance " : "");
    };
    EXPECT_EQ(ground(), "balance ");
    // The changes add up in the same room: type 7 switches the balance and type 1 the mode. Once
    // balance is off, the mode alone decides between normal and bio, until the last step switches
    // it on again.
    const std::tuple<int32_t, int32_t, const char*> changes[] = {{7, 0, "normal "}, {1, 5, "bio "}, {1, 1, "normal "},
                                                                 {1, 8, "bio "},    {1, 6, "bio "}, {1, 2, "normal "},
                                                                 {7, 1, "balance "}};
    for (const auto& [type, value, shown] : changes) {
        const auto reply = make<SetRoomRe>();
        reply->rlt = 99;
        reply->type = type;
        reply->vs = {value};
        say(reply);
        EXPECT_EQ(ground(), shown) << type << " " << value;
    }
}

TEST_F(DesktopRoom, ClosesForItsBattleAndComesBack) {
    // Thread and stage are in place before the game starts. The logic thread is ended right after,
    // so that it does not run on beside the checks.
    QMThreadProxy::instance().startRenderThread();
    QMGameEngine::s()._stage = stage;
    send(Names::START_GAME);
    QMThreadProxy::terminateLogicThread();
    EXPECT_FALSE(ui.roomView);
    EXPECT_FALSE(ui.roomInfoView);
    // Only the views are gone; the proxy keeps the room, which is what lets the screen come back.
    EXPECT_EQ(rooms->room, room);
    send(Names::SHOW_CONTAINER_VIEW);
    send(Names::MOBILE_SHOW_PLAYERLIST_VIEW);
    EXPECT_TRUE(ui.roomView);
    EXPECT_TRUE(ui.roomInfoView);
    told();
    // This gives up the room itself, so asking for the screen afterwards shows nothing.
    rooms->goHall();
    EXPECT_FALSE(ui.roomView);
    EXPECT_THAT(told(), Contains("SHOW_HALL_ALL"));
    send(Names::SHOW_ROOM_ALL);
    EXPECT_FALSE(ui.roomView) << "there is no room to show";
}

} // namespace
} // namespace qm
