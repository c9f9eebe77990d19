/*
 * Maps each radio call to a number, which serves as index into the table of sounds and, for round
 * starts, also selects the take. The public methods are thin wrappers that choose a call and one
 * of three ways to play it: plainly, overlapping, or in turn. `init` must fill the table before
 * anything can be heard.
 */
#pragma once
#include "battle/logic/sound/QMSoundResource.h"

#include <array>

namespace qm {

/// The battle's radio calls, each by a male and a female voice. They are equally loud everywhere on the map.
class QMBattleMessageRadioSound : public QMSoundResource {
public:
    void init();
    void stopAll() override;
    // Stops the sounds but keeps the table, so the recordings remain available.
    void dispose() override { stopAll(); }

    void playBombPlanted(bool male) { play(bombPlanted, male); }
    void playBombFoundInA(bool male) { play(foundBombInA, male); }
    void playBombFoundInB(bool male) { play(foundBombInB, male); }
    void playRoundEndDefuse(bool male) { play(roundEndDefuse, male); }
    void playRoundEndWin(bool male) { play(roundEndWin, male); }
    void playRoundEndDraw(bool male) { play(roundEndDraw, male); }
    void playRoundEndLose(bool male) { play(roundEndLose, male); }
    void playStageStartAdvCT(bool male) { play(stageStartAdvCT, male); }
    void playStageStartAdvT(bool male) { play(stageStartAdvT, male); }
    void playStageStartBombCT(bool male) { play(stageStartBombCT, male); }
    void playStageStartBombT(bool male) { play(stageStartBombT, male); }
    void playStageStartDefault(bool male) { play(stageStartDefault, male); }

    // --- Calls that may overlap ----------------------------------------------------------------------------------
    void playThrowGrenade(bool male) { playThrow(fireintheholeGrenade, male); }
    void playThrowFlashbang(bool male) { playThrow(fireintheholeFlash, male); }
    void playThrowSmoke(bool male) { playThrow(fireintheholeSmoke, male); }

    // --- Several takes in turn; silent while the stage's start is still being announced --------------------------
    void playRoundStartCT(bool male) { playRoundStart(roundStartCT, male); }
    void playRoundStartT(bool male) { playRoundStart(roundStartT, male); }

private:
    static constexpr size_t takes = 5;
    // The order carries meaning. The round-start takes fill 10 to 14 for CT and 15 to 19 for T,
    // and the stage calls follow from 20 to 24, which makes `count` 25. A new call must not split
    // these ranges, because the code compares against their ends.
    enum Call : size_t {
        bombPlanted,
        fireintheholeGrenade,
        fireintheholeFlash,
        fireintheholeSmoke,
        foundBombInA,
        foundBombInB,
        roundEndDefuse,
        roundEndDraw,
        roundEndLose,
        roundEndWin,
        roundStartCT,
        roundStartT = roundStartCT + takes,
        stageStartAdvCT = roundStartT + takes,
        stageStartAdvT,
        stageStartBombCT,
        stageStartBombT,
        stageStartDefault,
        count
    };
    static Ref<Sound3D> recording(size_t call, bool male);
    // Index 0 is the male voice and 1 the female one. `at` throws on a call number outside the
    // table.
    Sounds& voice(size_t call, bool male) { return _sounds.at(call).at(male ? 0 : 1); }
    void play(size_t call, bool male);
    void playThrow(Call call, bool male);
    void playRoundStart(Call call, bool male);
    bool isStageStartPlaying() const;

    // The inner lists hold one sound after `init`; those of the throw calls can become longer.
    std::array<std::array<Sounds, 2>, count> _sounds;
    // Offset of the next round-start take, from 0 to `takes` - 1, shared by both sides.
    size_t _choice = 0;
};

} // namespace qm
