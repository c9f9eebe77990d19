#include "battle/render/manager/QMBattleUIManager.h"

#include "battle/render/overlay/BattleChatView.h"
#include "battle/render/overlay/PackageView.h"
#include "battle/render/overlay/QMBattlePointNameWidget.h"
#include "battle/render/overlay/QMBattleTextTipWidget.h"
#include "battle/render/overlay/QMBattleVanishTextTip.h"

namespace qm {

QMBattleUIManager::QMBattleUIManager()
    : vanishTextTip(make<QMBattleVanishTextTip>()),
      bottomTextTip(make<QMBattleTextTipWidget>()),
      topTextTip(make<QMBattleTextTipWidget>()),
      mobileShakeTextTip(make<QMBattleTextTipWidget>()),
      pointName(make<QMBattlePointNameWidget>()) {}
QMBattleUIManager::~QMBattleUIManager() = default;

void QMBattleUIManager::disposeBattleTool() {}

} // namespace qm
