#pragma once
#include "battle/logic/sound/QMShootingWeaponSound.h"

namespace qm {

/// The sounds of a shotgun, with that of its pump.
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
