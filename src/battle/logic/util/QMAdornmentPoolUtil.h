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

    /// The caller must then set the adornment's team and call its `init`.
    Ref<QMBattleAdornment> pop(const Ref<AdornmentVO>& row, const Ref<QMBattleCharacter>& wearer);
    void push(const Ref<QMBattleAdornment>& adornment);
    void dispose();

private:
    std::deque<Ref<QMBattleAdornment>> _adornmentPool;
};

} // namespace qm
