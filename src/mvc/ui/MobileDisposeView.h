#pragma once
#include "mvc/models/battle/leaveLobby.h"

namespace qm {

class UIManager;

/// Switches between the main screens of the mobile lobby: whoever shows one closes all others by it.
struct MobileDisposeView {
    /// `viewName` is the class name of the view that stays; "" closes them all.
    static void disposeView(UIManager&, std::string_view viewName) { closePages(viewName); }
};

} // namespace qm
