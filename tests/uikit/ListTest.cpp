/*
 * Drives list components with pointer input on a stage and compares what shows with short strings.
 * BaseList has a fixed set of rows and page buttons, the scroll lists move a pool of renderers
 * through a window, and DropListCustom opens a menu on the stage. For the first two, the render
 * class is set before the records, and a row carries the index or value of its record, which
 * look() prints. Positions of the pointer are chosen from the row sizes in the skins, so a change
 * to a skin changes which record a click meets.
 */
#include "hub/QMGameEngine.h"
#include "tests/uikit/Kit.h"
#include "uikit/component/BaseList.h"
#include "uikit/component/Button.h"
#include "uikit/component/DropListCustom.h"
#include "uikit/component/ScrollList.h"
#include "uikit/component/SliderV.h"
#include "uikit/display/event/ListEvents.h"
#include "uikit/manager/TickManager.h"

namespace qm {
namespace {

// A row of 100 by 40 that keeps the last selection state the list gave it, so that a test can read
// it back.
struct Row : BaseObject {
    explicit Row(const Skin& skin) : BaseObject(skin) {}
    Row() : Row(Kit::skin("100x40\n  - box *x*")) {}
    bool marked = false;
    void setSelected(bool on) override { marked = on; }
};

// A list with three rows, two buttons that step by one record and two that step by a page.
struct ListTest : Kit {
    Ref<BaseList> list =
        make<BaseList>(skin("100x200\n  item0..2 box 100x40\n  btnPrevPage button @0,150\n  btnPrev button @0,170\n"
                            "  btnNext button @30,150\n  btnNextPage button @30,170\n  txtPage text 40x20"));
    std::vector<Ref<BaseObject>> rows;

