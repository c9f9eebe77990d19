#pragma once
#include "platform/core/Ref.h"

#include <string>

namespace qm {

class KeyCode;
class QMBattleInfoManager;
class QMRenderThread;

/// How the HUD's items read the battle, and how its controls act on it: they send keys, as a keyboard would.
struct BattleLink {
    static QMRenderThread& thread();
    static const QMBattleInfoManager& info();

    // --- Straight to the battle, with the next step --------------------------------------------------------------
    static void sendKey(const std::string& code, bool pushDown);
    static void sendKey(const Ref<KeyCode>& binding, bool pushDown); // sends nothing without a binding
    /// Passes the key to `QMBattleIOManager`, where some keys open or close a window, such as the menu.
    static void handleInput(const std::string& code, bool pushDown);
    static std::string code(const Ref<KeyCode>& binding);
};

} // namespace qm
