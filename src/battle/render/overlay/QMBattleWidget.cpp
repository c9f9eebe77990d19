#include "battle/render/overlay/QMBattleWidget.h"

namespace qm {

QMBattleWidget::QMBattleWidget() { pointer = childPointer = false; }

} // namespace qm
