/*
 * Feeds hand-made server messages to the room code and checks the notifications and requests that
 * come out, often in their exact order. `say` delivers a message, while `told()` and `asked()`
 * return what has gathered and empty it, so tests drain them before the step they measure. The
 * base fixture sets up one game mode and can join or create a room; one derived fixture adds the
 * way into a battle and back, another the room screen with its mediator. Time moves just when the
 * clock is advanced, which makes timers and time limits exact.
 */
#include "zgamenet/logicServerData/Room.h"
#include "battle/protocol/BattleByRoomCommand.h"
#include "battle/protocol/QMThreadProxy.h"
#include "config/RoomConfig.h"
#include "constants/SceneStateConstants.h"
#include "Lobby.h"
#include "mvc/events/RoomEvent.h"
#include "mvc/models/channel/ChannelProxy.h"
#include "mvc/models/room/RoomProxy.h"
#include "mvc/models/warehouse/WarehouseProxy.h"
#include "mvc/ui/LogicMediatorManager.h"
#include "mvc/ui/mobileRoom/MobilePlayerListView.h"
#include "mvc/ui/room/RoomMediator.h"
#include "mvc/ui/UIManager.h"
#include "mvc/vo/player/PackageVO.h"
#include "mvc/vo/player/PlayerBattleVO.h"
#include "mvc/vo/room/RoomSetVO.h"
#include "mvc/vo/room/RoomVO.h"
#include "platform/display/tree/Stage.h"
#include "platform/display/tree/TextField.h"
#include "uikit/display/button/VButton.h"
#include "uikit/display/panel/VPopupPanel.h"
#include "zgamenet/logicServerData/Battle.h"
#include "zgamenet/logicServerData/BattleStart.h"
#include "zgamenet/logicServerData/Hall.h"
#include "zgamenet/logicServerData/Hit.h"
#include "zgamenet/logicServerData/Login.h"
#include "zgamenet/logicServerData/Root.h"
#include "zgamenet/logicServerData/Servlet.h"
#include "zgamenet/logicServerData/Warehouse.h"

using testing::Contains;
using testing::ElementsAre;
using testing::ElementsAreArray;
using testing::IsEmpty;
using testing::Not;

namespace qm {
namespace {

// Serves message types that share these field names, such as `PlayerInfo` in a join reply and
// `JoinRoomBroadCast` for a newcomer. `id` is the broadcast id by which later messages name the
// player, so it must differ within a room. The caller's `host` flag is what `names()` later marks
// with a star.
template <class Message>
Ref<Message> player(int32_t id, const std::string& name, bool host = false) {
    Ref<Message> message = make<Message>();
    message->bID = id;
    message->pID = make<UserID>();
    message->pID->aid = name + "-0";
    message->sd = 1;
    message->p = make<CrmPlayerInfo>();
    message->p->n = name;
    message->p->ih = host;
    return message;
}

// Sets up mode 3 with maps 4 and 5 and one rule. The first entry of each list is the default the
// client falls back on when the mode changes: map 4, target 50 and 10 minutes. The second entries
// are there for tests that change a setting.
struct Room : PlayedLobby {
    Room() {
        Ref<ModeConfig> mode = make<ModeConfig>();
        mode->id = 3;
        mode->key = "juzhan";
        for (int32_t id : {4, 5}) {
            Ref<MapConfig> map = make<MapConfig>("map" + toText(id));
            map->id = id;
            mode->maps.push(map->key, map);
        }
        Ref<RuleConfig> rule = make<RuleConfig>();
        rule->ruleName = "Kills";
        rule->winTarget = {"50", "80"};
        rule->times = {"10", "15"};
        mode->rules.push("kill", rule);
        RoomConfig::instance().modes.push(mode->key, mode);
        SceneStateConstants::setState(SceneStateConstants::MOBILE_ROOM_STATE);
        // Drops what the setup itself has announced.
        told();
    }
    // The player's own broadcast id in the width the messages use. A message with this id in it is
    // about the player himself, which often makes the client react differently.
    int32_t self() { return toInt32(ZNetManager::instance().selfBroadcastID()); }

