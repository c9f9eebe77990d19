/*
 * Checks the node tree, skins and geometry without drawing anything. Tree tests move nodes between
 * parents and compare order and global points. Skin tests bend a joint and follow one vertex
 * through the transforms that posed() returns. Geometry tests ask for uploads and empty the shared
 * queues again, since whatever stays there would turn up in the next check.
 */
#include "platform/scene/Geometry.h"
#include "platform/scene/Material.h"
#include "platform/scene/Skin.h"
#include "platform/scene/UploadQueues.h"

#include <gmock/gmock.h>

#include <numbers>

// Joins the names without a separator, so one-letter names read as an order.
static std::string names(const std::vector<Ref<Node3D>>& nodes) {
    std::string all;
    for (const Ref<Node3D>& node : nodes) all += node->name;
    return all;
}

TEST(Tree, KeepsOrderAndPoses) {
    Ref<Node3D> root = make<Node3D>("root"), other = make<Node3D>("other");
    Ref<Node3D> a = make<Node3D>("a"), b = make<Node3D>("b"), c = make<Node3D>("c"), d = make<Node3D>("d");
    for (const Ref<Node3D>& node : {a, b, c}) root->addChild(node);
    a->addChild(d);
    EXPECT_EQ(names(root->descendants()), "abcd") << "children before grandchildren";
    EXPECT_EQ(root->find("d"), d);

    root->swapChildren(a, c);
    // The swap gives c, b, a; adding a child that is there already moves it, which gives b, c, a.
    root->addChildAt(b, 0);
    EXPECT_EQ(names(root->children()), "bca");
    other->removeChild(b); // none of its own
    EXPECT_EQ(b->parent(), root);

    root->x = 100, b->x = 5;
    // Parents add up: 1 + 5 + 100 = 106. Below `other`, which stands at 0, the same point is at 6.
    EXPECT_EQ(b->localToGlobal({1, 0, 0}).x, 106);
    other->addChild(b);
    EXPECT_EQ(b->x, 5) << "its own numbers stay";
    EXPECT_EQ(names(root->children()), "ca");
    EXPECT_EQ(b->localToGlobal({1, 0, 0}).x, 6);
    // `other` is the parent of b by now, so this would close a ring that no walk over descendants
    // could leave.
    EXPECT_THROW(b->addChild(other), ArgumentError) << "a tree bites its own tail";

    root = {};
    EXPECT_EQ(a->parent(), Ref<Node3D>()) << "a child does not keep its parent";
}

TEST(Tree, OneAngleOfAnAssignedTransformCanBeChanged) {
    Ref<Node3D> arms = make<Node3D>();
    arms->setTransform(Pose{.x = 3, .rotationX = -0.2, .rotationZ = 1, .scaleY = 2}.toTransform());
    // The separate numbers have to be recovered from the transform. If they came back as another
    // set for the same pose, changing one angle would give a different pose from the wanted one.
    arms->rotationX = 0.5;
    Transform wanted = Pose{.x = 3, .rotationX = 0.5, .rotationZ = 1, .scaleY = 2}.toTransform();
    EXPECT_LT((arms->localToGlobal({1, 1, 1}) - wanted.point({1, 1, 1})).length(), 1e-9);
}

// --- Skins -------------------------------------------------------------------------------------------------------

/// An upright triangle whose top follows "hand", a joint below "root" at height 10.
static Ref<Skin> smallSkin() {
    // The triangle is listed twice, the second time in the opposite winding, so it has both sides.
    Ref<Geometry> geometry = make<Geometry>(std::vector<uint32_t>{0, 1, 2, 0, 2, 1});
    geometry->addStream(VertexInput3D::position, 3, {0, 0, 0, 1, 0, 0, 0, 0, 12});
    // Four joints and four weights for each vertex. Only the first of each counts here: vertices 0
    // and 1 follow joint 0, vertex 2 follows joint 1, with full weight.
    geometry->addStream(VertexInput3D::joints, 4, {0, 0, 0, 0, 0, 0, 0, 0, 1, 0, 0, 0});
    geometry->addStream(VertexInput3D::weights, 4, {1, 0, 0, 0, 1, 0, 0, 0, 1, 0, 0, 0});
    // Takes a modelled point into the hand's own space: the tip at 12 is 2 above the hand, and the
    // hand's place at 10 brings it back to 12.
    Transform fromHand = Pose{.z = -10}.toTransform();
    Ref<Skin> skin = make<Skin>(geometry, "body", std::vector<Skin::Joint>{{"root", {}}, {"hand", fromHand}});
    Ref<Node3D> root = make<Node3D>("root"), hand = make<Node3D>("hand");
    skin->addChild(root);
    root->addChild(hand);
    hand->z = 10;
    return skin;
}

