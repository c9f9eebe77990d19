/*
 * Merges a quality row and a level row into one membership tier, works out the level from points,
 * and finds the matching icons. The level table is searched only for points below topLevelPoints.
 */
#include "mvc/vo/VipVO.h"

#include "config/vip/VipAdvanceConfig.h"
#include "config/vip/VipLevelConfig.h"
#include "platform/display/skin/Symbols.h"
#include "platform/display/tree/Clip.h"
#include "platform/gpu/Bitmap.h"

namespace qm {

Ref<VipVO> VipVO::BoxVO(const Ref<VipAdvanceVO>& advance, const Ref<VipLevelVO>& level) {
    if (!advance || !level) return {};
    auto vip = make<VipVO>();
    vip->level = level->level;
    vip->dscount = level->dazhe;
    vip->advance = advance->level;
    vip->hp = advance->hp;
    vip->ac = advance->ac;
    vip->color = advance->colornicheng;
    vip->ldscore = advance->ladderscore;
    vip->danxia = advance->danxia;
    vip->paint = advance->paint;
    return vip;
}

int32_t VipVO::getVipLevel(int32_t points) { return points <= 0 ? 0 : reachedLevel(points); }

int32_t VipVO::reachedLevel(int32_t points) {
    // From 8000 points the answer is 5 without a look at the table.
    if (points >= topLevelPoints) return topLevel;
    // The floor belongs to a row and the ceil does not, so points equal to a ceil fall to the row
    // that starts there.
    for (const auto& row : VipLevelConfig::rows())
        if (row->floor <= points && row->ceil > points) return row->level;
    return 0;
}

Ref<Bitmap> VipVO::getVipIcon(int32_t level, int32_t advance) {
    if (level <= 0) return {};
    // Level 3 with quality 2 gives "ui.icon.VIP2_3".
    return Symbols::instance().bitmap("ui.icon.VIP" + toText(advance) + "_" + toText(level));
}
Ref<Clip> VipVO::getVipChatIcon(int32_t level, int32_t advance) {
    if (level <= 0 || advance <= 0) return {};
    Ref<Clip> icon = Symbols::instance().clip("ui.VipIcon" + toText(advance));
    // Here the quality picks the clip and the level picks what it shows.
    if (icon) icon->show(level);
    return icon;
}

// Colour, price factor and ladder bonus do not travel, so reading leaves them as they were.
void VipVO::layout(ByteForm& form) { form.i32(level).i32(advance).i32(hp).i32(ac).i32(danxia).i32(paint); }

} // namespace qm
