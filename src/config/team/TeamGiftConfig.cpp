/*
 * Looks up the normal or special gift of an activity level.
 */
#include "config/team/TeamGiftConfig.h"

namespace qm {

RECORD_TABLE(TeamGiftVO)

namespace {
// A level can have a row of each type, so both fields must match; an empty reference means there
// is none.
Ref<TeamGiftVO> firstOf(int32_t lv, int32_t type) {
    for (const auto& gift : TeamGiftConfig::rows())
        if (gift->lv == lv && gift->type == type) return gift;
    return {};
}
} // namespace

Ref<TeamGiftVO> TeamGiftConfig::getNormalAwardByLv(int32_t lv) { return firstOf(lv, TeamGiftVO::NORMAL); }
Ref<TeamGiftVO> TeamGiftConfig::getSpecialAwardByLv(int32_t lv) { return firstOf(lv, TeamGiftVO::SPECIAL); }

} // namespace qm
