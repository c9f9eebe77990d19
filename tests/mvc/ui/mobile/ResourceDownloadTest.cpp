/*
 * Downloads game resources from a test server and checks what is fetched, in which order, and
 * which notifications follow. The fixture fills the global configs, puts a bundle on the server
 * for the addresses that count as obtainable, and hooks the facade's watcher. That watcher records
 * each notification's name and the download text shown at that moment, so the tests can compare
 * both as ordered lists. A run starts with SHOW_DOWNLOADCONTROL_VIEW and normally ends with
 * SHOW_LOGIN_VIEW, and the tests turn the loop in between until the awaited name has been
 * recorded.
 */
#include "config/AnimConfig.h"
#include "config/PropConfig.h"
#include "config/RoomConfig.h"
#include "config/ServerConfig.h"
#include "config/VersionConfig.h"
#include "mvc/facade/ApplicationConstants.h"
#include "mvc/facade/ApplicationFacade.h"
#include "mvc/ui/mobileResource/DownloadControlView.h"
#include "mvc/ui/mobileResource/MusicResourceInfo.h"
#include "mvc/ui/mobileResource/ResourceDownloadView.h"
#include "mvc/ui/mobileResource/UIResourceDownloadMediator.h"
#include "mvc/ui/UIManager.h"
#include "mvc/vo/commodity/WeaponVO.h"
#include "mvc/vo/player/AnimVO.h"
#include "platform/data/Xml.h"
#include "platform/display/skin/Bundle.h"
#include "platform/display/tree/Stage.h"
#include "platform/display/tree/TextField.h"
#include "tests/loading/ResourceServer.h"

#include <gmock/gmock.h>

#include <set>

namespace qm {
namespace {

using testing::ElementsAre;
TEST(OfflineSounds, AreListedInFull) {
    VersionConfig::s().versions.push("soundRadio", "4");
    ServerConfig::s().res_url = "res/";
    const std::vector<std::string> addresses = MusicResourceInfo::getMusicResourceInfo();
    EXPECT_EQ(addresses.size(), 333u);
    // The set drops duplicates, so the same count as above means that no address is listed twice.
    EXPECT_EQ(std::set(addresses.begin(), addresses.end()).size(), 333u);
    EXPECT_TRUE(addresses.front().ends_with("/evil/common/step.mp3"));
    EXPECT_TRUE(addresses.back().ends_with("/ui/aniu_jinguo.mp3"));
    // "res/" comes from res_url and "radio.4" from the version pushed under "soundRadio".
    for (const char* one : {"res/assets/sound/radio.4/english/female/Round_Start_T_5.mp3",
                            "res/assets/sound/radio.4/english/male/Fireinthehole_Grenade.mp3"})
        EXPECT_EQ(std::ranges::count(addresses, one), 1) << one;
}

/// One map, one weapon with its animation, one weapon that can't be had, and all sounds.
struct Download : testing::Test {
    Download() {
        // Both addresses lead to the same server, so a file taken from it is missing at the backup
        // too.
        ServerConfig::s().res_url = server.at("/");
        ServerConfig::s().res_url_backup = server.at("/");
        map->materials = map->models = {"a"};
        RoomConfig::instance().usableMpas = {map};
        addWeapon("ak", "0");
        // Currency -1 marks the weapon that can't be had. Its files are not served, and a test
        // checks that its model is never asked for.
        addWeapon("gift", "-1");
        // The key matches the fpAnim that addWeapon gives "ak". Reel "fpAk" and version "2"
        // together make the fpAk.2.reel served below.
        AnimConfig::s().anims.push("fp_ak", make<AnimVO>(Xml::parse("<a value='fp_ak' reel='fpAk'/>")));
        AnimVersionConfig::s().versions.push("fpAk", "2");

        // The sound addresses are built from res_url, so it must be set before this loop.
        for (const std::string& sound : MusicResourceInfo::getMusicResourceInfo()) serve(sound);
        for (const std::string& file : {map->modelUrl(), map->materialUrl(), weapon("ak")->modelUrl(),
                                        weapon("ak")->materialUrl(), server.at("/assets/animation/fpAk.2.reel")})
            serve(file);

        UIManager::instance().setStage(stage);
        facade.registerMediator(make<UIResourceDownloadMediator>());
        facade.watcher = [this](const Notification& notification) {
            told.push_back(notification.name);
            // The slot is empty before the view opens and after it is disposed. A text equal to
            // the last one is skipped, so many notifications during one kind leave a single entry.
            if (auto view = slot(); view && !view->resourceDownload()->text.empty())
                if (const auto& text = view->resourceDownload()->text; fetched.empty() || fetched.back() != text)
                    fetched.push_back(text);
        };
    }
    // The facade outlives the fixture and the watcher captures this, so it must be cleared before
    // the members go.
    ~Download() override { facade.watcher = nullptr; }

