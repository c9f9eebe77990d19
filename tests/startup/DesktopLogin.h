#pragma once
#include "platform/display/testing/UiDriver.h"

namespace qm {

/// Into the desktop lobby, where the activity centre opens.
inline void logInToDesktop(UiDriver& driver) {
    driver.wait("btnLogin", 120'000);
    driver.type("txtName", "ada");
    driver.type("txtPassWord", "secret");
    driver.click("btnLogin");
    driver.wait("actView", 60'000);
}

/// The same, and past the activity centre.
inline void enterDesktopLobby(UiDriver& driver) {
    logInToDesktop(driver);
    driver.click("actView.btnClose");
}

} // namespace qm
