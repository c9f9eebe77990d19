/*
 * Drives the popups around the warehouse lock, then the rename cards and the log of received
 * items, with the test answering as the server. The `Lock` fixture writes the lock's state into
 * `house->warehouseLock` and opens the popup, which picks its first page by that state; `press`
 * fills fields and clicks, and `answer` delivers the verdict. An action handed over on opening
 * waits in the popup until the warehouse is unlocked. The state has to be written before the popup
 * is shown, and a password or its answers have to be sent before `answer` makes sense.
 */
#include "config/PropLogVO.h"
#include "mvc/ui/warehouse/lock/Deblocking.h"
#include "mvc/ui/warehouse/lock/DeletePassword.h"
#include "mvc/ui/warehouse/lock/PasswordChange.h"
#include "mvc/ui/warehouse/lock/PropLogView.h"
#include "mvc/ui/warehouse/lock/WareHouseLockView.h"
#include "platform/display/input/Input.h"
#include "tests/mvc/ui/mobile/store/Trade.h"
#include "tests/mvc/ui/Screens.h"
#include "uikit/data/FunctionObject.h"

using testing::Contains;
using testing::ElementsAre;
using testing::IsEmpty;

namespace qm {
namespace {

struct Lock : Trade {
    Lock() : Trade("desktop") { loadTexts(); }
    // State 0 leads to setting a new password, state 1 to entering the existing one. `failures` is
    // the number of wrong attempts so far, and `action` is what should run once the lock is open.
    void open(int32_t state, const Value& action = {}, int32_t failures = 0) {
        house->warehouseLock->s = state;
        house->warehouseLock->t = failures;
        // Questions and answers alternate, divided by "#". Here both answers are empty, so just
        // the two questions are known.
        house->warehouseLock->a.text = "Where?##Who?#";
        // A popup left from an earlier step is closed first, so the next one is built from the
        // state just written.
        send(Names::DISPOSE_WAREHOUSELOCK_VIEW);
        send(Names::SHOW_WAREHOUSELOCK_VIEW, action);
        told();
        asked();
    }
    void answer(bool right, int32_t failures = 0) {
        const auto reply = make<CInvLRe>();
        reply->f = right;
        reply->t = failures;
        say(reply);
    }
    /// What pressing the button says or sends, after these were typed.
    Lines press(const char* button, std::initializer_list<std::pair<const char*, const char*>> typed = {}) {
        for (const auto& [field, text] : typed) {
            // Typing adds to what a field holds, so it is emptied first. Fields that aren't named
            // keep their text, which lets a test press again without retyping.
            driver.find(field).as<TextField>()->setText("");
            driver.type(field, text);
        }
        // Drops what typing has caused, so the result holds the button's effect alone.
        told();
        driver.click(button);
        return said();
    }
};

TEST_F(Lock, TestsANewPasswordAndItsAnswers) {
    open(0);
    // The fields leave out spaces and hyphens: "a b-c" becomes "abc" and matches its repetition,
    // so the complaint is about length and not about a mismatch. Equality is tested before length,
    // as the first case is short as well and is told of the mismatch. The last case is accepted
    // and moves on to the questions.
    const struct {
        const char *first, *again;
        Lines lines;
    } passwords[] = {
        {"abc", "abcd", {"SHOW_ALERT_VIEW 两次输入的密码不一致"}},
        {"a b-c", "abc", {"SHOW_ALERT_VIEW 密码不能少于四位"}},
        {"abcd", "abcd", {}},
    };
    for (const auto& c : passwords)
        EXPECT_EQ(press("btnNext", {{"txtInput1", c.first}, {"txtInput4", c.again}}), c.lines);

    // Picks for the second question the one that already stands in the first, which the next
    // button must refuse.
    driver.click("dropQuestion1");
    driver.click("menu.item1");
    const std::pair<const char*, const char*> chosen[] = {{"txtAnswer0", "北京"}, {"txtAnswer1", "blue"}};
    EXPECT_THAT(press("btnFinish0", {chosen[0], chosen[1]}), ElementsAre("SHOW_ALERT_VIEW 两个问题不能相同"));
    driver.click("dropQuestion1");
    driver.click("menu.item4");
    EXPECT_THAT(press("btnFinish0"), IsEmpty());
    // The answers have to be repeated before anything is sent. Two wrong ones get a general
    // message, a single wrong one is named.
    const struct {
        const char *first, *second;
        Lines lines;
    } answers[] = {
        {"x", "y", {"SHOW_ALERT_VIEW 输入的内容不正确，请重新输入"}},
        {"x", "blue", {"SHOW_ALERT_VIEW 第一个答案不正确"}},
        {"北京", "y", {"SHOW_ALERT_VIEW 第二个答案不正确"}},
    };
    for (const auto& c : answers)
        EXPECT_EQ(press("btnFinish1", {{"txtAnswer0", c.first}, {"txtAnswer1", c.second}}), c.lines);
    driver.click("lock.btnClose");
    open(0);
    driver.expect("txtAnswer0", "北京"); // it opens as it was left
    // Now both answers match, and the password typed on the first page goes out together with the
    // questions and answers, joined by "#".
    press("btnFinish1", {chosen[0], chosen[1]});
    EXPECT_EQ(requested<CInvL>().p.text, "abcd");
    EXPECT_EQ(requested<CInvL>().a.text, "你最喜欢的颜色是什么？#北京#你就读的中学叫什么？#blue");

    answer(true);
    driver.expect("txtTitle", "解锁仓库");
    // After a success the pages must come up empty, unlike after a mere closing, when the typed
    // text was kept.
    house->warehouseLock->s = 2;
    send(Names::SHOW_INPUTPASSWORD_VIEW);
    driver.expect("txtInput1", ""); // nothing typed stays
    press("btnNext", {{"txtInput1", "abcd"}, {"txtInput4", "abcd"}});
    driver.expect("txtAnswer0", "");
}

TEST_F(Lock, RunsTheWaitingActionOnce) {
    int bought = 0;
    // Counts its runs, standing in for a purchase that was held up by the lock.
    const FunctionObject buy([&bought] { ++bought; });
    open(1, buy);
    EXPECT_THAT(press("btnFinish1", {{"txtPassword", "wrong"}}), ElementsAre("UNLOCK_WAREHOUSELOCK_WORK "));
    answer(false);
    EXPECT_THAT(said(), ElementsAre("SHOW_ALERT_VIEW 密码错误"));
    // The password is not typed again: a wrong attempt leaves the text, the popup and the waiting
    // action as they were.
    driver.click("btnFinish1");
    answer(true);
    EXPECT_EQ(bought, 1);
    EXPECT_TRUE(house->unlocked);
    EXPECT_FALSE(ui.getCurPopup());
    // Opened without an action, the popup must not repeat the purchase of the time before.
    open(1); // by its button
    press("btnFinish1", {{"txtPassword", "right"}});
    answer(true);
    EXPECT_EQ(bought, 1);

    open(1, buy);
    press("btnFinish1", {{"txtPassword", "right"}});
    driver.find("lock.btnClose"); // the busy indicator covers it, a battle's begin closes it
    // The popup goes while the reply is still on its way. The late success may then not run the
    // action.
    send(Names::DISPOSE_ALL_POPUP);
    answer(true);
    EXPECT_EQ(bought, 1) << "given up with the popup";

    // The action has to last through the whole way: new password, questions, their repetition, the
    // first reply, and then unlocking with that password. It may run once over the two replies.
    open(0, buy); // as clans ask
    press("btnNext", {{"txtInput1", "abcd"}, {"txtInput4", "abcd"}});
    press("btnFinish0", {{"txtAnswer0", "a"}, {"txtAnswer1", "b"}});
    press("btnFinish1", {{"txtAnswer0", "a"}, {"txtAnswer1", "b"}});
    answer(true);
    press("btnFinish1", {{"txtPassword", "abcd"}});
    answer(true);
    EXPECT_EQ(bought, 2);
}

TEST_F(Lock, TakesTextAndEnterOnThePageThatShows) {
    open(1);
    // Sends text to whatever has the focus, without naming a field as `press` does. It works only
    // if the page that shows has focused its own field, and Enter has to act as that page's
    // button.
    const auto enter = [&](const char* typed) {
        told();
        stage->input().text(typed);
        driver.key("Enter");
        return said();
    };
    EXPECT_THAT(enter("abcd"), ElementsAre("UNLOCK_WAREHOUSELOCK_WORK "));
    answer(false);
    send(Names::DISPOSE_ALL_POPUP);
    open(0);
    EXPECT_THAT(enter("abcd"), IsEmpty()) << "the second field is empty";
    driver.expect("txtInput1", "abcd");
}

TEST_F(Lock, CountsAttemptsAsTheServerDoes) {
    // Five attempts are allowed, so four failures leave one. The fifth failure, told by the reply,
    // leaves none.
    open(1, {}, 4);
    driver.click("btnChange");
    driver.expect("txtPrompt1", "还可尝试1次");
    press("btnFinish2", {{"txtPassword1", "old"}, {"txtPassword3", "abcd"}, {"txtPassword5", "abcd"}});
    answer(false, 5);
    driver.expect("txtPrompt1", "还可尝试0次");
    // With no attempt left the popup refuses by itself and sends nothing; the page for deleting
    // the password shares the count.
    EXPECT_THAT(press("btnFinish2"), ElementsAre("SHOW_ALERT_VIEW 尝试次数已用完，请先用正确的密码解锁"));
    driver.click("btnDelete");
    driver.expect("deletePassword.droplist2.txtLabel", "Who?");
    EXPECT_THAT(press("deletePassword.btnDelete", {{"txtp", "abcd"}}),
                ElementsAre("SHOW_ALERT_VIEW 尝试次数已用完，请先用正确的密码解锁"));

    open(1, {}, 3);
    driver.click("btnChange");
    press("btnFinish2", {{"txtPassword1", "old1"}, {"txtPassword3", "abcd"}, {"txtPassword5", "abcd"}});
    // Success comes with a failure count of 0, so the prompt goes from two attempts left back to
    // five and the old password is cleared.
    answer(true);
    driver.expect("txtPassword1", "");
    driver.expect("txtPrompt1", "还可尝试5次");
}

TEST_F(Lock, OpensInTheMobileLobbyAsWell) {
    Settings::set("lobby", "mobile");
    // The fixture has started the desktop lobby, so startup runs again after the setting has
    // changed.
    make<UIStartupCommand>()->execute({});
    open(1);
    EXPECT_TRUE(ui.getCurPopup());
}

TEST_F(Lock, RenameCardsTestTheName) {
    player().name = "ada";
    player().teamName = "远山";
    const auto card = make<PropsVO>();
    // A Chinese character counts as two, so seven make 14 and exceed a player's 12 but fit a
    // clan's 24; thirteen make 26 and exceed both. Null types nothing and is asked for a name,
    // while a lone space is refused for its characters. Spaces around a good name do no harm.
    const struct {
        int32_t card;
        const char* name;
        std::string line;
    } cases[] = {
        {CommodityVO::CHANGE_NAME_CARD, nullptr, "SHOW_TIP_VIEW 请输入新的昵称"},
        {CommodityVO::CHANGE_NAME_CARD, "七个字就太长了", "SHOW_TIP_VIEW 名称不能超过六个汉字或十二个字符"},
        {CommodityVO::CHANGE_NAME_CARD, "a b", "SHOW_TIP_VIEW 名称只能使用汉字、字母和数字"},
        {CommodityVO::CHANGE_NAME_CARD, " ", "SHOW_TIP_VIEW 名称只能使用汉字、字母和数字"},
        {CommodityVO::CHANGE_NAME_CARD, " 猎鹰_1 ", "CHANGE_NAME "},
        {CommodityVO::CHANGE_TEAM_NAME_CARD, "七个字还不算长", "CHANGE_NAME "},
        {CommodityVO::CHANGE_TEAM_NAME_CARD, "十三个字的战队名称就太长了",
         "SHOW_TIP_VIEW 战队名称不能超过十二个汉字或二十四个字符"},
    };
    for (const auto& c : cases) {
        card->id = c.card;
        send(Names::SHOW_CHANGE_NAME_VIEW, card);
        driver.expect("txtOldName", c.card == CommodityVO::CHANGE_NAME_CARD ? "ada" : "远山");
        if (c.name) driver.type("txtNewName", c.name);
        told();
        driver.click("btnOk");
        EXPECT_THAT(said(), ElementsAre(c.line));
        driver.click("btnCancel");
    }
}

TEST_F(Lock, TheLogKeepsTheLastHundredLinesAndOpensAtItsEnd) {
    send(Names::SHOW_PROP_LOG_VIEW);
    driver.expect("txtInfo", "");
    send(Names::DISPOSE_PROP_LOG_VIEW);
    // Adds 101 entries, box0 to box100. Only a hundred are kept, so box0 has to fall out.
    for (int i = 0; i <= 100; ++i) {
        const auto line = make<PropLogVO>(PropLogVO::LOG_TYPE_2);
        line->name = {"box" + toText(i)};
        send(Names::ADD_PROP_LOG, line);
    }
    // A body that isn't a log entry must be ignored; box100 remains the last line.
    send(Names::ADD_PROP_LOG, "no entry");
    send(Names::SHOW_PROP_LOG_VIEW);
    const auto field = driver.find("txtInfo").as<TextField>();
    EXPECT_TRUE(field->text().starts_with("获得box1\n"));
    EXPECT_TRUE(field->text().ends_with("获得box100"));
    EXPECT_GT(field->lastScrollLine(), 70);
    EXPECT_EQ(field->scrollLine(), field->lastScrollLine());
    shot("log");
    ui.getCurPopup().as<PropLogView>()->setPosition(0.0);
    EXPECT_EQ(field->scrollLine(), 1);
}

} // namespace
} // namespace qm
