#pragma once
#include "battle/logic/controller/QMBattleController.h"
#include "platform/scene/Vector3.h"
#include "platform/sound/Sound3D.h"

#include <string>
#include <vector>

namespace qm {

class QMBattleMessageRadioSound;
class QMBattleSystemEffectSound;
class QMHitWallSound;
class ToolConfig;

/// The battle's mixer: which sounds play, how loud and where. Its decisions are sent with the frames. The render side
/// plays the sounds, and reports when one has ended.
class QMBattleSoundController : public QMBattleController {
public:
    static constexpr size_t MaxPlayingObjSoundsCnt = 100, MaxPlayingSysSoundsCnt = 20;

    static QMBattleSoundController& instance();
    QMBattleSoundController();
    ~QMBattleSoundController() override;

    void init(const Ref<ToolConfig>& userConfig); // once
    void dispose();
    void update(double deltaTime);

    // --- Of the map ----------------------------------------------------------------------------------------------
    void addAmbientSound(const std::string& src, double volume);
    void addMapItemSound(const std::string& src, const Vector3& place, double volume, double scale);

    // --- Of objects: heard from where they are; a sound follows `srcObject` --------------------------------------
    void playObjectSound(const Ref<Sound3D>& sound3D, double volume, const Ref<Node3D>& srcObject, int loops = 0);
    void stopObjectSound(const Ref<Sound3D>& sound3D);
    void pauseObjectSound(const Ref<Sound3D>& sound3D);
    void playBulletHitWall(const Vector3& place);
    void playDaggerHitWall(const Vector3& place);

    // --- Of the game: heard alike everywhere ---------------------------------------------------------------------
    void playSystemSound(const Ref<Sound3D>& sound3D, double volume, int loops = 0);
    void stopSystemSound(const Ref<Sound3D>& sound3D);
    void pauseSystemSound(const Ref<Sound3D>& sound3D);

    Ref<QMBattleMessageRadioSound> btlMsgRadio;
    Ref<QMBattleSystemEffectSound> btlSysEffectSound;

private:
    using Sounds = std::vector<Ref<Sound3D>>;

    double getUserSetVolumeScale() const;
    void updateObjectSounds();
    void updateSystemSounds();
    void updateAmbientSounds();
    void startAmbientSound(const Ref<Sound3D>& sound);
    void updateMapItemSounds();

    bool _init = false;
    Ref<ToolConfig> _userConfig;
    Ref<QMHitWallSound> _hitWallSound;
    Sounds _objectSoundPlayingPool, _systemSoundPlayingPool, _ambientSound, _mapitemSound;
    Sounds _ranking;                      // of the playing object sounds, the loudest first
    int32_t _lastObjectSoundPlayTime = 0; // ms; last noisy moment: ambient sounds start a while after it
    size_t _playingAmbientSoundIndex = 0;
};

} // namespace qm
