// The busy indicator, toasts, and the questions of the alert hub.
#include "hub/QMGameEngine.h"
#include "mvc/models/Notices.h"
#include "mvc/models/ProxyStartupCommand.h"
#include "mvc/models/warehouse/WarehouseProxy.h"
#include "mvc/ui/alert/AlertInputView.h"
#include "mvc/ui/alert/AlertView.h"
#include "mvc/ui/alert/Confirm.h"
#include "mvc/ui/alert/UIAlertMediator.h"
#include "mvc/ui/alert/WeaponAlerts.h"
#include "mvc/ui/load/LoadView.h"
#include "mvc/ui/load/UILoadMediator.h"
#include "mvc/ui/tip/TipView.h"
#include "mvc/ui/tip/UITipMediator.h"
#include "mvc/vo/commodity/WeaponVO.h"
#include "mvc/vo/ConfirmBody.h"
#include "mvc/vo/player/PackageVO.h"
#include "mvc/vo/player/PlayerVO.h"
#include "platform/display/input/Input.h"
#include "tests/mvc/ui/Screens.h"
#include "uikit/data/FunctionObject.h"
#include "uikit/display/button/VButton.h"

using namespace qm;

namespace {

// Adds to the shared fixture short ways to read a button's label, count toasts and set the point
// from which the server's silence is measured.
struct Popups : Screens {
    std::string label(const std::string& button) { return driver.find(button + ".txtLabel").as<TextField>()->text(); }
    // Looks at the stage's direct children alone, since the toasts are expected there and not
    // inside one of the layers. The cast to bool adds 1 for a TipView and 0 for anything else.
    int toasts() {
        int count = 0;
        for (const auto& child : stage->children()) count += static_cast<bool>(child.as<TipView>());
        return count;
    }
    // difBetweenCS is wall time minus server time, so this puts the server's time at 0 for the
    // present moment. The tests about silence count their seconds from this call.
    void clockIsSet() { QMGameEngine::s().difBetweenCS = double(Clock::wallMs()); }
};

} // namespace

