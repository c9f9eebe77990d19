#pragma once

namespace qm {

/// The position and actions of a robot, for its status units. Angles in degrees; a heading h looks along (sin h, -cos
/// h).
struct QMBattleBotStatus {
    double posX = 0, posY = 0, posZ = 0;
    double rotX = 0, rotZ = 0; // pitch, heading
    bool isJumping = false;
    bool isSquatingDown = false;
    bool isFiring = false;
    bool isRightClickAttacking = false;
    bool isReloading = false;
    bool isMovingSlowly = false;
};

} // namespace qm
