#pragma once
#include "mvc/base/BaseProxy.h"

namespace qm {

class BattleResultVo;

/// What the last battle brought: a row of results for each player of both sides, and what this player has gained.
class ResultProxy : public BaseProxy {
public:
    static constexpr const char* NAME = "ResultProxy";
    ResultProxy() : BaseProxy(NAME) {}

    /// Sorts `results` by kills. `t1` and `t2` become `topKillCount` and `bottomKillCount`.
    void initBattleResult(List<Ref<BattleResultVo>>& results, int32_t t1, int32_t t2);

    using Rows = List<Ref<BattleResultVo>>;
    const Rows& leftArr() const { return leftArr_; } // one side's rows, most kills first, then empty rows
    const Rows& rightArr() const { return rightArr_; }
    const Ref<BattleResultVo>& selfBattleVo() const { return selfBattleVo_; } // null before the first battle
    int32_t topKillCount = 0, bottomKillCount = 0;

private:
    void place(const Ref<BattleResultVo>& row);
    static void credit(const BattleResultVo& own);

    Rows leftArr_, rightArr_;
    Ref<BattleResultVo> selfBattleVo_;
};

} // namespace qm
