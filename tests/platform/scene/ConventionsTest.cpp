// How the battle turns each kind of thing, and where that thing must then point.
#include "platform/scene/Camera.h"

#include <gmock/gmock.h>

#include <numbers>

constexpr double PI = std::numbers::pi;

static Vector3 turned(const Pose& pose, const Vector3& local) { return pose.toTransform().direction(local); }

static Pose turns(double x, double y, double z) { return {.rotationX = x, .rotationY = y, .rotationZ = z}; }

/// As the effects lay a decal on a surface.
static Pose decal(const Vector3& n) {
    // n = (0, 0, 1) gives no turn at all; n = (0, 1, 0) gives -PI / 2 about x, which swings local
    // z onto y.
    return turns(std::atan2(n.z, std::hypot(n.x, n.y)) - PI / 2, 0, -std::atan2(n.x, n.y));
}

static Pose paint(const Vector3& n) {
    // acos has no sign, so the lean takes that of n.z. For an upright wall it is set to 0, since a
    // length rounded to just above 1 would make acos NaN. n must have length 1.
    double lean = n.z == 0 ? 0 : std::copysign(std::acos(std::hypot(n.x, n.y)), n.z);
    return turns(lean, 0, std::atan2(n.y, n.x) - PI / 2);
}

static double pitch(const Vector3& d) { return std::asin(std::abs(d.z)); }
// acos covers half a turn and the sign of d.y picks the half. A vertical d would divide 0 by 0, so
// the cases below contain none.
static double yaw(const Vector3& d) { return std::copysign(std::acos(d.x / std::hypot(d.x, d.y)), d.y); }

// Local -z lies ahead, and a level d = (1, 0, 0) takes -PI / 2 about y to bring it onto x.
static Pose tracer(const Vector3& d) { return turns(0, (d.z > 0 ? -pitch(d) : pitch(d)) - PI / 2, yaw(d)); }

// Local -x lies ahead, hence the half turn added to the yaw.
static Pose missile(const Vector3& d) { return turns(0, d.z > 0 ? pitch(d) : -pitch(d), yaw(d) + PI); }

static Pose view(const Vector3& d) {
    Camera camera;
    camera.x = 10, camera.y = 20, camera.z = 30;
    // The target is reckoned from the camera's own place, so a lookAt() that ignored it would
    // fail.
    camera.lookAt(10 + d.x * 7, 20 + d.y * 7, 30 + d.z * 7);
    return turns(camera.rotationX, camera.rotationY, camera.rotationZ);
}

TEST(Conventions, ThingsPointWhereTheBattleTurnsThem) {
    struct Case {
        const char* thing;
        Pose (*turn)(const Vector3&);
        Vector3 ahead; // in its own frame
    };
    const Case cases[] = {{"camera", view, {0, 0, 1}},
                          {"decal", decal, {0, 0, 1}},
                          {"paint", paint, {0, 1, 0}},
                          {"tracer", tracer, {0, 0, -1}},
                          {"missile", missile, {-1, 0, 0}}};
    for (const Case& c : cases)
        for (Vector3 to : {Vector3{1, 2, 0}, {-3, 1, 2}, {2, -1, -4}, {-1, -1, 0.5}, {0, 1, 0}}) {
            to = to.normalised();
            EXPECT_LT((turned(c.turn(to), c.ahead) - to).length(), 1e-6) << c.thing << " to " << to.x << ' ' << to.y;
        }
}

TEST(Conventions, CharactersCamerasAndArrowsAgreeOnAngles) {
    for (double angle : {0.0, 1.0, -2.5}) {
        Vector3 faces{std::sin(angle), -std::cos(angle), 0};
        EXPECT_LT((turned(turns(0, 0, angle), {0, -1, 0}) - faces).length(), 1e-9);
        // Unturned about z such an eye looks along +y, while a character at angle 0 faces -y; the
        // half turn makes up for it.
        Pose eye = turns(-PI / 2, 0, angle - PI); // of the same character
        EXPECT_LT((turned(eye, {0, 0, 1}) - faces).length(), 1e-9);
        EXPECT_LT((turned(eye, {0, 1, 0}) - Vector3{0, 0, -1}).length(), 1e-9) << "level: down is down";
        EXPECT_LT((turned(eye, {1, 0, 0}) - faces.cross({0, 0, 1})).length(), 1e-9) << "right is right";
        EXPECT_LT((turned(turns(0, 0, angle), {1, 0, 0}) - Vector3{std::cos(angle), std::sin(angle), 0}).length(),
                  1e-9);
    }
    // The turn about x comes first and leaves the x axis where it is, so 0.7 has no effect here.
    EXPECT_LT((turned(turns(0.7, PI / 2, 0), {1, 0, 0}) - Vector3{0, 0, -1}).length(), 1e-9) << "the arrow over a goal";
}

TEST(Conventions, PaintStandsUpright) {
    EXPECT_GT(turned(paint(Vector3{3, 4, 0}.normalised()), {0, 0, 1}).z, 0.99);
    EXPECT_GT(turned(paint(Vector3{3, 4, 2}.normalised()), {0, 0, 1}).z, 0.5);
}

TEST(Conventions, TransformsAreDecomposedIntoPoses) {
    const Pose cases[] = {{1, 2, 3, 0.3, -0.4, 2.5, 2, 3, 4},
                          {0, 0, 0, -PI / 2, 0, 3},
                          {.scaleX = -2},
                          {1, 2, 3, 0.3, -0.4, 2.5, 2, 3, -4},
                          {.rotationX = 0.5, .rotationY = PI / 2, .rotationZ = 1},
                          {.rotationX = 0.5, .rotationY = -PI / 2, .rotationZ = 1}};
    for (const Pose& pose : cases) {
        // Transforms are compared, not angles: with rotationY at ±PI / 2 the turns about x and z
        // share one axis, so many pairs of angles give the same result.
        Transform whole = pose.toTransform(), again = Pose::of(whole).toTransform();
        for (Vector3 corner : {Vector3{1, 0, 0}, {0, 1, 0}, {0, 0, 1}, {0, 0, 0}})
            EXPECT_LT((whole.point(corner) - again.point(corner)).length(), 1e-6) << pose.rotationY;
        Vector3 there{5, -6, 7};
        EXPECT_LT((whole.inverse().point(whole.point(there)) - there).length(), 1e-9);
    }
}
