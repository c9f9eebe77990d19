/*
 * Puts a fight's remote enemy through single updates or whole battle steps and compares what an
 * onlooker would see or hear with expected angles, joints, clips and states. Some tests write yaw,
 * pitch or movement straight into the character and call its update; others step the battle, so
 * that world, sounds and content take part. In the longest one, messages sent for the local player
 * are handed back under the enemy's id, and the two characters are compared. Inside a test the
 * enemy keeps its state from call to call, so the order of calls matters.
 */
#include "tests/battle/characters/Fight.h"

#include "battle/logic/model/scene/QMWorld.h"
#include "battle/logic/sound/QMCharacterSound.h"
#include "platform/scene/effects/Sprite3D.h"

using namespace qm;

namespace {

/// A look at what only the picture shows.
struct Legs : QMBattleNetCharacter {
    // Both helpers name the field through Legs, because C++ lets a derived class form a pointer to
    // an inherited protected member only through its own type. The pointer then works on a
    // character that is no Legs itself, without a cast.
    static double yawOf(const QMBattleNetCharacter& character) { return character.*(&Legs::_lowerRotZ); }
    static void moveBy(QMBattleNetCharacter& character, const Vector3& way) {
        character.*(&Legs::_movedDeltaPos) = way;
    }
};

struct NetCharacter : Fight {
    NetCharacter() { begin(); }
    /// The legs' twist against a body that faces `yaw`, after a step that way.
    double twist(double yaw, const Vector3& way) {
        // One update per call, and the legs' yaw carries over to the next call. The remainder
        // brings the difference into -180 to 180: legs at 20 against a body at 350 differ by -330,
        // which becomes 30.
        QMBattleNetCharacter& enemy = other(ENEMY);
        enemy.rotateZ = yaw;
        Legs::moveBy(enemy, way);
        enemy.update(1);
        return std::remainder(Legs::yawOf(enemy) - enemy.rotateZ, 360);
    }
};

} // namespace

// The yaw of a way is its angle in the x-y plane plus 90. {9.4, 3.42} lies 20 degrees off +x, so
// the legs go to 110 and the twist against 90 is 20. Steps straight back or sideways leave the
// legs in line with the body, and so does a step along z, which has no direction in the plane.
TEST_F(NetCharacter, turnsItsLegsInTheDirectionOfMovement) {
    struct Case {
        const char* what;
        double yaw;
        Vector3 way;
        double twist;
    };
    // A yaw of 90 faces +x.
    const Case cases[] = {{"forwards", 90, {10, 0, 0}, 0},
                          {"backwards", 90, {-10, 0, 0}, 0},
                          {"to the left", 90, {0, 10, 0}, 0},
                          {"to the right", 90, {0, -10, 0}, 0},
                          {"a little aside", 90, {9.4, 3.42, 0}, 20},
                          {"up a ladder", 90, {0, 0, 8}, 0},
                          {"across the full turn", 350, {3.42, -9.4, 0}, 30}};
    for (const Case& one : cases) EXPECT_NEAR(twist(one.yaw, one.way), one.twist, 0.2) << one.what;
}

// Without movement the legs stay at 90 when the body turns to 110, hence -20. They are still there
// on the 74th update at 110 and have caught up by the 83rd; the calls inside the expectations
// count too.
TEST_F(NetCharacter, legsFollowATurnOnTheSpotLater) {
    twist(90, {});
    twist(90, {0, 0, 8}); // both as one
    EXPECT_NEAR(twist(110, {}), -20, 0.1);
    for (int i = 0; i < 72; ++i) twist(110, {});
    EXPECT_NEAR(twist(110, {}), -20, 1);
    for (int i = 0; i < 8; ++i) twist(110, {});
    EXPECT_NEAR(twist(110, {}), 0, 0.1);
}

TEST_F(NetCharacter, spineFollowsTheViewAndHipsTheMovement) {
    QMBattleNetCharacter& enemy = other(ENEMY);
    const auto jointAt = [](const std::vector<Ref<QMBattleBodyAnimation>>& half, const char* joint) {
        return half.at(0)->skinAttached()->find(joint)->toGlobal().place();
    };
    // The height of the hand stands for the bend of the spine. Against a pitch of -90, -50 has to
    // lift it by more than 3 and -130 to lower it by as much.
    const auto handAt = [&](double pitch) {
        enemy.rotateX = pitch;
        for (int i = 0; i < 2; ++i) enemy.update(1);
        return jointAt(enemy.tpUpperBodyAnimation, "Bip001 R Hand").z;
    };
    EXPECT_GT(handAt(-50), handAt(-90) + 3);
    EXPECT_LT(handAt(-130), handAt(-90) - 3);

    // Yaw 0 faces -y, where the right thigh lies towards -x from the left one. That is an angle of
    // 180, which is taken off again. {4, -9, 0} points to about -66, plus 90 gives 24, while the
    // body itself stays at 0.
    const auto hipsFace = [&](const Vector3& way) { // as a yaw
        for (int i = 0; i < 2; ++i) twist(0, way);
        const Vector3 right = jointAt(enemy.tpLowerBodyAnimation, "Bip001 R Thigh") -
                              jointAt(enemy.tpLowerBodyAnimation, "Bip001 L Thigh");
        return std::remainder(std::atan2(right.y, right.x) * 180 / M_PI - 180, 360);
    };
    EXPECT_NEAR(hipsFace({4, -9, 0}), 24, 4);
    EXPECT_NEAR(hipsFace({-4, -9, 0}), -24, 4);
}

