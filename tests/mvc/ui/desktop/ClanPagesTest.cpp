// The clan screen's pages and popups, filled by the sample server.
#include "constants/SceneStateConstants.h"
#include "mvc/manager/LogicMediatorManager.h"
#include "mvc/manager/login/LoginMediator.h"
#include "mvc/manager/login/LoginProxy.h"
#include "mvc/manager/team/TeamProxy.h"
#include "mvc/ui/team/TeamPlayerPanel.h"
#include "mvc/ui/team/TeamRightPanel.h"
#include "mvc/ui/team/TeamView2.h"
#include "sample/Catalogue.h"
#include "sample/Clans.h"
#include "tests/mvc/ui/Screens.h"
#include "tests/mvc/ui/StagedLobby.h"
#include "uikit/component/BaseList.h"
#include "uikit/component/TextButton.h"
#include "uikit/component/TextTab.h"
#include "uikit/data/FunctionObject.h"
#include "zgamenet/logicServerData/Root.h"

using testing::Contains;

namespace qm {
namespace {

// A lobby whose requests are answered from the sample world instead of by the test, so the pages
// show data that belongs together. The player is logged in and the ground is up when a test
// starts.
struct ClanPages : DesktopLobby {
    ClanPages() {
        loadTexts();
        sample::loadCatalogue(std::getenv("CONTENT_DIR"));
        // Requests of every relay go to the sample answers. This has to be in place before
        // checkPlayer() below, as the login is the first to need them.
        for (auto& [port, relay] : server->world.relays)
            relay->onRequest = [this](const Ref<RelayLink>& link, const std::string& servlet, const Value& message) {
                server->answers.answer(server->world, link, servlet, message);
            };
        // The popups' container must hang on the stage, or neither the driver nor the pictures
        // would find what opens in it.
        stage->add(UIManager::s().ALERT_CONTAINER);
        UIManager::s().ALERT_CONTAINER->add(ui.popupContainer = make<Sprite>());
        LogicMediatorManager::instance().createMediator<LoginMediator>(LoginMediator::NAME);
        // Name and zone make up the account: "ada" in zone 0 is the "ada-0" that self() looks up.
        model<LoginProxy>()->checkPlayer("ada", "secret", 0);
        clock.advance(200);
        send(Names::SHOW_CONTAINER_VIEW);
    }
    // The scene state is static and would otherwise carry over into the next test.
    ~ClanPages() override {
        SceneStateConstants::setState(0);
        SceneStateConstants::setFuState(0);
    }

    sample::Clans& clans() { return sample::Clans::of(server->world); }
    Ref<sample::Player> self() { return server->world.byAccount("ada-0"); }
    void openClan() {
        // Without it a view that is open already would not ask for its data again.
        model<TeamProxy>()->needRefresh = true;
        send(Names::SHOW_TEAM_VIEW);
        driver.pause(300);
    }
    // Page 0 is the ranking, 1 the activity and 2 the members.
    void choose(int page) {
        ui.teamView->rightPanel->tab->setIndex(page);
        driver.pause(300);
    }
    /// At both sizes of the window.
    void shots(const std::string& name) {
        // The window stays at 1920 x 1080 afterwards, so whatever opens next opens at the larger
        // size.
        for (const auto& [width, height] : {std::pair(1280, 720), {1920, 1080}}) {
            stage->resize(width, height);
            driver.pause(40);
            shot(name + "-" + std::to_string(width));
        }
    }
    void openPopup(const char* name, const Value& body = {}) {
        send(name, body);
        driver.pause(300);
        shots(std::string("clan-") + name);
    }
    Ref<MIf> member(const std::string& name) {
        for (const Ref<MIf>& one : ui.teamView->teamDetail()->pIfs.items())
            if (one->n == name) return one;
        return {};
    }
};

/// Whoever joins the neighbours finds data on every page.
TEST_F(ClanPages, ShowTheNeighboursClan) {
    // The player joins before the screen opens, so it opens as for a member, on the activity page;
    // that is why the first picture needs no choose().
    const Ref<sample::Clan> clan = clans().byName("远山");
    clans().admit(*clan, self());
    openClan();
    shots("clan-activity");
    choose(0);
    shots("clan-ranking");
    choose(2);
    shots("clan-members");
    openPopup(Names::SHOW_TEAM_AWARD_POPUP);
    send(Names::DISPOSE_TEAM_AWARD_POPUP);
    openPopup(Names::SHOW_TEAM_SPECIAL_AWARD_POPUP);
    send(Names::DISPOSE_TEAM_SPECIAL_AWARD_POPUP);
    openPopup(Names::SHOW_TEAM_POST_RULE_POPUP);
    driver.click("btnClose");
    openPopup(Names::SHOW_TEAM_ACTIVE_RULE_POPUP);
    driver.click("btnClose");
}

} // namespace
} // namespace qm
