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
    double delay = 0; // seconds to wait; the movement then begins with the object's current values
    std::optional<Overwrite> overwrite = {}; // null: as set by `setDefaultOverwrite`
    Function<void()> done = {};
};

/// Animates objects: changes their values in each frame, according to the time that has passed. Keeps the objects alive
/// meanwhile, even outside the display tree.
///
///     Tween::to(toast, 0.5, {.y = 40, .alpha = 1}, {.done = bind(this, &Toasts::onShown)});
namespace Tween {
void to(const Ref<DisplayObject>& object, double seconds, const TweenGoal& goal, const TweenOptions& options = {});
/// Stops the object where it is, without calling `done`.
void stop(const Ref<DisplayObject>& object);
/// Sets the end values at once and calls `done`, which isn't called again later.
void finish(const Ref<DisplayObject>& object);
bool running(const Ref<DisplayObject>& object);
/// Sets the default for `TweenOptions::overwrite`. `all`: a new tween stops the object's earlier ones; `none`: it
/// doesn't. Initially `all`.
void setDefaultOverwrite(Overwrite overwrite);
} // namespace Tween
