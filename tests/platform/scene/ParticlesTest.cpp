/*
 * Drives effects through the particle system on a stepped clock and checks what a stage draws of
 * them. A key added to an effect is a callback: once its time has come, each draw runs it with the
 * key's time and the age since then, and it creates that frame's particles through a prototype.
 * Tests therefore change captured variables between draws to change what is seen. The draw data
 * holds four vectors for a particle: centre, half axes, atlas part and colour.
 */
#include "platform/scene/effects/Particles.h"
#include "Drawn.h"
#include "platform/loop/Clock.h"
#include "platform/loop/EventLoop.h"

#include <gmock/gmock.h>
#include <numeric>

using testing::ElementsAre;
using testing::FloatNear;
using enum DrawData::Factor;
using Vector4 = DrawList::Vector4;

// Every atlas made here gets this one pair, kept per worker, so particles of different atlases can
// share a draw.
struct Pair {
    Ref<TextureRef> colour = make<TextureRef>(5), opacity = make<TextureRef>(6);
};
// A grid of 4 by 4 cells, counted along the rows, of which `count` are played from cell `first`
// on.
static Ref<ParticleAtlas> atlas(int first = 0, int count = 1, double rate = 1, bool loop = false) {
    return make<ParticleAtlas>(perWorker<Pair>().colour, perWorker<Pair>().opacity, 4, 4, first, count, rate, loop);
}

/// 10 by 20 units, from 1 s to 5 s.
static Ref<ParticlePrototype> prototype(const Ref<ParticleAtlas>& atlas, bool animated = false,
                                        DrawData::Factor destination = one) {
    // A key begins with its time and ends with colour and opacity; its third number scales the
    // width. The width doubles between 1 s and 3 s while the opacity falls to a half, and to
    // nothing at 5 s.
    return make<ParticlePrototype>(10, 20, atlas, animated, sourceAlpha, destination,
                                   std::vector<ParticlePrototype::Key>{
                                       {1, 0, 1, 1, 1, 1, 1, 1}, {3, 0, 2, 1, 0, 2, 1, 0.5}, {5, 0, 2, 1, 0, 2, 1, 0}});
}

struct Particles : testing::Test {
    Particles() {
        // The system is one instance shared by the tests, so its old children go before it joins
        // this stage.
        system.removeChildren();
        stage.root->addChild(Ref(&system));
    }
    // Keys refer to locals of the test body, which are gone by now; an effect left in the shared
    // system would run them at a later test's draw.
    ~Particles() override {
        while (!system.effects().empty()) system.remove(system.effects().back());
    }
    /// Centres of what is seen.
    std::vector<Vector3> places() {
        std::vector<Vector3> all;
        std::vector<Vector4> items = stage.draw().items();
        for (size_t i = 0; i < items.size(); i += 4) all.push_back({items[i][0], items[i][1], items[i][2]});
        return all;
    }
    StepClock clock;
    Stage3D stage;
    ParticleSystem& system = ParticleSystem::instance();
};

// Passes the two notices of the system on to functions that a test may set; an empty one is
// skipped.
struct Effect : ParticleEffect {
    using ParticleEffect::ParticleEffect;
    void onAdded() override {
        if (added) added();
    }
    void onRemove() override {
        if (removed) removed();
    }
    std::function<void()> added, removed;
};

TEST_F(Particles, LiveBetweenTheirKeys) {
    struct Case {
        double age;
        std::vector<Vector4> items; // half axes and colour
    };
    // The span is half open: seen at 1 s, gone at 5 s, and an age that is not a number draws
    // nothing. Between keys the values are linear, and the 0.5 given to create() multiplies the
    // opacity. At 2 s, midway between two keys, the half width is 5 * 1.5 = 7.5 and the opacity
    // 0.75 * 0.5 = 0.375.
    Case cases[] = {
        {0.99, {}},
        {1, {{5, 0, 0, 10}, {1, 1, 1, 0.5F}}},
        {2, {{7.5F, 0, 0, 10}, {0.5F, 1.5F, 1, 0.375F}}},
        {4.99, {{10, 0, 0, 10}, {0, 2, 1, 0.00125F}}},
        {5, {}},
        {std::nan(""), {}},
    };
    double age = 0;
    Ref<Effect> effect = make<Effect>();
    Ref<ParticlePrototype> kind = prototype(atlas());
    effect->addKey(0, [&](double, double) { kind->create(*effect, age, {0, 0, 100}, 0, 1, 1, 0.5); });
    system.add(effect);
    for (const Case& c : cases) {
        age = c.age;
        std::vector<Vector4> items = stage.draw().items();
        // A case lists two of a particle's four vectors, hence the factor; items[1] and items[3]
        // are compared.
        ASSERT_EQ(items.size(), c.items.size() * 2) << age;
        for (size_t i = 0; i < c.items.size(); ++i)
            EXPECT_THAT(items[1 + i * 2], testing::Pointwise(testing::FloatNear(1e-5F), c.items[i])) << age;
    }
}

