#pragma once
#include "config/RoomConfig.h"
#include "platform/data/Xml.h"
#include "tests/mvc/ui/Screens.h"
#include "tests/mvc/ui/StagedLobby.h"
#include "tools/content/Tables.h"

namespace qm {

/// The desktop lobby with the game's own texts, modes and maps.
struct RoomTables : DesktopLobby {
    RoomTables() {
        loadTexts();
        const Tables tables(contentFolder() / "tables");
        Value texts = Value::record();
        for (const auto& [key, text] : tables.texts) texts.set(key, text);
        LanManager::instance().appendText(texts);
        std::ostringstream source;
        tables.root("roomConfig").print(source);
        const Xml rooms = Xml::parse(source.str());
        RoomConfig::fill(rooms);
        RoomConfig::fillSchemes(rooms);
        send(Names::SHOW_CONTAINER_VIEW);
        told();
    }
    /// Opens a list and takes the entry at that place.
    void choose(const std::string& list, int entry) {
        driver.click(list);
        driver.click("menu.item" + toText(entry));
    }
};

} // namespace qm
