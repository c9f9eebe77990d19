#pragma once
#include "battle/logic/sound/QMWeaponSound.h"

namespace qm {

/// The sounds of grenades that infected characters throw.
class QMBioGrenadeSound : public QMWeaponSound {
public:
    void init(const std::string& soundType) override;
    void stopAll() override;
    void dispose() override;

    void playBang(const Vector3& place);

private:
    Ref<Sound3D> _bangSound;
};

} // namespace qm
