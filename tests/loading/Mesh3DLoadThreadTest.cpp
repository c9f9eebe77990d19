/*
 * Runs the loading of models, textures, animations and maps against a local web server and a
 * render side that only records. A test names what it wants, mostly by ids in `toBeLoadedMesh3Ds`,
 * and starts the loader, directly or through `RenderThread`; then it turns the event loop while
 * the files arrive and the loader calls the parse methods of `Assets`. What was parsed, what the
 * server was asked for and what is left in the lists are the results. Plain downloads are judged
 * by the notifications that `Screen` hears.
 */
#include "loading/Mesh3DLoadThread.h"

#include "config/AnimConfig.h"
#include "config/MapConfig.h"
#include "config/PropConfig.h"
#include "config/ResourceUrl.h"
#include "config/ServerConfig.h"
#include "config/VersionConfig.h"
#include "hub/PreLoader.h"
#include "loading/FileCacherManager.h"
#include "loading/loadingtypes/BundleItems.h"
#include "loading/LoadManager.h"
#include "loading/RenderSide.h"
#include "mvc/facade/ApplicationConstants.h"
#include "mvc/facade/ApplicationFacade.h"
#include "mvc/vo/commodity/WeaponVO.h"
#include "platform/loop/Clock.h"
#include "ResourceServer.h"

#include <gmock/gmock.h>

using namespace qm;
using testing::ElementsAre;
using testing::IsEmpty;

namespace {

/// A render side that takes what it is told to take.
class Assets : public IRenderAssets {
public:
    void setLoader(const Ref<BulkLoader>& loader) override { common = loader; }
    void setAchiLoader(const Ref<BulkLoader>& loader) override { achi = loader; }
    void setMapLoader(const Ref<BulkLoader>& loader) override { map = loader; }
    void parseDoll() override { calls.push_back("doll"); }
    void parseEffectModels() override { calls.push_back("models"); }
    void parseEffectTextures() override { calls.push_back("textures"); }
    void parseAnimations() override { calls.push_back("animations"); }
    bool parseCharacter(const std::string& id, bool force) override { return parse(id, force); }
    bool parseWeapon(const std::string& id, bool force) override { return parse(id, force); }
    // Notes the call before it throws, so failed tries count too. A forced one gets a mark: "2501"
    // becomes "2501!".
    bool parse(const std::string& id, bool force) {
        calls.push_back(id + (force ? "!" : ""));
        if (broken.contains(id)) throw Error("broken");
        return true;
    }
    // Empties the list, so each check sees only the calls since the last one.
    std::vector<std::string> taken() { return std::exchange(calls, {}); }

