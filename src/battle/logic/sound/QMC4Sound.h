#pragma once
#include "battle/logic/sound/QMWeaponSound.h"

#include <array>

namespace qm {

/// The sounds of the bomb in bomb battles.
class QMC4Sound : public QMWeaponSound {
public:
    void init(const std::string& soundType) override; // ignores `soundType`: there is one bomb
    void stopAll() override;
    void dispose() override;

    /// Makes the bomb tick. `speed`: 1 to 5; others are ignored.
    void playBeep(int32_t speed, const Vector3& place);
    void stopBeep();
    void playClick(const Vector3& place, const Ref<Node3D>& srcObject = {}); // while planting
    void stopClick();
    void playDisarm(const Vector3& place, const Ref<Node3D>& srcObject = {});   // the bomb was dropped
    void playDisarmed(const Vector3& place, const Ref<Node3D>& srcObject = {}); // the bomb was picked up
    void playPlant(const Vector3& place, const Ref<Node3D>& srcObject = {});
    void playExplode(const Vector3& place, const Ref<Node3D>& srcObject = {});

private:
    Sounds sndBeep;
    Ref<Sound3D> sndClick, sndDisarm, sndDisarmed, sndExplode, sndPlant;
    Ref<Sound3D> _lastPlayingBeep;
};

} // namespace qm