TEST_F(Particles, PlayTheirAtlas) {
    struct Case {
        bool animated, loop;
        double age, firstFrame;
        int cell;
    };
    // The first frame and the frames played are each cut to whole numbers before they are added.
    // At 1.49 s that is 5 + 5 = 10, which wraps to 2 of 8; the uncut sum of 11.86 would give 3.
    // Without a loop, 5 + 4 = 9 stops at the last frame, 7, and an atlas that is not animated
    // stays at 6.
    Case cases[] = {
        {true, true, 1, 5, 3 + 1}, // 8 frames from the third cell, 4 a second
        {true, true, 1.25, 5, 3 + 2}, {true, true, 1.49, 5.9, 3 + 2},
        {true, false, 1, 5, 3 + 7},   {false, true, 1.5, 6.7, 3 + 6},
    };
    for (const Case& c : cases) {
        Ref<Effect> effect = make<Effect>();
        Ref<ParticlePrototype> kind = prototype(atlas(3, 8, 4, c.loop), c.animated);
        effect->addKey(0, [&](double, double) { kind->create(*effect, c.age, {0, 0, 100}, 0, 1, 1, 1, c.firstFrame); });
        system.add(effect);
        Vector4 part = stage.draw().items().at(2);
        // The part begins with column / 4 and row / 4. Cell 9 is column 1 of row 2: 0.25 * 4 + 0.5
        // * 16 = 9.
        EXPECT_EQ(part[0] * 4 + part[1] * 16, static_cast<float>(c.cell)) << c.age << " " << c.firstFrame;
        system.remove(effect);
    }
}

TEST_F(Particles, TurnAboutTheAtlasOrigin) {
    Ref<Effect> effect = make<Effect>();
    Ref<ParticleAtlas> arc = atlas();
    arc->originY = 1; // drawn from the middle of its lower edge
    Ref<ParticlePrototype> kind = prototype(arc);
    double rotation = 0;
    effect->addKey(0, [&](double, double) { kind->create(*effect, 1, {0, 0, 100}, rotation); });
    system.add(effect);
    // The centre lies half the height, 10, above the lower edge, and up is negative y here. A
    // quarter turn about that edge takes it to -10 in x.
    EXPECT_EQ(places().at(0), (Vector3{0, -10, 100}));
    rotation = std::numbers::pi / 2;
    EXPECT_LT((places().at(0) - Vector3{-10, 0, 100}).length(), 1e-4);
}

TEST_F(Particles, StayBehindOrFollowTheEffectIfLocal) {
    for (bool local : {false, true}) {
        Ref<Node3D> node = make<Node3D>();
        node->z = 100;
        Ref<Effect> effect = make<Effect>(node, Vector3{0, 0, 5});
        Ref<ParticlePrototype> kind = prototype(atlas());
        std::vector<Vector3> directions;
        for (double time : {0.0, 1.0, 2.0})
            effect->addKey(time, [&](double, double) {
                kind->create(*effect, 1, {});
                directions.push_back(effect->direction());
            });
        effect->local = local;
        system.add(effect);
        // One draw at each key's time: the first key begins with the node at 0, the second with it
        // at 30. At 1.9 s the third is not due yet.
        places();
        clock.advance(1000), node->x = 30, effect->setDirection({1, 0, 0});
        places();
        clock.advance(900), node->x = 50;
        directions.clear();
        // Particles of a local effect move with the node to 50; the others stay where the node was
        // when their key began. The direction is kept per key in both cases.
        double first = local ? 50 : 0, second = local ? 50 : 30;
        EXPECT_THAT(places(), ElementsAre(Vector3{first, 0, 105}, Vector3{second, 0, 105}));
        EXPECT_THAT(directions, ElementsAre(Vector3{0, 0, 1}, Vector3{1, 0, 0}));
        EXPECT_EQ(effect->position(), (Vector3{50, 0, 105}));
        node = nullptr; // it stays put
        EXPECT_EQ(places().at(1).x, second);
        system.remove(effect);
    }
}

TEST_F(Particles, RandomNumbersAreTheSameInEachFrame) {
    Ref<Effect> effect = make<Effect>();
    std::vector<double> numbers;
    effect->addKey(0, [&](double, double) {
        for (int i = 0; i < 100; ++i) numbers.push_back(effect->random());
        // Stepping back by the 100 numbers just taken makes the next one equal to the first.
        effect->skipRandom(-100);
        numbers.push_back(effect->random());
    });
    system.add(effect);
    stage.draw();
    // Leaves the vector empty, so that the second frame's numbers are compared alone.
    std::vector<double> first = std::exchange(numbers, {});
    clock.advance(500);
    stage.draw();
    EXPECT_EQ(numbers, first);
    EXPECT_EQ(first.back(), first.front());
    first.pop_back();
    EXPECT_THAT(first, testing::Each(testing::AllOf(testing::Ge(0), testing::Lt(1))));
    EXPECT_EQ(std::set<double>(first.begin(), first.end()).size(), 100);
    // The mean of 100 even numbers strays by about 0.03, so 0.15 is five times that.
    EXPECT_NEAR(std::accumulate(first.begin(), first.end(), 0.0) / 100, 0.5, 0.15);
}

