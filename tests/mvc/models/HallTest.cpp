/*
 * Tests the way from the channels into a hall and on into a room, with real proxies and mediators
 * facing a server that the test plays. A test starts an action by a proxy call, a screen event or
 * a notification, looks at the request, sends a reply with say() or sayCode(), and compares the
 * notifications that follow. Reading asked() or told() also empties it, so each check covers just
 * the time since the last reading. Channels and Door both extend Hall, each by the mediator whose
 * reactions it tests.
 */
#include "zgamenet/logicServerData/Hall.h"
#include "config/RoomConfig.h"
#include "constants/SceneStateConstants.h"
#include "Lobby.h"
#include "mvc/events/ChannelEvent.h"
#include "mvc/models/channel/ChannelProxy.h"
#include "mvc/models/hall/HallProxy.h"
#include "mvc/models/login/LoginProxy.h"
#include "mvc/ui/alert/AlertInputView.h"
#include "mvc/ui/channel/ChannelMediator.h"
#include "mvc/ui/channel/IChannelView.h"
#include "mvc/ui/hall/HallMediator.h"
#include "mvc/ui/hall/IHallView.h"
#include "mvc/ui/LogicMediatorManager.h"
#include "mvc/ui/UIManager.h"
#include "mvc/vo/room/RoomSetVO.h"
#include "mvc/vo/room/RoomVO.h"
#include "platform/display/skin/Symbols.h"
#include "platform/display/tree/Sprite.h"
#include "platform/display/tree/TextField.h"
#include "uikit/component/TextButton.h"
#include "zgamenet/logicServerData/Ladder.h"
#include "zgamenet/logicServerData/Login.h"
#include "zgamenet/logicServerData/Room.h"

using testing::ElementsAre;
using testing::IsEmpty;

