/*
 * Holds the battle's node tree, answers collision queries against the map, and adjusts the light
 * on the viewed character in each step. A query runs in two stages: the quadtree collects meshes
 * near the path, then the ellipsoid collider tests them exactly. Both stages reuse one collector
 * and one collider, so a result must be used up before the next query. `addMap` has to run before
 * queries can find anything, and `quitBattle` drops the root that `setCamera` and
 * `refreshAllResource` rely on.
 */
#include "battle/logic/model/scene/QMWorld.h"

#include "battle/logic/assets/QMAssetsManager.h"
#include "battle/logic/controller/QMBattleCameraController.h"
#include "battle/logic/model/character/QMBattleCharacter.h"
#include "battle/logic/model/scene/bsp/QMQuadTree.h"
#include "battle/logic/model/weapon/QMBattleWeapon.h"
#include "battle/logic/QMBattle.h"
#include "battle/logic/util/QMModel3DPoolUtil.h"
#include "battle/logic/util/QMWeaponPoolUtil.h"
#include "config/RoomConfig.h"
#include "platform/scene/Camera.h"
#include "platform/scene/effects/Particles.h"
#include "platform/scene/effects/StaticSprite.h"
#include "platform/scene/Lights.h"
#include "platform/scene/Skin.h"

namespace qm {

QMWorld::QMWorld()
    : scene(make<Node3D>("scene")),
      character(make<Node3D>("character")),
      npcs(make<Node3D>("npcs")),
      evils(make<Node3D>("evils")),
      map(make<Node3D>("map")),
      _props(make<Node3D>("props")),
      _objects(make<Node3D>("objects")),
      _paints(make<Node3D>("paints")),
      _viewer(make<Node3D>("viewer")),
      _collider(make<EllipsoidCollider>(1, 1, 1)) {
    for (const Ref<Node3D>& container : {character, npcs, evils, _props, _objects, _paints, map})
        scene->addChild(container);
    // The particle system is a single shared object, so each new world takes it into its own
    // scene.
    scene->addChild(Ref(&ParticleSystem::instance()));
    QMAssetsManager::instance().uploadParticlesystem();
}
QMWorld::~QMWorld() = default;

// If the map has no configuration or no omni light, `_highLight` stays empty and `testLight` does
// nothing.
void QMWorld::init() {
    const Ref<MapConfig> config = RoomConfig::instance().maps.getValue(QMBattle::getInstance()->mapName);
    if (!config) return;
    if (!config->omniLights.empty()) _highLight = config->omniLights.front();
    if (!config->highLightsDirection.empty()) _highLightDirection = config->highLightsDirection.front();
}

void QMWorld::quitBattle() {
    QMModel3DPoolUtil::instance().dispose();
    QMWeaponPoolUtil::instance().dispose();
    // A second call finds no scene and stops here.
    if (!scene) return;
    scene->removeChildren();
    scene = {};
}

// --- The map -----------------------------------------------------------------------------------------------------

void QMWorld::addMap(const Ref<Node3D>& model, double size, double height) {
    map->name = model->name;
    _tree = make<QMQuadTree>(5, size, height);
    std::vector<Ref<Node3D>> walk{model};
    // Makes all nodes of the model direct children of `map`: `addChild` also takes a node out of its old parent.
    for (size_t i = 0; i < walk.size(); ++i) {
        // Held by value, because the insert below can reallocate `walk`. The children are listed
        // before any of them is moved, so changing parents can't disturb the walk.
        const Ref<Node3D> object = walk[i];
        walk.insert(walk.end(), object->children().begin(), object->children().end());
        map->addChild(object);
        _tree->markForUpdate(object);
    }
    // The tree is brought up to date once, after all the nodes have been marked.
    _tree->update();
}

std::vector<Ref<Node3D>>& QMWorld::getCollision(const Vector3& origPoint, const Vector3& displacement, double radiusX,
                                                double radiusY, double radiusZ) {
    _collector.ask(origPoint, displacement, radiusX, radiusY, radiusZ);
    if (_tree) _tree->traverse(_collector);
    // Meshes with this in their name stay visible but never count as obstacles, neither for moves
    // nor for shadows.
    std::erase_if(_collector.meshes,
                  [](const Ref<Node3D>& mesh) { return mesh->name.find("wuxing") != std::string::npos; });
    return _collector.meshes;
}

// Stops at the first mesh that is really touched; those from the tree are merely candidates.
bool QMWorld::isBlocked(const Vector3& from, const Vector3& way, double radius) {
    const Ref<EllipsoidCollider>& ball = getCollider(radius, radius, radius);
    return std::ranges::any_of(getCollision(from, way, radius, radius, radius),
                               [&](const Ref<Node3D>& mesh) { return ball->getCollision(from, way, mesh); });
}

const Ref<EllipsoidCollider>& QMWorld::getCollider(double radiusX, double radiusY, double radiusZ) {
    _collider->radiusX = radiusX;
    _collider->radiusY = radiusY;
    _collider->radiusZ = radiusZ;
    return _collider;
}

void QMWorld::addCollider(const Ref<SkinCollider>& collider) { _colliders.push_back(collider); }

// Removes one entry. `addCollider` doesn't look for duplicates, so a collider that was added twice
// has to be removed twice.
void QMWorld::removeCollider(const Ref<SkinCollider>& collider) {
    const auto found = std::find(_colliders.begin(), _colliders.end(), collider);
    if (found != _colliders.end()) _colliders.erase(found);
}

// --- Objects -----------------------------------------------------------------------------------------------------

void QMWorld::add(const Ref<Node3D>& container, const Ref<Node3D>& object) {
    // An object from another container moves to this one. For one that is already here, the test
    // avoids adding it again.
    if (object && object->parent() != container) container->addChild(object);
}

void QMWorld::remove(const Ref<Node3D>& container, const Ref<Node3D>& object) {
    if (object) container->removeChild(object);
}

bool QMWorld::containsObject(const Ref<Node3D>& object) const { return object && object->parent() == _objects; }

void QMWorld::addPaint(const Ref<Node3D>& object) {
    // Index 0 keeps the list ordered from the newest picture to the oldest.
    if (object && object->parent() != _paints) _paints->addChildAt(object, 0);
}

void QMWorld::addParticleEffect(const Ref<ParticleEffect>& effect) { ParticleSystem::instance().add(effect); }
void QMWorld::stopParticleEffect(const Ref<ParticleEffect>& effect) { effect->stop(); }
void QMWorld::removeParticleEffect(const Ref<ParticleEffect>& effect) { ParticleSystem::instance().remove(effect); }

// --- The view ----------------------------------------------------------------------------------------------------

void QMWorld::setCamera(const Ref<Camera>& camera) {
    // Without this, the former camera would remain in the scene as a child.
    if (_camera) scene->removeChild(_camera);
    _camera = camera;
    scene->addChild(_camera);
}

void QMWorld::refreshAllResource() {
    for (const Ref<Node3D>& node : scene->descendants()) node->refresh();
}

void QMWorld::render() {
    if (!_camera) return;
    // Takes over the position and the turn about the vertical axis but not the pitch, so looking
    // up or down doesn't change the viewer's heading.
    _viewer->setPosition(_camera->position());
    _viewer->rotationZ = _camera->rotationZ;

    ++_staggerCounter;
    cullCharacters();
    cullEvils();
    cullMonsters();
    cullWeapons();
    testLight();
}

// --- The light that follows the viewed character, dimmed where the map covers it ---------------------------------

void QMWorld::testLight() {
    const Ref<QMBattleCameraController>& cameras = QMBattle::getInstance()->cameraController;
    // In these cases the light and the models keep the values they had last.
    if (!_highLight || !cameras || _camera->constrained || _camera->lightLevel < 1) return;
    const Ref<QMBattleCharacter> target = cameras->fpTarget();
    if (!target || !target->model) return;

    const Node3D& model = *target->model;
    // Tests a point 100 above the model's origin rather than the origin itself.
    if (inShadow(model.position() + Vector3{0, 0, 100})) {
        _highLight->intensity = 0.2;
        setAmbient(*target, 1, 1.2);
        return;
    }
    _highLight->intensity = 2;
    const double c = std::cos(model.rotationZ), s = std::sin(model.rotationZ);
    // This is the offset (-10, -10, 200) turned with the model, so the light keeps its place
    // relative to the body. At heading 0 it is (-10, -10, 200); after a quarter turn, (10, -10,
    // 200).
    _highLight->setPosition(model.position() + Vector3{(s - c) * 10, -(s + c) * 10, 200});
    setAmbient(*target, 2, 2.2);
}

bool QMWorld::inShadow(const Vector3& point) {
    // A direction without a vertical part, such as zero, counts as unshaded.
    if (_highLightDirection.z == 0) return false;
    // A mesh can cover the point if its top is at least as high. Transparent parts and those with
    // "dianzhui" in their name let the light through. "_t" is matched anywhere in the name, not
    // just at its end.
    const auto covers = [&](const Ref<Node3D>& mesh) {
        return QMQuadTreeNode::getMeshBoundsNumber(*mesh).high.z >= point.z &&
               mesh->name.find("_t") == std::string::npos && mesh->name.find("dianzhui") == std::string::npos;
    };
    Vector3 contact, plane;
    // The direction is used as the whole displacement, so its length limits how far away a
    // covering mesh is found. The cheap test of bounds and name comes before the exact one. The
    // loop runs over the world's shared list, so nothing inside it may call `getCollision`.
    for (const Ref<Node3D>& mesh : getCollision(point, _highLightDirection, 1, 1, 1))
        if (covers(mesh) && getCollider(1, 1, 1)->getCollision(point, _highLightDirection, contact, plane, mesh))
            return true;
    return false;
}

// `near` is for the first-person models and `body` for the third-person one. Values are set on
// direct children, not on deeper nodes.
void QMWorld::setAmbient(const QMBattleCharacter& target, double near, double body) {
    const auto light = [](const Ref<Node3D>& model, double ambient, int32_t most) {
        if (!model) return;
        for (int32_t i = 0; i < std::min(most, model->numChildren()); ++i) model->childAt(i)->ambient = ambient;
    };
    constexpr int32_t all = std::numeric_limits<int32_t>::max();
    if (target.fpModel) target.fpModel->ambient = near;
    // Limited to the first two children; any further ones keep their own ambient value.
    light(target.fpModel, near, 2);
    light(target.tpModel, body, all);
    if (!target.currentWeapon || !target.currentWeapon->fpModel) return;
    target.currentWeapon->fpModel->ambient = near;
    light(target.currentWeapon->fpModel, near, all);
}

// --- Debugging aids ----------------------------------------------------------------------------------------------

void QMWorld::addMapCopy() {
    const auto first = std::find_if(map->children().begin(), map->children().end(),
                                    [](const Ref<Node3D>& object) { return bool(object.as<Mesh>()); });
    if (first == map->children().end()) return;
    // A reference of its own, because adding the box below can invalidate `first`.
    const Ref<Node3D> mesh = *first;
    // Raises the map's own mesh, so each call lifts it by another 1.
    mesh->z += 1;
    const Ref<Box3D> box = make<Box3D>(100, 100, 100);
    box->setMaterial(Material::filled(0xFFFFFF));
    box->setPosition(mesh->position());
    map->addChild(box);
}

Ref<Node3D> QMWorld::drawLine(const Ref<Camera>& /*camera*/, const std::vector<Vector3>& points,
                              const Transform& transform, int32_t colour) {
    // The flattened coordinates are the key: two points give six numbers. They must match exactly
    // for a line to be found again.
    std::vector<double> key;
    for (const Vector3& point : points) key.insert(key.end(), {point.x, point.y, point.z});
    const uint32_t shown = colour < 0 ? 0x99FF00 : static_cast<uint32_t>(colour);
    // A new key yields an empty entry, filled on the next line. Lines stay in this map as long as
    // the world exists.
    Ref<Wire3D>& line = _lines[key];
    if (!line) line = make<Wire3D>(points, shown);
    line->setColour(shown);
    // The line is shared by all calls with the same points, so a new transform moves the one
    // already shown instead of giving a second line.
    line->setTransform(transform);
    return line;
}

} // namespace qm
