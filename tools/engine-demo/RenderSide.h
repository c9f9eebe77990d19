#pragma once
#include "platform/core/Value.h"
#include "platform/render/View3D.h"

class Bitmap;
class Channel;
class Stage;
class Worker;

namespace demo {

/// A window of that size, on a GPU that is ready.
Ref<Stage> openStage(int width, int height);

/// The primordial worker's side of a battle: three frame buffers go round between the workers, and each pass shows the
/// picture of the pass before.
class RenderSide {
public:
    static constexpr int WIDTH = 1024, HEIGHT = 576;

    explicit RenderSide(const std::string& scene);
    ~RenderSide();

    /// Draws what is newest after so many steps of the logic worker.
    void run(int steps);
    /// Draws the same frame again.
    void redraw();
    /// The window as a player sees it, also written as a PNG.
    Ref<Bitmap> shot(const std::string& file);

    /// Where the HUD expects the scene's mark, in pixels.
    Point markOnScreen() const;

    Function<void()> hud; // draws over the 3D view
    const Ref<Stage>& stage() const { return stage_; }

private:
    void receive(const Value& message);
    void giveBuffer(int number);

    Ref<Stage> stage_;
    Ref<Worker> worker_;
    Ref<Channel> toLogic_, fromLogic_;
    std::vector<Ref<ByteArray>> buffers_;
    Ref<View3D> view_ = make<View3D>(WIDTH, HEIGHT);
    int frames_ = 0;
    int shown_ = -1; // the buffer that the logic worker must leave alone
};

/// Notes a check that failed; the program then fails.
void check(bool holds, const std::string& what);

} // namespace demo