    ListTest() {
        // Stacks the rows at y 0, 40 and 80, so the row under the pointer is y / 40: 45 meets the
        // second and 85 the third.
        int y = 0;
        for (auto& child : list->content->children())
            if (child->name.starts_with("item")) child->setY(40 * y++);
        // Leaves the record's index in the row, where look() finds it.
        list->renderHandler = [](const Ref<BaseObject>& row, int index) { row->setUserData(index); };
        stage->add(list);
    }
    /// Records in the rows that show, the page counter, and the buttons that are on.
    std::string look() {
        std::string all;
        for (auto& row : list->items)
            if (row->visible()) all += row->userData().toText() + " ";
        all += list->getChildTextFieldInstance("txtPage")->text();
        for (auto& child : list->content->children())
            if (auto button = child.as<Button>(); button && !button->disable()) all += " " + button->content->name;
        return all;
    }
    void press(std::string_view name) { driver.click(name); }
};

TEST_F(ListTest, PagesOverlapAtTheEnd) {
    list->setRenderClass(RenderClass::of<Row>());
    list->setLength(0);
    EXPECT_EQ(look(), "0/0");
    list->setLength(7);
    EXPECT_EQ(look(), "0 1 2 1/3 btnNext btnNextPage");
    press("btnNextPage");
    EXPECT_EQ(look(), "3 4 5 2/3 btnPrevPage btnPrev btnNext btnNextPage");
    press("btnNextPage");
    // Seven records on three rows make three pages, but the last begins at 7 - 3 = 4 instead of 6,
    // so that no row stays empty. Records 4 and 5 appear on both of the last two pages.
    EXPECT_EQ(look(), "4 5 6 3/3 btnPrevPage btnPrev");
    // Steps back by one record, from 4 to 3, which already counts as page 2.
    press("btnPrev");
    EXPECT_EQ(look(), "3 4 5 2/3 btnPrevPage btnPrev btnNext btnNextPage");
    list->setPosition(1);
    EXPECT_EQ(list->index(), 4);
    list->setLength(2); // the first record stays until it is set again
    // The first record is still 4 and there are two records, so no row has one to show and the
    // text begins with the page counter.
    EXPECT_EQ(look(), "3/1 btnPrevPage btnPrev");
    // Two records fit on three rows, so the wish for 1 ends at 0.
    list->setIndex(1);
    EXPECT_EQ(look(), "0 1 1/1");
}

TEST_F(ListTest, SelectsByHoverAndClick) {
    list->setRenderClass(RenderClass::of<Row>());
    list->setSelectable(true);
    list->selectedHandler = note();
    list->setLength(7);
    list->setIndex(2);
    auto marked = [&] {
        std::string all;
        for (auto& row : list->items) all += row.as<Row>()->marked ? '*' : '-';
        return all;
    };
    // The rows show 2, 3 and 4, and without selectByClick the hover alone marks the second one.
    move(5, 45);
    EXPECT_EQ(marked(), "-*-");
    click(5, 45);
    // Hover and click chose the same record, yet the handler heard of it once; repeatSelect below
    // lets a repeated click through.
    EXPECT_THAT(heard, ElementsAre(3));
    list->repeatSelect = true;
    click(5, 45);
    EXPECT_THAT(heard, ElementsAre(3, 3));
    // Record 6 is out of sight, so no row is marked until the list moves to 4, 5, 6. The handler
    // is not told of a mark set this way, hence the two entries at the end.
    list->markIndex(6);
    EXPECT_EQ(marked(), "---");
    list->setIndex(4);
    EXPECT_EQ(marked(), "--*");
    EXPECT_EQ(heard.size(), 2u);
}

TEST_F(ListTest, HoveringHighlightsARowWithoutSelectingIt) {
    list->setRenderClass(RenderClass::of<Row>());
    list->selectByClick = true;
    list->setSelectable(true);
    list->selectedHandler = note();
    list->setLength(7);
    // The highlight is an extra child of the row, so a row with more than one child is lit.
    auto lit = [&] { return std::ranges::count_if(list->items, [](auto& row) { return row->count() > 1; }); };
    // Crosses the third row before the second: the highlight has to leave the one when it reaches
    // the other.
    move(5, 85), move(5, 45);
    EXPECT_THAT(heard, IsEmpty());
    EXPECT_EQ(lit(), 1);
    click(5, 45);
    EXPECT_THAT(heard, ElementsAre(1));
    move(300, 300);
    EXPECT_EQ(lit(), 0);
}

TEST_F(ListTest, FollowsADragByRecords) {
    // The engine object is shared by the tests of a process, so the scale is set here and not
    // inherited from whichever ran before.
    QMGameEngine::s().scaling = 1;
    list->setRenderClass(RenderClass::of<Row>());
    list->setLength(7);
    Input& hand = stage->input();
    move(5, 119), move(5, 76), move(5, 34); // the pointer only passes
    EXPECT_EQ(list->index(), 0);
    move(5, 119);
    hand.press();
    // Steps of 43 and 42 pixels upwards each pass a row height of 40, so the index goes from 0 to
    // 2.
    move(5, 76), move(5, 34);
    EXPECT_EQ(list->index(), 2);
    // 42 pixels down take one record back, to 1. The 66 pixels up that follow are not applied, or
    // the index would have grown again.
    move(5, 76), move(5, 10);
    EXPECT_EQ(list->index(), 1); // the last one was a jump
    hand.release();
}

// Joins the list to a slider and runs the ticks. The slider stands at x 200, outside the list's
// width of 100, so pointer moves over the rows do not touch it.
struct SlidListTest : ListTest {
    Ref<SliderV> slider;

