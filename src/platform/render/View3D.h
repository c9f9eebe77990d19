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

/// Draws what a camera of the scene half wrote into the back picture of the GPU stage. In a battle the order is `present`
/// (the picture of the pass before), `decodeToRender`, `renderPrepare`, `render`.
class View3D : public Object {
public:
    View3D(int width, int height) : width(width), height(height) {}
    int width, height; // pixels

    /// Takes the draw data at the bytes' position, which then stands behind it whatever it held. A frame without any
    /// leaves the position alone. Throws `RangeError` when the bytes end within the data.
    void decodeToRender(ByteArray& frame);
    /// Fits the stage's back picture to this view and clears it whole; a limit of the drawing is lifted.
    void renderPrepare(GpuStage& stage);
    /// What names an unknown thing is left out, for that may still be on its way. Without a GPU context nothing is drawn.
    void render();
    /// Whether nothing was left out of the last picture.
    bool isWhole() const { return whole_; }
    void present();
    /// The back picture as far as the bitmap reaches: the ground is exactly 0xFF000000, what was drawn never is.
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
