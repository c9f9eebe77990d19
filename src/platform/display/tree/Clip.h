#pragma once
#include "platform/core/Function.h"
#include "platform/display/tree/Sprite.h"

#include <optional>

/// A sprite with frames, counted from 1. A child that appears on several frames stays the same object. A new frame
/// doesn't move a child that code has moved, nor bring back one that code has removed or wrapped in a component.
class Clip : public Sprite {
public:
    explicit Clip(int frames = 1);
    ~Clip() override;
    DisplayKind kind() const override { return DisplayKind::clip; }

    int frame() const { return frame_; }
    int frames() const { return frames_; }
    void show(int frame);    // goes to a frame, clamped to the existing ones, and stops there
    void play(int from = 0); // loops, one frame per stage frame while on the stage; 0: from the current frame
    void stop();
    bool playing() const { return playing_; }
    /// Sets a function that is called whenever the frame is reached; an empty one removes it.
    void atFrame(int frame, Function<void()> call);

    // --- For building the clip -----------------------------------------------------------------------------------
    struct Key { // a child's place at one frame; interpolated between two keys
        int frame = 1;
        double x = 0, y = 0, scaleX = 1, scaleY = 1, rotation = 0, alpha = 1;
        bool operator==(const Key&) const = default;
    };
    /// Adds a child that appears on the frames `first` to `last`, above the children placed before.
    void place(const Ref<DisplayObject>& child, int first, int last, std::vector<Key> keys = {});
    void setFrames(int frames);

    void advance() override;

private:
    struct Stay;
    void go(int frame);
    void stand(size_t stay);
    int placeAmongChildren(size_t stay) const;
    void follow(Stay& stay);

    int frames_, frame_ = 1;
    bool playing_ = false;
    std::vector<Stay> stays_;
    std::vector<std::pair<int, Function<void()>>> calls_;
};
