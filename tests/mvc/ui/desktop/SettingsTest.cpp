// The settings, from the screen to the record.
#include "config/ToolConfig.h"
#include "mvc/ui/tool/SeekBar.h"
#include "mvc/ui/tool/SettingView.h"
#include "platform/display/input/Input.h"
#include "tests/mvc/ui/Screens.h"
#include "tests/mvc/ui/StagedLobby.h"

using testing::HasSubstr;

namespace qm {
namespace {

struct DesktopSettings : DesktopLobby {
    DesktopSettings() {
        loadTexts();
        KeyCodeUtil::init();
        PreLoader::s().sharedState = false;
        send(Names::SHOW_CONTAINER_VIEW);

        // The defaults get known keys and values first, because the player's record is cloned from
        // them below.
        ToolConfig& defaults = *model<ToolProxy>()->initData;
        const std::pair<Ref<KeyCode> ToolConfig::*, const char*> keys[] = {
            {&ToolConfig::forward, "87"}, {&ToolConfig::back, "83"}, {&ToolConfig::left, "65"},
            {&ToolConfig::right, "68"},   {&ToolConfig::jump, "32"}, {&ToolConfig::shot, "ml"}};
        for (const auto& [field, code] : keys) defaults.*field = KeyCodeUtil::binding(code);
        defaults.quality = 1;
        defaults.mouseMoveSpeed = 50;
        // The proxy and the fixture hold the same record, so the tests see a save that writes into
        // it. A save that put a new record in its place would go unseen here.
        settings = model<ToolProxy>()->userToolData = defaults.clone();
        settings->bgMusicVol = 29;
        send(Names::SHOW_SET_VIEW);
        told();
    }
    std::string key(const std::string& button) { return text(button + ".txtLabel"); }
    // Gives the first tip told after the click, with its name in front, or an empty string if
    // there is none.
    std::string save() {
        driver.click("btnSave");
        for (const std::string& line : told())
            if (line.starts_with(Names::SHOW_TIP_VIEW)) return line;
        return "";
    }
    Ref<ToolConfig> settings;
};

TEST_F(DesktopSettings, AKeyIsTakenFromWhoeverHasIt) {
    EXPECT_EQ(key("btnMove"), "W");
    EXPECT_EQ(key("btnPaint"), "—");
    driver.click("btnMove");
    EXPECT_EQ(key("btnMove"), lang("set_plz_set"));
    driver.key("J");
    EXPECT_EQ(key("btnMove"), "J");
    driver.key("K");
    EXPECT_EQ(key("btnMove"), "J") << "waits no more";

    for (const char* fixed : {"Esc", "Enter", "Home"}) {
        driver.click("btnJump");
        // Takes the messages gathered so far, so that each refusal is proved by its own tip.
        told();
        driver.key(fixed);
        EXPECT_TRUE(told("SHOW_TIP_VIEW " + qm::text("limit_key"))) << fixed;
        driver.click("btnJump");
    }

    // S belongs to btnBack, so taking it for btnJump raises a question first. D, pressed
    // meanwhile, must reach neither button: btnRight still has it afterwards.
    driver.click("btnJump");
    driver.key("S");
    driver.expect("txtInfo", "\"S\"" + qm::text("set_key_cover"));
    driver.key("D"); // the question has the keys now
    driver.click("btnOk");
    EXPECT_EQ(key("btnJump"), "S");
    EXPECT_EQ(key("btnBack"), "—");
    EXPECT_EQ(key("btnRight"), "D");
    shot("settings-keys");

    EXPECT_EQ(settings->forward->code, "87") << "not saved yet";
    const std::string told = save();
    EXPECT_THAT(told, HasSubstr("：后退")) << "left without a key";
    // 74 is the key code of J and 83 that of S. The action that lost its key is saved with an
    // empty code.
    EXPECT_EQ(settings->forward->code, "74");
    EXPECT_EQ(settings->jump->code, "83");
    EXPECT_EQ(settings->back->code, "");
    EXPECT_EQ(settings->shot->code, "ml");
    EXPECT_FALSE(ui.toolView);
}

TEST_F(DesktopSettings, ValuesStayWhatTheyAreUntilTheyAreSaved) {
    // 2000 pixels lead far past the end of the bar, so the value on screen surely differs from 50
    // when it is cancelled.
    driver.drag("barMouseSpeed.cursor", 2000, 0);
    driver.click("radQuality.item2");
    driver.click("btnCancel");
    EXPECT_EQ(settings->mouseMoveSpeed, 50);

    send(Names::SHOW_SET_VIEW);
    driver.drag("barMouseSpeed.cursor", 2000, 0);
    driver.drag("barSnipeSpeed.cursor", -2000, 0);
    driver.click("radQuality.item2");
    driver.click("radRefuseInvite.item1");
    driver.expect("barMouseSpeed.txtProgress", "100");
    // At both sizes the view must sit in the middle, within two pixels, and must not run over the
    // top or bottom edge.
    for (const auto& [width, height] : {std::pair(1280, 720), std::pair(1920, 1080)}) {
        stage->resize(width, height);
        driver.pause(100);
        shot("settings-" + toText(width));
        const Rect area = ui.toolView->bounds(*stage);
        EXPECT_NEAR(area.x + area.width / 2, width / 2.0, 2) << width;
        EXPECT_GE(area.y, 0) << width;
        EXPECT_LE(area.bottom(), height) << width;
    }
    save();
    // Both drags overshoot and stop at the ends of the bars, 100 and 0.
    EXPECT_EQ(settings->mouseMoveSpeed, 100);
    EXPECT_EQ(settings->sniperMoveSpeed, 0);
    EXPECT_EQ(settings->quality, 2);
    EXPECT_EQ(settings->rejectInvitation, 1);
    EXPECT_EQ(settings->bgMusicVol, 29) << "saving turns nothing down";

    // The defaults have a mouse speed of 50. Taking them changes just the screen, so after
    // cancelling the record still has the saved 100.
    send(Names::SHOW_SET_VIEW);
    driver.click("btnDefault");
    driver.click("btnCancel");
    EXPECT_EQ(settings->mouseMoveSpeed, 100);
}

} // namespace
} // namespace qm
