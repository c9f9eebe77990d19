/*
 * Tests how a Sound3D derives volume and pan from its place relative to a listening node, how it
 * follows another node, and how sounds are registered. Places are set first and update() then
 * recomputes what is heard. Each new sound enters both SoundRegistry, which finds it by id or
 * address, and the queue of UploadQueues, which hands it out once.
 */
#include "platform/sound/Sound3D.h"
#include "platform/scene/Node3D.h"
#include "platform/scene/UploadQueues.h"
#include "platform/sound/SoundRegistry.h"

#include <gmock/gmock.h>

#include <numbers>

using testing::ElementsAre;
using testing::IsEmpty;

TEST(Sound3D, IsHeardFromItsPlace) {
    // A camera that stands at (100, 0, 0) and looks along +y: +x is to its right, and its own y axis points down.
    Ref<Node3D> ear = make<Node3D>();
    ear->x = 100, ear->rotationX = -std::numbers::pi / 2;
    struct Case {
        Vector3 place;
        double volume, pan;
    };
    const double diagonal = std::sqrt(0.5);
    // Volume is 8 / (1 + distance / 300)², so 300 away gives 8 / 4 = 2. Pan is the share of the
    // distance that points to the right. The last place is 900 right and 900 behind: the distance
    // is about 1273, giving a pan of 0.707 and a volume of about 0.29.
    for (const Case& c : {Case{{100, 0, 0}, 8, 0},
                          {{400, 0, 0}, 2, 1},
                          {{-200, 0, 0}, 2, -1},
                          {{100, 300, 0}, 2, 0},
                          {{100, 0, -300}, 2, 0},
                          {{1000, -900, 0}, 8 / std::pow(1 + 3 / diagonal, 2), diagonal}}) {
        auto sound = make<Sound3D>("a.mp3", ear, 8, 300);
        sound->x = c.place.x, sound->y = c.place.y, sound->z = c.place.z;
        sound->update();
        EXPECT_NEAR(sound->realVolume(), c.volume, 1e-9);
        EXPECT_NEAR(sound->pan(), c.pan, 1e-9);
    }
}

TEST(Sound3D, FollowsAndFallsSilent) {
    Ref<Node3D> ear = make<Node3D>(), body = make<Node3D>(), model = make<Node3D>();
    body->addChild(model);
    // The parent's offset counts too: -100 - 200 = -300, to the left of the ear. The volume is
    // then 4 / (1 + 1)² = 1 and the pan -1.
    body->x = -100, model->x = -200;
    auto sound = make<Sound3D>("a.mp3", ear, 4, 300);
    EXPECT_EQ(sound->state(), Sound3D::STOPPED);
    sound->followed = model;
    sound->play(7); // counts at once among those that play
    EXPECT_TRUE(sound->playing());
    EXPECT_EQ(sound->loops(), 7);
    EXPECT_DOUBLE_EQ(sound->realVolume(), 1);
    EXPECT_DOUBLE_EQ(sound->pan(), -1);

    sound->muted = true;
    // Muting works at once, without waiting for update().
    EXPECT_EQ(sound->realVolume(), 0);
    sound->update();
    EXPECT_EQ(sound->realVolume(), 0);
    sound->muted = false;
    // Detached, the model would stand at its own -200; the sound stays at -300, its last place.
    body->removeChild(model), model = {};
    sound->update();
    EXPECT_DOUBLE_EQ(sound->x, -300);
    sound->pause();
    EXPECT_EQ(sound->state(), Sound3D::PAUSED);
    EXPECT_FALSE(sound->playing());
}

TEST(Sound3D, IsRegisteredAndHandedOutOnce) {
    SoundRegistry& registry = SoundRegistry::instance();
    UploadQueues& queues = UploadQueues::instance();
    // Empties what earlier tests queued, so that the order below begins with the first sound made
    // here.
    while (queues.nextSound()) {}
    auto one = make<Sound3D>("a.mp3"), other = make<Sound3D>("b.mp3"), again = make<Sound3D>("a.mp3");
    EXPECT_EQ(queues.nextSound(), one);
    EXPECT_EQ(queues.nextSound(), other);
    EXPECT_EQ(queues.nextSound(), again);
    EXPECT_FALSE(queues.nextSound());
    EXPECT_THAT(registry.ofUrl("a.mp3"), ElementsAre(one, again));
    EXPECT_THAT(registry.ofUrl("c.mp3"), IsEmpty());
    EXPECT_EQ(registry.get(other->id), other);

    const int gone = other->id;
    // The registry does not keep a sound alive: with the last reference gone, neither lookup finds
    // it.
    other = {};
    EXPECT_FALSE(registry.get(gone));
    EXPECT_THAT(registry.ofUrl("b.mp3"), IsEmpty());

    // Ids go round within 16 bits and leave out the living.
    for (int i = 0; i < 40000; ++i) {
        // 40,000 sounds exceed the 32,768 ids from 0 to INT16_MAX, so numbering must wrap and meet
        // the two that are still held.
        auto brief = make<Sound3D>("c.mp3");
        queues.nextSound();
        ASSERT_TRUE(brief->id >= 0 && brief->id <= INT16_MAX && brief->id != one->id && brief->id != again->id);
    }
}
