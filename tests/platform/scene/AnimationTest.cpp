/*
 * Checks how clips pose the joints of a skin over time. A switch knows which clip is active for
 * which skin, and a controller works out the pose and writes it into the nodes. Tests start a clip
 * with play(), move a stepped clock on by milliseconds and call update(); nodes do not move before
 * that call. Most then look at the hand, the far end of the arm, because it shows the turn and the
 * shift of both joints at once.
 */
#include "platform/loop/Clock.h"
#include "platform/scene/animation/ClipSwitch.h"
#include "platform/scene/Skin.h"

#include <gmock/gmock.h>

#include <numbers>

namespace {

constexpr double QUARTER = std::numbers::pi / 2;

/// An arm of two joints along x, each 10 long, and a node that no clip knows. Clips turn the upper one about z.
class AnimationTest : public testing::Test {
protected:
    struct Arm {
        Ref<Skin> skin = make<Skin>();
        Ref<Node3D> upper = make<Node3D>("upper"), lower = make<Node3D>("lower"), ring = make<Node3D>("ring");
        std::vector<Ref<Node3D>> nodes;

        Arm() {
            // The scale and the ring's turn are in no track, so they show whether an update leaves
            // such values alone.
            lower->x = 10, lower->scaleY = 2, ring->rotationX = 0.5;
            skin->addChild(upper), upper->addChild(lower), lower->addChild(ring);
            // Collected only after the tree is complete, since update() is given this list.
            nodes = skin->descendants();
        }
        // In the bind pose this is 10 + 10 along x, so (20, 0, 0).
        Vector3 hand() const { return lower->toGlobal().point({10, 0, 0}); }
    };

    /// A quarter turn of the upper joint in that time; the lower one moves out from 10 to 20.
    static Ref<AnimationClip> turn(const std::string& name, float seconds, double angle = QUARTER) {
        // Rotation keys are quaternions, x, y, z, w, which take half the angle: a quarter turn
        // ends in (0, 0, 0.707, 0.707). Each time needs four numbers here and three for a place.
        float s = static_cast<float>(std::sin(angle / 2)), c = static_cast<float>(std::cos(angle / 2));
        JointTrack upper{.joint = "upper", .rotation = {{0, seconds}, {0, 0, 0, 1, 0, 0, s, c}}};
        JointTrack lower{.joint = "lower", .place = {{0, seconds}, {10, 0, 0, 20, 0, 0}}};
        return make<AnimationClip>(name, std::vector{upper, lower});
    }

    void play(const Arm& arm, const Ref<AnimationClip>& clip, double fade = 0) {
        clips->registerSkin(arm.skin);
        clips->activate(arm.skin, clip, fade);
        controller->markUpdated(arm.skin);
    }
    void update(const Arm& arm) { controller->update(arm.skin, arm.nodes); }

    StepClock clock;
    // Has to stand before the controller, which is made from it; members are initialised in the
    // order of declaration.
    Ref<ClipSwitch> clips = make<ClipSwitch>();
    Ref<AnimationController> controller = make<AnimationController>(clips);
};

// Compares by distance with a small tolerance, since the keys are floats.
MATCHER_P3(IsAt, x, y, z, "") { return (arg - Vector3(x, y, z)).length() < 1e-5; }

} // namespace

TEST_F(AnimationTest, EachSkinHasItsOwnTime) {
    Arm early, late;
    Ref<AnimationClip> clip = turn("turn", 2);
    clips->add(clip);
    EXPECT_EQ(clip->clipSwitch(), clips);
    play(early, clip);
    clock.advance(1000);
    play(late, clip);
    clock.advance(1000);
    update(early), update(late);
    // Two seconds in, the lower joint is at 20 and the hand 10 further, turned onto y.
    EXPECT_THAT(early.hand(), IsAt(0, 30, 0)); // on its last key
    // One second in: half the turn, with the joint at 15 and the hand at 25.
    EXPECT_THAT(late.hand(), IsAt(25 * std::cos(QUARTER / 2), 25 * std::sin(QUARTER / 2), 0));
    EXPECT_DOUBLE_EQ(late.lower->scaleY, 2);
    EXPECT_DOUBLE_EQ(late.ring->rotationX, 0.5);
    EXPECT_DOUBLE_EQ(clip->time(late.skin), 1);
    EXPECT_TRUE(clip->ended(early.skin));
    EXPECT_FALSE(clip->ended(late.skin));

    clock.advance(5000);
    update(early);
    EXPECT_THAT(early.hand(), IsAt(0, 30, 0));
    // Times outside the keys hold the nearest one: 5 seconds too late kept the last pose, and a
    // negative time gives the first.
    clip->setTime(early.skin, -3);
    update(early);
    EXPECT_THAT(early.hand(), IsAt(20, 0, 0));
}

TEST_F(AnimationTest, LoopAndSpeedBelongToTheClip) {
    Arm arm;
    Ref<AnimationClip> clip = turn("turn", 2);
    clip->loop = true, clip->speed = 0.5;
    play(arm, clip);
    clock.advance(9000);
    controller->update(arm.skin, arm.nodes, 2);
    // 9 seconds at the clip's 0.5 and the update's 2 make 9 seconds of clip, and a loop of 2
    // seconds leaves 1.
    EXPECT_DOUBLE_EQ(clip->time(arm.skin), 1);
    EXPECT_FALSE(clip->ended(arm.skin));
    Ref<AnimationClip> copy = clip->copy();
    EXPECT_EQ(copy->time(arm.skin), 0);
    EXPECT_FALSE(copy->clipSwitch());
    // The copy shares the very same tracks, but neither the time nor the switch.
    EXPECT_EQ(&copy->tracks(), &clip->tracks());
}

