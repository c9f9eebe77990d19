/*
 * Sets up a battle's overlay for tests by filling texts, rooms and props from the content tables
 * and fixing the stage at 1280 by 720. Tests then click through the driver and read what reaches
 * the logic worker with commands(), which also answers as that worker would.
 */
#pragma once
#include "config/PropConfig.h"
#include "config/RoomConfig.h"
#include "mvc/models/room/RoomProxy.h"
#include "platform/core/Text.h"
#include "platform/display/testing/UiDriver.h"
#include "platform/display/tree/TextField.h"
#include "tests/battle/render/PlayedBattle.h"
#include "tools/content/Tables.h"

#include <cstdlib>
#include <filesystem>
#include <fstream>

using testing::Contains, testing::ElementsAre, testing::IsEmpty;

namespace qm {

/// What lies over a battle, with the game's skins and texts. The test plays the logic worker and the server, and
/// clicks.
struct OverlayStage : PlayedBattle {
    OverlayStage() {
        loadSkins();
        loadTexts();
        RoomConfig::fill(table("roomConfig"));
        PropConfig::fill(table("props/props"));
        stage->resize(1280, 720);
        QMGameEngine::s().scaling = 2.0 / 3;
        UIManager::instance().onResize();
        model<RoomProxy>()->room = room;
    }

    static QMBattleUIManager& overlay() { return *render().uiManager; }

    /// A picture of the stage, when SHOTS names a folder.
    void shot(const std::string& name) {
        if (const char* folder = std::getenv("SHOTS")) driver.shot(std::string(folder) + "/" + name + ".png");
    }
    /// What the logic worker hears with the next step.
    std::vector<Ref<LogicCtrlCmd>> commands() {
        pass();
        std::vector<Ref<LogicCtrlCmd>> all;
        // Each bundle is answered with a frame carrying its sync, so the exchange goes on until no
        // bundle is waiting.
        while (const Ref<LogicCmdBundle> sent = bundle()) {
            for (const auto& one : sent->ctrlCmds.items()) all.push_back(one);
            frame(sent->sync);
        }
        return all;
    }

    UiDriver driver{stage, &clock};

private:
    void loadTexts() {
        Value texts = Value::record();
        for (const auto& [key, text] : tables_.texts) texts.set(key, text);
        // Runs after the tables, so the language files add to their texts. A line is split at its
        // first " = ": "a = b = c" gives key "a" and text "b = c". Lines without it are skipped.
        for (const auto& file : std::filesystem::directory_iterator(contentFolder() / "lang")) {
            std::ifstream in(file.path());
            for (std::string line; std::getline(in, line);)
                if (const size_t at = line.find(" = "); at != std::string::npos)
                    texts.set(line.substr(0, at), line.substr(at + 3));
        }
        LanManager::instance().setText(texts);
    }
    // The tables are pugixml nodes while the configurations take Xml, so the node is printed and
    // parsed again.
    Xml table(const std::string& path) {
        std::ostringstream text;
        tables_.root(path).print(text, "", pugi::format_raw);
        return Xml::parse(text.str());
    }
    Tables tables_{"content/tables"};
};

} // namespace qm
