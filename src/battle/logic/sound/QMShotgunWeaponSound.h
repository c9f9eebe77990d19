#pragma once
#include "battle/logic/sound/QMShootingWeaponSound.h"

namespace qm {

/// Loads its cartridges one by one.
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
