#pragma once
#include "platform/display/tree/Sprite.h"

class Bitmap;
class Picture;

namespace qm {

class Model3DViewUtil;

/// Shows a character or a weapon live, on a transparent background, and sharp at every scale of the lobby. `width` and
/// `height` are meant for a lobby of 1280 x 720, and are enlarged by `places::SCALE`. While there is nothing to show, a
/// loading animation turns in the middle. During battles, which need the GPU for themselves, the picture stands still.
///
///     auto figure = make<ModelView>(Model3DViewUtil::CHARACTER, "2501", 273, 434, 150, 0.55);
///     figure->model->setChaWeaponId("305");
class ModelView : public Sprite {
public:
    /// The parameters are those of `Model3DViewUtil::init`; weapons ignore `viewScale`, as their kind determines it.
    ModelView(int32_t type, const std::string& id, int32_t width, int32_t height, double cameraDist,
              double viewScale = 0.5);
    ~ModelView() override;

    const Ref<Model3DViewUtil> model; // changes show in the next frame
    double rotZ;                      // rotation in radians; the constructor sets the usual viewing angle
    bool running = true;              // if false, the last picture stays

    /// If `frames` is above 0, renders that many pictures and then repeats them, until the next call.
    void record(int frames);

    Rect ownBounds() const override { return size_; }
    bool ownHit(Point) const override { return false; }
    void advance() override;

private:
    bool render();
    double pixelScale() const; // window pixels per unit of the view's own coordinates
    int32_t fineness() const;
    void show(const Ref<Bitmap>& picture);
    void showLoading(bool on);

    Rect size_;
    Ref<Picture> picture_;
    Ref<DisplayObject> loading_;
    int frames_ = 0;
    size_t next_ = 0;
    std::vector<Ref<Bitmap>> recorded_;
};

} // namespace qm
