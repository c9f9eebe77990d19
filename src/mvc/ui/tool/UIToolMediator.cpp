/*
 * Creates the settings popup on request and tells a running battle when it has closed. It also
 * stores two flags about other popups, but only when their values change.
 */
#include "mvc/ui/tool/UIToolMediator.h"

#include "battle/protocol/QMThreadProxy.h"
#include "battle/render/manager/QMBattleUIManager.h"
#include "battle/render/QMRenderThread.h"
#include "hub/QMGameEngine.h"
#include "mvc/facade/ApplicationConstants.h"
#include "mvc/models/tool/ToolProxy.h"
#include "mvc/ui/tool/SettingView.h"
#include "mvc/ui/tool/ToolMediator.h"

namespace qm {

UIToolMediator::UIToolMediator()
    : PopupMediator(NAME, {Names::SHOW_SET_VIEW, Names::DISPOSE_SET_VIEW}, &UIManager::toolView,
                    Logic::of<ToolMediator>(), {Names::SAVE_SHOW_ACT, Names::SAVE_SHOW_BROWSER_PROMPT_STATE}) {}

void UIToolMediator::open(const Value&) {
    isOpen_ = true;
    Ref<SettingView>& view = uiManager().toolView;
    // A request while the view exists leaves it as it is, with the player's unsaved edits.
    if (!view) add(view = make<SettingView>(toolProxy()->userToolData, toolProxy()->initData));
}

void UIToolMediator::ended() {
    const Ref<QMRenderThread>& battle = QMThreadProxy::instance().renderThread();
    // Clearing the flag here means that the battle is told once for each opening.
    if (std::exchange(isOpen_, false) && battle && battle->inBattle) battle->uiManager->settingsClosed();
}

void UIToolMediator::handle(const Notification& notification) {
    const bool on = notification.body.isTrue(), isAct = notification.name == Names::SAVE_SHOW_ACT;
    QMGameEngine::Statics& shown = QMGameEngine::s();
    // The exchange stores the new value and returns the old one: if both are true, nothing is
    // saved.
    if (std::exchange(isAct ? shown.showActEver : shown.showBrowserPromptEver, on) == on) return;
    isAct ? toolProxy()->saveShowAct(on) : toolProxy()->saveShowBrowserPrompt(on);
}

} // namespace qm
