#pragma once
#include "platform/core/Ref.h"

#include <set>
#include <string>

class KeyboardEvent;
class Stage;

namespace qm {

/// A window has a keyboard, which battles for touch screens don't listen to. Its keys, and the right mouse button, go the way
/// of the HUD's buttons; the left button is a finger.
class DesktopKeys : public Object {
public:
    explicit DesktopKeys(const Ref<Stage>& stage);

private:
    void onKeyDown(KeyboardEvent& event);
    void onKeyUp(KeyboardEvent& event);
    void onRightDown() { send("mr", true); }
    void onRightUp() { send("mr", false); }
    void releaseAll(); // the window has lost the keyboard

    static void send(const std::string& code, bool down);

    WeakRef<Stage> stage_;
    std::set<int> held_;
};

} // namespace qm
