/*
 * Covers the mobile free mode screen with its free and evil channels, and the list of rooms behind
 * a channel. In the first half the tests answer in place of the server: the two lists are asked
 * for one after the other, the free one first, so a screen is filled by two calls of answer. The
 * second half opens the channel view on a small config of its own and feeds it rooms by
 * UPDATE_HALL_LIST. Both halves depend on the channelType of the shared ChannelProxy, which says
 * whose list is meant and which rooms are shown.
 */
#include "config/RoomConfig.h"
#include "constants/SceneStateConstants.h"
#include "mvc/models/channel/ChannelProxy.h"
#include "mvc/models/login/LoginProxy.h"
#include "mvc/models/Notices.h"
#include "mvc/ui/mobileChannel/ChannelLeftView.h"
#include "mvc/ui/mobileChannel/ChannelRightView.h"
#include "mvc/ui/mobileChannel/MobileChannelView.h"
#include "mvc/ui/mobileFreeModel/ChannelItemView.h"
#include "mvc/ui/mobileFreeModel/MobileFreeModelView.h"
#include "mvc/vo/room/RoomSetVO.h"
#include "mvc/vo/room/RoomVO.h"
#include "platform/display/input/Input.h"
#include "tests/mvc/ui/StagedLobby.h"
#include "uikit/component/Progress.h"
#include "uikit/component/ScrollList.h"
#include "zgamenet/logicServerData/Hall.h"
#include "zgamenet/logicServerData/Login.h"

using testing::ElementsAre;

