#pragma once
#include "platform/scene/Vector3.h"
#include "zgamenet/logicServerData/Hit.h"

namespace qm {

/// Creates a hit on the local player by something other than a shot: a fall, an explosion, the bomb. Each client
/// reports such damage for its own player.
Ref<BulletHit> selfHit(int32_t shooter, const std::string& weapon, int32_t damage, const Vector3& fromPlayer = {});
void sendHit(BulletHit& hit);

} // namespace qm
