/*
 * Moves numeric properties of display objects towards goals over time. `Tween::to` queues a
 * `Running` in the worker's `Tweens`; each `step` compares the clock with its begin time and lets
 * `show` set the values for the share of time passed. A tween leaves `running_` before its last
 * values are set and `done` is called, so callbacks see a list without it and may change that list
 * freely.
 */
#include "platform/core/PerWorker.h"
#include "platform/display/tree/DisplayObject.h"
#include "platform/display/tree/Tweens.h"
#include "platform/loop/Clock.h"
#include "platform/loop/EventLoop.h"

#include <array>
#include <cmath>

namespace {
// Ties a goal to the getter and setter of the same property. A row's index in `properties` is also
// its index in `Running::from`.
struct Property {
    std::optional<double> TweenGoal::* goal;
    double (DisplayObject::*get)() const;
    void (DisplayObject::*set)(double);
};
constexpr std::array<Property, 6> properties{{
    {&TweenGoal::x, &DisplayObject::x, &DisplayObject::setX},
    {&TweenGoal::y, &DisplayObject::y, &DisplayObject::setY},
    {&TweenGoal::alpha, &DisplayObject::alpha, &DisplayObject::setAlpha},
    {&TweenGoal::scaleX, &DisplayObject::scaleX, &DisplayObject::setScaleX},
    {&TweenGoal::scaleY, &DisplayObject::scaleY, &DisplayObject::setScaleY},
    {&TweenGoal::rotation, &DisplayObject::rotation, &DisplayObject::setRotation},
}};

double eased(Ease ease, double t) {
    const double rest = 1 - t;
    switch (ease) {
    case Ease::even: return t;
    case Ease::quadOut: return 1 - rest * rest;
    case Ease::quintIn: return std::pow(t, 5);
    case Ease::quintOut: return 1 - std::pow(rest, 5);
    // The halves meet at t = 0.5, where both formulas give 0.5: 16 * 0.03125 and 1 - 16 * 0.03125.
    case Ease::quintInOut: return t < 0.5 ? 16 * std::pow(t, 5) : 1 - 16 * std::pow(rest, 5);
    }
    return t;
}
} // namespace

struct Tweens::Running : Object {
    Ref<DisplayObject> object;
    double ms = 0;
    TweenGoal goal;
    TweenOptions options;
    int64_t begin = 0; // when the movement begins, after the delay; in ms of `Clock::runtimeMs`
    std::array<double, properties.size()> from{};
    bool started = false;

    void show(double t) {
        // Start values are read at the first step after the delay, not in `add`, so changes made
        // while waiting count.
        if (!started) {
            started = true;
            for (size_t i = 0; i < from.size(); ++i) from[i] = (object.get()->*properties[i].get)();
        }
        // Properties without a goal are left alone. With `quadOut`, going from 10 to 50 at t = 0.5
        // gives 10 + 40 * 0.75 = 40. From t = 1 on, the goal itself is set, free of rounding
        // errors.
        for (size_t i = 0; i < from.size(); ++i)
            if (auto& to = goal.*properties[i].goal)
                (object.get()->*properties[i].set)(t >= 1 ? *to : from[i] + (*to - from[i]) * eased(options.ease, t));
    }
};

Tweens& Tweens::instance() { return perWorker<Tweens>(); }

void Tweens::add(const Ref<DisplayObject>& object, double seconds, const TweenGoal& goal, const TweenOptions& options) {
    if (!object) return;
    if (options.overwrite.value_or(overwrite) == Overwrite::all) stop(object);
    auto tween = make<Running>();
    tween->object = object;
    tween->ms = seconds * 1000;
    tween->goal = goal;
    tween->options = options;
    tween->begin = Clock::runtimeMs() + std::llround(options.delay * 1000);
    running_.push_back(tween);
}

void Tweens::stop(const Ref<DisplayObject>& object) {
    std::erase_if(running_, [&](auto& t) { return t->object == object; });
}

void Tweens::finish(const Ref<DisplayObject>& object) {
    // Goes through a copy, since `done` may add or stop tweens. `std::erase` returns 0 for one
    // that a callback has removed meanwhile, which is then skipped; tweens added by a callback
    // keep running.
    for (auto& tween : std::vector(running_))
        if (tween->object == object && std::erase(running_, tween)) {
            tween->show(1);
            EventLoop::current().guard([&] { tween->options.done(); });
        }
}

bool Tweens::running(const Ref<DisplayObject>& object) const {
    return std::any_of(running_.begin(), running_.end(), [&](auto& t) { return t->object == object; });
}

void Tweens::step() {
    const int64_t now = Clock::runtimeMs();
    for (auto& tween : std::vector(running_)) {
        // An earlier callback in this loop may have stopped this tween, though the copy still
        // holds it.
        if (now < tween->begin || std::find(running_.begin(), running_.end(), tween) == running_.end()) continue;
        const double passed = double(now - tween->begin);
        // A duration of 0 ends here at once, so the division below never has a zero divisor.
        const bool over = passed >= tween->ms;
        if (over) std::erase(running_, tween);
        tween->show(over ? 1 : passed / tween->ms);
        if (over) EventLoop::current().guard([&] { tween->options.done(); });
    }
}

void Tween::to(const Ref<DisplayObject>& object, double seconds, const TweenGoal& goal, const TweenOptions& options) {
    Tweens::instance().add(object, seconds, goal, options);
}
void Tween::stop(const Ref<DisplayObject>& object) { Tweens::instance().stop(object); }
void Tween::finish(const Ref<DisplayObject>& object) { Tweens::instance().finish(object); }
bool Tween::running(const Ref<DisplayObject>& object) { return Tweens::instance().running(object); }
void Tween::setDefaultOverwrite(Overwrite overwrite) { Tweens::instance().overwrite = overwrite; }
