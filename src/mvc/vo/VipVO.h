#pragma once
#include "zgamenet/logicServerData/ByteForm.h"

class Bitmap;
class Clip;

namespace qm {

class VipAdvanceVO;
class VipLevelVO;

/// A tier of the game's membership: the level that the points reach, the quality that was bought, and what both give.
class VipVO : public BattlePart<VipVO> {
public:
    // Terms in months, and their costs.
    static constexpr int32_t ONE = 1, THREE = 3, SIX = 6, NINE = 9, TEWLVE = 12;
    static constexpr int32_t ONE_COST = 100, THREE_COST = 300, SIX_COST = 600, NINE_COST = 900, TEWLVE_COST = 1200;
    static constexpr int32_t topLevel = 5, topLevelPoints = 8000;

    int32_t level = 0;   // 1 to 5
    int32_t advance = 0; // quality, 1 to 4
    double dscount = 0;  // price factor
    uint32_t color = 0;  // of the player's name
    int32_t ldscore = 0; // ladder bonus
    // --- No tier has these ---------------------------------------------------------------------------------------
    List<int32_t> props, num;
    int32_t floorPoints = 0, ceilPoints = 0, gold = 0, cost = 0;
    // --- In battle -----------------------------------------------------------------------------------------------
    int32_t hp = 0, ac = 0;                      // extra health and armour
    int32_t danxia = 0, paint = 0;               // extra magazines and sprays
    int32_t mvSpdPercent = 0, dmgProPercent = 0; // no tier has them

    /// None when either row is missing.
    static Ref<VipVO> BoxVO(const Ref<VipAdvanceVO>& advance, const Ref<VipLevelVO>& level);
    static int32_t getVipLevel(int32_t points);  // 0 without any
    static int32_t reachedLevel(int32_t points); // whoever has a quality needs no points for the lowest level

    // --- Icons; none below level 1 -------------------------------------------------------------------------------
    Ref<Bitmap> vipIcon() const { return getVipIcon(level, advance); }
    static Ref<Bitmap> getVipIcon(int32_t level, int32_t advance = 0);
    static Ref<Clip> getVipChatIcon(int32_t level, int32_t advance = 0);

    void layout(ByteForm& form);
};

} // namespace qm
