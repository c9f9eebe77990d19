#pragma once
#include "mvc/base/ModelAccess.h"
#include "platform/core/List.h"

namespace qm {

class BattleResultVo;
class ChallengeLevel;
struct ChlgEndR;

/// Leads from the end of a battle to its result screen.
class ResultCommand : public Object, ModelAccess {
public:
    static ResultCommand& instance();

    /// `t1`, `t2`: the scores of the two sides, such as kills or rounds won. In modes without sides, `t1` is the
    /// highest number of kills.
    void showResult(const List<Ref<BattleResultVo>>& results, int32_t t1, int32_t t2);
    void showChallengeResult(const Ref<ChallengeLevel>& challenge, const Ref<ChlgEndR>& result);

private:
    void countClanWin() const;
};

} // namespace qm
