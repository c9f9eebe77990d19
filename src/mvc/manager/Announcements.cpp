/*
 * Turns text keys and result codes into notifications that show toasts, alerts and chat lines.
 * Both code functions look the key up with `keyOf` and stay silent when it is empty.
 */
#include "mvc/manager/Announcements.h"

#include "config/LanManager.h"
#include "mvc/facade/ApplicationConstants.h"
#include "mvc/facade/ApplicationFacade.h"

namespace qm {

using Names = ApplicationConstants;

static void show(const char* name, const std::string& text) {
    ApplicationFacade::getInstance().sendNotification(name, text);
}

void showAlert(std::string_view key) { show(Names::SHOW_ALERT_VIEW, LanManager::instance().getText(key)); }
void announce(const std::string& text) {
    show(Names::SHOW_TIP_VIEW, text);
    showChatLine(text);
}

// Codes count from 1: with two keys, code 2 reads element 1, while 0 and 3 give an empty key.
static std::string_view keyOf(int32_t code, CodeTexts keys) {
    return code < 1 || code > static_cast<int32_t>(keys.size()) ? std::string_view() : keys.begin()[code - 1];
}
void toastCode(int32_t code, CodeTexts keys) {
    if (std::string_view key = keyOf(code, keys); !key.empty()) showToast(key);
}
void announceCode(int32_t code, CodeTexts keys) {
    if (std::string_view key = keyOf(code, keys); !key.empty()) announce(LanManager::instance().getText(key));
}

} // namespace qm
