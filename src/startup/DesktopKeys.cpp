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

/// Empty outside battles.
static Ref<QMBattleIOManager> battleInput() {
    const Ref<QMRenderThread> thread = QMThreadProxy::instance().renderThread();
    return thread && thread->inBattle ? thread->ioManager : nullptr;
}

DesktopKeys::DesktopKeys(const Ref<Stage>& stage) : stage_(stage) {
    stage->addEventListener("keyDown", bind(this, &DesktopKeys::onKeyDown));
    stage->addEventListener("keyUp", bind(this, &DesktopKeys::onKeyUp));
    stage->addEventListener("rightClick", bind(this, &DesktopKeys::onRightClick));
    stage->addEventListener("deactivate", bind(this, &DesktopKeys::releaseAll));
}

void DesktopKeys::onKeyDown(KeyboardEvent& event) {
    if (event.repeated) return;
    const Ref<Stage> stage = stage_.lock();
    if (stage->input().textInput() && event.code != Keys::ESCAPE) return; // someone writes
    held_.insert(event.code);
    send(event.code, true);
}

void DesktopKeys::onKeyUp(KeyboardEvent& event) {
    if (held_.erase(event.code) != 0) send(event.code, false);
}

void DesktopKeys::releaseAll() {
    for (const int code : std::exchange(held_, {})) send(code, false);
}

void DesktopKeys::onRightClick() {
    if (const Ref<QMBattleIOManager> input = battleInput())
        for (const bool down : {true, false}) input->handleInput("mr", down);
}

void DesktopKeys::send(int code, bool down) {
    if (const Ref<QMBattleIOManager> input = battleInput()) input->handleInput(toText(code), down);
}

} // namespace qm
