/*
 * Fixes the byte order of a battle result and of the ladder result it may hold. One chain of calls
 * both reads and writes, as the form decides the direction, so reordering a call or changing its
 * width changes the format for both.
 */
#include "mvc/vo/BattleResultVo.h"

#include "mvc/vo/ladder/LadderResultVO.h"
#include "zgamenet/logicServerData/Battle.h"
#include "zgamenet/logicServerData/Competition.h"
#include "zgamenet/logicServerData/Root.h"

namespace qm {

void BattleResultVo::layout(ByteForm& form) {
    // The battle id travels as a 32-bit number but is kept as text, so it is converted ahead of
    // the chain and, when reading, turned back afterwards.
    int32_t id = toInt32(bid);
    form.flag(isNull).i32(id).part(selfName).i8(team).part(mvp).part(ace);
    if (form.reading()) bid = toText(id);
    form.i8(chaichuC4).i8(yinbaoC4).i8(anfangC4).part(lastShot);
    form.i16(daosha).i16(zhadan).i16(baotou).i16(killCount).i16(deathCount);
    form.i32(exp).held16(expAdd).i8(expAddType).i8(top).i8(resultFlag).held16(gold).i16(goldAddition).i32(jifen);
    form.i8(levelUp).f32(youxiaoshuchu).held8(zuidaliansha).i32(score).i8(boxType).utf(modeName);
    form.optional(ladderResult).optional(raceResult);
    form.i8(modeId).i32(vipQuality).i32(vipLevel).utf(teamname).i32(vipexp).i32(cardexp).i32(vipyxb).i32(totalExp);
}

void LadderResultVO::layout(ByteForm& form) {
    form.i16(preLadderScore).i16(deltaLadderScore).i16(maxLadderScore).i32(rank).part(userId);
}

} // namespace qm