TEST_F(Popups, TheIndicatorEndsFifteenSecondsAfterTheLastCall) {
    open<UILoadMediator>();
    clockIsSet();
    send(Names::SHOW_LOAD_VIEW);
    clock.advance(10'000);
    send(Names::SHOW_LOAD_VIEW);
    // This is 24.9 s after the first call but 14.9 s after the second. The view would be gone by
    // now if the second call did not start the fifteen seconds afresh.
    clock.advance(14'900);
    EXPECT_TRUE(UIManager::instance().loadView);
    shot("busy");
    clock.advance(200);
    EXPECT_FALSE(UIManager::instance().loadView);

    send(Names::SHOW_LOAD_VIEW);
    send(Names::DISPOSE_LOAD_VIEW);
    EXPECT_FALSE(UIManager::instance().loadView);
    // No indicator is left at this point, so a repeated dispose has to pass without an error.
    send(Names::DISPOSE_LOAD_VIEW);
}

TEST_F(Popups, TheIndicatorKeepsThePointerFromWhatLiesBelow) {
    open<UILoadMediator>();
    open<UIAlertMediator>();
    send(Names::SHOW_ALERT_POPUP, "准备战斗");
    send(Names::SHOW_LOAD_VIEW);
    // The click fails because the indicator lies over the button. The same click succeeds once the
    // indicator is disposed, which shows that the button itself was there and working.
    EXPECT_THROW(driver.click("btnCancel"), UiError);
    send(Names::DISPOSE_LOAD_VIEW);
    driver.click("btnCancel");
    EXPECT_FALSE(UIManager::instance().getCurPopup());
}

TEST_F(Popups, OnlyASilentServerLetsItAskForANewStart) {
    open<UILoadMediator>();
    listen({Names::SHOW_CONFIRM_POPUP});
    clockIsSet();
    send(Names::SHOW_LOAD_VIEW);
    clock.advance(15'000);
    // The indicator has run out after its 15 s, but that alone must not bring up the question.
    EXPECT_THAT(told, IsEmpty());
    // 15 s, 1 s and the next 15 s make 31 s since clockIsSet, and the second indicator runs out at
    // that same moment.
    clock.advance(1'000);
    send(Names::SHOW_LOAD_VIEW);
    clock.advance(15'000); // 31 s since the last answer
    EXPECT_THAT(told, ElementsAre(Names::SHOW_CONFIRM_POPUP));

    // The listener appends to this list, so it has to be emptied before the second half can count
    // from nothing.
    told = {};
    clockIsSet();
    send(Names::SHOW_LOAD_VIEW);
    // Here one request is waited out in a single stretch. Nothing is asked at 31 s, and the
    // question has come by 32 s, long after the indicator's own 15 s.
    clock.advance(31'000);
    EXPECT_THAT(told, IsEmpty());
    clock.advance(1'000);
    EXPECT_THAT(told, ElementsAre(Names::SHOW_CONFIRM_POPUP)) << "silent since the request";
}

TEST_F(Popups, ASleepOrAnotherTimeOfDayMakesNoServerSilent) {
    clockIsSet();
    clock.advance(31'000);
    EXPECT_TRUE(tellSilence());
    // The last request is stamped in Clock::runtimeMs, a different clock from the wall time behind
    // difBetweenCS. With a request made just now, the same 31 s of wall time no longer count as
    // silence.
    QMGameEngine::s().lastReqTimeLocalTime = toInt32(double(Clock::runtimeMs()));
    EXPECT_FALSE(tellSilence());
}

TEST_F(Popups, WhoWaitsWithoutTheIndicatorIsAskedToo) {
    listen({Names::SHOW_CONFIRM_POPUP});
    clockIsSet();
    // No UILoadMediator is opened here, so the questions come from the calls of look alone.
    ServerWatch watch;
    std::vector<int> asked; // after so many seconds
    for (int second = 1; second <= 50; ++second) {
        clock.advance(1'000);
        watch.look();
        // The exchange empties told in every round, so a question is booked under the second in
        // which it came and not again later.
        if (!std::exchange(told, {}).empty()) asked.push_back(second);
    }
    // The first question comes after 31 s of silence and the next one 15 s later. A third would be
    // due after the 50 s that the loop covers.
    EXPECT_THAT(asked, ElementsAre(31, 46));
}

TEST_F(Popups, SixToastsAtMostAndEachFades) {
    open<UITipMediator>();
    // Even numbers go out as SHOW_TIP_VIEW and odd ones as SHOW_ALERT_VIEW, four and three of
    // them. Both kinds count towards the same limit of six.
    for (int i = 0; i < 7; ++i) send(i % 2 ? Names::SHOW_ALERT_VIEW : Names::SHOW_TIP_VIEW, "获得积分：" + toText(i));
    EXPECT_EQ(toasts(), 6);
    driver.pause(500);
    shot("toasts");
    // Together with the pause before the picture this makes 5 s, by which time the toasts have
    // faded.
    driver.pause(4'500);
    EXPECT_EQ(toasts(), 0);

    // A box tip has a shorter life: it still stands after 1.5 s and is gone after 2 s.
    send(Names::SHOW_BOX_TIP_VIEW, "获得积分");
    driver.pause(1'500);
    EXPECT_EQ(toasts(), 1);
    driver.pause(500);
    EXPECT_EQ(toasts(), 0);
    send(Names::DISPOSE_TIP_VIEW);
}

TEST_F(Popups, AlertWindowsStayUntilTheirOwnerClosesThem) {
    open<UITipMediator>();
    // The cancel button runs this function, and the notification sent from it is what asks for the
    // window to be closed.
    auto disposing = FunctionObject([this] { send(Names::DISPOSE_ALERT_WINDOW); });
    send(Names::SHOW_ALERT_WINDOW,
         Value::record({{"info", "客服已收到您的问题"}, {"canfunc", disposing}, {"canlabel", "返回"}}));
    driver.pause(100);
    // The record names a cancel function and its label but nothing for a second button, so the
    // window comes without btnOk.
    driver.absent("btnOk");
    EXPECT_EQ(label("btnCancel"), "返回");
    send(Names::SHOW_TIP_VIEW, "已发送");
    // As long as a toast lives. The toast sent meanwhile and its end must not take the window
    // along.
    driver.pause(5'000);
    EXPECT_TRUE(UIManager::instance().getCurPopup());
    driver.click("btnCancel");
    EXPECT_FALSE(UIManager::instance().getCurPopup());
}

TEST_F(Popups, OneQuestionAtATime) {
    open<UIAlertMediator>();
    std::vector<std::string> answers;
    // Both handlers copy the text, because they run after this call has returned and the reference
    // may be gone by then. A refusal is booked as "not " and the text, so the answers show which
    // button was pressed.
    const auto ask = [&](const std::string& text) {
        send(Names::SHOW_CONFIRM_POPUP,
             make<ConfirmBody>(
                 text, [&, text] { answers.push_back(text); }, [&, text] { answers.push_back("not " + text); }));
    };
    send(Names::SHOW_CONFIRM_POPUP, make<ConfirmBody>("是否退出当前房间？", [&] {
             answers.push_back("first");
             ask("second"); // the first one still stands
         }));
    // The first question still stands, so this one is dropped and not queued. The same happens to
    // the second, which is asked from within the first one's handler.
    ask("third");
    shot("confirm");
    EXPECT_EQ(label("btnOk"), "确定");
    EXPECT_EQ(label("btnCancel"), "取消");
    driver.click("btnOk");
    EXPECT_THAT(answers, ElementsAre("first"));
    // Had one of the refused questions been kept for later, it would be showing now.
    EXPECT_FALSE(UIManager::instance().getCurPopup());

    // Without any handlers the question still has both buttons, and OK closes it.
    send(Names::SHOW_CONFIRM_POPUP, make<ConfirmBody>("战斗即将开始"));
    EXPECT_EQ(label("btnCancel"), "取消");
    driver.click("btnOk");
    EXPECT_FALSE(UIManager::instance().getCurPopup());

    ask("fourth");
    driver.click("btnCancel");
    EXPECT_THAT(answers, ElementsAre("first", "not fourth"));

    send(Names::SHOW_ALERT_POPUP, "战斗已经结束");
    driver.absent("btnOk");
    EXPECT_EQ(label("btnCancel"), "关闭");
    shot("message");
    driver.click("btnCancel");

    auto yes = FunctionObject([&] { answers.push_back("W"); });
    send(Names::SHOW_OVERRIDE_KEY_VIEW, Value::record({{"key", "W"}, {"ok", yes}}));
    // The key stands in quotation marks in front of the text, so for W the line starts with "W".
    driver.expect("txtInfo", "\"W\"" + qm::text("set_key_cover"));
    driver.click("btnOk");
    EXPECT_EQ(answers.back(), "W");
    // This time no function is given for OK, and the window is closed from outside by
    // DISPOSE_ALL_POPUP.
    send(Names::SHOW_OVERRIDE_KEY_VIEW, Value::record({{"key", "W"}}));
    send(Names::DISPOSE_ALL_POPUP);
    EXPECT_FALSE(UIManager::instance().getCurPopup());
}

TEST_F(Popups, WeaponsAreCheckedBeforeARoom) {
    open<UIAlertMediator>();
    listen({Names::SHOW_TIP_VIEW});
    auto warehouse = make<WarehouseProxy>();
    facade.registerProxy(warehouse);
    QMGameEngine::s().serverTime = 1'000'000;
    // Wall time minus this difference gives 1'000'000, the same as serverTime. An endDate of
    // 999'999 therefore lies just in the past.
    QMGameEngine::s().difBetweenCS = double(Clock::wallMs()) - 1'000'000;

    auto package = make<PackageVO>();
    warehouse->packages.push("1", package);
    package->secondaryWeapon = make<WeaponVO>();
    package->secondaryWeapon->endDate = -1;
    send(Names::CHECK_OVERDUED_WEAPON_IN_PACK);
    // An endDate of -1 is smaller than the present too, yet it does not count as expired.
    EXPECT_THAT(told, IsEmpty());
    package->grenade = package->primaryWeapon = make<WeaponVO>();
    package->grenade->endDate = 999'999;
    // The expired weapon sits in two places of the package, but the player is told once.
    send(Names::CHECK_OVERDUED_WEAPON_IN_PACK);
    EXPECT_THAT(told, ElementsAre("SHOW_TIP_VIEW 背包中有武器已过期，不能继续使用。请前往仓库续费"));

    auto weapon = make<WeaponVO>();
    weapon->packIndex = 3;
    told.clear();
    // The warehouse holds package "1" alone, so a weapon for package 3 is answered with a tip that
    // names the number.
    send(Names::EQUIP_WEAPON, weapon);
    EXPECT_THAT(told, ElementsAre("SHOW_TIP_VIEW " + qm::text("no_z_w", "3")));
}

TEST_F(Popups, AwardsAreCreditedAndTold) {
    open<UIAlertMediator>();
    listen({Names::SHOW_TIP_VIEW, Names::GET_SYS_MSG, Names::ADD_PROP_LOG});
    auto player = QMGameEngine::s().chaPlayer = make<PlayerVO>();
    send(Names::SHOW_AWARD_TIP, Value::record({{"id", 9991}, {"num", 50}}));
    EXPECT_EQ(player->gold, 50);
    // The test stops here if the count is wrong, since told[0] is read next.
    ASSERT_EQ(told.size(), 3U);
    EXPECT_EQ(told[0], "GET_SYS_MSG 获得金币：50");
    told.clear();
    // This id adds to the medals where 9991 adds to the gold, and it leads to two notifications
    // instead of three.
    send(Names::SHOW_AWARD_TIP, Value::record({{"id", 9996}, {"num", 2}}));
    EXPECT_EQ(player->medal, 2);
    EXPECT_EQ(told.size(), 2U);
}

TEST_F(Popups, BrokenWeaponsAreCountedOverAllPackages) {
    auto popup = make<BrokenWeaponAlert>();
    auto weapon = make<WeaponVO>();
    // The weapon is in the third list, and the text counts packages from one.
    popup->refresh({{}, {}, {weapon}});
    EXPECT_THAT(popup->txtInfo->text(), testing::StartsWith("3号背包"));
    // Two broken weapons bring the general text without a package number, even when both are in
    // the same package.
    popup->refresh({{weapon, weapon}});
    EXPECT_EQ(popup->txtInfo->text(), qm::text("no_njd_m_tip"));
    popup->refresh({});
    EXPECT_EQ(popup->txtInfo->text(), "");
}

TEST_F(Popups, ABannerCrossesTheScreenAndGoes) {
    open<UIAlertMediator>();
    const Ref<Sprite>& layer = UIManager::s().ALERT_CONTAINER;
    // The layer already holds the popup container, so banners are counted against this number and
    // not against zero.
    const int before = layer->count();
    send(Names::SHOW_AWARD_ALERT, Value::record({{"name", "手雷"}}));
    driver.pause(1'500);
    send(Names::SHOW_AWARD_ALERT, Value::record({{"name", "黄金突击步枪（7天）"}}));
    // Now 3 s after the first prize and 1.5 s after the second. The second has replaced the first,
    // so the layer holds one banner more than before, and the end of the first must not remove it.
    driver.pause(1'500);
    EXPECT_EQ(driver.find("txtName").as<TextField>()->text(), "黄金突击步枪（7天）")
        << "the second prize, for its whole time";
    EXPECT_EQ(layer->count(), before + 1);
    shot("award");
    driver.pause(1'500);
    EXPECT_EQ(layer->count(), before);

    // One that is gone already ends in peace.
    send(Names::SHOW_MISSION_COMPLETED);
    driver.pause(1'000);
    shot("mission");
    send(Names::DISPOSE_MISSION_COMPLETED);
    driver.pause(2'500);
    EXPECT_EQ(layer->count(), before);

    send(Names::SHOW_LADDER_UNLOCK_ALERT, Value::record({{"name", "1250"}, {"url", "ui.none"}}));
    driver.pause(900);
    shot("ladder");
    driver.pause(2'000);
    driver.absent("lockEffect");
}

TEST_F(Popups, AnInputIsHandedOverAsTyped) {
    std::vector<std::string> typed;
    const auto take = [&](const std::string& text) { typed.push_back(text); };
    UIManager::instance().addPopup(make<AlertInputView>("请输入房间密码", take));
    stage->input().text(" 1"); // without a click on the field
    // The window stays open after handing over its text, which lets the test go on typing in the
    // same field.
    driver.click("btnOk");
    // What is typed is appended: " 1" and "2 " make " 12 ", and the spaces at both ends are kept.
    driver.type("txtInput", "2 ");
    shot("input");
    driver.key("Enter");
    EXPECT_THAT(typed, ElementsAre(" 1", " 12 "));
    const auto alert = make<AlertView>("密码错误");
    UIManager::instance().addPopup(alert, true);
    // Enter stands for the button, so it has no effect while something covers that button.
    driver.key("Enter");
    EXPECT_EQ(typed.size(), 2U) << "the alert lies over the button";
    UIManager::instance().removePopup(alert);
    stage->input().text("3"); // the cursor is there again
    driver.key("Enter");
    EXPECT_EQ(typed.back(), " 12 3");
}

TEST_F(Popups, PicturedQuestionsAnswerByTheirButtons) {
    auto panel = make<Confirm>();
    panel->setText("花费100金币扩充仓库？");
    int answers = 0;
    panel->setLeftClick([&] { ++answers; });
    UIManager::s().ALERT_CONTAINER->add(panel);
    // The driver finds its targets by name, so the button is given one here.
    panel->leftButton()->name = "left";
    driver.pause(100);
    shot("pictured");
    driver.click("left");
    EXPECT_EQ(answers, 1);
}
