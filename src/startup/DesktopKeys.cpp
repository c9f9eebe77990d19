#include "startup/DesktopKeys.h"

#include "battle/protocol/QMThreadProxy.h"
#include "battle/render/QMRenderThread.h"
#include "battle/render/manager/QMBattleIOManager.h"
#include "platform/core/Text.h"
#include "platform/display/input/Input.h"
#include "platform/display/input/InputEvents.h"
#include "platform/display/input/KeyCodes.h"
#include "platform/display/tree/Stage.h"

namespace qm {

DesktopKeys::DesktopKeys(const Ref<Stage>& stage) : stage_(stage) {
    QMBattleIOManager::s().hasKeys = true;
    stage->addEventListener("keyDown", bind(this, &DesktopKeys::onKeyDown));
    stage->addEventListener("keyUp", bind(this, &DesktopKeys::onKeyUp));
    stage->addEventListener("rightMouseDown", bind(this, &DesktopKeys::onRightDown));
    stage->addEventListener("rightMouseUp", bind(this, &DesktopKeys::onRightUp));
    stage->addEventListener("deactivate", bind(this, &DesktopKeys::releaseAll));
}

void DesktopKeys::onKeyDown(KeyboardEvent& event) {
    if (event.repeated) return;
    const Ref<Stage> stage = stage_.lock();
    if (stage->input().textInput() && event.code != Keys::ESCAPE) return; // someone writes
    held_.insert(event.code);
    send(toText(event.code), true);
}

void DesktopKeys::onKeyUp(KeyboardEvent& event) {
    if (held_.erase(event.code) != 0) send(toText(event.code), false);
}

void DesktopKeys::releaseAll() {
    for (const int code : std::exchange(held_, {})) send(toText(code), false);
}

/// Outside battles nobody hears it.
void DesktopKeys::send(const std::string& code, bool down) {
    const Ref<QMRenderThread> thread = QMThreadProxy::instance().renderThread();
    if (thread && thread->inBattle) thread->ioManager->handleInput(code, down);
}

} // namespace qm
