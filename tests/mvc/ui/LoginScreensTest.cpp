/*
 * Puts the login, registration and loading screens on the stage and works them as a player would.
 * Listeners turn the events of the first two into lines in told, so a test can check both what was
 * sent and that nothing was sent too early. The login test depends on its order, because a view
 * made later picks up the name that an earlier one left behind.
 */
#include "mvc/events/LoginEvent.h"
#include "mvc/events/RegsiterEvent.h"
#include "mvc/ui/common/fitToStage.h"
#include "mvc/ui/login/MorvaneLoginView.h"
#include "mvc/ui/progress/LoadingView.h"
#include "mvc/ui/progress/UIProgressMediator.h"
#include "mvc/ui/regsiter/MorvaneRegisterView.h"
#include "platform/display/input/Input.h"
#include "tests/mvc/ui/Screens.h"
#include "uikit/component/Progress.h"

using namespace qm;

namespace {

struct LoginScreens : Screens {
    // Fits the view before adding it to the container, so that it never stands there at its raw
    // size.
    template <class V>
    Ref<V> show() {
        auto view = make<V>();
        fitToStage(view);
        UIManager::s().UI_CONTAINER->add(view);
        return view;
    }
    // Writes each event as its type, account and password, so one comparison covers which button
    // was used and what it carried.
    Ref<MorvaneLoginView> showLogin() {
        auto view = show<MorvaneLoginView>();
        for (const char* type : {LoginEvent::LOGIN_CLICK, LoginEvent::REG_CLICK})
            view->addEventListener(type, [this](LoginEvent& event) {
                told.push_back(event.type + " " + event.account + " " + event.password);
            });
        return view;
    }
};

} // namespace

TEST_F(LoginScreens, TheLoginIsSentOnceBothFieldsAreFilled) {
    auto view = showLogin();
    driver.pause(100);
    shot("login");
    driver.click("btnLogin");
    driver.expect("txtTip", "账号和密码不能为空");
    driver.type("txtName", "ada");
    driver.key("Enter"); // the account has the focus
    // Enter with only the account filled must send nothing; it sends once the password is there
    // too.
    EXPECT_THAT(told, IsEmpty());
    driver.type("txtPassWord", "secret");
    driver.key("Enter");
    driver.expect("txtTip", "");
    driver.click("btnRegister");
    EXPECT_THAT(told, ElementsAre("LOGIN_CLICK ada secret", "REG_CLICK ada secret"));
    view->destroy();

    EXPECT_EQ(showLogin()->txtName->text(), "") << "only the button remembers the name";
    driver.type("txtName", "ada");
    driver.type("txtPassWord", "secret");
    driver.click("btnLogin");
    shot("login-filled");
    // The new view starts with the remembered name and the focus in the password field. Typing at
    // once therefore fills the password and leaves the name alone.
    view = showLogin();
    stage->input().text("secret"); // typed at once
    EXPECT_EQ(view->txtName->text() + " " + view->txtPassWord->text(), "ada secret") << "no password shows as a name";
}

TEST_F(LoginScreens, ARegistrationIsCheckedInOrder) {
    auto view = show<MorvaneRegisterView>();
    view->addEventListener(RegsiterEvent::REG_OK_CLICK,
                           [this](RegsiterEvent& event) { told.push_back(event.account + " " + event.pwd); });
    // Each row gets one check further than the row before. "ada12" is too short with five
    // characters although its passwords are empty too, so the account's tip comes first. "12345"
    // falls short in the same way, and "1234567" differs from the first password. The last row
    // passes because blanks at the ends are dropped.
    const struct {
        const char *account, *password, *again, *tip;
    } cases[] = {
        {"", "", "", "register_tip1"},
        {"ada12", "", "", "register_tip2"},
        {"ada123", "", "", "register_tip3"},
        {"ada123", "12345", "", "register_tip4"},
        {"ada123", "123456", "1234567", "register_tip5"},
        {" ada123 ", "123456", "123456 ", ""},
    };
    for (const auto& c : cases) {
        view->txtAccount->setText(c.account);
        view->txtPassword->setText(c.password);
        view->txtPasswordA->setText(c.again);
        driver.click("btnStart");
        EXPECT_EQ(view->txtTip->text(), *c.tip ? qm::text(c.tip) : "") << c.tip;
    }
    // Only the row without a tip has sent an event, and it carries the trimmed values.
    EXPECT_THAT(told, ElementsAre("ada123 123456"));
    // This field takes no Latin letters or blanks when typed into, so only "王小明" remains.
    driver.type("txtName", "Ada 王小明");
    driver.expect("txtName", "王小明");
    shot("register");

    // Puts the focus into the form, so that Enter submits it like the button.
    view->startTyping();
    driver.key("Enter");
    EXPECT_THAT(told, ElementsAre("ada123 123456", "ada123 123456"));
}

TEST_F(LoginScreens, TheLoadingPictureFitsAndItsBarNeverMovesBack) {
    open<UIProgressMediator>();
    send(Names::AUTO_ENTER_VIEW, 20); // makes none
    EXPECT_FALSE(UIManager::instance().autoEnterView);
    send(Names::CREATE_AND_SHOW_AUTO_ENTER_VIEW);
    auto view = UIManager::instance().autoEnterView.as<LoadingView>();
    // A scale of 1.2 with 40 left at the side and 0 at the top is what a 1000 by 600 picture needs
    // on a 1280 by 720 stage: (1280 - 1200) / 2 = 40.
    EXPECT_DOUBLE_EQ(view->scaleX(), 1.2);
    EXPECT_DOUBLE_EQ(view->x(), 40);
    EXPECT_DOUBLE_EQ(view->y(), 0);
    // The later, smaller value is ignored and the bar stays at 50.
    for (int percent : {50, 30}) send(Names::AUTO_ENTER_VIEW, percent);
    EXPECT_EQ(view->bar->value(), 50);
    shot("loading");
    send(Names::DISPOSE_AUTO_ENTER_VIEW);
    EXPECT_FALSE(view->stage());
    EXPECT_FALSE(UIManager::instance().autoEnterView);
}
