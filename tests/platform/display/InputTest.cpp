/*
 * Drives a stage with pointer, finger and key input and compares what its objects hear. In a
 * script, World::add() builds the scene and hear() has objects write their events into one log;
 * the calls on Input then send the events at once, so the log can be compared as soon as the
 * script ends. The clock moves only when a script or click() moves it, which matters for all that
 * depends on the time between two clicks.
 */
#include "platform/display/input/Input.h"
#include "platform/display/input/InputEvents.h"
#include "platform/display/input/KeyCodes.h"
#include "platform/display/tree/Clip.h"
#include "platform/display/tree/Graphics.h"
#include "platform/display/tree/Shape.h"
#include "platform/display/tree/Stage.h"
#include "platform/display/tree/TextField.h"
#include "platform/loop/Clock.h"

#include <gtest/gtest.h>

namespace {
void sheet(Sprite& sprite, Rect area, std::optional<Rect> hole = {}) {
    sprite.graphics().fill(0xFF00FF, 0);
    sprite.graphics().rect(area);
    // The second rectangle lies in the same fill as the first, so where they overlap the sheet is
    // open.
    if (hole) sprite.graphics().rect(*hole);
    sprite.graphics().endFill();
}

/// A stage of 100 by 100 with objects that write down what they hear.
struct World {
    StepClock clock;
    Ref<Stage> stage = make<Stage>(100, 100);
    std::string log;

