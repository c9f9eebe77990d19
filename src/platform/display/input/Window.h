#pragma once
#include "platform/core/Ref.h"
#include "platform/loop/EventLoop.h"

#include <memory>
#include <string_view>

class Stage;

/// The window of the process with its stage: a source of the event loop that turns the system's events into input and
/// runs the stage's frames. Missed frames are skipped.
class Window : public LoopSource {
public:
    Window(std::string_view title, int width, int height);
    ~Window() override;

    const Ref<Stage>& stage() const;
    /// Whether the window fills the screen when the stage requests it. Players who leave full screen by the desktop's
    /// keys stay out until the next request.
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
