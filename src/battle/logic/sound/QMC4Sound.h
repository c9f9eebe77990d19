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
    // Despite their names: the first is for a bomb that was dropped, the second for one that was picked up
    void playDisarm(const Vector3& place, const Ref<Node3D>& srcObject = {});
    void playDisarmed(const Vector3& place, const Ref<Node3D>& srcObject = {});
    void playPlant(const Vector3& place, const Ref<Node3D>& srcObject = {});
    void playExplode(const Vector3& place, const Ref<Node3D>& srcObject = {});

private:
    Sounds sndBeep;
    Ref<Sound3D> sndClick, sndDisarm, sndDisarmed, sndExplode, sndPlant;
    Ref<Sound3D> _lastPlayingBeep;
};

} // namespace qm
