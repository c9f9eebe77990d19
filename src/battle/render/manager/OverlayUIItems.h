#pragma once
#include "platform/core/Ref.h"

#include <cstdint>
#include <span>
#include <string>
#include <string_view>

namespace qm {

class IOverlayUIItem;

/// Which classes make up the HUD of a battle.
struct OverlayUIItems {
    /// The names of all items in drawing order, the lowest first.
    static std::span<const std::string_view> names();
    /// Makes an item for a battle; empty for an unknown name. A variant for the kind of room (`RoomVO`) takes
    /// precedence over one for the kind of battle (`QMBattleInfoManager`).
    static Ref<IOverlayUIItem> make(std::string_view name, int32_t fightType, int32_t battleType);

    enum class Half { none, left, right };
    struct Control {
        std::string_view name;
        Half half; // half of the screen whose touches the control may take
        Ref<IOverlayUIItem> (*make)();
    };
    /// The touch controls. They lie above the items, and are the same in every battle.
    static std::span<const Control> controls();
};

} // namespace qm
