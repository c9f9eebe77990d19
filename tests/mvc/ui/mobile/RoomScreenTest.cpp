/*
 * Drives the mobile waiting room by notifications and clicks, and checks what it shows and what it
 * asks of the server. The fixture puts modes and their categories into RoomConfig, and a room with
 * its settings and two players into RoomProxy. The tests change these shared objects directly, as
 * a server's answer would, and then send a notification that makes the view read them again.
 * Requests and notifications are recorded, and reading the records with asked() and told() empties
 * them, so each check covers what has happened since the last reading.
 */
#include "battle/protocol/QMThreadProxy.h"
#include "config/RoomConfig.h"
#include "constants/SceneStateConstants.h"
#include "mvc/models/room/RoomProxy.h"
#include "mvc/ui/mobileRoom/MobilePlayerListView.h"
#include "mvc/ui/mobileRoom/PlayerItem.h"
#include "mvc/ui/mobileRoom/PlayerListPanel.h"
#include "mvc/vo/player/PlayerBattleVO.h"
#include "mvc/vo/room/RoomSetVO.h"
#include "mvc/vo/room/RoomVO.h"
#include "tests/mvc/ui/StagedLobby.h"
#include "uikit/component/ScrollList.h"
#include "zgamenet/logicServerData/Room.h"

using testing::Contains;
using testing::ElementsAre;
using testing::IsEmpty;
using testing::Not;

namespace qm {
namespace {

/// The player and Bea in a waiting room, on the map C of A, B, C.
struct RoomScreen : MobileLobby {
    RoomScreen() {
        addMode(0, "duikang", {"A", "B", "C"});
        for (int32_t id : {1, 3, 4, 7}) addMode(id, "mode" + toText(id), {"A"});
        addMode(2, "baopo", {"B"});
        // Five modes are one more than tabs() reads, so the settings test expects the first four.
        addCategory(9, "fights", {"duikang", "mode1", "mode3", "mode4", "mode7"});
        addCategory(11, "bombs", {"baopo"});

        settings->modeId = 0;
        settings->setModeName("duikang");
        settings->winRule = "kills";
        settings->winTarget = 80;
        settings->map = RoomConfig::instance().modes.getValue("duikang")->maps.getValue("C");
        room->id = 7;
        room->mode = settings;
        rooms->room = room;
        // The entry with the engine's own player id is the one that stands for the player at this
        // device.
        own = addPlayer(QMGameEngine::s().chaPlayer->bID, "Ada", 1);
        bea = addPlayer(4711, "Bea", 2);
        send(Names::SHOW_CONTAINER_VIEW);
        // Drops what the setup has recorded.
        told();
    }
    static void addMode(int32_t id, const std::string& key, const std::vector<std::string>& maps) {
        auto mode = make<ModeConfig>();
        mode->id = id;
        // Key and name are equal, which lets addCategory use one list for both refmap and
        // refmapName.
        mode->key = mode->name = key;
        mode->playerNums = {"16", "8"};
        for (const std::string& name : maps) {
            auto map = make<MapConfig>(name);
            // The id is the code of the name's first letter, so a request for map "A" can be
            // compared with 'A'.
            map->id = name[0];
            mode->maps.push(name, map);
        }
        auto rule = make<RuleConfig>();
        rule->ruleName = "kills";
        rule->winTarget = {"50", "80", "100", "150", "200"};
        rule->times = {"10"};
        mode->rules.push("kills", rule);
        RoomConfig::instance().modes.push(key, mode);
    }
    static void addCategory(int32_t id, const std::string& label, const std::vector<std::string>& modes) {
        auto category = make<SchemamapConfig>();
        category->id = id;
        category->key = label;
        category->refmap = category->refmapName = modes;
        RoomConfig::instance().schema.push(label, category);
    }
    Ref<PlayerBattleVO> addPlayer(int32_t id, const std::string& name, int32_t side) {
        auto entry = make<PlayerBattleVO>();
        entry->player = make<PlayerVO>();
        entry->player->bID = id;
        entry->player->name = name;
        entry->team = side;
        // The map is keyed by the id as text. The team decides the list: 1 is shown on the left, 2
        // on the right.
        rooms->players.push(toText(id), entry);
        return entry;
    }
    // The room and the player's entry each hold the flag, and the two must agree. The view doesn't
    // change until a notification refreshes it.
    void becomeHost() { room->isHost = own->isHost = true; }
    void open() {
        send(Names::MOBILE_SHOW_PLAYERLIST_VIEW);
        // Drops the requests made by opening, so that a test sees just those it causes itself.
        asked();
    }
    /// Of the players in the rows that show.
    static Lines names(const Sprite& below) {
        Lines all;
        for (const auto& child : below.children()) {
            // A hidden child is skipped with everything below it, even if its own children are
            // marked visible.
            if (!child->visible()) continue;
            if (child->name == "userName") all.push_back(child.as<TextField>()->text());
            else if (auto sprite = child.as<Sprite>()) std::ranges::copy(names(*sprite), std::back_inserter(all));
        }
        return all;
    }
    // Labels of the visible tabs among the row's first four, in order. Slots that are absent or
    // hidden are left out.
    Lines tabs(const std::string& row) {
        Lines labels;
        for (int i = 0; i < 4; ++i)
            if (auto tab = driver.find(row + ".item" + toText(i)); tab && tab->visible())
                labels.push_back(text(row + ".item" + toText(i) + ".txtLabel"));
        return labels;
    }

