#pragma once
#include "platform/core/Ref.h"
#include "platform/display/tree/Tween.h"

#include <cstdint>
#include <vector>

/// The worker's running tweens; the stage steps them once a frame.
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
