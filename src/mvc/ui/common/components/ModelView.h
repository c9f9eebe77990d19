#pragma once
#include "platform/display/tree/Sprite.h"

class Bitmap;
class Picture;

namespace qm {

class Model3DViewUtil;

/// Shows a figure or a weapon live, without a ground, as sharp as the window however the lobby is scaled. Its lengths
/// are those of the smaller lobby: it is `places::SCALE` times as large on the screen. While there is nothing to show a
/// loading clip turns in its middle. During battles, which need the GPU for themselves, it stands still.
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
    double rotZ;                      // radians; begins with the side that is to be seen
    bool running = true;              // else the last picture stays

    /// Above 0: that many pictures are made and then repeated, until this is called again.
    void record(int frames);

    Rect ownBounds() const override { return size_; }
    bool ownHit(Point) const override { return false; }
    void advance() override;

private:
    bool render();
    double pixelScale() const; // window pixels per unit of the view's own lengths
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
