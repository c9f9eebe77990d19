#pragma once
#include "platform/core/PerWorker.h"

#include <deque>

namespace qm {

class AdornmentVO;
class QMBattleAdornment;
class QMBattleCharacter;

/// Adornments that characters have returned, kept for the next wearer of the same `AdornmentVO`.
class QMAdornmentPoolUtil : public Object {
public:
    static QMAdornmentPoolUtil& instance() { return perWorker<QMAdornmentPoolUtil>(); }

    Ref<QMBattleAdornment> pop(const Ref<AdornmentVO>& row,
                               const Ref<QMBattleCharacter>& wearer); // then set the adornment's team and call `init`
    void push(const Ref<QMBattleAdornment>& adornment);
    void dispose();

private:
    std::deque<Ref<QMBattleAdornment>> _adornmentPool;
};

} // namespace qm
