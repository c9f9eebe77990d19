/*
 * Turns the map asset and its configuration into nodes, and hands them to the battle's QMWorld and
 * sound controller. `init` needs both to have arrived, and the world and sound controller to
 * exist. Part names steer the work: they select textures, transparency and the parts left out, and
 * the world later reads the same names in its collision and shadow tests.
 */
#include "battle/logic/model/scene/QMBattleScene.h"

#include "battle/logic/assets/QMAssetsManager.h"
#include "battle/logic/model/scene/QMWorld.h"
#include "battle/logic/QMBattle.h"
#include "battle/logic/sound/QMBattleSoundController.h"
#include "config/ResourceUrl.h"
#include "config/RoomConfig.h"
#include "hub/QMGameEngine.h"
#include "platform/scene/Lights.h"
#include "platform/scene/Material.h"
#include "platform/scene/Mesh.h"
#include "platform/scene/SkyBox.h"

namespace qm {

QMBattleScene::QMBattleScene(std::string mapName, std::string skyboxName)
    : mapName_(std::move(mapName)), skyboxName_(std::move(skyboxName)) {}
QMBattleScene::~QMBattleScene() = default;

void QMBattleScene::init() {
    debugLine("initing map : " + mapName_);
    const QMAssetsManager& assets = QMAssetsManager::instance();
    const Ref<QMAsset> map = assets.mapAssets.getValue(mapName_);
    const Ref<MapConfig> config = RoomConfig::instance().maps.getValue(mapName_);
    // Checked before anything is added, so a failure here leaves the world without a half-built
    // map.
    if (!map || !config) throw Error("the map " + mapName_ + " has not arrived");
    addMap(*map, *config);
    // A named sky that isn't among the assets gives null, and the battle then simply has no sky.
    makeSkybox(skyboxName_.empty() ? map : assets.skyboxAssets.getValue(skyboxName_));
    addSkybox();
    addLights(*config);
    addSounds(*config);
}

void QMBattleScene::dispose() {
    // This drops the scene's own reference but doesn't take the sky out of the world.
    // `removeSkybox` does nothing afterwards, so it has to be called earlier if it is needed.
    skybox_ = nullptr;
    QMAssetsManager::instance().disposeMap(mapName_);
    QMAssetsManager::instance().disposeNameBoardBitmapTexture();
}

// --- The map -----------------------------------------------------------------------------------------------------

/// The material of a part of the map. Its texture has the part's name; the light map's name ends with "_l".
static Ref<Material> materialOf(const QMAsset& map, const std::string& part) {
    // For example, "wall_t" is transparent, and its light map is looked up as "wall_t_l".
    const bool transparent = part.ends_with("_t");
    const int kind = transparent ? Material::TRANSPARENT_MAP : Material::MAP;
    const Ref<TextureRef> texture = map.texture(part), light = map.texture(part + "_l");
    const Ref<Material> material =
        light ? Material::lightMapped(texture, light, kind) : Material::textured(texture, {}, 1, kind);
    if (transparent) {
        material->opaquePass = false;
        // Alpha goes up to 1, so no texel reaches this threshold.
        material->alphaThreshold = 1.1;
    }
    return material;
}

void QMBattleScene::addMap(const QMAsset& map, const MapConfig& config) {
    const bool survives = QMBattle::getInstance()->getModeIndex() == QMBattle::BATTLE_SURVIVAL;
    auto root = make<Node3D>(map.name);
    for (const Ref<QMModelAsset>& part : map.modelList) {
        // Parts with this prefix belong to survival mode; elsewhere they are neither shown nor
        // solid, since they never enter the world's tree.
        if (part->name.starts_with("shengcun") && !survives) continue;
        const Ref<Material> material = materialOf(map, part->name);
        for (const Ref<Mesh>& mesh : part->modelList) {
            // The material is set on the asset's mesh before cloning, and a mesh whose first
            // surface already has one keeps it.
            if (!mesh->surfaces.empty() && !mesh->surface(0).material) mesh->setMaterial(material);
            // The world gives the nodes it receives a new parent, so it gets clones and the asset
            // keeps its own meshes.
            const Ref<Node3D> clone = mesh->clone();
            // QMWorld filters meshes by name, so each clone must bear the name of its part.
            clone->name = part->name;
            root->addChild(clone);
        }
    }
    QMBattle::getInstance()->world->addMap(root, config.size, config.height);
}

// --- Sky, lights and sounds --------------------------------------------------------------------------------------

void QMBattleScene::makeSkybox(const Ref<QMAsset>& sky) {
    if (!sky) return;
    auto face = [&sky](const char* side) {
        // A missing side gives an empty material instead of stopping the battle.
        const Ref<TextureRef> texture = sky->texture(std::string("skybox_") + side);
        return texture ? Material::textured(texture, {}, 1, 0) : Ref<Material>();
    };
    skybox_ = make<SkyBox>(30000, face("left"), face("right"), face("back"), face("front"), face("bottom"), face("top"),
                           0.001);
    skybox_->name = "skybox";
}

void QMBattleScene::addSkybox() {
    if (skybox_) QMBattle::getInstance()->world->addObject(skybox_);
}
void QMBattleScene::removeSkybox() {
    if (skybox_) QMBattle::getInstance()->world->removeObject(skybox_);
}

// The lights are the configuration's own nodes, not clones. QMWorld::init takes its movable light
// from the configuration too, so for the same map the light it moves is one that was added here.
void QMBattleScene::addLights(const MapConfig& config) {
    auto add = [](const Ref<Node3D>& light, const char* name) {
        light->name = name;
        QMBattle::getInstance()->world->addObject(light);
    };
    if (config.ambient) add(config.ambient, "ambientlight");
    for (const Ref<DirectionalLight>& light : config.directional) add(light, "directionallight");
    for (const Ref<OmniLight>& light : config.omniLights) add(light, "omnilight");
}

void QMBattleScene::addSounds(const MapConfig& config) {
    const Ref<QMBattleSoundController>& sounds = QMBattle::getInstance()->soundController;
    const std::string folder = ResourceUrl::ambientSound();
    for (const MapConfig::AmbientSoundConf& sound : config.getAmbientSoundConf())
        if (!sound.src.empty()) sounds->addAmbientSound(folder + sound.src, sound.volume);
    for (const MapConfig::ItemSoundConf& sound : config.getItemSoundConf())
        if (!sound.src.empty())
            sounds->addMapItemSound(folder + sound.src, Vector3{sound.x, sound.y, sound.z}, sound.volume, sound.scale);
}

} // namespace qm