namespace qm {
namespace {

/// Two modes of the free channel and one of the infection channel, each with its map.
void fillModes() {
    // Each mode gets a single map. info() below gives its rooms the map id 2, which belongs to
    // mode 0 alone, so a room of another mode names a map its mode doesn't have.
    const std::tuple<int32_t, const char*, int32_t> rows[] = {{0, "duikang", 2}, {3, "juzhan", 3}, {8, "shenghua", 8}};
    for (auto [id, key, mapId] : rows) {
        Ref<ModeConfig> mode = make<ModeConfig>();
        mode->id = id;
        mode->key = mode->name = key;
        Ref<MapConfig> map = make<MapConfig>("map");
        map->id = mapId;
        mode->maps.push("map", map);
        RoomConfig::instance().modes.push(key, mode);
    }
}

// The defaults describe a room that can be entered: 3 of 10 players and state 1. The last two
// arguments feed the order of the list.
Ref<RoomInfo> info(int32_t id, int32_t mode = 0, int32_t vip = 0, int32_t quality = 0) {
    Ref<RoomInfo> info = make<RoomInfo>();
    info->id = id;
    info->mt = mode;
    info->mid = 2;
    info->pN = 3;
    info->tN = 10;
    info->st = 1;
    info->vip = vip;
    info->vq = quality;
    return info;
}

struct Hall : PlayedLobby {
    Hall() { fillModes(); }
    Ref<HallProxy> hall = model<HallProxy>();
    Ref<ChannelProxy> channel = model<ChannelProxy>();
};

// --- Channels ----------------------------------------------------------------------------------------------------

TEST_F(Hall, ItsNumberChoosesTheRelayOfItsBattles) {
    // Reads the relay right after each joinHall(), with no reply from the server in between. The
    // choice therefore has to be made when the hall is asked for, not when the server agrees.
    auto choices = [&] {
        Lines chosen;
        for (int32_t id = 1; id <= 6; ++id) {
            channel->joinHall(id, {});
            chosen.push_back(toText(ServerConfig::s().battleZServerId));
        }
        return chosen;
    };
    auto& urls = ServerConfig::s().channel_server_urls;
    // Halls 5 and 6 get the same relays as 1 and 2.
    EXPECT_THAT(choices(), ElementsAre("2", "4", "3", "3", "2", "4"));
    urls.resize(4); // held to the last one
    // With four addresses the highest index is 3, so halls 2 and 6 drop from 4 to 3 and the others
    // keep theirs.
    EXPECT_THAT(choices(), ElementsAre("2", "3", "3", "3", "2", "3"));
    urls.resize(3);
    // With three addresses the highest index is 2, and all six halls end up there.
    EXPECT_THAT(choices(), ElementsAre("2", "2", "2", "2", "2", "2"));
}

TEST_F(Hall, IsEnteredWhenTheServerAgrees) {
    int entered = 0;
    channel->joinHall(3, [&] { ++entered; });
    EXPECT_EQ(requested<EnterHall>().hID, 3);
    // Code 0 is a refusal and 99 the consent, here as in the other replies of these tests. After
    // the refusal the index must still be 0, as the player is in no hall.
    sayCode<EnterHallRe>(0);
    EXPECT_THAT(told(), ElementsAre("DISPOSE_LOAD_VIEW", "SHOW_TIP_VIEW j_c_fail"));
    EXPECT_EQ(channel->channelIndex, 0);

    channel->joinHall(3, [&] { ++entered; });
    clock.advance(1);
    sayCode<EnterHallRe>(99);
    EXPECT_THAT(told(), ElementsAre("GET_PACKAGE_BY_JOIN_HALL"));
    EXPECT_EQ(channel->channelIndex, 3);
    // Counts over both attempts: it would be 2 if the refusal had run its callback too.
    EXPECT_EQ(entered, 1);
}

TEST_F(Hall, IsNamedByChannelAndNumber) {
    // The name is the text of the kind followed by that of the number, which is why "Free " and
    // "Evil " end in a blank. There is no number_1, because hall 1 of type 2 takes the text
    // fresherChannel as its whole name.
    LanManager::instance().setText(Value::record({{"fresherChannel", "Recruits"},
                                                  {"free", "Free "},
                                                  {"evil", "Evil "},
                                                  {"number_2", "two"},
                                                  {"number_3", "three"}}));
    // Types 1 and 4 have no name of their own and give an empty string, even with a number that
    // has a text.
    const std::tuple<int32_t, int32_t, const char*> cases[] = {
        {2, 1, "Recruits"}, {2, 3, "Free two"}, {3, 3, "Evil three"}, {1, 3, ""}, {4, 3, ""}};
    for (auto [type, index, name] : cases) {
        channel->channelType = type;
        channel->channelIndex = index;
        EXPECT_EQ(channel->getChannelName(), name);
    }
}

// Writes down the calls in their order, with the tab or the count of halls attached, so one string
// comparison covers both order and arguments. The empty overrides leave no trace in it.
struct ChannelScreen : Sprite, IChannelView {
    void destroy() override {}
    void showNormal() override { calls += "normal "; }
    void resetTabBtn(int32_t type) override { calls += "tab" + toText(type) + " "; }
    void showLadder() override { calls += "ladder "; }
    void showEvil() override { calls += "evil "; }
    void showTeam() override { calls += "team "; }
    void setNormalData(const Halls& list) override { calls += "halls" + toText(list.size()) + " "; }
    void setEvilData(const Halls& list) override { calls += "evilhalls" + toText(list.size()) + " "; }
    void ladderShowDynamicInfo(const Ref<GlCInfRe>&) override {}
    void evilClickItem(const Ref<ChannelInfo>&, int32_t) override {}
    void normalClickItem(const Ref<ChannelInfo>&, int32_t) override {}
    void teamZone(const Ref<EtBgtR>&) override {}
    int32_t channelTabIndex() const override { return 0; }
    std::string calls;
};

struct Channels : Hall {
    // The screen and the login result are put in place first, so the mediator finds them from the
    // moment it is created.
    Channels() {
        UIManager::instance().channelView = screen;
        model<LoginProxy>()->loginResult = make<LoginRe>();
        LogicMediatorManager::instance().createMediator<ChannelMediator>(ChannelMediator::NAME);
    }
    Ref<ChannelScreen> screen = make<ChannelScreen>();
};

TEST_F(Channels, ShowTheHallsOfTheirKind) {
    screen->dispatchEvent(ChannelEvent::SELECT_EVIL);
    EXPECT_EQ(requested<Refresh>().z, ChannelProxy::CHANNEL_EVIL);
    Ref<RefreshRe> reply = make<RefreshRe>();
    reply->his = {make<ChannelInfo>(), make<ChannelInfo>()};
    say(reply);
    // The two halls have to arrive as evilhalls2 and not as halls2: the reply went to the list of
    // the chosen kind.
    EXPECT_EQ(screen->calls, "evil tab3 evilhalls2 ");
    // Nothing was read since the event, so this spans request and reply: the load view goes up
    // first and comes down last.
    EXPECT_THAT(told(),
                ElementsAre("SHOW_LOAD_VIEW", "DISPOSE_TEAM_INFO_LEFT", "DISPOSE_LADDER_LEFT_VIEW", "SHOW_ANNO_VIEW 3",
                            "UPDATA_TALK_STATE", "UPDATA_FRIEND_STATE", "DISPOSE_LOAD_VIEW"));
    EXPECT_EQ(SceneStateConstants::state(), SceneStateConstants::CHANNEL_STATE);
}

TEST_F(Channels, TheFirstFreeHallIsForRecruits) {
    // Level 10 may still enter hall 1, while 11 gets an alert instead. The refused level goes
    // first, so a request wrongly sent for it would turn up in the check of the second round.
    for (int32_t level : {11, 10}) {
        QMGameEngine::s().chaPlayer->level = level;
        screen->dispatchEvent(make<ChannelEvent>(ChannelEvent::JOIN_CHANNEL, false, false, 1));
        clock.advance(100);
        if (level > 10) EXPECT_THAT(told(), ElementsAre("SHOW_ALERT_POPUP "));
        else EXPECT_THAT(asked(), ElementsAre("PlayerEnterHall"));
    }
}

TEST_F(Channels, AnImpatientRefreshOnlyProlongsThePause) {
    Lines taken;
    // Each round advances by the pause less one, and the missing millisecond passes when asked()
    // is read. The attempts thus lie exactly 2999 and 3000 ms apart: the first gap is too short,
    // the second just long enough.
    for (int32_t pause : {10, 2999, 3000}) {
        clock.advance(pause - 1);
        screen->dispatchEvent(ChannelEvent::REFRESH_CHANNEL);
        taken.push_back(toText(static_cast<uint64_t>(asked().size()))); // 1 ms later
    }
    EXPECT_THAT(taken, ElementsAre("1", "0", "1"));
}

// --- The room list -----------------------------------------------------------------------------------------------

TEST_F(Hall, AsksForItsRoomsEveryTenSeconds) {
    hall->matchRoom();
    clock.advance(5000);
    // Asks at once and starts the ten seconds anew. If the first call's timer lived on, it would
    // fire at 10,000 ms, within the 9990 ms after this call that must stay silent.
    hall->matchRoom();
    EXPECT_THAT(asked(), ElementsAre("ListRoom", "ListRoom"));
    clock.advance(9'990);
    EXPECT_THAT(asked(), IsEmpty());
    // Now the ten seconds are passed, and exactly one request goes out, not one for each call of
    // matchRoom().
    clock.advance(20);
    EXPECT_THAT(asked(), ElementsAre("ListRoom"));

    say(make<ListRoomRe>());
    EXPECT_THAT(told(), ElementsAre("UPDATE_HALL_LIST [0]"));
    // Stopping twice must do no harm. A list that arrives afterwards is dropped without a
    // notification, and half a minute brings no further request.
    hall->stopMatch();
    hall->stopMatch();
    say(make<ListRoomRe>());
    clock.advance(30'000);
    EXPECT_THAT(asked(), IsEmpty());
    EXPECT_THAT(told(), IsEmpty());
}

TEST_F(Hall, ListsRoomsOfMembersFirst) {
    hall->matchRoom();
    Ref<ListRoomRe> reply = make<ListRoomRe>();
    // Room 12 has both vip and vq, room 9 only vq, and the others neither. That gives 12, then 9,
    // while 3 comes before 5 although it was sent after it.
    reply->rms = {info(5), info(9, 0, 0, 2), info(12, 0, 1, 2), info(3, 99)};
    reply->rms.at(3)->st = 2;
    say(reply);
    Lines order;
    for (const auto& room : hall->_matchRooms.items()) order.push_back(toText(room->id));
    EXPECT_THAT(order, ElementsAre("12", "9", "3", "5"));
    // Index 2 is room 3, whose mode 99 is not among the configured ones. It is still listed with
    // its state, only without a map, so readers of a room's mode must reckon with an empty map.
    const RoomSetVO& unknownMode = *hall->_matchRooms.at(2)->mode;
    EXPECT_FALSE(unknownMode.map);
    EXPECT_EQ(unknownMode.roomState, 2);
    EXPECT_FALSE(unknownMode.isAdd);
    EXPECT_EQ(hall->_matchRooms.at(3)->mode->map->id, 2);
}

struct HallScreen : Sprite, IHallView {
    void destroy() override {}
    void initView() override {}
    // Starts afresh with each call, so shown holds only the latest list.
    void updateRooms(const List<Ref<RoomVO>>& rooms) override {
        shown.clear();
        for (const auto& room : rooms.items()) shown.push_back(toText(room->id));
    }
    std::vector<std::string> shown;
};

TEST_F(Hall, ShowsTheRoomsOfTheChannel) {
    Ref<HallScreen> screen = make<HallScreen>();
    UIManager::instance().hallView = screen;
    LogicMediatorManager::instance().createMediator<HallMediator>(HallMediator::NAME);
    hall->matchRoom();
    Ref<ListRoomRe> reply = make<ListRoomRe>();
    reply->rms = {info(1, 0), info(2, 8), info(3, 3)};
    // Rooms 1 and 3 are of modes 0 and 3, room 2 of mode 8. Type 2 therefore shows 1 and 3, type 3
    // shows 2, and type 4 all of them. The same reply is sent each time; only the channel's type
    // differs.
    const std::pair<int32_t, std::vector<std::string>> cases[] = {{2, {"1", "3"}}, {3, {"2"}}, {4, {"1", "2", "3"}}};
    for (const auto& [type, shown] : cases) {
        channel->channelType = type;
        say(reply);
        EXPECT_EQ(screen->shown, shown);
    }
}

TEST_F(Hall, IsLeftForTheFreeMode) {
    // Set by hand here, because the Hall fixture, unlike Channels, brings no login result.
    model<LoginProxy>()->loginResult = make<LoginRe>();
    hall->exitHall();
    EXPECT_EQ(toText(requested<LeaveHall>().bID), ZNetManager::instance().selfBroadcastID());
    sayCode<LeaveHallRe>(0);
    EXPECT_THAT(told(), ElementsAre("DISPOSE_LOAD_VIEW", "SHOW_TIP_VIEW e_c_fail"));

    hall->exitHall();
    clock.advance(1);
    sayCode<LeaveHallRe>(99);
    // Consent to leave doesn't finish the matter: the client first asks for the channels again
    // with op 1, and the test has to answer that before it reads the notifications.
    EXPECT_EQ(requested<Refresh>().op, 1);
    say(make<RefreshRe>());
    EXPECT_THAT(told(), ElementsAre("DISPOSE_ROOM_INFO_VIEW", "DISPOSE_HALL_VIEW", "DISPOSE_FRIEND_VIEW",
                                    "MOBILE_SHOW_FREE_MODEL_VIEW"));
}

// --- Into a room -------------------------------------------------------------------------------------------------

struct Door : Hall {
    Door() { LogicMediatorManager::instance().createMediator<HallMediator>(HallMediator::NAME); }
    /// What follows a tap on a room that the server then describes so.
    Lines enter(int32_t state, bool open, int32_t players, bool known = true) {
        // The tapped room carries nothing but its id, so whatever enter() tests must come from the
        // server's description of room 7.
        Ref<RoomVO> room = make<RoomVO>();
        room->id = 7;
        facade.sendNotification(Names::MOBILE_ENTER_ROOM, room);
        clock.advance(1);
        // Drops what the tap itself caused, so the returned lines are only those that follow the
        // server's answer.
        asked(), told();
        Ref<FindRmRe> found = make<FindRmRe>();
        found->rlt = known ? 99 : 0;
        found->ri = info(7);
        found->ri->st = state;
        found->ri->ia = open ? 1 : 0;
        found->ri->pN = players;
        found->ri->pwd = hasPassword;
        say(found);
        return told();
    }
    int32_t hasPassword = 0;
};

TEST_F(Door, RefusesWhoMayNotEnterTheRoom) {
    EXPECT_THAT(enter(1, false, 3, false), ElementsAre("DISPOSE_LOAD_VIEW", "SHOW_TIP_VIEW n_t_r"));
    // This room is full as well as closed, yet the message is that of its state: that check comes
    // before the one for free places. The next case is full in state 1 and gets the other message.
    EXPECT_THAT(enter(2, false, 10), ElementsAre("DISPOSE_LOAD_VIEW", "SHOW_TIP_VIEW j_r_limit"));
    EXPECT_THAT(enter(1, false, 10), ElementsAre("DISPOSE_LOAD_VIEW", "SHOW_TIP_VIEW g_r_lose"));
    EXPECT_THAT(asked(), IsEmpty());
    // State 2 is no obstacle once the room is open to latecomers and 9 of its 10 places are taken.
    EXPECT_THAT(enter(2, true, 9), ElementsAre("SHOW_LOAD_VIEW"));
    EXPECT_THAT(asked(), ElementsAre("PlayerEnterRoom"));
}

TEST_F(Door, ALockedOneAsksForThePassword) {
    // The prompt is the real view, so it needs a skin. The part names in it have to match the
    // fields used below, such as txtInput and btnOk.
    SymbolMap skins{{"style", make<ByteArray>(std::string_view("colour ink 101010\nsize body 20\ntext ink body"))},
                    {"ui.AlertInputPopup", make<ByteArray>(std::string_view("symbol ui.AlertInputPopup 300x200\n"
                                                                            "  txtInfo text *x20\n"
                                                                            "  txtInput input *x20\n"
                                                                            "  btnOk button\n"
                                                                            "  btnCancel button"))},
                    {"button", make<ByteArray>(std::string_view("symbol button 60x20 frames=4\n  txtLabel text *x*"))}};
    Symbols::instance().load("prompt", Bundle::write(skins), [](bool) {});
    UIManager& ui = UIManager::instance();
    ui.popupContainer = make<Sprite>();
    // Looks the popup up anew each time, because the second attempt opens another prompt; a
    // reference kept from the first would point to the closed one.
    auto prompt = [&] { return ui.getCurPopup().as<AlertInputView>(); };

    hasPassword = 1;
    EXPECT_THAT(enter(1, false, 3), ElementsAre("DISPOSE_LOAD_VIEW"));
    ASSERT_TRUE(prompt());
    EXPECT_TRUE(prompt()->txtInput->password());
    // Cancelling closes the prompt and must not send a request to enter.
    prompt()->btnCancel->clickHandler.execuse();
    EXPECT_FALSE(prompt());
    EXPECT_THAT(asked(), IsEmpty());

    enter(1, false, 3);
    prompt()->txtInput->setText("open up");
    prompt()->btnOk->clickHandler.execuse();
    EXPECT_FALSE(prompt());
    // The text goes out as typed, blank included; whether it is right is for the server to say.
    EXPECT_EQ(requested<JoinRoom>().pwd.text, "open up");
}

TEST_F(Door, AnInvitedPlayerIsLeftToTheServer) {
    Ref<RoomVO> room = make<RoomVO>();
    room->id = 7;
    // The late answer writes into this object, so the room needs a mode before it is announced.
    room->mode = make<RoomSetVO>();
    facade.sendNotification(Names::INVITE_JOIN_ROOM, room);
    // Both requests leave together. Unlike after a tap, entering doesn't wait for the description,
    // so none of the refusals tested above can come in between.
    EXPECT_THAT(asked(), ElementsAre("FindRoom", "PlayerEnterRoom"));
    auto found = make<FindRmRe>();
    found->rlt = 99;
    found->ri = make<RoomInfo>();
    found->ri->ib = 1;
    say(found);
    EXPECT_EQ(room->mode->isBalanceOpen, 1);
}

TEST_F(Door, AHallHoldsSixtyRooms) {
    Ref<RoomSetVO> settings = make<RoomSetVO>();
    // With 60 rooms listed another may still be asked for; only 61 are too many.
    for (int32_t rooms : {61, 60}) {
        // The vector repeats one reference, so all entries are the same room. That is enough,
        // since only their number counts.
        hall->_matchRooms = List<Ref<RoomVO>>::of(std::vector<Ref<RoomVO>>(static_cast<size_t>(rooms), make<RoomVO>()));
        told();
        facade.sendNotification(Names::MOBILE_CREATE_ROOM, settings);
        EXPECT_EQ(told().back(), rooms > 60 ? "SHOW_TIP_VIEW h_max" : "SHOW_LOAD_VIEW");
    }
    // One request from two rounds: the refused round sent nothing.
    EXPECT_THAT(asked(), ElementsAre("CreateRoom"));
}

} // namespace
} // namespace qm
