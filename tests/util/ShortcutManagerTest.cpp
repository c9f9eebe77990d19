#include "util/ShortcutManager.h"

#include "config/TokenConfig.h"
#include "hub/QMDebugText.h"
#include "hub/QMGameEngine.h"

#include <gtest/gtest.h>

using namespace qm;

namespace {

struct Installer : ApplicationInstaller {
    std::string option;
    void install(std::string_view text) override { option = text; }
};

struct Features : AuthorisedFeatures {
    Ref<Installer> installer = make<Installer>();
    void load(const Ref<ByteArray>&) override {}
    Ref<ApplicationInstaller> createInstaller(const Xml&, const Ref<ByteArray>&) override { return installer; }
};

bool noted(const std::string& text) { return QMGameEngine::s().debugText->text().find(text) != std::string::npos; }

} // namespace

TEST(ShortcutManager, OfferedFromAVersionOn) {
    EXPECT_FALSE(ShortcutManager::hasAPI());
    // The numbers are compared one by one as numbers: 11,6 is below 11,7, and 9,9 stays below 11
    // although its text would sort higher.
    for (auto [version, offered] : {std::pair{"WIN 11,6,602,1", false},
                                    {"WIN 11,7,0,0", true},
                                    {"AND 12,0,0,0", true},
                                    {"WIN 9,9,0,0", false},
                                    {"", false}})
        EXPECT_EQ(ShortcutManager::hasAPI(version), offered) << version;
}

TEST(ShortcutManager, InstallsOnceTheFeaturesAreThere) {
    TokenConfig::instance().token = make<ByteArray>(std::string_view("secret"));
    auto features = make<Features>();
    auto manager = make<ShortcutManager>(features);
    int done = 0, cancelled = 0;
    manager->init([&] { ++done; }, [&] { ++cancelled; });
    // The features have not reported complete yet, so saving only notes an error and does not
    // throw.
    manager->save();
    EXPECT_TRUE(noted("install Error: "));

    features->dispatchEvent("complete");
    manager->save();
    EXPECT_EQ(features->installer->option, "install_with_shortcuts");
    features->installer->dispatchEvent("cancel");
    features->installer->dispatchEvent("complete");
    EXPECT_EQ(std::pair(done, cancelled), std::pair(1, 1));
    // The log tells the token's length, 6 for "secret", and never its content.
    EXPECT_TRUE(noted("token file : 6"));
    EXPECT_FALSE(noted("secret"));
}

TEST(ShortcutManager, AHostWithoutTheFacility) {
    ShortcutManager::instance();
    // The failure to load is noted only when the event loop turns.
    EventLoop::current().turn();
    EXPECT_TRUE(noted("noLoad Error:"));
}