TEST_F(NetCharacter, takesAnyWeaponThatTheServerNames) {
    QMBattleNetCharacter& enemy = other(ENEMY);
    // An id outside the packages is accepted as well: 315 gets an entry in package 0 and becomes
    // the current weapon.
    enemy.changeWeapon(901);
    EXPECT_EQ(enemy.currentWeapon, enemy.weaponList[0][901]);
    EXPECT_EQ(enemy.state(), "deploy");
    enemy.changeWeapon(315); // in none of its packages
    EXPECT_EQ(enemy.currentWeapon->vo()->id, 315);
    EXPECT_EQ(enemy.currentWeapon, enemy.weaponList[0][315]);
    // Without health the change is ignored, so 315 stays although 901 is in the list.
    enemy.setHp(0);
    enemy.changeWeapon(901);
    EXPECT_EQ(enemy.currentWeapon->vo()->id, 315);
}

TEST_F(NetCharacter, neverRunsOutOfRounds) {
    QMBattleNetCharacter& enemy = other(ENEMY);
    QMBattleWeapon& gun = *enemy.currentWeapon;
    // An empty clip with one clip in reserve is full again after 100 steps, and the reserve has
    // not shrunk by what was loaded. The second pass shows that this repeats.
    for (int clip = 0; clip < 2; ++clip) {
        gun.setBullets(0, gun.clipCapacity); // as its player tells those who watch him
        battle.step(100);
        EXPECT_EQ(gun.clipBulletsNumber, gun.clipCapacity);
        EXPECT_EQ(gun.remainingBulletsNumber, gun.clipCapacity);
    }
    // With no reserve either, it is bear that has to bring both numbers back.
    gun.setBullets(0, 0);
    battle.bear(ENEMY, HERE);
    EXPECT_EQ(gun.clipBulletsNumber, gun.clipCapacity);
    EXPECT_GT(gun.remainingBulletsNumber, 0);
}

TEST_F(NetCharacter, usesThePlaceholderWeaponsAnimations) {
    begin();
    battle.content.addWeapon(315); // a rifle
    QMBattleNetCharacter& enemy = other(ENEMY);
    // The suffix of the clip tells whose animations are in use: "_bq" while the model is a
    // placeholder, then the weapon's own tpAnim once its content is there.
    enemy.changeWeapon(102); // a shotgun, not loaded yet
    lookFromOutside();
    battle.step(3);
    EXPECT_TRUE(enemy.currentWeapon->fakeModel);
    EXPECT_EQ(clipOf(enemy.tpUpperBodyAnimation.at(0), "_bq"), "daiji");
    battle.content.addWeapon(102);
    battle.step(3);
    EXPECT_FALSE(enemy.currentWeapon->fakeModel);
    EXPECT_EQ(clipOf(enemy.tpUpperBodyAnimation.at(0), "_" + enemy.currentWeapon->vo()->tpAnim), "daiji");
}

