#pragma once
#include "platform/core/Value.h"

namespace qm {

// --- What models tell the player, by the keys of the texts
void showBusy();
void closeBusy();
void showToast(std::string_view key);
void showChatLine(const std::string& text); // in the chat, as the system's
void refuse(std::string_view key);          // ends the busy indicator with a toast

// --- Typed lists as bodies of notifications, and back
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
