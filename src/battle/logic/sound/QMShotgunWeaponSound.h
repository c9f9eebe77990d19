#pragma once
#include "battle/logic/sound/QMShootingWeaponSound.h"

namespace qm {

/// A shotgun, which has a sound for its pump, too.
class QMShotgunWeaponSound : public QMShootingWeaponSound {
public:
    void init(const std::string& soundType) override;
    void stopAll() override;
    void dispose() override;

    void playPump(const Vector3& place, const Model& weaModel);

private:
    Ref<Sound3D> _pump;
};

} // namespace qm
