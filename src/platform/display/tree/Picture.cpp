/*
 * Shows a shared bitmap and compares version numbers to notice changed pixels.
 */
#include "platform/display/tree/Picture.h"

#include "platform/display/paint/Painter.h"
#include "platform/gpu/Bitmap.h"

Picture::Picture(const Ref<Bitmap>& bitmap) { setBitmap(bitmap); }
Picture::~Picture() = default;

void Picture::setBitmap(const Ref<Bitmap>& bitmap) {
    if (bitmap_ == bitmap) return;
    bitmap_ = bitmap;
    shown_ = bitmap_ ? bitmap_->version() : 0;
    raster_.drop();
    // advance() uses bitmap_ without a null check, so frames are wanted only while there is one.
    setFramed(static_cast<bool>(bitmap_));
    sizeChanged();
}

Rect Picture::ownBounds() const { return bitmap_ ? bitmap_->bounds() : Rect{}; }

void Picture::paint(Painter& painter) {
    if (bitmap_) painter.bitmap(raster_, bitmap_);
}

void Picture::advance() {
    if (shown_ == bitmap_->version()) return;
    shown_ = bitmap_->version();
    lookChanged();
}