    std::vector<std::string> calls;
    std::set<std::string> broken;
    Ref<BulkLoader> common, achi, map;
};

/// Asks for the next batch as the render thread does.
class RenderThread : public IRenderThread {
public:
    // May be called at any time: it does nothing while a batch is running or if no id waits.
    void loadResource(bool showProgress) override {
        Mesh3DLoadThread& loader = Mesh3DLoadThread::instance();
        if (!loader.isRunningAchi() && !loader.toBeLoadedMesh3Ds.empty()) loader.loadAchi(showProgress);
    }
};

struct MeshLoading : testing::Test {
    MeshLoading() {
        // Both roots are on one server, so the path of a request tells which root was asked.
        ServerConfig::s().res_url = server.at("/main/");
        ServerConfig::s().res_url_backup = server.at("/backup/");
        // Answers each ".reel" path below both roots with a readable bundle. A path given to
        // `take` goes before this rule and is missing.
        server.putAll(".reel", Bundle::write({{"part", make<ByteArray>(std::string_view("bytes"))}}));
        RenderSide::s().assets = assets;
        RenderSide::s().thread = thread;
        give<ChaVersionConfig>({"doll", "soldier"});
        give<WeaponVersionConfig>({"first", "second", "third", "shared"});
        give<AnimVersionConfig>({"rifle", "rifleTp", "tpLowAnim", "siwangAnim_tp", "animationNPC"});
        give<MapVersionConfig>({"desert"});
        give<VersionConfig>({"battleEffectReel", "effectReel", "painting", "assets_static_atf", "assets_weapon_atf",
                             "animationShow", "npcUI"});
        for (const char* name :
             {"battleEffectReel", "effectReel", "painting", "assets_static_atf", "assets_weapon_atf"})
            ResourceConfig::s().dict.push(name, std::string("assets/") + name);
        // Leads from the name of an animation to its package: "fpRifle" is in "rifle",
        // "tpUpAnim1_rifle" in "rifleTp".
        AnimConfig::fill(
            Xml::parse(R"(<a><i value="fpRifle" reel="rifle"/><i value="tpUpAnim1_rifle" reel="rifleTp"/></a>)"));
        // The three weapons name one model, "shared", but have textures of their own. The counts
        // of requests below rest on this.
        PropConfig::fill(Xml::parse(R"(<goods>
            <g id="2501" type="16" name="soldier"/>
            <g id="1" type="2" name="first" mc="shared"/>
            <g id="2" type="2" name="second" mc="shared"/>
            <g id="3" type="2" name="third" mc="shared"/></goods>)"));
        for (const auto& weapon : PropConfig::instance().weapons.getArray()) {
            weapon->fpAnim = "fpRifle";
            weapon->tpAnim = "rifle";
        }
    }
    template <class List>
    static void give(std::initializer_list<const char*> keys) {
        // One version for all, which is why the paths in the tests have ".7" in them.
        for (const char* key : keys) List::s().versions.push(key, "7");
    }
    std::vector<std::string> itemsOf(const Ref<BulkLoader>& held) const {
        std::vector<std::string> ids;
        for (const auto& item : held->items()) ids.push_back(item->id);
        return ids;
    }
    bool idle() {
        return turnUntil([this] { return !loader.isRunningAchi(); });
    }

    ResourceServer server;
    Ref<Assets> assets = make<Assets>();
    Ref<RenderThread> thread = make<RenderThread>();
    // The instance lives in the statics that are made anew for each test, so no list or loader is
    // left from the one before.
    Mesh3DLoadThread& loader = Mesh3DLoadThread::instance();
};

TEST_F(MeshLoading, HandsOverWhatAllBattlesShare) {
    EXPECT_FALSE(loader.isRunningNormal());
    loader.open();
    EXPECT_TRUE(loader.isRunningNormal());
    loader.open(); // is on its way
    ASSERT_TRUE(turnUntil([&] { return !loader.isRunningNormal(); }));
    EXPECT_THAT(assets->taken(), ElementsAre("doll", "models", "textures"));
    EXPECT_EQ(assets->common->itemsTotal(), 7);
    EXPECT_TRUE(assets->common->get("effect").as<CacheBinaryItem>()->getBinaryDataByName("part"));

    // With its loader gone the set counts as not loaded, so `open` begins again instead of doing
    // nothing.
    LoadManager::removeLoader("normalMesh3d"); // the display has read its textures
    loader.open();
    EXPECT_TRUE(loader.isRunningNormal());
}

TEST_F(MeshLoading, AFailedSetComesFromTheBackupRootOnce) {
    // One missing file is enough to send the set to the backup root; the loader handed over must
    // still hold all seven items.
    server.take("/main/assets/character/doll.7/model.reel");
    loader.open();
    ASSERT_TRUE(turnUntil([&] { return !loader.isRunningNormal(); }));
    EXPECT_THAT(itemsOf(assets->common),
                ElementsAre("doll_model", "animationShow", "battleEffect", "effect", "painting",
                            "resUIassets_battle_ui_static_atf", "resUIassets_battle_ui_weapon_atf"));
    EXPECT_EQ(server.asked("/backup/assets/character/doll.7/model.reel"), 1);
    EXPECT_EQ(server.askedBelow("/backup/assets/assets_"), 0) << "the display's textures are on the main root only";

    auto map = make<MapConfig>("desert");
    server.take("/main/assets/map/desert.7/desert.reel");
    server.take("/backup/assets/map/desert.7/desert.reel");
    loader.loadMap(map);
    // The server counts a request before it answers, so the third one is seen here while its
    // failure is still on the way. The turns after it let the loader hear of it.
    ASSERT_TRUE(turnUntil([&] { return server.asked("/backup/assets/map/desert.7/desert.reel") == 3; }));
    for (int i = 0; i < 10; ++i) EventLoop::current().turn(10);
    EXPECT_TRUE(loader.isRunningMap()) << "until whoever waits gives up";
    EXPECT_TRUE(loader.hasGivenUp());
    loader.removeAll();
    EXPECT_FALSE(loader.isRunningMap() || loader.hasGivenUp());

    server.restore();
    // `restore` has brought back both files, and only the main one is taken again: the load can
    // end only if the backup root gets another chance.
    server.take("/main/assets/map/desert.7/desert.reel");
    loader.loadMap(map);
    EXPECT_TRUE(turnUntil([&] { return !loader.isRunningMap(); })) << "both roots are asked again";
}

TEST_F(MeshLoading, WhatHasFailedForGoodIsTriedAgainByTheNextBattle) {
    for (const char* root : {"/main", "/backup"}) server.take(root + std::string("/assets/animation/tpLowAnim.7.reel"));
    loader.loadNormalAnimations();
    ASSERT_TRUE(turnUntil([&] { return server.asked("/backup/assets/animation/tpLowAnim.7.reel") == 3; }));
    for (int i = 0; i < 10; ++i) EventLoop::current().turn(10);
    EXPECT_TRUE(loader.isRunningAnim());
    server.restore();
    // The flag still says running, but a load that has failed for good must not block a new one as
    // a load under way does.
    loader.loadNormalAnimations();
    ASSERT_TRUE(turnUntil([&] { return !loader.isRunningAnim(); }));
    EXPECT_THAT(assets->taken(), ElementsAre("animations"));
}

TEST_F(MeshLoading, ALoadIsLateOnlyWhileSomebodyWaitsForIt) {
    server.hold("/main/assets/map/desert.7/desert.reel");
    StepClock clock;
    // The case without a waiter has to come first: the server adds up its requests, so after the
    // other case the count for the backup root would stay above zero.
    for (bool waited : {false, true}) {
        loader.loadMap(make<MapConfig>("desert"));
        // One item is there and the held one can't come, so the load hangs halfway when the clock
        // jumps.
        ASSERT_TRUE(turnUntil([] { return LoadManager::getLoader("desert")->itemsLoaded() == 1; }));
        if (!waited) loader.removeAll();
        clock.advance(1'000'000);
        for (int i = 0; i < 10; ++i) EventLoop::current().turn(10);
        EXPECT_EQ(server.askedBelow("/backup/") > 0, waited);
    }
}

TEST_F(MeshLoading, ABatchLoadsSharedPartsOnce) {
    loader.toBeLoadedMesh3Ds = {"1", "2", "2501", "77777"};
    thread->loadResource(true);
    ASSERT_TRUE(idle());
    EXPECT_THAT(assets->taken(), ElementsAre("1", "2", "2501"));
    EXPECT_THAT(loader.toBeLoadedMesh3Ds, IsEmpty());
    EXPECT_THAT(loader.loadedMesh3Ds, ElementsAre("1", "2", "2501"));
    // "1" and "2" bring two textures, one common model and the two packages, "2501" a texture and
    // a model: 5 + 2 = 7. The unknown "77777" asks for nothing and just leaves the list.
    EXPECT_EQ(server.askedInAll(), 7) << "three textures, two models, two packages of animations";

    loader.toBeLoadedMesh3Ds = {"3"};
    thread->loadResource(false);
    ASSERT_TRUE(idle());
    EXPECT_THAT(assets->taken(), ElementsAre("3"));
    EXPECT_EQ(server.askedInAll(), 8) << "its own texture only";

    loader.toBeLoadedMesh3Ds = {"88888"}; // nothing at all to load
    thread->loadResource(false);
    EXPECT_FALSE(loader.isRunningAchi());
}

TEST_F(MeshLoading, WhatCantBeReadIsLoadedAnewInTheEndAndThenLeft) {
    assets->broken = {"2501"};
    loader.toBeLoadedMesh3Ds = {"2501"};
    thread->loadResource(false);
    // Six plain tries and a forced one make seven. The turns after them would show an eighth.
    ASSERT_TRUE(turnUntil([&] { return assets->calls.size() >= 7; }));
    for (int i = 0; i < 10; ++i) EventLoop::current().turn(10);
    EXPECT_THAT(assets->taken(), ElementsAre("2501", "2501", "2501", "2501", "2501", "2501", "2501!"));
    EXPECT_THAT(loader.toBeLoadedMesh3Ds, ElementsAre("2501"));
    EXPECT_EQ(loader.loadAchiErrorCount(), 1);
}

TEST_F(MeshLoading, ABattleLoadsPieceByPiece) {
    thread->inBattle = true;
    auto steps = [&] {
        int count = 0;
        // The limit ends the loop when an id stays in the list because its files never come.
        for (; !loader.toBeLoadedMesh3Ds.empty() && count < 20; ++count) {
            thread->loadResource(false);
            EXPECT_TRUE(idle());
        }
        return count;
    };
    loader.toBeLoadedMesh3Ds = {"2501"};
    // In battle each call takes one piece: texture and model make 2 steps here, and a weapon's two
    // packages of animations make it 4. Pieces that are already there still take their step, so
    // "2" needs 4 as well but only one request.
    EXPECT_EQ(steps(), 2);
    loader.toBeLoadedMesh3Ds = {"1"};
    EXPECT_EQ(steps(), 4);
    loader.toBeLoadedMesh3Ds = {"2"};
    int before = server.askedInAll();
    EXPECT_EQ(steps(), 4);
    EXPECT_EQ(server.askedInAll(), before + 1);

    // One whose files are missing doesn't hold up the others.
    loader.dispose();
    assets->taken();
    server.take("/main/assets/weapon/first.7/material.reel");
    // The cache has kept this file from the steps above and would deliver it without asking the
    // server.
    FileCacherManager::instance().forget(server.at("/main/assets/weapon/first.7/material.reel"));
    loader.toBeLoadedMesh3Ds = {"1", "2501"};
    // "1" never leaves the list, so this runs to the limit of 20.
    steps();
    EXPECT_THAT(assets->taken(), ElementsAre("2501"));
    EXPECT_THAT(loader.toBeLoadedMesh3Ds, ElementsAre("1"));
}

TEST_F(MeshLoading, AskedForAMapThatIsThereLoadsNothing) {
    class Holding : public Assets {
        bool holdsMap(const std::string& key) const override { return key == "desert"; }
    };
    // Takes the place of the fixture's assets; since it says it holds the map, the load counts as
    // started but nothing runs.
    RenderSide::s().assets = make<Holding>();
    loader.loadMap(make<MapConfig>("desert"));
    EXPECT_TRUE(loader.startMapLoad);
    EXPECT_FALSE(loader.isRunningMap());
    loader.loadMonsters();
    EXPECT_FALSE(loader.isRunningMonsters(false));
    // With true the answer stays yes, even after `removeAll`, while with false it is already no.
    EXPECT_TRUE(loader.isRunningMonsters(true));
    loader.removeAll();
    EXPECT_TRUE(loader.isRunningMonsters(true));
}

/// Hears what the downloads tell.
class Screen : public Mediator {
public:
    Screen() : Mediator("Screen") {}
    std::vector<std::string> listNotificationInterests() override {
        return {Names::RESET_PROGRESS, Names::RESOURCE_DOWNLOAD_COMPLETE, Names::RESOURCE_DOWNLOAD_ERROR};
    }
    void handleNotification(const Notification& notification) override {
        // The other two names are cut after "RESOURCE_DOWNLOAD_", 18 letters, which leaves
        // "COMPLETE" or "ERROR".
        if (notification.name == Names::RESET_PROGRESS) percent = notification.body["percent"].toInt32();
        else ends.push_back(notification.name.substr(18));
    }
    std::vector<std::string> ends;
    int32_t percent = 0;
};

TEST_F(MeshLoading, DownloadsFillTheCache) {
    auto screen = make<Screen>();
    ApplicationFacade::getInstance().registerMediator(screen);
    auto ended = [&](size_t count) { return turnUntil([&] { return screen->ends.size() == count; }); };

    loader.loadWeapon();
    ASSERT_TRUE(ended(1));
    EXPECT_EQ(screen->percent, 90);
    EXPECT_EQ(server.askedInAll(), 4) << "three textures and one model";
    // The end is told before the files are sure to be on disk, hence another wait.
    ASSERT_TRUE(turnUntil([&] {
        return FileCacherManager::instance().hasBackUp(server.at("/main/assets/weapon/third.7/material.reel"));
    }));
    EXPECT_THAT(assets->calls, IsEmpty());

    // The backup root would still deliver this file, so the error shows that a download keeps to
    // the main root.
    server.take("/main/assets/character/soldier.7/model.reel");
    loader.loadCharacter();
    ASSERT_TRUE(ended(2));
    server.restore();
    loader.loadCharacter(); // another try begins anew
    ASSERT_TRUE(ended(3));

    // With nothing to fetch, both calls must tell their end at once: the loop isn't turned again
    // before the check.
    loader.getMusicResourceInfo = [] { return std::vector<std::string>(); };
    loader.loadMusicOffLine();
    loader.loadMapOffLine({});
    EXPECT_THAT(screen->ends, ElementsAre("COMPLETE", "ERROR", "COMPLETE", "COMPLETE"));
}

} // namespace
