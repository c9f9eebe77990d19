#pragma once
#include "platform/core/Geometry.h"
#include "platform/core/Ref.h"

#include <memory>
#include <vector>

class Bitmap;
class Texture;
struct AtlasPage;

/// A region of a shared texture. Freed when this object is destroyed.
class AtlasSlot : public Object {
public:
    ~AtlasSlot() override;
    Ref<Texture> texture;
    int x = 0, y = 0, width = 0, height = 0;
    uint32_t version = 0; // the version of the bitmap whose pixels it holds

    /// Uploads the bitmap's pixels. Its edge pixels are repeated around it, so that neighbouring regions don't shine
    /// through at the edges when it is stretched.
    void update(const Bitmap& bitmap);
    /// Converts a part of this region to texture coordinates.
    Rect part(double fromX, double fromY, double partWidth, double partHeight) const;

private:
    friend class Atlas;
    std::shared_ptr<AtlasPage> page; // null if the region has a texture of its own
};

/// Packs small rasters and pictures onto a few textures, the pages, so that they are drawn in one batch. Large ones get
/// their own texture.
class Atlas {
public:
    static Atlas& instance();
    Atlas();
    ~Atlas();

    /// Reserves a transparent region, surrounded by one transparent pixel.
    Ref<AtlasSlot> place(int width, int height);
    int pages() const { return static_cast<int>(pages_.size()); }

private:
    std::vector<std::shared_ptr<AtlasPage>> pages_;
};
