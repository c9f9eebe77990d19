#pragma once
#include "battle/logic/sound/QMWeaponSound.h"

namespace qm {

class QMShootingWeaponSound : public QMWeaponSound {
public:
    void init(const std::string& soundType) override;
    void stopAll() override;
    void dispose() override;

    /// Plays a shot. Shots may overlap: a new sound is made if all others are still playing.
    void playFire(const Vector3& place, const Model& weaModel);
    void playDeploy(const Vector3& place, const Model& weaModel) override;
    void stopDeploy();
    void playReload(const Vector3& place, const Model& weaModel);
    void stopReload();
    void playEmpty(const Vector3& place, const Model& weaModel);

private:
    std::string _fireFile;
    Sounds _fire;
    Ref<Sound3D> _deploy, _reload, _empty;
};

} // namespace qm
