#include "battle/render/manager/QMBattleIOManager.h"

#include "battle/render/QMRenderThread.h"
#include "battle/render/hud/SimpleTouch.h"
#include "battle/render/model/QMRenderPlayer.h"
#include "config/ToolConfig.h"
#include "platform/display/tree/Stage.h"
#include "platform/loop/Timer.h"

namespace qm {

QMBattleIOManager::QMBattleIOManager() = default;
QMBattleIOManager::~QMBattleIOManager() = default;

} // namespace qm
