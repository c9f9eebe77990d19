#pragma once
#include "mvc/base/BaseProxy.h"

namespace qm {

class BattleResultVo;

/// What the last battle brought. No battle ends yet.
class ResultProxy : public BaseProxy {
public:
    static constexpr const char* NAME = "ResultProxy";
    ResultProxy() : BaseProxy(NAME) {}

    List<Ref<BattleResultVo>> leftArr, rightArr; // the sides, in order of kills
    Ref<BattleResultVo> selfBattleVo;
    int32_t topKillCount = 0, bottomKillCount = 0;

    void initBattleResult(const List<Ref<BattleResultVo>>& /*results*/, int32_t /*t1*/, int32_t /*t2*/) {}
};

} // namespace qm
