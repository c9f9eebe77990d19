#pragma once
#include "battle/logic/sound/QMSoundResource.h"

namespace qm {

/// Short sounds for events in a battle, such as a level-up or the start of a round. Most are equally loud everywhere, a
/// few come from a character.
class QMBattleSystemEffectSound : public QMSoundResource {
public:
    void init();
    void stopAll() override;
    void dispose() override { stopAll(); }

    void playAceGoldSound();
    void playAceGraySound();
    void playEndTipSound(); // the battle ends soon
    void playEvilAmmoSupply();
    void playEvilLevelUp();
    void playPersonalBeam(const Vector3& place, const Ref<Node3D>& srcObject); // for a streak of kills
    void playPersonalBeamHuge(const Vector3& place, const Ref<Node3D>& srcObject);
    void playPersonalHumanHealing(const Vector3& place, const Ref<Node3D>& srcObject);
    void playPveRestoreHp();
    void playPveRestoreAmmo();
    void playPveRoundStart();
    void playPveUpgrade();
    void playTrainAlert(); // repeats until `stopTrainAlert`
    void stopTrainAlert();
    void playTrainCheckPoint();
    void playTrainOver();

private:
    Ref<Sound3D> _aceGoldSound, _aceGraySound, _endTipSound, _evilAmmoSupply, _evilLevelUp;
    Ref<Sound3D> _personalBeamSound, _personalBeamHugeSound, _personalHumanHealing;
    Ref<Sound3D> _pveRestoreHp, _pveRestoreAmmo, _pveRoundStart, _pveUpgrade;
    Ref<Sound3D> _trainAlertSound, _trainCheckPointSound, _trainOverSound;
};

} // namespace qm
