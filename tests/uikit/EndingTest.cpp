// Screens close in the handlers of their own parts: nothing may be touched afterwards that has gone with them.
#include "platform/display/tree/Picture.h"
#include "platform/gpu/Bitmap.h"
#include "tests/uikit/Kit.h"
#include "uikit/component/BaseList.h"
#include "uikit/component/DropListCustom.h"
#include "uikit/component/ScrollList.h"
#include "uikit/component/SliderV.h"
#include "uikit/component/TextButton.h"
#include "uikit/component/TextTab.h"
#include "uikit/display/button/VChatList.h"
#include "uikit/display/event/ListEvents.h"
#include "uikit/display/list/VList.h"
#include "uikit/display/panel/VTabPanel.h"

namespace qm {
namespace {

struct Row : BaseObject {
    explicit Row(const Skin& skin) : BaseObject(skin) {}
    // Lists create their rows themselves, so a row has to be able to bring its own skin.
    Row() : Row(Kit::skin("100x40\n  - box *x*")) {}
};

struct Ending : Kit {
    Ending() {
        addSkin("entry", "100x20\n  - box *x*\n  bg box *x*\n    - box *x*\n  txtLabelNormal text *x*");
        addSkin("scrollBar", "16x200\n  pole box *x*\n  cursor button @0,0 16x60\n  btnDown button @0,180 16x20");
    }
    static Ref<DisplayObject> picture() { return make<Picture>(make<Bitmap>(100, 30, false, 0xFF336699)); }
    static Value words(int count) {
        Value all = Value::list();
        for (int i = 0; i < count; ++i) all.push("n" + toText(i));
        return all;
    }

