#pragma once
#include "battle/render/overlay/QMBattleWidget.h"

namespace qm {

/// A tip in the upper part that fades by itself, and the short films of a bomb's end.
class QMBattleVanishTextTip : public QMBattleWidget {
public:
    void show(const std::string& /*content*/ = {}, int32_t /*duration*/ = 3000, bool /*html*/ = false) {}
    void showPic(const std::string& /*content*/ = {}, int32_t /*duration*/ = 3000) {}
    void showBombSuccess() {}
    void showBombFail() {}
};

} // namespace qm
