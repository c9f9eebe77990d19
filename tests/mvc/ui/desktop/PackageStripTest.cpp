/*
 * Checks the strip that shows the weapons of a player's packages, in the lobby and inside the
 * warehouse. The fixture fills the packages of the shared WarehouseProxy, two open and three
 * closed, and the strip reads them from there or is handed them through initData. The first test
 * walks through package and slot tabs and compares the texts on the screen. The second puts a
 * strip on the stage by itself and records the events by which it reports a change of package, a
 * weapon taken out and a package to be opened. Packages are numbered from 1 in the data and in the
 * events, but from 0 in the tabs.
 */
#include "mvc/events/GoodsEvent.h"
#include "mvc/events/WarehouseEvent.h"
#include "mvc/ui/packages/MorvanePackageView.h"
#include "mvc/ui/packages/PackageMediator.h"
#include "RoomTables.h"
#include "tests/mvc/models/GoodsLobby.h"
#include "uikit/component/TextTab.h"

using testing::ElementsAre;

namespace qm {
namespace {

struct PackageStrip : RoomTables {
    // The names and the server time have to stand before the weapons are made, since owns() dates
    // an expired one against that time.
    PackageStrip() {
        fillGoods();
        Value names = Value::record();
        for (const char* name : {"rifle", "pistol", "carbine", "knife", "grenade", "flash"}) names.set(name, name);
        LanManager::instance().appendText(names);
        QMGameEngine::s().serverTime = now;
        QMGameEngine::s().lastReqTimeLocalTime = toInt32(double(Clock::runtimeMs()));
        for (int32_t i = 1; i <= 5; ++i) {
            const auto package = make<PackageVO>();
            package->packageIndex = i;
            package->isOpen = i < 3;
            package->endTime = -1;
            // The key is the package's number as text, the same that first() and closed() look up.
            packages.push(toText(i), package);
        }
        // The first package has a sound and an expired weapon and two kinds of bombs but no knife,
        // so the knife seen in its slot is put there by the strip. The third is closed and yet
        // holds a weapon and a grenade.
        first().primaryWeapon = owns(305);
        first().secondaryWeapon = owns(1, true);
        first().grenade = owns(801, true);
        first().flashBomb = owns(811);
        packages.getValue("2")->grenade = owns(801);
        closed().primaryWeapon = owns(306);
        closed().grenade = owns(801);
    }
    Ref<WeaponVO> owns(int32_t id, bool expired = false) {
        auto info = qm::weapon(id, 70);
        // -1 is without an end. An expired one ended one unit before the server's now.
        info->et = expired ? now - 1 : -1;
        return WeaponVO::getData(info);
    }
    PackageVO& first() { return *packages.getValue("1"); }
    PackageVO& closed() { return *packages.getValue("3"); }
    /// What the strip says of a slot.
    std::string shown(int package, int slot) {
        const auto strip = ui.packageView.as<MorvanePackageView>(); // a tab that is chosen takes no click
        if (strip->packageTab->index() != package) driver.click("packageTab.item" + toText(package));
        if (strip->weaponTab->index() != slot) driver.click("weaponTab.item" + toText(slot));
        // The mark is looked up by name and turned into "!", so one string tells both the name and
        // whether the time has run out.
        const auto expired = [this](const std::string& mark) { return driver.find(mark) ? "!" : ""; };
        if (!driver.find("bombItem")) return text("txtName") + expired("iconTimeout") + " " + text("txtDuring");
        // The slot of the bombs has three places. Each is followed by a comma even when it is
        // empty, so a grenade and a flash bomb read "grenade,flash,,".
        std::string all;
        for (const char* i : {"0", "1", "2"})
            all += text(std::string("txtName") + i) + expired(std::string("iconTimeout") + i) + ",";
        return all;
    }

    static constexpr double now = 1.7e12;
    // A reference to the lobby's own packages, so what the fixture adds is what the strip shows.
    HashMap<Ref<PackageVO>>& packages = model<WarehouseProxy>()->packages;
};

TEST_F(PackageStrip, ShowsASlotOfAPackage) {
    send(Names::SHOW_PACKAGE_VIEW);
    shot("packages");
    EXPECT_EQ(text("txtName"), "rifle");
    // A closed package shows its first weapon but keeps quiet about its grenade and has no knife.
    // The second package holds just a grenade, so its first slot is blank.
    const struct {
        int package, slot;
        const char* text;
    } cases[] = {{1, 0, " "},
                 {0, 0, "rifle 耐久 70/100"},
                 {0, 1, "pistol! 耐久 70/100"},
                 {0, 2, "knife 耐久 永久"},
                 {0, 3, "grenade!,flash,,"},
                 {1, 3, "grenade,,,"},
                 {2, 3, " "},
                 {2, 2, " "},
                 {2, 0, "carbine 耐久 70/100"}};
    for (const auto& c : cases) {
        EXPECT_EQ(shown(c.package, c.slot), c.text) << c.package << c.slot;
        if (c.slot == 3) shot("packages-bombs" + toText(c.package));
    }
    // The last case left the strip on the closed package with a weapon in view, and still neither
    // button is there: both belong to the warehouse.
    EXPECT_FALSE(driver.find("btnExpand"));
    EXPECT_FALSE(driver.find("btnRemove"));
    send(Names::MENU_STATUS, true);
    send(Names::DISPOSE_PACKAGE_VIEW);
    EXPECT_FALSE(ui.packageView);
    EXPECT_FALSE(facade.hasMediator(PackageMediator::NAME));
}

TEST_F(PackageStrip, ChangesPackagesInTheWarehouse) {
    const auto strip = make<MorvanePackageView>();
    // Set before the strip gets its data, as it decides which buttons appear.
    strip->inWarehouse = true;
    stage->add(strip);
    Lines events;
    // The listeners come before initData, because "package 1" is reported before the first click
    // has an effect.
    strip->addEventListener(WarehouseEvent::RESET_INDEX,
                            [&](WarehouseEvent& event) { events.push_back("package " + toText(event.index)); });
    strip->addEventListener(WarehouseEvent::KC_PACK,
                            [&](WarehouseEvent& event) { events.push_back("open " + toText(event.index)); });
    strip->addEventListener(GoodsEvent::RELEASE_CLICK,
                            [&](GoodsEvent& event) { events.push_back("take out " + event.commodity->name); });
    strip->initData(packages);
    driver.click("btnRemove");
    driver.click("weaponTab.item3");
    driver.click("btnRemove"); // the grenade
    driver.click("weaponTab.item2");
    EXPECT_FALSE(driver.find("btnRemove")) << "everybody keeps his knife";
    driver.click("packageTab.item2");
    driver.click("btnExpand");
    shot("packages-warehouse");
    // The tab item2 is reported as package 3. The click on btnExpand just reports the wish;
    // opening is left to whoever listens.
    EXPECT_THAT(events, ElementsAre("package 1", "take out rifle", "take out grenade", "package 3", "open 3"));
}

} // namespace
} // namespace qm
