#pragma once
#include "battle/logic/sound/QMShootingWeaponSound.h"

namespace qm {

/// The sounds of a rifle with a bayonet.
class QMStabShootingWeaponSound : public QMShootingWeaponSound {
public:
    void init(const std::string& soundType) override;
    void stopAll() override;
    void dispose() override;

    void playStab(const Vector3& place, const Model& weaModel);

private:
    Ref<Sound3D> _stab;
};

} // namespace qm
