/*
 * Runs the loading screen's mediator against a local server whose main root lacks the bundle and
 * whose backup root has it. The first request starts a load, and turnUntil lets the program run
 * until the view exists. Later requests show that the loaded bundle is used again and that an open
 * login view holds the loading screen back.
 */
#include "config/ServerConfig.h"
#include "mvc/facade/ApplicationConstants.h"
#include "mvc/facade/ApplicationFacade.h"
#include "mvc/ui/progress/IProgress.h"
#include "mvc/ui/progress/UIProgressMediator.h"
#include "mvc/ui/UIManager.h"
#include "platform/display/tree/Stage.h"
#include "tests/loading/ResourceServer.h"
#include "tools/content/SkinSources.h"

#include <gmock/gmock.h>

using namespace qm;
TEST(LoadingScreen, ItsBundleComesFromTheBackupWhenTheMainServerHasNone) {
    ResourceServer server;
    ServerConfig::s().res_version = "1";
    ServerConfig::s().res_url = server.at("/main/");
    ServerConfig::s().res_url_backup = server.at("/backup/");
    // The folder name ends in the res_version set above: version "1" gives config.1.
    server.put("/backup/config.1/loading.reel", Bundle::write(SkinSources(contentFolder()).pack("loading")));

    auto stage = make<Stage>(1280, 720);
    UIManager& ui = UIManager::instance();
    ui.setStage(stage);
    ApplicationFacade& facade = ApplicationFacade::getInstance();
    facade.registerMediator(make<UIProgressMediator>());

    facade.sendNotification(Names::CREATE_AND_SHOW_PROGRESS_VIEW, 1);
    facade.sendNotification(Names::SHOW_PROGRESS_VIEW, 20); // too early
    EXPECT_FALSE(ui.progressView);
    ASSERT_TRUE(turnUntil([&] { return static_cast<bool>(ui.progressView); }));
    EXPECT_TRUE(ui.progressView.as<DisplayObject>()->stage());
    EXPECT_GT(server.asked("/main/config.1/loading.1.reel"), 0);

    // The next one needs no loading, and none covers the login.
    facade.sendNotification(Names::DISPOSE_PROGRESS_VIEW);
    const int asked = server.asked("/backup/config.1/loading.reel");
    ui.loginView = make<Sprite>();
    facade.sendNotification(Names::CREATE_AND_SHOW_PROGRESS_VIEW, 1);
    // The wait also ends after 20 turns without a view, so its result alone proves nothing and
    // progressView is tested once more.
    EXPECT_FALSE(turnUntil([&, turns = 0]() mutable { return ui.progressView || ++turns > 20; }) && ui.progressView);
    ui.loginView = {};
    facade.sendNotification(Names::CREATE_AND_SHOW_PROGRESS_VIEW, 1);
    EXPECT_TRUE(turnUntil([&] { return static_cast<bool>(ui.progressView); }));
    EXPECT_EQ(server.asked("/backup/config.1/loading.reel"), asked);
}
