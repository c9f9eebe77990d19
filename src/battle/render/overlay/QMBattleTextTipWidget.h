#pragma once
#include "battle/render/overlay/QMBattleWidget.h"

namespace qm {

/// A text that stays until it is closed.
class QMBattleTextTipWidget : public QMBattleWidget {
public:
    static constexpr uint32_t COLOR = 0x22AA77;
    void showText(const std::string& /*val*/, uint32_t /*color*/ = COLOR, const std::vector<Filter>& /*filter*/ = {},
                  int32_t /*size*/ = 30) {}
    void closeText() {}
};

} // namespace qm
