// The guide of a new player: the name page, what it says and where it points, and how it ends.
#include "config/ShieldConfig.h"
#include "constants/SceneStateConstants.h"
#include "hub/PreLoader.h"
#include "hub/QMGameEngine.h"
#include "mvc/models/achievement/CreateAchiProxy.h"
#include "mvc/models/newGuide/GuideProxy.h"
#include "mvc/ui/alert/Question.h"
#include "mvc/ui/alert/WeaponAlerts.h"
#include "mvc/ui/channel/IChannelView.h"
#include "mvc/ui/tutorials/KeyTutorials.h"
#include "mvc/ui/tutorials/TutorialManager.h"
#include "mvc/ui/tutorials/TutorialPages.h"
#include "mvc/vo/commodity/WeaponVO.h"
#include "mvc/vo/player/PlayerVO.h"
#include "platform/display/input/Input.h"
#include "platform/display/tree/Graphics.h"
#include "tests/mvc/models/StandingScreen.h"
#include "tests/mvc/ui/QuietMenu.h"
#include "tests/mvc/ui/Screens.h"

using namespace qm;

namespace {

/// A screen of the desktop lobby with one control.
struct Desk : Sprite {
    // The button sits at place, but its rectangle is drawn from 0,0 because graphics use the
    // sprite's own coordinates. It is the only child, so tests reach it as at(0).
    Desk(const char* control, const Rect& place) {
        auto button = make<Sprite>();
        button->name = control;
        button->graphics().fill(0x283340);
        button->graphics().rect({0, 0, place.width, place.height});
        button->setPosition(place.x, place.y);
        add(button);
    }
};
// Joins a sprite that can stand on the stage with the menu interface, so one object serves both as
// UIManager's menuView and as a child of UI_CONTAINER.
struct Menu : Desk, QuietMenu {
    using Desk::Desk;
};
// The calls that would change the channel screen do nothing, so the guide can point at the control
// without any channel data. Only channelTabIndex gives an answer.
struct Channels : Desk, IChannelView {
    using Desk::Desk;
    void destroy() override {}
    void showNormal() override {}
    void resetTabBtn(int32_t) override {}
    void showLadder() override {}
    void showEvil() override {}
    void showTeam() override {}
    void setNormalData(const Halls&) override {}
    void setEvilData(const Halls&) override {}
    void ladderShowDynamicInfo(const Ref<GlCInfRe>&) override {}
    void evilClickItem(const Ref<ChannelInfo>&, int32_t) override {}
    void normalClickItem(const Ref<ChannelInfo>&, int32_t) override {}
    void teamZone(const Ref<EtBgtR>&) override {}
    int32_t channelTabIndex() const override { return 1; }
};

// Sets up a named player in the channel lobby, with the proxies registered before a guide starts.
// The tests follow the guide by the step stored on the player, by the notifications in told and by
// UIManager's tutorialLayer.
struct Guide : Screens {
    Guide() {
        for (const char* screen : {"UITaskMediator", "UISingleMatchMediator"})
            facade.registerMediator(make<StandingScreen>(screen));
        PreLoader::s().PLATFORM = 1;
        // The guide depends on the scene: a change to LADDER_TEAM_MATCH_STATE ends it, as a test
        // below shows.
        SceneStateConstants::setState(SceneStateConstants::CHANNEL_STATE);
        QMGameEngine::s().chaPlayer = make<PlayerVO>();
        QMGameEngine::s().chaPlayer->name = "王小明";
        facade.registerProxy(make<GuideProxy>());
        facade.registerProxy(make<CreateAchiProxy>());
        listen({Names::STA_TUTORIAL_STEP, Names::TUTORIAL_SET_STEP, Names::SHOW_TIP_VIEW, Names::SHOW_ALERT_VIEW,
                Names::SHOW_LOAD_VIEW, Names::MOBILE_SHOW_HOME_VIEW_AFTER_LOGIN});
    }
    // The same sprite becomes UIManager's tutorialLayer and the guide's parent. The layer is on
    // the stage before the guide is added to it, and UIManager lets go of it when the guide ends.
    Ref<TutorialManager> start(int32_t step) {
        auto guide = make<TutorialManager>(step);
        auto layer = UIManager::instance().tutorialLayer = make<Sprite>();
        stage->add(layer);
        layer->add(guide);
        return guide;
    }
    int32_t step() { return QMGameEngine::s().chaPlayer->tutorialStep; }
    // Presses a point instead of a named control, to show what the guide does with input anywhere
    // on the stage. The pause at the end lets the guide react before the caller reads the step.
    void press(double x, double y) {
        if (stage->input().isStray({x, y})) driver.pause(600); // a second click is a new one only then
        stage->input().move({x, y});
        stage->input().press();
        stage->input().release();
        driver.pause(40);
    }
};

} // namespace

