#include "startup/DesktopKeys.h"

#include "battle/protocol/LogicCmdBundle.h"
#include "battle/protocol/QMThreadProxy.h"
#include "battle/render/manager/QMBattleIOManager.h"
#include "battle/render/QMRenderThread.h"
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
    const struct {
        const char *button, *down, *up;
    } buttons[] = {{"ml", "mouseDown", "mouseUp"}, {"mr", "rightMouseDown", "rightMouseUp"}};
    for (const auto& [button, down, up] : buttons) {
        stage->addEventListener(down, guarded(this, [this, button] { onButtonDown(button); }));
        stage->addEventListener(up, guarded(this, [this, button] { letGo(button); }));
    }
    stage->addEventListener("mouseWheel", bind(this, &DesktopKeys::onWheel));
    stage->addEventListener("touchBegin", bind(this, &DesktopKeys::onTouch));
    stage->addEventListener("deactivate", bind(this, &DesktopKeys::releaseAll));
}

void DesktopKeys::onKeyDown(KeyboardEvent& event) {
    if (event.repeated) return;
    const Ref<Stage> stage = stage_.lock();
    if (stage->input().textInput() && event.code != Keys::ESCAPE) return; // someone writes
    held_.insert(toText(event.code));
    send(toText(event.code), true);
}
void DesktopKeys::onKeyUp(KeyboardEvent& event) { letGo(toText(event.code)); }

/// Shoots and aims while the pointer is locked. A free pointer presses what it points at.
void DesktopKeys::onButtonDown(const char* button) {
    if (!stage_.lock()->pointerLocked) return;
    held_.insert(button);
    send(button, true);
}

/// Steps through the weapons: flashbangs and smoke have no key of their own.
void DesktopKeys::onWheel(MouseEvent& event) {
    if (event.delta == 0 || !stage_.lock()->pointerLocked) return;
    const std::string code = toText(event.delta > 0 ? UserCmd::PREVIOUS_WEAPON : UserCmd::NEXT_WEAPON);
    send(code, true);
    send(code, false);
}

/// Touches turn the battle's touch controls on: who came to it by touch goes on by touch.
void DesktopKeys::onTouch(TouchEvent& event) {
    constexpr int mouse = 0;
    if (event.pointId != mouse) QMBattleIOManager::s().hasFingers = true;
}

void DesktopKeys::letGo(const std::string& code) {
    if (held_.erase(code) != 0) send(code, false);
}
void DesktopKeys::releaseAll() {
    for (const std::string& code : std::exchange(held_, {})) send(code, false);
}

/// Hands a key to the battle. Outside battles nobody hears it.
void DesktopKeys::send(const std::string& code, bool down) {
    const Ref<QMRenderThread> thread = QMThreadProxy::instance().renderThread();
    if (thread && thread->inBattle) thread->ioManager->handleInput(code, down);
}

} // namespace qm
