#pragma once
#include "platform/layer2d/Image2D.h"

#include <vector>

/// Pictures in turn, over and over, by the layer's clock. Plays from the start.
class MovieClip : public Image2D {
public:
    MovieClip(std::vector<Ref<Texture2D>> textures, double fps);

    void play(); // goes on where it stopped
    void stop();
    bool playing() const { return playing_; }

    const Ref<Texture2D>& texture() const override;

private:
    double shownFor() const; // seconds of playing
    std::vector<Ref<Texture2D>> textures_;
    double fps_;
    double before_ = 0, since_ = 0;
    bool playing_ = true;
};
