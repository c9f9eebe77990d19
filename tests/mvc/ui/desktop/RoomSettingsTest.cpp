/*
 * Checks the two places where the rules of a room are chosen. The dialog gathers them for a room
 * that does not exist yet and hands them over in one piece when it is confirmed. The panel shows
 * the rules of a room that does exist: there each choice becomes a request, and the server's
 * answer settles what the lists show. Both fixtures have an all() that joins the texts of their
 * lists, so one comparison also catches a list that changed without being touched.
 */
#include "config/ShieldConfig.h"
#include "mvc/events/CreateRoomEvent.h"
#include "mvc/models/room/RoomProxy.h"
#include "mvc/ui/common/components/DropList2.h"
#include "mvc/ui/room/CreateRoomView2.h"
#include "mvc/ui/roominfo/RoomInfoMediator.h"
#include "mvc/vo/player/PackageVO.h"
#include "mvc/vo/player/PlayerBattleVO.h"
#include "mvc/vo/room/RoomSetVO.h"
#include "mvc/vo/room/RoomVO.h"
#include "platform/display/input/Input.h"
#include "RoomTables.h"
#include "zgamenet/logicServerData/Hall.h"
#include "zgamenet/logicServerData/Room.h"

using testing::ElementsAre;
using testing::IsEmpty;

namespace qm {
namespace {

// --- The dialog --------------------------------------------------------------------------------------------------

struct CreateRoomDialog : RoomTables {
    // Must come before anything else in a test. The listener stores the settings that the dialog
    // sends, so created stays null until the first confirmation.
    void open(bool evil = false) {
        dialog = make<CreateRoomView2>(evil);
        dialog->addEventListener(CreateRoomEvent::CREATE_CLICK,
                                 [this](CreateRoomEvent& event) { created = event.roomSetVo; });
        ui.addPopup(dialog);
    }
    // The listener runs within the click, so created is filled by the time it is read. The dialog
    // stays open and can be confirmed again, which may replace the object, so a reference from an
    // earlier call should not be read after that.
    const RoomSetVO& confirm() {
        driver.click("btnOk");
        return *created;
    }
    std::string shown(const std::string& list) { return text(list + ".txtLabel"); }
    std::string all() {
        std::string texts;
        for (const char* list :
             {"dropModel", "dropWeapon", "dropMap", "dropPeople", "dropRule", "dropTargetO", "dropBalance"})
            texts += " " + shown(list);
        return texts;
    }

