// The mouse in a battle: it is locked and turns the view, unless something over the picture needs the pointer.
#include "battle/protocol/QMThreadProxy.h"
#include "battle/render/manager/QMBattleIOManager.h"
#include "battle/render/manager/QMBattleUIManager.h"
#include "battle/render/QMRenderThread.h"
#include "config/ToolConfig.h"
#include "mvc/facade/ApplicationFacade.h"
#include "mvc/models/tool/ToolProxy.h"
#include "mvc/ui/UIManager.h"
#include "platform/display/input/Input.h"
#include "platform/display/input/InputEvents.h"
#include "platform/display/tree/Stage.h"

namespace qm {

void QMBattleIOManager::listenToMouse(bool on) {
    if (!s().hasKeys) return;
    const std::pair<std::string_view, EventHandler> events[] = {
        {"enterFrame", bind(this, &QMBattleIOManager::followMouse)},
        {"mouseMove", bind(this, &QMBattleIOManager::onMouseMove)},
        {"mouseDown", bind(this, &QMBattleIOManager::onMouseDown)},
        {"deactivate", bind(this, &QMBattleIOManager::onDeactivate)}};
    for (const auto& [event, handler] : events)
        if (on) stage_->addEventListener(event, handler);
        else stage_->removeEventListener(event, handler);
}

bool QMBattleIOManager::wantsMouse() const {
    return isFullScreenInteractive_ && !isChatOpen_ && !isPackageOpen_ && !isRenaming_ &&
           !QMThreadProxy::instance().renderThread()->uiManager->needsPointer() &&
           !UIManager::instance().needsPointer() && !stage_->input().textInput();
}

void QMBattleIOManager::followMouse() {
    if (!stage_) return;
    const bool wanted = !isMouseFree_ && wantsMouse();
    if (stage_->pointerLocked != wanted) lockMouse(wanted);
}

/// Frees the mouse until the next click in the window, so that it isn't locked as soon as the player returns.
void QMBattleIOManager::onDeactivate() {
    isMouseFree_ = true;
    followMouse();
    QMThreadProxy::instance().renderThread()->uiManager->disposeFsTip(); // the view no longer has the whole screen
}
/// Lets the next frame lock the mouse again. If the mouse were locked at once, this click would fire a shot.
void QMBattleIOManager::onMouseDown() {
    isMouseFree_ = false;
    // If the rename popup was closed while the window was inactive, the battle takes input again only now.
    if (!isRenaming_ && stage_->displayState == DisplayState::fullScreenInteractive) isFullScreenInteractive_ = true;
}

/// Factors for the mouse's movement, by the two speed sliders of the mobile settings. With the desktop lobby they are
/// 1: its settings have mouse speeds of their own, which the logic worker applies.
static Point mouseScale(const ToolConfig& chosen) {
    constexpr double least = 10; // added to each slider's value, as when a finger turns the view
    const Ref<ToolProxy> tools = model<ToolProxy>();
    if (UIManager::instance().containerView || !tools || !tools->initData) return {1, 1};
    const ToolConfig& usual = *tools->initData;
    return {(chosen.xAxis + least) / (usual.xAxis + least), (chosen.yAxis + least) / (usual.yAxis + least)};
}

void QMBattleIOManager::onMouseMove(MouseEvent& event) {
    if (!stage_->pointerLocked) return;
    const Point scale = mouseScale(*userConfig_);
    addTurn({event.movementX * scale.x, event.movementY * scale.y}, true);
}

} // namespace qm