TEST_F(Guide, ANewPlayerNamesTheCharacter) {
    // One entry in each list leaves only a few possible proposals, none of them "Ada_1", so the
    // check after btnRandomName cannot fail by chance.
    RandomNameConfig::s().families = {"欧阳"};
    RandomNameConfig::s().maleName1 = RandomNameConfig::s().maleName2 = {"飞"};
    RandomNameConfig::s().femaleName1 = RandomNameConfig::s().femaleName2 = {"燕"};
    ShieldConfig::s().shield = {"admin"};
    QMGameEngine::s().creationCode = 4711;
    const Ref<TutorialManager> guide = start(0);
    // The guide builds nothing in its constructor; the first page appears once time has passed.
    EXPECT_EQ(guide->count(), 0);
    driver.pause(40);
    ASSERT_EQ(guide->step(), TutorialManager::STEP_NAME);
    // The number sent is not the step itself: step 9 is told as 16 and the end, step 17, as 23.
    EXPECT_THAT(told, ElementsAre("STA_TUTORIAL_STEP 13"));
    const auto page = guide->at(0).as<TutorialAlert0>();
    EXPECT_NE(page->txtInput->text(), "");
    stage->input().text("Ada!"); // takes the place of the proposal
    EXPECT_EQ(page->txtInput->text(), "Ada!");
    told.clear();
    driver.key("Enter");
    EXPECT_THAT(told, ElementsAre("SHOW_TIP_VIEW " + qm::text("rn_lim")));
    shot("guide-name");

    // A row with an empty fault is a name that goes through to SHOW_LOAD_VIEW. Blanks at the ends
    // are dropped first, so "  " counts as empty and " 王小明王小明 " passes with six characters, while
    // seven are too many. "admin1" fails because it contains the shielded word "admin". A blank
    // inside a name is refused in edition 1 but accepted in edition 12.
    const struct {
        int32_t edition;
        const char *name, *fault;
    } cases[] = {
        {1, "  ", "role_n_null"}, {1, "admin1", "d_u_nv"}, {1, "王小明王小明王", "role_n_mx"}, {1, "Ada Ada", "rn_lim"},
        {1, "Ada!", "rn_lim"},    {12, "Ada Ada", ""},     {1, " 王小明王小明 ", ""},          {1, "Ada_1", ""},
    };
    for (const auto& c : cases) {
        PreLoader::s().PLATFORM = c.edition;
        page->txtInput->setText(c.name);
        told.clear();
        driver.click("btnOk");
        const std::string toast = "SHOW_TIP_VIEW " + qm::text(c.fault);
        // Had the key no text, the toast could carry the bare key and still match what the page
        // sends, so this makes sure that a real text exists.
        if (*c.fault) EXPECT_NE(toast, std::string("SHOW_TIP_VIEW ") + c.fault) << "no text";
        EXPECT_THAT(told, ElementsAre(*c.fault ? toast : "SHOW_LOAD_VIEW")) << c.name;
    }
    driver.click("btnRandomName");
    EXPECT_NE(page->txtInput->text(), "Ada_1");
    // As with the first proposal, typing replaces the random name instead of adding to it.
    stage->input().text("Ada");
    EXPECT_EQ(page->txtInput->text(), "Ada");

    told.clear();
    send(Names::GO_CHANNEL);
    // The order matters: the home view is asked for first, then the step is set to 17, and the end
    // is told last.
    EXPECT_THAT(told, ElementsAre("MOBILE_SHOW_HOME_VIEW_AFTER_LOGIN", "TUTORIAL_SET_STEP 17", "STA_TUTORIAL_STEP 23"));
    EXPECT_FALSE(guide->stage());
    EXPECT_FALSE(UIManager::instance().tutorialLayer);
    EXPECT_EQ(step(), 17);
    guide->destroy(); // once more does no harm
}

