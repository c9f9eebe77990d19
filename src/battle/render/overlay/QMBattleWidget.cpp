/*
 * Puts widgets on and off the stage through the render thread's UI manager; without a render
 * thread both calls do nothing.
 */
#include "battle/render/overlay/QMBattleWidget.h"

#include "battle/protocol/QMThreadProxy.h"
#include "battle/render/manager/QMBattleUIManager.h"
#include "battle/render/QMRenderThread.h"

namespace qm {

QMBattleWidget::QMBattleWidget() { pointer = childPointer = false; }

// Places the widget on arrival, because `onResize` needs the stage's size.
void QMBattleWidget::onStage(Stage&) { onResize(); }

void QMBattleWidget::enter() {
    if (const auto& render = QMThreadProxy::instance().renderThread()) render->uiManager->addWidget(Ref(this));
}
void QMBattleWidget::leave() {
    if (const auto& render = QMThreadProxy::instance().renderThread()) render->uiManager->removeWidget(Ref(this));
}

} // namespace qm
