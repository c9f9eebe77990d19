#pragma once
#include "mvc/manager/Notices.h"

#include <initializer_list>

namespace qm {

// --- What comes of a request
void showAlert(std::string_view key);   // a red toast
void announce(const std::string& text); // a toast, and the same in the chat

// Result codes from 1 on, each with the key of its text; "" says nothing, nor does a code beyond them.
using CodeTexts = std::initializer_list<std::string_view>;
void toastCode(int32_t code, CodeTexts keys);
void announceCode(int32_t code, CodeTexts keys);

} // namespace qm
