#pragma once
#include "platform/core/Ref.h"

#include <set>
#include <string>

struct KeyboardEvent;
struct MouseEvent;
class Stage;
struct TouchEvent;

namespace qm {

/// A window has a keyboard and a mouse, which battles for touch screens don't listen to. Their keys and buttons go the
/// way of the HUD's buttons.
class DesktopKeys : public Object {
public:
    explicit DesktopKeys(const Ref<Stage>& stage);

private:
    void onKeyDown(KeyboardEvent& event);
    void onKeyUp(KeyboardEvent& event);
    void onButtonDown(const char* button);
    void onWheel(MouseEvent& event);
    void onTouch(TouchEvent& event);
    void letGo(const std::string& code);
    void releaseAll(); // the window has lost the keyboard

    static void send(const std::string& code, bool down);

    WeakRef<Stage> stage_;
    std::set<std::string> held_;
};

} // namespace qm
