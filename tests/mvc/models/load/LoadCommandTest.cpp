/*
 * Runs the startup command against a local resource server and follows it to its end, into the
 * cache, over to the backup root or up to the question for the player. start() sends STARTUP_LOAD,
 * the Screen mediator records progress and questions, and finish() turns the loop until the
 * progress view goes. The server logs the paths asked for and can withhold, spoil or delay a file,
 * while the cache keeps files between starts. The fault tests therefore begin with a complete
 * start to learn the paths, call settle() so that the cache is written, and then forget or damage
 * a copy and start again.
 */
#include "mvc/models/load/LoadCommand.h"

#include "config/AbilityConfig.h"
#include "config/LanManager.h"
#include "config/PropConfig.h"
#include "config/RoomConfig.h"
#include "config/ServerConfig.h"
#include "config/TokenConfig.h"
#include "config/ToolConfig.h"
#include "hub/PreLoader.h"
#include "hub/QMGameEngine.h"
#include "loading/FileCacherManager.h"
#include "loading/LoadManager.h"
#include "loading/Mesh3DLoadThread.h"
#include "loading/RenderSide.h"
#include "loading/ResourceServer.h"
#include "mvc/facade/ApplicationConstants.h"
#include "mvc/facade/ApplicationFacade.h"
#include "mvc/models/login/LoginProxy.h"
#include "mvc/models/tool/ToolProxy.h"
#include "mvc/vo/ConfirmBody.h"
#include "platform/loop/Clock.h"
#include "platform/services/Files.h"
#include "uikit/Font.h"

#include <gmock/gmock.h>

#include <cstdlib>

using namespace qm;
using testing::Contains;
using testing::ElementsAre;
using testing::IsEmpty;
using testing::Not;

namespace {

const std::string MAIN = "/mobile/tempResource1/", BACKUP = "/mobile/tempResource/";

/// Hears what the loading shows.
class Screen : public Mediator {
public:
    using N = ApplicationConstants;
    Screen() : Mediator("Screen") {}
    std::vector<std::string> listNotificationInterests() override {
        return {N::CREATE_AND_SHOW_PROGRESS_VIEW, N::SHOW_PROGRESS_VIEW, N::SHOW_DOWNLOADCONTROL_VIEW,
                N::DISPOSE_PROGRESS_VIEW, N::SHOW_CONFIRM_POPUP};
    }
    // The numbers in the progress notifications land in shown. The download view counts only if it
    // comes before the progress view goes, since done is set by then.
    void handleNotification(const Notification& notification) override {
        if (notification.name == N::DISPOSE_PROGRESS_VIEW) done = true;
        else if (notification.name == N::SHOW_CONFIRM_POPUP) question = notification.body.as<ConfirmBody>()->info;
        else if (notification.name != N::SHOW_DOWNLOADCONTROL_VIEW) shown.push_back(notification.body.toInt32());
        else download = !done;
    }
    std::vector<int32_t> shown;
    bool download = false, done = false;
    std::string question;
};

struct Starting : testing::Test {
    Starting() : server(std::getenv("CONTENT_DIR")) {
        ServerConfig::s().res_url = server.at(MAIN);
        ServerConfig::s().res_url_backup = server.at(BACKUP);
        ServerConfig::s().res_version = "version";
        PreLoader::s().PLATFORM = 1;
        KeyCodeUtil::init();
        facade.registerProxy(make<ToolProxy>());
        facade.registerMediator(screen);
        facade.registerCommand(ApplicationFacade::STARTUP_LOAD, [] { return make<LoadCommand>(); });
    }
    void start() {
        LoadManager::removeLoader("ui"); // of a start before
        screen->shown.clear();
        screen->download = screen->done = false;
        facade.sendNotification(ApplicationFacade::STARTUP_LOAD);
    }
    bool finish() {
        return turnUntil([this] { return screen->done; });
    }
    /// The path of a file on the main root, by a part of its name.
    std::string path(const std::string& part) {
        // Tests know only a part of a file's name, so it is searched among the paths already asked
        // for. This needs a start beforehand and must come before server.restore(), which empties
        // that list.
        for (const std::string& path : server.paths())
            if (path.starts_with(MAIN) && path.find(part) != std::string::npos) return path;
        ADD_FAILURE() << "nobody asked for " << part;
        return "";
    }
    std::string keptFile(const std::string& path) const {
        std::string address = server.at(path);
        return "vd_mobile/" + FileCacherManager::getPath(address) + "/" + FileCacherManager::getName(address);
    }
    // Gives an empty text where the cache holds no file, so an absent copy also passes as not
    // "broken".
    std::string keptAs(const std::string& path) const {
        Ref<ByteArray> bytes = Files::read(keptFile(path));
        return bytes ? bytes->toString() : "";
    }
    void settle() {
        // Copies may still be written after the progress view has gone; without these turns a late
        // write could undo what a test does to them.
        for (int i = 0; i < 30; ++i) EventLoop::current().turn(10);
    }

