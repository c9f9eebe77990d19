#include "platform/scene/Camera.h"
#include "platform/scene/Geometry.h"
#include "platform/scene/Skin.h"

#include <gmock/gmock.h>

TEST(Tree, SplitsTransforms) {
    Pose pose{1, 2, 3, 0.3, -0.4, 2.5, 2, 3, -4};
    Transform whole = pose.toTransform();
    Transform again = Pose::of(whole).toTransform();
    for (Vector3 corner : {Vector3{1, 0, 0}, {0, 1, 0}, {0, 0, 1}, {0, 0, 0}})
        EXPECT_LT((whole.point(corner) - again.point(corner)).length(), 1e-9);
}
