#pragma once
#include "config/BaseConfig.h"

namespace qm {

/// What a character wears by default, on side 1 and on the other.
struct RoleEquipVO : Record {
    int32_t id = 0;
    std::string ctAdr, tAdr;
    const List<std::string>& ctAdrs() const { return ctAdrs_.of(ctAdr); }
    const List<std::string>& tAdrs() const { return tAdrs_.of(tAdr); }

    RECORD(RoleEquipVO, (Record), (id, ctAdr, tAdr))

private:
    RowEntries ctAdrs_, tAdrs_;
};

class RoleEquipConfig : public BaseConfig<RoleEquipConfig, RoleEquipVO> {
public:
    static constexpr std::string_view orderKey = "id";
    /// The worn adornments (-1 for empty places), with the character's own headgear when none is among them.
    static std::vector<int32_t> getAdornments(const std::vector<int32_t>& adrs, int32_t rid, int32_t team);
};

} // namespace qm
