#pragma once
#include "platform/core/Ref.h"
#include "platform/scene/Vector3.h"

#include <span>
#include <string>
#include <unordered_set>

class Node3D;
namespace collider {
struct Contact;
}

/// Exact collision test of a moving ellipsoid with the scene's meshes and bodies (characters, see `registerBody`).
/// Faces are one-sided: they stop only motion against their normal. Not re-entrant.
///
/// A tested node is a mesh, a container with everything below it, or a body. Hidden nodes are tested too.
class EllipsoidCollider : public Object {
public:
    EllipsoidCollider(double radiusX, double radiusY, double radiusZ);

    double radiusX, radiusY, radiusZ; // world units, 1 to about 200

    /// Moves the centre by `displacement`, sliding along obstacles, and stores where it ends in `out`. An ellipsoid
    /// that overlaps a face at the start never sinks deeper: it rises out of floors at once, and leaves walls as it
    /// moves.
    void calculateDestination(const Vector3& from, const Vector3& displacement, std::span<const Ref<Node3D>> nodes,
                              Vector3& out);

    /// Finds the first contact with one node. `point`: where the ellipsoid touches the surface. `plane`: the plane of
    /// the face that it hits, even if only at an edge (unit normal, and w = normal · point). If the ellipsoid touches a
    /// face at the start and moves against it, that is the first contact.
    bool getCollision(const Vector3& from, const Vector3& displacement, Vector3& point, Vector3& plane,
                      const Ref<Node3D>& node);
    bool getCollision(const Vector3& from, const Vector3& displacement, const Ref<Node3D>& node);

    // --- Bodies --------------------------------------------------------------------------------------------------
    // Skins below a registered body are tested in their current pose. If the body has bound `SkinCollider`s, only these
    // are tested. Skins outside registered bodies are never hit.
    void registerBody(const Ref<Node3D>& root);
    std::string collidedSkinName; // the body part of the last hit; "": the hit node was no body
    std::string excludedSkinName; // the body part to ignore; "": none

private:
    Vector3 radii() const;
    bool meets(const Vector3& from, const Vector3& displacement, const Ref<Node3D>& node, bool closest,
               collider::Contact& first);

    std::unordered_set<WeakRef<Node3D>> bodies_;
};
