/*
 * Builds a desktop lobby on the content tables rather than on made-up data: their texts are added
 * to the language manager, and the room table is printed to XML and parsed again to fill the rooms
 * and schemes before the container view is shown.
 */
#pragma once
#include "config/RoomConfig.h"
#include "mvc/ui/common/components/DropList2.h"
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
    /// Opens a list and takes an entry of it.
    void choose(const std::string& list, const std::string& entry) {
        const auto entries = driver.find(list)->parent().as<DropList2>()->userData().items().items();
        // The entry is looked up by its text and its position names the menu item, so the third
        // entry clicks menu.item2. A missing entry ends the call before any click.
        const auto found = std::ranges::find(entries, entry, &Value::toText);
        ASSERT_NE(found, entries.end()) << entry;
        driver.click(list);
        driver.click("menu.item" + toText(static_cast<int>(found - entries.begin())));
    }
};

} // namespace qm
