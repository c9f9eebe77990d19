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

/// Exact contact of a moving ellipsoid with what stands in the scene, seen or not. Faces are one-sided: they stop only
/// what moves against their normal. Not re-entrant.
///
/// A node to test is a mesh, a container with all below it, or a body. Hidden nodes count.
class EllipsoidCollider : public Object {
public:
    EllipsoidCollider(double radiusX, double radiusY, double radiusZ);

    double radiusX, radiusY, radiusZ; // 1 to about 200

    /// Where the centre ends when it moves and slides along what it meets. Started in touch it never goes deeper and
    /// can always leave: out of a floor it rises by itself, out of a wall it comes on the way.
    void calculateDestination(const Vector3& from, const Vector3& displacement, std::span<const Ref<Node3D>> nodes,
                              Vector3& out);

    /// The first contact with one node. The point lies on the surface; the plane is the face's, also at its edges: its
    /// unit normal, with w = normal · point. Started in touch and moving against the face it is at once.
    bool getCollision(const Vector3& from, const Vector3& displacement, Vector3& point, Vector3& plane,
                      const Ref<Node3D>& node);
    bool getCollision(const Vector3& from, const Vector3& displacement, const Ref<Node3D>& node);

    // --- Bodies --------------------------------------------------------------------------------------------------
    // Skins below a registered one are tested as posed, unless it holds bound `SkinCollider`s, which then are tested alone.
    // Skins of others are never hit.
    void registerBody(const Ref<Node3D>& root);
    std::string collidedSkinName; // the part that the last hit met; "" for what is no body
    std::string excludedSkinName; // the part that is left out; "" for none

private:
    Vector3 radii() const;
    bool meets(const Vector3& from, const Vector3& displacement, const Ref<Node3D>& node, bool closest,
               collider::Contact& first);

    std::unordered_set<WeakRef<Node3D>> bodies_;
};
