#pragma once
#include "platform/core/List.h"

namespace qm {

class BattleResultVo;
class ChallengeLevel;
struct ChlgEndR;

/// Leads from the end of a battle to its result screen. No battle ends yet.
class ResultCommand : public Object {
public:
    static ResultCommand& instance();

    void showResult(const List<Ref<BattleResultVo>>& /*results*/, int32_t /*t1*/, int32_t /*t2*/) {}
    void showChallengeResult(const Ref<ChallengeLevel>&, const Ref<ChlgEndR>&) {}
};

} // namespace qm
