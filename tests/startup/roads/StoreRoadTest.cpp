/*
 * Follows goods through the desktop store: trying them on, buying a rifle, putting it into a
 * package and entering a battle against robots. The fixture's constructor already reaches the
 * lobby, and the test then mixes presses through the driver with direct calls on the views that
 * UIManager holds. After each purchase or choice it waits until the warehouse's data has changed,
 * since the answer comes from the server thread. Pictures are taken along the way and change
 * nothing that later steps rely on.
 */
#include "battle/protocol/QMThreadProxy.h"
#include "battle/render/assets/Model3DViewUtil.h"
#include "battle/render/entry/RobotBattle.h"
#include "battle/render/manager/QMBattleInfoManager.h"
#include "battle/render/model/QMRenderPlayer.h"
#include "battle/render/QMRenderThread.h"
#include "config/PropConfig.h"
#include "mvc/base/ModelAccess.h"
#include "mvc/events/StoreEvent.h"
#include "mvc/facade/ApplicationConstants.h"
#include "mvc/facade/ApplicationFacade.h"
#include "mvc/models/warehouse/WarehouseProxy.h"
#include "mvc/ui/common/components/DropList2.h"
#include "mvc/ui/common/components/ModelView.h"
#include "mvc/ui/store/buying/BuyWeaponView.h"
#include "mvc/ui/store/Role3DView.h"
#include "mvc/ui/store/StoreItem3.h"
#include "mvc/ui/store/StoreListView.h"
#include "mvc/ui/store/StoreShowView.h"
#include "mvc/ui/store/StoreView3.h"
#include "mvc/ui/UIManager.h"
#include "mvc/vo/commodity/WeaponVO.h"
#include "mvc/vo/player/PackageVO.h"
#include "platform/display/input/Input.h"
#include "platform/display/testing/UiDriver.h"
#include "platform/display/tree/Stage.h"
#include "platform/loop/Worker.h"
#include "startup/DesktopKeys.h"
#include "startup/StartUp.h"
#include "tests/startup/DesktopLogin.h"
#include "tests/startup/ServerThread.h"
#include "uikit/component/PicContainer.h"
#include "uikit/component/ScrollList.h"
#include "uikit/component/TextButton.h"

#include <cstdlib>
#include <gmock/gmock.h>

