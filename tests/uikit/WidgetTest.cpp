/*
 * Drives the visible widgets the way a user does, with pointer moves, clicks and typed text on a
 * simulated stage. Plain coloured pictures serve as skins, which makes every expected position
 * simple arithmetic. Events are written into one string or list, so that their order, content and
 * number are checked together. Where a widget limits how often it can be clicked, the test moves
 * the clock itself instead of waiting.
 */
#include "platform/display/tree/Picture.h"
#include "platform/display/tree/Shape.h"
#include "platform/gpu/Bitmap.h"
#include "tests/uikit/Kit.h"
#include "uikit/display/button/SelectButton.h"
#include "uikit/display/button/VButton.h"
#include "uikit/display/button/VChatList.h"
#include "uikit/display/event/ListEvents.h"
#include "uikit/display/label/VLabel.h"
#include "uikit/display/list/VList.h"
#include "uikit/display/panel/VPopupPanel.h"
#include "uikit/display/panel/VTabPanel.h"
#include "uikit/display/text/VBitmapText.h"
#include "uikit/display/text/VInputText.h"
#include "uikit/display/text/VRichText.h"
#include "uikit/display/text/VTextArea.h"
#include "uikit/Font.h"

namespace qm {
namespace {

struct WidgetTest : Kit {
    std::string told;
    // Static so that TestRow, which is not a fixture, can use it too.
    static Ref<DisplayObject> picture(int width = 100, int height = 30) {
        return make<Picture>(make<Bitmap>(width, height, false, 0xFF336699));
    }
};

TEST_F(WidgetTest, DisposingRemovesListenersAndChildren) {
    auto widget = make<BaseSprite>(), inner = make<BaseSprite>();
    stage->add(widget);
    // A plain sprite stands between the widgets: disposing has to reach through it to the picture
    // and the inner widget.
    auto plain = make<Sprite>();
    auto shown = picture().as<Picture>();
    widget->add(plain);
    plain->add(shown);
    plain->add(inner);
    inner->addEventListener("x", [this] { told += "inner "; });
    widget->addEventListener("x", [this] { told += "first "; });
    widget->addEventListener("x", [this] { told += "second "; });
    EXPECT_TRUE(widget->hasEventListener("x"));
    widget->dispose();
    EXPECT_FALSE(widget->hasEventListener("x"));
    widget->dispatchEvent("x"), inner->dispatchEvent("x");
    EXPECT_EQ(told, "second ");
    EXPECT_FALSE(shown->bitmap() || widget->parent() || inner->parent() || widget->count());
    // Disposing a widget a second time must be allowed.
    widget->dispose();
}

TEST_F(WidgetTest, ButtonsShowTheirStateAndReportClicks) {
    auto button = make<VButton>(picture(), picture(), picture(), Ref<DisplayObject>(), 2);
    stage->add(button);
    button->setTitle(0xFFFFFF, 13, "一");
    // The second call asks for colour 0, yet the title keeps the first white. It stays centred on
    // 50, half the picture's width.
    button->setTitle(0, 13, "一二三");
    EXPECT_EQ(button->title()->format().colour, 0xFFFFFFu);
    EXPECT_NEAR(button->title()->x() + button->title()->width() / 2, 50, 0.5);

    // Gives the picture now shown inside the button, to be compared with its three states.
    auto look = [&] { return button->at(0)->parts().front(); };
    move(5, 5);
    EXPECT_EQ(look(), button->hoverSate());
    stage->input().press();
    EXPECT_EQ(look(), button->downSate());
    // Released away from the button, a press must leave the normal look behind, not the hover or
    // pressed one.
    move(500, 5);
    stage->input().release();
    EXPECT_EQ(look(), button->normalSate());

    const int64_t start = Clock::runtimeMs();
    button->addEventListener(VButton::CLICK, [this, start] { heard.push_back(int(Clock::runtimeMs() - start)); });
    // The clicks fall at 1000, 1500, 3100 and 4000 ms. Those 500 and 900 ms after a reported click
    // are swallowed; the one 2100 ms after is told.
    for (int pause : {1000, 500, 1600, 900}) {
        clock.advance(pause);
        click(5, 5);
    }
    EXPECT_THAT(heard, ElementsAre(1000, 3100));
    button->setEnable(false);
    clock.advance(9000);
    click(5, 5);
    EXPECT_EQ(heard.size(), 2u);
    EXPECT_THAT(button->filters(), ElementsAre(BaseButton::DISABLE_FILTER));
    button->reverseButton();
    // Reversed, the face must still cover x 0 to 100; a flip about x 0 alone would leave it at
    // -100 to 0.
    EXPECT_EQ(button->at(0)->bounds(*button), (Rect{0, 0, 100, 30}));
    EXPECT_EQ(button->clone()->width(), 100);
}

TEST_F(WidgetTest, TabsAreClickedOnceASecond) {
    auto panel = make<VTabPanel>(picture(), picture());
    stage->add(panel);
    panel->setTabNum(3);
    panel->setTitle(1, "战队");
    // There are only three tabs; a title for an index beyond them is ignored.
    panel->setTitle(7, "none");
    panel->setCallDown(1);
    panel->changeSelected(0);
    panel->addEventListener(VTabEvent::TAB_CLICK, [this](VTabEvent& e) { told += e.text + toText(e.index) + " "; });
    // Tabs are 100 wide with a gap of 2, so the third starts at 2 * 102.
    EXPECT_EQ(panel->tabBtns()[2]->x(), 204);
    clock.advance(1);
    click(105, 5);
    clock.advance(400);
    // Only 400 ms after the last click, so it is refused and tab 1 stays selected.
    click(210, 5);
    EXPECT_EQ(told, "战队1 ");
    EXPECT_EQ(panel->tabBtns()[0]->status(), 1);
    EXPECT_EQ(panel->tabBtns()[1]->status(), 2);
    clock.advance(700);
    // Besides being ignored, this click must not start the one-second pause, or the next one would
    // be refused.
    click(105, 5); // the selected one takes no click
    click(210, 5);
    EXPECT_EQ(panel->preIndex(), 2);
}

struct TestRow : ItemRender {
    using ItemRender::ItemRender;
    void ready() {
        setNormalState({});
        setOverState(WidgetTest::picture(10, 10));
        setMouseEventEnable(true);
    }
    // The over picture is attached to the row only while the row is lit, so its parent tells the
    // state.
    bool over() const { return overState()->parent().get() == this; }
};

TEST_F(WidgetTest, ListsSelectRows) {
    auto list = make<VList>();
    stage->add(list);
    // Without an item class no rows can be built, so giving data first is an error.
    EXPECT_THROW(list->setDataProvider(Value::list({1})), ArgumentError);
    list->setItemClass(+[](const Value& data, const Value& info, double width, double height, int index) {
        auto row = make<TestRow>(data, info, width, height, index);
        row->ready();
        return Ref<ItemRender>(row);
    });
    list->setItemWidth(200);
    list->setItemHeight(25);
    list->setSpacing(1);
    list->setSelectable(true);
    list->setDispatchSelect(true);
    list->addEventListener("SELECTED",
                           [this](VListEvent& e) { told += toText(e.preIndex) + toText(e.currIndex) + " "; });
    list->addEventListener("HOVER_ITEM", [this](VListEvent& e) { told += e.datas.toText() + " "; });
    list->setDataProvider(Value::list({"a", "b", "c"}));
    // Rows are 25 high with a spacing of 1, which puts the third at 2 * 26.
    EXPECT_EQ(list->items()[2]->y(), 52);
    EXPECT_EQ(list->seletData.toText(), "a");
    auto over = [&](size_t i) { return list->items()[i].as<TestRow>()->over(); };
    EXPECT_TRUE(over(0));
    // Entering the row tells "b "; the first click tells the previous index -1 followed by the
    // current 1. The second click on the selected row tells nothing.
    click(5, 30), click(5, 30);
    EXPECT_EQ(told, "b -11 ");
    // Off the list, the selected row keeps its over picture and the formerly selected one has lost
    // it.
    move(5, 300);
    EXPECT_TRUE(!over(0) && over(1));
    move(5, 5), move(5, 300);
    EXPECT_FALSE(over(0));
    list->setDataProvider({});
    EXPECT_EQ(list->count(), 0);
}

TEST_F(WidgetTest, TheChatListOpensUpwards) {
    auto chat = make<VChatList>(stage);
    chat->setPosition(50, 200);
    stage->add(chat);
    chat->createButton("频道", 0xFFFFFF, 20);
    auto ground = picture();
    chat->setDropPanel(ground);
    chat->setColors({1, 2, 3});
    chat->setPrefixAndSuffix("[#]");
    chat->indexDontShowPrefix(0);
    chat->setDataProvider({"a", "b", "c"});
    chat->addEventListener("DROP_ITEM_CLICK", [this](VDropListEvent& e) { told += e.text + toText(e.index) + " "; });
    // Three rows of 20 make a panel 60 high, placed above the button with 2 pixels between: -(60 +
    // 2).
    EXPECT_EQ((Point{ground->y(), ground->height()}), (Point{-62, 60}));
    click(55, 205);
    // In the chat's coordinates this is y -35, 27 below the panel's top and so in the second row.
    click(55, 165);
    EXPECT_EQ(told + chat->text(), "b1 b");
    EXPECT_FALSE(ground->stage());
    auto label = chat->at(0).as<Sprite>()->at(0).as<TextField>();
    // The # of the pattern is replaced by the text for display only; text() gives the bare "b".
    EXPECT_EQ(label->text(), "[b]");
    EXPECT_EQ(label->format().colour, 2u);
    click(55, 205);
    EXPECT_TRUE(ground->stage());
    // A click anywhere else closes the open list.
    click(700, 500);
    EXPECT_FALSE(ground->stage());
}

TEST_F(WidgetTest, DialogsCoverTheirArea) {
    auto dialog = make<VConfirmPanel>(picture(400, 300), 800, 600);
    stage->add(dialog);
    // Centred in its area: (800 - 400) / 2 and (600 - 300) / 2.
    EXPECT_EQ((Point{dialog->bgContainer()->x(), dialog->bgContainer()->y()}), (Point{200, 150}));
    // Outside the picture the dialog still takes the pointer, which keeps clicks from what lies
    // beneath.
    EXPECT_TRUE(stage->input().hit({5, 5}));
    dialog->setInput(200, 30, 150, 13, 0, "SimSun");
    dialog->setText("a", 13, 0, "SimSun", 100, 40);
    auto text = dialog->bgContainer()->at(dialog->bgContainer()->count() - 1).as<VTextArea>();
    EXPECT_EQ(text->y(), 107);

    // A shared setting that scales areas made from now on: 230 becomes 287.5 and 60 becomes 75,
    // while the font size 17.5 is cut to 17.
    VTextArea::s().textSizeScale = 1.25;
    auto area = make<VTextArea>("a", 230, 60, 0, 0, "SimSun", 14);
    EXPECT_EQ((Point{area->width(), area->height()}), (Point{287.5, 75}));
    EXPECT_EQ(area->format().size, 17);
}

TEST_F(WidgetTest, InputIsLimitedByBytes) {
    auto input = make<VInputText>(300, 30);
    input->setMaxChars(12);
    input->inputDispatch = true;
    input->addEventListener("INPUT", [this] { told += "i"; });
    stage->add(input);
    stage->setFocus(input);
    auto type = [&](const char* text) {
        stage->input().text(text);
        return input->text();
    };
    type("abcdefghijk");
    // Eleven bytes are still below twelve, so the next input is taken whole although it ends above
    // the limit. After that the field is full.
    EXPECT_EQ(type("中"), "abcdefghijk中"); // one input may pass the limit
    EXPECT_EQ(type("x"), "abcdefghijk中");
    // Typing over a selection replaces it, so even a full field takes new text this way.
    input->setSelection({0, input->length()});
    EXPECT_EQ(type("六个字满了吗"), "六个字满了吗");
    told = "";
    EXPECT_EQ(type("x"), "六个字满了吗");
    EXPECT_EQ(told, "i"); // a refused one is told as well

    auto label = make<VLabel>(0, 0, 13, 0, "");
    label->setPattern("#/#");
    // One text fills the first # and leaves the second standing.
    label->setText("5");
    EXPECT_EQ(label->text(), "5/#");
}

TEST_F(WidgetTest, DigitsArePlacedByStyleAndWidth) {
    Font::fill([](const std::string&) { return make<Bitmap>(400, 30); });
    struct Case {
        double width;
        int style;
        const char* text;
        std::vector<double> places;
        double reads;
    };
    // A width of 0 means as wide as the text, 3 * 21 = 63. Otherwise the digits are centred and
    // may stick out: five steps of 27 make 135, so the first starts at (100 - 135) / 2 = -17.5.
    for (auto& c : std::vector<Case>{{0, 11, "345", {0, 21, 42}, 63},
                                     {100, 7, "12:34", {-17.5, 9.5, 36.5, 63.5, 90.5}, 100},
                                     {100, 4, "88", {25, 46}, 100}}) {
        auto text = make<VBitmapText>(c.width, c.style);
        text->setText(c.text);
        std::vector<double> places;
        for (auto& slot : text->children()) places.push_back(slot->x());
        EXPECT_EQ(places, c.places);
        EXPECT_EQ(text->width(), c.reads);
        text->setText("");
        EXPECT_EQ(text->width(), c.width);
        text->setText(std::string(120, '1'));
        text->dispose();
        // The digit bitmaps are shared through Font, so disposing one text must not free them.
        EXPECT_FALSE(Font::s().tffffff_36.front()->empty());
    }
}

TEST_F(WidgetTest, RichLinesPlaceIconsAndTextsInOrder) {
    auto line = make<VRichText>(300, 32);
    line->setIcon(picture(30, 30), 0, 0);
    line->setIcon(picture(20, 20), 1, 0);
    // One pixel wider than the line: refused with an error, not clipped.
    EXPECT_THROW(line->setField("a", 0, "SimSun", 12, 301, 20, 2, 0), ArgumentError);
    line->setField("三", 0, "SimSun", 20, 100, 32, 1, 0); // between the two
    EXPECT_EQ(line->at(0)->y(), 0);
    EXPECT_EQ(line->at(1)->y(), 6);
    // Each piece starts where the one before it ends: 30, then 30 + 20 = 50.
    EXPECT_EQ(line->at(1)->x(), 30);
    EXPECT_EQ(line->at(2)->x(), 50);
    EXPECT_EQ(line->getWidthByIndex(2), 20);
    EXPECT_THROW(line->getWidthByIndex(3), RangeError);
    line->removeAll();
    EXPECT_EQ(line->count(), 0);
}

} // namespace
} // namespace qm