/// The enemy is played by all that the local player's client sends to others.
TEST_F(NetCharacter, repeatsAllActionsOfARemotePlayer) {
    QMBattleNetCharacter& copy = other(ENEMY);
    battle.bear(ENEMY, HERE + Vector3{900, 0, 0}); // out of the way
    // Changes the id in a copy, so the sent bytes stay as they were. The id lies at 1 in a status
    // and at 2 in a call. The position must be set back after the write, since the handler reads
    // on from there.
    const auto relay = [](const Ref<ByteArray>& sent, uint32_t bidAt, auto handle) {
        const auto received = make<ByteArray>();
        for (uint32_t i = 0; i < sent->length(); ++i) received->writeInt8(sent->at(i));
        received->setPosition(bidAt);
        received->writeInt32(ENEMY);
        received->setPosition(1); // behind the kind
        (SampleBattle::battle().*handle)(*received);
    };
    // Relays after every single step, so the copy gets the messages in small portions as they
    // arise. Without forget, the next round would relay the same ones again.
    const auto play = [&](int steps) {
        for (int i = 0; i < steps; ++i) {
            battle.step();
            for (const auto& unit : battle.told<BroadcastSUData>()) relay(unit->data, 1, &QMBattle::handleStatusUnit);
            for (const auto& call : battle.told<BroadcastRPCData>()) relay(call->data, 2, &QMBattle::handleRemoteCall);
            battle.forget();
        }
    };
    const auto looks = [](const QMBattleCharacter& one) {
        return std::tuple(one.state(), one.lowerState(), one.isSquatingDown(), one.isFiring);
    };
    lookFromOutside();
    // Each key is held for its own number of steps before the comparison. The check against idle
    // is needed because two characters that both do nothing would also be equal.
    for (const auto& [key, steps] : {std::pair("jump", 2), {"squat", 10}, {"normal", 4}, {"reload", 4}}) {
        SCOPED_TRACE(key);
        own().turnAction(true, key);
        play(steps);
        EXPECT_EQ(looks(copy), looks(own()));
        EXPECT_NE(looks(copy), std::tuple("idle", "idle", false, false));
        own().turnAction(false, key);
        play(60);
        EXPECT_EQ(looks(copy), std::tuple("idle", "idle", false, false));
    }
    own().rotateZ = own().targetRotationZ = 60;
    own().rotateX = own().targetRotationX = -70;
    own().turnAction(true, "forward");
    play(10);
    EXPECT_EQ(copy.state(), "run");
    own().turnAction(false, "forward");
    play(30);
    EXPECT_LT((copy.model->position() - own().model->position()).length(), 2);
    EXPECT_NEAR(copy.getDirection().dot(own().getDirection()), 1, 0.001);

    own().turnAction(true, "normal"); // clip after clip
    // Firing reaches the copy through messages, so the two may differ for a moment at each change;
    // up to 19 of the 400 steps are accepted.
    int apart = 0;
    for (int i = 0; i < 400; ++i) {
        play(1);
        if (copy.isFiring != own().isFiring) ++apart;
    }
    EXPECT_LT(apart, 20);
}

TEST_F(NetCharacter, bombDisappearsWithThePlayerWhoHoldsIt) {
    begin();
    other(ENEMY).changeWeapon(1000);
    battle.step();
    // The reference keeps the node alive after its player is removed, so the world can still be
    // asked about it.
    const Ref<Node3D> bomb = other(ENEMY).currentWeapon->model();
    EXPECT_TRUE(SampleBattle::battle().world->containsObject(bomb));
    SampleBattle::controller().removePlayer(ENEMY);
    EXPECT_FALSE(SampleBattle::battle().world->containsObject(bomb));
}

TEST_F(NetCharacter, showsItsNameToPartnersWhileItLives) {
    const auto shown = [this](int32_t bid) {
        return SampleBattle::battle().world->containsObject(other(bid).nameBoard);
    };
    EXPECT_TRUE(shown(PARTNER));
    EXPECT_FALSE(shown(ENEMY));
    other(PARTNER).die("qiansi");
    battle.step();
    EXPECT_FALSE(shown(PARTNER));
    battle.bear(PARTNER, HERE);
    battle.step();
    EXPECT_TRUE(shown(PARTNER));
    EXPECT_NEAR(other(PARTNER).nameBoard->z, other(PARTNER).model->z + 190, 0.1);
}

// The second pass needs bear first, as the enemy died in the one before. A stop must carry the
// same id as the step sound; another sound's stop would not do.
TEST_F(NetCharacter, stepsAreSilentAfterDeath) {
    battle.content.addInfected(3001);
    for (const int32_t type : {CharacterConstants::TYPE_HUMAN, CharacterConstants::TYPE_EVIL}) {
        QMBattleNetCharacter& enemy = other(ENEMY);
        battle.bear(ENEMY, HERE);
        if (type != CharacterConstants::TYPE_HUMAN) enemy.changeRole(3001, type, 500, 0);
        battle.forget();
        enemy.characterSound->playStep(enemy.model->position(), enemy.model);
        battle.step();
        const auto steps = battle.told<SoundPlayData>();
        ASSERT_FALSE(steps.empty());
        enemy.die("zuosi");
        battle.step();
        const auto after = battle.told<SoundPlayData>();
        EXPECT_TRUE(std::ranges::any_of(after, [&](const auto& sound) {
            return sound->id == steps.front()->id && sound->play == SoundPlayData::STATE_STOP;
        })) << type;
    }
}

// Checks on both sides of each limit: still dying after 59 steps, no longer after 62, and dead
// after 202.
TEST_F(NetCharacter, isDyingForThreeSecondsAndDeadAfterTen) {
    QMBattleNetCharacter& enemy = other(ENEMY);
    enemy.die("zuosi");
    battle.step(2);
    EXPECT_EQ(clipOf(enemy.tpUpperBodyAnimation.at(0), "_siwangAnim_tp"), "zuosi");
    EXPECT_EQ(lowerClip(enemy), "zuosi");
    battle.step(57);
    EXPECT_TRUE(enemy.isDying);
    battle.step(3);
    EXPECT_FALSE(enemy.isDying);
    EXPECT_FALSE(enemy.isDead);
    battle.step(140);
    EXPECT_TRUE(enemy.isDead);
}
