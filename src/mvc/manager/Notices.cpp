/*
 * Sends the models' messages to the player as notifications, so that models need not know the
 * views. Keys are turned into text here, whereas chat lines arrive as finished text.
 */
#include "mvc/manager/Notices.h"

#include "config/LanManager.h"
#include "mvc/facade/ApplicationConstants.h"
#include "mvc/facade/ApplicationFacade.h"

namespace qm {

using Names = ApplicationConstants;

static void send(const char* name, const Value& body = {}) {
    ApplicationFacade::getInstance().sendNotification(name, body);
}

void showBusy() { send(Names::SHOW_LOAD_VIEW); }
void closeBusy() { send(Names::DISPOSE_LOAD_VIEW); }
void showToast(std::string_view key) { send(Names::SHOW_TIP_VIEW, LanManager::instance().getText(key)); }
void showChatLine(const std::string& text) { send(Names::GET_SYS_MSG, text); }

// Ends the wait first, then tells the reason.
void refuse(std::string_view key) {
    closeBusy();
    showToast(key);
}

} // namespace qm
