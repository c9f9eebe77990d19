/*
 * Loads a fixed set of event sounds and sends them out by two routes. Most go to the mixer as
 * system sounds, which take no place, while the three personal ones go through `playAt` with a
 * place and a source object. `init` creates the sounds, so it has to run before the play methods.
 * Stopping follows the same split, because a sound must be stopped by the route that started it.
 */
#include "battle/logic/sound/QMBattleSystemEffectSound.h"

#include "battle/logic/sound/QMBattleSoundController.h"
#include "config/ResourceUrl.h"
#include "platform/scene/Node3D.h"

namespace qm {

static QMBattleSoundController& mixer() { return QMBattleSoundController::instance(); }

void QMBattleSystemEffectSound::init() {
    // Adds the shared folder and the extension, so names are passed without either: "evil/levelup"
    // becomes "battle/evil/levelup.mp3" below the system sound folder.
    const auto cue = [](const char* file, double scale) {
        return getSound3D(ResourceUrl::systemSound() + "battle/" + file + ".mp3", scale);
    };
    _aceGoldSound = cue("common/golden_ace", 200);
    _aceGraySound = cue("common/gray_ace", 200);
    _endTipSound = cue("common/end_tip", 200);
    _evilAmmoSupply = cue("evil/ammosupply", 200);
    _evilLevelUp = cue("evil/levelup", 200);
    // Only the three sounds that are played at a place have a scale other than 200.
    _personalBeamSound = cue("personal/beam", 2500);
    _personalBeamHugeSound = cue("personal/beamHuge", 2500);
    _personalHumanHealing = cue("personal/human_healing", 1000);
    _pveRestoreHp = cue("pve/restore_hp", 200);
    _pveRestoreAmmo = cue("pve/restore_ammo", 200);
    _pveRoundStart = cue("pve/round_start", 200);
    _pveUpgrade = cue("pve/upgrade", 200);
    _trainAlertSound = cue("train/alert", 200);
    _trainCheckPointSound = cue("train/checkpoint", 200);
    _trainOverSound = cue("train/over", 200);
}

// Both lists are kept by hand. A new sound has to be added to the one that matches how it is
// played, or it would go on after `dispose`, which does nothing but call this. The sounds
// themselves are kept here, so they can be played again without another `init`.
void QMBattleSystemEffectSound::stopAll() {
    for (const auto& sound :
         {_aceGoldSound, _aceGraySound, _endTipSound, _evilAmmoSupply, _evilLevelUp, _pveRestoreHp, _pveRestoreAmmo,
          _pveRoundStart, _pveUpgrade, _trainAlertSound, _trainCheckPointSound, _trainOverSound})
        mixer().stopSystemSound(sound);
    for (const auto& sound : {_personalBeamSound, _personalBeamHugeSound, _personalHumanHealing}) stop(sound);
}

void QMBattleSystemEffectSound::playAceGoldSound() { mixer().playSystemSound(_aceGoldSound, 1.5); }
void QMBattleSystemEffectSound::playAceGraySound() { mixer().playSystemSound(_aceGraySound, 2); }
void QMBattleSystemEffectSound::playEndTipSound() { mixer().playSystemSound(_endTipSound, 1.2); }
void QMBattleSystemEffectSound::playEvilAmmoSupply() { mixer().playSystemSound(_evilAmmoSupply, 2); }
void QMBattleSystemEffectSound::playEvilLevelUp() { mixer().playSystemSound(_evilLevelUp, 2); }
void QMBattleSystemEffectSound::playPersonalBeam(const Vector3& place, const Ref<Node3D>& srcObject) {
    playAt(_personalBeamSound, place, 3, srcObject);
}
void QMBattleSystemEffectSound::playPersonalBeamHuge(const Vector3& place, const Ref<Node3D>& srcObject) {
    playAt(_personalBeamHugeSound, place, 3, srcObject);
}
// Played at volume 0.5, against 3 for the two beams.
void QMBattleSystemEffectSound::playPersonalHumanHealing(const Vector3& place, const Ref<Node3D>& srcObject) {
    playAt(_personalHumanHealing, place, 0.5, srcObject);
}
void QMBattleSystemEffectSound::playPveRestoreHp() { mixer().playSystemSound(_pveRestoreHp, 2); }
void QMBattleSystemEffectSound::playPveRestoreAmmo() { mixer().playSystemSound(_pveRestoreAmmo, 2); }
void QMBattleSystemEffectSound::playPveRoundStart() { mixer().playSystemSound(_pveRoundStart, 2); }
void QMBattleSystemEffectSound::playPveUpgrade() { mixer().playSystemSound(_pveUpgrade, 2); }
// The only sound here that is started with `ENDLESS`, so it needs `stopTrainAlert` or `stopAll` to
// end it.
void QMBattleSystemEffectSound::playTrainAlert() { mixer().playSystemSound(_trainAlertSound, 2, ENDLESS); }
void QMBattleSystemEffectSound::stopTrainAlert() { mixer().stopSystemSound(_trainAlertSound); }
void QMBattleSystemEffectSound::playTrainCheckPoint() { mixer().playSystemSound(_trainCheckPointSound, 2); }
void QMBattleSystemEffectSound::playTrainOver() { mixer().playSystemSound(_trainOverSound, 2); }

} // namespace qm
