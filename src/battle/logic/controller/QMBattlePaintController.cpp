/*
 * Finds the wall that a player looks at and lays a picture over it. The free functions at the top
 * do the geometry: they pick a wall, set up a frame on it and gather the triangles under the
 * picture. createLocalPaint runs them just to learn whether there is anything to paint on, and
 * receivePaint runs them again on the numbers from the server to build the paint. A shown paint
 * stays in paints_ under the server's id until disposePaint hides and erases it.
 */
#include "battle/logic/controller/QMBattlePaintController.h"

#include "battle/logic/controller/QMBattleCameraController.h"
#include "battle/logic/model/camera/QMBattleCamera.h"
#include "battle/logic/model/object/paint/Paint2D.h"
#include "battle/logic/model/object/paint/Polygon2D.h"
#include "battle/logic/model/object/paint/QMBattlePaint.h"
#include "battle/logic/model/scene/QMWorld.h"
#include "battle/logic/QMBattle.h"
#include "battle/protocol/frame/NetData.h"
#include "battle/protocol/frame/QMNetDataCollector.h"
#include "config/PaintConfig.h"
#include "hub/QMDebugText.h"
#include "hub/QMGameEngine.h"
#include "platform/scene/Camera.h"
#include "platform/scene/Geometry.h"
#include "platform/scene/Mesh.h"
#include "zgamenet/logicServerData/BattleObjects.h"

#include <numbers>

