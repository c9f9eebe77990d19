#pragma once
#include "battle/logic/model/scene/bsp/QMMeshCollector.h"
#include "platform/scene/collider/EllipsoidCollider.h"

#include <map>

class Camera;
class OmniLight;
class ParticleEffect;
class SkinCollider;
class Wire3D;

namespace qm {

class QMBattleCharacter;
class QMBattleNetPlayer;
class QMQuadTree;

/// The 3D scene of a battle: a container for each kind of object, the camera, and the map with its collision tests.
/// Other classes create and remove the objects in it.
class QMWorld : public Object {
public:
    QMWorld();
    ~QMWorld() override;
    void init();       // called once the battle's map is known
    void render();     // called in each step: hides what can't be seen and lights the viewed character
    void quitBattle(); // the world can't be used afterwards

    // --- The map -------------------------------------------------------------------------------------------------
    void addMap(const Ref<Node3D>& model, double size, double height);
    /// Returns the map's meshes that an ellipsoid may touch on a straight move. The list belongs to the world, and the
    /// next call replaces it; callers may remove entries.
    std::vector<Ref<Node3D>>& getCollision(const Vector3& origPoint, const Vector3& displacement, double radiusX = 0,
                                           double radiusY = 0, double radiusZ = 0);
    /// Whether a ball would touch the map on a straight move.
    bool isBlocked(const Vector3& from, const Vector3& way, double radius);
    /// Returns the world's only collider, set to these radii. The next call changes them.
    const Ref<EllipsoidCollider>& getCollider(double radiusX, double radiusY, double radiusZ);

    // --- Objects -------------------------------------------------------------------------------------------------
    // Adding a node again has no effect. A node is only removed if it is in the container that the method names.
    void addCharacter(const Ref<Node3D>& object) { add(character, object); }
    void removeCharacter(const Ref<Node3D>& object) { remove(character, object); }
    void addNpc(const Ref<Node3D>& object) { add(npcs, object); }
    void removeNpc(const Ref<Node3D>& object) { remove(npcs, object); }
    void addEvil(const Ref<Node3D>& object) { add(evils, object); }
    void removeEvil(const Ref<Node3D>& object) { remove(evils, object); }
    void addProp(const Ref<Node3D>& object) { add(_props, object); } // boxes, and weapons in flight
    void removeProp(const Ref<Node3D>& object) { remove(_props, object); }
    void addObject(const Ref<Node3D>& object) { add(_objects, object); } // nodes without a container of their own
    void addObject2(const Ref<Node3D>& object) { addObject(object); }
    void removeObject(const Ref<Node3D>& object) { remove(_objects, object); }
    bool containsObject(const Ref<Node3D>& object) const;
    void addPaint(const Ref<Node3D>& object); // shown on top of older sprayed pictures
    void removePaint(const Ref<Node3D>& object) { remove(_paints, object); }

    void addParticleEffect(const Ref<ParticleEffect>& effect);
    void stopParticleEffect(const Ref<ParticleEffect>& effect); // particles that have begun are shown to their end
    void removeParticleEffect(const Ref<ParticleEffect>& effect);

    void addCollider(const Ref<SkinCollider>& collider); // a part of a character's body
    void removeCollider(const Ref<SkinCollider>& collider);

    // --- The view ------------------------------------------------------------------------------------------------
    const Ref<Camera>& camera() const { return _camera; }
    void setCamera(const Ref<Camera>& camera);
    void refreshAllResource(); // called after changes of brightness or quality

    // --- Debugging aids ------------------------------------------------------------------------------------------
    void addMapCopy();
    /// Creates a line, or returns the earlier one with the same points. Callers must add it to the scene. Negative
    /// `colour`: the default one.
    Ref<Node3D> drawLine(const Ref<Camera>& camera, const std::vector<Vector3>& points, const Transform& transform,
                         int32_t colour = -1);

    Ref<Node3D> scene;                             // the root
    const Ref<Node3D> character, npcs, evils, map; // containers

private:
    static void add(const Ref<Node3D>& container, const Ref<Node3D>& object);
    static void remove(const Ref<Node3D>& container, const Ref<Node3D>& object);

    void cullCharacters();
    void cullCharacter(const Node3D& child, const QMBattleNetPlayer& player);
    void cullEvils();
    void cullMonsters();
    void cullWeapons();

    void testLight();
    bool inShadow(const Vector3& point);
    void setAmbient(const QMBattleCharacter& target, double near, double body);

    const Ref<Node3D> _props, _objects, _paints;
    Ref<Camera> _camera;
    const Ref<Node3D> _viewer; // has the camera's position and heading, for tests of what is in view
    int32_t _staggerCounter = 0;

    Ref<OmniLight> _highLight;
    Vector3 _highLightDirection; // from the character to the light, to test whether the map shades the character

    Ref<QMQuadTree> _tree;
    QMMeshCollector _collector;
    const Ref<EllipsoidCollider> _collider;
    std::vector<Ref<SkinCollider>> _colliders;
    std::map<std::vector<double>, Ref<Wire3D>> _lines;
};

} // namespace qm
