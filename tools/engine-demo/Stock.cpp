#include "tools/engine-demo/Stock.h"

#include "platform/core/PerWorker.h"
#include "platform/gpu/Bitmap.h"
#include "platform/render/TextureResource.h"
#include "platform/scene/Geometry.h"
#include "platform/scene/Material.h"
#include "platform/scene/Mesh.h"
#include "platform/scene/parsers/ModelParser.h"
#include "tools/models/Models.h"

namespace demo {

Stock& Stock::instance() { return perWorker<Stock>(); }

void Stock::addTexture(const std::string& name, const Pixels& pixels) {
    Ref<TextureResource> texture = make<TextureResource>(Bitmap(pixels));
    held_.push_back(texture);
    textures.set(name, texture->id());
}

void Stock::addModel(const std::string& name, const std::string& bytes) {
    if (bytes.empty()) throw Error("there is no model " + name);
    models.set(name, make<ByteArray>(std::string_view(bytes)));
}

void Stock::addPeople() {
    Models people("content/models");
    for (const char* part : {"tp_up", "tp_low", "fp1", "fp2"})
        addModel(part, people.model("nan_lieying", std::string("ct_") + part));
    for (const char* clips :
         {"tpUpAnim1_bq", "tpLowAnim", "fpAnim1_bq", "fpAnim2_bq", "showUpAnim_weaponAnim3", "showLowAnim"})
        addModel(clips, people.model("", clips));
    addModel("weapon_tp", people.model("weapon.rifle", "weapon.rifle_tp"));
    addModel("weapon_fp", people.model("weapon.rifle", "weapon.rifle_fp"));
    addTexture("body", people.texture("nan_lieying_material", "ct_tp_nan_lieying"));
    addTexture("weapon", people.texture("weapon.rifle_material", "weapon.rifle"));
}

void Stock::fill() {
    addPeople();
    Pixels checker{64, 64, std::vector<uint32_t>(64 * 64)};
    for (size_t i = 0; i < checker.argb.size(); ++i)
        checker.argb[i] = (i / 16 + i / 1024) % 2 ? 0xFFB0B8A0 : 0xFF90987F;
    for (const char* name : {"checker", "dankeng", "blood1", "blood2", "laser", "grenadeRibbon", "painting010",
                             "particleEffect", "particleEffectOp"})
        addTexture(name, checker);
    addTexture("clear", {1, 1, {0}});
}

Ref<TextureRef> picture(const std::string& name) {
    return make<TextureRef>(Stock::instance().textures[name].toInt32());
}

std::vector<Ref<Node3D>> model(const std::string& name, const Ref<Material>& material) {
    ModelParser parser;
    parser.parse(Stock::instance().models[name].bytes());
    for (const Ref<Node3D>& object : parser.objects())
        if (Ref<Mesh> mesh = object.as<Mesh>()) {
            mesh->setMaterial(material);
            mesh->geometry->requestUpload();
        }
    return parser.objects();
}

} // namespace demo
