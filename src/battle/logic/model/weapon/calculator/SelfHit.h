#pragma once
#include "platform/scene/Vector3.h"
#include "zgamenet/logicServerData/Hit.h"

namespace qm {

/// What harms the local player without a shot: falls, blasts, the bomb. Each client reports its own player's harm.
Ref<BulletHit> selfHit(int32_t shooter, const std::string& weapon, int32_t damage, const Vector3& fromPlayer = {});
void sendHit(BulletHit& hit);

} // namespace qm