// Vertex 2 hangs on joint 1 alone, so that one transform gives its place without any blending.
static Vector3 tip(const Skin& skin) {
    std::vector<Transform> joints;
    skin.posed(joints);
    return joints[1].point(skin.geometry->position(2));
}

TEST(Skins, FollowTheirOwnJoints) {
    Ref<Skin> skin = smallSkin(), twin = skin->clone<Skin>();
    EXPECT_LT((tip(*skin) - Vector3{0, 0, 12}).length(), 1e-9);
    skin->find("hand")->rotationX = std::numbers::pi / 2;
    // The quarter turn takes the 2 units above the hand from z to -y, while the hand stays at
    // height 10.
    EXPECT_LT((tip(*skin) - Vector3{0, -2, 10}).length(), 1e-9);
    EXPECT_LT((tip(*twin) - Vector3{0, 0, 12}).length(), 1e-9) << "a copy has joints of its own";
    EXPECT_EQ(twin->geometry, skin->geometry);

    skin->removeChildren();
    EXPECT_LT((tip(*skin) - Vector3{0, 0, 12}).length(), 1e-9) << "without joints: as it was modelled";
}

TEST(Skins, NameTheFirstJointOfASurface) {
    Ref<Skin> skin = smallSkin();
    EXPECT_EQ(skin->firstJoint(), "root");
    // A surface starts with an index and a count. Index 2 holds vertex 2, which follows the hand;
    // the second surface has a count of 0, and there is no surface 7.
    skin->surfaces = {{2, 1, {}}, {0, 0, {}}};
    EXPECT_EQ(skin->firstJoint(0), "hand");
    EXPECT_EQ(skin->firstJoint(1), "") << "nothing on it";
    EXPECT_EQ(skin->firstJoint(7), "");
}

// --- Geometry ----------------------------------------------------------------------------------------------------

TEST(Geometries, ReachTheQueueOnceAndOnlyWhenAsked) {
    UploadQueues& queues = UploadQueues::instance();
    Ref<Geometry> geometry = make<Geometry>(std::vector<uint32_t>{0, 0, 0});
    Ref<VertexData> stream = geometry->addStream(VertexInput3D::position, 3, {1, 2, 3});
    // Four numbers in pairs are two vertices, but the positions have one.
    EXPECT_THROW(geometry->addStream(VertexInput3D::uv, 2, {0, 0, 0, 0}), ArgumentError) << "another vertex count";
    geometry->markChanged(stream);
    // A change to a geometry that nobody has asked to upload queues neither the stream nor the
    // geometry.
    EXPECT_FALSE(queues.nextGeometry());
    EXPECT_FALSE(queues.nextChangedStream());
    for (int i = 0; i < 3; ++i) geometry->requestUpload();
    EXPECT_EQ(queues.nextGeometry(), geometry);
    // It has been queued before, so this request does nothing, unlike requestUpload() below.
    geometry->requestFirstUpload();
    EXPECT_FALSE(queues.nextGeometry());
    geometry->requestUpload(); // the render half may have let go of it
    EXPECT_EQ(queues.nextGeometry(), geometry);
    for (int i = 0; i < 3; ++i) geometry->markChanged(stream);
    EXPECT_EQ(queues.nextChangedStream(), stream);
    EXPECT_FALSE(queues.nextChangedStream());
}