    /// Puts `view` on the stage. The first call of the returned function destroys it with all that it holds.
    template <class T>
    Function<void()> endOf(Ref<T>& view) {
        // Clears away what the previous case left, so that the clicks can only meet the new view.
        stage->removeAll();
        stage->add(view);
        ended = false;
        // Holds the caller's variable by reference, so that variable has to outlive the handler.
        return [this, &view] {
            // A drag or a chain of clicks can call the handler again, when `view` is already
            // empty.
            if (std::exchange(ended, true)) return;
            // Components end with destroy(), other widgets with dispose(); the type decides at
            // compile time.
            if constexpr (requires { view->destroy(); }) view->destroy();
            else view->dispose();
            view->leaveParent();
            // Gives up the test's own reference, so that the object can be freed while its handler
            // is still running. That is the moment these tests are about.
            view = {};
        };
    }
    void expectEnd(const char* what, std::initializer_list<Point> touches) {
        for (const Point& p : touches) click(p.x, p.y);
        // Moves away from where the view was, as the stage may still remember it as the thing
        // under the pointer.
        move(700, 500);
        EXPECT_TRUE(ended) << what;
    }
    void drag(Point from, Point to) {
        move(from.x, from.y);
        stage->input().press();
        // Stops halfway, so that another move follows after the handler has already run.
        move((from.x + to.x) / 2, (from.y + to.y) / 2);
        move(to.x, to.y);
        stage->input().release();
    }
    bool ended = false;
};

TEST_F(Ending, HandlersOfButtonsTabsAndRowsMayDestroyThem) {
    auto button = make<TextButton>(skin("60x20 frames=4\n  - box *x*\n  txtLabel text *x*"));
    // A toggling button changes its selection after the handler, so it still has work to do on
    // itself when it is destroyed.
    button->toggle = true;
    button->clickHandler = endOf(button);
    expectEnd("button", {{5, 5}});

    auto tab = make<TextTab>(skin("400x20\n  item0 button @0,0\n  item1 button @100,0"));
    tab->selectedHandler = endOf(tab);
    expectEnd("tab", {{105, 5}});

    auto list = make<BaseList>(skin("100x80\n  item0 box 100x40\n  item1 box @0,40 100x40"));
    list->setRenderClass(RenderClass::of<Row>());
    list->setSelectable(true);
    list->setLength(2);
    list->selectedHandler = endOf(list);
    // The second row begins at y = 40.
    expectEnd("list", {{5, 45}});

    auto scrolled = make<ScrollListV>(skin("120x200\n  - box *x*\n  slider scrollBar @104,0"));
    scrolled->setRender(RenderClass::of<Row>(), 1, Rect{0, 0, 100, 200}, 100, 40);
    scrolled->setSelectable(true);
    // 50 entries of 40 each are far more than the 200 in view, so the slider is in use as well.
    scrolled->setUserData(words(50));
    scrolled->selectedHandler = endOf(scrolled);
    expectEnd("scrolled list", {{5, 45}});
}

TEST_F(Ending, HandlersOfSlidersMayDestroyThem) {
    // The three ways a pointer can move the slider: dragging the cursor, which covers 0 to 60,
    // clicking the button from 180 on, and clicking the bare pole between them.
    for (int way : {0, 1, 2}) {
        auto slider = make<SliderV>(skin("16x200\n  pole box *x*\n  cursor button @0,0 16x60\n"
                                         "  btnDown button @0,180 16x20"));
        auto bound = box(200, 200);
        auto end = endOf(slider);
        slider->bindObj(bound, [&](double) { end(); });
        slider->setRange(1, 4);
        if (way == 0) drag({5, 5}, {5, 90});
        if (way == 1) click(5, 190);
        if (way == 2) click(5, 120);
        EXPECT_TRUE(ended) << way;
        // Passes once more over the place where the slider was.
        move(5, 100);
    }
}

TEST_F(Ending, HandlersOfDropDownListsMayDestroyThem) {
    addSkin("ui.morvane.DropListMenu", "100x160\n  bg box *x*\n  - column\n    item0..7 entry\n"
                                       "  slider scrollBar @84,0");
    // The menu has eight items: three entries fit without scrolling, twelve do not.
    for (int entries : {3, 12}) {
        auto drop =
            make<DropListCustom>(skin("120x30\n  - box *x*\n  txtLabel text @4,0 80x30\n  btn button @90,0 30x30"));
        auto end = endOf(drop);
        drop->setUserData(words(entries));
        drop->selectedHandler = end;
        // The first click opens the menu, the second picks an entry below the 30 high box.
        expectEnd("drop-down list", {{5, 5}, {5, 60}});
        // The menu lies on the stage itself, not inside the list, so it wouldn't vanish with the
        // list on its own.
        EXPECT_EQ(stage->count(), 0) << "its menu goes with it";
    }
}

TEST_F(Ending, HandlersOfWidgetsMayDestroyThem) {
    auto tabs = make<VTabPanel>(picture(), picture());
    tabs->setTabNum(2);
    auto end = endOf(tabs);
    tabs->addEventListener(VTabEvent::TAB_CLICK, end);
    // The pictures are 100 wide, so x = 110 is on the second tab.
    expectEnd("tab panel", {{110, 5}});

    auto chat = make<VChatList>(stage);
    chat->createButton("频道", 0xFFFFFF, 20);
    chat->setDropPanel(picture());
    chat->setDataProvider({"a", "b"});
    end = endOf(chat);
    chat->setPosition(0, 100);
    chat->addEventListener(VDropListEvent::DROP_ITEM_CLICK, end);
    // The list opens upwards: its button is at 100, and the entry clicked lies above it at 85.
    expectEnd("chat list", {{5, 105}, {5, 85}});

    auto list = make<VList>();
    // The plus turns the lambda into a plain function pointer.
    list->setItemClass(+[](const Value& data, const Value& info, double width, double height, int index) {
        auto row = make<ItemRender>(data, info, width, height, index);
        row->setNormalState({});
        row->setMouseEventEnable(true);
        return row;
    });
    list->setItemWidth(200);
    list->setItemHeight(25);
    // Both settings are needed here: one lets rows be selected, the other has the list send the
    // event for it.
    list->setSelectable(true);
    list->setDispatchSelect(true);
    list->setDataProvider(words(3));
    end = endOf(list);
    list->addEventListener(VListEvent::SELECTED, end);
    // With rows of 25, y = 30 falls on the second one.
    expectEnd("widget list", {{5, 30}});
}

} // namespace
} // namespace qm
