#pragma once
#include "platform/core/Ref.h"
#include "platform/loop/EventLoop.h"

#include <memory>
#include <string_view>

class Stage;

/// The window of the process, with its stage. Each frame, run by the event loop, turns the system's events into input,
/// then runs and paints the stage. Missed frames are skipped.
class Window : public LoopSource {
public:
    Window(std::string_view title, int width, int height);
    ~Window() override;

    const Ref<Stage>& stage() const;
    /// Whether the window fills the screen when the stage requests it. If the player leaves full screen by a desktop
    /// shortcut, the window doesn't fill the screen again until the stage's next request.
    bool mayFillScreen = false;
    /// Called when the player closes the window, or presses the back key and no listener prevents it. If empty, the
    /// program ends.
    Function<void()> onClose;
    void close();

    int64_t nextDue() const override;
    void ready() override;

    /// One whole frame now: input, frame events, painting.
    void frame();

private:
    struct State;
    std::unique_ptr<State> state_;
};
