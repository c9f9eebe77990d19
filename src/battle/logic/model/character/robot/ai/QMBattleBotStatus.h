#pragma once

namespace qm {

/// The position and actions of a robot. Angles are in degrees: heading 0 looks along -y, heading 90 along x.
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
