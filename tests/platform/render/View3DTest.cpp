#include "Studio.h"

#include "platform/scene/Lights.h"

#include <gmock/gmock.h>

#include <numbers>

TEST(View3D, DrawsAScene) {
    Studio studio;
    studio.camera->x = 60, studio.camera->y = -300, studio.camera->z = 120;
    studio.camera->lookAt(0, 0, 0);
    Ref<Mesh> box = studio.add(make<Mesh>(boxOf(100)), -40);
    box->setMaterial(Material::vertexLit(studio.texture(chequered(4, 0xFFFFFFFF, 0xFF3060C0)), Material::BODY));
    box->rotationZ = 0.5;
    Ref<Mesh> quad = studio.add(make<Mesh>(quadOf(120, 80)), 60, -60);
    quad->setMaterial(Material::textured(studio.texture(chequered(6, 0xFFC02020, 0x00000000)), {}, 0.7));
    studio.add(make<AmbientLight>(0xFFFFFF, 0.4));
    Ref<DirectionalLight> sun = studio.add(make<DirectionalLight>(0xFFFFFF, 0.8));
    sun->lookAt(-1, 1, -1.5);
    studio.shoot("first");
}
