/*
 * Checks how a BaseObject takes over a skin and lives with it: members are filled from children of
 * the same name, init() and built() run in an order that depends on the stage, and managed
 * children are sorted, shown, ticked and destroyed. View lists its members in a record table,
 * which ties their names to those in the skin text. The remaining tests use small local components
 * that write down the calls they get. Time moves only when a test advances the clock and asks the
 * stage for a frame.
 */
#include "platform/core/Log.h"
#include "tests/uikit/Kit.h"
#include "uikit/component/IToolTip.h"
#include "uikit/component/TextButton.h"
#include "uikit/manager/TickManager.h"

namespace qm {
namespace {

struct View : BaseObject {
    // `layers` says how deep the search for members goes: with 1 only the direct children of the
    // skin are found.
    explicit View(const Skin& skin = {}, int layers = 1) : BaseObject(skin, true, true, layers) {}

    Ref<TextField> txtName, txtDeep;
    Ref<Clip> icon;
    Ref<Sprite> area;
    Ref<TextButton> btnOk;
    std::string steps;

    RECORD(View, (BaseObject), (txtName, txtDeep, icon, area, btnOk))

protected:
    // Notes whether the members were already filled, since an init() that ran before them would
    // find no button.
    void init() override { steps += btnOk ? "init " : "too early "; }
    void built() override { steps += "built "; }
};
RECORD_TABLE(View)

constexpr const char* viewSkin = "200x100\n  txtName text @0,0 100x24 \"sample\"\n  icon box @5,30 10x10\n"
                                 "  area box @20,30 100x40\n    txtDeep text 50x20\n  btnOk button @40,70";

struct BaseObjectTest : Kit {};

TEST_F(BaseObjectTest, FillsItsMembersFromTheSkin) {
    auto parent = make<Sprite>();
    stage->add(parent);
    parent->add(box(1, 1));
    // The clip sits between two boxes, so the view has to take over its index as well as its
    // position.
    auto clip = skin(viewSkin);
    clip->setPosition(40, 25);
    parent->add(clip);
    parent->add(box(1, 1));
    // Fetched before the view exists, to show later that the view's button wraps this very object.
    auto button = clip->child("btnOk");
    auto view = make<View>(clip);

    EXPECT_EQ(parent->indexOf(view), 1);
    EXPECT_EQ((Point{view->x(), view->y()}), (Point{40, 25}));
    // The position has moved to the view. If the clip kept it too, everything would be drawn at
    // twice the offset.
    EXPECT_EQ((Point{clip->x(), clip->y()}), (Point{0, 0}));
    // The text `sample` in the skin is only a placeholder and is cleared.
    EXPECT_EQ(view->txtName->text(), "");
    EXPECT_FALSE(view->txtName->pointer);
    EXPECT_EQ(view->icon->name, "icon");
    EXPECT_EQ(view->btnOk->content, button);
    EXPECT_EQ((Point{view->btnOk->x(), view->btnOk->y()}), (Point{40, 70}));
    EXPECT_EQ(view->btnOk->parentObject.lock(), view);
    EXPECT_FALSE(view->txtDeep); // lies one layer deeper
    EXPECT_TRUE(make<View>(skin(viewSkin), 2)->txtDeep);

    // The skin was already on the stage, so init() came during construction. Leaving and coming
    // back must not run it again.
    EXPECT_EQ(view->steps, "init built ");
    parent->remove(view);
    parent->add(view);
    EXPECT_EQ(view->steps, "init built ");
    // Built away from the stage, the order is reversed: init() waits until the view is added.
    auto later = make<View>(skin(viewSkin));
    stage->add(later);
    EXPECT_EQ(later->steps, "built init ");
}

TEST_F(BaseObjectTest, NamesWhatTheSkinLacks) {
    // The messages are written while the view is being built, so the capture has to begin before
    // that.
    testing::internal::CaptureStderr();
    auto view = make<View>(skin("9x9\n  icon text \"no clip\"\n  btnOk button\n  txtName text\n  txtDeep text"));
    const std::string log = testing::internal::GetCapturedStderr();
    EXPECT_FALSE(view->icon);
    EXPECT_THAT(log, testing::HasSubstr("View: the skin's child icon is of another kind"));
    EXPECT_THAT(log, testing::HasSubstr("View: the skin has no child area"));
    // A View only logs what is missing, but a TextButton refuses a skin that holds nothing but a
    // nameless box.
    EXPECT_THROW(make<TextButton>(skin("9x9\n  - box *x*")), Error);

    // An unknown symbol leaves the component without content, and looking for children in it must
    // still give an empty result.
    auto none = make<View>("no.such.skin");
    EXPECT_FALSE(none->content);
    EXPECT_FALSE(none->getChildTimeclipInstance("icon"));
}

TEST_F(BaseObjectTest, HiddenChildrenShowOnceTheirComponentDoes) {
    auto view = make<View>(skin("99x99\n  btnOk button hidden"));
    // The component takes over the hidden state from its skin. If the content stayed hidden as
    // well, showing the button would show nothing.
    EXPECT_FALSE(view->btnOk->visible());
    EXPECT_TRUE(view->btnOk->content->visible());
}

TEST_F(BaseObjectTest, SortsChildrenByDrawPriority) {
    struct Noting : BaseObject {
        int ended = 0;
        void destroy() override { ++ended, BaseObject::destroy(); }
    };
    auto owner = make<BaseObject>(skin("9x9")), other = make<BaseObject>();
    auto a = make<Noting>(), b = make<Noting>(), c = make<Noting>();
    b->setDrawPriority(5);
    // `a` comes twice but keeps its first place: among equal priorities the order of adding
    // counts, and `b` with 5 goes last.
    for (auto& child : {a, b, c, a}) owner->addObject(child);
    EXPECT_THAT(owner->newObjects, ElementsAre(a, c, b));
    EXPECT_THAT(owner->children(), ElementsAre(owner->content, a, c, b));
    a->setDrawPriority(9);
    EXPECT_THAT(owner->newObjects, ElementsAre(c, b, a));
    EXPECT_THAT(owner->children(), ElementsAre(owner->content, c, b, a));
    auto d = make<Noting>();
    // addAt alone places it outside the managed children. Setting a priority of 7 makes it one of
    // them, between `b` with 5 and `a` with 9.
    owner->addAt(d, 0); // becomes a managed one by its priority
    d->setDrawPriority(7);
    EXPECT_THAT(owner->children(), ElementsAre(owner->content, c, b, d, a));
    owner->removeObject(d);
    // Adding it to another owner takes it away from the first, so the new skin below doesn't end
    // it.
    other->addObject(b);
    EXPECT_THAT(owner->newObjects, ElementsAre(c, a));

    auto inSkin = make<Noting>();
    owner->content->add(inSkin);
    // A new skin ends the managed children and also the components that lay in the old content,
    // three in all.
    owner->replaceSkin(skin("5x5\n  - box *x*"));
    EXPECT_EQ(a->ended + c->ended + inSkin->ended, 3);
    EXPECT_EQ(b->ended, 0);
    EXPECT_EQ(owner->content->width(), 5);
}

TEST_F(BaseObjectTest, ShowsItsTipWhileThePointerIsOverIt) {
    struct Tip : Object, IToolTip {
        std::string did;
        void setData(const Value& data) override { did += data.toText() + " "; }
        void setPosition(int x, int y, int w, int h) override {
            did += toText(x) + "," + toText(y) + " " + toText(w) + "x" + toText(h) + " ";
        }
        void show() override { did += "show "; }
        void hide() override { did += "hide "; }
    };
    auto tip = make<Tip>();
    auto view = make<BaseObject>(skin("50x40\n  - box *x*"));
    view->setPosition(100, 20);
    stage->add(view);
    // There is no tip to change yet, so this leaves no trace.
    view->changeTip("none yet");
    view->setTip(tip, "a");
    move(110, 30);
    // With the pointer over the view, new data goes to the tip at once, without placing or showing
    // it again.
    view->changeTip("b");
    move(10, 10);
    move(110, 30);
    // Destroying the view hides its tip. The move that follows must not hide it a second time.
    view->destroy();
    move(10, 10);
    EXPECT_EQ(tip->did, "a 100,20 50x40 show b hide b 100,20 50x40 show hide ");
}

TEST_F(BaseObjectTest, TicksOnePassAfterRegistration) {
    struct Ticking : BaseObject {
        std::vector<uint32_t> ticks;
        void tick(uint32_t ms) override {
            ticks.push_back(ms);
            // Leaves the list of ticking objects while the manager is going through it.
            if (ticks.size() == 3) setTickEnable(false);
        }
    };
    auto frame = [&](int ms) {
        clock.advance(ms);
        stage->frame();
    };
    auto early = make<Ticking>(), gone = make<Ticking>();
    early->setTickEnable(true);
    gone->setTickEnable(true);
    // The manager hasn't started, so frames pass without a tick.
    frame(10);
    EXPECT_THAT(early->ticks, IsEmpty());
    TickManager& manager = TickManager::instance();
    EXPECT_THROW(make<TickManager>(), Error);
    manager.start(stage);
    // A second start must change nothing; otherwise the times below would be seen twice.
    manager.start(stage);
    // This pass only takes in the new objects, so 20 is missing from the ticks. They begin with
    // 30, and the object switches itself off after the third, before the last 5.
    frame(20);
    gone = {}; // must not be called any more
    frame(30);
    frame(0);
    frame(5);
    frame(5);
    EXPECT_THAT(early->ticks, ElementsAre(30, 0, 5));
    manager.stop();
    early->setTickEnable(true);
    // Two frames are needed: registration takes one pass, so a single silent frame would prove
    // nothing.
    frame(5), frame(5);
    EXPECT_EQ(early->ticks.size(), 3u);
}

} // namespace
} // namespace qm