    SlidListTest() {
        QMGameEngine::s().scaling = 1;
        slider = make<SliderV>(skin("16x120\n  pole box *x*\n  cursor button @0,0 16x60"));
        slider->setX(200);
        list->setRenderClass(RenderClass::of<Row>());
        list->setSlider(slider);
        stage->add(slider);
        TickManager::instance().start(stage);
    }
    // The manager outlives the fixture, so it is stopped while the stage it was started on still
    // exists.
    ~SlidListTest() override { TickManager::instance().stop(); }
    /// Where the list is once the slider has had its say.
    int index() {
        driver.pause(100);
        return list->index();
    }
};

TEST_F(SlidListTest, SliderMatchesTheListsIndex) {
    // These lengths leave 1, 7, 34 and 98 records hidden. Ratios such as 1/98 have no exact
    // double, so an index won back from the slider by cutting off the fraction could be one too
    // low.
    for (int records : {4, 10, 37, 101}) {
        list->setLength(records);
        const int hidden = records - 3;
        for (int first : {0, 1, hidden / 3, hidden / 2, hidden - 1, hidden}) {
            list->setIndex(first);
            EXPECT_EQ(index(), first) << records;
            // The slider's 1 stands for the last possible first record, not for the last record:
            // of 10 records 7 are hidden, and first 2 gives 2/7.
            EXPECT_NEAR(slider->value(), double(first) / hidden, 1e-9) << records;
            list->setLength(records); // the same records again
            EXPECT_EQ(index(), first) << records;
        }
    }
    // The list stood at 98. Five records leave two hidden, so it comes to rest at 2 with the
    // slider at its end.
    list->setLength(5); // what showed is gone
    EXPECT_EQ(index(), 2);
    EXPECT_EQ(slider->value(), 1);
    list->setLength(2);
    EXPECT_EQ(index(), 0);
    EXPECT_FALSE(slider->interactiveEnable());
}

TEST_F(SlidListTest, TheWheelAndADragScroll) {
    list->setLength(10);
    Input& hand = stage->input();
    move(5, 100);
    for (int first : {1, 2, 3}) { // a third of what shows
        hand.wheel(-1);
        EXPECT_EQ(index(), first);
    }
    // A positive wheel value goes back, here from 3 to 1.
    hand.wheel(2);
    EXPECT_EQ(index(), 1);
    hand.press();
    // The pointer travels from 100 to 15, which is 85 pixels or two rows with 5 left over, so the
    // index goes from 1 to 3. The steps of 5 are shorter than a row and must add up.
    for (int y = 95; y >= 15; y -= 5) move(5, y);
    hand.release();
    EXPECT_EQ(index(), 3); // by as much as the pointer, not twice
}

TEST_F(ListTest, ASecondClickIsIgnoredAfterTheRowHasChanged) {
    list->setRenderClass(RenderClass::of<Row>());
    list->setLength(3);
    for (auto& row : list->items)
        row->addEventListener("click", [this] {
            heard.push_back(1);
            // Changes the list from inside its own row's click, so what lies under the pointer may
            // be another record by the second press.
            list->setLength(2);
        });
    // Does without click(), which may move the clock past the double-click span and so hide the
    // case under test.
    const auto press = [this] {
        move(50, 20);
        stage->input().press(), stage->input().release();
    };
    press(), press();
    EXPECT_EQ(heard.size(), 1U);
    // Lets the span pass, so the next pair starts afresh. The length is already 2 then, nothing
    // changes, and both presses count: 1 + 2 = 3.
    clock.advance(600);
    press(), press();
    EXPECT_EQ(heard.size(), 3U) << "as many records as before";
}

// Scroll lists with two renderers to a line, in cells of 140 by 131. Rows are smaller than their
// cells, which leaves gaps between them.
struct ScrollTest : Kit {
    ScrollTest() { addSkin("scrollBar", "16x400\n  pole box *x*\n  cursor button @0,0 16x60"); }
    template <class L>
    Ref<L> make1(const std::string& lines = "300x400\n  - box *x*\n  slider scrollBar @280,0") {
        auto list = make<L>(skin(lines));
        list->setRender(RenderClass::of<Row>(), 2, Rect{10, 20, 280, 400}, 140, 131);
        stage->add(list);
        return list;
    }
    // The value of a record equals its index, so the text in look() tells which record a renderer
    // took.
    static List<Value> records(int count) {
        List<Value> all = List<Value>::of();
        for (int i = 0; i < count; ++i) all.push(i);
        return all;
    }
    /// "record@x,y" of the renderers that show.
    static std::string look(const BaseObject& list) {
        std::string all;
        auto holder = list.newObjects.front();
        for (auto& item : holder->children())
            if (item->visible())
                all += item.as<Row>()->userData().toText() + "@" + toText(item->x()) + "," + toText(item->y()) + " ";
        return all;
    }
};

TEST_F(ScrollTest, MovesAPoolOfRenderers) {
    auto list = make1<ScrollListV>();
    // A window of 400 holds a little over three lines of 131, but five can touch it: from offset
    // 130 it reaches to 530, and the fifth line begins at 524. Five lines of two make ten
    // renderers.
    EXPECT_EQ(list->newObjects.front()->count(), 10);
    list->setPosition(1);
    EXPECT_EQ(look(*list), "");
    // Three lines are 393 high, less than the window's 400, so there is nowhere to scroll and the
    // position stays 0.
    list->setUserData(records(6)); // all fit
    list->setPosition(0.5);
    EXPECT_EQ(list->position(), 0);
    EXPECT_FALSE(list->slider->interactiveEnable());
    list->setUserData(records(9));
    EXPECT_EQ(list->maxHeight(), 5 * 131);
    list->setPosition(1); // the last line ends at the lower edge
    // Five lines are 655 high, which leaves 255 to scroll. The first line then ends at 20 - 255 +
    // 131 = -104, above the window, and is left out; the last starts at 289 and ends at 420, the
    // window's lower edge.
    EXPECT_EQ(look(*list), "2@10,-104 3@150,-104 4@10,27 5@150,27 6@10,158 7@150,158 8@10,289 ");
    list->setPosition(-1);
    EXPECT_EQ(look(*list).substr(0, 8), "0@10,20 ");
    list->setUserData(Value());
    EXPECT_EQ(look(*list), "");
}

TEST_F(ScrollTest, ClicksSelectAndDragsScroll) {
    auto list = make1<ScrollListV>();
    list->setUserData(records(100));
    list->setSelectable(true);
    list->selectedHandler = note();
    click(160, 30), click(160, 30);
    // x 160 falls in the second column and y 30 in the first line, which is record 1. The second
    // click chooses it again and is not announced.
    EXPECT_THAT(heard, ElementsAre(1));
    Input& hand = stage->input();
    move(160, 300);
    hand.press();
    move(160, 290), move(160, 270);
    hand.release();
    // 50 lines less the window leave 6150 pixels, so the slider's value times that is the offset.
    // The first step scrolls 10, the second the mean of 10 and 20, which is 15.
    EXPECT_NEAR(list->slider->value() * (50 * 131 - 400), 10 + 15, 2); // by the mean of the last moves
    move(160, 100);
    EXPECT_NEAR(list->slider->value() * (50 * 131 - 400), 10 + 15, 2);
    EXPECT_EQ(heard.size(), 1U) << "a press that scrolls is no click";
}

TEST_F(ScrollTest, DraggingTheSliderScrollsTheList) {
    auto list = make<ScrollListV>(skin("300x400\n  - box *x*\n  slider scrollBar @280,0"));
    list->setRender(RenderClass::of<Row>(), 2, {}, 140, 131);
    stage->add(list);
    list->setUserData(records(12)); // the cursor covers half of the track
    move(290, 100);
    stage->input().press();
    // Half of the 400 pixels of track is free, about 200, so a hundred steps of one pixel must add
    // up to 0.5 without loss.
    for (int y = 101; y <= 200; ++y) move(290, y);
    stage->input().release();
    EXPECT_EQ(list->position(), 0.5);
}

TEST_F(ScrollTest, WithoutASliderItFollowsTheFinger) {
    auto list = make1<ScrollListV>("300x400\n  - box *x*");
    list->setScale(0.5);
    list->setUserData(records(10)); // 5 lines of 131
    Input& hand = stage->input();
    for (int step : {1, 8, 40}) {
        list->setOffset(0);
        hand.touchBegin(1, {80, 180});
        for (int y = 180 - step; y >= 100; y -= step) hand.touchMove(1, {80, double(y)});
        // The list is drawn at half size, so 80 pixels on the stage are 160 in the list. The three
        // step sizes divide 80 evenly and must agree.
        EXPECT_EQ(list->offset(), 160) << "by steps of " << step;
        // 88 more pixels would give 160 + 176 = 336, but the offset stops at 255.
        hand.touchMove(1, {80, 12});
        EXPECT_EQ(list->offset(), 5 * 131 - 400) << "at its end";
        hand.touchMove(1, {80, 17});
        // Five pixels back are ten in the list. They count from the end itself; the 81 pixels of
        // overshoot need not be undone first.
        EXPECT_EQ(list->offset(), 5 * 131 - 410) << "and back at once";
        hand.touchEnd(1, {80, 17});
    }
}

/// The button of a row that takes its record lies on the next record a moment later.
TEST_F(ScrollTest, ASecondClickIsIgnoredAfterTheRowHasChanged) {
    auto list = make1<ScrollListV>();
    list->setUserData(records(4));
    list->setSelectable(true);
    list->selectedHandler = [&](int) {
        heard.push_back(1);
        // Clears the mark, so that the next click on the same record counts as a new choice.
        list->markIndex(-1);
        if (heard.size() == 1) list->setUserData(records(3));           // one less
        if (heard.size() == 2) list->setUserData(List<Value>{5, 6, 7}); // as many, others
    };
    const auto twice = [&] {
        move(60, 40);
        for (int i = 0; i < 2; ++i) stage->input().press(), stage->input().release();
        clock.advance(600);
        return heard.size();
    };
    EXPECT_EQ(twice(), 1U);
    EXPECT_EQ(twice(), 2U);
    EXPECT_EQ(twice(), 4U) << "nothing has changed";
}

TEST_F(ScrollTest, TheWheelScrollsAlsoBetweenTheRenderers) {
    auto list = make1<ScrollListV>();
    list->setEnableMouseWheel(true);
    list->setUserData(records(100));
    // The picture spans x 10 to 110 and its cell goes on to 150, so 120 lies in the gap.
    move(120, 100); // beside the first one's picture
    stage->input().wheel(-1);
    EXPECT_NEAR(list->slider->value() * (50 * 131 - 400), 400 / 3.0, 5);
    stage->input().wheel(1);
    EXPECT_EQ(list->position(), 0);
}

TEST_F(ScrollTest, ScrollsSideways) {
    auto list = make1<ScrollListH>("300x400\n  - box *x*\n  slider scrollBar @0,-0 300x16 lying");
    list->setUserData(records(7));
    EXPECT_EQ(look(*list), "0@0,0 1@0,131 2@140,0 3@140,131 4@280,0 5@280,131 ");
    list->setPosition(0.5);
    // Records fill a column before the next one. Four columns are 560 wide in a window of 280, so
    // half of the remaining 280 is one column, and records 0 and 1 have left.
    EXPECT_EQ(look(*list), "2@0,0 3@0,131 4@140,0 5@140,131 6@280,0 ");

    list->slider->setPosition(0);
    click(295, 392); // the track, to the right of the cursor
    // A click on the track moves the list towards the pointer but not to the end; one on the other
    // side brings it back to 0.
    EXPECT_NEAR(list->position(), 4 / 9.0, 0.001);
    click(5, 392);
    EXPECT_EQ(list->position(), 0);
}

// A drop list at 50,300 and the skins its menu needs: eight rows of 20 and a slider.
struct DropListTest : Kit {
    Ref<DropListCustom> drop;
    std::string events;

