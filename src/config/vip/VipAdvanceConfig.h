#pragma once
#include "config/BaseConfig.h"

namespace qm {

/// A tier of the membership, bought by the month, with what it grants. 0 grants nothing.
struct VipAdvanceVO : Record {
    int32_t level = 0;         // the tier, from 1
    int32_t cost = 0;          // of a month, in paid currency
    uint32_t colornicheng = 0; // of the member's name
    int32_t room = 0;
    int32_t ladderscore = 0; // more ladder points, in steps of 5 %
    double expandgb = 0;     // more game coins, as a share
    int32_t lb = 0;          // gift: its goods id
    // --- In battle -----------------------------------------------------------------------------------------------
    int32_t danxia = 0, paint = 0; // more magazines and sprays
    int32_t ac = 0, hp = 0;        // more armour and health

    std::string name() const;

    // --- Pictures of the privileges, 1 to 10 ---------------------------------------------------------------------
    // All but three have one for each tier
    static std::string getUrl(int32_t index, int32_t advance), getUrl_backup(int32_t index, int32_t advance);
    static std::string getUrlWithOutValue(int32_t index), getUrlWithOutValue_backup(int32_t index);

    RECORD(VipAdvanceVO, (Record), (level, cost, colornicheng, room, ladderscore, expandgb, danxia, paint, ac, hp, lb))
};

class VipAdvanceConfig : public BaseConfig<VipAdvanceConfig, VipAdvanceVO> {
public:
    static constexpr std::string_view orderKey = "level";
    static constexpr int32_t PRIVILEGE_NUM = 10;
};

} // namespace qm