    /// Into a room of the host (1), with another guest (2).
    void join(int32_t valid = 3) {
        Ref<RoomVO> listed = make<RoomVO>();
        listed->id = 7;
        listed->mode = make<RoomSetVO>();
        // The request has to be on its way before the reply is said, hence the tick of the clock.
        room->joinRoom(listed);
        clock.advance(1);
        Ref<JoinRoomReSelf> reply = make<JoinRoomReSelf>();
        reply->rl = 2;
        reply->pls = {player<PlayerInfo>(1, "Bea", true), player<PlayerInfo>(self(), "ada"),
                      player<PlayerInfo>(2, "Cy")};
        // The reply lists three players, but just the first `valid` of them count: with 2, Cy is
        // left out.
        reply->pl = valid;
        reply->r = make<JoinRoomReInfo>();
        reply->r->mN = 3;
        reply->r->mID = 5;
        reply->r->rs = 1;
        say(reply);
        // Clears the requests but leaves the notifications, so that a test can still check what
        // entering a room announces; others call `told()` themselves.
        asked();
    }
    // Makes the player host of a new room by the success code 99 and leaves both logs empty.
    void create() {
        room->createRoom(make<RoomSetVO>());
        clock.advance(1);
        sayCode<CreateRoomRe>(99);
        asked(), told();
    }
    // One word for a player, in list order, with a star for the host, so that membership, order
    // and host are checked in one comparison.
    Lines names() const {
        Lines names;
        for (const auto& entry : room->players.getArray())
            names.push_back(entry->player->name + (entry->isHost ? "*" : ""));
        return names;
    }

