#pragma once
#include "config/LanManager.h"
#include "mvc/facade/ApplicationConstants.h"
#include "mvc/facade/ApplicationFacade.h"

#include <initializer_list>

namespace qm {

// --- Notices for the player --------------------------------------------------------------------------------------
void showBusy();
void closeBusy();
void showChatLine(const std::string& text); // adds a line of the system to the chat
void refuse(std::string_view key);          // closes the busy indicator, and shows a toast
void announce(const std::string& text);     // a toast, and the same in the chat
void tellNetworkLost();                     // a popup whose only button ends the program

// `key` names the text, `values` fill its slots.
template <class... A>
void showToast(std::string_view key, const A&... values) {
    sendNotification(Names::SHOW_TIP_VIEW, LanManager::instance().fill(key, {Value(values)...}));
}
template <class... A>
void showAlert(std::string_view key, const A&... values) { // a red toast
    sendNotification(Names::SHOW_ALERT_VIEW, LanManager::instance().fill(key, {Value(values)...}));
}

/// If the server has been silent for 30 s, asks the player whether to end the program, and returns true.
bool tellSilence();

/// `tellSilence` for screens that wait without the busy indicator. Asks again every 15 s while the server stays silent.
class ServerWatch {
public:
    void look(); // call it in each frame

private:
    int64_t next_ = 0;
};

// The keys of the texts for result codes 1, 2, 3... A code whose key is "" or missing shows nothing.
using CodeTexts = std::initializer_list<std::string_view>;
void toastCode(int32_t code, CodeTexts keys);
void announceCode(int32_t code, CodeTexts keys);

// --- Typed lists as bodies of notifications, and back ------------------------------------------------------------
template <class T>
Value toBody(const List<Ref<T>>& list) {
    std::vector<Value> items;
    for (const Ref<T>& item : list.items()) items.emplace_back(item);
    return Value::list(std::move(items));
}
template <class T>
List<Ref<T>> listFrom(const Value& body) {
    List<Ref<T>> list = List<Ref<T>>::of();
    for (const Value& item : body.items().items()) list.push(item.as<T>());
    return list;
}

} // namespace qm
