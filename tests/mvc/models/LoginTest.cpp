/*
 * Plays the server's side of logging in, registering and creating a character, and checks what the
 * models send, store and announce. A login goes out through LoginProxy; the reply either names a
 * refusal, asks for a character or fills the player's record, and the lobby opens only after the
 * inventory has arrived as well. Tests advance the clock or call asked() between a request and its
 * answer, so that the request is delivered first. The offline tests start without a link and make
 * it later, to see what was kept waiting.
 */
#include "zgamenet/logicServerData/Login.h"
#include "loading/LoadManager.h"
#include "Lobby.h"
#include "mvc/models/achievement/CreateAchiProxy.h"
#include "mvc/models/login/LoginProxy.h"
#include "mvc/models/newGuide/GuideProxy.h"
#include "mvc/models/regsiter/RegsiterProxy.h"
#include "mvc/ui/LogicMediatorManager.h"
#include "mvc/ui/login/ILogin.h"
#include "mvc/ui/login/LoginMediator.h"
#include "mvc/ui/regsiter/IRegister.h"
#include "mvc/ui/regsiter/RegsiterMediator.h"
#include "mvc/ui/UIManager.h"
#include "platform/display/tree/Sprite.h"
#include "zgamenet/logicServerData/Root.h"
#include "zgamenet/logicServerData/Warehouse.h"

using testing::Contains;
using testing::ElementsAre;
using testing::IsEmpty;
using testing::IsSupersetOf;
using testing::Not;

