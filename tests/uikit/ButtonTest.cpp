/*
 * Drives buttons, tabs and slices by pointer and by calls, and reads the result from their skins:
 * the frame of a clip, the visible label, the filters. The fixture puts one button with four
 * frames on the stage; other kinds are built in the tests from skin texts. Handlers write into
 * `heard`, so its contents show both what was reported and what was passed over in silence. Many
 * steps build on the state left by the one before, so their order matters.
 */
#include "tests/uikit/Kit.h"
#include "uikit/component/ComplexButton.h"
#include "uikit/component/GlowButton.h"
#include "uikit/component/Slice.h"
#include "uikit/component/TextButton.h"
#include "uikit/component/TextMask.h"
#include "uikit/component/TextMaskButton.h"
#include "uikit/component/TextTab.h"

namespace qm {
namespace {

struct ButtonTest : Kit {
    // The four frames are normal, over, pressed or selected, and disabled, in this order.
    Ref<Clip> clip = skin("60x20 frames=4\n  - box *x*");
    Ref<Button> button = make<Button>(clip);
    ButtonTest() { stage->add(button); }
};

TEST_F(ButtonTest, ShowsItsStatesByFrames) {
    struct Step {
        const char* what;
        std::function<void()> act;
        int frame;
    };
    Input& hand = stage->input();
    // Enabling goes back to frame 1 although the pointer is still over the button and it is still
    // selected. For that reason selecting it again is no change and leaves the frame alone; only
    // the deselection after it is one.
    const std::vector<Step> steps = {
        {"over", [&] { hand.move({5, 5}); }, 2},
        {"press", [&] { hand.press(); }, 3},
        {"release", [&] { hand.release(); }, 2},
        {"out", [&] { hand.move({500, 5}); }, 1},
        {"select", [&] { button->setSelected(true); }, 3},
        {"over while selected", [&] { hand.move({5, 5}); }, 3},
        {"disable", [&] { button->setDisable(true); }, 4},
        {"enable: the selected look is gone", [&] { button->setDisable(false); }, 1},
        {"select again: nothing new", [&] { button->setSelected(true); }, 1},
        {"deselect", [&] { button->setSelected(false); }, 1},
    };
    for (auto& step : steps) {
        step.act();
        EXPECT_EQ(clip->frame(), step.frame) << step.what;
    }
}

TEST_F(ButtonTest, ASecondClickIsIgnoredAfterTheLabelHasChanged) {
    auto ready = make<TextButton>(Symbols::instance().clip("button"));
    ready->setLabel("ready");
    // The handler flips the label, so a second click that got through would turn it back to
    // `ready` and be noticed.
    ready->clickHandler = [&] { ready->setLabel(ready->label() == "ready" ? "wait" : "ready"); };
    stage->add(ready);
    move(5, 5);
    const auto press = [this] { stage->input().press(), stage->input().release(); };
    press(), press();
    EXPECT_EQ(ready->label(), "wait");
    // The lock ends with time: after 600 on the clock the button listens again.
    clock.advance(600);
    press();
    EXPECT_EQ(ready->label(), "ready");
}

TEST_F(ButtonTest, ReportsClicksUnlessDisabled) {
    // The handler runs before the toggle takes effect, so the first click reports 0 and the second
    // 1.
    button->clickHandler = [this] { heard.push_back(button->selected()); };
    button->toggle = true;
    click(5, 5), click(5, 5);
    EXPECT_THAT(heard, ElementsAre(0, 1)); // the selection from before the click
    button->toggle = false;
    button->setDisable(true);
    click(5, 5);
    EXPECT_EQ(heard.size(), 2u);
    // Enabled first, so that the next setDisable(true) is a real change, made with the flag
    // already set.
    button->setDisable(false);
    button->mouseEnableWhenDisable = true;
    button->setDisable(true);
    click(5, 5);
    EXPECT_EQ(heard.size(), 3u);
    // Clicks get through, but the button still looks disabled.
    EXPECT_EQ(clip->frame(), 4);
    button->destory();
    click(5, 5);
    EXPECT_EQ(heard.size(), 3u);
}

TEST_F(ButtonTest, SkinsWithoutADisabledFrameAreGreyed) {
    // With three frames there is no fourth to show, so the clip stays at its first one and gets a
    // grey filter, which goes again on enabling.
    auto shorter = skin("60x20 frames=3\n  - box *x*");
    auto grey = make<Button>(shorter);
    grey->setDisable(true);
    EXPECT_EQ(shorter->frame(), 1);
    EXPECT_THAT(shorter->filters(), ElementsAre(Button::DISABLE_FILTER));
    grey->setDisable(false);
    EXPECT_THAT(shorter->filters(), IsEmpty());
}

TEST_F(ButtonTest, LabelsFollowTheState) {
    const std::string labels = "\n  txtLabelDown text *x*\n  txtLabelOver text *x*\n  txtLabelNormal text *x*";
    const std::string ground = "60x20\n  - box *x*\n  bg box *x*\n    - box *x*\n    - box *x*\n    - box *x*";
    auto complex = make<ComplexButton>(skin(ground + labels));
    stage->addAt(complex, 9);
    // Packs the state into one number: 1, 2 and 4 for the visible labels, plus ten times the index
    // of the background. 12 is the over label on background 1, and 24 the down label on background
    // 2.
    auto shown = [&] {
        return complex->txtLabelNormal->visible() * 1 + complex->txtLabelOver->visible() * 2 +
               complex->txtLabelDown->visible() * 4 + complex->bg->index() * 10;
    };
    complex->setLabel("行");
    EXPECT_EQ(complex->txtLabelDown->text(), "行");
    EXPECT_EQ(shown(), 1);
    move(5, 5), move(500, 5);
    EXPECT_EQ(shown(), 12); // stays until a list resets it
    // It wasn't selected, yet the call resets the look. A plain button ignores a call that changes
    // nothing.
    complex->setSelected(false);
    EXPECT_EQ(shown(), 1);
    complex->setSelected(true);
    EXPECT_EQ(shown(), 24);

    addSkin("maskLabel", "60x20\n  texture box *x*\n  txtMask text *x*");
    // The skin has only the normal label. Hiding it for the selected state would leave the button
    // without any text.
    auto mask = make<TextMaskButton>(skin("60x20 frames=4\n  - box *x*\n  txtLabelNormal maskLabel"));
    mask->setLabel("字");
    mask->setSelected(true); // one label alone never changes
    EXPECT_TRUE(mask->txtLabelNormal->visible());
    EXPECT_EQ(mask->txtLabelNormal->txtMask->text(), "字");
}

TEST_F(ButtonTest, LinkButtonsUnderlineAndGlowButtonsGlow) {
    auto link = make<TextLinkButton>(skin("60x20 frames=4\n  txtLabel text *x*"));
    link->setUnderline(true);
    link->setLabel("详情 <b>3</b>");
    // The label reads as plain text, while the markup keeps the tags inside the underline and the
    // link.
    EXPECT_EQ(link->label(), "详情 3");
    EXPECT_EQ(link->txtLabel->markup(), "<u><a href=\"event:value\">详情 <b>3</b></a></u>");

    auto glow = make<GlowButton>(skin("60x20\n  - box *x*"));
    stage->add(glow);
    // -1 stands for no glow at all, as a colour can't be negative.
    auto colour = [&] { return glow->filters().empty() ? -1 : static_cast<int>(glow->filters().front().rgb); };
    move(5, 5);
    EXPECT_EQ(colour(), 0xFFFFFF);
    glow->setSelected(true);
    EXPECT_EQ(colour(), 0xFF0000);
    // The red of the selection outlasts the pointer, and white must not replace it.
    move(500, 5);
    EXPECT_EQ(colour(), 0xFF0000);
    glow->setSelected(false);
    EXPECT_EQ(colour(), -1);
}

TEST_F(ButtonTest, TabsSelectOne) {
    // item2 is missing on purpose: the numbers are counted up from 0, so item3 is never reached.
    const std::string items = "400x20\n  item0 button @0,0\n  item1 button @100,0\n  item3 button @300,0";
    auto tab = make<TextTab>(skin(items));
    stage->add(tab);
    ASSERT_EQ(tab->btnArr().size(), 2u); // the first missing number ends them
    tab->selectedHandler = note();
    // There are more labels than buttons, and the third one is simply dropped.
    tab->setLabels({"一", "二", "三"});
    EXPECT_EQ(tab->btnArr()[1]->label(), "二");
    EXPECT_EQ(tab->index(), -1);
    // The selected button takes no more clicks, so the second one isn't reported.
    click(105, 5), click(105, 5);
    EXPECT_FALSE(tab->btnArr()[1]->interactiveEnable());
    // setSelectedIndex moves the selection without telling the handler.
    tab->setSelectedIndex(0);
    EXPECT_TRUE(tab->btnArr()[1]->interactiveEnable());
    // The index is already 0, so the first call is silent and only the change to 1 is heard.
    tab->setIndex(0), tab->setIndex(1);
    EXPECT_THAT(heard, ElementsAre(1, 1));
    tab->setSelectedIndex(-1);
    EXPECT_FALSE(tab->btnArr()[1]->selected());

    addSkin("entry", "60x20\n  bg box *x*\n    - box *x*\n  txtLabelNormal text *x*");
    auto complex = make<ComplexTab>(skin("200x20\n  item0 entry\n  item1 entry @100,0"));
    complex->selectedHandler = note();
    // Going to -1 clears the selection and frees the button, but isn't reported: `heard` gains a
    // single 1 here and another from the plain tab below.
    complex->setIndex(1), complex->setIndex(-1);
    EXPECT_EQ(complex->index(), -1);
    EXPECT_TRUE(complex->btnArr()[1]->interactiveEnable());
    auto plain = make<BaseTab>(skin(items));
    plain->selectedHandler = note();
    plain->setIndex(1);
    EXPECT_THAT(heard, ElementsAre(1, 1, 1, 1));
}

TEST_F(ButtonTest, SlicesShowOnlyTheChildAtTheirIndex) {
    // The children are counted from the last one back, so index 0 is `a` and index 2 is `c`.
    auto clip = skin("9x9\n  c box *x*\n  b box *x*\n  a box *x*");
    auto states = make<SliceContainer>(clip);
    auto shown = [&] {
        std::string all;
        for (auto& child : clip->children())
            if (child->visible()) all += child->name;
        return all;
    };
    EXPECT_EQ(shown(), "a");
    // Neither 3 nor -1 belongs to a child, so both leave `c` showing.
    for (int index : {2, 3, -1}) states->setIndex(index);
    EXPECT_EQ(shown(), "c");
    auto label = make<TextField>(), picture = make<TextField>();
    // The empty entry isn't counted, which makes the picture number 1.
    auto slice = make<Slice>(std::vector<Ref<DisplayObject>>{label, {}, picture});
    slice->setIndex(1);
    EXPECT_TRUE(picture->visible() && !label->visible());
    slice->setVisible(false);
    EXPECT_FALSE(picture->visible());
}

} // namespace
} // namespace qm