TEST_F(AnimationTest, FadesFromThePoseShown) {
    Arm arm;
    Ref<AnimationClip> first = turn("first", 1), second = turn("second", 1, 0);
    play(arm, first, 5); // not from the bind pose, in which nobody stands
    clock.advance(1000);
    const std::vector<std::string> joints{"upper"};
    const std::vector<Vector3> bend{{0, 0, 1}};
    controller->update(arm.skin, arm.nodes, 1, joints, bend);
    // The fade of 5 seconds has no effect on a first clip: after one second the turn is complete,
    // with the bend of 1 on top.
    EXPECT_THAT(arm.upper->rotationZ, testing::DoubleNear(QUARTER + 1, 1e-6));

    // The bend comes on top of every pose: it must not be faded from as well.
    play(arm, second, 0.5);
    controller->update(arm.skin, arm.nodes, 1, joints, bend);
    EXPECT_THAT(arm.upper->rotationZ, testing::DoubleNear(QUARTER + 1, 1e-6));
    clock.advance(250);
    controller->update(arm.skin, arm.nodes, 1, joints, bend);
    // Half of the fade is over. The second clip does not turn, so half the quarter is left, and
    // the bend still counts in full.
    EXPECT_THAT(arm.upper->rotationZ, testing::DoubleNear(QUARTER / 2 + 1, 1e-6));
    // The pose shown had 20, and the second clip is at 10 + 0.25 * 10 = 12.5 by now; the fade
    // takes the mean, 16.25.
    EXPECT_THAT(arm.lower->x, testing::DoubleNear((20 + 12.5) / 2, 1e-6));
    clock.advance(250);
    update(arm);
    EXPECT_THAT(arm.hand(), IsAt(25, 0, 0));
}

TEST_F(AnimationTest, AnotherSwitchKnowsTheBindPose) {
    Arm arm;
    play(arm, turn("turn", 1));
    clock.advance(1000);
    update(arm);

    auto other = make<ClipSwitch>();
    other->controller = make<AnimationController>(other);
    // Has no track for the arm's joints, so they fade back to the bind pose.
    auto still = make<AnimationClip>("still", std::vector{JointTrack{.joint = "nobody"}});
    other->registerSkin(arm.skin);
    EXPECT_FALSE(other->activeClip(arm.skin));
    other->activate(arm.skin, still, 1);
    EXPECT_EQ(other->activeClip(arm.skin), still);
    clock.advance(500);
    other->controller->update(arm.skin, arm.nodes);
    // Halfway from 20, where the first clip left the joint, to 10 in the bind pose. Had the new
    // switch taken the current pose for the bind pose, it would stay at 20.
    EXPECT_THAT(arm.lower->x, testing::DoubleNear(15, 1e-6));
    clock.advance(500);
    other->controller->update(arm.skin, arm.nodes);
    EXPECT_THAT(arm.hand(), IsAt(20, 0, 0));
}

TEST_F(AnimationTest, JointsTurnInTheirOwnFrame) {
    // x up the spine, y ahead: a bend about z leans forward wherever the body looks.
    Arm arm;
    arm.skin->rotationZ = QUARTER;
    arm.upper->rotationY = -QUARTER;
    controller->update(arm.skin, arm.nodes);
    // The turn about y raises the arm, and no clip is active to undo it.
    EXPECT_THAT(arm.hand(), IsAt(0, 0, 20));
    const std::vector<std::string> joints{"upper", "nobody"};
    const std::vector<Vector3> angles{{0, 0, QUARTER}, {1, 1, 1}};
    // Three updates must give one bend: each starts from the unbent pose instead of adding to the
    // last. The name without a joint is passed over.
    for (int step = 0; step < 3; ++step) controller->update(arm.skin, arm.nodes, 1, joints, angles);
    // Ahead is the skin's y, which its own quarter turn has brought to -x in the world.
    EXPECT_THAT(arm.hand(), IsAt(-20, 0, 0));
}

TEST_F(AnimationTest, ClipsDoNotKeepSkinsAlive) {
    Ref<AnimationClip> clip = turn("turn", 1);
    WeakRef<Skin> skin;
    {
        Arm arm;
        skin = arm.skin;
        play(arm, clip);
        update(arm);
        // A clone begins without an active clip, even though its original is playing one.
        Ref<Skin> clone = arm.skin->clone<Skin>();
        EXPECT_FALSE(clips->activeClip(clone));
    }
    // The arm is gone, while the clip and the switch that played it are still there.
    EXPECT_FALSE(skin.alive());
}

TEST_F(AnimationTest, RefusesBrokenKeys) {
    using Channel = JointTrack::Channel;
    // In turn: two times with numbers for only one key, times that run backwards, and a time that
    // is not a number.
    for (const Channel& rotation : {Channel{{0, 1}, {0, 0, 0, 1}}, Channel{{1, 0}, {0, 0, 0, 1, 0, 0, 0, 1}},
                                    Channel{{0, NAN}, {0, 0, 0, 1, 0, 0, 0, 1}}})
        EXPECT_THROW(make<AnimationClip>("broken", std::vector{JointTrack{.joint = "upper", .rotation = rotation}}),
                     FormatError);
}
