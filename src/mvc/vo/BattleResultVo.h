#pragma once
#include "zgamenet/logicServerData/ByteForm.h"

namespace qm {

class LadderResultVO;
struct CmpRt;
struct PlayerName;

/// A participant's row of a finished battle.
class BattleResultVo : public BattlePart<BattleResultVo> {
public:
    static constexpr int32_t TIE = 0, WIN = 1, LOSE = 2; // resultFlag

    bool isNull = false; // fills up a side's list
    std::string bid;     // battle id, in digits
    Ref<PlayerName> selfName;
    int32_t team = 0;
    int32_t top = 0; // place
    int32_t resultFlag = TIE;
    std::string modeName; // mode of the battle
    int32_t modeId = 0;

    // --- The same in every row -----------------------------------------------------------------------------------
    Ref<PlayerName> mvp, ace, lastShot;

    // --- What was done -------------------------------------------------------------------------------------------
    int32_t killCount = 0, deathCount = 0;
    int32_t daosha = 0, zhadan = 0, baotou = 0;        // kills by knife and grenade, headshots
    int32_t chaichuC4 = 0, yinbaoC4 = 0, anfangC4 = 0; // bombs defused, detonated, planted
    double youxiaoshuchu = 0;                          // effective damage
    int32_t zuidaliansha = 0;                          // longest streak
    int32_t score = 0, boxType = 0;                    // survival: score, and the box that it earned

    // --- What was gained -----------------------------------------------------------------------------------------
    int32_t exp = 0, expAdd = 0, expAddType = 0, totalExp = 0;
    int32_t vipexp = 0, cardexp = 0; // parts of it
    int32_t gold = 0, goldAddition = 0, vipyxb = 0;
    int32_t jifen = 0;
    int32_t levelUp = 0;
    Ref<LadderResultVO> ladderResult;
    Ref<CmpRt> raceResult;

    // --- Who it was ----------------------------------------------------------------------------------------------
    int32_t vipQuality = 0, vipLevel = 0;
    std::string teamname;

    void layout(ByteForm& form);
};

} // namespace qm
