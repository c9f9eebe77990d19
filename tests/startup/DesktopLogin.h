#pragma once
#include "platform/display/testing/UiDriver.h"

namespace qm {

/// Into the desktop lobby, and past the activity centre that opens there.
inline void enterDesktopLobby(UiDriver& driver) {
    driver.wait("btnLogin", 120'000);
    driver.type("txtName", "ada");
    driver.type("txtPassWord", "secret");
    driver.click("btnLogin");
    driver.wait("actView", 60'000);
    driver.click("actView.btnClose");
}

} // namespace qm
