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

/// Renders the draw data of a `Camera` to the GPU stage's back buffer. In each frame, battles call `present`, which
/// shows the previous frame, then `decodeToRender`, `renderPrepare` and `render`.
class View3D : public Object {
public:
    View3D(int width, int height) : width(width), height(height) {}
    int width, height; // pixels

    /// Reads the draw data at the current position of `frame` and moves the position past it. Skips invalid draw calls.
    /// If the frame has no draw data, the view becomes empty. Throws `RangeError` if the draw data is cut off.
    void decodeToRender(ByteArray& frame);
    /// Resizes the stage's back buffer to this view, clears it and resets the scissor rectangle.
    void renderPrepare(GpuStage& stage);
    /// Draws the frame. Skips draw calls whose geometry, program or texture hasn't arrived yet. Draws nothing without a
    /// GPU context.
    void render();
    /// Whether the last frame was drawn without skipping any draw call.
    bool isWhole() const { return whole_; }
    void present();
    /// Copies the back buffer, up to the bitmap's size. Only empty background is exactly 0xFF000000, so callers can
    /// make it transparent.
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
