#pragma once
#include "platform/services/PageBridge.h"

namespace qm {

/// What the client asks of the page that hosts it. Without a page nothing happens and nothing is answered.
struct JavaScriptManager {
    template <class... A>
    static void call(std::string_view funName, const A&... arguments) {
        PageBridge::call(funName, arguments...);
    }
    // The question that the page asks before the player leaves it.
    static void quitAlert(const std::string& str) { call("quitAlert", str); }
    static void noQuitAlert() { call("noQuitAlert"); }
    static void refreshPage() { call("refreshPage"); }
    static std::string getBrowser() { return PageBridge::call("getBrowser").toText(); }
    static std::string getLocation() { return PageBridge::location(); }
};

} // namespace qm
