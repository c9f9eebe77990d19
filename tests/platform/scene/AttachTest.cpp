/*
 * Checks how a skin is hung by one of its joints on a node elsewhere in the scene. attach() names
 * the joint and the target, updateAttachPoints() on a root then moves linked skins so that the
 * joint lies on its target, and clearAttach() puts a skin back. Hence the tests attach, change
 * poses, update and only then compare places. The skins come from chain(), which gives them joints
 * but no shape.
 */
#include "platform/scene/Skin.h"

#include <gmock/gmock.h>

#include <numbers>

namespace {

constexpr double QUARTER = std::numbers::pi / 2;

/// A skin with joints one below the other, each 10 further along x.
Ref<Skin> chain(const std::string& name, const std::vector<std::string>& joints) {
    Ref<Skin> skin = make<Skin>(Ref<Geometry>(), name);
    // The skin itself is the first parent, so {"root", "spine", "hand"} puts the hand at x = 30 in
    // the skin's frame.
    Ref<Node3D> above = skin;
    for (const std::string& joint : joints) {
        Ref<Node3D> node = make<Node3D>(joint);
        node->x = 10;
        above->addChild(node);
        above = node;
    }
    return skin;
}

void expectLaidOn(const Node3D& joint, const Node3D& target) {
    for (Vector3 point : {Vector3{}, {1, 0, 0}, {0, 1, 0}})
        EXPECT_LT((joint.localToGlobal(point) - target.localToGlobal(point)).length(), 1e-9) << joint.name;
}

} // namespace

TEST(Attach, SettlesAChainInOneCall) {
    // As bodies are built: the last link stands first, the weapon in a container of its own, which lags behind.
    Ref<Node3D> world = make<Node3D>(), body = make<Node3D>(), weapon = make<Node3D>();
    Ref<Skin> fire = chain("fire", {"bone"}), gun = chain("gun", {"hand"}), head = chain("head", {"neck"});
    Ref<Skin> upper = chain("upper", {"root", "spine", "hand"}), lower = chain("lower", {"root", "foot"});
    Ref<Node3D> muzzle = make<Node3D>("muzzle");
    muzzle->x = 30, muzzle->rotationY = 0.3;
    world->addChild(weapon), world->addChild(body);
    // Each link waits for the next: fire hangs on the muzzle, which moves with gun, gun on upper
    // and upper on lower. In tree order fire comes first, so placing each skin once in that order
    // would leave it behind.
    weapon->addChild(fire), weapon->addChild(gun), gun->addChild(muzzle);
    body->addChild(head), body->addChild(upper), body->addChild(lower);
    body->x = 100, body->rotationZ = 1, weapon->scaleX = weapon->scaleY = weapon->scaleZ = 0.5;
    // 2 times the container's 0.5 gives 1 in the world, the size of the body, so gun can match all
    // three points; fire ends at 0.5 and is compared by its origin alone.
    gun->scaleX = gun->scaleY = gun->scaleZ = 2;

    EXPECT_TRUE(fire->attach("bone", weapon, "muzzle"));
    EXPECT_TRUE(gun->attach("hand", upper, "hand"));
    EXPECT_TRUE(head->attach("neck", upper, "spine"));
    EXPECT_TRUE(upper->attach("root", lower, "root"));
    lower->find("root")->rotationZ = QUARTER;
    upper->find("spine")->rotationX = -0.7;
    updateAttachPoints(*world);
    expectLaidOn(*upper->find("root"), *lower->find("root"));
    expectLaidOn(*head->find("neck"), *upper->find("spine"));
    expectLaidOn(*gun->find("hand"), *upper->find("hand"));
    EXPECT_LT((fire->find("bone")->localToGlobal({}) - muzzle->localToGlobal({})).length(), 1e-9);
    EXPECT_DOUBLE_EQ(gun->scaleX, 2);
    EXPECT_DOUBLE_EQ(fire->scaleX, 1);

    // A second call must change nothing. Transforms are compared, since different angles can
    // describe the same turn.
    Pose before = *fire;
    updateAttachPoints(*world);
    EXPECT_LT((before.toTransform().point({1, 2, 3}) - fire->transform().point({1, 2, 3})).length(), 1e-9);
}

