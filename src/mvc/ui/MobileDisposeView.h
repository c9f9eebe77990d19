#pragma once
#include "mvc/models/battle/leaveLobby.h"

namespace qm {

class UIManager;

/// Called when a main screen of the mobile lobby opens, to close all others.
struct MobileDisposeView {
    /// `viewName` is the class name of the view that stays; "" closes them all.
    static void disposeView(UIManager&, std::string_view viewName) { closePages(viewName); }
};

} // namespace qm
