#pragma once
#include "platform/core/Geometry.h"
#include "platform/core/Ref.h"

#include <memory>
#include <vector>

class Bitmap;
class Texture;
struct AtlasPage;

/// A place for pixels on a texture that others share; free again when it goes.
class AtlasSlot : public Object {
public:
    ~AtlasSlot() override;
    Ref<Texture> texture;
    int x = 0, y = 0, width = 0, height = 0;
    uint32_t version = 0; // of the bitmap whose pixels it holds

    /// Takes the bitmap's pixels; those at the edges also go around it, so that nothing else shines in when stretched.
    void update(const Bitmap& bitmap);
    /// This part of the place as a share of the texture.
    Rect part(double fromX, double fromY, double partWidth, double partHeight) const;

private:
    friend class Atlas;
    std::shared_ptr<AtlasPage> page; // none for a texture of its own
};

/// Packs small rasters and pictures onto a few pages, so that they are drawn in one batch. Large ones get a texture of
/// their own.
class Atlas {
public:
    static Atlas& instance();
    Atlas();
    ~Atlas();

    /// Transparent at first, with a transparent edge of one pixel around it.
    Ref<AtlasSlot> place(int width, int height);
    int pages() const { return static_cast<int>(pages_.size()); }

private:
    std::vector<std::shared_ptr<AtlasPage>> pages_;
};
