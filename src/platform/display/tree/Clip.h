#pragma once
#include "platform/core/Function.h"
#include "platform/display/tree/Sprite.h"

#include <optional>

/// A sprite with frames, counted from 1. A child that stands on several frames is one object throughout; a change of
/// frame leaves alone what code has moved, filled, taken out or wrapped into a component.
class Clip : public Sprite {
public:
    explicit Clip(int frames = 1);
    ~Clip() override;
    DisplayKind kind() const override { return DisplayKind::clip; }

    int frame() const { return frame_; }
    int frames() const { return frames_; }
    void show(int frame);    // and stop there; held within the frames there are
    void play(int from = 0); // 0: from where it is. One frame a stage frame while on the stage, in a loop
    void stop();
    bool playing() const { return playing_; }
    /// Runs each time the frame is reached; an empty one takes it away.
    void atFrame(int frame, Function<void()> call);

    // --- For whoever builds the clip -----------------------------------------------------------------------------
    struct Key { // from this frame on; between two keys a child moves evenly
        int frame = 1;
        double x = 0, y = 0, scaleX = 1, scaleY = 1, rotation = 0, alpha = 1;
        bool operator==(const Key&) const = default;
    };
    /// A child that stands on the frames `first` to `last`, above those placed before.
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