TEST_F(Guide, OnlyTheControlThatIsDueCanBePressed) {
    auto menu = make<Menu>("btnMission", Rect{800, 20, 120, 48});
    UIManager::instance().menuView = menu;
    UIManager::s().UI_CONTAINER->add(menu);
    start(9);
    driver.pause(1'200);
    shot("guide-mission");
    // The button covers x 800 to 920 and y 20 to 68. A point inside it reaches the button through
    // the guide, while one 10 to its left does not.
    EXPECT_EQ(stage->input().hit({860, 40}), menu->at(0));
    EXPECT_NE(stage->input().hit({790, 40}), menu->at(0));
    // Away from the control the guide itself takes the hit, which keeps the rest of the lobby from
    // being pressed.
    EXPECT_EQ(stage->input().hit({600, 400}).as<TutorialManager>(), TutorialManager::s().instance.lock());

    // The opening has to follow the control when the layout changes. The button now covers x 1200
    // to 1320 and y 30 to 78, so its old place must be closed again.
    menu->at(0)->setPosition(1200, 30);
    stage->resize(1920, 1080);
    driver.pause(40);
    shot("guide-mission-resized");
    EXPECT_EQ(stage->input().hit({1210, 40}), menu->at(0));
    EXPECT_NE(stage->input().hit({860, 40}), menu->at(0));
    // Following the control must not tell the step a second time.
    EXPECT_THAT(told, ElementsAre("STA_TUTORIAL_STEP 16"));
    // UIManager outlives the test and would go on holding this menu.
    UIManager::instance().menuView = {};
}

TEST_F(Guide, EachPressTurnsAPageOfTheLadder) {
    auto channels = make<Channels>("lvList", Rect{100, 460, 600, 200});
    UIManager::instance().channelView = channels;
    UIManager::s().UI_CONTAINER->add(channels);
    start(14);
    // A click that answers an open question belongs to the question and must not turn a page, so
    // the step stays 14.
    const auto question = make<Question>();
    question->ask("是否退出？", {});
    driver.pause(40);
    driver.click("btnCancel");
    driver.pause(40);
    EXPECT_EQ(step(), 14);
    for (int32_t page : {15, 16, 17}) {
        // The list begins at y 460, so this press at y 300 lies outside it: on these pages a press
        // anywhere counts.
        press(640, 300);
        EXPECT_EQ(step(), page);
        if (page == 15) shot("guide-ladder");
    }
    EXPECT_FALSE(UIManager::instance().tutorialLayer);
    // The guide is over, and a further press must not move the step beyond 17.
    press(640, 300);
    EXPECT_EQ(step(), 17);
    UIManager::instance().channelView = {};
}

TEST_F(Guide, ItEndsWhereAnInvitationHasLedThePlayer) {
    auto menu = make<Menu>("btnMission", Rect{800, 20, 120, 48});
    UIManager::instance().menuView = menu;
    UIManager::s().UI_CONTAINER->add(menu);
    start(9);
    driver.pause(40);
    // The player has left the lobby without pressing what the guide points at, so the guide ends
    // instead of waiting for a button that is no longer due.
    SceneStateConstants::setState(SceneStateConstants::LADDER_TEAM_MATCH_STATE);
    driver.pause(40);
    EXPECT_EQ(step(), 17);
    UIManager::instance().menuView = {};
}

TEST_F(Guide, ItWaitsForTheNewWeaponAndEndsWhereAScreenIsMissing) {
    // Step 11 has nothing to point at until the weapon's popup opens, and the guide waits there.
    // The popup brings step 12, and its removal moves the guide on.
    start(11);
    driver.pause(100);
    EXPECT_EQ(step(), 11);
    auto alert = make<EquipWeaponAlert>(make<WeaponVO>());
    UIManager::instance().addPopup(alert);
    driver.pause(1'200);
    EXPECT_EQ(step(), 12);
    shot("guide-equip");
    UIManager::instance().removePopup(alert);
    driver.pause(40);
    EXPECT_EQ(step(), 17) << "there is no screen of missions to close";
}

TEST_F(Guide, ItEndsWhenTheLadderNeverOpensUnlessThePlayerIsAsked) {
    // Time under an open question does not count towards giving up. The guide waits 14 seconds,
    // then 14 more under the question, and half a second after the answer it is still at step 4.
    // Two seconds later, after 16.5 seconds of its own waiting, it ends.
    start(4);
    driver.pause(14'000);
    const auto question = make<Question>();
    question->ask("是否退出？", {});
    driver.pause(14'000);
    driver.click("btnCancel");
    driver.pause(500);
    EXPECT_FALSE(question->isOpen());
    EXPECT_EQ(step(), 4);
    driver.pause(2'000);
    EXPECT_EQ(step(), 17);
}

TEST_F(Guide, WhatItSaysStaysInItsBubble) {
    const auto bubble = make<TutorialAlert1>();
    // The height is taken before any text is set, so a bubble that grew with its text would not
    // pass. The second text is long enough to need several lines.
    const double height = bubble->height();
    for (const char* text : {"点击任务", "点击任务，查看你的目标与奖励。再点击领取，拿到你的第一份奖励。"}) {
        bubble->setInfo(text);
        EXPECT_GE(bubble->txt0->y(), 0);
        EXPECT_LE(bubble->txt0->y() + bubble->txt0->textHeight(), height) << text;
    }
}

TEST_F(Guide, TheWelcomeFillsTheStage) {
    const auto guide = start(1);
    driver.pause(40);
    shot("guide-welcome");
    driver.click("btnOk");
    // The welcome leads to the name page, the same one that a start at step 0 opens.
    EXPECT_EQ(guide->step(), TutorialManager::STEP_NAME);
    EXPECT_EQ(TutorialManager::s().playerLevelIndex, 0);
}

TEST_F(Guide, TheKeysOfABattleAreTaughtOneByOne) {
    const auto lesson = make<FirstBattleTutorialManager>();
    stage->add(lesson);
    lesson->start();
    driver.pause(40);
    EXPECT_TRUE(driver.find("keyW_blue"));
    // A is pressed before its turn. It lights up while held, but its release leaves the step at 0
    // because W comes first.
    stage->input().keyDown('A');
    driver.pause(40);
    EXPECT_TRUE(driver.find("keyA_red"));
    shot("keys-movement");
    stage->input().keyUp('A');
    EXPECT_EQ(lesson->step(), 0);
    driver.absent("keyA_red");

    // In the right order each key moves the lesson one step: four for the movement keys, then
    // three more for space, 4 and B.
    for (const char* key : {"W", "S", "A", "D"}) driver.key(key);
    EXPECT_EQ(lesson->step(), 4);
    driver.absent("keyW");
    shot("keys-space");
    for (int code : {int(' '), int('4'), int('B')}) stage->input().keyDown(code), stage->input().keyUp(code);
    EXPECT_EQ(lesson->step(), 7);
    driver.absent("keyB_blue");
    // After the last step the lesson no longer answers to keys, so W does not light up.
    stage->input().keyDown('W');
    driver.absent("keyW_red");
    stage->input().keyUp('W');
    lesson->destroy();

    const auto other = make<InviteTutorialManager>();
    stage->add(other);
    other->start();
    other->destroy(); // in the middle
    // The stage's input lives on after the lesson. This release would reach a listener that
    // destroy had left behind.
    stage->input().keyUp('W');
    EXPECT_EQ(other->step(), 0);
}
