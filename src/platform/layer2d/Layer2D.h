#pragma once
#include "platform/layer2d/Sprite2D.h"
#include "platform/loop/EventDispatcher.h"

/// The flat layer of a battle, drawn over the 3D view into the same picture before that is shown. Its coordinates are
/// those of the design, stretched over the whole picture. What it has on the GPU comes back by itself after a loss.
class Layer2D : public EventDispatcher {
public:
    static constexpr std::string_view ROOT_CREATED = "rootCreated";

    /// The one that was started; empty before.
    static const Ref<Layer2D>& current();

    void start(); // "rootCreated" comes on a later turn
    const Ref<Sprite2D>& root() const { return root_; }

    void setDesignSize(double width, double height);

    /// Advances the clock and draws. Does nothing while there is no GPU context.
    void nextFrame();
    double time() const { return time_; } // seconds, as of this frame

private:
    void createRoot();
    Ref<Sprite2D> root_;
    Point design_;
    double time_ = 0;
    int64_t lastFrame_ = 0;
};