namespace qm {
namespace {

/// The desktop lobby's store against the sample server. SHOTS names a folder for the pictures, which are made at both
/// usual sizes of the window.
struct StoreRoad : testing::Test, ModelAccess {
    StoreRoad() {
        Worker::setStart([] { StartUp::beginInBackground(); });
        Settings::set("lobby", "desktop");
        StartUp::begin(stage);
        enterDesktopLobby(driver);
        driver.wait("btnFree", 60'000);
    }
    // The logic thread is told to end here, before the members below are destroyed.
    ~StoreRoad() override { QMThreadProxy::terminateLogicThread(); }
    template <class Condition>
    void await(Condition condition) {
        // Up to 1200 pauses of 50, so 60,000, and then one last look, which decides.
        for (int i = 0; i < 1200 && !condition(); ++i) driver.pause(50);
        ASSERT_TRUE(condition());
    }
    static void send(const char* name, const Value& body = {}) { sendNotification(name, body); }
    /// `before` runs at each size of the window.
    void shot(const std::string& name, const Function<void()>& before = {}) {
        const char* folder = std::getenv("SHOTS");
        if (!folder) return;
        // The larger size comes last and is the one the stage was made with, so later steps meet
        // the same window with or without pictures.
        for (const auto& [width, height] : {std::pair{1280, 720}, std::pair{1920, 1080}}) {
            stage->resize(width, height);
            before();
            if (const Ref<BaseObject> popup = ui().getCurPopup()) { // has the size of the window in which it was opened
                // The reference held here keeps the popup while it is out of the tree.
                ui().removePopup(popup);
                ui().addPopup(popup);
            }
            driver.pause(600);
            driver.shot(std::string(folder) + "/" + name + "-" + toText(width) + ".png");
        }
    }
    // Looks at direct children only and gives the first of that type, or an empty reference.
    // Deeper parts need one call for each level, as with the figure and its preview below.
    template <class T>
    static Ref<T> part(const Sprite& view) {
        for (const auto& child : view.children())
            if (const auto found = child.as<T>()) return found;
        return {};
    }
    /// By its place in the list.
    static Ref<StoreItem3> tileOf(int place) {
        std::vector<Ref<StoreItem3>> tiles;
        // Depth first in the order of the children, so places count from 0 as the tiles stand in
        // the tree. Hidden tiles count too, and a tile's own inside is not searched. A place past
        // the end throws from at().
        const Function<void(const Sprite&)> search = [&](const Sprite& view) {
            for (const auto& child : view.children())
                if (const auto tile = child.as<StoreItem3>()) tiles.push_back(tile);
                else if (const auto inner = child.as<Sprite>()) search(*inner);
        };
        search(*ui().storeView->shop->list);
        return tiles.at(static_cast<size_t>(place));
    }
    static UIManager& ui() { return UIManager::instance(); }

    ServerThread server;
    Ref<Stage> stage = make<Stage>(1920, 1080);
    UiDriver driver{stage};
    Ref<DesktopKeys> keys = make<DesktopKeys>(stage);
};

TEST_F(StoreRoad, SellsARifleForThePackageOfChoice) {
    driver.pause(500);
    driver.click("btnStore");
    await([] { return static_cast<bool>(ui().storeView); });
    const Ref<StoreView3> store = ui().storeView;
    StoreListView& list = *store->shop;
    const auto figure = part<Role3DView>(*store->show);
    const auto preview = part<ModelView>(*figure);
    // Models load in the background, and a picture taken earlier would lack the figure.
    await([&] { return !preview->model->isLoading(); });
    for (int tab = 0; tab < 4; ++tab) {
        list.showTab(tab);
        driver.pause(1000);
        shot("store-tab" + toText(tab));
    }

    // Tries on: a sniper rifle, another character, headgear and backpack, for either side.
    list.showTab(1, 1);
    list.btnWeapon->setIndex(2);
    driver.pause(500);
    const Ref<StoreItem3> first = tileOf(0);
    shot("store-card", [&] {
        // Away first, so that the second move enters the tile anew. The target is worked out at
        // each size, because resizing may move the tile: the point 60, 90 within its picture is
        // turned into a place on the stage.
        stage->input().move({5, 5});
        stage->input().move(first->imgBg->toStage({60, 90}));
    });
    first->imgBg->dispatchEvent("click");
    list.showTab(2, 4);
    driver.pause(300);
    // The list sends these itself, as if their tiles had been chosen, so the tiles need not be in
    // view.
    for (int32_t id : {7001, 7501})
        list.dispatchEvent(make<StoreEvent>(StoreEvent::SHOW, true, false, PropConfig::instance().getCommodity(id)));
    driver.pause(2000);
    shot("store-worn");
    driver.click("tabRole.item1");
    driver.click("btnLeft");
    await([&] { return !preview->model->isLoading(); });
    driver.pause(1000);
    shot("store-team2");

    // Buys a rifle for a week.
    list.showTab(1, 1);
    list.btnWeapon->setIndex(1);
    driver.pause(300);
    // Kept from before the purchase, to compare with what arrives in the warehouse.
    const Ref<CommodityVO> rifle = tileOf(1)->userData().as<CommodityVO>();
    // The handler is called directly and the popup is read right after it, with no pause between,
    // so the panel has to open within this call.
    tileOf(1)->btnBuy->clickHandler.execuse();
    const auto panel = ui().getCurPopup().as<BuyWeaponView>();
    // The tiles behind have a btnBuy as well. With this name the path panel.btnBuy means the one
    // in the popup.
    panel->name = "panel";
    const auto weapon = part<ModelView>(*part<Role3DView>(*panel));
    await([&] { return !weapon->model->isLoading(); });
    driver.pause(500);
    shot("buying-weapon");
    const int32_t before = warehouseProxy()->weapons.size();
    // One step on and one back, so the panel should again offer what it opened with. The id below
    // confirms it.
    driver.click("btnNext");
    driver.click("btnPrev");
    driver.click("panel.btnBuy");
    await([&] { return warehouseProxy()->weapons.size() > before; });
    driver.pause(500);
    EXPECT_FALSE(ui().getCurPopup());
    // Relies on new goods being added at the end of the array.
    const Ref<WeaponVO> owned = warehouseProxy()->weapons.getArray().back();
    EXPECT_EQ(owned->id, rifle->id);
    EXPECT_TRUE(owned->isNew);
    EXPECT_EQ(owned->remainDays(), 7);

    // Other goods, and the question for the package.
    send(Names::BUY_SOMETHING, Value::record({{"id", 2201}}));
    driver.wait("btnOk");
    shot("buying-other");
    driver.click("btnCancel");
    // Asks the question again for the rifle just bought, without going through another purchase.
    send(Names::SHOW_WEAPON_EQUIP_VIEW, owned);
    driver.wait("packageRadio");
    shot("buying-package");
    driver.click("packageRadio.item1");
    driver.click("packageRadio.item0"); // robots are fought with the first
    driver.click("btnOk");
    // Packages count from 1 but the radio's items from 0, so item0 gives packIndex 1.
    await([&] { return owned->packIndex == 1; });
    driver.pause(300);
    EXPECT_FALSE(ui().getCurPopup());
    driver.click("btnReturn");
    driver.wait("btnFree");
    // The test still holds its own reference in store; what matters is that the manager has let go
    // of the view.
    EXPECT_FALSE(ui().storeView);

    // And into a battle.
    startRobotBattle();
    // Fetched anew at each check instead of being kept. The player is looked at only once inBattle
    // holds, as the condition stops at its first false part.
    const auto render = [] { return QMThreadProxy::instance().renderThread(); };
    await([&] { return render()->inBattle && render()->battleInfoManager->localPlayer->hp > 0; });
    driver.pause(1000);
    shot("store-battle");
}

} // namespace
} // namespace qm
