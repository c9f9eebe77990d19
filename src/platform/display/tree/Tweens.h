#pragma once
#include "platform/core/Ref.h"
#include "platform/display/tree/Tween.h"

#include <cstdint>
#include <vector>

/// All unfinished tweens of this worker (a thread with its own event loop). The stage calls `step` once a frame.
class Tweens {
public:
    static Tweens& instance();

    Overwrite overwrite = Overwrite::all;

    void add(const Ref<DisplayObject>& object, double seconds, const TweenGoal& goal, const TweenOptions& options);
    void stop(const Ref<DisplayObject>& object);
    void finish(const Ref<DisplayObject>& object);
    bool running(const Ref<DisplayObject>& object) const;
    void step();

private:
    struct Running;
    std::vector<Ref<Running>> running_;
};
