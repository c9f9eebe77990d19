/*
 * Plays the desktop warehouse in three ways: handling goods, guarding purchases with a lock, and
 * clicking twice where once is meant. The fixture hands a list of goods to the server, starts the
 * client and stops in the lobby, so each test begins there with known belongings. Tiles have no
 * fixed names, so nameTile() gives them one before the driver can press them. Results are read
 * from warehouseProxy() and the player, and await() bridges the time until the server's answer has
 * reached them.
 */
#include "battle/protocol/QMThreadProxy.h"
#include "constants/CommodityConstants.h"
#include "hub/QMGameEngine.h"
#include "mvc/base/ModelAccess.h"
#include "mvc/facade/ApplicationConstants.h"
#include "mvc/facade/ApplicationFacade.h"
#include "mvc/models/warehouse/WarehouseProxy.h"
#include "mvc/ui/UIManager.h"
#include "mvc/ui/warehouse/list/WarehouseItem3.h"
#include "mvc/ui/warehouse/list/WarehouseListView.h"
#include "mvc/ui/warehouse/WarehouseView3.h"
#include "mvc/vo/commodity/CharacterVO.h"
#include "mvc/vo/commodity/EquipmentVO.h"
#include "mvc/vo/commodity/PropsVO.h"
#include "mvc/vo/commodity/WeaponVO.h"
#include "mvc/vo/player/PackageVO.h"
#include "mvc/vo/player/PlayerVO.h"
#include "platform/display/testing/UiDriver.h"
#include "platform/display/tree/Stage.h"
#include "platform/loop/Worker.h"
#include "platform/services/Settings.h"
#include "startup/StartUp.h"
#include "tests/startup/DesktopLogin.h"
#include "tests/startup/ServerThread.h"
#include "uikit/component/PicContainer.h"
#include "uikit/component/ScrollList.h"
#include "uikit/component/TextTab.h"
#include "zgamenet/logicServerData/Warehouse.h"

#include <cstdlib>
#include <gmock/gmock.h>