namespace qm {
namespace {

// --- Channels ----------------------------------------------------------------------------------------------------

struct Channels : MobileLobby {
    Channels() {
        model<LoginProxy>()->loginResult = make<LoginRe>();
        send(Names::MOBILE_SHOW_HOME_VIEW);
    }
    // Builds one channel per number, in the given order, and sends them as one reply. An empty
    // list is a valid reply that holds no channels.
    void answer(std::initializer_list<int32_t> players) {
        Ref<RefreshRe> reply = make<RefreshRe>();
        for (int32_t count : players) {
            reply->his.push(make<ChannelInfo>());
            reply->his.at(reply->his.size() - 1)->pN = count;
        }
        say(reply);
    }
    int32_t kind() { return model<ChannelProxy>()->channelType; }
};

TEST_F(Channels, TellHowFullTheyAre) {
    send(Names::MOBILE_SHOW_FREE_MODEL_VIEW);
    EXPECT_EQ(asked().size(), 1U) << "one list after the other";
    // The counts lie on both sides of each bound: 239 is full and 238 crowded, 169 is crowded and
    // 168 normal, 73 is normal and 72 empty. In the evil list, 1000 and -5 check that counts
    // beyond any sensible range still get the outermost states.
    answer({239, 238, 169, 168, 73, 72, 5});
    EXPECT_EQ(kind(), ChannelProxy::CHANNEL_FREE);
    EXPECT_EQ(asked().size(), 1U);
    answer({1000, -5, 0});
    EXPECT_EQ(kind(), ChannelProxy::CHANNEL_EVIL);

    const std::pair<const char*, const char*> states[] = {
        {"freeModel0", "channel_full"},   {"freeModel1", "channel_crowd"},  {"freeModel2", "channel_crowd"},
        {"freeModel3", "channel_normal"}, {"freeModel4", "channel_normal"}, {"freeModel5", "channel_empty"},
        {"evilModel0", "channel_full"},   {"evilModel1", "channel_empty"}};
    for (const auto& [entry, state] : states) EXPECT_EQ(text(std::string(entry) + ".channelState"), state) << entry;
    // Evil entries are numbered from 1, so index 2 is the third. Among the free ones index 0 has a
    // name of its own, and the numbers start with index 1.
    EXPECT_EQ(text("evilModel2.channelName"), "evilnumber_3");
    EXPECT_EQ(text("freeModel0.channelName"), "fresherChannel");
    EXPECT_EQ(text("freeModel1.channelName"), "freenumber_1");
    // The bar must stop at its end, although 1000 players are far more than the 239 that already
    // count as full.
    EXPECT_EQ(ui.mobileFreeModelView->evilModel0->channelBar->value(), 1);
    EXPECT_FALSE(ui.mobileFreeModelView->evilModel3->visible()) << "the server has none";
    told();
    driver.click("evilModel2");
    EXPECT_EQ(kind(), ChannelProxy::CHANNEL_EVIL);
    // The click is answered by a list first, and even an empty one lets the entry go on. The
    // request for the hall follows within the next second.
    answer({});
    clock.advance(1000);
    EXPECT_EQ(requested<EnterHall>().hID, 3);
}

TEST_F(Channels, AListThatComesLateLeavesTheEnteredKindAlone) {
    send(Names::MOBILE_SHOW_FREE_MODEL_VIEW);
    // Only the first list has come when the channel is entered, so the evil one is still
    // outstanding. When it arrives it must not turn channelType to CHANNEL_EVIL, because the room
    // list is filtered by that value.
    answer({1, 1});
    send(Names::MOBILE_ENTER_CHANNEL, Value::record({{"index", 2}, {"model", ChannelProxy::CHANNEL_FREE}}));
    EXPECT_EQ(SceneStateConstants::state(), SceneStateConstants::MOBILE_CHANNEL_STATE);
    EXPECT_FALSE(ui.mobileFreeModelView);
    answer({1, 1});
    answer({1, 1});
    EXPECT_EQ(kind(), ChannelProxy::CHANNEL_FREE);
    clock.advance(1000);
    EXPECT_EQ(asked().back(), "PlayerEnterHall");
    EXPECT_EQ(requested<EnterHall>().hID, 2);
}

// --- Rooms -------------------------------------------------------------------------------------------------------

struct Rooms : Channels {
    // Sets up two modes, 0 for the free channel and 8 for the evil one, each with a category that
    // refers to it by its key. Every choice has just one value, so the first settings of a new
    // room can be foretold.
    Rooms() {
        for (const auto& [id, key] : {std::pair(0, "duikang"), {8, "shenghua"}}) {
            auto rule = make<RuleConfig>();
            rule->ruleName = "kills";
            rule->times = {"10"};
            rule->winTarget = {"50"};
            auto mode = make<ModeConfig>();
            mode->id = id;
            mode->key = mode->name = key;
            mode->playerNums = {"16"};
            mode->maps.push("map", make<MapConfig>("map"));
            mode->rules.push("kills", rule);
            RoomConfig::instance().modes.push(key, mode);
            auto category = make<SchemamapConfig>();
            category->key = std::string("category of ") + key;
            category->refmapName = {key};
            RoomConfig::instance().schema.push(category->key, category);
        }
        RoomConfig::instance().bothTimes = {"3"};
        // No channel is entered here, so the kind that entering would have left behind is set by
        // hand before the view opens.
        model<ChannelProxy>()->channelType = ChannelProxy::CHANNEL_FREE;
        send(Names::MOBILE_SHOW_CHANNEL_VIEW);
    }
    // The mode id and the type have to agree with the fixture's config: an evil room has 8 and
    // EVIL_TYPE, a normal one 0 and NORMAL_TYPE.
    static Ref<RoomVO> room(const std::string& owner, bool evil = false) {
        auto room = make<RoomVO>();
        room->mode = make<RoomSetVO>();
        room->mode->ownerName = owner;
        room->mode->modeId = evil ? 8 : 0;
        room->mode->modeType = evil ? RoomSetVO::EVIL_TYPE : RoomSetVO::NORMAL_TYPE;
        room->mode->playerNum = 16;
        return room;
    }
    void list(std::vector<Ref<RoomVO>> rooms) {
        send(Names::UPDATE_HALL_LIST, toBody(List<Ref<RoomVO>>::of(std::move(rooms))));
    }
    /// The owners of the rows that show, from the top.
    std::vector<std::string> owners() {
        // The map sorts by the height on the stage, so the names come out from top to bottom
        // whatever the order of the children. Two rows at the same height would fall into one.
        std::map<double, std::string> rows;
        collect(*ui.mobileChannelView->rightView, rows);
        std::vector<std::string> names;
        for (const auto& [y, name] : rows) names.push_back(name);
        return names;
    }
    static void collect(const Sprite& below, std::map<double, std::string>& rows) {
        for (const auto& child : below.children()) {
            // A hidden sprite is skipped together with everything below it, so a row that is kept
            // but not shown adds no name.
            if (!child->visible()) continue;
            // Rows may lie in different containers, and only stage coordinates make their heights
            // comparable.
            if (child->name == "roomOwnerName") rows[child->toStage({}).y] = child.as<TextField>()->text();
            else if (auto sprite = child.as<Sprite>()) collect(*sprite, rows);
        }
    }
};

TEST_F(Rooms, OfTheOtherChannelsAreNotListed) {
    // The kind 4 is neither of the two channels, and nothing is filtered out for it.
    const std::pair<int32_t, std::vector<std::string>> cases[] = {
        {ChannelProxy::CHANNEL_FREE, {"A", "C"}}, {ChannelProxy::CHANNEL_EVIL, {"B"}}, {4, {"A", "B", "C"}}};
    for (const auto& [kind, shown] : cases) {
        model<ChannelProxy>()->channelType = kind;
        list({room("A"), room("B", true), room("C")});
        EXPECT_EQ(owners(), shown) << kind;
        // The total counts the rooms that are left after filtering: of the three that came, the
        // free channel reports 2 and the evil one 1.
        EXPECT_EQ(text("roomNum"), "房间总数:" + toText(shown.size()));
    }
}

TEST_F(Rooms, AreChosenByATouchAndEnteredByTwo) {
    const Ref<RoomVO> first = room("A"), second = room("B");
    second->mode->winRule = "rounds";
    second->mode->winTarget = 7;
    list({first, second});
    EXPECT_EQ(text("gameModel"), "游戏模式:category of duikang");
    auto touchSecond = [&] {
        // This point, taken in the coordinates of the list, lies on the second row.
        const Point at = ui.mobileChannelView->rightView->roomItemContainer->toStage({600, 165});
        stage->input().move(at);
        stage->input().press();
        stage->input().release();
    };
    EXPECT_EQ(text("gameTarget"), "胜利目标:0") << "still the first";
    touchSecond();
    EXPECT_EQ(text("gameTarget"), "胜利目标:rounds7");
    told();
    // Two touches enter a room only if less than 500 ms lie between them. At exactly 500 the
    // second touch counts as the first of a new pair, which is why another one 499 ms later
    // enters.
    clock.advance(500);
    touchSecond();
    EXPECT_FALSE(told("MOBILE_ENTER_ROOM RoomVO"));
    clock.advance(499);
    touchSecond();
    EXPECT_TRUE(told("MOBILE_ENTER_ROOM RoomVO"));
}

TEST_F(Rooms, TheChosenOneStaysSoWhileItIsThere) {
    const Ref<RoomVO> first = room("A"), second = room("B");
    first->id = 1, second->id = 2;
    second->mode->winTarget = 7;
    list({first, second});
    ui.mobileChannelView->rightView->roomItemContainer->setSelectedIndex(1);
    // The choice belongs to the room and not to the row: the second room moves from index 1 to 2,
    // and its target of 7 still shows. Once it is gone from the list, the first row is chosen
    // instead.
    list({room("C"), first, second});
    EXPECT_EQ(text("gameTarget"), "胜利目标:7");
    list({first});
    EXPECT_EQ(text("gameTarget"), "胜利目标:0");
}

TEST_F(Rooms, ScrollByDraggingUntilTheLast) {
    std::vector<Ref<RoomVO>> rooms;
    for (char owner = 'A'; owner < 'K'; ++owner) rooms.push_back(room(std::string(1, owner)));
    list(rooms);
    EXPECT_EQ(owners().front(), "A");
    const ScrollListV& rows = *ui.mobileChannelView->rightView->roomItemContainer;
    stage->input().touchBegin(1, rows.toStage({600, 700}));
    // The finger goes up by 220, which takes the rows of A and B out of view.
    for (int y = 700; y >= 480; --y) stage->input().touchMove(1, rows.toStage({600, double(y)}));
    EXPECT_EQ(owners().front(), "C") << "as far as the finger";
    // Another 380 would reach far beyond D, but there the tenth room is in view and the list
    // stops.
    for (int y = 480; y >= 100; --y) stage->input().touchMove(1, rows.toStage({600, double(y)}));
    EXPECT_EQ(owners().front(), "D");
    stage->input().touchEnd(1, rows.toStage({600, 100}));
    // The server may send an unchanged list at any time, and this must not throw the player back
    // to the top.
    list(rooms);
    EXPECT_EQ(owners().front(), "D") << "the same list anew";
}

TEST_F(Rooms, ANewOneHasTheFirstSettingsOfItsChannel) {
    for (const auto& [kind, mode] : {std::pair(ChannelProxy::CHANNEL_FREE, 0), {ChannelProxy::CHANNEL_EVIL, 8}}) {
        // The mode must follow from channelType alone, since no room is there to take it from.
        model<ChannelProxy>()->channelType = kind;
        send(Names::GET_PACKAGE_BY_JOIN_HALL); // the list of its rooms is still to come
        const Ref<RoomSetVO> settings = ui.mobileChannelView->leftView->getRoomInfo();
        EXPECT_EQ(settings->modeId, mode);
        EXPECT_EQ(settings->inEvilChannel(), mode == 8);
        // The rule's only time is 10, and the settings hold it multiplied by 60.
        EXPECT_EQ(settings->totalTime, 600U);
        EXPECT_EQ(settings->winTarget, 50U);
        EXPECT_EQ(settings->playerNum, 16);
        EXPECT_EQ(settings->ownerName, "Ada");
    }
}

} // namespace
} // namespace qm
