/*
 * Starts, updates and stops the battle's sounds and reports each change to the render side as
 * status data. Object and system sounds enter a pool when played and leave it when they end, stop
 * or pause. Ambient and map sounds are registered once, and `update` decides when they are heard.
 * Object sounds compete for a limited number of places by loudness, and the resulting ranking also
 * tells the ambient sounds whether it is quiet. The listener is the current camera, looked up
 * afresh because it can change or be missing.
 */
#include "battle/logic/sound/QMBattleSoundController.h"

#include "battle/logic/controller/QMBattleCameraController.h"
#include "battle/logic/model/camera/QMBattleCamera.h"
#include "battle/logic/QMBattle.h"
#include "battle/logic/sound/QMBattleMessageRadioSound.h"
#include "battle/logic/sound/QMBattleSystemEffectSound.h"
#include "battle/logic/sound/QMHitWallSound.h"
#include "battle/protocol/frame/QMStatusDataCollector.h"
#include "battle/protocol/frame/StatusData.h"
#include "config/ToolConfig.h"
#include "platform/loop/Clock.h"
#include "platform/scene/Camera.h"
#include "platform/services/Random.h"
#include "platform/sound/SoundRegistry.h"

#include <algorithm>

namespace qm {

QMBattleSoundController& QMBattleSoundController::instance() { return perWorker<QMBattleSoundController>(); }
QMBattleSoundController::QMBattleSoundController() = default;
QMBattleSoundController::~QMBattleSoundController() = default;

void QMBattleSoundController::init(const Ref<ToolConfig>& userConfig) {
    // Later calls change nothing, so the first configuration stays in use.
    if (_init) return;
    _init = true;
    _userConfig = userConfig;
    _hitWallSound = make<QMHitWallSound>();
    _hitWallSound->init();
    btlMsgRadio = make<QMBattleMessageRadioSound>();
    btlMsgRadio->init();
    btlSysEffectSound = make<QMBattleSystemEffectSound>();
    btlSysEffectSound->init();
}

// --- What the render side is told --------------------------------------------------------------------------------

static void sendPlay(const Sound3D& sound) {
    // Carries the sound's state, so the same record announces a start, a pause or a stop. It must
    // be sent after the state has changed.
    QMStatusDataCollector::instance().addStatusData(make<SoundPlayData>(sound.id, sound.state(), sound.loops()));
}
static void sendUpdate(const Sound3D& sound) {
    QMStatusDataCollector::instance().addStatusData(make<SoundUpdateData>(sound.id, sound.pan(), sound.realVolume()));
}

/// The one who hears: the current camera, or nobody before there is one.
static Ref<Node3D> listener() {
    const Ref<QMBattle>& battle = QMBattle::s()._instance;
    if (!battle || !battle->cameraController || !battle->cameraController->currentCamera) return {};
    return battle->cameraController->currentCamera->camera();
}
static void place(Sound3D& sound, const Vector3& at) { sound.x = at.x, sound.y = at.y, sound.z = at.z; }
// Puts the sound where the listener is, so that distance doesn't weaken it. Without a listener it
// keeps its old position.
static void placeAtListener(Sound3D& sound, const Ref<Node3D>& ear) {
    sound.listener = ear;
    if (ear) place(sound, ear->toGlobal().place());
}

template <class Sounds>
static void addOnce(Sounds& sounds, const Ref<Sound3D>& sound) {
    // A sound that is played again while still in the pool keeps its place and isn't updated twice
    // per step.
    if (std::ranges::find(sounds, sound) == sounds.end()) sounds.push_back(sound);
}

double QMBattleSoundController::getUserSetVolumeScale() const {
    if (!_userConfig) return 1;
    // An `efMusic` of 1 switches effects off. Otherwise the volume is a percentage: 80 gives 0.8.
    return _userConfig->efMusic == 1 ? 0 : _userConfig->efMusicVol / 100.0;
}

// --- Sounds of objects -------------------------------------------------------------------------------------------

void QMBattleSoundController::playObjectSound(const Ref<Sound3D>& sound3D, double volume, const Ref<Node3D>& srcObject,
                                              int loops) {
    // The negated test also rejects NaN. It looks at the caller's volume, so a sound that the
    // user's setting scales to 0 is still played and pooled.
    if (!sound3D || !(volume > 0)) return;
    sound3D->volume = volume * getUserSetVolumeScale();
    sound3D->listener = listener();
    sound3D->followed = srcObject;
    sound3D->play(loops);
    sendPlay(*sound3D);
    addOnce(_objectSoundPlayingPool, sound3D);
}

// `end` is either `stop` or `pause`. A sound that isn't playing sends no report but is still
// removed, and a paused one gets no more updates until it is played again.
static void stopIn(std::vector<Ref<Sound3D>>& sounds, const Ref<Sound3D>& sound, void (Sound3D::*end)()) {
    if (sound && sound->playing()) {
        (*sound.*end)();
        sendPlay(*sound);
    }
    std::erase(sounds, sound);
}
void QMBattleSoundController::stopObjectSound(const Ref<Sound3D>& sound3D) {
    stopIn(_objectSoundPlayingPool, sound3D, &Sound3D::stop);
}
void QMBattleSoundController::pauseObjectSound(const Ref<Sound3D>& sound3D) {
    stopIn(_objectSoundPlayingPool, sound3D, &Sound3D::pause);
}

void QMBattleSoundController::playBulletHitWall(const Vector3& place) {
    // The helper exists only after `init`; earlier hits are silent.
    if (_hitWallSound) _hitWallSound->playBulletHitWall(place);
}
void QMBattleSoundController::playDaggerHitWall(const Vector3& place) {
    if (_hitWallSound) _hitWallSound->playDaggerHitWall(place);
}

// --- Sounds of the game ------------------------------------------------------------------------------------------

void QMBattleSoundController::playSystemSound(const Ref<Sound3D>& sound3D, double volume, int loops) {
    if (!sound3D || !(volume > 0)) return;
    sound3D->volume = volume * getUserSetVolumeScale();
    placeAtListener(*sound3D, listener());
    sound3D->play(loops);
    sendPlay(*sound3D);
    addOnce(_systemSoundPlayingPool, sound3D);
    if (_systemSoundPlayingPool.size() > MaxPlayingSysSoundsCnt)
        _systemSoundPlayingPool.erase(_systemSoundPlayingPool.begin()); // the oldest plays on without updates
}
void QMBattleSoundController::stopSystemSound(const Ref<Sound3D>& sound3D) {
    stopIn(_systemSoundPlayingPool, sound3D, &Sound3D::stop);
}
void QMBattleSoundController::pauseSystemSound(const Ref<Sound3D>& sound3D) {
    stopIn(_systemSoundPlayingPool, sound3D, &Sound3D::pause);
}

// --- Sounds of the map -------------------------------------------------------------------------------------------

/// A sound with the address `src` that isn't among `used`, or a new one.
static Ref<Sound3D> unusedSound(const std::string& src, const std::vector<Ref<Sound3D>>& used, double scale) {
    // Two places with the same address need separate sounds, since each has its own position and
    // state. A registered sound that this list doesn't use yet is preferred to making a new one.
    for (const Ref<Sound3D>& sound : SoundRegistry::instance().ofUrl(src))
        if (std::ranges::find(used, sound) == used.end()) return sound;
    return QMSoundResource::getSound3D(src, scale);
}

void QMBattleSoundController::addAmbientSound(const std::string& src, double volume) {
    if (!(volume > 0)) return;
    // Only registers the sound. `updateAmbientSounds` starts it when its turn comes.
    const Ref<Sound3D> sound = unusedSound(src, _ambientSound, 150);
    if (!sound) return;
    sound->volume = volume * getUserSetVolumeScale();
    sound->listener = listener();
    _ambientSound.push_back(sound);
}

void QMBattleSoundController::addMapItemSound(const std::string& src, const Vector3& at, double volume, double scale) {
    if (!(volume > 0)) return;
    const Ref<Sound3D> sound = unusedSound(src, _mapitemSound, scale);
    if (!sound) return;
    // A sound taken from the registry may have been made with another range, so the scale is set
    // again here.
    sound->scaleDistance = scale;
    sound->volume = volume * getUserSetVolumeScale();
    place(*sound, at);
    sound->listener = listener();
    _mapitemSound.push_back(sound);
}

// --- A step ------------------------------------------------------------------------------------------------------

void QMBattleSoundController::update(double) {
    // Goes first, because it rebuilds `_ranking`, whose size `updateAmbientSounds` reads in the
    // same step.
    updateObjectSounds();
    updateSystemSounds();
    if (!_ambientSound.empty()) updateAmbientSounds();
    updateMapItemSounds();
}

/// Lets only the loudest sounds be heard. They are ranked by their volume in the step before; of equal ones, the one
/// that was started later comes first.
void QMBattleSoundController::updateObjectSounds() {
    std::erase_if(_objectSoundPlayingPool, [](const Ref<Sound3D>& sound) { return !sound->playing(); });
    // The pool is in order of starting. Reversing it and then sorting stably is what puts the
    // later of two equally loud sounds first.
    _ranking.assign(_objectSoundPlayingPool.rbegin(), _objectSoundPlayingPool.rend());
    std::ranges::stable_sort(_ranking, std::greater(), [](const Ref<Sound3D>& sound) { return sound->realVolume(); });

    for (size_t i = MaxPlayingObjSoundsCnt; i < _ranking.size(); ++i) {
        // A sound that is already muted was reported when it dropped out, so it isn't sent again.
        if (_ranking[i]->muted) continue;
        _ranking[i]->muted = true;
        sendUpdate(*_ranking[i]);
    }
    // Cut only after the surplus has been muted. What remains are the audible sounds, which the
    // loop below updates.
    if (_ranking.size() > MaxPlayingObjSoundsCnt) _ranking.resize(MaxPlayingObjSoundsCnt);

    const Ref<Node3D> ear = listener();
    for (const Ref<Sound3D>& sound : _ranking) {
        sound->listener = ear;
        // A sound that has climbed back into the ranking is unmuted before its volume is worked
        // out and sent.
        sound->muted = false;
        sound->update();
        sendUpdate(*sound);
    }
}

void QMBattleSoundController::updateSystemSounds() {
    std::erase_if(_systemSoundPlayingPool, [](const Ref<Sound3D>& sound) { return !sound->playing(); });
    const Ref<Node3D> ear = listener();
    for (auto sound = _systemSoundPlayingPool.rbegin(); sound != _systemSoundPlayingPool.rend(); ++sound) {
        // Moved along in each step, so a system sound stays at the camera while the camera moves.
        placeAtListener(**sound, ear);
        (*sound)->update();
        sendUpdate(**sound);
    }
}

/// Plays the ambient sounds in turn, each after some time with little noise. Before the first one that time is longer.
void QMBattleSoundController::updateAmbientSounds() {
    const double chance = Random::random();
    const auto now = static_cast<int32_t>(Clock::runtimeMs());
    // 0 means that the clock hasn't started yet, so the first wait counts from the first step with
    // ambient sounds.
    if (_lastObjectSoundPlayTime == 0) _lastObjectSoundPlayTime = now;
    const auto playing = [](const Ref<Sound3D>& sound) { return sound->playing(); };
    // More than two audible object sounds, or an ambient sound still playing, restart the wait.
    // The quiet time must therefore pass without interruption.
    if (_ranking.size() > 2 || std::ranges::any_of(_ambientSound, playing)) {
        _lastObjectSoundPlayTime = now;
        return;
    }
    // An index past the end begins a new round. With three sounds it is 3 after the last one, and
    // the longer wait applies again.
    const bool first = _playingAmbientSoundIndex == 0 || _playingAmbientSoundIndex >= _ambientSound.size();
    const int32_t quiet = now - _lastObjectSoundPlayTime;
    // With a chance of 0.5 the first sound needs more than 30000 ms of quiet and a later one more
    // than 7000. The chance is drawn anew in each step, so a low draw can end the wait early.
    if (first ? quiet - 15000 <= chance * 30000 : quiet - 2000 <= chance * 10000) return;

    const size_t index = first ? 0 : _playingAmbientSoundIndex;
    startAmbientSound(_ambientSound[index]);
    _lastObjectSoundPlayTime = now;
    _playingAmbientSoundIndex = index + 1;
}
void QMBattleSoundController::startAmbientSound(const Ref<Sound3D>& sound) {
    placeAtListener(*sound, listener());
    sound->update();
    // Position and volume are sent before the start, so the sound doesn't begin with old values.
    sendUpdate(*sound);
    sound->play();
    sendPlay(*sound);
}

void QMBattleSoundController::updateMapItemSounds() {
    const Ref<Node3D> ear = listener();
    // Without a camera there is no distance to measure, so the map sounds stay as they are.
    if (!ear) return;
    const Vector3 at = ear->toGlobal().place();
    for (const Ref<Sound3D>& sound : _mapitemSound) {
        const Vector3 way = Vector3{sound->x, sound->y, sound->z} - at;
        // Compares squares and so needs no root. With a range of 150 an offset of (90, 120, 0)
        // gives 22500 on both sides, which counts as out of range.
        if (way.dot(way) < sound->scaleDistance * sound->scaleDistance) {
            sound->listener = ear;
            sound->update();
            sendUpdate(*sound);
            // A sound in range is updated in each step but started just once, when the listener
            // enters. It loops until the listener leaves and the branch below stops it.
            if (sound->playing()) continue;
            sound->play(QMSoundResource::ENDLESS);
            sendPlay(*sound);
        } else if (sound->playing()) {
            sound->stop();
            sendPlay(*sound);
        }
    }
}

// --- The end -----------------------------------------------------------------------------------------------------

void QMBattleSoundController::dispose() {
    // The helpers are missing if `init` hasn't run.
    if (_hitWallSound) _hitWallSound->dispose();
    if (btlMsgRadio) btlMsgRadio->dispose();
    if (btlSysEffectSound) btlSysEffectSound->dispose();
    for (const Sounds* sounds : {&_ambientSound, &_mapitemSound})
        for (const Ref<Sound3D>& sound : *sounds) {
            // These sounds are stopped and reported whether or not they were playing, so the
            // render side ends any map sound that would otherwise loop on.
            sound->stop();
            sendPlay(*sound);
        }
    for (Sounds* sounds :
         {&_objectSoundPlayingPool, &_systemSoundPlayingPool, &_ambientSound, &_mapitemSound, &_ranking})
        sounds->clear();
}

} // namespace qm