namespace qm {
namespace {

/// The desktop lobby's warehouse against the sample server. SHOTS names a folder for the pictures, which are made at
/// both usual sizes of the window.
struct WarehouseRoad : testing::Test, ModelAccess {
    // Goods are separated by blanks, each starting with id and amount: 2404:4:0 in DoubleClicks
    // gives four boxes. The list has to reach the server when it is made, before the client logs
    // in, which is why a derived fixture passes its own through here.
    explicit WarehouseRoad(std::string goods = "613:1:0 327:1:0.006 7501:1:30") : server(0, 0, std::move(goods)) {
        Worker::setStart([] { StartUp::beginInBackground(); });
        Settings::set("lobby", "desktop");
        StartUp::begin(stage);
        enterDesktopLobby(driver);
        driver.wait("btnFree", 60'000);
        driver.pause(500);
    }
    ~WarehouseRoad() override { QMThreadProxy::terminateLogicThread(); }

    template <class Condition>
    void await(Condition condition) {
        // Up to 600 pauses of 50, so 30,000. The short pause at the end gives the views time to
        // follow the data.
        for (int i = 0; i < 600 && !condition(); ++i) driver.pause(50);
        ASSERT_TRUE(condition());
        driver.pause(100);
    }
    void shot(const std::string& name) {
        const char* folder = std::getenv("SHOTS");
        if (!folder) return;
        // Ends at the size the stage was made with, so the steps after a picture find the usual
        // layout.
        for (const auto& [width, height] : {std::pair{1280, 720}, std::pair{1920, 1080}}) {
            stage->resize(width, height);
            driver.pause(600);
            driver.shot(std::string(folder) + "/" + name + "-" + toText(width) + ".png");
        }
    }
    // Valid only while the warehouse is open, since the view is dereferenced unchecked.
    static WarehouseListView& list() { return *UIManager::instance().warehouseView->warehouse; }
    /// The tile of these goods in the tab, which gets that name.
    static void nameTile(int32_t id, const char* name) {
        // Passes through the whole list even after a match, because a tile that bore the name
        // earlier has to lose it when it is hidden or shows other goods. Otherwise a path could
        // lead to the wrong one. The pictures get a name as well, which makes paths such as
        // bought.picture possible. Call it again after changing the tab or the filter.
        const Function<void(const Sprite&)> search = [&](const Sprite& view) {
            for (const auto& child : view.children()) {
                const auto inner = child.as<Sprite>();
                if (const auto tile = child.as<WarehouseItem3>()) {
                    const auto goods = tile->userData().as<CommodityVO>();
                    tile->imgBg->name = "picture";
                    if (tile->visible() && goods && goods->id == id) tile->name = name;
                    else if (tile->name == name) tile->name = "";
                } else if (inner) {
                    search(*inner);
                }
            }
        };
        search(*list().list);
    }
    // Gives an empty reference when the weapon is not owned, which the deletion test uses as its
    // sign. Other callers dereference the result and need the weapon to be there.
    Ref<WeaponVO> weapon(int32_t id) const {
        for (const Ref<WeaponVO>& item : warehouseProxy()->weapons.getArray())
            if (item->id == id) return item;
        return {};
    }
    void agree() {
        driver.wait("btnOk");
        driver.click("btnOk");
    }

    // ENDED and BACKPACK come from the default list of goods and BOUGHT is bought by the tests.
    // SPARE and BOX are in neither, so the server's own sample has to contain them.
    static constexpr int32_t ENDED = 613, BACKPACK = 7501, BOUGHT = 308, SPARE = 201, BOX = 2401;
    ServerThread server;
    Ref<Stage> stage = make<Stage>(1920, 1080);
    UiDriver driver{stage};
};

TEST_F(WarehouseRoad, RepairsOpensPacksAndDeletes) {
    sendNotification(Names::BUY_SOMETHING, Value::record({{"id", BOUGHT}}));
    driver.wait("btnBuy");
    driver.click("btnBuy");
    driver.wait("packageRadio");
    // The question for the package is declined, so that the rifle is still free to be put into the
    // second one below.
    driver.click("btnCancel");
    driver.click("btnWarehouse");
    driver.wait("btnFixAll");
    shot("warehouse-weapons");
    // Three different states to start from: newly bought, run out, and worn. Only the worn one is
    // the concern of the repair that follows.
    EXPECT_TRUE(weapon(BOUGHT)->isNew);
    EXPECT_TRUE(weapon(ENDED)->isExpired());
    EXPECT_LT(weapon(SPARE)->currDurable, weapon(SPARE)->durability);
    driver.click("btnFixAll");
    shot("warehouse-question");
    agree();
    await([&] { return weapon(SPARE)->currDurable >= weapon(SPARE)->durability; });
    driver.expect("txtGCoin", toText(QMGameEngine::s().chaPlayer->gold));

    driver.click("tab1.item1");
    driver.click("btnWeapon");
    driver.click("menu.item1"); // rifles
    // Only now, after the filter has settled which tiles show what.
    nameTile(BOUGHT, "bought");
    driver.click("bought.picture");
    // Tabs count from 0 and packages from 1, so the tab item1 is package 2.
    await([&] { return weapon(BOUGHT)->packIndex == 2; });
    driver.click("bomb1.btnBuy"); // the bag
    agree();
    await([&] { return warehouseProxy()->isBombPackageValid(); });
    driver.absent("bomb1.btnBuy");
    driver.click("tab1.item1");
    shot("warehouse-package2");

    // Noted before the extension, which has to cost some of it. The third package is the tab item2
    // and has the key "3".
    const int32_t paid = toInt32(QMGameEngine::s().chaPlayer->realMoney);
    driver.click("tab1.item2");
    shot("warehouse-closed");
    driver.click("packageView.btnExpand");
    agree();
    await([&] { return !warehouseProxy()->packages.getValue("3")->isTimeout(); });
    EXPECT_LT(QMGameEngine::s().chaPlayer->realMoney, paid);
    driver.expect("weapon0.txtSlot", "主武器");

    driver.click("tabMainType.item2");
    // Opening the box has to bring a weapon, so the number of weapons is the sign and not the box
    // itself.
    const int32_t guns = warehouseProxy()->weapons.size();
    nameTile(BOX, "box");
    driver.click("box.btnFix");
    await([&] { return warehouseProxy()->weapons.size() > guns; });
    shot("warehouse-props");
    driver.click("tabMainType.item0");
    list().scrollTo(1);
    shot("warehouse-new");

    driver.click("tabMainType.item1");
    driver.click("tab0.item1");
    nameTile(BACKPACK, "backpack");
    driver.click("backpack.picture");
    await([&] { return QMGameEngine::s().chaPlayer->backpack == BACKPACK; });
    driver.pause(3000);
    shot("warehouse-character");

    driver.click("tabMainType.item3");
    shot("warehouse-expired");
    driver.click("warehouse.btnExpand");
    agree();
    // The expired one has to go and the valid one has to stay, so both are looked at.
    await([&] { return !weapon(ENDED); });
    EXPECT_TRUE(weapon(BOUGHT));
    shot("warehouse-nothing");
    driver.click("btnReturn");
    driver.wait("btnFree");
    EXPECT_FALSE(UIManager::instance().warehouseView);
}

TEST_F(WarehouseRoad, ItsLockGuardsSpending) {
    const auto house = warehouseProxy();
    // Types the texts in the given order and then presses the button that sends the form.
    const auto fill = [&](std::initializer_list<std::pair<const char*, const char*>> typed, const char* button) {
        for (const auto& [field, text] : typed) driver.type(field, text);
        driver.click(button);
    };
    // With the lock closed this request ends at the password form; dropNum appears only when the
    // purchase itself is open.
    const auto buy = [] { sendNotification(Names::BUY_SOMETHING, Value::record({{"id", BOUGHT}})); };
    driver.click("btnWarehouse");
    driver.wait("btnLock");
    driver.click("btnLock");
    shot("lock-set");
    // The password is typed twice alike. The two answers after it are also asked for again on the
    // next page, before the lock is set.
    fill({{"txtInput1", "abcd1"}, {"txtInput4", "abcd1"}}, "btnNext");
    fill({{"txtAnswer0", "north"}, {"txtAnswer1", "south"}}, "btnFinish0");
    shot("lock-confirm");
    fill({{"txtAnswer0", "north"}, {"txtAnswer1", "south"}}, "btnFinish1");
    await([&] { return house->warehouseLock->s == 1; });
    driver.click("lock.btnClose");

    buy();
    // A wrong password first: neither may the purchase open nor the house count as unlocked.
    fill({{"txtPassword", "abcd2"}}, "btnFinish1");
    driver.pause(300);
    driver.absent("dropNum");
    EXPECT_FALSE(house->unlocked);
    driver.click("lock.btnClose");
    buy();
    shot("lock-unlock");
    fill({{"txtPassword", "abcd1"}}, "btnFinish1");
    driver.wait("dropNum");
    driver.absent("lock");
    driver.click("btnClose");
    buy(); // once a login is enough
    driver.wait("dropNum");
    driver.click("btnClose");

    driver.click("btnLock");
    driver.click("btnChange");
    // The old password is wrong here, so the change has to be refused. The second attempt differs
    // in that field alone.
    fill({{"txtPassword1", "abcd2"}, {"txtPassword3", "wxyz"}, {"txtPassword5", "wxyz"}}, "btnFinish2");
    await([&] { return house->warehouseLock->t == 1; });
    shot("lock-change");
    driver.click("btnDleck");
    driver.click("btnChange");
    fill({{"txtPassword1", "abcd1"}, {"txtPassword3", "wxyz"}, {"txtPassword5", "wxyz"}}, "btnFinish2");
    await([&] { return house->warehouseLock->t == 0; });
    driver.click("btnDelete");
    // Removal asks for the answers and not the password. The second one is wrong here and right in
    // the next attempt. The longer path picks the form's button, as the one that opened the form
    // has the same name.
    fill({{"txtAnswerone", "north"}, {"txtAnswertwo", "east"}}, "deletePassword.btnDelete");
    await([&] { return house->warehouseLock->t == 1; });
    shot("lock-remove");
    driver.click("btnDleck");
    driver.click("btnDelete");
    fill({{"txtAnswerone", "north"}, {"txtAnswertwo", "south"}}, "deletePassword.btnDelete");
    await([&] { return house->warehouseLock->s == 2; });
    // Removing the lock also takes back the unlocking, and the form for a new password is empty
    // again.
    EXPECT_FALSE(house->unlocked);
    driver.expect("txtInput1", "");
}

/// Double clicks everywhere bring the shown goods, and only once.
struct DoubleClicks : WarehouseRoad {
    static constexpr int32_t CARD = 2123, BOXES = 2404;
    DoubleClicks() : WarehouseRoad("2123:1:0 2124:1:0 2404:4:0") {}

