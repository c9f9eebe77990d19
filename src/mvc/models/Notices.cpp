#include "mvc/models/Notices.h"

#include "config/LanManager.h"
#include "hub/QMGameEngine.h"
#include "mvc/facade/ApplicationConstants.h"
#include "mvc/facade/ApplicationFacade.h"
#include "mvc/vo/ConfirmBody.h"
#include "platform/loop/Clock.h"
#include "platform/services/Device.h"
#include "zgamenet/ZNetManager.h"

#include <algorithm>

namespace qm {

void showBusy() { sendNotification(Names::SHOW_LOAD_VIEW); }
void closeBusy() { sendNotification(Names::DISPOSE_LOAD_VIEW); }
void showChatLine(const std::string& text) { sendNotification(Names::GET_SYS_MSG, text); }

void refuse(std::string_view key) {
    closeBusy();
    showToast(key);
}

void announce(const std::string& text) {
    sendNotification(Names::SHOW_TIP_VIEW, text);
    showChatLine(text);
}

void tellNetworkLost() {
    auto message = make<ConfirmBody>("您的网络已断开，请重新开始游戏");
    message->cancelCallback = [] { Device::exit(0); };
    message->cancelLabel = "退出游戏";
    sendNotification(Names::SHOW_CONFIRM_POPUP, message);
}

/// Whether the server seems gone. The client asks the server for the time every 10 s. The server seems gone when it
/// hasn't answered for 30 s, not counting time in which the machine sleeps, and the connection is lost or the last
/// request has waited for 5 s.
static bool isServerSilent() {
    constexpr double longest = 30'000, longestAnswer = 5000; // ms
    const auto& hub = QMGameEngine::s();
    const auto now = double(Clock::runtimeMs());
    if (double(Clock::wallMs()) - (hub.serverTime + hub.difBetweenCS) <= longest) return false;
    const int32_t heard = std::max(hub.lastReqTimeLocalTime, hub.heardAt);
    if (heard != 0 && now - heard <= longest) return false;
    if (!ZNetManager::instance().checkCurZNetLogicConnection()) return true; // not connected: no answer can come
    return hub.isSendRtt && now - hub.sendTime >= longestAnswer;
}

bool tellSilence() {
    if (!isServerSilent()) return false;
    sendNotification(Names::SHOW_CONFIRM_POPUP,
                     make<ConfirmBody>("您的网络已断开，请重新开始游戏", [] { Device::exit(0); }));
    return true;
}

void ServerWatch::look() {
    constexpr int64_t pause = 15'000; // ms
    const int64_t now = Clock::runtimeMs();
    if (now >= next_ && tellSilence()) next_ = now + pause;
}

static std::string_view keyOf(int32_t code, CodeTexts keys) {
    return code < 1 || code > static_cast<int32_t>(keys.size()) ? std::string_view() : keys.begin()[code - 1];
}
void toastCode(int32_t code, CodeTexts keys) {
    if (std::string_view key = keyOf(code, keys); !key.empty()) showToast(key);
}
void announceCode(int32_t code, CodeTexts keys) {
    if (std::string_view key = keyOf(code, keys); !key.empty()) announce(text(key));
}

} // namespace qm
