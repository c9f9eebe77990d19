#pragma once
#include "platform/core/Ref.h"
#include "platform/scene/DrawData.h"

#include <span>
#include <vector>

class Bitmap;
class ByteArray;
class GpuContext;
class GpuStage;
class Target;

/// Draws frames, as `Camera::writeDrawData` writes them, into the back buffer of the GPU stage. Battles call `present`
/// (for the frame before), `decodeToRender`, `renderPrepare` and `render`, in this order.
class View3D : public Object {
public:
    View3D(int width, int height) : width(width), height(height) {}
    int width, height; // pixels

    /// Reads the draw data at the position of `frame`, and moves the position behind it, even if its units are invalid.
    /// Without draw data there, the view becomes empty. Throws `RangeError` if the bytes end within the data.
    void decodeToRender(ByteArray& frame);
    /// Resizes the stage's back buffer to this view, clears it and resets the scissor rectangle.
    void renderPrepare(GpuStage& stage);
    /// Draws the frame. Skips draw calls whose geometry, program or texture hasn't arrived yet. Draws nothing without a
    /// GPU context.
    void render();
    /// Whether the last frame was drawn without skipping any draw call.
    bool isWhole() const { return whole_; }
    void present();
    /// Copies the back buffer, up to the bitmap's size. The empty background is exactly 0xFF000000; drawn pixels never
    /// are.
    void copyTo(Bitmap& bitmap);

private:
    void clear();
    void take(std::span<const uint8_t> data);
    const float* vectorsOf(const DrawData::Unit& unit) const { return &numbers_[unit.first]; }
    bool draw(const DrawData::Unit& unit, Target& target, const GpuContext& context);

    WeakRef<GpuContext> context_;
    DrawData::Header header_;
    std::vector<DrawData::Unit> units_;
    std::vector<float> numbers_;
    bool whole_ = true;
};
