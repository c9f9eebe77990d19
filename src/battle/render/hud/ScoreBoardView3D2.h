#pragma once
#include "battle/render/hud/OverlayUIItem.h"

#include <string>

namespace qm {

/// The score at the top.
class ScoreBoardView3D2 : public OverlayUIItem {
public:
    virtual void showScoreBoard(int32_t /*team*/, const std::string& /*target*/, const std::string& /*mode*/) {}
    virtual void updateScoreBoard(int32_t /*team1Cnt*/, int32_t /*team2Cnt*/, int32_t /*time*/) {}
    virtual void swapSide() {}
    virtual void changeTo(int32_t /*characterType*/) {}
};

} // namespace qm
