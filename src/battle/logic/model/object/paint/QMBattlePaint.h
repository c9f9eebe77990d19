#pragma once
#include "platform/core/Ref.h"

class Material;
class Node3D;

namespace qm {

class Paint2D;
class Polygon2D;

/// A picture that a player has sprayed on a wall.
class QMBattlePaint : public Object {
public:
    static constexpr int32_t TYPE_LOCAL = 1, TYPE_NET = 2; // sprayed by the local player or a remote one

    QMBattlePaint(int32_t id, int32_t type, int32_t belongToType, int32_t belongToBid, double halfWidth,
                  double halfHeight, const Ref<Node3D>& transObj, const Ref<Polygon2D>& mask);
    ~QMBattlePaint() override;
    /// Creates the material for a sprayed picture of this type; null for types below 1.
    static Ref<Material> getMaterial(int32_t type);

    void show();
    void hide();

    const int32_t id, type; // `type`: its row in the paint table
    const int32_t belongToType, belongToBid;

private:
    Ref<Polygon2D> _paintMask;
    Ref<Paint2D> _paint;
};

} // namespace qm
