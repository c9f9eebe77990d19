#pragma once
#include "platform/gpu/Bitmap.h"
#include "platform/render/View3D.h"

class Camera;

namespace demo {

/// Draws into a picture: both halves of the engine in one thread, as the lobby has them.
class Drawing {
public:
    Drawing(int width, int height) : width_(width), height_(height), view_(make<View3D>(width, height)) {}
    /// What is exactly black is ground.
    Ref<Bitmap> draw(Camera& camera);

private:
    int width_, height_;
    Ref<View3D> view_;
    Ref<ByteArray> data_ = make<ByteArray>();
};

} // namespace demo