namespace qm {

namespace {
struct Size { // half the width and half the height of a picture
    double width = 100, height = 100;
};
// A type that has no row in the config gets the default of 100 by 100.
Size sizeOf(int32_t type) {
    Ref<PaintVO> row = PaintConfig::getVO(toText(type));
    return row ? Size{static_cast<double>(row->width), static_cast<double>(row->height)} : Size{};
}

/// The nearest wall whose front a ray hits.
struct Wall {
    Ref<Mesh> mesh;
    Vector3 point, normal;
};
Wall wallAlong(const Vector3& orig, const Vector3& dir) {
    QMWorld& world = *QMBattle::getInstance()->world;
    const Ref<EllipsoidCollider>& collider = world.getCollider(1, 1, 1);
    Wall nearest;
    // Shrinks to the distance of the best hit so far, so the nearest wall wins in whatever order
    // the nodes come. Hits at 600 or more never count, and without a hit the mesh stays null.
    double distance = 600;
    for (const Ref<Node3D>& node : world.getCollision(orig, dir, 1, 1, 1)) {
        Vector3 point, plane;
        if (node->name.find("dianzhui") != std::string::npos) continue; // decoration
        // A normal that points along the ray, or at right angles to it, belongs to a face that
        // can't be seen from `orig`.
        if (!collider->getCollision(orig, dir, point, plane, node) || dir.dot(plane) >= 0) continue;
        if ((point - orig).length() >= distance) continue;
        distance = (point - orig).length();
        nearest = {node.as<Mesh>(), point, plane};
    }
    return nearest;
}

/// A node on the wall: its x runs along the picture's width, z along the height, y away from the wall.
Ref<Node3D> frameOn(const Wall& wall, const Vector3& dir) {
    const Vector3& n = wall.normal;
    Ref<Node3D> frame = make<Node3D>();
    frame->setPosition(wall.point);
    // Rounding can push this length just above 1, where acos would give NaN.
    double level = std::min(std::hypot(n.x, n.y), 1.0);
    // Tilts y towards the normal: for n = (0.6, 0, 0.8) the level part is 0.6, so the tilt is
    // acos(0.6), about 53 degrees. An upright wall needs none.
    if (n.z != 0) frame->rotationX = std::copysign(std::acos(level), n.z);
    bool lies = n.x == 0 && n.y == 0;
    // The normal of a floor or ceiling has no compass direction, so there the view turns the
    // picture: looking along +x gives a quarter turn.
    frame->rotationZ =
        lies ? std::atan2(dir.y, dir.x) + std::numbers::pi / 2 : std::atan2(n.y, n.x) - std::numbers::pi / 2;
    return frame;
}

/// The wall's triangles that the picture reaches; null if there are none.
Ref<Polygon2D> maskOf(const Wall& wall, const Node3D& frame, const Size& size) {
    const Ref<Geometry>& geometry = wall.mesh->geometry;
    if (!geometry || geometry->positions().empty()) return {};
    const Transform toWorld = wall.mesh->toGlobal(), toFrame = frame.transform().inverse();
    auto near = [](const Vector3& one, const Vector3& other) {
        const Vector3 d = one - other;
        return std::abs(d.x) < 0.1 && std::abs(d.y) < 0.1 && std::abs(d.z) < 0.1;
    };
    Ref<Polygon2D> mask;
    for (size_t i = 0; i + 2 < geometry->indices.size(); i += 3) {
        const Vector3 a = toWorld.point(geometry->position(geometry->indices[i])),
                      b = toWorld.point(geometry->position(geometry->indices[i + 1])),
                      c = toWorld.point(geometry->position(geometry->indices[i + 2]));
        const Vector3 normal = (b - a).cross(c - a);
        // The cross product vanishes for a triangle without area, which has no usable normal. The
        // other triangles must face the same way as the wall that was hit, within 0.1 on each
        // axis.
        if (normal.dot(normal) < 0.001 || !near(normal.normalised(), wall.normal)) continue;
        const Vector3 fa = toFrame.point(a), fb = toFrame.point(b), fc = toFrame.point(c);
        // Drops parallel faces in front of the wall or behind it: in the frame, y is the distance
        // from the wall's plane, and no corner may be more than 5 away.
        if (std::max({std::abs(fa.y), std::abs(fb.y), std::abs(fc.y)}) > 5) continue;
        if (!Paint2D::testTriangleIntersection(fa.x, fb.x, fc.x, fa.z, fb.z, fc.z, toInt32(size.width),
                                               toInt32(size.height)))
            continue;
        // The mask keeps world coordinates; those of the frame serve just for the two tests above.
        Ref<Triangle2D> triangle = make<Triangle2D>(a.x, b.x, c.x, a.y, b.y, c.y, a.z, b.z, c.z);
        if (mask) mask->addTriangle(triangle);
        else mask = make<Polygon2D>(triangle);
    }
    if (mask) mask->setupOutput();
    return mask;
}

struct Place {
    Ref<Node3D> frame;
    Ref<Polygon2D> mask; // null: there is no wall to paint on
};
// A wall can be found and still yield no triangles, so callers must test the mask and not the
// frame.
Place placeFor(const Size& size, const Vector3& orig, const Vector3& dir) {
    Wall wall = wallAlong(orig, dir);
    if (!wall.mesh) return {};
    Ref<Node3D> frame = frameOn(wall, dir);
    return {frame, maskOf(wall, *frame, size)};
}
} // namespace

QMBattlePaintController::QMBattlePaintController() = default;
QMBattlePaintController::~QMBattlePaintController() = default;

void QMBattlePaintController::createLocalPaint(int32_t type, int32_t belongToBid, bool first) {
    if (type <= 0 || (!first && !canPaint())) return;
    const QMBattleCamera& camera = *QMBattle::getInstance()->cameraController->currentCamera;
    const Vector3 orig = camera.camera()->position();
    Vector3 dir;
    camera.getDirection(dir);
    // Stretched before the conversion to whole numbers below, which would otherwise lose the
    // direction: a component of 0.25 goes out as 125.
    dir = dir * 500;
    // Lets receivePaint recognise the local player's paints when they come back.
    ownBid_ = belongToBid;
    if (!placeFor(sizeOf(type), orig, dir).mask) return;

    Painting request;
    request.lId = type;
    request.x = toInt32(orig.x), request.y = toInt32(orig.y), request.z = toInt32(orig.z);
    request.xx = toInt32(dir.x), request.yy = toInt32(dir.y), request.zz = toInt32(dir.z);
    QMNetDataCollector::instance().addNetData(make<PaintingData>(request.encode()));
}

void QMBattlePaintController::receivePaint(const Ref<PaintingRe>& data) {
    auto number = [](int32_t whole) { return static_cast<double>(whole); };
    const Size size = sizeOf(data->lId);
    const Place place = placeFor(size, {number(data->x), number(data->y), number(data->z)},
                                 {number(data->xx), number(data->yy), number(data->zz)});
    if (!place.mask) return;
    if (paints_.contains(data->id)) { // a second paint with this id could never be removed
        QMGameEngine::s().debugText->appendText("paint id duplicate!!!");
        return;
    }
    Ref<QMBattlePaint> paint = make<QMBattlePaint>(data->id, data->lId, QMBattlePaint::TYPE_NET, data->bID, size.width,
                                                   size.height, place.frame, place.mask);
    paints_[data->id] = paint;
    paint->show();
    // The limit counts paints that came back and were shown, not requests. The first paint of a
    // life is counted here too.
    if (data->bID == ownBid_) ++ownPaints_;
}

void QMBattlePaintController::deletePaint(const List<int32_t>& arr) {
    for (int32_t id : arr.items()) disposePaint(id);
}

// An unknown id is ignored: receivePaint keeps no entry for a paint that found no wall on this
// client.
void QMBattlePaintController::disposePaint(int32_t id) {
    auto found = paints_.find(id);
    if (found == paints_.end()) return;
    found->second->hide();
    paints_.erase(found);
}

void QMBattlePaintController::dispose() {
    while (!paints_.empty()) disposePaint(paints_.begin()->first);
}

} // namespace qm
