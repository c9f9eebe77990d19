// The back key asks whether to leave.
#include "hub/QMGameEngine.h"
#include "mvc/facade/ApplicationConstants.h"
#include "mvc/facade/ApplicationFacade.h"
#include "mvc/ui/UIManager.h"
#include "mvc/vo/ConfirmBody.h"
#include "platform/core/Log.h"
#include "platform/display/input/InputEvents.h"
#include "platform/display/input/KeyCodes.h"
#include "platform/display/tree/Stage.h"
#include "platform/services/Device.h"

namespace qm {

void QMGameEngine::addSystemExitEvent() {
    if (s()._stage) s()._stage->addEventListener("keyDown", &QMGameEngine::onKeyDownHandler);
    else Log::debug("QMGameEngine:_stage_null");
}

void QMGameEngine::removeSystemExitEvent() {
    if (s()._stage) s()._stage->removeEventListener("keyDown", &QMGameEngine::onKeyDownHandler);
}

void QMGameEngine::onKeyDownHandler(Event& event) {
    Log::debug("QMGameEngine:keyboardEvent");
    if (dynamic_cast<KeyboardEvent&>(event).code != Keys::BACK) return;
    Log::debug("QMGameEngine:keyboardEvent.Back");
    event.stopImmediatePropagation();
    auto question = make<ConfirmBody>("是否退出？", [] { Device::exit(0); }, [] { s()._stage->setFocus({}); });
    sendNotification(Names::SHOW_CONFIRM_POPUP, question);
    // If the question can't be shown, as before the lobby is loaded, the key keeps its default action: it ends the
    // program.
    if (UIManager::instance().getCurPopup()) event.preventDefault();
}

} // namespace qm