    void twice(std::string_view path) {
        driver.wait(path);
        driver.pause(600);
        // Moves the pointer without scrolling. The presses below go to its place and do not look
        // up the path again, so the second one hits whatever has appeared there meanwhile. That is
        // the case under test.
        driver.wheel(path, 0); // the pointer is there
        for (int i = 0; i < 2; ++i) {
            driver.mouseDown("left");
            driver.mouseUp("left");
            driver.pause(60);
        }
    }
    Ref<PropsVO> props(int32_t id) const {
        for (const Ref<PropsVO>& item : warehouseProxy()->props.getArray())
            if (item->id == id) return item;
        return {};
    }
};

TEST_F(DoubleClicks, AreOneStepEach) {
    driver.click("btnFree");
    twice("freeView.btnEnter"); // the hall's button for its first room comes in this place
    driver.wait("btnCreate");
    // Gives a wrong second step time to show. Had the second click passed through to the hall, a
    // room with btnInvite would be open by now.
    driver.pause(800);
    driver.absent("btnInvite");
    driver.click("btnCreate");
    twice("btnOk");
    driver.wait("btnInvite");
    // A second step back would leave the hall too and arrive at freeView.btnEnter.
    twice("btnReturn");
    driver.wait("btnCreate");
    driver.pause(800);
    driver.absent("freeView.btnEnter");

    driver.click("btnWarehouse");
    driver.click("tabMainType.item2");
    const int32_t kinds = warehouseProxy()->props.size();
    nameTile(CARD, "card");
    twice("card.btnFix"); // the next card moves up
    await([&] { return !props(CARD); });
    driver.pause(500);
    // One card used leaves one entry less. Had the second click used the card that moved up, two
    // would be missing.
    EXPECT_EQ(warehouseProxy()->props.size(), kinds - 1);
    nameTile(BOXES, "boxes");
    twice("boxes.btnFix");
    // Waits for the first box to be opened, then leaves time for a second. From 4 exactly 3 must
    // remain; 2 would mean both clicks counted.
    await([&] { return props(BOXES)->remainNum < 4; });
    driver.pause(500);
    EXPECT_EQ(props(BOXES)->remainNum, 3);
}

} // namespace
} // namespace qm
