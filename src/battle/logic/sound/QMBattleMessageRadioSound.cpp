/*
 * Turns radio calls into recordings and plays them through the sound controller. `init` fills one
 * list for each call and voice, which the play methods then read. Throw calls may overlap, so
 * their lists grow when needed, while round-start calls go through numbered takes and give way to
 * a stage announcement. The number ranges of the enum decide which calls belong to which group.
 */
#include "battle/logic/sound/QMBattleMessageRadioSound.h"

#include "battle/logic/sound/QMBattleSoundController.h"
#include "config/ResourceUrl.h"
#include "platform/core/Text.h"

namespace qm {

Ref<Sound3D> QMBattleMessageRadioSound::recording(size_t call, bool male) {
    std::string file;
    if (call >= roundStartCT && call < stageStartAdvCT) {
        const bool ct = call < roundStartT;
        // The file numbers start at 1: `roundStartCT` + 2 gives `Round_Start_CT_3`, and
        // `roundStartT` itself gives `Round_Start_T_1`.
        const size_t take = call - (ct ? roundStartCT : roundStartT) + 1;
        file = std::string("Round_Start_") + (ct ? "CT_" : "T_") + toText(static_cast<int32_t>(take));
    } else {
        switch (call) {
        case bombPlanted: file = "Bomb_Planted"; break;
        case fireintheholeGrenade: file = "Fireinthehole_Grenade"; break;
        case fireintheholeFlash: file = "Fireinthehole_Flashbang"; break;
        case fireintheholeSmoke: file = "Fireinthehole_Smoke"; break;
        case foundBombInA: file = "Found_A_Bomb"; break;
        case foundBombInB: file = "Found_B_Bomb"; break;
        case roundEndDefuse: file = "Round_End_Defuse"; break;
        case roundEndDraw: file = "Round_End_Draw"; break;
        case roundEndLose: file = "Round_End_Lose"; break;
        case roundEndWin: file = "Round_End_Win"; break;
        case stageStartAdvCT: file = "Stage_Start_Adv_CT"; break;
        case stageStartAdvT: file = "Stage_Start_Adv_T"; break;
        case stageStartBombCT: file = "Stage_Start_Bomb_CT"; break;
        case stageStartBombT: file = "Stage_Start_Bomb_T"; break;
        default: file = "Stage_Start_Default"; break;
        }
    }
    return getSound3D(ResourceUrl::radioSound() + (male ? "male/" : "female/") + file + ".mp3", 200);
}

/// Makes the sounds in the order in which the render side is to load them. If a call has several recordings, all those
/// of the male voice come first, then all those of the female one.
void QMBattleMessageRadioSound::init() {
    for (size_t call = 0; call < count;) {
        // The first number of a round-start group handles all five takes at once, and the loop
        // then jumps past them. Other calls advance by one.
        const size_t together = call == roundStartCT || call == roundStartT ? takes : 1;
        for (bool male : {true, false})
            for (size_t take = 0; take < together; ++take) voice(call + take, male) = {recording(call + take, male)};
        call += together;
    }
}

void QMBattleMessageRadioSound::stopAll() {
    for (const auto& voices : _sounds)
        for (const Sounds& sounds : voices)
            for (const auto& sound : sounds) QMBattleSoundController::instance().stopSystemSound(sound);
}

void QMBattleMessageRadioSound::play(size_t call, bool male) {
    // The round-start takes are the one group that plays at 1.2 here; the rest play at 1.5.
    const bool quieter = call >= roundStartCT && call < stageStartAdvCT;
    for (const auto& sound : voice(call, male))
        QMBattleSoundController::instance().playSystemSound(sound, quieter ? 1.2 : 1.5);
}

void QMBattleMessageRadioSound::playThrow(Call call, bool male) {
    Sounds& sounds = voice(call, male);
    // The list is empty until `init` has run.
    if (sounds.empty()) return;
    Ref<Sound3D> sound = free(sounds);
    // If the chosen sound is still playing, a further copy is made and kept. The list therefore
    // grows to the largest number of throws heard at once, and later throws reuse it.
    if (sound->playing()) sounds.push_back(sound = recording(call, male));
    QMBattleSoundController::instance().playSystemSound(sound, 1.2);
}

void QMBattleMessageRadioSound::playRoundStart(Call call, bool male) {
    // Returns before `_choice` moves on, so a suppressed call doesn't use up a take.
    if (isStageStartPlaying()) return;
    play(call + _choice, male);
    // Both sides share the counter: after CT take 1, a T call plays T take 2. After the fifth take
    // it returns to the first.
    _choice = (_choice + 1) % takes;
}
bool QMBattleMessageRadioSound::isStageStartPlaying() const {
    // Relies on the stage calls being the last ones in the enum, from `stageStartAdvCT` up to
    // `count`.
    for (size_t call = stageStartAdvCT; call < count; ++call)
        for (const Sounds& sounds : _sounds[call])
            for (const auto& sound : sounds)
                if (sound->playing()) return true;
    return false;
}

} // namespace qm