    DropListTest() {
        addSkin("entry", "100x20\n  - box *x*\n  bg box *x*\n    - box *x*\n  txtLabelNormal text *x*");
        addSkin("scrollBar", "16x160\n  pole box *x*\n  cursor button @0,0 16x60");
        addSkin("ui.morvane.DropListMenu", "100x160\n  bg box *x*\n  - column\n    item0..7 entry\n"
                                           "  slider scrollBar @84,0");
        drop = make<DropListCustom>(skin("120x30\n  - box *x*\n  txtLabel text @4,0 80x30\n  btn button @90,0 30x30"));
        drop->setPosition(50, 300);
        stage->add(drop);
        drop->selectedHandler = note();
        stage->addEventListener("mouseMove", [] {}); // as whatever follows the pointer
        drop->addEventListener("DROP_ITEM_CLICK", [this](VDropListEvent& e) { events += e.text + toText(e.index); });
    }
    static Value entries(int count) {
        Value all = Value::list();
        for (int i = 0; i < count; ++i) all.push("n" + toText(i));
        return all;
    }
    // The menu hangs on the stage and not in the drop list, so it is looked for there; an empty
    // reference means that it is closed.
    Ref<DropListMenuCustom> menu() {
        for (auto& child : stage->children())
            if (auto found = child.as<DropListMenuCustom>()) return found;
        return {};
    }
};

TEST_F(DropListTest, OpensChoosesAndCloses) {
    // With a single entry there is nothing to choose, so the button hides and a click opens no
    // menu.
    drop->setUserData(entries(1));
    EXPECT_FALSE(drop->btn->visible());
    click(60, 310);
    EXPECT_FALSE(menu());
    drop->setUserData(entries(3));
    EXPECT_EQ(drop->label(), "n0");
    EXPECT_THAT(heard, IsEmpty());
    click(60, 310);
    ASSERT_TRUE(menu());
    EXPECT_EQ((Point{menu()->x(), menu()->y()}), (Point{50, 330}));
    // Three entries of 20 and 2 pixels more, so the background follows the number of entries and
    // not the skin's 160.
    EXPECT_EQ(menu()->bg->height(), 62);
    move(60, 355); // the pointer only passes
    EXPECT_EQ(drop->label() + events, "n0");
    click(60, 355);
    // The label n1 is followed by the event's text n1 and its index 1.
    EXPECT_EQ(drop->label() + events, "n1n11");
    EXPECT_FALSE(menu());
    EXPECT_THAT(heard, ElementsAre(1));

    drop->setLabel("n2");
    EXPECT_EQ(drop->index(), 2);
    drop->setLabel("none");
    EXPECT_EQ(drop->index(), -1);
    drop->setIndex(0);
    // Of the three calls above, setIndex() alone reached the handler; setLabel() changes the index
    // silently, to -1 for an unknown text.
    EXPECT_THAT(heard, ElementsAre(1, 0));
    drop->setDirect(DropListCustom::DIRECTION_UP);
    click(60, 310);
    EXPECT_EQ(menu()->y() + menu()->bg->height(), 300);
    click(700, 10);
    EXPECT_FALSE(menu());
}

TEST_F(DropListTest, ALongMenuIsDragged) {
    QMGameEngine::s().scaling = 1;
    drop->setUserData(entries(12));
    click(60, 310);
    ASSERT_TRUE(menu());
    Input& hand = stage->input();
    move(60, 480), move(60, 440); // the pointer only passes
    EXPECT_EQ(menu()->index(), 0);
    hand.press();
    // 65 pixels upwards are three rows of 20 with 5 left over. The release that ends the drag
    // chooses nothing and leaves the menu open.
    move(60, 425), move(60, 375);
    EXPECT_EQ(menu()->index(), 3);
    hand.release();
    EXPECT_TRUE(menu());
    EXPECT_THAT(heard, IsEmpty());
    // 45 pixels below the menu's top is its third row, and the menu starts at 3, so entry 5 is
    // chosen.
    click(60, 375);
    EXPECT_THAT(heard, ElementsAre(5));
    EXPECT_FALSE(menu());

    click(60, 310);
    ASSERT_TRUE(menu());
    move(60, 425), hand.press();
    move(60, 375), move(700, 375); // a drag that leaves the menu
    hand.release();
    ASSERT_FALSE(menu());
    // The drag that ended outside must leave nothing behind: the menu opens again and the next
    // click still chooses.
    click(60, 310);
    click(60, 375);
    EXPECT_FALSE(menu());
}

TEST_F(DropListTest, ALongMenuStaysOpenForItsSlider) {
    drop->setUserData(entries(12));
    click(60, 310);
    ASSERT_TRUE(menu());
    Input& hand = stage->input();
    move(160, 340); // the slider stands at the right edge of the wider menu
    hand.press();
    move(160, 460), move(300, 460); // drags the cursor, also beside the menu
    // Twelve entries on eight rows leave 4 as the last possible start.
    EXPECT_EQ(menu()->index(), 4);
    hand.release();
    EXPECT_TRUE(menu());
    click(700, 10);
    EXPECT_FALSE(menu());

    drop->setUserData(entries(3)); // shorter than where the menu stood
    click(60, 310);
    ASSERT_TRUE(menu());
    // A start kept at 4 would lie past the three entries, and the first row would be empty.
    EXPECT_TRUE(menu()->items.front()->visible());
}

} // namespace
} // namespace qm
