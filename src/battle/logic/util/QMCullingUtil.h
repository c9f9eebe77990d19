#pragma once
#include "platform/scene/collider/EllipsoidCollider.h"
#include "platform/scene/Transform.h"

#include <vector>

class Node3D;

namespace qm {

/// Whether something is in sight: within about 45 degrees of the viewer's direction, and not behind the map's walls. A
/// viewer is a node at the eye that looks along its +y and is turned about z only.
class QMCullingUtil : public Object {
public:
    static QMCullingUtil& instance();
    QMCullingUtil();

    // --- True: hide it -------------------------------------------------------------------------------------------
    bool personCulling(const Node3D& viewer, const Vector3& target, int32_t height, int32_t width, bool simple = false);
    bool monsterCulling(const Node3D& viewer, const Vector3& target, int32_t width);
    bool weaponCulling(const Node3D& viewer, const Vector3& target, int32_t width);

    // --- True: seen ----------------------------------------------------------------------------------------------
    bool playerFrustrumTest(const Node3D& viewer, const Vector3& target, int32_t height, int32_t width);
    bool playerHeadDiscover(const Node3D& viewer, const Vector3& target, int32_t height, int32_t width);
    bool playerUpDiscover(const Node3D& viewer, const Vector3& target, int32_t height, int32_t width);
    bool playerDownDiscover(const Node3D& viewer, const Vector3& target, int32_t height, int32_t width);

private:
    using Meshes = std::vector<Ref<Node3D>>;
    enum class Place { near, beside, ahead, outside };
    static Place placeOf(const Node3D& viewer, const Vector3& target, double width);
    static Vector3 sidePoint(const Node3D& viewer, const Vector3& target, double sideways);
    static const Meshes& candidates(const Vector3& from, const Vector3& line, double radius, double height);
    bool blocked(const Vector3& from, const Vector3& line, const Meshes& meshes);

    EllipsoidCollider collider_{1, 1, 1};
};

} // namespace qm
