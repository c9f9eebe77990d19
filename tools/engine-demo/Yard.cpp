/*
 * Builds a scene from the stocked map, with its sky, a magenta mark and a figure that walks and
 * fires, and checks how it comes out on the screen. The base constructor ties the camera to the
 * size of the render side's view; `Yard` then adds the rest in its constructor, and `step` moves
 * the figures on. `showYard` lets each of two scenes run for ten steps, and compares the pixel
 * where the mark is expected with the mark's colour.
 */
#include "platform/gpu/Bitmap.h"
#include "platform/scene/effects/StaticSprite.h"
#include "platform/scene/SkyBox.h"
#include "tools/engine-demo/Demo.h"
#include "tools/engine-demo/Figure.h"
#include "tools/engine-demo/RenderSide.h"
#include "tools/engine-demo/Scene.h"
#include "tools/engine-demo/Stock.h"

#include <numbers>

namespace demo {

Scene::Scene() {
    camera->viewWidth = RenderSide::WIDTH, camera->viewHeight = RenderSide::HEIGHT;
    root->addChild(camera);
}

void Scene::showMark(const Vector3& place) {
    Ref<Mesh> mesh = make<Box3D>(6, 6, 6);
    mesh->setMaterial(Material::filled(0xFF00FF));
    mesh->setPosition(place);
    // Box and mark share one point, so the box is drawn exactly where the mark is sought later.
    mark = place;
    root->addChild(mesh);
}

/// Parts by name, each with its texture, most with a light map; those that end in "_t" are seen through.
void addMap(Node3D& root) {
    for (const auto& [name, bytes] : Stock::instance().models.members()) {
        // Figures, clips and effects lie in the same record; the prefix picks out the map's parts.
        if (!name.starts_with("map/") || name.starts_with("map/shengcun")) continue; // shutters of another mode
        // A model's name is its texture's name as well: "map/wall" would take the texture
        // "map/wall" and the light map "map/wall_l". If the latter has the id 0, the part is drawn
        // with its texture alone.
        Ref<TextureRef> texture = picture(name), light = picture(name + "_l");
        int kind = name.ends_with("_t") ? Material::TRANSPARENT_MAP : Material::MAP;
        Ref<Material> material =
            light->id != 0 ? Material::lightMapped(texture, light, kind) : Material::textured(texture, {}, 1, kind);
        if (kind == Material::TRANSPARENT_MAP) material->opaquePass = false, material->alphaThreshold = 1.1;
        for (const Ref<Node3D>& object : model(name, material)) root.addChild(object);
    }
    auto sky = [](const char* face) { return Material::textured(picture(std::string("skybox_") + face), {}, 0); };
    root.addChild(
        make<SkyBox>(30000, sky("left"), sky("right"), sky("back"), sky("front"), sky("bottom"), sky("top"), 0.001));
    addDaylight(root);
}

class Yard : public Scene {
public:
    explicit Yard(bool firstPerson) {
        addMap(*root);
        camera->x = 1180, camera->y = 470, camera->z = 150;
        camera->lookAt(1040, 800, 95);
        // Must follow `lookAt`, as the arms copy the camera's place and angles once, here.
        if (firstPerson) takeGun();
        showMark({900, 780, 130});
        walker_ = Figure::seenByOthers(Material::vertexLit(picture("body"), Material::BODY),
                                       Material::vertexLit(picture("weapon"), Material::BODY_WEAPON));
        // The two skins of the figure each play a clip of their own, from different sets of
        // movements.
        walker_->play(walker_->root->find("xiabanshen").as<Skin>(), "tpLowAnim", "zhanliqianpao");
        walker_->play(walker_->root->find("shangbanshen").as<Skin>(), "tpUpAnim1_bq", "kaiqiang");
        walker_->fire();
        walker_->root->x = 1040, walker_->root->y = 720;
        root->addChild(walker_->root);
    }
    void step() override {
        walker_->step();
        if (arms_) arms_->step();
    }

private:
    /// What who looks has in his hands: modelled for an eye 158 above the ground.
    void takeGun() {
        arms_ = Figure::seenByHimself(Material::vertexLit(picture("arms"), Material::ARMS),
                                      Material::vertexLit(picture("weapon"), Material::WEAPON_IN_HAND));
        Node3D& arms = *arms_->root;
        // A camera with a rotationX of -π/2 gives 0 here, so the arms tilt just by what the camera
        // departs from that angle.
        Transform lookingUp = Pose{.rotationX = camera->rotationX + std::numbers::pi / 2}.toTransform();
        Transform place =
            Pose{.x = camera->x, .y = camera->y, .z = camera->z, .rotationZ = camera->rotationZ}.toTransform();
        Transform behind = Pose{.z = -158, .rotationZ = std::numbers::pi}.toTransform(); // figures look along -y
        // Read the product from right to left. The model is lowered first, so that an eye at z 158
        // comes to 0, and given half a turn; then it tilts about that eye, and last it turns and
        // moves to the camera. Tilting before lowering would swing it about its feet.
        arms.setTransform(place * lookingUp * behind);
        root->addChild(arms_->root);
    }
    Ref<Figure> walker_, arms_;
};

Ref<Scene> yardScene(bool firstPerson) { return make<Yard>(firstPerson); }

void showYard(const std::string& folder) {
    for (const char* name : {"yard", "first-person"}) {
        RenderSide side(name);
        side.run(10);
        Point mark = side.markOnScreen();
        Ref<Bitmap> picture = side.shot(folder + "1-" + name + ".png");
        check(picture->pixel(toInt32(mark.x), toInt32(mark.y)) == 0xFFFF00FF, "the mark lies where the HUD seeks it");
        // Twelve pixels aside, the small box must have ended. A picture that is magenta all over
        // passes the check above but fails here.
        check(picture->pixel(toInt32(mark.x) + 12, toInt32(mark.y)) != 0xFFFF00FF, "and nowhere else");
    }
}

} // namespace demo
