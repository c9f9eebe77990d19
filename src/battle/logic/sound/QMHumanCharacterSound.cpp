/*
 * Makes all sounds of one human in the constructor and afterwards starts and stops them through
 * the battle's mixer. `_curStepSeq` remembers the last step recording; the jump and harmed sounds
 * silence the steps without resetting it, while death resets it too. The breath goes a way of its
 * own: a timer delays it, and it looks up the local player when it fires. After `dispose` the
 * lists are empty and the pointers null, which `playAt` passes over.
 */
#include "battle/logic/sound/QMHumanCharacterSound.h"

#include "battle/logic/controller/QMBattlePlayerController.h"
#include "battle/logic/model/character/QMBattleLocalCharacter.h"
#include "battle/logic/model/player/QMBattleLocalPlayer.h"
#include "battle/logic/QMBattle.h"
#include "battle/logic/sound/QMBattleSoundController.h"
#include "platform/core/Text.h"
#include "platform/loop/Timer.h"
#include "platform/scene/Node3D.h"
#include "platform/services/Random.h"

namespace qm {

QMHumanCharacterSound::QMHumanCharacterSound(const std::string& soundType) {
    const std::string common = "human/common/", own = "human/" + soundType;
    // The order matters to `playStep`: indices 0 and 2 belong to one foot, 1 and 3 to the other.
    for (int32_t number = 1; number <= 4; ++number)
        _steps.push_back(soundOf(common + "step" + toText(number) + ".mp3", 1800));
    _jump = soundOf(common + "jump.mp3", 1800);
    _land = soundOf(common + "land.mp3", 1800);
    _heartBeat = soundOf(common + "heartbeat.mp3", 150);
    _harmed = soundOf(own + "harmed.mp3", 500);
    _breath = soundOf(own + "breath.mp3", 150);
    for (int copy = 0; copy < 3; ++copy) _headShots.push_back(soundOf(own + "headshot.mp3", 500));
    _kills = killSounds(own);
    _die = soundOf(own + "die.mp3", 500);
}
QMHumanCharacterSound::~QMHumanCharacterSound() = default;

void QMHumanCharacterSound::stopAll() {
    for (const Sounds* sounds : {&_steps, &_headShots, &_kills}) stop(*sounds);
    for (const auto& sound : {_jump, _land, _heartBeat, _harmed, _breath, _die}) stop(sound);
}

void QMHumanCharacterSound::dispose() {
    stopAll();
    // `stopAll` doesn't touch the timer, so a breath still waiting is cancelled here before the
    // timer is let go.
    stopPlayingBreath();
    _breathTimer = nullptr;
    _steps.clear(), _headShots.clear(), _kills.clear();
    _jump = _land = _heartBeat = _harmed = _breath = _die = nullptr;
}

// --- Steps -------------------------------------------------------------------------------------------------------

/// Plays the steps of the left and the right foot in turn, each from two recordings.
void QMHumanCharacterSound::playStep(const Vector3& place, const Model& model) {
    // A step that still sounds is left to finish, so calls may come faster than the steps.
    if (_steps.empty() || _steps.at(_curStepSeq)->playing()) return;
    const size_t other = _curStepSeq % 2 == 0 ? 1 : 0;
    // Picks one of the two recordings of the other foot. From index 0, `other` is 1; a random 0.7
    // gives 1.3993, cut to 1, so the index is 1 * 2 + 1 = 3, which is step4.mp3. The 0.001 keeps
    // the product below 2 even for a random value of 1, so the index can't pass 3.
    _curStepSeq = static_cast<size_t>(toInt32(Random::random() * (2 - 0.001))) * 2 + other;
    playAt(_steps.at(_curStepSeq), place, 3, model);
    for (size_t i = 0; i < _steps.size(); ++i)
        if (i != _curStepSeq) stop(_steps[i]);
}
void QMHumanCharacterSound::pauseStep() { stop(_steps); }
void QMHumanCharacterSound::stopStep() {
    stop(_steps);
    _curStepSeq = 0;
}

void QMHumanCharacterSound::playJump(const Vector3& place, const Model& model) {
    pauseStep();
    playAt(_jump, place, 2, model);
}
void QMHumanCharacterSound::playLand(const Vector3& place, const Model& model) { playAt(_land, place, 2, model); }

// --- Voice -------------------------------------------------------------------------------------------------------

void QMHumanCharacterSound::playHeartBeat(const Vector3& place, const Model& model) {
    // Without the check, repeated calls would start a loop that is already running.
    if (_heartBeat && !_heartBeat->playing()) playAt(_heartBeat, place, 3, model, ENDLESS);
}
void QMHumanCharacterSound::stopHeartBeat() { stop(_heartBeat); }
void QMHumanCharacterSound::pauseHeartBeat() {
    if (_heartBeat) QMBattleSoundController::instance().pauseObjectSound(_heartBeat);
}

void QMHumanCharacterSound::playHarmed(const Vector3& place, const Model& model) {
    pauseStep();
    playAt(_harmed, place, 4, model);
}
void QMHumanCharacterSound::playDie(const Vector3& place, const Model& model) {
    stopStep();
    playAt(_die, place, 5, model);
}
void QMHumanCharacterSound::playKill(const Vector3& place, const Model& model, int32_t count) {
    if (!_kills.empty()) playAt(killSound(_kills, count), place, 8, model);
}
void QMHumanCharacterSound::playHeadShot(const Vector3& place, const Model& model) {
    const Ref<Sound3D>& sound = free(_headShots);
    stop(sound); // if all copies are playing, this one starts anew
    playAt(sound, place, 8, model);
}

void QMHumanCharacterSound::playBreathLingeringly() {
    if (!_breathTimer) {
        _breathTimer = make<Timer>(BREATH_LATENCY, 1);
        _breathTimer->addEventListener(Timer::TIMER, bind(this, &QMHumanCharacterSound::playBreath));
    }
    // Starts the delay over, so that the breath comes 2000 ms after the last call, not the first.
    _breathTimer->reset();
    _breathTimer->start();
}
void QMHumanCharacterSound::stopPlayingBreath() {
    if (_breathTimer) _breathTimer->reset();
}
void QMHumanCharacterSound::playBreath() {
    const Ref<QMBattlePlayerController>& players = QMBattle::getInstance()->playerController;
    // The player or his character may be gone by the time the delay ends, so both are checked on
    // firing.
    if (!players || !players->localPlayer || !players->localPlayer->character()) return;
    const Ref<Node3D> model = players->localPlayer->character()->model;
    playAt(_breath, model->transform().place(), 3, model);
}

} // namespace qm