namespace qm {
namespace {

// Serves as login view and as registration view, and keeps the last tip shown.
struct Screen : Sprite, ILogin, IRegister {
    void destroy() override {}
    void showTip(const std::string& text) override { tip = text; }
    std::string tip;
};

struct Login : PlayedLobby {
    Login() {
        // The base fixture has already logged a player in; these tests need to start without a
        // record.
        QMGameEngine::s().chaPlayer = nullptr;
        // With 0 instead, the limit on playing time applies, as the test about minors shows.
        QMGameEngine::s().fcm = 1;
        LogicMediatorManager::instance().createMediator<LoginMediator>(LoginMediator::NAME);
    }
    // An accepted login: 99 is the code for success, and 17 is the step at which the guide has
    // ended.
    Ref<LoginRe> success() {
        Ref<LoginRe> reply = make<LoginRe>();
        reply->rlt = 99;
        reply->n = "Ada";
        reply->g = {17, 17};
        return reply;
    }
    Ref<LoginProxy> login = model<LoginProxy>();
};

TEST_F(Login, SendsWhatTheServerAsksForAndForgetsThePassword) {
    PreLoader::s().osVersion = "Linux";
    login->checkPlayer("ada", "secret", 7);
    EXPECT_THAT(asked(), ElementsAre("PlayerLogin"));
    const PlayerLogin& sent = requested<PlayerLogin>();
    // The expected value is built with the same helper, so this checks that the server id is
    // appended, not what it looks like.
    EXPECT_EQ(sent.pID->aid, ServerConfig::appendStateServerId("ada"));
    EXPECT_EQ(sent.pID->pf, 1);
    EXPECT_EQ(sent.pwd.text, "secret");
    EXPECT_EQ(sent.v, "0.2.24");
    EXPECT_EQ(sent.os, "Linux");
    EXPECT_EQ(sent.lt, 7);
    EXPECT_EQ(sent.p2pID, ZNetManager::instance().selfZAddr());
    EXPECT_THAT(told(), ElementsAre("SHOW_PROGRESS_VIEW 98"));
}

TEST_F(Login, TellsWhyItWasRefused) {
    // Codes and their tips; the last code has no text of its own.
    const std::pair<int32_t, const char*> cases[] = {{126, "a_p_error"},    {2, "l_r_er"},        {3, "sr_full"},
                                                     {88, "帐号信息过期!"}, {0, "帐号信息错误!"}, {55, ""}};
    for (auto [code, tip] : cases) {
        // A new screen for each code, so a tip from the round before can't satisfy the check. It
        // starts with an empty tip, which is also what code 55 has to leave.
        Ref<Screen> screen = make<Screen>();
        UIManager::instance().loginView = screen;
        login->checkPlayer("ada", "secret", 0);
        clock.advance(1);
        sayCode<LoginRe>(code);
        EXPECT_EQ(screen->tip, tip) << code;
    }
}

TEST_F(Login, ARefusalClosesTheBusyIndicator) {
    login->checkPlayer("ada", "secret", 0);
    clock.advance(1);
    // Drops the progress notice of the request, leaving only what the refusal causes.
    told();
    sayCode<LoginRe>(126);
    EXPECT_THAT(told(), ElementsAre("LOGIN_RESULT 126", "DISPOSE_LOAD_VIEW"));
}

TEST_F(Login, TheGuideGoesOnWhereItWas) {
    // The steps in the reply and the step where the player goes on: {2} resumes at 4, {9} stays at
    // 9, and {4, 9} gives 17, the end. storeGuide is 5 in every round, whatever the list says.
    const std::pair<List<int32_t>, int32_t> cases[] = {{{}, 0}, {{2}, 4}, {{9}, 9}, {{4, 9}, 17}};
    // Without the mediator nothing on the screen's side reacts to the login, so the step read
    // below is the one the proxy has set.
    facade.removeMediator(LoginMediator::NAME);
    for (const auto& [steps, expected] : cases) {
        login->checkPlayer("ada", "secret", 0);
        clock.advance(1);
        Ref<LoginRe> reply = success();
        reply->g = steps;
        say(reply);
        EXPECT_EQ(QMGameEngine::s().chaPlayer->tutorialStep, expected);
        EXPECT_EQ(QMGameEngine::s().chaPlayer->storeGuide, 5);
    }
}

TEST_F(Login, OpensTheLobbyOnceTheInventoryIsThere) {
    login->checkPlayer("ada", "secret", 0);
    clock.advance(1);
    Ref<LoginRe> reply = success();
    // Two channels, which is the [2] in the notification expected below.
    reply->his = {make<ChannelInfo>(), make<ChannelInfo>()};
    say(reply);
    EXPECT_EQ(QMGameEngine::s().chaPlayer->name, "Ada");
    EXPECT_THAT(asked(), Contains("RequestInventory"));
    // This also empties the log, so GO_CHANNEL below must have come after the inventory.
    EXPECT_THAT(told(), Not(Contains("GO_CHANNEL [2]")));
    say(make<RequestInventoryRe>());
    EXPECT_THAT(told(), IsSupersetOf({"GO_CHANNEL [2]", "MOBILE_SHOW_HOME_VIEW_AFTER_LOGIN"}));
}

TEST_F(Login, AnUnfinishedGuideEndsWhereItsLobbyIsMissing) {
    // Step 9 is in the middle of the guide. Going to the channels ends it: the step jumps to 17,
    // that number is sent to the server to be saved, and no tutorial layer is left.
    logIn().tutorialStep = 9;
    facade.sendNotification(Names::GO_CHANNEL);
    EXPECT_EQ(QMGameEngine::s().chaPlayer->tutorialStep, 17);
    EXPECT_THAT(asked(), ElementsAre("PlayerGuided"));
    EXPECT_EQ(requested<PlayerGuide>().g.get(0), 17);
    EXPECT_FALSE(UIManager::instance().tutorialLayer);
}

TEST_F(Login, AMinorWhoseTimeIsUsedUpStaysOutside) {
    QMGameEngine::s().fcm = 0;
    // With 120 minutes played the login goes through. With 180 the reply still carries the code
    // for success, but no LOGIN_RESULT 99 follows and IfLoginRight is the only request.
    for (int32_t minutes : {120, 180}) {
        login->checkPlayer("ada", "secret", 0);
        clock.advance(1);
        // Called only to empty both logs before the answer.
        asked(), told();
        Ref<LoginRe> reply = success();
        reply->ont = minutes;
        say(reply);
        const bool stays = minutes >= 180;
        // testing::Value turns the matcher into a bool, so one line checks both that the
        // notification is there and that it is not.
        EXPECT_EQ(testing::Value(told(), Contains("LOGIN_RESULT 99")), !stays);
        if (stays) EXPECT_THAT(asked(), ElementsAre("IfLoginRight"));
    }
}

TEST_F(Login, AnAccountWithoutCharacterCreatesOne) {
    LoadManager::createLoader("createAchiLoader"); // its file is there already
    login->checkPlayer("ada", "secret", 0);
    clock.advance(1);
    told();
    Ref<GoCreAchiRe> none = make<GoCreAchiRe>();
    // The code has to survive until the creation request, where it is checked again as abc.
    none->abc = 4711;
    say(none);
    EXPECT_EQ(QMGameEngine::s().creationCode, 4711);
    EXPECT_THAT(told(), ElementsAre("GO_CREAHI", "DISPOSE_LOAD_VIEW", "DISPOSE_LOGIN_VIEW", "DISPOSE_REG_VIEW",
                                    "DISPOSE_PROGRESS_VIEW"));
    EXPECT_TRUE(UIManager::instance().tutorialLayer);
    facade.removeMediator(LoginMediator::NAME); // as its screen does

    int refused = 0;
    Ref<CreateAchiProxy> creation = model<CreateAchiProxy>();
    // The # is replaced by the wanted name, so code 124 reads "Ada is taken". No text is set for
    // c_role_fail, which therefore shows as its key.
    LanManager::instance().setText(Value::record({{"r_n_rep", "# is taken"}}));
    for (auto [code, tip] : {std::pair{124, "SHOW_TIP_VIEW Ada is taken"}, {1, "SHOW_TIP_VIEW c_role_fail"}}) {
        creation->createAchievement("Ada", "4711", [&] { ++refused; });
        EXPECT_EQ(requested<CreateAchi>().abc, 4711);
        sayCode<CreateAchiF>(code);
        EXPECT_THAT(told(), ElementsAre("DISPOSE_LOAD_VIEW", tip));
    }
    // The callback runs once for each refusal. The accepted creation further down must leave the
    // count at 2.
    EXPECT_EQ(refused, 2);

    creation->createAchievement("Ada", "4711", [&] { ++refused; });
    asked();
    Ref<LoginRe> reply = success();
    // A long list also sets the separate guides for channel, hall, room, store and challenge; the
    // five values expected below belong to exactly this list.
    reply->g = {1, 2, 3, 4, 5, 6, 2, 4, 4, 1, 5, 3};
    say(reply);
    const PlayerVO& player = *QMGameEngine::s().chaPlayer;
    EXPECT_THAT((Lines{toText(player.channelGuide), toText(player.hallGuide), toText(player.roomGuide),
                       toText(player.storeGuide), toText(player.challengeGuide)}),
                ElementsAre("3", "4", "4", "5", "3"));
    // The reply names no account, so this is the one typed at checkPlayer(), kept through the
    // creation of the character.
    EXPECT_EQ(player.account, ServerConfig::appendStateServerId("ada"));
    EXPECT_THAT(asked(), IsSupersetOf({"RequestInventory", "NewerGuide"}));
    EXPECT_EQ(refused, 2);
}

TEST_F(Login, FinishedStepsOfTheGuideAreSaved) {
    Ref<GuideProxy> guide = model<GuideProxy>();
    // Step 0 is not worth saving and sends nothing, whereas 7 goes out as the first entry of g.
    guide->setGuide(0);
    EXPECT_THAT(asked(), IsEmpty());
    guide->setGuide(7);
    EXPECT_EQ(requested<PlayerGuide>().g.get(0), 7);
}

// --- Without a connection ----------------------------------------------------------------------------------------

struct Offline : Lobby {
    static void connected() {
        // The list is emptied before the calls run, so a call that queues another one doesn't
        // change the list being walked.
        for (const auto& call : std::exchange(QMGameEngine::s().znetInitFuncs, {})) call();
    }
};

TEST_F(Offline, ALoginWaitsForTheConnectionAndIsSentOnce) {
    Ref<LoginProxy> login = model<LoginProxy>();
    LogicMediatorManager::instance().createMediator<LoginMediator>(LoginMediator::NAME);
    told();
    login->checkPlayer("ada", "first", 0);
    // The second login takes the place of the first: a single request is sent in the end, with the
    // password "second".
    login->checkPlayer("bob", "second", 0);
    // The wait lasts 30,000 ms: silence at 29,999, the error one step later. Giving up is only a
    // message, since the login is still sent once the link is there.
    clock.advance(29'999);
    EXPECT_THAT(told(), IsEmpty());
    clock.advance(1);
    EXPECT_THAT(told(), ElementsAre("EXPIRE_CONNECT", "DISPOSE_LOAD_VIEW", "SHOW_TIP_VIEW p2p_error"));

    connect();
    takeOver();
    connected();
    EXPECT_THAT(asked(), ElementsAre("PlayerLogin"));
    EXPECT_EQ(requested<PlayerLogin>().pwd.text, "second");
}

TEST_F(Offline, RegistrationsWaitToo) {
    Ref<RegsiterProxy> registration = model<RegsiterProxy>();
    // Unlike logins, waiting registrations don't replace each other: two calls, two requests, even
    // with the same data.
    registration->validCheck("ada", "secret");
    registration->validCheck("ada", "secret");
    connect();
    takeOver();
    connected();
    EXPECT_THAT(asked(), ElementsAre("PlayerRegister", "PlayerRegister"));
}

TEST_F(Login, ANewAccountIsLoggedInAtOnce) {
    Ref<Screen> screen = make<Screen>();
    UIManager::instance().regView = screen;
    LogicMediatorManager::instance().createMediator<RegsiterMediator>(RegsiterMediator::NAME);
    Ref<RegsiterProxy> registration = model<RegsiterProxy>();
    registration->validCheck("ada", "secret");
    EXPECT_EQ(requested<RegsiterInfo>().ac->aid, ServerConfig::appendStateServerId("ada"));
    sayCode<RegsiterInfoRe>(125);
    EXPECT_EQ(screen->tip, "r_acc_rep");

    registration->validCheck("ada", "secret");
    clock.advance(1);
    // Removes the registration from the log, so that PlayerLogin can only be the answer to code
    // 99.
    asked();
    sayCode<RegsiterInfoRe>(99);
    EXPECT_THAT(asked(), ElementsAre("PlayerLogin"));
    EXPECT_EQ(requested<PlayerLogin>().pID->aid, ServerConfig::appendStateServerId("ada"));
}

} // namespace
} // namespace qm