    Ref<CreateRoomView2> dialog;
    Ref<RoomSetVO> created;
};

TEST_F(CreateRoomDialog, IsNamedAndConfirmedByKeysAlone) {
    open();
    // No field is clicked: after this short pause the name has the focus, and the typed text lands
    // there.
    driver.pause(40);
    stage->input().text("Ada's"); // takes the place of the proposal
    driver.key("Enter");
    ASSERT_TRUE(created);
    EXPECT_EQ(created->roomName, "Ada's");
}

TEST_F(CreateRoomDialog, EachChoiceResetsWhatHangsOnIt) {
    open();
    shot("create-room");
    EXPECT_EQ(all(), " 对抗战斗 团队对抗 沙漠小镇 12人 杀敌数 杀敌50人 开启平衡");
    choose("dropTargetO", "100");
    choose("dropPeople", "10");
    choose("dropBalance", "关闭平衡");
    choose("dropMap", "港口码头");
    // Choosing another weapon mode puts map, number of players and target back to their defaults,
    // but leaves the balance off.
    choose("dropWeapon", "狙击战");
    EXPECT_EQ(all(), " 对抗战斗 狙击战 沙漠小镇 12人 杀敌数 杀敌50人 关闭平衡");
    // Under this rule the target is counted in minutes: the 10 chosen next becomes a total time of
    // 10 * 60 = 600 seconds.
    choose("dropRule", "限时");
    choose("dropTargetO", "10");
    const RoomSetVO& timed = confirm();
    EXPECT_EQ(timed.modeId, 3);
    EXPECT_EQ(timed.winTarget, 10);
    EXPECT_EQ(timed.totalTime, 600);
    EXPECT_EQ(timed.isBalanceOpen, 0);
    EXPECT_EQ(timed.currentWinRuleIndex(), 1);

    // A change of the whole scheme goes further and switches the balance on again as well.
    choose("dropModel", "个人竞技战斗");
    EXPECT_EQ(all(), " 个人竞技战斗 个人竞技 建筑工地 12人 杀敌数 杀敌50人 开启平衡");
    EXPECT_ANY_THROW(driver.click("dropBalance")) << "nothing to choose";
    const RoomSetVO& room = confirm();
    EXPECT_EQ(room.modeId, 5);
    EXPECT_EQ(room.map->key, "gongdi");
    EXPECT_EQ(room.playerNum, 12);
    EXPECT_EQ(room.isBalanceOpen, 1);
    // With a kill target the total time is not derived from it: 50 kills go with 600 seconds.
    EXPECT_EQ(std::pair(room.winTarget, room.totalTime), std::pair(50U, 600U));
    EXPECT_EQ(std::pair(room.birthTime, room.invincibleTime), std::pair(3, 3));
    EXPECT_TRUE(room.isAdd);
    EXPECT_EQ(room.ownerName, "Ada");
}

TEST_F(CreateRoomDialog, TheInfectionChannelHasItsOwnModes) {
    open(true);
    Lines schemes;
    for (const Value& scheme : dialog->dropModel->userData().items().items()) schemes.push_back(scheme.toText());
    EXPECT_THAT(schemes, ElementsAre("变异战斗", "感染战斗", "生存战斗"));
    // Confirmed without a choice, so the settings must already match the first entries instead of
    // waiting for a click.
    EXPECT_EQ(confirm().modeId, 14) << "the mode that the lists show";
    choose("dropModel", "生存战斗");
    EXPECT_EQ(all(), " 生存战斗 生存挑战 古城遗迹 4人 简单 10回合 开启平衡");
    EXPECT_EQ(confirm().currentWinRuleIndex(), 3);
}

TEST_F(CreateRoomDialog, TakesANameAndAPassword) {
    ShieldConfig::s().shield = {"bad"};
    open();
    EXPECT_EQ(text("txtName"), "一起来战斗吧");
    // The proposed name is emptied first, so that the typed text stands alone.
    dialog->txtName->setText("");
    driver.type("txtName", "a<b>c bad " + std::string(30, 'x'));
    // The first ten of the 26 characters are "a<b>c bad ", which leaves room for 16 of the 30 x.
    // Then the tag goes and the shielded word turns into stars.
    EXPECT_EQ(text("txtName"), "ac *** " + std::string(16, 'x')) << "26 characters, of which markup is taken out";
    // Seven digits are typed and six are kept.
    driver.type("txtPwd", "1234567");
    EXPECT_EQ(confirm().pwd, "123456");
    EXPECT_EQ(created->roomName, text("txtName"));
}

// --- The panel ---------------------------------------------------------------------------------------------------

struct RoomInfoPanel : RoomTables {
    // Puts a room straight into the proxy without asking the server. The room and the tests share
    // one settings object, so a change to it is a change to the room.
    RoomInfoPanel() {
        settings->modeId = 0;
        settings->setModeName("团队对抗");
        settings->winRule = "杀敌数";
        settings->winTarget = 80;
        settings->birthTime = 5;
        settings->isAdd = true;
        settings->isBalanceOpen = 1;
        settings->ownerName = "Bea";
        settings->map = RoomConfig::instance().maps.getValue("gongdi");
        room->mode = settings;
        rooms->room = room;
    }
    // The panel is opened before it is given the room. Requests made on the way are discarded, so
    // that later checks see only what a choice has caused.
    void enter(bool host) {
        room->isHost = host;
        send(Names::SHOW_ROOM_INFO_VIEW);
        send(Names::SHOW_ROOM_RIGHT_INFO_VIEW, room);
        asked();
    }
    std::string all() {
        std::string texts;
        for (const char* list :
             {"btnModel", "btnWeapon", "btnMap", "btnRule", "btnTarget", "btnTime", "btnAdd", "btnBalance"})
            texts += " " + text(std::string("roomSetView.") + list + ".txtLabel");
        return texts;
    }
    /// The server has agreed to a change.
    void agree(int32_t type, int32_t value) {
        // The type says which setting is meant and the value what it becomes; 99 marks the reply
        // as a success, as in the reply to creating a room.
        const auto reply = make<SetRoomRe>();
        reply->rlt = 99;
        reply->type = type;
        reply->vs = {value};
        say(reply);
    }