    Ref<RoomProxy> room = model<RoomProxy>();
};

// --- In and out --------------------------------------------------------------------------------------------------

TEST_F(Room, IsCreatedOrTheReasonShown) {
    // Success comes first on purpose: the refusals after it must leave the created room as it is,
    // which the checks below the loop confirm. The flag says whether the room list is asked for
    // again, which happens after a refusal and not after success.
    const std::tuple<int32_t, Lines, bool> cases[] = {
        {99, {"SHOW_ROOM", "GET_SYS_MSG c_r_success"}, false},
        {126, {"DISPOSE_LOAD_VIEW", "SHOW_TIP_VIEW data_er"}, true},
        {2, {"DISPOSE_LOAD_VIEW", "SHOW_TIP_VIEW h_max"}, true},
        {5, {"DISPOSE_LOAD_VIEW", "SHOW_TIP_VIEW c_r_fail", "GET_SYS_MSG c_r_fail"}, true},
    };
    for (const auto& [code, lines, polls] : cases) {
        room->createRoom(make<RoomSetVO>());
        clock.advance(1);
        asked(), told();
        sayCode<CreateRoomRe>(code);
        EXPECT_THAT(told(), ElementsAreArray(lines)) << code;
        // `testing::Value` turns the matcher into a bool, which can be compared with the expected
        // flag.
        EXPECT_EQ(testing::Value(asked(), Contains("ListRoom")), polls) << code;
    }
    EXPECT_THAT(names(), ElementsAre("Ada*"));
    EXPECT_TRUE(room->room->isHost);
}

TEST_F(Room, IsEnteredWithThePlayersThatCount) {
    ChannelProxy& channel = *model<ChannelProxy>();
    // A channel type other than the one expected, to show that entering the room sets it to
    // `CHANNEL_FREE`.
    channel.channelType = ChannelProxy::CHANNEL_EVIL;
    join(2);
    EXPECT_THAT(names(), ElementsAre("Bea*", "ada"));
    EXPECT_EQ(room->room->mode->currentPlayerNum, 2);
    EXPECT_EQ(room->room->mode->map->id, 5);
    EXPECT_EQ(channel.channelType, ChannelProxy::CHANNEL_FREE);
    EXPECT_THAT(told(), ElementsAre("SHOW_ROOM"));
}

TEST_F(Room, ARefusedEntryShowsTheReason) {
    Ref<RoomVO> listed = make<RoomVO>();
    listed->mode = make<RoomSetVO>();
    // Code 10 is the one case with a tip but no line in the chat. Each refusal also closes the
    // waiting views and asks for the room list again.
    const std::tuple<int32_t, const char*, bool> cases[] = {{8, "r_not_h", true},    {9, "r_max", true},
                                                            {0, "rq_r_fail", true},  {10, "pwd_e_r", false},
                                                            {11, "j_r_limit", true}, {1, "j_shr_limit", true}};
    for (auto [code, text, inChat] : cases) {
        // The same listed room is tried over and over, so a refusal must not leave anything behind
        // that blocks the next attempt.
        room->joinRoom(listed);
        clock.advance(1);
        asked(), told();
        sayCode<JoinRoomReFailSelf>(code);
        Lines lines{"DISPOSE_AUTO_ENTER_VIEW", "DISPOSE_LOAD_VIEW", std::string("SHOW_TIP_VIEW ") + text};
        if (inChat) lines.push_back(std::string("GET_SYS_MSG ") + text);
        EXPECT_THAT(told(), ElementsAreArray(lines)) << code;
        EXPECT_THAT(asked(), ElementsAre("ListRoom"));
    }
}

TEST_F(Room, LeavingClosesTheScreensInOrder) {
    join();
    told();
    Ref<PlayerLeaveRoomRe> left = make<PlayerLeaveRoomRe>();
    left->rlt = 99;
    // The player's own id: it is he who leaves, so the room is closed instead of one entry being
    // taken off the list.
    left->bID = self();
    say(left);
    EXPECT_THAT(told(),
                ElementsAre("DISPOSE_WAREHOUSE_VIEW", "DISPOSE_TEAM_VIEW", "DISPOSE_ACHI_VIEW", "DISPOSE_TASK_VIEW",
                            "DISPOSE_TOP_VIEW", "DISPOSE_ACT_VIEW", "DISPOSE_SET_VIEW", "DISPOSE_FRIEND_VIEW",
                            "DISPOSE_SURVIVALREWARD_VIEW", "DIPOSE_INFO_VIEW", "DISPOSE_STORE_VIEW",
                            "DISPOSE_INVITE_VIEW", "DISPOSE_PACKAGE_VIEW", "DISPOSE_ROOM_VIEW", "DISPOSE_LOAD_VIEW",
                            "DISPOSE_ROOM_INFO_VIEW", "MOBILE_DISPOSE_FREE_MODEL_VIEW", "MOBILE_DISPOSE_HOME_VIEW",
                            "MOBILE_DISPOSE_STORE_VIEW", "MOBILE_DISPOSE_CHANNEL_VIEW",
                            "MOBILE_DISPOSE_PLAYERLIST_VIEW", "MOBILE_DISPOSE_STORAGE_VIEW",
                            "MOBILE_DISPOSE_PERSON_VIEW", "MOBILE_SHOW_CHANNEL_VIEW", "MENU_STATUS false",
                            "DISPOSE_LOAD_VIEW"));
    EXPECT_FALSE(room->room);
    say(player<JoinRoomBroadCast>(9, "Di"));
    EXPECT_THAT(told(), IsEmpty()) << "the room's news are no longer heard";
}

TEST_F(Room, AFeatureScreenOutlivesTheRoom) {
    join();
    // With the store open, being kicked clears the room and writes to the chat, but sends none of
    // the closing notifications that a player in the room screen gets. The store therefore stays
    // on the screen.
    SceneStateConstants::setFuState(SceneStateConstants::STORE_STATE);
    told();
    Ref<KickPlayerReS> kick = make<KickPlayerReS>();
    kick->bId = self();
    say(kick);
    EXPECT_THAT(told(), ElementsAre("GET_SYS_MSG kick_out_tip"));
    EXPECT_FALSE(room->room);
}

// --- Inside ------------------------------------------------------------------------------------------------------

TEST_F(Room, HearsWhoComesAndGoes) {
    join();
    told();
    say(player<JoinRoomBroadCast>(9, "Di"));
    EXPECT_THAT(told(), ElementsAre("UPDATE_ROOM_LIST", "GET_SYS_MSG ChatRe"));
    // Three from `join()` and the newcomer make 4.
    EXPECT_EQ(room->room->mode->currentPlayerNum, 4);

    Ref<KickPlayerReS> kick = make<KickPlayerReS>();
    kick->bId = 2;
    kick->rN = 3;
    say(kick);
    EXPECT_THAT(told(), ElementsAre("GET_SYS_MSG Cykick_out_by", "UPDATE_ROOM_LIST"));
    EXPECT_THAT(names(), ElementsAre("Bea*", "ada", "Di"));
    // The same message again finds no player 2. The list is still refreshed, but no line is
    // written, since there is no name to put in it.
    say(kick);
    EXPECT_THAT(told(), ElementsAre("UPDATE_ROOM_LIST")) << "nobody by that name";
}

TEST_F(Room, PassesToTheNextHost) {
    // The second round joins again without leaving first, so a join reply has to replace the old
    // player list entirely.
    for (bool toSelf : {false, true}) {
        join();
        told();
        Ref<PlayerLeaveRoomRe> left = make<PlayerLeaveRoomRe>();
        left->rlt = 99;
        left->bID = 1;
        // The leaving message names the next host. If it is another guest, he just gets the star;
        // if it is the player himself, his menu is unlocked, the room buttons and settings are set
        // anew and the waiting timer starts, hence its first tick after a second.
        left->oID = toSelf ? self() : 2;
        say(left);
        EXPECT_EQ(room->room->isHost, toSelf);
        if (!toSelf) {
            EXPECT_THAT(names(), ElementsAre("ada", "Cy*"));
            EXPECT_THAT(told(), ElementsAre("GET_SYS_MSG Beaget_out_of_room", "UPDATE_ROOM_LIST", "DISPOSE_LOAD_VIEW"));
            continue;
        }
        EXPECT_THAT(names(), ElementsAre("ada*", "Cy"));
        EXPECT_THAT(told(), ElementsAre("GET_SYS_MSG Beaget_out_of_room", "MENU_STATUS false", "RESET_ROOM_BUTTON",
                                        "OPEN_ROOM_RIGHT_INFO_SET", "UPDATE_ROOM_LIST", "DISPOSE_LOAD_VIEW"));
        clock.advance(1000);
        EXPECT_THAT(told(), ElementsAre("RESET_ROOM_TIME 1"));
    }
}

TEST_F(Room, ReadinessLocksTheMenu) {
    join();
    told();
    Ref<PlayerPrepareRe> ready = make<PlayerPrepareRe>();
    ready->rlt = 99;
    ready->pp = 1;
    ready->bID = 2;
    say(ready);
    EXPECT_THAT(told(), ElementsAre("MENU_DISABLE_TIP 0", "UPDATE_ROOM_LIST"));
    // The menu is locked by the player's own readiness, not by that of others: the message before,
    // for player 2, left out `MENU_STATUS`.
    ready->bID = self();
    say(ready);
    EXPECT_THAT(told(), ElementsAre("MENU_STATUS true", "MENU_DISABLE_TIP 0", "UPDATE_ROOM_LIST"));
    // The failure carries no id and is taken as the player's own: his status goes back to 0 and
    // the menu is free again.
    say(make<PlayerPrepareReF>());
    EXPECT_THAT(told(), ElementsAre("MENU_STATUS false", "RESET_READY", "UPDATE_ROOM_LIST"));
    EXPECT_EQ(room->players.getValue(toText(self()))->status, 0);
}

TEST_F(Room, TakesOverItsSettings) {
    join();
    told();
    // `type` selects the setting and `value` is its new content: 1 is the mode, 2 the map, 4 the
    // target and 6 `isAdd`.
    auto apply = [&](int32_t type, int32_t value) {
        Ref<SetRoomRe> change = make<SetRoomRe>();
        change->rlt = 99;
        change->type = type;
        change->vs = {value};
        say(change);
    };
    RoomSetVO& mode = *room->room->mode;
    // Set to another value first, so that the next call is seen to change it.
    mode.modeId = 0;
    // A new mode brings its defaults along. From the setup these are rule "Kills", the first
    // target "50", the first time "10", which becomes 10 * 60 = 600 seconds, and the first map, 4.
    apply(1, 3);
    EXPECT_EQ(mode.modeId, 3);
    EXPECT_EQ(mode.winRule, "Kills");
    EXPECT_EQ(mode.winTarget, 50u);
    EXPECT_EQ(mode.totalTime, 600u);
    EXPECT_EQ(mode.map->id, 4);
    EXPECT_THAT(told(),
                ElementsAre("GET_SYS_MSG change_room_mode", "CHANGE_ROOM_MODE", "UPDATE_ROOM_RIGHT_INFO_VIEW 1"));

    apply(2, 5);
    EXPECT_EQ(mode.map->id, 5);
    apply(2, 77);
    EXPECT_EQ(mode.map->id, 5) << "not a map of this mode";
    // Under the kill rule the value is the target alone, and the time stays at 600. Once the rule
    // is "rule_time", 15 is read as minutes and gives 15 * 60 = 900 seconds.
    apply(4, 80);
    EXPECT_EQ(mode.winTarget, 80u);
    EXPECT_EQ(mode.totalTime, 600u);
    mode.winRule = "rule_time";
    apply(4, 15);
    EXPECT_EQ(mode.totalTime, 900u) << "the target of the time rule is its minutes";
    apply(6, 1);
    EXPECT_TRUE(mode.isAdd);

    told();
    for (auto [code, text] : {std::pair{0, "s_fail"}, {1, "sh_limit"}}) {
        sayCode<SetRoomReF>(code);
        EXPECT_THAT(told(), ElementsAre(std::string("SHOW_TIP_VIEW ") + text, std::string("GET_SYS_MSG ") + text));
    }
}

TEST_F(Room, ItsPlayersStepAsideForABattle) {
    join();
    room->enterBattle();
    // The second call must not put the now empty list over the saved one, or the three players
    // would be lost: `players` stays empty and `roomPlayers` keeps 3.
    room->enterBattle();
    EXPECT_EQ(room->players.size(), 0);
    EXPECT_EQ(room->roomPlayers.size(), 3);
    // News of the room that arrives during a battle goes to the list set aside, so Di is there
    // when it comes back.
    say(player<JoinRoomBroadCast>(9, "Di"));
    told();
    room->exitBattle();
    EXPECT_THAT(names(), ElementsAre("Bea*", "ada", "Cy", "Di"));
    // Leaving twice is harmless to the list: the view is disposed of again, but the four players
    // remain.
    room->exitBattle();
    EXPECT_THAT(told(), ElementsAre("DISPOSE_RENAME_INBATTLE", "DISPOSE_RENAME_INBATTLE"));
    EXPECT_EQ(room->players.size(), 4);
}

TEST_F(Room, TheHostMayLetItWaitTwoMinutes) {
    room->startOprTimer();
    clock.advance(60'000);
    // Starting a timer that runs doesn't reset it: 60 seconds have passed, 59 more give 119, not
    // 59.
    room->startOprTimer();
    told();
    clock.advance(59'000);
    EXPECT_EQ(told().back(), "RESET_ROOM_TIME 119");
    // Ten seconds bring a single tick, because the timer stops at 120. It can then be started
    // again and counts from 1.
    clock.advance(10'000);
    EXPECT_THAT(told(), ElementsAre("RESET_ROOM_TIME 120"));
    room->startOprTimer();
    clock.advance(1000);
    EXPECT_THAT(told(), ElementsAre("RESET_ROOM_TIME 1"));
}

// --- Battles -----------------------------------------------------------------------------------------------------

struct RoomBattle : Room {
    // Rendering is started and a battle server number set before any test, as `begin()` sends the
    // client to another server than that of the room.
    RoomBattle() {
        QMThreadProxy::instance().startRenderThread();
        ServerConfig::s().battleZServerId = 2; // as the hall says
    }
    // The command is a singleton that outlives the test, so a loading error left in it would carry
    // over to the next one.
    ~RoomBattle() override { BattleByRoomCommand::instance().isLoadingError = false; }

    // The battle's counterpart of `player()`: the battle reply has an entry type of its own, with
    // id, name and account but no side or host.
    static Ref<LdBgnReI> participant(int32_t id, const std::string& name) {
        auto entry = make<LdBgnReI>();
        entry->bID = id;
        entry->n = name;
        entry->pID = make<UserID>();
        entry->pID->aid = name + "-0";
        return entry;
    }
    /// The server sends the player into a battle of `valid` participants.
    void begin(int32_t valid = 2) {
        auto notice = make<JoinRoomBattleInfo>();
        notice->a = 5;
        say(notice);
        // Within this second the client has to reach the battle server and ask for the battle the
        // notice named, with the same number 5. The reply may only follow that request.
        clock.advance(1000);
        EXPECT_EQ(requested<JoinLadderBattle>().a, 5);
        auto reply = make<LdBgnRe>();
        reply->ri = make<BtlIf>();
        // Target 80 and map 4 differ from what the room has after `join()`, so that the battle's
        // own settings can be seen to take over.
        reply->ri->mId = 3, reply->ri->mpId = 4, reply->ri->wt = 80, reply->ri->tT = 900;
        reply->brs = {participant(self(), "ada"), participant(1, "Bea"), participant(7, "Eve")};
        // As in a join reply, a count says how many entries are valid. The default 2 leaves out
        // Eve, and 0 stands for a battle that can't start.
        reply->len = valid;
        say(reply);
    }
};

TEST_F(RoomBattle, IsEnteredOnItsOwnServerAndLeftForTheRoom) {
    join();
    told();
    begin();
    EXPECT_THAT(told(), Contains("START_GAME"));
    EXPECT_TRUE(ZNetManager::instance().inLadderBattle());
    EXPECT_THAT(names(), ElementsAre("ada", "Bea")) << "only those that count";
    // The room's three players wait in this list while `players` holds those of the battle.
    EXPECT_EQ(room->roomPlayers.size(), 3);
    EXPECT_EQ(room->room->mode->winTarget, 80u);
    EXPECT_EQ(room->room->mode->map->id, 4);

    auto late = make<LdBgnReB>();
    late->inf = participant(9, "Di");
    say(late);
    EXPECT_THAT(names(), ElementsAre("ada", "Bea", "Di"));
    auto quit = make<LdQBtl>();
    quit->bid = 9;
    say(quit);
    EXPECT_THAT(told(), ElementsAre("GET_SYS_MSG ChatRe", "GET_SYS_MSG Dileave_battle"));

    // With his own id the message ends the battle for the player. The saved room list comes back,
    // Cy included and Di not, and `inLadderBattle()` turns false, so that requests go to the
    // room's server again.
    quit->bid = self();
    say(quit);
    EXPECT_THAT(told(), ElementsAre("DISPOSE_RENAME_INBATTLE", "DISPOSE_BATTLE_LOADING", "SHOW_CONTAINER_VIEW",
                                    "MOBILE_SHOW_TOPMENU_VIEW", "MOBILE_SHOW_PLAYERLIST_VIEW"));
    EXPECT_THAT(names(), ElementsAre("Bea*", "ada", "Cy"));
    EXPECT_FALSE(ZNetManager::instance().inLadderBattle());
    EXPECT_TRUE(room->quitFromBattle);
}

TEST_F(RoomBattle, ItsEndSetsBothListsBack) {
    join();
    begin();
    // The loop goes over copies of the two lists, but their entries are shared references, so the
    // status set here reaches the real players.
    for (const auto& list : {room->players, room->roomPlayers})
        for (const auto& entry : list.getArray()) entry->status = PlayerBattleVO::INBATTLE;
    say(make<BattleOver>());
    EXPECT_EQ(room->room->mode->roomState, 1);
    // Back in the room the host counts as ready with status 1 and the guests have to get ready
    // again; in the battle's list everybody is at 0.
    for (const auto& entry : room->roomPlayers.getArray()) EXPECT_EQ(entry->status, entry->isHost ? 1 : 0);
    for (const auto& entry : room->players.getArray()) EXPECT_EQ(entry->status, 0);
}

/// Else all that he asks in his room would go to a server that doesn't hear him.
TEST_F(RoomBattle, ThatNeverBeginsLeadsBackIntoTheRoom) {
    join();
    told();
    // The notice comes alone, with no battle reply after it. At 29 seconds the client still waits,
    // at 32 it has given up and is back in the room.
    say(make<JoinRoomBattleInfo>());
    clock.advance(29'000);
    EXPECT_TRUE(ZNetManager::instance().inLadderBattle());
    asked();
    room->joinBattle();
    EXPECT_THAT(asked(), IsEmpty()) << "he is on his way";
    clock.advance(3'000);
    EXPECT_FALSE(ZNetManager::instance().inLadderBattle());
    EXPECT_THAT(names(), ElementsAre("Bea*", "ada", "Cy"));
    EXPECT_THAT(told(), Contains("SHOW_TIP_VIEW start_game_error"));

    // A reply arrives this time, but none of its participants count. That is treated like a failed
    // start, without waiting for the time limit, and shows that a new attempt is possible after
    // the first.
    begin(0);
    EXPECT_FALSE(ZNetManager::instance().inLadderBattle());
    EXPECT_THAT(names(), ElementsAre("Bea*", "ada", "Cy"));
    const Lines lines = told();
    EXPECT_THAT(lines, Contains("SHOW_TIP_VIEW start_game_error"));
    EXPECT_THAT(lines, Not(Contains("START_GAME")));
}

TEST_F(RoomBattle, OthersInTheRoomSeeThatItRuns) {
    join();
    told();
    // The player himself isn't named in this message, so he stays in the room: `OTHER_START_GAME`
    // is sent instead of `START_GAME`. Player 2 and the room both go to state 2.
    auto begun = make<BeginBattleReB>();
    begun->rlt = 5;
    begun->pss = {make<PState>()};
    begun->pss.at(0)->bID = 2;
    begun->pss.at(0)->pp = 2;
    say(begun);
    EXPECT_THAT(told(), ElementsAre("OTHER_START_GAME", "UPDATE_ROOM_LIST"));
    EXPECT_EQ(room->players.getValue("2")->status, 2);
    EXPECT_EQ(room->room->mode->roomState, 2);
    say(make<RoomBattleOver>());
    EXPECT_EQ(room->players.getValue("2")->status, 0);
    EXPECT_THAT(told(), ElementsAre("UPDATE_ROOM_LIST"));
}

/// The server must have begun the battle before it can be left.
TEST_F(RoomBattle, ALoadingThatFailsIsLeftOnceTheServerHasBegun) {
    join();
    begin();
    // The command carries on with the failed loading on stage frames, so the test needs a stage
    // whose frames it can run one at a time.
    QMGameEngine::s()._stage = make<Stage>(800, 600);
    BattleByRoomCommand& entry = BattleByRoomCommand::instance();
    // At this step the client plays with a server and has to ask it; at step 0, in the test below,
    // it leaves without any request.
    QMGameEngine::s().chaPlayer->tutorialStep = 17;
    asked(), told();
    entry.quitBattleBeforeBStat();
    EXPECT_THAT(asked(), ElementsAre("BattleBeginState"));
    // A frame before the answer must do nothing, as leaving has to wait for the server's state.
    QMGameEngine::s()._stage->frame();
    EXPECT_THAT(told(), IsEmpty());
    auto state = make<BattleBeginState>();
    // A time is sent along, but the server clock stays at 0, since the battle is being left and
    // not played.
    state->cST = 1.7e12;
    say(state);
    EXPECT_TRUE(entry.receivedBState);
    EXPECT_EQ(QMGameEngine::getServerTime(), 0) << "nobody plays it";
    // The first frame after the answer leaves and shows the tip; the one after that stays silent,
    // so it happens once.
    QMGameEngine::s()._stage->frame();
    EXPECT_THAT(asked(), ElementsAre("QuitLadderBattle"));
    EXPECT_THAT(told(), Contains("SHOW_TIP_VIEW 出现错误，请重新进入游戏！"));
    QMGameEngine::s()._stage->frame();
    EXPECT_THAT(told(), IsEmpty());

    // Forgets the answer, to wait a second time. This time none comes, and just past ten seconds a
    // popup is shown in place of leaving.
    entry.receivedBState = false;
    entry.quitBattleBeforeBStat();
    clock.advance(10'001);
    told();
    QMGameEngine::s()._stage->frame();
    EXPECT_THAT(told(), ElementsAre("DISPOSE_BATTLE_LOADING", "SHOW_CONFIRM_POPUP ConfirmBody"));

    // Cleared by hand for a third attempt. Now the player's own quit message arrives during the
    // wait and ends it, so the same ten seconds bring no popup.
    entry.isLoadingError = false;
    entry.quitBattleBeforeBStat();
    auto out = make<LdQBtl>(); // it is over already
    out->bid = self();
    say(out);
    clock.advance(10'001);
    told();
    QMGameEngine::s()._stage->frame();
    EXPECT_THAT(told(), IsEmpty()) << "he is in his room again";
}

TEST_F(RoomBattle, WithoutAServerAFailedBattleIsLeftAtOnce) {
    QMGameEngine::s()._stage = make<Stage>(800, 600);
    QMGameEngine::s().chaPlayer->tutorialStep = 0; // robots only
    // There is no answer to wait for, so the player is home with the tip as soon as the call
    // returns, without a frame or a request, and the error flag is down again.
    BattleByRoomCommand::instance().quitBattleBeforeBStat();
    EXPECT_THAT(asked(), IsEmpty());
    const Lines lines = told();
    EXPECT_THAT(lines, Contains("MOBILE_SHOW_HOME_VIEW"));
    EXPECT_THAT(lines, Contains("SHOW_TIP_VIEW 出现错误，请重新进入游戏！"));
    EXPECT_FALSE(BattleByRoomCommand::instance().isLoadingError);
}

TEST_F(RoomBattle, AGuestGetsAnotherName) {
    join();
    begin();
    told();
    auto choice = make<CNA>();
    // The choice of a name is meant for player 1, so nothing is shown here.
    choice->bid = 1;
    say(choice);
    EXPECT_THAT(told(), IsEmpty());
    // Gives the entry in the battle's list the same account as `chaPlayer`. The new name must
    // reach both: the next checks read it from `chaPlayer` and from the list.
    room->players.getValue(toText(self()))->player->account = QMGameEngine::s().chaPlayer->account;
    choice->bid = self();
    say(choice);
    EXPECT_THAT(told(), ElementsAre("SHOW_RENAME_INBATTLE"));
    auto renamed = make<PNN>();
    renamed->bid = self();
    renamed->newname = "Ida";
    say(renamed);
    EXPECT_EQ(QMGameEngine::s().chaPlayer->name, "Ida");
    EXPECT_THAT(names(), ElementsAre("Ida", "Bea"));
}

TEST_F(RoomBattle, AGuestSeesWhoKillsWhomWhileItLoads) {
    join();
    begin();
    PreLoader::s().isInvite = true;
    const std::vector<Ref<PlayerBattleVO>> fighters = room->players.getArray();
    // Different sides, so that killer and victim can be told apart by the team in the
    // notification: "ada2" and "Bea1".
    fighters[0]->team = 2, fighters[1]->team = 1;
    std::vector<Value> kills;
    // The watcher takes the whole body, as the names and teams are checked one by one.
    facade.watcher = [&](const Notification& notification) {
        if (notification.name == std::string_view(Names::UPDATE_LOADING_KILLINFO)) kills.push_back(notification.body);
    };
    auto hit = make<BulletHit>();
    hit->fID = self();
    // Two hits on the same player, leaving 20 and then 0 health. Just the one that leaves 0 is a
    // kill, so one notification is expected from two hits.
    for (const int32_t hp : {20, 0}) {
        hit->hPR.push(make<HitOne>());
        hit->hPR.items().back()->id = 1, hit->hPR.items().back()->hp = hp;
    }
    // Has to match the number of hits pushed above.
    hit->cnt = 2;
    say(hit->encode());
    ASSERT_EQ(kills.size(), 1u);
    EXPECT_EQ(kills[0]["killer"].toText() + kills[0]["killerTeam"].toText(), "ada2");
    EXPECT_EQ(kills[0]["dead"].toText() + kills[0]["deadTeam"].toText(), "Bea1");
}

// --- The room screen ---------------------------------------------------------------------------------------------

struct RoomScreen : Room {
    // The view is put in place before the mediator is created, since the events the tests dispatch
    // on it have to reach that mediator.
    RoomScreen() {
        UIManager::instance().mobilePlayerListView = screen;
        LogicMediatorManager::instance().createMediator<RoomMediator>(RoomMediator::NAME);
    }
    Ref<MobilePlayerListView> screen = make<MobilePlayerListView>();
};

TEST_F(RoomScreen, WhoIsReadyKeepsHisSide) {
    join();
    PlayerBattleVO& own = *room->players.getValue(toText(self()));
    own.status = 1;
    told();
    screen->dispatchEvent(make<RoomEvent>(RoomEvent::CHANGE_TEAM));
    EXPECT_THAT(told(), ElementsAre("SHOW_TIP_VIEW cancel_ready_tip"));
    EXPECT_THAT(asked(), IsEmpty());
    // A host may change sides although his status is still 1; the same status stopped him as a
    // guest.
    own.isHost = true;
    // The request names the other side: 1 becomes 2 and 2 becomes 1. Without a side, at 0, he asks
    // for 1.
    for (int32_t side : {1, 2, 0}) {
        own.team = side;
        screen->dispatchEvent(make<RoomEvent>(RoomEvent::CHANGE_TEAM));
        EXPECT_EQ(requested<SelectTeam>().sd, side == 1 ? 2 : 1);
    }
}

TEST_F(RoomScreen, ItsStartButtonDependsOnTheRoom) {
    join();
    // In a waiting room, state 1, the host begins the battle and a guest's press asks nothing. In
    // state 2 a battle runs, and both ask to join it.
    const std::tuple<int32_t, bool, Lines> cases[] = {
        {1, false, {}}, {1, true, {"BeginBattle"}}, {2, false, {"PlayerJoinBattle"}}, {2, true, {"PlayerJoinBattle"}}};
    for (const auto& [state, host, requests] : cases) {
        room->room->mode->roomState = state;
        room->room->isHost = host;
        screen->dispatchEvent(make<RoomEvent>(RoomEvent::START_GAME));
        EXPECT_EQ(asked(), requests);
    }
}

TEST_F(RoomScreen, AWaitingHostIsTimed) {
    UIManager::instance().mobilePlayerListView = nullptr; // it would draw the players
    create();
    // A refreshed player list starts the waiting timer of a host whose room is in state 1, so a
    // second later it ticks for the first time.
    room->room->mode->roomState = 1;
    facade.sendNotification(Names::UPDATE_ROOM_LIST);
    told();
    clock.advance(1000);
    EXPECT_THAT(told(), ElementsAre("RESET_ROOM_TIME 1"));
}

TEST_F(RoomScreen, ASurvivalRoomWarnsOfAFullStorage) {
    join();
    room->room->mode->modeId = 6;
    // Positions of the buttons and the text within the popup's container, counted from 1.
    enum Part { left = 1, right, message };
    // Gives a null reference if no popup is shown, so it also tells whether one is open.
    const auto panel = [](Part part) {
        const auto shown = UIManager::s().ALERT_CONTAINER->at(0).as<VPopupPanel>();
        return shown ? shown->bgContainer()->at(part) : Ref<DisplayObject>();
    };
    // Sets the free places for weapons and props, announces the room's settings and returns the
    // text of the popup, or "" if there is none.
    const auto warn = [&](int32_t weapons, int32_t props) {
        model<WarehouseProxy>()->weaponSize = weapons;
        model<WarehouseProxy>()->propSize = props;
        facade.sendNotification(Names::UPDATE_ROOM_RIGHT_INFO_VIEW, 1);
        const auto text = panel(message).as<TextField>();
        return text ? text->text() : "";
    };
    EXPECT_EQ(warn(5, 5), "");
    // No places left comes before few places, and weapons before props within each. So 1 and 0
    // warns of full props although weapons are low too, 1 and 1 warns of low weapons, 5 and 1 of
    // low props, and 5 and 5 above of nothing.
    const std::tuple<int32_t, int32_t, const char*> cases[] = {{0, 0, "shengcun_ob_weafull"},
                                                               {1, 0, "shengcun_ob_djfull"},
                                                               {1, 1, "shengcun_ob_wealow"},
                                                               {5, 1, "shengcun_ob_djlow"}};
    for (auto [weapons, props, text] : cases) {
        room->isSurvivalTip = false;
        EXPECT_EQ(warn(weapons, props), text);
        // Closes the popup; otherwise the next call would read the old text and not show that the
        // warning stays away.
        panel(right)->dispatchEvent(VButton::CLICK);
        EXPECT_EQ(warn(weapons, props), "") << "once a room";
    }

    // The proxy and `lock` share one object, so the states set in the loop reach the proxy.
    const auto lock = model<WarehouseProxy>()->warehouseLock = make<InvL>();
    // The order matters: after `STATUS_OPEN` the click closes the popup, after `STATUS_DELETE` one
    // is still there, and the click below the loop needs it. Neither click in the loop asks the
    // server for anything.
    for (const int32_t state : {InvL::STATUS_OPEN, InvL::STATUS_DELETE}) {
        lock->s = state;
        room->isSurvivalTip = false;
        warn(0, 0);
        panel(left)->dispatchEvent(VButton::CLICK);
        EXPECT_THAT(asked(), IsEmpty());
        EXPECT_EQ(bool(panel(message)), state == InvL::STATUS_DELETE) << "the storehouse is locked";
    }
    // Answers the popup that remains from the last round, and it is this click that asks for more
    // places.
    panel(left)->dispatchEvent(VButton::CLICK);
    EXPECT_THAT(asked(), ElementsAre(servletOf<AddInvPackSlot>()));

    room->isSurvivalTip = false;
    warn(0, 0);
    LogicMediatorManager::instance().removeMediator(RoomMediator::NAME);
    EXPECT_FALSE(panel(message)) << "nobody would answer it any more";
}

} // namespace
} // namespace qm
