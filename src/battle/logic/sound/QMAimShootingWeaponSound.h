#pragma once
#include "battle/logic/sound/QMShootingWeaponSound.h"

namespace qm {

/// The sounds of a sniper rifle, with those of its scope and bolt.
class QMAimShootingWeaponSound : public QMShootingWeaponSound {
public:
    void init(const std::string& soundType) override;
    void stopAll() override;
    void dispose() override;

    void playAim(const Vector3& place, const Model& weaModel);
    void playBolt(const Vector3& place, const Model& weaModel);

private:
    Ref<Sound3D> _aim, _bolt;
};

} // namespace qm
