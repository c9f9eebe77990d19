/*
 * Tests the friends panel at the side of the lobby: its lists, requests, search, scrolling,
 * folding and the menu of a player. The fixture opens the panel; a test then answers its requests
 * by hand and reads the visible rows with names() and states(). As replies are sent by the test,
 * it can also let them come late or out of order. Ages of absence rest on the fixed time of
 * Company.
 */
#include "mvc/ui/friend/MorvaneFriendItem.h"
#include "mvc/ui/friend/MorvaneFriendView.h"
#include "platform/display/input/Input.h"
#include "tests/mvc/ui/desktop/Company.h"
#include "uikit/component/BaseList.h"
#include "uikit/component/Button.h"
#include "uikit/component/TextTab.h"
#include "zgamenet/logicServerData/Player.h"

using testing::ElementsAre, testing::IsEmpty;

namespace qm {
namespace {

using List = List<Ref<PlayerBroadcastInfo>>;
// The kinds as replies carry them, which are not the places of the tabs: tab 1 waits for CLAN,
// which is 3, and tab 3 for BLACKLIST, which is 2.
enum Kind : int32_t { FRIENDS, HALL, BLACKLIST, CLAN };

struct FriendPanel : Company {
    FriendPanel() {
        send(Names::SHOW_FRIEND_VIEW);
        panel = ui.friendView.as<MorvaneFriendView>();
    }
    void answer(int32_t kind, const List& people) {
        auto reply = make<PlayerBroadcastRe>();
        reply->tp = kind;
        reply->pis = people;
        say(reply);
    }
    void requestsFrom(const List& people) {
        auto reply = make<GMRe>();
        reply->msgs = people;
        say(reply);
    }
    // Reads the plain list first and then the friends' list, which counts only while friendList
    // around it is shown. Rows out of use stay among the items but hidden, so each row's own flag
    // is asked too.
    Lines names() const {
        Lines found;
        for (const auto& rows : {panel->list, panel->fList})
            for (const auto& row : rows->items)
                if (rows->visible() && row->visible() && (rows == panel->list || panel->friendList->visible()))
                    found.push_back(row.as<MorvaneFriendItem>()->txtName->text());
        return found;
    }
    // The friends' list alone, requests included; a request has an empty state.
    Lines states() const {
        Lines found;
        for (const auto& row : panel->fList->items)
            if (row->visible()) found.push_back(row.as<MorvaneFriendItem>()->txtTeam->text());
        return found;
    }
    void choose(int tab) { driver.click("tab.item" + std::to_string(tab)); }
    Ref<MorvaneFriendView> panel;
};

TEST_F(FriendPanel, TheHallIsLedByThePlayer) {
    EXPECT_THAT(asked(), ElementsAre("PlayerBroadcast"));
    // The server names the absent one first and leaves the player out. The panel has to put her on
    // top and the absent one at the end.
    answer(HALL, {person("远客", 0, 3), person("小满"), person("十二个字的名字也要能放下")});
    EXPECT_THAT(names(), ElementsAre("Ada", "小满", "十二个字的名字也要能放下", "远客"));
    EXPECT_THAT(asked(), ElementsAre("GetPlayerNumberServlet"));
    auto counts = make<GPNR>();
    // Counts above two digits are cut short, so 100 shows as 99+ while 3 stays as it is.
    counts->fo = 100, counts->tmo = 3;
    say(counts);
    EXPECT_EQ(text("txtNumFriend") + " " + text("txtNumLeagon"), "99+ 3");
    shots("friends-hall");
}

TEST_F(FriendPanel, RequestsStandAboveFriendsAfterEachLoad) {
    answer(HALL, {});
    choose(0);
    // Out of order on purpose: those online come first, then whoever left last. 0.005 hours are 18
    // seconds and show as one minute, 6 days and 23 hours still as 6 days, and 8 days as a week.
    const List friends = {person("早", 0, 24 * 8), person("晚", 0, 0.005), person("在"), person("中", 0, 24 * 6 + 23)};
    // The second load must neither double the requests nor drop them. One request comes from
    // somebody who is a friend already, and he may not appear twice.
    for (int load = 0; load < 2; ++load) {
        asked();
        if (load) panel->updataData();
        answer(FRIENDS, friends);
        requestsFrom({person("新友"), person("在")});
        EXPECT_THAT(names(), ElementsAre("新友", "在", "晚", "中", "早"));
    }
    EXPECT_THAT(states(), ElementsAre("", "在线", "1分钟前在线", "6天前在线", "一周前在线"));
    // Four friends; the open request is not counted.
    EXPECT_EQ(text("txtFriendNum"), "好友：4/50");
    shots("friends-requests");

    asked(), told();
    driver.click("fList.item0"); // asks whether to add him
    // The request is taken off the server's list, and its row goes, as soon as it is opened,
    // whatever the player decides then.
    EXPECT_THAT(asked(), ElementsAre("RemoveFriendAddMessage"));
    EXPECT_TRUE(ui.friendAlertView);
    EXPECT_THAT(names(), ElementsAre("在", "晚", "中", "早"));
    send(Names::DISPOSE_ALL_POPUP);
    EXPECT_FALSE(ui.friendAlertView);

    driver.click("fList.item3"); // his menu
    shots("friends-menu");
}

TEST_F(FriendPanel, ASlowLineEndsOnTheLastClick) {
    answer(HALL, {});
    choose(0);
    choose(3);
    // The answer for the first tab comes when the second is already chosen, so it has to be passed
    // over.
    answer(FRIENDS, {person("小满")});
    answer(BLACKLIST, {person("远客")});
    EXPECT_EQ(panel->tabIndex(), 3);
    EXPECT_THAT(names(), ElementsAre("远客"));

    for (const char* name : {"小", "小满"}) {
        driver.type("txtSearch", name);
        driver.key("Enter");
    }
    // Two searches were sent and both are answered in turn; the later result has to replace the
    // earlier one, not add to it.
    for (const List& people : {List{person("小李"), person("小满")}, {person("小满")}}) {
        auto found = make<SpRe>();
        found->tp = BLACKLIST;
        found->pis = people;
        say(found);
    }
    EXPECT_THAT(names(), ElementsAre("小满"));
}

TEST_F(FriendPanel, ASearchEndsWithTheNextList) {
    answer(HALL, {person("小满")});
    asked();
    driver.type("txtSearch", "谁");
    driver.key("Enter");
    // The second Enter with the same text must not ask again: exactly one search goes out.
    driver.key("Enter");
    EXPECT_THAT(asked(), ElementsAre("SearchPlayerServlet"));
    auto found = make<SpRe>();
    found->tp = HALL;
    found->pis = List::of();
    say(found);
    EXPECT_EQ(text("txtError"), "没有找到该玩家");
    found->pis = {person("谁谁")};
    // Hands the result to the panel directly, marked as a search. The same people without the mark
    // would be led by the player.
    panel->setDataFlag(IFriendView::SEARCH_RESULT);
    auto list = make<PlayerBroadcastRe>();
    list->tp = HALL, list->pis = found->pis;
    panel->setDataProvider(list);
    EXPECT_THAT(names(), ElementsAre("谁谁")) << "not led by the player";
    EXPECT_EQ(text("txtError"), "");
    shots("friends-search");

    // Closing the search has to clear the mark too, or the next hall list would come without the
    // player on top.
    driver.click("container.btnClose");
    EXPECT_EQ(text("txtSearch"), "");
    asked();
    answer(HALL, {person("小满")});
    EXPECT_THAT(names(), ElementsAre("Ada", "小满"));

    choose(1);
    answer(CLAN, {});
    EXPECT_EQ(text("txtError"), "你还没有加入战队");
    EXPECT_THAT(names(), IsEmpty());
}

TEST_F(FriendPanel, ALongListScrolls) {
    List people = List::of();
    for (int i = 0; i < 12; ++i) people.push(person(std::to_string(i), 1));
    answer(HALL, people);
    EXPECT_EQ(names().front(), "Ada");
    // Of the 13 rows, the player and twelve others, the first one seen moves from 0 to 1 and 3,
    // then back to 1 and 0. The last turn finds the list at its top and changes nothing.
    for (const auto& [turn, first] : {std::pair(-1, "0"), {-1, "2"}, {1, "0"}, {1, "Ada"}, {1, "Ada"}}) {
        driver.wheel("container.list.item2", turn);
        driver.pause(200);
        EXPECT_EQ(names().front(), first);
    }
    driver.drag("container.slider.cursor", 0, 400);
    driver.pause(200);
    EXPECT_EQ(names().back(), "11");
}

TEST_F(FriendPanel, ScenesFoldIt) {
    answer(HALL, {});
    // The panel stands open in the hall and in the squad scenes, unless an overlay such as the
    // store lies above.
    const struct {
        int32_t scene, overlay;
        bool open;
    } cases[] = {
        {Scenes::HALL_STATE, 0, true},
        {Scenes::HALL_STATE, Scenes::STORE_STATE, false},
        {Scenes::TEAM_BATTLE_HALL_STATE, 0, true},
        {Scenes::TEAM_BATTLE_SELECT_STATE, 0, true},
        {Scenes::CHANNEL_SELECT_STATE, 0, false},
        {Scenes::ROOM_STATE, 0, false},
    };
    for (const auto& c : cases) {
        SCOPED_TRACE(std::to_string(c.scene) + "/" + std::to_string(c.overlay));
        // The overlay is set before the scene, so that the panel sees both when the scene changes.
        Scenes::setFuState(c.overlay);
        Scenes::setState(c.scene);
        EXPECT_EQ(panel->container->visible(), c.open);
        EXPECT_EQ(panel->btnHide->disable(), c.open);
        if (c.open) continue;
        asked();
        driver.click("tab"); // on the present tab: opens with a fresh list
        EXPECT_TRUE(panel->container->visible());
        EXPECT_THAT(asked(), ElementsAre("PlayerBroadcast"));
        // Folds the panel that the click opened, so that the next case starts from a folded one
        // and the last picture shows it so.
        panel->setState(MorvaneFriendView::STATE_HIDE);
    }
    shots("friends-folded");
}

TEST_F(FriendPanel, APopupTakesThePanelAndEndsWithIt) {
    answer(HALL, {person("小满")});
    // A scene that would fold the panel at the side. As a popup it must stay open, also when the
    // scene changes below.
    Scenes::setState(Scenes::LADDER_SINGLE_MATCH_STATE);
    send(Names::SHOW_FRIEND_POPUP);
    answer(HALL, {person("小满")});
    EXPECT_TRUE(panel->container->visible());
    shot("friends-popup");
    Scenes::setState(Scenes::LADDER_TEAM_MATCH_STATE);
    EXPECT_TRUE(panel->container->visible());
    driver.click("btnClose");
    EXPECT_FALSE(ui.friendPopup);
    // The popup has taken the panel over, so closing it has to remove the panel and its mediator
    // as well.
    EXPECT_FALSE(ui.friendView);
    EXPECT_FALSE(facade.hasMediator("FriendMediator"));
}

TEST_F(FriendPanel, TheTabGlowsUntilItIsLookedAt) {
    answer(HALL, {});
    const Ref<DisplayObject> friends = panel->tab->btnArr()[0];
    say(make<AdFrN>());
    panel->onAddedMe();
    // Another tab is open, so the glow has to last, here past 20 seconds, until the friends are
    // looked at.
    clock.advance(20'000);
    EXPECT_FALSE(friends->filters().empty());
    choose(0);
    EXPECT_TRUE(friends->filters().empty());
    // With the friends' tab already open nobody will click it, so the glow ends by itself: still
    // there after 4 seconds, gone after 5.5.
    panel->onAddedMe();
    clock.advance(4'000);
    EXPECT_FALSE(friends->filters().empty());
    clock.advance(1'500);
    EXPECT_TRUE(friends->filters().empty());
}

/// Opened by any screen: what it offers depends on who it is, and on which kind was asked for.
TEST_F(FriendPanel, TheMenuOfAnyPlayerOffersWhatMakesSense) {
    // person() adds "-0" to the name, so "ada" becomes the player's own account.
    const auto bob = person("Bob"), own = person("ada");
    const auto offers = [&](const Ref<PlayerBroadcastInfo>& who, int32_t type) {
        send(Names::SHOW_FRIEND_TIP, Value::record({{"p", who}, {"x", 900}, {"y", 400}, {"type", type}}));
        Lines labels;
        // The menu is the newest child of the stage, and its entries lie in its own last child.
        const Ref<Sprite> menu = stage->at(stage->count() - 1).as<Sprite>();
        for (const auto& entry : menu->at(menu->count() - 1).as<Sprite>()->children())
            labels.push_back(entry.as<ILabelBtn>()->label());
        return labels;
    };
    EXPECT_THAT(offers(bob, 0), ElementsAre("查看信息", "复制名称", "发送私聊", "加为好友", "加入黑名单"));
    shots("player-menu");
    player.addFriend(bob->aid);
    EXPECT_THAT(offers(bob, 1), ElementsAre("查看信息", "复制名称", "删除好友"));
    // Once somebody is on the blacklist, just looking at him and taking him off again are left,
    // though he was added as a friend before.
    player.addBlack(bob->aid);
    EXPECT_THAT(offers(bob, 0), ElementsAre("查看信息", "移出黑名单"));
    EXPECT_THAT(offers(own, 0), ElementsAre("查看信息"));
    told();
    // The menu was opened at 900, 400, so this press lands well outside it.
    stage->input().move({10, 10});
    stage->input().press();
    EXPECT_FALSE(stage->at(stage->count() - 1).as<BaseObject>()) << "ends when something else is touched";
}

} // namespace
} // namespace qm
