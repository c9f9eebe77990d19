/*
 * Plays a pointer over a stage and checks where the lobby's floating helpers appear: cards that
 * follow the pointer, text tips that stand by a control, and the menu opened on a player's row.
 * The Tips fixture supplies the own player, coloured controls to hover over and moves of the
 * pointer. The tips are shared singletons, so a test hands one instance to several controls and
 * reads its box and text after a move. The menu is opened anew for each click, because its entries
 * depend on how the own player stands to the other one.
 */
#include "hub/QMGameEngine.h"
#include "mvc/events/FriendEvent.h"
#include "mvc/ui/common/AtPointer.h"
#include "mvc/ui/friend/FriendTipView.h"
#include "mvc/ui/tip/TextTips.h"
#include "mvc/vo/player/PlayerVO.h"
#include "platform/display/input/Input.h"
#include "platform/display/tree/Graphics.h"
#include "platform/services/Device.h"
#include "tests/mvc/ui/Screens.h"
#include "zgamenet/logicServerData/Friend.h"
#include "zgamenet/logicServerData/Root.h"

using namespace qm;

namespace {

struct Tips : Screens {
    Tips() {
        // A new own player starts with no friends from an earlier test, and his account differs
        // from the "bob-1" of the row.
        QMGameEngine::s().chaPlayer = make<PlayerVO>();
        QMGameEngine::s().chaPlayer->account = "own-1";
    }
    // The stage takes its new size first, since onResize fits the lobby to it.
    void resize(int width, int height) {
        stage->resize(width, height);
        UIManager::instance().onResize();
    }
    // Index 0 puts the control beneath whatever already stands on the stage, so it can't cover a
    // tip.
    Ref<BaseObject> control(const Rect& place) {
        const auto made = make<BaseObject>();
        made->graphics().fill(0x5FB8EA);
        made->graphics().rect({0, 0, place.width, place.height});
        made->setPosition(place.x, place.y);
        stage->addAt(made, 0);
        return made;
    }
    // The pointer goes by way of the corner, so it leaves the control it was on and enters the
    // next one afresh.
    void point(Point at) {
        stage->input().move({0, 0});
        stage->input().move(at);
    }
};

/// The box as it shows.
Rect boxOf(const ChangeTip& tip) { return tip.bg->bounds(*tip.stage()); }

TEST_F(Tips, CardsAtThePointerStayInsideTheLobby) {
    const auto card = make<Sprite>();
    card->graphics().fill(0xF2A93B);
    card->graphics().rect({0, 0, 300, 200});
    // A card opens right and down from the pointer and flips on an axis where it would pass the
    // lobby's edge: 1800 + 300 is beyond 1920, so it starts at 1800 - 300 = 1500. At 960x540 the
    // lobby has half its size, so the card measures 150x100. At 1920x1200 the lobby ends at 60 +
    // 1080 = 1140, so a card at 1100 flips to 900.
    const struct {
        int width, height;
        Point pointer;
        Rect shows;
    } cases[] = {
        {1920, 1080, {100, 100}, {100, 100, 300, 200}},  {1920, 1080, {1800, 1000}, {1500, 800, 300, 200}},
        {960, 540, {100, 100}, {100, 100, 150, 100}},    {960, 540, {950, 100}, {800, 100, 150, 100}},
        {1920, 1200, {100, 1100}, {100, 900, 300, 200}}, // the lobby lies in the middle
    };
    for (const auto& c : cases) {
        SCOPED_TRACE(c.pointer.x);
        resize(c.width, c.height);
        stage->input().move(c.pointer);
        AtPointer::show(card);
        EXPECT_EQ(card->bounds(*stage), c.shows);
    }
    stage->input().move({300, 300});
    // follow() moves the card that is already shown; x can be compared directly because the lobby
    // is neither scaled nor shifted sideways at this size.
    AtPointer::follow(card);
    EXPECT_EQ(card->x(), 300);
}

TEST_F(Tips, TextsStandAboveOrBelowWhatTheyExplain) {
    const auto left = control({300, 300, 180, 40}), right = control({1180, 300, 90, 40});
    // Both controls share one tip, so moving between them must replace the text and fit the box
    // again.
    const auto check = [&](ChangeTip& tip, const char* name, bool above) {
        SCOPED_TRACE(name);
        left->setTip(Ref<IToolTip>(&tip), "星火燎原战队联盟");
        right->setTip(Ref<IToolTip>(&tip), "第一行\n第二行也不短");
        point({310, 310});
        ASSERT_TRUE(tip.stage());
        shot(std::string("tip-") + name);
        const Rect one = boxOf(tip);
        // The controls span y 300 to 340, so the box has to end by 300 or begin at 340 or lower.
        EXPECT_TRUE(above ? one.y + one.height <= 300 : one.y >= 340) << one.y;
        const Rect text = tip.txtTip->bounds(*stage);
        EXPECT_TRUE(one.contains({text.x, text.y}) && one.contains({text.x + text.width, text.y + text.height}));
        point({1190, 310});
        const Rect two = boxOf(tip);
        // The second text has two lines, so a box that kept its former height would fail here.
        EXPECT_GT(two.height, one.height * 1.5);
        // The right control ends at 1270, close to the edge at 1280; the 0.01 leaves room for
        // rounding.
        EXPECT_LE(two.x + two.width, 1280.01);
        shot(std::string("tip-edge-") + name);
        point({10, 10});
        EXPECT_FALSE(tip.stage());
    };
    check(ChangeTip::instance(), "change", true);
    check(MailToolTip::instance(), "mail", false);
    check(ActivityTip::instance(), "activity", false);
    EXPECT_EQ(ActivityTip::instance().txtTip->text(), "第一行\n第二行也不短");
    BattleTips& inBattle = BattleTips::instance();
    // The font tags must be read as markup: the text that comes back has none of them.
    left->setTip(Ref<IToolTip>(&inBattle), "复制<font color='#FF0000'>邀请</font>地址");
    point({310, 310});
    EXPECT_EQ(inBattle.parent(), stage);
    EXPECT_EQ(inBattle.txtTip->text(), "复制邀请地址");
    shot("tip-battle");
}

TEST_F(Tips, TheMenuOfARowTellsTheRow) {
    PlayerVO& own = *QMGameEngine::s().chaPlayer;
    const auto player = make<PlayerBroadcastInfo>();
    player->aid = make<UserID>();
    player->aid->aid = "bob-1";
    player->n = "十二个字的名字也要能放下";
    const auto list = make<Sprite>(), row = make<Sprite>();
    list->add(row);
    stage->add(list);
    std::vector<std::string> chosen;
    // The listeners sit on the list while the menu is opened for the row, so a choice counts when
    // it reaches the row's parent.
    for (const char* type : {FriendEvent::CHECK, FriendEvent::CHAT, FriendEvent::ADD_FRIEND, FriendEvent::REMOVE_FRIEND,
                             FriendEvent::ADD_BLACK, FriendEvent::REMOVE_BLACK})
        list->addEventListener(type, [&](FriendEvent& event) { chosen.push_back(event.type + " " + event.player->n); });

    const auto entries = [&](const Ref<FriendTipView>& menu) {
        std::vector<Ref<FriendTipItem>> found;
        for (const auto& child : menu->children())
            if (auto item = child.as<FriendTipItem>()) found.push_back(item);
        return found;
    };
    const auto click = [&](size_t entry) {
        stage->input().move({500, 300});
        const auto menu = FriendTipView::open(row, player);
        const Ref<FriendTipItem> item = entries(menu).at(entry);
        stage->input().move(item->toStage({20, 20}));
        if (chosen.empty()) shot("player-menu");
        stage->input().press();
        // The menu must outlast the press and close on the release, or the choice would be lost
        // halfway.
        EXPECT_TRUE(menu->stage());
        stage->input().release();
        EXPECT_FALSE(menu->stage());
    };
    // A stranger's menu has five entries: four raise an event and one copies the name.
    for (size_t entry = 0; entry < 5; ++entry) click(entry);
    EXPECT_EQ(Device::clipboard(), player->n);
    // For a friend, entry 3 removes him. Once he is blacklisted too, the menu shrinks to two
    // entries and the second lifts the ban.
    own.addFriend(player->aid);
    click(3);
    own.addBlack(player->aid);
    click(1);
    const std::string name = " " + player->n;
    EXPECT_THAT(chosen, ElementsAre("CHECK" + name, "CHAT" + name, "ADD_FRIEND" + name, "ADD_BLACK" + name,
                                    "REMOVE_FRIEND" + name, "REMOVE_BLACK" + name));

    // It ends when something else is touched.
    const auto menu = FriendTipView::open(row, player);
    EXPECT_EQ(entries(menu).size(), 2U);
    stage->input().move({5, 5});
    // Away from the menu the press alone closes it, without waiting for the release.
    stage->input().press();
    EXPECT_FALSE(menu->stage());
}

} // namespace