    Ref<RoomProxy> rooms = model<RoomProxy>();
    Ref<RoomVO> room = make<RoomVO>();
    Ref<RoomSetVO> settings = make<RoomSetVO>();
    Ref<PlayerBattleVO> own, bea;
};

TEST_F(RoomScreen, ChecksTheWeaponsOnEntering) {
    // A first entry checks for both broken and overdue weapons, a return from battle for broken
    // ones alone, and a screen opened again within the same room for neither.
    const struct {
        bool inRoom, quit, broken, overdue;
    } cases[] = {{false, false, true, true}, {true, false, false, false}, {true, true, true, false}};
    for (const auto& c : cases) {
        // Opening sets isInRoom, so each case has to put its own start state in place.
        rooms->isInRoom = c.inRoom;
        rooms->quitFromBattle = c.quit;
        told();
        open();
        const Lines lines = told();
        EXPECT_EQ(testing::Value(lines, Contains("CHECK_BROKEN_WEAPON")), c.broken);
        EXPECT_EQ(testing::Value(lines, Contains("CHECK_OVERDUED_WEAPON_IN_PACK")), c.overdue);
        EXPECT_TRUE(rooms->isInRoom);
    }
    EXPECT_EQ(SceneStateConstants::state(), SceneStateConstants::MOBILE_ROOM_STATE);
    EXPECT_EQ(text("roomNum"), "房间号:7");
    // The category's label is shown, not the mode's: "duikang" belongs to "fights".
    EXPECT_EQ(text("gameModel"), "游戏模式:fights");
    EXPECT_EQ(text("gameTarget"), "胜利目标:kills80");
    EXPECT_THAT(names(*ui.mobilePlayerListView->rightPanel->playerListLeft), ElementsAre("Ada"));
    EXPECT_THAT(names(*ui.mobilePlayerListView->rightPanel->playerListRight), ElementsAre("Bea"));
}

TEST_F(RoomScreen, ItsActionDependsOnTheRoomAndThePlayer) {
    // While roomState is 1, a guest switches between ready and not ready and the host starts the
    // battle. With roomState 2 both join the battle that is running, whatever their status.
    const struct {
        bool host;
        int32_t roomState, status;
        const char *label, *asks;
    } cases[] = {{false, 1, 0, "ready", "PlayerPrepare"},
                 {false, 1, 1, "cancel_ready", "PlayerPrepare"},
                 {true, 1, 1, "start_game", "BeginBattle"},
                 {false, 2, 0, "play_game", "PlayerJoinBattle"},
                 {true, 2, 1, "play_game", "PlayerJoinBattle"}};
    open();
    for (const auto& c : cases) {
        room->isHost = own->isHost = c.host;
        settings->roomState = c.roomState;
        own->status = c.status;
        send(Names::DISPOSE_LOAD_VIEW);
        send(Names::UPDATE_ROOM_LIST);
        EXPECT_EQ(text("quickEnterButton.txtLabel"), c.label);
        driver.click("quickEnterButton");
        EXPECT_THAT(asked(), ElementsAre(c.asks)) << c.label;
        // The request carries the wanted state, not the present one: status 0 asks for 1, and
        // status 1 asks for 0.
        if (c.roomState == 1 && !c.host) EXPECT_EQ(requested<PlayerPrepare>().pp, 1 - c.status);
        // The click leaves own->status as it was, and the label follows that status.
        EXPECT_EQ(text("quickEnterButton.txtLabel"), c.label) << "until the server has answered";
    }
}

TEST_F(RoomScreen, OnlyTheHostSwitchesTheMap) {
    open();
    // The driver throws when the target can't be clicked, which is how a guest's locked control
    // shows.
    EXPECT_ANY_THROW(driver.click("roomPicContainer"));
    EXPECT_THAT(asked(), IsEmpty());
    becomeHost();
    // becomeHost() changes the data alone; this makes the view unlock its controls.
    send(Names::RESET_ROOM_BUTTON);
    driver.click("roomPicContainer");
    EXPECT_THAT(asked(), ElementsAre("ConfigRoom"));
    // Type 2 stands for the map in this request. The room is on C, the last of A, B, C, so the
    // choice wraps round to A.
    EXPECT_EQ(requested<SetRoom>().type, 2);
    EXPECT_EQ(requested<SetRoom>().vs, 'A') << "after the last one the first";
}

TEST_F(RoomScreen, SaysWhatEachPlayerDoes) {
    // A host's status is left blank for 0 and 1, but being in battle, 2 or 3, is told of host and
    // guest alike. An unknown status such as 9 gives an empty text.
    const struct {
        int32_t status;
        bool host;
        const char* shown;
    } cases[] = {
        {0, false, "equip_stat"}, {0, true, ""}, {1, false, "ready_stat"}, {1, true, ""}, {2, true, "inbtl_stat"},
        {3, false, "inbtl_stat"}, {9, false, ""}};
    // One row serves all cases, so setUserData must also overwrite old texts with empty ones.
    const auto row = make<PlayerItem>();
    for (const auto& c : cases) {
        bea->status = c.status;
        bea->isHost = c.host;
        row->setUserData(bea);
        EXPECT_EQ(row->userState->text(), c.shown) << c.status;
        EXPECT_EQ(row->roomOwner->text(), c.host ? "房主" : "");
    }
    // 80 wide letters don't fit, so the name is cut and ends in dots.
    bea->player->name = std::string(80, 'W');
    row->setUserData(bea);
    EXPECT_THAT(row->userName->text(), testing::EndsWith("W..."));
}

TEST_F(RoomScreen, IsLeftForAnotherScreenButNotForTheBattle) {
    open();
    send(Names::MOBILE_SHOW_HOME_VIEW);
    // Going to another screen gives up the place in the room, so the server has to be told.
    EXPECT_THAT(asked(), Contains("PlayerLeaveRoom"));
    EXPECT_FALSE(ui.mobilePlayerListView);

    open();
    // The engine gets its render thread and stage before START_GAME. The logic thread is ended
    // again before the checks below read the shared state.
    QMThreadProxy::instance().startRenderThread();
    QMGameEngine::s()._stage = stage;
    send(Names::START_GAME);
    QMThreadProxy::terminateLogicThread();
    EXPECT_THAT(asked(), Not(Contains("PlayerLeaveRoom")));
    EXPECT_FALSE(ui.mobilePlayerListView);
    EXPECT_FALSE(facade.hasMediator("RoomMediator"));
    // The proxy keeps the room during the battle, so that the screen can be opened again
    // afterwards.
    EXPECT_EQ(rooms->room, room);
    EXPECT_EQ(SceneStateConstants::state(), SceneStateConstants::BATTLE_STATE);

    open();
    // goHall() drops the room from the proxy and closes the screen without a request to leave, and
    // the next open() then has nothing to show.
    rooms->goHall();
    EXPECT_FALSE(ui.mobilePlayerListView);
    EXPECT_THAT(asked(), Not(Contains("PlayerLeaveRoom"))) << "it would end the next room";
    open();
    EXPECT_FALSE(ui.mobilePlayerListView) << "there is no room to show";
}

// --- Settings ----------------------------------------------------------------------------------------------------

TEST_F(RoomScreen, TheHostAsksForOtherSettings) {
    becomeHost();
    open();
    driver.click("createButton");
    // Kept for comparison: asking for the settings a second time must leave the same popup in
    // place, not build another.
    const auto popup = ui.mobilePlayerListView->roomSetView();
    send(Names::MOBILE_SHOW_ROOM_SET_VIEW);
    EXPECT_EQ(ui.mobilePlayerListView->roomSetView(), popup);
    EXPECT_THAT(tabs("model"), ElementsAre("fights", "bombs"));
    EXPECT_THAT(tabs("type"), ElementsAre("duikang", "mode1", "mode3", "mode4"));
    EXPECT_THAT(tabs("playerNum"), ElementsAre("16"));
    // The rule has five targets; the fifth, 200, lies beyond the four tabs that are read.
    EXPECT_THAT(tabs("target"), ElementsAre("50", "80", "100", "150"));

    // Each row holds the tab, the setting's type and the value sent. "type.item2" is the third
    // mode, mode3, with id 3. "model.item1" is the category "bombs", but what goes out is the id
    // of its first mode, 2 for "baopo", under the same type 1, and not the category's id 11.
    const std::tuple<const char*, int32_t, int32_t> cases[] = {
        {"type.item2", 1, 3}, {"target.item3", 4, 150}, {"model.item1", 1, 2}};
    for (const auto& [tab, setting, value] : cases) {
        driver.click(tab);
        // No answer comes within the loop, so the settings stay on "duikang" and each click starts
        // from the same state.
        EXPECT_THAT(asked(), ElementsAre("ConfigRoom")) << tab;
        EXPECT_EQ(requested<SetRoom>().type, setting) << tab;
        EXPECT_EQ(requested<SetRoom>().vs, value) << tab;
    }
    // The server has agreed to the last one.
    settings->modeId = 2;
    settings->setModeName("baopo");
    send(Names::UPDATE_ROOM_RIGHT_INFO_VIEW, 1);
    EXPECT_THAT(tabs("type"), ElementsAre("baopo"));
    EXPECT_EQ(text("gameModel"), "游戏模式:bombs");
    driver.click("confirm");
    EXPECT_FALSE(ui.mobilePlayerListView->roomSetView());
}

TEST_F(RoomScreen, AGuestOnlySeesTheSettings) {
    open();
    driver.click("createButton");
    // The second round repeats the clicks after a refresh, since an update from the host must not
    // unlock the tabs for a guest.
    for (int i = 0; i < 2; ++i) {
        for (const char* tab : {"model.item0", "model.item1", "type.item0", "type.item1", "target.item0"})
            EXPECT_ANY_THROW(driver.click(tab)) << tab;
        settings->setModeName("mode1"); // the host changes it
        settings->modeId = 1;
        send(Names::UPDATE_ROOM_RIGHT_INFO_VIEW, 1);
    }
    EXPECT_THAT(asked(), IsEmpty());
    driver.click("confirm");
    EXPECT_FALSE(ui.mobilePlayerListView->roomSetView());
}

} // namespace
} // namespace qm
