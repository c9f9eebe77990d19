#pragma once
#include "platform/core/Function.h"

#include <optional>

class DisplayObject;

enum class Ease { even, quadOut, quintIn, quintOut, quintInOut };
enum class Overwrite { none, all };

/// The values at the end of a tween. Those that aren't given stay as they are.
struct TweenGoal {
    std::optional<double> x = {}, y = {}, alpha = {}, scaleX = {}, scaleY = {}, rotation = {};
};
struct TweenOptions {
    Ease ease = Ease::quadOut;
    double delay = 0;                        // seconds; the start values are taken after it
    std::optional<Overwrite> overwrite = {}; // null: the worker's default
    Function<void()> done = {};
};

/// Moves objects on stage frames by the clock, and keeps them alive meanwhile, on the tree or not.
///
///     Tween::to(toast, 0.5, {.y = 40, .alpha = 1}, {.done = bind(this, &Toasts::onShown)});
namespace Tween {
void to(const Ref<DisplayObject>& object, double seconds, const TweenGoal& goal, const TweenOptions& options = {});
/// Stops the object where it is, without calling `done`.
void stop(const Ref<DisplayObject>& object);
/// Sets the end values at once and calls `done`, which isn't called again later.
void finish(const Ref<DisplayObject>& object);
bool running(const Ref<DisplayObject>& object);
/// Sets whether new tweens without `overwrite` end the object's running ones. Initially `all`.
void setDefaultOverwrite(Overwrite overwrite);
} // namespace Tween
