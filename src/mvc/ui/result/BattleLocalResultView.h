#pragma once
#include "uikit/display/base/BaseSprite.h"

namespace qm {

class BattleResultVo;

/// The player's own part of a battle's result: rank and level, experience and gold with their bonuses, and counts of
/// planted bombs, headshots and the like.
class BattleLocalResultView : public BaseSprite {
public:
    explicit BattleLocalResultView(const Ref<BattleResultVo>& battleVo);

private:
    void showLevel();
    void showGain(const char* key, int32_t base, int32_t bonus, double y);
    void showCounters(const BattleResultVo& row);
    Ref<DisplayObject> bar(double y);
    void fill(const char* picture, double length, double y);
};

} // namespace qm
