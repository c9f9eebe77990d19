#pragma once
#include "platform/gpu/Texture.h"

/// A picture of the layer: a whole texture or, as in an atlas, a part of one.
class Texture2D : public Object {
public:
    explicit Texture2D(const Ref<Texture>& page);
    Texture2D(const Ref<Texture>& page, const Rect& part); // in pixels

    double width() const { return part_.width; }
    double height() const { return part_.height; }
    const Ref<Texture>& page() const { return page_; }
    /// From this picture's own 0 to 1 to the page's.
    Point onPage(double u, double v) const;

private:
    Ref<Texture> page_;
    Rect part_;
};
