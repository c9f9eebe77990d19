/*
 * Checks the mobile storage: which goods it lists, which buttons a row offers, and how packing,
 * destroying and repairing run. The fixture grants a rifle, a pistol, a character and a stack of
 * horns to the player's house, whose maps are keyed by slot. An action goes from a click, through
 * a question where there is one, to a request, and the tests look at the house after done() has
 * delivered the reply.
 */
#include "mvc/events/WarehouseEvent.h"
#include "mvc/ui/mobileStorage/StorageBagView.h"
#include "mvc/ui/mobileStorage/StorageListItemView.h"
#include "mvc/ui/mobileStorage/StorageListView.h"
#include "mvc/ui/warehouse/WarehouseMediator.h"
#include "Trade.h"
#include "uikit/component/PicContainer.h"
#include "uikit/component/ScrollList.h"
#include "uikit/component/TextButton.h"
#include "uikit/component/TextTab.h"

using testing::Contains;
using testing::ElementsAre;
using testing::IsEmpty;

namespace qm {
namespace {

struct Storage : Trade {
    Storage() {
        // The second argument is the slot, which is also the key as text: the rifle is at "0" and
        // the pistol at "1" of the weapons.
        rifle = house->grantWeapon(weapon(305, 60), 0, false);
        pistol = house->grantWeapon(weapon(1), 1, false);
        character = house->grantEquipment(wearable(2502, 16), 3, false).as<CharacterVO>();
        house->grantCounted(stack(2201, 3), 0, false);
        horn = house->props.getValue("0");
    }
    void open() {
        send(Names::MOBILE_SHOW_STORAGE_VIEW);
        told();
    }
    void tab(int index) { ui.mobileStorageView->storageListView->mainTab->setIndex(index); }
    /// The buttons that show, "-" before those that are disabled.
    static std::string buttons(const Ref<CommodityVO>& item, const Ref<StorageListItemView>& row) {
        row->setUserData(item);
        std::string all;
        // The order here fixes the order of the labels in the expected strings.
        for (const auto& button : {row->loadBtn, row->unloadBtn, row->renewBtn, row->repairButton, row->destroyButton})
            if (button->visible()) all += (button->disable() ? "-" : "") + button->label() + " ";
        return all;
    }
    // Answers with code 99, after which the tests find the change carried out.
    template <class Reply>
    void done() {
        clock.advance(1);
        sayCode<Reply>(99);
    }

    Ref<WeaponVO> rifle, pistol;
    Ref<CharacterVO> character;
    Ref<CommodityVO> horn;
};

TEST_F(Storage, RowsOfferWhatCanBeDone) {
    LanManager::instance().setText(Value::record({{"fix", "fix"}, {"cuihui", "destroy"}}));
    const auto row = make<StorageListItemView>();
    EXPECT_EQ(buttons(rifle, row), "装备 fix destroy ");
    EXPECT_EQ(buttons(pistol, row), "装备 -fix destroy ");
    EXPECT_EQ(buttons(character, row), "使用 -fix destroy ");
    EXPECT_EQ(buttons(horn, row), "-使用 -fix destroy ");
    // Wearing is noted in equipState for a character, but in packIndex for a weapon, where 0 means
    // that it is in no package.
    character->equipState = 1;
    rifle->packIndex = 2;
    EXPECT_EQ(buttons(character, row), "已使用 -fix destroy ");
    EXPECT_EQ(buttons(rifle, row), "卸下 fix destroy ");
    // Once the end date has passed, renewing takes the place of both putting on and taking off,
    // even for goods still in use.
    rifle->endDate = character->endDate = now - 1;
    EXPECT_EQ(buttons(character, row), "-续费 -fix destroy ");
    EXPECT_EQ(buttons(rifle, row), "-续费 -fix destroy ");
}

/// Also what the store never sells.
TEST_F(Storage, AllIsListedButTheKingsWeapons) {
    house->grantWeapon(weapon(306), 2, false);
    // It shares the id 305 with the rifle, so if it were listed, 305 would appear twice and the
    // match would fail.
    house->grantWeapon(weapon(305), 3, false)->ldLevel = WeaponVO::KING_WEAPON_LEVEL;
    open();
    const ScrollListV& list = *ui.mobileStorageView->storageListView->storeListContainer;
    EXPECT_THAT(ids(list), testing::UnorderedElementsAre(305, 306));
    tab(2);
    EXPECT_THAT(ids(list), ElementsAre(2502));
}

TEST_F(Storage, WeaponsGoIntoTheShownPackageAndOut) {
    open();
    driver.click("bagTab.item1");
    driver.click("loadBtn");
    // Tabs count from 0 and packages from 1, so item1 is package 2.
    EXPECT_EQ(requested<WeaponToPk>().pid, 2);
    done<WeaponToPkRe>();
    EXPECT_EQ(house->packages.getValue("2")->primaryWeapon, rifle);
    driver.click("unloadBtn");
    done<ReleaseWeaponRe>();
    EXPECT_EQ(rifle->packIndex, 0);
    driver.click("bagTab.item2");
    EXPECT_FALSE(ui.mobileStorageView->storageBagView->weapon0->visible()) << "a closed package";
}

TEST_F(Storage, AQuestionIsAboutTheGoodsThatItNamed) {
    open();
    driver.click("destroyButton");
    // The question about the rifle is still open when the same wish comes for the pistol. The
    // confirmation must go on to name the rifle's slot.
    ui.mobileStorageView->dispatchEvent(make<WarehouseEvent>(WarehouseEvent::DESTROY_CLICK, pistol, true));
    asked();
    driver.click("btnOk");
    EXPECT_THAT(asked(), ElementsAre("DestroyCommodity"));
    EXPECT_EQ(requested<DestroyCd>().slot, rifle->slotIndex);
    done<DestroyCdRe>();
    EXPECT_FALSE(house->weapons.containsKey("0"));
    EXPECT_TRUE(house->weapons.containsKey("1"));
}

TEST_F(Storage, RepairsAreAskedForAndPaid) {
    open();
    // The repair costs 40: with 39 the confirmation leads to a tip about the shortage, with
    // exactly 40 to the request.
    player().gold = 39;
    driver.click("repairButton");
    driver.click("btnOk");
    EXPECT_TRUE(told("SHOW_TIP_VIEW youxibi_shortage"));
    player().gold = 40;
    driver.click("repairButton");
    driver.click("btnOk");
    EXPECT_THAT(asked(), Contains("FixWeapon"));
}

TEST_F(Storage, ClosesWithAllThatItAsked) {
    open();
    driver.click("destroyButton");
    send(Names::MOBILE_SHOW_HOME_VIEW);
    EXPECT_FALSE(ui.mobileStorageView);
    // The question was still open when the screen changed, and it must not stay behind over the
    // next one.
    EXPECT_FALSE(ui.getCurPopup());
    EXPECT_FALSE(facade.hasMediator(WarehouseMediator::NAME));
}

} // namespace
} // namespace qm
