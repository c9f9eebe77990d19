/*
 * Declares the sound set of a grenade, which adds a bang to what weapons have.
 */
#pragma once
#include "battle/logic/sound/QMWeaponSound.h"

namespace qm {

class QMRegularGrenadeSound : public QMWeaponSound {
public:
    void init(const std::string& soundType) override;
    void stopAll() override;
    void dispose() override;

    // Without `srcObj` the sound is given just `place`, with no node to follow.
    virtual void playBang(const Vector3& place, const Ref<Node3D>& srcObj = {});

private:
    Ref<Sound3D> _bangSound;
};

} // namespace qm
