// The resource manager, with nothing in the cache.
#include "config/PropConfig.h"
#include "config/RoomConfig.h"
#include "config/VersionConfig.h"
#include "mvc/ui/map/MapDetailView.h"
#include "mvc/ui/map/MapView.h"
#include "platform/data/Xml.h"
#include "tests/mvc/ui/StagedLobby.h"
#include "uikit/component/BaseList.h"
#include "uikit/component/PicContainer.h"
#include "uikit/component/TextButton.h"

#include <set>

namespace qm {
namespace {

// Fills the tables before the map view is opened: one weapon with one fault, its version, and two
// maps, of which the list shows only one.
struct Resources : DesktopLobby {
    Resources() {
        PropConfig::fill(Xml::parse("<r><w id='10' type='4' name='rifle' yxj='3'><shuxing csfs='1'/></w></r>"));
        WeaponVersionConfig::s().versions.push("rifle", "1");
        for (const char* key : {"gongdi", "elsewhere"}) {
            auto map = make<MapConfig>(key);
            map->key = key;
            RoomConfig::instance().maps.push(key, map);
        }
        send(Names::SHOW_MAP_VIEW);
    }
    MapDetailView& page() { return *ui.mapView->activity; }
    /// Without letting time pass: the real download would fail.
    static void press(const Ref<TextButton>& button) { button->clickHandler.execuse(); }
    // The colour tells the state of a row: green where a group has nothing to fetch, white where
    // something is still to come.
    uint32_t colour(int row) {
        return page().list->items[static_cast<size_t>(row)].as<TextButton>()->txtLabel->format().colour;
    }
};

TEST_F(Resources, AreFetchedOneGroupAtATime) {
    EXPECT_EQ(page().list->length(), 4) << "three groups, and the map that is known";
    EXPECT_EQ(colour(0), 0xFFFFFFu);
    EXPECT_EQ(colour(1), 0x00FF00u) << "there are no characters";

    press(page().btnLoad);
    shot("resources");
    EXPECT_EQ(text("barText"), "下载中...(0%)");
    // The bar does not repeat the figure in the event: 83 is reported and 50% is shown.
    send(Names::RESET_PROGRESS, Value::record({{"percent", 83}}));
    EXPECT_EQ(text("barText"), "下载中...(50%)");
    // The bar belongs to the row being fetched, so it goes when another row is chosen, while the
    // button stays disabled because the download runs on.
    page().list->setSelectedIndex(3);
    driver.absent("barText");
    EXPECT_TRUE(page().btnLoad->disable()) << "one at a time";
    // Back on the row being fetched, so that the bar's absence further down is due to the error
    // and not to the choice of row.
    page().list->setSelectedIndex(0);

    // Discards the notices gathered so far.
    told();
    send(Names::RESOURCE_DOWNLOAD_ERROR);
    EXPECT_TRUE(told("SHOW_ALERT_VIEW 更新失败"));
    driver.absent("barText");
    EXPECT_FALSE(ui.loadingView);
    EXPECT_FALSE(page().btnLoad->disable());

    press(page().btnLoadAll);
    send(Names::RESOURCE_DOWNLOAD_COMPLETE); // of the weapons: those without faults are passed over
    page().list->setSelectedIndex(3);
    EXPECT_EQ(text("barText"), "下载中...(0%)");
    // The map was the last in the queue, so this ends the whole run and frees the button.
    send(Names::RESOURCE_DOWNLOAD_COMPLETE);
    EXPECT_FALSE(ui.loadingView);
    EXPECT_FALSE(page().btnLoadAll->disable());

    press(page().btnLoad);
    // Takes the place of the download's own loading view. Closing the map must leave alone a view
    // that it did not put there.
    const Ref<Sprite> other = ui.loadingView = make<Sprite>();
    send(Names::DISPOSE_ALL_POPUP);
    EXPECT_FALSE(ui.mapView);
    EXPECT_EQ(ui.loadingView, other) << "a battle's";
}

TEST_F(Resources, EachShowAPictureOfTheirOwn) {
    std::set<std::string> pictures;
    for (int entry = 0; entry < page().list->length(); ++entry) {
        page().pic->clear(); // the last one is still on its way
        page().list->setSelectedIndex(entry);
        pictures.insert(page().pic->url());
    }
    // The set drops duplicates, so two rows with the same picture would leave only three.
    EXPECT_EQ(pictures.size(), 4u);
}

TEST_F(Resources, ThatAreAllThereLeaveNothingToDownload) {
    EXPECT_FALSE(page().btnLoadAll->disable());
    // The view is closed, both tables are emptied and it is opened anew, so that it looks again at
    // what there is to fetch.
    send(Names::DISPOSE_MAP_VIEW);
    PropConfig::fill(Xml::parse("<r/>"));
    RoomConfig::instance().maps.removeAll();
    send(Names::SHOW_MAP_VIEW);
    EXPECT_TRUE(page().btnLoadAll->disable());
}

} // namespace
} // namespace qm
