#pragma once
#include "platform/core/Ref.h"

class Node3D;

namespace qm {

/// A weapon on the ground.
class QMDiscardedWeapon : public Object {
public:
    static constexpr double MAX_PICK_DISTANCE = 180, Z_THRESHOLD = 80;

    QMDiscardedWeapon();
    ~QMDiscardedWeapon() override;

    void initModel(int32_t wid);
    void show();
    void hide();
    void dispose();
    bool canPick() const; // whether the local player is near enough

    int32_t id = 0;  // the server's id of this weapon on the ground
    int32_t wid = 0; // id of the kind of weapon
    Ref<Node3D> model;
};

} // namespace qm
