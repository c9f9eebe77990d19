#pragma once
#include "platform/core/Ref.h"
#include "platform/loop/EventLoop.h"

#include <memory>
#include <string_view>

class Stage;

/// The window of the process with its stage: a source of the loop that turns the system's events into input and runs
/// the stage's frames. Missed frames are not made up.
class Window : public LoopSource {
public:
    Window(std::string_view title, int width, int height);
    ~Window() override;

    const Ref<Stage>& stage() const;
    /// Fills the screen when the stage wants it. Who leaves that by the desktop's own keys stays out until the next time.
    bool mayFillScreen = false;
    /// Runs when the player closes the window, or when nobody prevents the back key; without one the program ends.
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