    ResourceServer server;
    ApplicationFacade& facade = ApplicationFacade::getInstance();
    Ref<Screen> screen = make<Screen>();
};

TEST_F(Starting, LoadsTheWholeTreeFirstFromTheServerThenFromTheCache) {
    start();
    ASSERT_TRUE(finish());
    EXPECT_TRUE(screen->download) << "shown before the progress goes";
    EXPECT_EQ(screen->shown.front(), 1);
    EXPECT_THAT(screen->shown, testing::IsSupersetOf({10, 40, 97, 100}));
    EXPECT_EQ(server.askedBelow(BACKUP), 0);

    EXPECT_GT(PropConfig::instance().weapons.size(), 0);
    EXPECT_FALSE(RoomConfig::instance().usableMpas.empty());
    EXPECT_GT(AbilityConfig::instance().props.size(), 0);
    EXPECT_TRUE(TokenConfig::instance().token);
    EXPECT_EQ(facade.retrieveProxy("ToolProxy").as<ToolProxy>()->initData->forward->code, "87");
    EXPECT_EQ(Font::s().tffffff_36.size(), 11u);
    EXPECT_TRUE(LoadManager::getMC("ui.common.LoadMc"));
    EXPECT_THAT(RenderSide::s().thread->XMLsToLogic.keys(),
                testing::UnorderedElementsAre("versionConfig", "paintConfig", "boxWeaponConfig", "language",
                                              "roomConfig", "propConfig", "animConfig", "evilAnimConfig",
                                              "showAnimConfig", "mapWayPointConfig", "monsterConfig",
                                              "monsterAnimConfig", "challengeConfig", "abilityConfig", "boxConfig"));

    // Copied because restore() empties the list. The second start must wait until each of these
    // files has its copy, or it would ask the server again.
    std::vector<std::string> asked = server.paths();
    ASSERT_TRUE(turnUntil([&] {
        return std::all_of(asked.begin(), asked.end(), [&](const std::string& path) {
            return FileCacherManager::instance().hasBackUp(server.at(path));
        });
    }));
    server.restore();
    start();
    ASSERT_TRUE(finish());
    EXPECT_THAT(server.paths(), IsEmpty());
}

TEST_F(Starting, TheTreeHoldsAllThatTheTablesName) {
    start();
    ASSERT_TRUE(finish());
    Mesh3DLoadThread& loader = Mesh3DLoadThread::instance();
    int ended = 0;
    facade.watcher = [&](const Notification& notification) {
        ended += notification.name == Names::RESOURCE_DOWNLOAD_COMPLETE;
    };
    loader.loadMapOffLine(RoomConfig::instance().usableMpas);
    loader.loadWeapon();
    loader.loadCharacter();
    loader.loadEvilsOffLine();
    loader.open();
    loader.loadNormalAnimations();
    loader.loadMonsters();
    loader.loadSkybox(RoomConfig::instance().skyboxes.getValueAtIndex(0));
    // Four completion notifications are due; the remaining loads are followed through the
    // isRunning calls.
    EXPECT_TRUE(turnUntil([&] {
        return ended == 4 && !loader.isRunningNormal() && !loader.isRunningAnim() && !loader.isRunningMonsters(true) &&
               !loader.isRunningSkybox();
    }));
    // A file that a table names but the main root lacks would lead to a request below the backup
    // root.
    EXPECT_EQ(server.askedBelow(BACKUP), 0);
    // The watcher refers to the local ended.
    facade.watcher = nullptr;
}

TEST_F(Starting, AStageThatFailsComesFromTheBackupRoot) {
    start();
    ASSERT_TRUE(finish());
    enum Fault { missing, broken };
    std::vector<std::pair<std::string, Fault>> faults;
    // The paths are gathered first, because restore() in the loop below empties the list that
    // path() searches.
    for (auto [part, fault] :
         {std::pair("/version.", broken), std::pair("/configResource.", missing), std::pair("/teamLevel.", broken),
          std::pair("/props/props.", broken), std::pair("/assets/res_zh.", missing), std::pair("uiReel", broken)})
        faults.emplace_back(path(part), fault);
    settle();
    for (const auto& [file, fault] : faults) {
        SCOPED_TRACE(file);
        server.restore();
        // Otherwise the start would take the good copy from the cache and never meet the fault.
        FileCacherManager::instance().forget(server.at(file));
        if (fault == missing) server.take(file);
        else server.put(file, "broken");
        start();
        ASSERT_TRUE(finish());
        EXPECT_GT(server.askedBelow(BACKUP), 0);
        settle();
        // Broken bytes must not stay in the cache, or later starts would read them again.
        EXPECT_NE(keptAs(file), "broken");
    }
}

TEST_F(Starting, AStageThatGetsStuckComesFromTheBackupRoot) {
    start();
    ASSERT_TRUE(finish());
    std::string late = path("/achi/achi.");
    settle();
    server.restore();
    FileCacherManager::instance().forget(server.at(late));
    // A held file brings neither success nor error, so only the time limit can move the loading
    // on.
    server.hold(late);
    StepClock clock;
    start();
    ASSERT_TRUE(turnUntil([&] { // all else is there
        // One item left out of several means that only the held file is outstanding; a loader that
        // has just begun with a single item does not count.
        Ref<BulkLoader> loader = LoadManager::getLoader("resXmlLoader");
        return loader && loader->itemsTotal() > 1 && loader->getNotLoadedItems().size() == 1;
    }));
    // Nothing happens at 999 s; one second more makes 1,000,000 ms, and the backup root is asked.
    clock.advance(999'000);
    EXPECT_EQ(server.askedBelow(BACKUP), 0);
    clock.advance(1'000);
    ASSERT_TRUE(finish());
    EXPECT_GT(server.askedBelow(BACKUP), 0);
}

TEST_F(Starting, LogsInWhereAPortalHasNamedThePlayer) {
    auto login = make<LoginProxy>();
    facade.registerProxy(login);
    QMGameEngine::s().PlatformParams = Value::record({{"id", "portal"}});
    QMGameEngine::s().PlayerID = "player";
    // Edition 5 takes PlayerID, while 0, and 1 with an invitation, take the id from
    // PlatformParams. Only the beginning of the account is compared.
    for (auto [edition, invited, account] :
         {std::tuple(0, false, "portal-"), std::tuple(5, false, "player-"), std::tuple(1, true, "portal-")}) {
        PreLoader::s().PLATFORM = edition;
        PreLoader::s().isInvite = invited;
        // Emptied so that the wait below cannot end on the account of the round before.
        login->account = "";
        start();
        ASSERT_TRUE(turnUntil([&] { return !login->account.empty(); })) << edition;
        EXPECT_THAT(login->account, testing::StartsWith(account));
        EXPECT_FALSE(screen->download);
        EXPECT_TRUE(facade.hasMediator("LoginMediator"));
    }
}

TEST_F(Starting, ADamagedFileInTheCacheBlocksNoStart) {
    start();
    ASSERT_TRUE(finish());
    settle();
    for (const char* part : {"/versionversion.", "/props/props."}) {
        std::string address = server.at(path(part));
        std::string kept =
            "vd_mobile/" + FileCacherManager::getPath(address) + "/" + FileCacherManager::getName(address);
        ASSERT_TRUE(turnUntil([&] { return Files::exists(kept); }));
        // Same length, other bytes: a check of the size alone would not notice the damage.
        Files::write(kept, ByteArray(std::string(static_cast<size_t>(Files::size(kept)), 'x')));
        start();
        ASSERT_TRUE(finish()) << part;
        settle();
        // The first start gets past the damage; this one shows that what it left in the cache can
        // be used.
        start();
        ASSERT_TRUE(finish()) << part;
    }
}

/// The second run must not stumble over the next one.
TEST_F(Starting, TwoDamagedFilesOfOneStageDoNotBlockTheStart) {
    start();
    ASSERT_TRUE(finish());
    settle();
    for (const char* part : {"/uiReel.", "/localReel."}) {
        const std::string kept = keptFile(path(part));
        ASSERT_TRUE(turnUntil([&] { return Files::exists(kept); })) << part;
        Files::write(kept, ByteArray(std::string(static_cast<size_t>(Files::size(kept)), 'x')));
    }
    start();
    EXPECT_TRUE(finish());
}

TEST_F(Starting, TellsThePlayerWhereNothingIsLeftToTry) {
    server.take(MAIN + "config.version/versionversion.2.qmdt");
    start();
    ASSERT_TRUE(turnUntil([&] { return !screen->question.empty(); }));
    // Two addresses at three tries each, the number that the second half counts for an address.
    EXPECT_EQ(server.askedInAll(), 6);
    EXPECT_THAT(screen->shown, ElementsAre(1));
    // Emptied so that the second wait cannot end on the first question.
    screen->question.clear();

    server.restore();
    server.take(BACKUP + "config.version/version.qmdt");
    server.putAll("/version.qmdt", make<ByteArray>(std::string_view("broken")));
    QMGameEngine::s().configVersion = "none";
    // The list can be read but names no version, so the main root is then asked for
    // version.undefined.qmdt.
    server.put(MAIN + "config.version/versionversion.none.qmdt", [] {
        ByteArray list(std::string_view("<a/>"));
        list.deflate();
        return list.toString();
    }());
    // The loader of the first half has to go, so that the list is loaded anew.
    LoadManager::removeLoader("versionversionLoader");
    start();
    ASSERT_TRUE(turnUntil([&] { return !screen->question.empty(); }));
    EXPECT_EQ(server.asked(BACKUP + "config.version/version.qmdt"), 3);
    EXPECT_EQ(server.asked(MAIN + "config.version/version.undefined.qmdt"), 3);
    EXPECT_FALSE(screen->done);
}

} // namespace