    static void addWeapon(const std::string& name, const std::string& currency) {
        auto weapon = make<WeaponVO>();
        weapon->name = name;
        weapon->fpAnim = "fp_" + name;
        weapon->setCurrencyType(toInt32(currency));
        PropConfig::instance().weapons.push(name, weapon);
    }
    static Ref<WeaponVO> weapon(const std::string& name) { return PropConfig::instance().weapons.getValue(name); }
    // The server's put, take and asked go by path, so its own prefix is cut from the full address.
    std::string path(const std::string& address) { return address.substr(server.at("").size()); }
    void serve(const std::string& address) { server.put(path(address), Bundle::write({})); }
    static Ref<DownloadControlView> slot() { return UIManager::instance().downloadControlView; }
    // Names recorded earlier count as well, so told must be cleared before waiting for the same
    // name a second time.
    bool tells(const char* name) {
        return turnUntil([&] { return testing::Value(told, testing::Contains(name)); });
    }
    void open() { facade.sendNotification(Names::SHOW_DOWNLOADCONTROL_VIEW); }

    ResourceServer server;
    Ref<MapConfig> map = make<MapConfig>("desert");
    Ref<Stage> stage = make<Stage>(1280, 720);
    ApplicationFacade& facade = ApplicationFacade::getInstance();
    std::vector<std::string> told, fetched;
};

TEST_F(Download, FetchesKindByKindWhatIsMissing) {
    open();
    EXPECT_EQ(slot()->parent(), UIManager::s().UI_CONTAINER) << "below questions";
    ASSERT_TRUE(tells(Names::SHOW_LOGIN_VIEW));
    EXPECT_FALSE(slot());
    EXPECT_THAT(fetched, ElementsAre("正在下载地图资源", "正在下载武器资源", "正在下载动画资源", "正在下载音效资源"));
    EXPECT_EQ(server.asked(path(weapon("gift")->modelUrl())), 0);

    // All is there once it is written; then one file has a new version.
    const auto control = make<DownloadControlView>();
    ASSERT_TRUE(turnUntil([&] { return !control->hasNewResource(); }));
    // The count after the complete first run is the baseline for the single extra request expected
    // at the end.
    const int asked = server.askedInAll();
    told.clear(), fetched.clear();
    open();
    // With nothing missing the whole sequence runs inside open(), so it can be checked without
    // turning the loop.
    EXPECT_THAT(told, ElementsAre(Names::SHOW_DOWNLOADCONTROL_VIEW, Names::DISPOSE_DOWNLOADCONTROL_VIEW,
                                  Names::SHOW_LOGIN_VIEW));
    // The version is part of the file name: fpAk.3.reel is not stored yet although fpAk.2.reel is,
    // so just this one file is fetched.
    AnimVersionConfig::s().versions.push("fpAk", "3");
    serve(server.at("/assets/animation/fpAk.3.reel"));
    told.clear();
    open();
    ASSERT_TRUE(tells(Names::SHOW_LOGIN_VIEW));
    EXPECT_THAT(fetched, ElementsAre("正在下载动画资源"));
    EXPECT_EQ(server.askedInAll(), asked + 1);
}

TEST_F(Download, AFailureLeadsToTheLoginAndIsTold) {
    server.take(path(weapon("ak")->modelUrl()));
    open();
    ASSERT_TRUE(tells(Names::SHOW_ALERT_VIEW));
    const auto login = std::ranges::find(told, Names::SHOW_LOGIN_VIEW);
    EXPECT_LT(login, std::ranges::find(told, Names::SHOW_ALERT_VIEW)) << "else the login would hide it";
    // The failing weapon model ends the run: the texts for animations and sounds never appear.
    EXPECT_THAT(fetched, ElementsAre("正在下载地图资源", "正在下载武器资源"));
    EXPECT_FALSE(slot());
    // The view is gone by now, so the notification finds no slot and merely has to return.
    facade.sendNotification(Names::RESOURCE_DOWNLOAD_ERROR); // a battle's
}

TEST_F(Download, ShowsTheProgressOfTheKind) {
    open();
    const Ref<ResourceDownloadView> panel = slot()->resourceDownload();
    // The range from 76 to 90 is spread over 0 to 100: 77 gives 1/14, shown as 7, and 83 gives
    // 7/14, shown as 50. The loop isn't turned in between, so the map, the first kind, stays in
    // the text.
    for (auto [percent, shown] : {std::pair{76, "0"}, {77, "7"}, {83, "50"}, {90, "100"}}) {
        facade.sendNotification(Names::RESET_PROGRESS, Value::record({{"percent", percent}}));
        EXPECT_EQ(panel->textProgress->text(), std::string("正在下载地图资源（") + shown + "%）");
    }
    facade.sendNotification(Names::DISPOSE_ALL_POPUP);
    EXPECT_FALSE(slot());
}

} // namespace
} // namespace qm
