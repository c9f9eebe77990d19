#pragma once
#include "battle/logic/sound/QMSoundResource.h"

namespace qm {

/// All sounds that a weapon can make. Each kind of weapon overrides those that it has; the others are silent.
class QMWeaponSound : public QMSoundResource {
public:
    using Model = Ref<Node3D>;

    /// Makes the sounds. `soundType`: the weapon's folder, such as "rifle/ak47/".
    virtual void init(const std::string& /*soundType*/) {}
    void dispose() override { stopAll(); }
    virtual void playDeploy(const Vector3& /*place*/, const Model& /*weaModel*/) {}

protected:
    /// Makes a sound. `file`: its path in the folder of all weapons' sounds.
    static Ref<Sound3D> soundOf(const std::string& file, double scale);
};

} // namespace qm
