/*
 * Looks up the render thread through QMThreadProxy on each call and keeps nothing, so that thread
 * and its managers must exist before a call. Keys go to the thread as key events or to ioManager;
 * the first way drops empty codes.
 */
#include "battle/render/hud/BattleLink.h"

#include "battle/protocol/QMThreadProxy.h"
#include "battle/render/manager/QMBattleIOManager.h"
#include "battle/render/QMRenderThread.h"
#include "util/KeyCode.h"

namespace qm {

QMRenderThread& BattleLink::thread() { return *QMThreadProxy::instance().renderThread(); }
const QMBattleInfoManager& BattleLink::info() { return *thread().battleInfoManager; }

void BattleLink::sendKey(const std::string& code, bool pushDown) {
    if (!code.empty()) thread().addOneKeyEvent(code, pushDown);
}
void BattleLink::sendKey(const Ref<KeyCode>& binding, bool pushDown) { sendKey(code(binding), pushDown); }
void BattleLink::handleInput(const std::string& code, bool pushDown) {
    thread().ioManager->handleInput(code, pushDown);
}
// A missing binding becomes an empty code, which sendKey drops.
std::string BattleLink::code(const Ref<KeyCode>& binding) { return binding ? binding->code : std::string(); }

} // namespace qm
