/*
 * Checks the measures, coordinates and child lists of display objects. A table of small scenes
 * gives the bounds that each must have in its parent; further tests change objects deep in a tree
 * and measure from the outside. The last ones follow the events of arriving on a stage and leaving
 * it, above all when a listener changes the tree while objects are still being told.
 */
#include "platform/display/tree/Graphics.h"
#include "platform/display/tree/Shape.h"
#include "platform/display/tree/Stage.h"

#include <gmock/gmock.h>

namespace {
// The fill has no opacity, yet the rectangle counts for size and bounds like a visible one.
Ref<Sprite> box(double width, double height, Point at = {}) {
    auto sprite = make<Sprite>();
    sprite->graphics().fill(0, 0);
    sprite->graphics().rect({0, 0, width, height});
    sprite->setPosition(at.x, at.y);
    return sprite;
}

/// A view that says its own size.
struct Fixed : Sprite {
    double width() const override { return 300; }
};

struct SizeCase {
    const char* what;
    std::function<Ref<DisplayObject>()> make;
    Rect bounds; // in the parent
};

const SizeCase sizeCases[] = {
    {"children count, hidden ones too",
     [] {
         auto outer = box(10, 10);
         auto hidden = box(20, 20, {30, 40});
         hidden->setVisible(false);
         outer->add(hidden);
         return outer;
     },
     {0, 0, 50, 60}},
    {"filters do not",
     [] {
         auto outer = box(10, 10);
         outer->setFilters({Filter::glow(0xFF0000)});
         return outer;
     },
     {0, 0, 10, 10}},
    {"a size of 0 and back",
     [] {
         // At width 0 the scale is 0, so the way back needs the unscaled width of 40: 20 / 40 =
         // 0.5.
         auto outer = box(40, 10);
         outer->setWidth(0);
         EXPECT_EQ(outer->width(), 0);
         outer->setWidth(20);
         EXPECT_EQ(outer->scaleX(), 0.5);
         return outer;
     },
     {0, 0, 20, 10}},
    {"a viewport shows its part at the origin and measures as it",
     [] {
         auto outer = box(100, 100, {5, 5});
         outer->add(box(10, 10, {30, 40}));
         outer->setViewport(Rect{20, 30, 50, 60});
         // The child's place 30, 40 less the viewport's corner 20, 30 plus the object's own place
         // 5, 5 gives 15, 15.
         EXPECT_EQ(outer->at(0)->toStage({0, 0}), (Point{15, 15}));
         return outer;
     },
     {5, 5, 50, 60}},
    {"turned by a right angle",
     [] {
         // A quarter turn sends x, y to -y, x: the box covers -10 to 0 across and 0 to 30 down,
         // then moves 100 to the right.
         auto outer = box(30, 10, {100, 0});
         outer->setRotation(90);
         return outer;
     },
     {90, 0, 10, 30}},
    {"turned over, it lies above its place",
     [] {
         // Half a turn about the x axis makes 0 to 10 into -10 to 0, and the place at y 10 brings
         // the top back to 0.
         auto outer = box(30, 10, {0, 10});
         outer->setRotationX(180);
         return outer;
     },
     {0, 0, 30, 10}},
    {"an object that says its own size still has its real bounds",
     [] {
         auto outer = make<Fixed>();
         outer->add(box(10, 10));
         EXPECT_EQ(outer->width(), 300);
         return outer;
     },
     {0, 0, 10, 10}},
    {"a line counts with its width",
     [] {
         auto shape = make<Shape>();
         // Half of the 4 lies on each side, ends included: 10 - 2 to 30 + 2 across, 8 to 12 down.
         shape->graphics().line(4);
         shape->graphics().moveTo({10, 10});
         shape->graphics().lineTo({30, 10});
         return shape;
     },
     {8, 8, 24, 4}},
};

TEST(Geometry, BoundsOfEachKindOfObject) {
    for (auto& c : sizeCases) {
        SCOPED_TRACE(c.what);
        auto parent = make<Sprite>();
        parent->add(c.make());
        EXPECT_EQ(parent->at(0)->bounds(*parent), c.bounds);
        EXPECT_EQ(parent->width(), c.bounds.width);
    }
}

TEST(Geometry, SizeFollowsWhatIsDeepInside) {
    auto inner = box(10, 10), middle = make<Sprite>(), outer = make<Sprite>();
    outer->add(middle);
    middle->add(inner);
    // Reading the width before each change shows that no earlier result is kept when something two
    // levels below changes.
    EXPECT_EQ(outer->width(), 10);
    inner->graphics().rect({0, 0, 50, 5});
    EXPECT_EQ(outer->width(), 50);
    inner->setX(20);
    EXPECT_EQ(outer->width(), 50);
    EXPECT_EQ(outer->content().x, 20);
    middle->remove(inner);
    EXPECT_EQ(outer->width(), 0);
}

TEST(Geometry, StageCoordinatesAndBack) {
    auto stage = make<Stage>(800, 600);
    auto mirrored = box(10, 10, {100, 50}), inner = box(10, 10, {10, 0});
    mirrored->setScaleX(-2);
    mirrored->setRotation(30);
    stage->add(mirrored);
    mirrored->add(inner);
    Point there = inner->toStage({3, 4}), back = inner->fromStage(there);
    // The turn by 30 degrees brings rounding with it, so the way back is compared with a
    // tolerance.
    EXPECT_NEAR(back.x, 3, 1e-9);
    EXPECT_NEAR(back.y, 4, 1e-9);
    mirrored->setRotation(0);
    // In mirrored the point is 10 + 3, 4, and on the stage 100 - 2 * 13, 50 + 4.
    EXPECT_EQ(inner->toStage({3, 4}), (Point{74, 54}));
}

TEST(Tree, ChildrenKeepTheirOrderWhenAddedMovedAndRemoved) {
    auto parent = make<Sprite>(), other = make<Sprite>();
    auto a = box(1, 1), b = box(1, 1), c = box(1, 1);
    parent->add(a);
    parent->add(b);
    parent->addAt(c, 99);
    EXPECT_EQ(parent->indexOf(c), 2);
    parent->add(a);
    EXPECT_THAT(parent->children(), testing::ElementsAre(b, c, a));
    other->add(b);
    EXPECT_EQ(parent->count(), 2);
    EXPECT_EQ(b->parent(), other);
    parent->remove(b); // not here
    EXPECT_EQ(b->parent(), other);
    // other already holds b, so this would close a ring in the tree; it is refused, and other
    // stays without a parent.
    b->add(other); // into itself
    EXPECT_FALSE(other->parent());
    a->name = "list";
    c->name = "item0";
    a->add(c);
    // A dot goes one level down; a wrong type or a missing step gives null.
    EXPECT_EQ(parent->child("list.item0"), c);
    EXPECT_FALSE(parent->child<Shape>("list.item0"));
    EXPECT_FALSE(parent->child("list.item1.x"));
}

TEST(Tree, ArrivalReachesAllBelowOnce) {
    auto stage = make<Stage>(100, 100);
    auto outer = make<Sprite>(), inner = make<Sprite>();
    outer->add(inner);
    std::string log;
    for (auto& [object, name] : {std::pair(outer, "outer"), std::pair(inner, "inner")}) {
        object->addEventListener("addedToStage", [&log, name = std::string(name)] { log += "+" + name; });
        // A raw pointer, since a Ref to the object in its own listener would make it hold itself.
        object->addEventListener("removedFromStage", [&log, name = std::string(name), o = object.get()] {
            log += o->stage() ? "-" + name : "?"; // still there
        });
    }
    stage->add(outer);
    stage->add(outer);
    outer->leaveParent();
    // The parent hears before the child both ways, and adding outer a second time sends nothing.
    EXPECT_EQ(log, "+outer+inner-outer-inner");
    stage->add(outer);
    stage = {};
    log.clear();
    make<Stage>(100, 100)->add(outer);
    EXPECT_EQ(log, "+outer+inner") << "on a second stage after the first has gone";
}

TEST(Tree, WhatAListenerHasMovedElsewhereStays) {
    auto stage = make<Stage>(100, 100);
    auto outer = make<Sprite>(), inner = make<Sprite>();
    outer->add(inner);
    stage->add(outer);
    int gone = 0;
    inner->addEventListener("removedFromStage", [&] { ++gone; });
    // Runs before the walk through outer gets to inner; inner hears of its removal by this move,
    // and the walk must not tell it again.
    outer->addEventListener("removedFromStage", [&] { stage->add(inner); });
    outer->leaveParent();
    EXPECT_EQ(gone, 1) << "once, on its way to the other place";
    EXPECT_EQ(inner->parent(), stage);
    inner->leaveParent();
    EXPECT_EQ(gone, 2);
}

TEST(Tree, NothingArrivesInWhatIsLeaving) {
    auto stage = make<Stage>(100, 100);
    auto outer = make<Sprite>(), inner = make<Sprite>(), row = make<Sprite>();
    outer->add(inner);
    stage->add(outer);
    int came = 0;
    row->addEventListener("addedToStage", [&] { ++came; });
    // The stage is still set at this moment, but row must not count as arrived; its event comes
    // with outer's return.
    outer->addEventListener("removedFromStage", [&] { inner->add(row); });
    outer->leaveParent();
    EXPECT_EQ(came, 0);
    stage->add(outer);
    EXPECT_EQ(came, 1);
}
} // namespace
