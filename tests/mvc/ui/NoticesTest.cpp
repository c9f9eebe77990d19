// The running text, the notices on the time online, and the bulletin.
#include "hub/PreLoader.h"
#include "hub/QMGameEngine.h"
#include "mvc/ui/announcement/HotItem.h"
#include "mvc/ui/announcement/MorvaneAnnouncementView.h"
#include "mvc/ui/announcement/UIAnnouncementMediator.h"
#include "mvc/ui/avoidAddiction/AvoidAddictionView.h"
#include "mvc/ui/avoidAddiction/UIAvoidAddictionMediator.h"
#include "mvc/ui/goods/GoodsTips.h"
#include "mvc/ui/main/ContainerView.h"
#include "mvc/ui/marquee/MarqueeView.h"
#include "mvc/ui/marquee/UIMarqueeMediator.h"
#include "mvc/ui/tip/TipView.h"
#include "mvc/ui/tip/UITipMediator.h"
#include "mvc/vo/commodity/WeaponVO.h"
#include "platform/display/input/Input.h"
#include "platform/display/tree/Graphics.h"
#include "tests/mvc/ui/Screens.h"
#include "uikit/component/TextMask.h"
#include "zgamenet/logicServerData/Chat.h"

using namespace qm;

namespace {

// Reads the running strip through UIManager, as the mediator makes and removes the view itself.
struct Notices : Screens {
    /// The texts in the strip with their places.
    std::vector<Ref<TextField>> running() {
        // Without a view the list is empty, so callers can count texts without asking whether the
        // strip exists.
        std::vector<Ref<TextField>> found;
        const auto& view = UIManager::instance().marqueeView;
        if (!view) return found;
        for (const auto& child : view->child<Sprite>("container")->children()) found.push_back(child.as<TextField>());
        return found;
    }
    // Counts the labels on the strip at this moment, not how often a text was sent. A text that
    // has run through no longer counts.
    int shownNow(const std::string& text) {
        return static_cast<int>(std::ranges::count_if(running(), [&](const auto& l) { return l->text() == text; }));
    }
    Value repeated(int32_t id, double start, double end, int32_t times) {
        auto message = make<GMSysMsgCreate>();
        message->id = id, message->tp = 2, message->st = start, message->et = end, message->ts = times;
        message->ct = "维护" + std::to_string(id);
        return message;
    }
};

} // namespace

