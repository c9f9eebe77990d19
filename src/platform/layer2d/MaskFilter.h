#pragma once
#include "platform/layer2d/Texture2D.h"

/// Shows a sprite only where the mask's picture has alpha.
struct MaskFilter {
    MaskFilter() = default;
    explicit MaskFilter(const Ref<Texture2D>& mask) : texture(mask) {}
    Ref<Texture2D> texture; // a whole one, no part; empty: everything shows
};
