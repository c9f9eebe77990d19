/*
 * Checks how ToolProxy loads a player's settings, writes them to the storage record of the account
 * and reads them again. The fixture logs in and fills initData with known defaults; the tests then
 * compare userToolData, as the proxy holds it, with stored(), as the record holds it. getInfo()
 * must run before userToolData is used. restart() drops that object and calls getInfo() again, so
 * what is seen afterwards comes from the record or the defaults.
 */
#include "config/ToolConfig.h"
#include "Lobby.h"
#include "mvc/models/tool/ToolProxy.h"
#include "mvc/ui/tool/ToolMediator.h"
#include "platform/services/LocalStorage.h"
#include "platform/services/Settings.h"

using testing::ElementsAre;

namespace qm {
namespace {

struct Tool : Lobby {
    Tool() {
        PreLoader::s().sharedState = true;
        KeyCodeUtil::init();
        logIn("../ada-0");
        defaults();
    }

    void defaults() {
        tools->initData = make<ToolConfig>();
        ToolConfig& data = *tools->initData;
        // Code 87 is the key that shows as W; skill gets another code below, so that a fallback to
        // its own default can be told apart.
        for (const auto& binding : ToolConfig::bindings()) data.*binding.field = KeyCodeUtil::binding("87");
        data.skill = KeyCodeUtil::binding("70");
        data.bgMusicVol = 60;
        data.efMusicVol = 70;
        data.xAxis = 50;
        data.quality = 2;
    }
    /// The same account on the next run.
    void restart() {
        tools->userToolData = nullptr;
        tools->getInfo();
    }
    Ref<StorageRecord> stored() { return LocalStorage::open("toolCfg_../ada-0"); }

    Ref<ToolProxy> tools = model<ToolProxy>();
};

TEST_F(Tool, BeginsWithTheDefaultsAndKeepsThem) {
    tools->getInfo();
    EXPECT_EQ(tools->userToolData->forward->value, "W");
    // The slots are fixed numbers: 0 forward, 35 skill, 33 quality, 101 xAxis, 103 bgMusicVol.
    // They must not move while kept records are read by them.
    EXPECT_EQ(stored()->get(0).toText(), "87");
    EXPECT_EQ(stored()->get(35).toText(), "70");
    EXPECT_EQ(stored()->get(33).toInt32(), 2);
    EXPECT_EQ(stored()->get(101).toInt32(), 50);
    EXPECT_EQ(stored()->get(103).toInt32(), 60);
    EXPECT_FALSE(stored()->has(34));
    // With the defaults gone, the 60 below can only come from the record.
    tools->initData = make<ToolConfig>();
    restart();
    EXPECT_EQ(tools->userToolData->bgMusicVol, 60);
}

TEST_F(Tool, AnUnknownKeyIsUnboundOrTheDefault) {
    tools->getInfo();
    // The same unreadable text in both slots: forward loses its key, while skill goes back to code
    // 70 from initData.
    stored()->set(0, "no key");
    stored()->set(35, "no key");
    stored()->set(32, "45"); // as the measurement of the frame rate writes it
    restart();
    EXPECT_EQ(tools->userToolData->forward->code, "");
    EXPECT_EQ(tools->userToolData->skill->code, "70");
    EXPECT_EQ(tools->userToolData->defaultFps, 45);
}

TEST_F(Tool, VolumesOfBothPopupsLast) {
    tools->getInfo();
    tools->saveWithId(KeyCodeUtil::MUSICVOL, 80);
    EXPECT_EQ(tools->userToolData->bgMusicVol, 80);
    Ref<ToolConfig> edited = tools->userToolData->clone();
    edited->bgMusicVol = 30;
    edited->paint = KeyCodeUtil::binding("80");
    // The clone carries the 50 of xAxis along, so saving it whole loses no field that was not
    // edited.
    tools->save(edited);
    restart();
    EXPECT_EQ(tools->userToolData->bgMusicVol, 30);
    EXPECT_EQ(tools->userToolData->paint->code, "80");
    EXPECT_EQ(tools->userToolData->xAxis, 50);
}

TEST_F(Tool, WithoutStorageChangesHoldForTheRun) {
    PreLoader::s().sharedState = false;
    tools->getInfo();
    Ref<ToolConfig> edited = tools->userToolData->clone();
    edited->brightness = 12;
    tools->save(edited);
    tools->saveWithId(KeyCodeUtil::YAXIS_ID, 9);
    EXPECT_EQ(tools->userToolData->brightness, 12);
    EXPECT_EQ(tools->userToolData->yAxis, 9);
    EXPECT_TRUE(tools->getShowAct());
}

TEST_F(Tool, AStorageThatFailsAfterTheStartKeepsNobodyOut) {
    // A directory in the place of storage.db cannot be opened as a file.
    std::filesystem::create_directory(Settings::folder() / "storage.db");
    EXPECT_TRUE(tools->getShowAct());
    tools->getInfo();
    tools->saveWithId(KeyCodeUtil::MUSICVOL, 15);
    tools->save(tools->userToolData->clone());
    EXPECT_EQ(tools->userToolData->bgMusicVol, 15);
}

TEST_F(Tool, WhatShowsAtLoginIsOnUntilItIsSwitchedOff) {
    EXPECT_TRUE(tools->getShowAct());
    // Asking has already left the default true in the record.
    EXPECT_TRUE(stored()->get("showAct").isTrue());
    tools->saveShowAct(false);
    EXPECT_FALSE(tools->getShowAct());
    EXPECT_TRUE(tools->getShowBrowserPrompt());
}

TEST_F(Tool, TheDesktopPopupWarnsOfLostMovements) {
    tools->getInfo();
    LanManager::instance().setText(Value::record({{"save_success", "Saved"},
                                                  {"tooltip_savewarn", ", but no key for #"},
                                                  {"tooltip_forw", "ahead,"},
                                                  {"tooltip_left", "left,"}}));
    Ref<ToolMediator> mediator = make<ToolMediator>();
    told();
    Ref<ToolConfig> edited = tools->userToolData->clone();
    mediator->save(edited);
    EXPECT_THAT(told(), ElementsAre("SHOW_TIP_VIEW Saved", "DISPOSE_SET_VIEW"));
    // The texts for ahead and left join to "ahead,left,"; the last comma is cut and the rest
    // replaces the # of the warning.
    edited->forward = edited->left = KeyCodeUtil::binding("");
    mediator->save(edited);
    EXPECT_THAT(told(), ElementsAre("SHOW_TIP_VIEW Saved, but no key for ahead,left", "DISPOSE_SET_VIEW"));
}

} // namespace
} // namespace qm
