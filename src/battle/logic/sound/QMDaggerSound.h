/*
 * Declares a weapon sound set that holds deploy and stab as single sounds but slash as a list,
 * from which one entry is picked per stroke.
 */
#pragma once
#include "battle/logic/sound/QMWeaponSound.h"

namespace qm {

class QMDaggerSound : public QMWeaponSound {
public:
    void init(const std::string& soundType) override;
    void stopAll() override;
    void dispose() override;

    void playDeploy(const Vector3& place, const Model& weaModel) override;
    void playSlash(const Vector3& place, const Model& weaModel);
    void playStab(const Vector3& place, const Model& weaModel);

private:
    Ref<Sound3D> _deploy, _stab;
    Sounds _slash;
};

} // namespace qm
