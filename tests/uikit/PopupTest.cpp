/*
 * Checks how popups queue on one layer and are used again, and how a menu follows clicks on its
 * owner. Popups and menus write down the calls they receive, so that one string shows both their
 * number and their order.
 */
#include "tests/uikit/Kit.h"
#include "uikit/component/IToolTip.h"
#include "uikit/component/MenuObject.h"
#include "uikit/manager/PopupManager.h"

namespace qm {
namespace {

struct Popup : BasePopup {
    Popup() : BasePopup(Kit::skin("200x100\n  - box *x*")) {}
    std::string steps;
    void reconstruct() override { steps += "again "; }
    void destruct() override { steps += "released "; }
};

TEST_F(Kit, PopupsWaitForEachOther) {
    auto layer = make<Sprite>();
    stage->add(box(800, 600));
    stage->add(layer);
    PopupManager::instance().setLayer(layer);
    auto first = BasePopup::create<Popup>(), second = BasePopup::create<Popup>();
    auto urgent = BasePopup::create<Popup>(true);
    driver.pause(300);
    // Centred on the stage: (800 - 200) / 2 = 300 and (600 - 100) / 2 = 250.
    EXPECT_EQ((Point{first->x(), first->y()}), (Point{300, 250}));
    EXPECT_EQ(first->scaleX(), 1);
    EXPECT_FALSE(second->parent());
    EXPECT_EQ(layer->indexOf(urgent), 2); // above the sheet, which is above the first
    // A point beside the popups meets the layer's sheet and not the box below it.
    EXPECT_TRUE(layer->contains(*stage->input().hit({5, 5})));
    urgent->destroy();
    // The sheet moves back under the first popup, which puts that one at index 1.
    EXPECT_EQ(layer->indexOf(first), 1);
    // The second call must change nothing, or it could take down the popup that has just come up.
    first->destroy(), first->destroy();
    EXPECT_EQ(layer->indexOf(second), 1);
    second->destroy();
    EXPECT_EQ(layer->count(), 0);
    auto reused = BasePopup::create<Popup>();
    // A destroyed popup is kept, and create() hands it out again after reconstruct().
    EXPECT_EQ(reused, second);
    EXPECT_EQ(reused->steps, "released again ");
}

TEST_F(Kit, MenusOpenAndCloseByClicks) {
    struct Menu : Object, IMenu {
        std::string did;
        void setData(const Value& data) override { did += data.toText() + " "; }
        void setPosition(int x, int y, int w, int h) override { did += toText(x + y) + "," + toText(w + h) + " "; }
        void show() override { did += "show "; }
        void hide() override { did += "hide "; }
    };
    auto owner = make<MenuObject>(skin("50x40\n  - box *x*"));
    owner->setPosition(100, 20);
    stage->add(owner);
    auto menu = make<Menu>(), other = make<Menu>();
    owner->changeMenu("nobody");
    owner->setMenu(menu, "a");
    click(110, 30);
    // The owner passes its data and its place: 100 + 20 = 120 and 50 + 40 = 90.
    EXPECT_EQ(menu->did, "a 120,90 "); // it shows itself, and the same click does not close it
    click(5, 5), click(5, 5);
    // A second click outside finds the menu closed and does not hide it again.
    EXPECT_EQ(menu->did, "a 120,90 hide ");
    owner->setMenu(other, "b");
    owner->changeMenu("c");
    click(110, 30);
    EXPECT_EQ(menu->did, "a 120,90 hide hide ");
    // The data b was replaced before a click, so the menu did not see it.
    EXPECT_EQ(other->did, "c c 120,90 ");
}

} // namespace
} // namespace qm