    Ref<RoomProxy> rooms = model<RoomProxy>();
    Ref<RoomVO> room = make<RoomVO>();
    Ref<RoomSetVO> settings = make<RoomSetVO>();
};

TEST_F(RoomInfoPanel, TellsOfTheRoomUnderThePointer) {
    send(Names::SHOW_ROOM_INFO_VIEW);
    send(Names::SHOW_HALL_INFO_VIEW);
    EXPECT_TRUE(driver.find("txtHint"));
    shot("room-info-hall");
    // Until a room is given there is only the hint; with one, its host, map, mode and target take
    // the hint's place.
    send(Names::UPDATE_HALL_INFO_VIEW, room);
    EXPECT_FALSE(driver.find("txtHint"));
    EXPECT_THAT((Lines{text("hallSetView.txtHost"), text("hallSetView.txtMap"), text("hallSetView.txtMode"),
                       text("hallSetView.txtTarget")}),
                ElementsAre("Bea", "建筑工地", "团队对抗", "杀敌80人"));
    send(Names::DISPOSE_ROOM_INFO_VIEW);
    EXPECT_FALSE(ui.roomInfoView);
    EXPECT_FALSE(facade.hasMediator(RoomInfoMediator::NAME));
}

TEST_F(RoomInfoPanel, OnlyTheHostOfAWaitingRoomChooses) {
    enter(false);
    shot("room-info-guest");
    EXPECT_EQ(all(), " 对抗战斗 团队对抗 建筑工地 杀敌数 杀敌80人 5秒 允许加入 开启平衡");
    // Tries the map list and reports whether it could be clicked. A list that did open is closed
    // again, so that the next try starts from the same state.
    const auto open = [this] {
        try {
            driver.click("roomSetView.btnMap");
        } catch (const Error&) { return false; }
        driver.click("roomSetView.btnMap.txtLabel"); // closes it
        return true;
    };
    EXPECT_FALSE(open());
    room->isHost = true;
    // Changing the flag alone does not reach the panel; this makes it look at the room again.
    send(Names::OPEN_ROOM_RIGHT_INFO_SET);
    shot("room-info-host");
    EXPECT_TRUE(driver.find("roomSetView.btnMap.btn")->visible());
    // Even the host can no longer choose once the room has left the waiting state.
    settings->roomState = 2;
    send(Names::OPEN_ROOM_RIGHT_INFO_SET);
    EXPECT_FALSE(open());
}

/// A choice only asks; the lists follow the server.
TEST_F(RoomInfoPanel, TheHostAsksAndTheServerDecides) {
    enter(true);
    const struct {
        const char *list, *entry;
        // The room never changes here, so picking the map, rule or scheme it still has asks for
        // nothing. The weapon mode and the permission to join are asked for even when they match
        // the room.
        int32_t type, value; // 0: nothing is asked
    } cases[] = {{"btnMap", "沙漠小镇", 2, 1},    {"btnMap", "建筑工地", 0, 0}, {"btnRule", "杀敌数", 0, 0},
                 {"btnRule", "限时", 3, 1},       {"btnTarget", "150", 4, 150}, {"btnTime", "8", 5, 8},
                 {"btnAdd", "禁止加入", 6, 0},    {"btnAdd", "允许加入", 6, 1}, {"btnBalance", "关闭平衡", 7, 0},
                 {"btnWeapon", "团队对抗", 1, 0}, {"btnWeapon", "刀战", 1, 1},  {"btnModel", "对抗战斗", 0, 0},
                 {"btnModel", "爆破战斗", 1, 2}};
    for (const auto& c : cases) {
        choose(std::string("roomSetView.") + c.list, c.entry);
        const Lines requests = asked();
        if (c.type == 0) {
            EXPECT_THAT(requests, IsEmpty()) << c.list << c.entry;
            continue;
        }
        // Stops the test here if another request, or none, went out, since the next line reads the
        // request as a SetRoom.
        ASSERT_THAT(requests, ElementsAre("ConfigRoom")) << c.list << c.entry;
        EXPECT_EQ(std::pair(request.as<SetRoom>()->type, request.as<SetRoom>()->vs), std::pair(c.type, c.value))
            << c.list << c.entry;
    }
    // The modes asked for above have not touched the room, because no answer ever came.
    EXPECT_EQ(settings->modeId, 0);
}

TEST_F(RoomInfoPanel, FollowsAgreedChanges) {
    rooms->createRoom(settings); // so that it hears the server
    const auto created = make<CreateRoomRe>();
    created->rlt = 99;
    created->rId = 7;
    say(created);
    send(Names::SHOW_ROOM_INFO_VIEW);
    send(Names::SHOW_ROOM_RIGHT_INFO_VIEW, rooms->room);
    // Each step builds on the one before. Changing the rule also resets the target, here to 5
    // minutes, and changing the mode in the last step resets scheme, map, rule, target and
    // balance, while the 8 seconds and the ban on joining remain.
    const std::pair<std::pair<int32_t, int32_t>, const char*> steps[] = {
        {{3, 1}, " 对抗战斗 团队对抗 建筑工地 限时 5分钟 5秒 允许加入 开启平衡"},
        {{4, 15}, " 对抗战斗 团队对抗 建筑工地 限时 15分钟 5秒 允许加入 开启平衡"},
        {{2, 6}, " 对抗战斗 团队对抗 港口码头 限时 15分钟 5秒 允许加入 开启平衡"},
        {{5, 8}, " 对抗战斗 团队对抗 港口码头 限时 15分钟 8秒 允许加入 开启平衡"},
        {{6, 0}, " 对抗战斗 团队对抗 港口码头 限时 15分钟 8秒 禁止加入 开启平衡"},
        {{7, 0}, " 对抗战斗 团队对抗 港口码头 限时 15分钟 8秒 禁止加入 关闭平衡"},
        {{1, 9}, " 个人竞技战斗 个人狙击 雪岭哨站 杀敌数 杀敌50人 8秒 禁止加入 开启平衡"},
    };
    for (const auto& [change, texts] : steps) {
        agree(change.first, change.second);
        EXPECT_EQ(all(), texts) << change.first;
    }
    EXPECT_ANY_THROW(driver.click("roomSetView.btnBalance")) << "teams have no part in that mode";

    // The mode comes first because it would reset the other two. Balance off and a target of 100
    // differ from the defaults, so going back to mere defaults later would be noticed.
    for (const auto& [type, value] : {std::pair(1, 0), {7, 0}, {4, 100}}) agree(type, value);
    const std::string before = all();
    choose("roomSetView.btnModel", "爆破战斗");
    // The lists run ahead of the server here and show the new scheme at once.
    EXPECT_NE(all(), before);
    const auto refused = make<SetRoomReF>();
    refused->rlt = 1;
    refused->type = 1;
    say(refused);
    // A refusal must bring back every list, not only the one that was touched.
    EXPECT_EQ(all(), before);
}

} // namespace
} // namespace qm