    // An area without width leaves the object undrawn, so only what is put into it or drawn later
    // can be hit.
    template <class T = Sprite>
    Ref<T> add(const std::string& name, Rect area, Ref<Sprite> parent = {}) {
        auto object = make<T>();
        object->name = name;
        object->setPosition(area.x, area.y);
        if (area.width > 0) sheet(*object, {0, 0, area.width, area.height});
        (parent ? parent : Ref<Sprite>(stage))->add(object);
        return object;
    }
    /// Notes the event's target and its current one.
    void hear(const Ref<Sprite>& object, std::string_view types, int priority = 0) {
        // Takes the names one by one: in "mouseDown mouseUp" the first ends at 9 and the next
        // starts at 10. The last ends at the text's size, as find() gives npos there.
        for (size_t i = 0; i < types.size();) {
            const size_t end = std::min(types.find(' ', i), types.size());
            object->addEventListener(
                types.substr(i, end - i), [this, o = object.get()](Event& e) { note(*o, e); }, false, priority);
            i = end + 1;
        }
    }
    // at is the object whose listener runs, not the one that was hit: a click on a that climbs to
    // the stage is logged there as stage.click. An object without a name is written as stage.
    void note(DisplayObject& at, Event& e) {
        log += (log.empty() ? "" : " ") + (at.name.empty() ? "stage" : at.name) + "." + e.type;
    }
    // For clicks that shall each count: if the press would be taken for the stray second half of a
    // double click, time passes first. A press that isn't stray gets no wait, so two clicks on one
    // object can still form a double click.
    void click(double x, double y) {
        if (stage->input().isStray({x, y})) clock.advance(Input::DOUBLE_CLICK_MS + 1);
        clickAtOnce(x, y);
    }
    // The move comes first, since press() and release() take no place and act where the pointer
    // is.
    void clickAtOnce(double x, double y) {
        stage->input().move({x, y});
        stage->input().press();
        stage->input().release();
    }
};

struct Case {
    const char* what;
    std::function<void(World&)> script;
    const char* expected;
};

const std::string_view all = "mouseDown mouseUp click";

const Case cases[] = {
    {"up climbs to the root before the click",
     [](World& w) {
         auto a = w.add("a", {0, 0, 50, 50});
         w.hear(a, all);
         w.hear(w.stage, all);
         w.click(10, 10);
     },
     "a.mouseDown stage.mouseDown a.mouseUp stage.mouseUp a.click stage.click"},
    {"the click reaches what an up handler has hidden",
     [](World& w) {
         auto a = w.add("a", {0, 0, 50, 50});
         // The target is settled before mouseUp goes out, so hiding a here doesn't lose it the
         // click.
         w.stage->addEventListener("mouseUp", [a = a.get()] { a->setVisible(false); });
         w.hear(a, "click");
         w.click(10, 10);
     },
     "a.click"},
    {"a press that swaps the frame leaves the click to the clip",
     [](World& w) {
         auto clip = w.add<Clip>("clip", {0, 0, 0, 0});
         clip->setFrames(2);
         for (int frame : {1, 2}) {
             auto ground = make<Sprite>();
             sheet(*ground, {0, 0, 50, 50});
             clip->place(ground, frame, frame);
         }
         // The release meets another picture than the press, and the first is no longer on the
         // clip; what stays the same is the clip, so it gets the click.
         clip->addEventListener("mouseDown", [clip = clip.get()] { clip->show(2); });
         w.hear(clip, "click");
         w.click(10, 10);
     },
     "clip.click"},
    {"pressed on one and released on another is no click",
     [](World& w) {
         auto both = w.add("both", {0, 0, 100, 100});
         w.add("a", {0, 0, 50, 50}, both);
         w.add("b", {50, 0, 50, 50}, both);
         w.hear(both, all);
         w.stage->input().move({10, 10});
         w.stage->input().press();
         w.stage->input().move({60, 10});
         // a is still in its place when b gets the release, so not even both, which holds the two,
         // hears a click.
         w.stage->input().release();
     },
     "both.mouseDown both.mouseUp"},
    {"a listener added during a press does not hear it, on no object of the way",
     [](World& w) {
         auto a = w.add("a", {0, 0, 50, 50});
         // The stage comes after a on the way, but its new listener waits for the next press. That
         // press adds one more, which stays silent in turn, so the log has a single entry after
         // the bar.
         a->addEventListener("mouseDown", [&w] { w.hear(w.stage, "mouseDown"); });
         w.click(10, 10);
         w.log += "|";
         w.click(10, 10);
     },
     "| stage.mouseDown"},
    {"a high priority comes first and can end the event for all",
     [](World& w) {
         auto a = w.add("a", {0, 0, 50, 50});
         w.hear(a, "mouseDown");
         w.hear(a, "click");
         // Added after the logging listener but run before it because of its priority; it silences
         // that one and the stage's too.
         a->addEventListener("click", [](Event& e) { e.stopImmediatePropagation(); }, false, 10000);
         w.hear(w.stage, "click");
         w.click(10, 10);
     },
     "a.mouseDown"},
    {"an invisible sheet takes the pointer, its hole does not",
     [](World& w) {
         auto below = w.add("below", {0, 0, 100, 100});
         auto cover = w.add("cover", {0, 0, 0, 0});
         sheet(*cover, {0, 0, 100, 100}, Rect{40, 40, 20, 20});
         w.hear(below, "click");
         w.hear(cover, "click");
         w.click(10, 10);
         w.click(50, 50);
     },
     "cover.click below.click"},
    {"pointer off: own drawing lets through, children take it",
     [](World& w) {
         auto below = w.add("below", {0, 0, 100, 100});
         auto layer = w.add("layer", {0, 0, 100, 100});
         auto button = w.add("button", {0, 0, 20, 20}, layer);
         // At 50, 50 the click falls through layer's own drawing to below; at 10, 10 the button, a
         // child, still takes it.
         layer->pointer = false;
         for (auto& o : {below, button}) w.hear(o, "click");
         w.click(50, 50);
         w.click(10, 10);
     },
     "below.click button.click"},
    {"childPointer off: the object stands for all inside; both off: nothing is hit",
     [](World& w) {
         auto below = w.add("below", {0, 0, 100, 100});
         auto box = w.add("box", {0, 0, 0, 0});
         auto inner = w.add("inner", {0, 0, 50, 50}, box);
         // Has no effect while box stands for its children: the area of inner still counts, and
         // box is the target.
         inner->pointer = false;
         box->childPointer = false;
         for (auto& o : {below, box, inner}) w.hear(o, "click");
         w.click(10, 10);
         box->pointer = false;
         w.click(10, 10);
     },
     "box.click below.click"},
    {"what has no width covers nothing, and a mask without width leaves nothing to hit",
     [](World& w) {
         auto below = w.add("below", {0, 0, 100, 100});
         auto box = w.add("box", {0, 0, 0, 0});
         for (double x : {0, 90}) w.add("end", {x, 0, 10, 20}, box);
         // Scaled to no width, the bar must not fill the gap between the two ends: 50, 10 reaches
         // below, while 95, 10 lies on the right end and goes to box.
         w.add("bar", {0, 0, 50, 20}, box)->setWidth(0);
         box->childPointer = false;
         auto masked = w.add("masked", {0, 50, 100, 20}), mask = w.add("mask", {0, 50, 100, 20});
         masked->setMask(mask);
         for (auto& o : {below, box, masked}) w.hear(o, "click");
         w.click(50, 60);
         // A mask with no area hides all of masked, so the same point now belongs to below.
         mask->setScaleX(0);
         w.click(50, 60);
         w.click(50, 10);
         w.click(95, 10);
     },
     "masked.click below.click below.click box.click"},
    {"the input method has the keys, but for the back key, only while its field has the focus",
     [](World& w) {
         auto field = make<TextField>();
         field->setEditable(true);
         w.stage->add(field);
         auto b = w.add("b", {0, 0, 50, 50});
         w.hear(b, "keyDown");
         w.hear(w.stage, "keyDown");
         w.stage->setFocus(field);
         // Starts a composition in the field; the key 65 that follows is then kept from the stage,
         // while the back key passes.
         w.stage->input().compose("ni", 2);
         w.stage->input().keyDown(65);
         w.stage->input().keyDown(Keys::BACK);
         w.log += "|";
         w.stage->setFocus(b);
         w.stage->input().keyDown(65);
         w.log += "|";
         w.stage->setFocus(field);
         w.stage->input().compose("ni", 2);
         // With its field off the stage, the composition no longer holds the keys back.
         w.stage->remove(field);
         w.stage->input().keyDown(65);
     },
     "stage.keyDown| b.keyDown stage.keyDown| stage.keyDown"},
    {"a key that was held when the input method took over is released",
     [](World& w) {
         auto field = make<TextField>();
         field->setEditable(true);
         w.stage->add(field);
         w.hear(w.stage, "keyUp");
         w.stage->input().keyDown('W');
         w.stage->setFocus(field);
         w.stage->input().compose("ni", 2);
         // N was not pressed through keyDown(), so its release is kept back. The first W ends the
         // press from before the composition; the second finds nothing held.
         for (int key : {'N', 'W', 'W'}) w.stage->input().keyUp(key);
     },
     "stage.keyUp"},
    {"a shape is never the target, what holds it is",
     [](World& w) {
         auto box = w.add("box", {0, 0, 0, 0});
         auto shape = make<Shape>();
         shape->graphics().fill(0);
         shape->graphics().circle({50, 50}, 20);
         box->add(shape);
         w.hear(box, "click");
         w.click(50, 50);
         // 15 off the centre in both directions is about 21.2 away, more than the radius of 20.
         w.click(35, 35); // in its box, not in the circle
     },
     "box.click"},
    {"a view's own event climbs from a row",
     [](World& w) {
         auto list = w.add("list", {0, 0, 0, 0});
         auto row = w.add("row", {0, 0, 50, 20}, list);
         row->addEventListener("click", [row = row.get()] { row->dispatchEvent(make<Event>("ROW", true)); });
         w.hear(list, "ROW");
         w.click(10, 10);
     },
     "list.ROW"},
    {"a view may end itself in its own click",
     [](World& w) {
         w.add("a", {0, 0, 50, 50});
         auto find = [&w] { return w.stage->child<Sprite>("a"); };
         // The script keeps no Ref to a, so the object must outlast its own removal until its
         // listeners have run, and the event still climbs to the stage.
         find()->addEventListener("click", [&w, find] { w.stage->remove(find()); });
         w.hear(w.stage, "click");
         w.click(10, 10);
         EXPECT_EQ(w.stage->count(), 0);
     },
     "stage.click"},
    {"a press moves the focus first, and the new holder is named",
     [](World& w) {
         auto a = w.add("a", {0, 0, 50, 50}), b = w.add("b", {50, 0, 50, 50});
         w.hear(b, "focusIn mouseDown");
         a->addEventListener("focusOut", [&w, b](Event& e) {
             // When a hears focusOut, the stage already names b as the focus.
             w.log += w.stage->focus() == b && dynamic_cast<FocusEvent&>(e).relatedObject == b ? "handed" : "wrong";
         });
         w.stage->setFocus(a);
         w.click(60, 10);
         // Nothing lies here, and a press on the empty stage takes the focus away.
         w.click(60, 90);
         EXPECT_FALSE(w.stage->focus());
     },
     "handed b.focusIn b.mouseDown"},
    {"the stage as the focus is nobody",
     [](World& w) {
         auto a = w.add("a", {0, 0, 50, 50});
         w.hear(a, "focusIn focusOut");
         w.stage->setFocus(a);
         w.stage->setFocus(w.stage);
         EXPECT_FALSE(w.stage->focus());
     },
     "a.focusIn a.focusOut"},
    {"over and out come once an object, not a child, also when the tree changes under the pointer",
     [](World& w) {
         auto box = w.add("box", {0, 0, 100, 50});
         auto left = w.add("left", {0, 0, 50, 50}, box);
         w.add("right", {50, 0, 50, 50}, box);
         w.hear(box, "rollOver rollOut");
         w.hear(left, "rollOver rollOut");
         w.stage->input().move({10, 10});
         w.stage->input().move({60, 10});
         w.stage->input().move({10, 10});
         // No move follows the removal, yet left and box each get their rollOut, the inner one
         // first.
         w.stage->remove(box);
         w.stage->frame();
     },
     "left.rollOver box.rollOver left.rollOut left.rollOver left.rollOut box.rollOut"},
    {"outside the window a press still moves and ends",
     [](World& w) {
         w.add("a", {0, 0, 50, 50});
         w.hear(w.stage, "mouseMove mouseUp");
         w.stage->input().move({10, 10});
         w.stage->input().press();
         // Leaving the window while pressed ends nothing: the move and the release outside still
         // reach the stage.
         w.stage->input().leave();
         w.stage->input().move({-50, 300});
         w.stage->input().release();
     },
     "stage.mouseMove stage.mouseMove stage.mouseUp"},
    {"two clicks are a double one, where wanted",
     [](World& w) {
         auto a = w.add("a", {0, 0, 50, 50});
         a->doubleClick = true;
         w.hear(a, "click doubleClick");
         w.click(10, 10);
         w.click(10, 10);
         w.click(10, 10);
     },
     "a.click a.click a.doubleClick a.click"},
    {"a finger stage knows no pointer that rests",
     [](World& w) {
         auto a = w.add("a", {0, 0, 50, 50});
         w.stage->touchOnly = true;
         w.hear(a, "rollOver mouseDown rollOut");
         w.stage->input().move({10, 10});
         w.stage->input().press();
         w.stage->input().release();
     },
     "a.rollOver a.mouseDown a.rollOut"},
    {"the first finger is the pointer, others are fingers only",
     [](World& w) {
         auto a = w.add("a", {0, 0, 50, 50}), b = w.add("b", {50, 0, 50, 50});
         for (auto& o : {a, b}) w.hear(o, "touchBegin touchEnd mouseDown click");
         auto& input = w.stage->input();
         // Finger 7 comes first and so also acts as the mouse; 8 sends touch events alone.
         input.touchBegin(7, {10, 10});
         input.touchBegin(8, {60, 10});
         input.touchEnd(8, {60, 10});
         input.touchEnd(7, {10, 10});
     },
     "a.touchBegin a.mouseDown b.touchBegin b.touchEnd a.touchEnd a.click"},
    {"a locked pointer points at nothing, and fingers still do",
     [](World& w) {
         auto a = w.add("a", {0, 0, 50, 50});
         w.hear(a, "rollOver touchBegin mouseDown mouseUp touchEnd click");
         w.hear(w.stage, "touchBegin mouseDown mouseUp");
         w.stage->pointerLocked = true;
         // A locked pointer's press goes to the stage alone; the finger below hits a but doesn't
         // turn into mouse events.
         w.click(10, 10);
         w.stage->input().touchBegin(1, {10, 10});
         w.stage->input().touchEnd(1, {10, 10});
     },
     "stage.mouseDown stage.mouseUp a.touchBegin stage.touchBegin a.touchEnd"},
    {"keys go to the focus and climb, without one to the stage",
     [](World& w) {
         auto a = w.add("a", {0, 0, 50, 50});
         w.hear(a, "keyDown");
         w.hear(w.stage, "keyDown");
         w.stage->input().keyDown(65);
         w.stage->setFocus(a);
         w.stage->input().keyDown(65);
         w.stage->addEventListener("keyDown", [](Event& e) { e.preventDefault(); });
         // false tells the caller that a listener has prevented the default action.
         EXPECT_FALSE(w.stage->input().keyDown(65));
     },
     "stage.keyDown a.keyDown stage.keyDown a.keyDown stage.keyDown"},
    {"Tab goes on to the next field that can be typed in, with Shift to the one before",
     [](World& w) {
         const auto account = make<TextField>(), label = make<TextField>(), hidden = make<TextField>(),
                    password = make<TextField>();
         for (const auto& field : {account, hidden, password}) field->setEditable(true);
         hidden->setVisible(false);
         for (const auto& field : {account, label, hidden, password}) w.stage->add(field);
         Input& input = w.stage->input();
         input.keyDown(Keys::TAB);
         EXPECT_FALSE(w.stage->focus());
         w.stage->setFocus(account);
         // label can't be typed in and hidden isn't visible, so the next after account is
         // password; after the last it goes on with the first.
         input.keyDown(Keys::TAB);
         EXPECT_TRUE(w.stage->focus() == password);
         input.keyDown(Keys::TAB);
         EXPECT_TRUE(w.stage->focus() == account);
         input.modifiers.shift = true;
         input.keyDown(Keys::TAB);
         EXPECT_TRUE(w.stage->focus() == password);
     },
     ""},
};

TEST(Input, SendsTheExpectedEventsForEachScript) {
    for (auto& c : cases) {
        SCOPED_TRACE(c.what);
        World w;
        c.script(w);
        EXPECT_EQ(w.log, c.expected);
    }
}

/// Clicks on "a", a button that leaves the stage at its first click: "b" lies below it.
struct Doubled : World {
    // b is added first and so lies under a; the order of the two matters.
    Ref<Sprite> b = add("b", {0, 0, 50, 50}), a = add("a", {0, 0, 50, 50});
    Doubled() {
        hear(a, "click");
        hear(b, "touchBegin mouseDown mouseUp touchEnd click");
    }
    // The logging listener from the constructor was added before this one, so a.click is written
    // before a leaves.
    void leaveAtClick() {
        a->addEventListener("click", [this] { a->leaveParent(); });
    }
};

TEST(Input, TheSecondClickOfADoubleClickMeetsNothingNew) {
    const struct {
        const char* what;
        std::function<void(Doubled&)> script;
        const char* expected;
    } doubled[] = {
        {"only fingers are told of it",
         [](Doubled& w) {
             w.leaveAtClick();
             w.clickAtOnce(10, 10);
             w.clock.advance(150);
             // b has only now come under the pointer, so this counts as the rest of a double click
             // aimed at a: b hears the touch, but gets neither click nor focus.
             w.clickAtOnce(12, 11);
             EXPECT_FALSE(w.stage->focus());
         },
         "a.click b.touchBegin b.touchEnd"},
        {"it doesn't make the time longer",
         [](Doubled& w) {
             w.leaveAtClick();
             w.clickAtOnce(10, 10);
             w.clock.advance(400);
             w.clickAtOnce(10, 10);
             w.log.clear();
             // 400 + 101 = 501 ms after the first click, but only 101 after the one that was held
             // back: the time runs from the first.
             w.clock.advance(101);
             w.clickAtOnce(10, 10);
         },
         "b.touchBegin b.mouseDown b.touchEnd b.mouseUp b.click"},
        {"elsewhere it is a click of its own",
         [](Doubled& w) {
             w.leaveAtClick();
             w.clickAtOnce(10, 10);
             // 15 away from the first click, it counts though no time has passed.
             w.clickAtOnce(10, 25);
         },
         "a.click b.touchBegin b.mouseDown b.touchEnd b.mouseUp b.click"},
        {"a screen that opens slowly keeps it waiting",
         [](Doubled& w) {
             w.a->addEventListener("click", [&w] { w.clock.stall(3000); });
             w.leaveAtClick();
             w.clickAtOnce(10, 10);
             w.clock.stall(3000);
             w.stage->input().beginFrame();
             w.clickAtOnce(10, 10);
             // Only what comes after the 15 frames of 33 ms, 495 ms in all, is compared: by then a
             // click on b counts.
             w.log.clear();
             for (int i = 0; i < 15; ++i) {
                 w.clock.advance(33);
                 w.stage->frame();
             }
             w.clickAtOnce(10, 10);
         },
         "b.touchBegin b.mouseDown b.touchEnd b.mouseUp b.click"},
        {"a button that looks different now counts on",
         [](Doubled& w) {
             w.a->addEventListener("click", [&w] {
                 // Each click puts a new label on top, but it lies inside a, which was clicked
                 // before, so all three count.
                 for (const auto& label : w.a->children()) label->leaveParent();
                 w.add("label", {0, 0, 50, 50}, w.a);
             });
             for (int i = 0; i < 3; ++i) w.clickAtOnce(10, 10);
         },
         "a.click a.click a.click"},
        {"a row that shows another record is something new, what lies outside the list isn't",
         [](Doubled& w) {
             w.clickAtOnce(10, 10);
             // a doesn't lie in b, so this changes nothing for it; the same call for a makes the
             // next click a stray one.
             Input::replaced(*w.b);
             w.clickAtOnce(10, 10);
             Input::replaced(*w.a);
             w.clickAtOnce(10, 10);
         },
         "a.click a.click"},
        {"a locked pointer's press always counts",
         [](Doubled& w) {
             w.leaveAtClick();
             w.hear(w.stage, "mouseDown");
             w.clickAtOnce(10, 10);
             w.stage->pointerLocked = true;
             // A locked pointer is aimed at no object, so its press counts in spite of the short
             // time; the first mouseDown in the log is the one that climbed from a.
             w.clickAtOnce(10, 10);
         },
         "stage.mouseDown a.click stage.mouseDown"},
        {"a finger's second tap",
         [](Doubled& w) {
             w.leaveAtClick();
             // The second tap has another finger number and comes at once, and is still held back
             // from the mouse events.
             for (int finger : {1, 2}) {
                 w.stage->input().touchBegin(finger, {10, 10});
                 w.stage->input().touchEnd(finger, {10, 10});
             }
         },
         "a.click b.touchBegin b.touchEnd"},
    };
    for (auto& c : doubled) {
        SCOPED_TRACE(c.what);
        Doubled w;
        c.script(w);
        EXPECT_EQ(w.log, c.expected);
    }
}

TEST(Input, DragKeepsTheGrabAndIsUpToDateForMoveListeners) {
    World w;
    auto box = w.add("box", {10, 10, 50, 50});
    auto cursor = w.add("cursor", {5, 0, 10, 10}, box);
    double seen = -1;
    w.stage->addEventListener("mouseMove", [&] { seen = cursor->y(); });
    w.stage->input().move({17, 13});
    w.stage->input().press();
    // The rectangle is in box's coordinates: x is fixed at 5, y goes from 0 to 40. The grab is 2,
    // 3 inside the cursor, which starts at 15, 10 on the stage.
    cursor->drag(Rect{5, 0, 0, 40});
    w.stage->input().move({90, 33});
    // 33 less 10 for box and 3 for the grab is 20, and the listener sees it already: the drag is
    // applied before mouseMove is sent.
    EXPECT_EQ(seen, 20);
    EXPECT_EQ(cursor->x(), 5);
    w.stage->input().move({90, 99});
    // 99 - 10 - 3 = 86 is cut to the limit of 40.
    EXPECT_EQ(seen, 40);
    cursor->drop();
    // Still dragged, the cursor would go back to 0.
    w.stage->input().move({90, 13});
    EXPECT_EQ(cursor->y(), 40);
}

TEST(Input, FramesReachObjectsOffTheTree) {
    World w;
    auto apart = make<Sprite>();
    int frames = 0;
    apart->addEventListener("enterFrame", [&] { ++frames; });
    w.stage->frame();
    w.stage->frame();
    EXPECT_EQ(frames, 2);
}
} // namespace
