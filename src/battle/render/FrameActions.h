#pragma once
#include "battle/protocol/frame/FrameForm.h"

#include <array>

namespace qm {

/// Handlers for the records that the logic worker sends with each frame, one function for each class of records. The
/// records for the HUD, the network and the status have separate handlers:
///
///     constexpr FrameActions<UIRecords> actions(
///         [](const UpdateBulletsData& data) { hud().updateBullets(data.bullet, data.capacity); },
///         [](const SwapSideData&) { swapSides(); });
///
/// Records without a function are skipped.
template <class Records>
class FrameActions {
public:
    template <class... Functions>
    constexpr explicit FrameActions(Functions... functions) {
        (add(functions), ...);
    }
    void apply(const FrameRecord& record) const {
        if (const Action action = byCode_.at(static_cast<size_t>(record.type))) action(record);
    }

private:
    using Action = void (*)(const FrameRecord&);

    template <class F, class Record>
    constexpr void add(F, void (F::*)(const Record&) const) {
        static_assert(Records::template has<Record>, "the section's list of records lacks it, so it is never read");
        byCode_[Record::code] = [](const FrameRecord& record) { F{}(static_cast<const Record&>(record)); };
    }
    template <class F>
    constexpr void add(F function) {
        add(function, &F::operator());
    }

    std::array<Action, 256> byCode_{};
};

} // namespace qm
