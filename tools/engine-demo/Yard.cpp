#include "platform/gpu/Bitmap.h"
#include "platform/scene/Geometry.h"
#include "platform/scene/Mesh.h"
#include "tools/engine-demo/Demo.h"
#include "tools/engine-demo/RenderSide.h"
#include "tools/engine-demo/Scene.h"

#include <numbers>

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
    Yard() {
        camera->x = 300, camera->y = -500, camera->z = 160;
        camera->lookAt(0, 0, 80);
        Ref<Mesh> mesh = make<Mesh>(box(100));
        mesh->setMaterial(Material::textured(picture("checker")));
        root->addChild(mesh);
        showMark({-120, 60, 130});
    }
};

Ref<Scene> yardScene() { return make<Yard>(); }

const std::map<std::string, Ref<TextureResource>>& pictures() {
    static std::map<std::string, Ref<TextureResource>> all;
    if (all.empty()) {
        Bitmap checker(64, 64);
        for (int y = 0; y < 64; ++y)
            for (int x = 0; x < 64; ++x)
                checker.setPixel(x, y, x < 16 && y < 16 ? 0xFFFF0000 : (x / 16 + y / 16) % 2 ? 0xFFFFFFFF : 0xFF4060A0);
        for (const char* name : {"checker", "dankeng", "blood1", "blood2", "laser", "grenadeRibbon", "painting010",
                                 "particleEffect", "particleEffectOp"})
            all[name] = make<TextureResource>(checker);
        all["clear"] = make<TextureResource>(Bitmap(1, 1));
    }
    return all;
}

void showYard(const std::string& folder) {
    RenderSide side("yard");
    side.run(5);
    Point mark = side.markOnScreen();
    Ref<Bitmap> picture = side.shot(folder + "1-yard.png");
    check(picture->pixel(toInt32(mark.x), toInt32(mark.y)) == 0xFFFF00FF, "the mark lies where the HUD seeks it");
    check(picture->pixel(toInt32(mark.x) + 12, toInt32(mark.y)) != 0xFFFF00FF, "and nowhere else");
}
