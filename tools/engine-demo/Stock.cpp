/*
 * Fills a per-worker store with what a battle needs and turns its entries back into scene objects.
 * Models and movements are kept as bytes; of a texture, the record holds just the id, while the
 * store keeps the resource itself. Everything is found again by name, through `picture` and
 * `model`, so the store must be filled before a scene is built from it. Parts of a map carry the
 * prefix "map/", which sets them apart from the figures and effects in the same records.
 */
#include "tools/engine-demo/Stock.h"

#include "platform/core/PerWorker.h"
#include "platform/gpu/Bitmap.h"
#include "platform/render/TextureResource.h"
#include "platform/scene/Geometry.h"
#include "platform/scene/Material.h"
#include "platform/scene/Mesh.h"
#include "platform/scene/parsers/ModelParser.h"
#include "tools/content/lettersOf.h"
#include "tools/models/EffectPictures.h"
#include "tools/models/Models.h"
#include "tools/models/Particles.h"
#include "tools/models/Scenery.h"
#include "tools/models/sideBySide.h"

namespace demo {

Stock& Stock::instance() { return perWorker<Stock>(); }

void Stock::addTexture(const std::string& name, const Pixels& pixels) {
    // An empty picture stops the filling at once and names the culprit, so no id is recorded for
    // it.
    if (pixels.argb.empty()) throw Error("there is no picture " + name);
    Ref<TextureResource> texture = make<TextureResource>(Bitmap(pixels));
    // The record gets a bare number, so this reference is what keeps the texture alive for as long
    // as the store.
    held_.push_back(texture);
    textures.set(name, texture->id());
}

void Stock::addModel(const std::string& name, const std::string& bytes) {
    if (bytes.empty()) throw Error("there is no model " + name);
    models.set(name, make<ByteArray>(std::string_view(bytes)));
}

void Stock::addPeople() {
    Models people("content/models");
    // The file's prefix is dropped from the key: "ct_tp_up" is stored as "tp_up".
    for (const char* part : {"tp_up", "tp_low", "fp1", "fp2"})
        addModel(part, people.model("nan_lieying", std::string("ct_") + part));
    for (const char* clips :
         {"tpUpAnim1_bq", "tpLowAnim", "fpAnim1_bq", "fpAnim2_bq", "showUpAnim_weaponAnim3", "showLowAnim"})
        addModel(clips, people.model("", clips));
    addModel("weapon_tp", people.model("weapon.rifle", "weapon.rifle_tp"));
    addModel("weapon_fp", people.model("weapon.rifle", "weapon.rifle_fp"));
    addTexture("body", people.texture("nan_lieying_material", "ct_tp_nan_lieying"));
    addTexture("arms", people.texture("nan_lieying_material", "ct_fp_nan_lieying"));
    addTexture("weapon", people.texture("weapon.rifle_material", "weapon.rifle"));
}

void Stock::addMap(const std::string& map, const std::string& sky) {
    const Scenery scenery("content/models", lettersOf);
    for (const std::string& part : scenery.parts(map)) addModel("map/" + part, scenery.part(map, part));
    const std::vector<std::string> names = scenery.textures(map);
    // Sized beforehand because the callback assigns by index. The shared records are written in
    // the plain loop afterwards, in the order of the names.
    std::vector<Pixels> pictures(names.size());
    sideBySide(names.size(), [&](size_t i) { pictures[i] = scenery.texture(map, names[i]); });
    for (size_t i = 0; i < names.size(); ++i) addTexture("map/" + names[i], pictures[i]);
    for (const char* side : {"left", "right", "back", "front", "bottom", "top"}) {
        const std::string face = std::string("skybox_") + side;
        addTexture(face, sky.empty() ? scenery.texture(map, face) : scenery.sky(sky, face));
    }
}

void Stock::addEffects() {
    const Scenery scenery("content/models");
    addModel("texiao1_tp", scenery.effect("texiao1_tp"));
    for (const char* name : {"dankeng", "blood1", "blood2", "laser", "grenadeRibbon", "nameplateBlood",
                             "buqiangtexiao1", "buqiangtexiao2", "buqiangtexiao3", "buqiangtexiao1_fp"})
        addTexture(name, effectPicture(name));
    addTexture("paint", paintPicture("painting010"));
    addTexture("particleEffect", particlePicture(false)), addTexture("particleEffectOp", particlePicture(true));
    // A single pixel with ARGB 0, whose alpha is therefore zero.
    addTexture("clear", {1, 1, {0}});
}

void Stock::fill() {
    addPeople();
    addMap("gongdi", "qingkong");
    addEffects();
}

Ref<TextureRef> picture(const std::string& name) {
    // A caller may ask for a name that was not stored: the yard's `addMap` does so for light maps,
    // and takes the id 0 to mean there is none.
    return make<TextureRef>(Stock::instance().textures[name].toInt32());
}

Ref<Material> effectMaterial(const std::string& texture) {
    Ref<Material> material = Material::textured(picture(texture), {}, 1, Material::EFFECT);
    // Alpha ends at 1, so no pixel reaches this threshold. See-through parts of a map get the same
    // two settings.
    material->opaquePass = false, material->alphaThreshold = 1.1;
    return material;
}

// Parses the stored bytes anew on each call, so a caller can place and dress the result without
// touching that of another call. Objects that are no meshes are returned too, but get neither
// material nor upload.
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