TEST(Attach, DetachedSkinsReturnToTheirFormerPlace) {
    Ref<Node3D> hands = make<Node3D>();
    Ref<Skin> thrown = chain("thrown", {"grip"}), arm = chain("arm", {"elbow", "hand"});
    hands->addChild(thrown), hands->addChild(arm);
    thrown->x = 35, thrown->z = -10, thrown->rotationY = 0.5;
    arm->z = 140, arm->rotationZ = 1;
    Ref<Skin> clone;
    // The second attach follows without a clearAttach(), so the place to return to must be the one
    // from before the first.
    for (const char* joint : {"elbow", "hand"}) { // taken from one hand into the other
        ASSERT_TRUE(thrown->attach("grip", arm, joint));
        updateAttachPoints(*hands);
        expectLaidOn(*thrown->find("grip"), *arm->find(joint));
        clone = thrown->clone<Skin>();
    }
    for (const Ref<Skin>& skin : {thrown, clone}) {
        skin->scaleX = 2;
        skin->clearAttach();
        updateAttachPoints(*hands);
        EXPECT_EQ(static_cast<const Pose&>(*skin), (Pose{.x = 35, .z = -10, .rotationY = 0.5, .scaleX = 2}));
        skin->x = 7;
        skin->clearAttach();
        EXPECT_EQ(skin->x, 7) << "it was not attached";
    }
}

TEST(Attach, FailsForMissingJoints) {
    Ref<Skin> skin = chain("skin", {"root"}), onto = chain("onto", {"root"});
    EXPECT_FALSE(skin->attach("tail", onto, "root"));
    EXPECT_FALSE(skin->attach("root", onto, "tail"));
    EXPECT_FALSE(skin->attach("root", {}, "root"));
    EXPECT_FALSE(skin->attached());
    EXPECT_TRUE(skin->attach("root", onto, "onto")); // the node itself
}

TEST(Attach, StaysWhenTheTargetIsGone) {
    Ref<Node3D> world = make<Node3D>();
    Ref<Skin> skin = chain("skin", {"root"}), onto = chain("onto", {"root"});
    world->addChild(skin);
    onto->y = 7;
    // The target stands outside `world`. Both chains are alike, so laying root on root gives skin
    // the y of onto, 7.
    skin->attach("root", onto, "root");
    updateAttachPoints(*world);
    EXPECT_DOUBLE_EQ(skin->y, 7);
    Ref<Skin> clone = skin->clone<Skin>();
    EXPECT_TRUE(clone->attached());

    skin->removeChildren(); // drawn as it was modelled from now on
    onto->y = 8;
    world->addChild(clone);
    updateAttachPoints(*world);
    EXPECT_DOUBLE_EQ(skin->y, 7);
    EXPECT_DOUBLE_EQ(clone->y, 8);
    // That was the last owner of onto: the link must not keep its target alive, and the clone
    // stays where it was last put.
    onto = {};
    EXPECT_FALSE(clone->attached());
    updateAttachPoints(*world);
    EXPECT_DOUBLE_EQ(clone->y, 8);
}

TEST(Attach, EndsForSkinsThatHoldEachOther) {
    Ref<Node3D> world = make<Node3D>();
    Ref<Skin> one = chain("one", {"root"}), other = chain("other", {"root"});
    world->addChild(one), world->addChild(other);
    // No order can settle both, so what counts is that the call returns. Both start alike, with
    // their roots at x = 10.
    one->attach("root", other, "root");
    other->attach("root", one, "root");
    updateAttachPoints(*world);
    expectLaidOn(*one->find("root"), *other->find("root"));
}
