#include "platform/gpu/Bitmap.h"
#include "platform/scene/Geometry.h"
#include "platform/scene/Lights.h"
#include "platform/scene/effects/Sprite3D.h"
#include "tools/engine-demo/Demo.h"
#include "tools/engine-demo/Figure.h"
#include "tools/engine-demo/RenderSide.h"
#include "tools/engine-demo/Scene.h"
#include "tools/engine-demo/Stock.h"

#include <numbers>

namespace demo {

static Ref<Geometry> box(double size) {
    std::vector<float> positions, uvs;
    std::vector<uint32_t> indices;
    for (int axis = 0; axis < 3; ++axis)
        for (double side : {-1.0, 1.0}) {
            uint32_t first = static_cast<uint32_t>(positions.size() / 3);
            for (auto [u, v] : {std::pair{-1.0, -1.0}, {1.0, -1.0}, {-1.0, 1.0}, {1.0, 1.0}}) {
                double corner[3];
                corner[axis] = side, corner[(axis + 1) % 3] = u * side, corner[(axis + 2) % 3] = v;
                for (double part : corner) positions.push_back(static_cast<float>(part * size / 2));
                uvs.push_back(static_cast<float>(u / 2 + 0.5)), uvs.push_back(static_cast<float>(0.5 - v / 2));
            }
            for (uint32_t i : {0U, 1U, 2U, 2U, 1U, 3U}) indices.push_back(first + i);
        }
    Ref<Geometry> geometry = make<Geometry>(std::move(indices));
    geometry->addStream(VertexInput3D::position, 3, std::move(positions));
    geometry->addStream(VertexInput3D::uv, 2, std::move(uvs));
    geometry->requestUpload();
    return geometry;
}

Scene::Scene() {
    camera->viewWidth = RenderSide::WIDTH, camera->viewHeight = RenderSide::HEIGHT;
    root->addChild(camera);
}

void Scene::showMark(const Vector3& place) {
    Ref<Mesh> mesh = make<Mesh>(box(6));
    mesh->setMaterial(Material::filled(0xFF00FF));
    mesh->x = place.x, mesh->y = place.y, mesh->z = place.z;
    mark = place;
    root->addChild(mesh);
}

class Yard : public Scene {
public:
    explicit Yard(bool firstPerson) {
        camera->x = 130, camera->y = -260, camera->z = 150;
        camera->lookAt(0, 0, 95);
        if (firstPerson) takeGun();
        Ref<Plane> ground = make<Plane>(1000, 1000);
        ground->setMaterial(Material::textured(picture("checker")));
        root->addChild(ground);
        showMark({-120, 60, 130});
        Ref<DirectionalLight> sun = make<DirectionalLight>(0xFFF1D6, 0.8);
        sun->lookAt(-600, 400, -1400);
        root->addChild(sun), root->addChild(make<AmbientLight>(0xFFF1D6, 0.55));

        walker_ = Figure::seenByOthers(Material::vertexLit(picture("body"), Material::BODY),
                                       Material::vertexLit(picture("weapon"), Material::BODY_WEAPON));
        walker_->play(walker_->root->find("xiabanshen").as<Skin>(), "tpLowAnim", "zhanliqianpao");
        walker_->play(walker_->root->find("shangbanshen").as<Skin>(), "tpUpAnim1_bq", "pao");
        root->addChild(walker_->root);
    }
    void step() override {
        walker_->step();
        if (arms_) arms_->step();
    }

private:
    /// What who looks has in his hands: modelled for an eye 158 above the ground.
    void takeGun() {
        arms_ = Figure::seenByHimself(Material::vertexLit(picture("body"), Material::ARMS),
                                      Material::vertexLit(picture("weapon"), Material::WEAPON_IN_HAND));
        Node3D& arms = *arms_->root;
        Transform lookingUp = Pose{.rotationX = camera->rotationX + std::numbers::pi / 2}.toTransform();
        Transform place =
            Pose{.x = camera->x, .y = camera->y, .z = camera->z, .rotationZ = camera->rotationZ}.toTransform();
        Transform behind = Pose{.z = -158, .rotationZ = std::numbers::pi}.toTransform(); // figures look along -y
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
        check(picture->pixel(toInt32(mark.x) + 12, toInt32(mark.y)) != 0xFFFF00FF, "and nowhere else");
    }
}

} // namespace demo
