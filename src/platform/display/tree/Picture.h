#pragma once
#include "platform/display/paint/Raster.h"
#include "platform/display/tree/DisplayObject.h"

class Bitmap;

/// Shows a bitmap, which many pictures may share. Another one may be put in at any time, and pixels that change in it
/// show in the next frame. Never the target of the pointer: what holds it is.
class Picture : public DisplayObject {
public:
    explicit Picture(const Ref<Bitmap>& bitmap = {});
    ~Picture() override;
    DisplayKind kind() const override { return DisplayKind::picture; }

    const Ref<Bitmap>& bitmap() const { return bitmap_; }
    void setBitmap(const Ref<Bitmap>& bitmap);

    Rect ownBounds() const override;
    void paint(Painter& painter) override;
    void advance() override;

private:
    Ref<Bitmap> bitmap_;
    uint32_t shown_ = 0; // version of the bitmap
    Raster raster_;
};
