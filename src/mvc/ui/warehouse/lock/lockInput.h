/*
 * Gives the lock's pages one set of rules for typing: which characters fit, how many, and when a
 * new password is acceptable. Pages set up their fields once with the `take` functions, then call
 * `accepts` on a click and `wipe` to empty fields.
 */
#pragma once
#include "constants/PlatformConstants.h"
#include "hub/PreLoader.h"
#include "mvc/models/Notices.h"
#include "platform/core/Text.h"
#include "platform/display/tree/TextField.h"

#include <initializer_list>

// What the pages of the lock have in common.
namespace qm::lock {

constexpr int32_t ATTEMPTS = 5, SHORTEST_PASSWORD = 4;

inline void takeText(const Ref<TextField>& input, int longest, std::string_view allowed) {
    input->setEditable(true);
    input->setSelectable(true);
    input->setMaxChars(longest);
    // One platform gets no character filter here, which leaves answers unfiltered there.
    if (PreLoader::s().PLATFORM != PlatformConstants::P_maltor) input->setAllowed(allowed);
}
inline void takePassword(const Ref<TextField>& input) {
    constexpr int longest = 9;
    takeText(input, longest, "a-zA-Z0-9");
    // Repeats the filter without the platform test, so passwords are restricted everywhere.
    input->setAllowed("a-zA-Z0-9");
    input->setPassword(true);
}
inline void takeAnswer(const Ref<TextField>& input) {
    constexpr int longest = 10;
    // The escaped range adds Chinese characters to letters and digits.
    takeText(input, longest, "a-zA-Z0-9\u4E00-\u9FA5");
}

inline void wipe(std::initializer_list<Ref<TextField>> inputs) {
    for (const Ref<TextField>& input : inputs) input->setText("");
}

/// Whether a new password is valid. If not, tells the player why.
inline bool accepts(const std::string& password, const std::string& again) {
    // Disagreement is reported first: "abc" and "abd" give "passwordDisagree", while "abc" twice
    // gives "passwordIllegal", as 3 is below 4.
    const char* fault = password != again                           ? "passwordDisagree"
                        : utf16Length(password) < SHORTEST_PASSWORD ? "passwordIllegal"
                                                                    : nullptr;
    if (fault) showAlert(fault);
    return !fault;
}

} // namespace qm::lock
