#pragma once
#include "platform/display/paint/Raster.h"
#include "platform/display/tree/DisplayObject.h"

class Bitmap;

/// Shows a bitmap, which several pictures may share. Changed pixels show in the next frame. Never the target of pointer
/// events; its parent is.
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
    uint32_t shown_ = 0; // the bitmap's version when last painted
    Raster raster_;
};