TEST_F(Particles, StoppedEffectsEndWithTheirLastParticle) {
    Ref<Effect> effect = make<Effect>();
    Ref<ParticlePrototype> kind = prototype(atlas()); // seen until 5 s after its key
    bool removed = false;
    effect->removed = [&] { removed = true; };
    for (double time : {0.0, 1.0, 2.0})
        effect->addKey(time, [&](double, double age) { kind->create(*effect, age, {0, 0, 100}); });
    system.add(effect);
    clock.advance(1500), stage.draw();
    // Stopped at 1.5 s, the effect does not begin its key at 2 s. At 4 s the particles are 4 s and
    // 3 s old and both seen; at 6 s the second reaches its end at 5 s, and the effect goes with
    // it.
    effect->stop();
    clock.advance(2500);
    EXPECT_EQ(places().size(), 2);
    clock.advance(1900); // 5.9 s: the second is all but over
    EXPECT_EQ(places().size(), 1);
    EXPECT_FALSE(removed);
    clock.advance(100), stage.draw();
    EXPECT_TRUE(removed);
    EXPECT_FALSE(effect->system());
}

TEST_F(Particles, EndAtTheirLifeAndMayBeginOthers) {
    Ref<Effect> effect = make<Effect>(), next = make<Effect>();
    std::vector<std::string> log;
    effect->life = 2;
    effect->setPosition({1, 2, 3});
    effect->added = [&] { log.push_back("added at " + toText(effect->position().y)); };
    // Adds an effect while the system is still busy removing this one, which must not upset the
    // draw.
    effect->removed = [&] { system.add(next); };
    effect->addKey(0.5, [&](double time, double age) { log.push_back(toText(time) + " " + toText(age)); });
    // The second call changes nothing: the log has a single "added", with the position already
    // set.
    system.add(effect), system.add(effect);
    stage.draw();
    clock.advance(1999), stage.draw();
    clock.advance(1), stage.draw();
    // The key gets its own time and 1.999 - 0.5 = 1.499; at 2 s the life is over and it is not run
    // again.
    EXPECT_THAT(log, ElementsAre("added at 2", "0.5 1.499"));
    EXPECT_THAT(system.effects(), ElementsAre(next));
}

TEST_F(Particles, LoseOnlyTheEffectThatThrows) {
    int reported = 0;
    EventLoop::current().onError([&](const std::exception&) { ++reported; });
    Ref<ParticlePrototype> kind = prototype(atlas());
    for (bool broken : {false, true, false}) {
        Ref<Effect> effect = make<Effect>();
        // A plain pointer, since a Ref held by its own key would keep the effect alive for good.
        effect->addKey(0, [&kind, broken, effect = effect.get()](double, double) {
            kind->create(*effect, 1, {0, 0, 100});
            if (broken) throw Error("a broken effect");
        });
        system.add(effect);
    }
    // The broken effect creates its particle before it throws, so that one must be withdrawn as
    // well. The second draw reports nothing new, as the effect has left the system.
    EXPECT_EQ(places().size(), 2);
    EXPECT_EQ(places().size(), 2);
    EXPECT_EQ(reported, 1);
    // The handler refers to a local and must not outlive the test.
    EventLoop::current().onError({});
}

TEST_F(Particles, TakeOneDrawForAllThatLookAlike) {
    // Fire and spark differ only in their atlas cell and fit in one draw, even when created in
    // turns; the blend factor of smoke needs its own.
    Ref<ParticlePrototype> fire = prototype(atlas()), spark = prototype(atlas(7)),
                           smoke = prototype(atlas(), false, oneMinusSourceAlpha);
    for (double depth : {100.0, 900.0}) {
        Ref<Effect> effect = make<Effect>();
        effect->setPosition({0, 0, depth});
        effect->addKey(0, [=, effect = effect.get()](double, double) {
            for (int i = 0; i < 3; ++i) fire->create(*effect, 1, {}), spark->create(*effect, 1, {0, 0, 300});
            smoke->create(*effect, 1, {0, 0, -50});
        });
        system.add(effect);
    }
    Drawn drawn = stage.draw();
    std::vector<int> sizes;
    for (const DrawData::Unit& unit : drawn.units) sizes.push_back(unit.items / 4);
    EXPECT_THAT(sizes, ElementsAre(6, 1, 6, 1));
    EXPECT_EQ(drawn.items().at(0)[2], 900); // the farther effect first, each in its own order
    EXPECT_THAT(drawn.units[0].textures, ElementsAre(5, 6));
}
