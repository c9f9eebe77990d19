#include "platform/display/tree/Clip.h"

#include "platform/loop/EventLoop.h"

#include <algorithm>

/// A placed child and the frames on which it appears.
struct Clip::Stay {
    Ref<DisplayObject> child;
    int first, last;
    std::vector<Key> keys;
    bool present = false;
    bool taken = false; // whether other code has removed or reparented the child; the clip then leaves it alone
    Key applied; // the place that the clip last gave the child; if the child is elsewhere, other code has moved it

    static Key placeOf(const DisplayObject& o) {
        return {0, o.x(), o.y(), o.scaleX(), o.scaleY(), o.rotation(), o.alpha()};
    }
};

Clip::Clip(int frames) : frames_(std::max(frames, 1)) {}
Clip::~Clip() = default;

void Clip::show(int frame) {
    stop();
    go(std::clamp(frame, 1, frames_));
}

void Clip::play(int from) {
    playing_ = true;
    setFramed(true);
    if (from > 0) go(std::clamp(from, 1, frames_));
}

void Clip::stop() {
    playing_ = false;
    setFramed(false);
}

void Clip::advance() {
    if (playing_ && frames_ > 1) go(frame_ % frames_ + 1);
}

void Clip::atFrame(int frame, Function<void()> call) {
    std::erase_if(calls_, [&](auto& c) { return c.first == frame; });
    if (call) calls_.emplace_back(frame, std::move(call));
}

void Clip::setFrames(int frames) { frames_ = std::max(frames, 1); }

void Clip::place(const Ref<DisplayObject>& child, int first, int last, std::vector<Key> keys) {
    stays_.push_back({child, first, last, std::move(keys), false, false, {}});
    stays_.back().applied = Stay::placeOf(*child);
    follow(stays_.back());
    stand(stays_.size() - 1);
}

void Clip::go(int frame) {
    if (frame == frame_) return;
    frame_ = frame;
    for (size_t i = 0; i < stays_.size(); ++i) {
        stand(i);
        follow(stays_[i]);
    }
    for (auto& [at, call] : std::vector(calls_))
        if (at == frame && frame_ == frame) EventLoop::current().guard([&] { call(); });
}

void Clip::stand(size_t index) {
    Stay& stay = stays_[index];
    if (stay.present && stay.child->parent().get() != this) stay.taken = true;
    if (!stay.present && stay.child->parent()) stay.taken = true;
    const bool present = frame_ >= stay.first && frame_ <= stay.last;
    if (stay.taken || present == stay.present) return;
    stay.present = present;
    // A copy, because `stay` becomes invalid when a listener places another child.
    const Ref<DisplayObject> child = stay.child;
    if (present) addAt(child, placeAmongChildren(index));
    else remove(child);
}

int Clip::placeAmongChildren(size_t index) const {
    // A child lies below all children that were placed after it. So it goes right below the first of these that is in
    // the clip, by itself or inside a component.
    for (size_t i = index + 1; i < stays_.size(); ++i)
        for (Ref<DisplayObject> o = stays_[i].child; o; o = o->parent())
            if (o->parent().get() == this) return indexOf(o);
    return count();
}

void Clip::follow(Stay& stay) {
    if (stay.keys.empty() || stay.taken || Stay::placeOf(*stay.child) != stay.applied) return;
    auto next = std::find_if(stay.keys.begin(), stay.keys.end(), [&](auto& k) { return k.frame > frame_; });
    if (next == stay.keys.begin()) return;
    const Key& a = *std::prev(next);
    const Key& b = next == stay.keys.end() ? a : *next;
    const double t = b.frame > a.frame ? double(frame_ - a.frame) / (b.frame - a.frame) : 0;
    auto between = [t](double from, double to) { return from + (to - from) * t; };

    DisplayObject& o = *stay.child;
    o.setPosition(between(a.x, b.x), between(a.y, b.y));
    o.setScaleX(between(a.scaleX, b.scaleX));
    o.setScaleY(between(a.scaleY, b.scaleY));
    o.setRotation(between(a.rotation, b.rotation));
    o.setAlpha(between(a.alpha, b.alpha));
    stay.applied = Stay::placeOf(o);
}
