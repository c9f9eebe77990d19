/*
 * Draws seven small figures, sets them side by side in one picture and checks their shapes. Each
 * Preview has a tree, a camera and a Drawing of its own; render() turns the figure, moves it on by
 * one step and gives back a bitmap, whose black ground is made clear before it is laid on the
 * strip. The seventh repeats the sixth's pose with a black body, so a difference in shape would
 * show that dark parts were taken for ground.
 */
#include "platform/display/testing/Png.h"
#include "platform/loop/Clock.h"
#include "platform/scene/Camera.h"
#include "platform/scene/Material.h"
#include "tools/engine-demo/Demo.h"
#include "tools/engine-demo/Drawing.h"
#include "tools/engine-demo/Figure.h"
#include "tools/engine-demo/RenderSide.h"
#include "tools/engine-demo/Stock.h"

#include <numbers>

namespace demo {

// Opaque black. A pixel of the figure with exactly this value would be cleared along with the
// ground.
constexpr uint32_t GROUND = 0xFF000000;

/// A figure in the lobby.
class Preview {
public:
    static constexpr int WIDTH = 140, HEIGHT = 260;

    Preview() {
        figure_ = Figure::seenByOthers(look, Material::textured(picture("weapon")));
        figure_->play(figure_->root->find("shangbanshen").as<Skin>(), "showUpAnim_weaponAnim3", "daiji");
        figure_->play(figure_->root->find("xiabanshen").as<Skin>(), "showLowAnim", "daiji");
        figure_->root->z = -110;
        turned_->addChild(figure_->root);
        tree_->addChild(turned_), tree_->addChild(camera_);
        camera_->near = 0.1, camera_->far = 2000;
        camera_->orthographic = true;
        // Both sides shrink by the same 0.9, to 126 by 234, so the proportions of the bitmap are
        // kept.
        camera_->viewWidth = WIDTH * 0.9, camera_->viewHeight = HEIGHT * 0.9;
        camera_->x = 170, camera_->y = 10;
        camera_->lookAt(0, 10, 0);
    }

    Ref<Bitmap> render(double turn) {
        turned_->rotationZ = turn;
        figure_->step();
        return drawing_.draw(*camera_);
    }

    // Shared with the figure, so the caller can still change its colour after the figure is built.
    // The weapon has a material of its own.
    Ref<Material> look = Material::textured(picture("body"));

private:
    Ref<Node3D> tree_ = make<Node3D>(), turned_ = make<Node3D>();
    Ref<Camera> camera_ = make<Camera>();
    Ref<Figure> figure_;
    Drawing drawing_{WIDTH, HEIGHT};
};

void showPreviews(const std::string& folder) {
    StepClock clock;
    std::vector<std::unique_ptr<Preview>> previews;
    for (int i = 0; i < 7; ++i) previews.push_back(std::make_unique<Preview>());
    previews[6]->look->multiply = {0, 0, 0, 1};

    Bitmap all(7 * Preview::WIDTH, Preview::HEIGHT, true, 0xFF35506B);
    std::vector<std::vector<uint32_t>> shapes; // of the last two, in the same pose
    for (int i = 0; i < 7; ++i) {
        // Grows by 0.5 from a quarter turn back and stops at the sixth: 5 and 6 both give about
        // 0.93.
        double turn = -std::numbers::pi / 2 + std::min(i, 5) * 0.5;
        Ref<Bitmap> picture = previews[static_cast<size_t>(i)]->render(turn);
        picture->replace(GROUND, 0);
        all.copy(*picture, picture->bounds(), {i * double(Preview::WIDTH), 0}, true);
        std::vector<uint32_t>& shape = shapes.emplace_back();
        // Keeps the alpha byte only: 0 where the ground was cleared and 0xFF where the figure is
        // solid, so colour does not count in the comparison.
        for (uint32_t pixel : picture->pixels()) shape.push_back(pixel >> 24);
    }
    savePng(all, folder + "5-previews.png");
    check(std::ranges::count(shapes[5], 0xFFU) > 4000, "a figure fills its preview");
    check(shapes[5] == shapes[6], "a black one has no holes");
    check(shapes[0] != shapes[1], "they turn");
}

} // namespace demo
