/*
 * Recycles adornments: `push` appends a returned one, and `pop` takes the earliest returned one
 * with the same row, or makes a new one if none is waiting.
 */
#include "battle/logic/util/QMAdornmentPoolUtil.h"

#include "battle/logic/model/adornment/QMBattleAdornment.h"
#include "battle/logic/model/character/QMBattleCharacter.h"
#include "mvc/vo/commodity/AdornmentVO.h"

namespace qm {

Ref<QMBattleAdornment> QMAdornmentPoolUtil::pop(const Ref<AdornmentVO>& row, const Ref<QMBattleCharacter>& wearer) {
    const auto found = std::find_if(_adornmentPool.begin(), _adornmentPool.end(),
                                    [&](const Ref<QMBattleAdornment>& one) { return one->vo == row; });
    if (found == _adornmentPool.end()) {
        auto made = make<QMBattleAdornment>(wearer);
        made->vo = row;
        return made;
    }
    // Take a reference of our own first: `erase` invalidates `found` and drops the pool's
    // reference.
    Ref<QMBattleAdornment> adornment = *found;
    _adornmentPool.erase(found);
    adornment->holdBy = wearer;
    return adornment;
}

void QMAdornmentPoolUtil::push(const Ref<QMBattleAdornment>& adornment) { _adornmentPool.push_back(adornment); }

void QMAdornmentPoolUtil::dispose() {
    // Each adornment is disposed while the pool still holds it, and only then removed.
    for (; !_adornmentPool.empty(); _adornmentPool.pop_back()) _adornmentPool.back()->dispose();
}

} // namespace qm