TEST_F(Notices, TextsRunOneBehindTheOther) {
    open<UIMarqueeMediator>();
    // The markup is taken out before the text is shown, leaving "恭喜王小明升到12级".
    send(Names::SINGLE_MARQUEE_MESSAGE, "恭喜<font color='#FFFFFF'>王小明</font>升到12级");
    send(Names::SINGLE_MARQUEE_MESSAGE, "second");
    driver.pause(50);
    auto labels = running();
    ASSERT_EQ(labels.size(), 2U);
    EXPECT_EQ(labels[0]->text(), "恭喜王小明升到12级");
    // A text starts at 400 and moves left by 80 a second: 50 ms bring it to 396, and the 3 seconds
    // below take it 240 further to 156.
    EXPECT_EQ(labels[0]->x(), 396);
    // The second text starts 500 behind the end of the first, so its place depends on the first
    // one's width.
    EXPECT_EQ(labels[1]->x(), 396 + labels[0]->textWidth() + 500);
    clock.advance(3'000);
    EXPECT_EQ(labels[0]->x(), 156);
    shot("marquee");

    // With these, 32 texts have been sent, but the strip holds no more than 20 at once.
    for (int i = 0; i < 30; ++i) send(Names::SINGLE_MARQUEE_MESSAGE, "more");
    driver.pause(50);
    EXPECT_EQ(running().size(), 20U);
    clock.advance(10'000);
    EXPECT_EQ(running().size(), 19U) << "the first one is through";
    // The held reference still reaches the label after it has left the strip; it is back at its
    // starting place of 400.
    EXPECT_EQ(labels[0]->x(), 400);
}

TEST_F(Notices, OperatorsMessagesComeAgain) {
    open<UIMarqueeMediator>();
    const double start = 1'000'000;
    auto& engine = QMGameEngine::s();
    // Ties the server's time to the present local moment, so the messages' span of 90 seconds
    // begins now.
    engine.serverTime = start;
    engine.lastReqTimeLocalTime = static_cast<int32_t>(Clock::runtimeMs());
    send(Names::MULTIPLE_MARQUEE_MESSAGE, repeated(1, start, start + 90'000, 1));
    send(Names::MULTIPLE_MARQUEE_MESSAGE, repeated(2, start, start + 90'000, 0)); // at each check
    send(Names::MULTIPLE_MARQUEE_MESSAGE, repeated(3, start, start + 90'000, 0));
    auto cancelled = make<GMSysMsgCancle>();
    cancelled->id = 3;
    // The cancellation names the message by its id and comes before any check, so message 3 never
    // appears.
    send(Names::CANCLE_MULTIPLE_MARQUEE_MESSAGE, cancelled);
    int first = 0, second = 0;
    // Six rounds of 30.1 seconds cover about 180 seconds, twice the span of the messages. The last
    // rounds therefore show that nothing comes back after the end.
    for (int check = 0; check < 6; ++check) {
        clock.advance(30'100);
        first += shownNow("维护1"), second += shownNow("维护2");
        EXPECT_EQ(shownNow("维护3"), 0);
    }
    EXPECT_EQ(first, 2) << "after its start, and after its end";
    EXPECT_GE(second, 3);
    EXPECT_TRUE(running().empty()) << "the time is over";
}

TEST_F(Notices, TheTimeOnlineIsToldOverEverythingElse) {
    auto& engine = QMGameEngine::s();
    // A reference to UIManager's member, so it follows each view that is shown, replaced or
    // removed.
    const auto& shown = UIManager::instance().avoidAddictionView;
    open<UIAvoidAddictionMediator>();
    engine.isOpenAvoidAddiction = false;
    send(Names::SHOW_ONLINE_TIME_TIP_1);
    EXPECT_FALSE(shown);

    engine.isOpenAvoidAddiction = true;
    send(Names::SHOW_ONLINE_TIME_TIP_1);
    // The last child of the stage is drawn on top, so the notice covers everything else.
    EXPECT_EQ(stage->at(stage->count() - 1), shown);
    clock.advance(59'000);
    shot("online-time");
    send(Names::SHOW_ONLINE_TIME_TIP_2); // takes its place, with a minute of its own
    // By now 118 seconds have passed since the first notice, but only 59 since the second. Had the
    // first one's minute gone on, the view would be gone; it goes after 60.1 seconds of its own.
    clock.advance(59'000);
    EXPECT_TRUE(shown);
    clock.advance(1'100);
    EXPECT_FALSE(shown);

    // In edition 3 this notice does not leave by itself: it outlasts 70 seconds, and checkText
    // leaves it open. Only closeText removes it here.
    PreLoader::s().PLATFORM = 3;
    send(Names::SHOW_ONLINE_TIME_TIP_3);
    clock.advance(70'000);
    shot("online-time-check");
    driver.click("checkText");
    EXPECT_TRUE(shown);
    driver.click("closeText");
    EXPECT_FALSE(shown);
    // The edition is global, so it is put back before the next notices are shown.
    PreLoader::s().PLATFORM = 1;

    engine.gameState = "battleState";
    send(Names::SHOW_ONLINE_TIME_TIP_1);
    send(Names::DISPOSE_ALL_POPUP);
    EXPECT_FALSE(shown);
    engine.gameState = "moduleState";
    // This notice outlasts 70 seconds too, and goes only when all popups are disposed of.
    send(Names::SHOW_ONLINE_TIME_TIP);
    clock.advance(70'000);
    EXPECT_TRUE(shown) << "the minute ran out in the battle";
    send(Names::DISPOSE_ALL_POPUP);
    EXPECT_FALSE(shown);
}

TEST_F(Notices, TheBulletinFollowsTheChannels) {
    open<UIAnnouncementMediator>();
    listen({Names::SHOW_MAP_VIEW});
    // Follows UIManager's member, so it turns empty when the view is disposed of.
    const auto& shown = UIManager::instance().annoView;
    send(Names::DISPOSE_ANNO_VIEW); // there is none
    auto lobby = UIManager::instance().containerView = make<ContainerView>();
    stage->add(lobby);

    // Channels 2 and 3 show the advert's ground in place of the bulletin text. Channel 1 comes
    // last to prove that the panel switches back from an advert.
    const struct {
        int32_t channel;
        const char* title;
        bool advert;
    } cases[] = {{0, "sysBulletin", false}, {2, "freeArea", true}, {3, "evilArea", true}, {1, "sysBulletin", false}};
    Ref<MorvaneAnnouncementView> panel;
    for (const auto& c : cases) {
        send(Names::SHOW_ANNO_VIEW, c.channel);
        auto now = shown.as<MorvaneAnnouncementView>();
        // One panel serves all channels: after the first round, the view shown must be the same
        // object.
        EXPECT_TRUE(!panel || now == panel);
        panel = now;
        EXPECT_EQ(panel->txtTitle->text(), qm::text(c.title));
        EXPECT_EQ(panel->bg->visible(), c.advert);
        EXPECT_EQ(panel->txtBulletin->visible(), !c.advert);
        driver.pause(40);
        shot("bulletin" + std::to_string(c.channel));
    }
    driver.click("hotItem");
    EXPECT_THAT(told, ElementsAre("SHOW_MAP_VIEW"));

    auto rifle = make<WeaponVO>();
    rifle->name = "rifle";
    rifle->type = 4;
    // The goods are attached to the item, but their tip must not be built before the pointer is
    // over it.
    panel->hotItem->setUserData(rifle);
    EXPECT_EQ(driver.names().find("伤害"), std::string::npos);
    // The click above left the pointer on the item. Moving away first makes the next move a fresh
    // entry.
    stage->input().move({1, 1});
    const Point on = panel->hotItem->toStage({40, 40});
    stage->input().move(on);
    const auto tip = stage->at(stage->count() - 1).as<WeaponTipView>();
    ASSERT_TRUE(tip);
    EXPECT_EQ(tip->x(), on.x);
    // The tip's lower edge lies at the pointer, so the tip stands above it.
    EXPECT_NEAR(tip->y() + tip->height(), on.y, 0.01) << "the lobby ends below";
    stage->input().move({on.x + 5, on.y});
    EXPECT_EQ(tip->x(), on.x + 5);
    shot("bulletin-goods");
    stage->input().move({1, 1});
    EXPECT_FALSE(tip->parent());
    send(Names::DISPOSE_ANNO_VIEW);
    EXPECT_FALSE(shown);
    EXPECT_FALSE(panel->stage());
    UIManager::instance().containerView = {};
}

TEST_F(Notices, SeveralMessagesCanAllBeRead) {
    open<UITipMediator>();
    for (const char* text : {"one", "two\nlines", "three"}) {
        send(Names::SHOW_TIP_VIEW, text);
        // The pauses let the messages overlap in time, so an older one must make room without
        // vanishing.
        driver.pause(1'200); // the first rise already
    }
    std::vector<Rect> grounds; // each holds its letters
    for (const auto& child : stage->children())
        if (auto tip = child.as<TipView>()) {
            // The bounds are in the tip's own coordinates, like the letters inside it. The tip's y
            // is added only afterwards, to compare the tips with each other.
            Rect ground = tip->graphics().bounds();
            const auto letters = tip->children().front().as<TextField>();
            EXPECT_LT(ground.y, letters->y());
            EXPECT_GT(ground.bottom(), letters->y() + letters->textHeight());
            ground.y += tip->y();
            grounds.push_back(ground);
        }
    ASSERT_EQ(grounds.size(), 3U);
    // The children are in order of arrival, so each older message must end above the next one.
    for (size_t i = 1; i < grounds.size(); ++i) EXPECT_LT(grounds[i - 1].bottom(), grounds[i].y);
    shot("messages");
    stage->resize(960, 540);
    // A message already on show has to move to the new middle, half of 960.
    for (const auto& child : stage->children())
        if (child.as<TipView>()) EXPECT_NEAR(child->x() + child->width() / 2, 480, 1);
}

TEST_F(Notices, TheBrowserPromptRemembersItsToggle) {
    open<UIAnnouncementMediator>();
    listen({Names::SAVE_SHOW_BROWSER_PROMPT_STATE});
    QMGameEngine::s().showBrowserPromptEver = true;
    send(Names::SHOW_BROWSER_PROMPT_VIEW);
    driver.click("btnEver");
    shot("browser-prompt");
    // A click on the picture closes the prompt as well, and closing reports the toggle, which
    // btnEver has turned to false.
    stage->input().move({640, 340}); // its picture
    stage->input().press();
    stage->input().release();
    EXPECT_FALSE(UIManager::instance().getCurPopup());
    // The second prompt is closed without touching its toggle and reports true, so the first one's
    // choice has not carried over here.
    send(Names::SHOW_BROWSER_PROMPT_VIEW);
    send(Names::DISPOSE_BROWSER_PROMPT_VIEW);
    EXPECT_THAT(told, ElementsAre("SAVE_SHOW_BROWSER_PROMPT_STATE false", "SAVE_SHOW_BROWSER_PROMPT_STATE true"));
}
