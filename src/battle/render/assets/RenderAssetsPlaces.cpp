// Maps and their skies.
#include "battle/protocol/LogicCmdBundle.h"
#include "battle/protocol/LogicCtrlCmd.h"
#include "battle/protocol/LogicCtrlCmdData.h"
#include "battle/render/assets/QMRenderAssetsManager.h"
#include "config/RoomConfig.h"
#include "hub/QMGameEngine.h"
#include "loading/LoadManager.h"
#include "platform/render/TextureResource.h"

namespace qm {

// The loader is dropped only after `readMap`, which still takes models and textures out of it. By
// then the textures are held by the asset in `mapAssets`, and the models are in the message to the
// logic worker.
void QMRenderAssetsManager::parseMap(const Ref<MapConfig>& map) {
    readMap(*map, _mapLoader);
    LoadManager::removeLoader(map->key);
    _mapLoader = {};
}

/// The map lies in the same package as everything else of the training course.
void QMRenderAssetsManager::parseTrainMap() {
    readMap(*RoomConfig::instance().maps.getValue("xinshouyindao"), _loader);
}

// Fills two results from one pass: an asset that stays here in `mapAssets`, and a message that
// tells the logic worker the models and texture ids.
void QMRenderAssetsManager::readMap(const MapConfig& map, const Ref<BulkLoader>& loader) {
    auto data = make<MapInitData>();
    data->name = map.key;
    auto asset = make<QMRenderAsset>(map.key);
    for (const std::string& name : map.models) {
        data->modelNames.push(name);
        data->models.push(getModel(loader, map.key, map.key, name));
    }
    for (const std::string& name : map.materials) {
        const Ref<TextureResource> texture = readTexture(loader, map.key + "_material", map.key + "_material", name);
        // A missing texture is left out of both lists, so `materialNames` and `materialIDs` keep
        // matching by index.
        if (!texture) continue;
        asset->parserATFMaterials(name, texture);
        data->materialNames.push(name);
        data->materialIDs.push(texture->id());
    }
    mapAssets.push(map.key, asset);
    send(LogicCtrlCmd::TYPE_MAP_INIT_DATA, data);
    if (map.skyboxConfig) parseSkybox(*map.skyboxConfig);
}

// The faces come from `_skyboxLoader` even if the map itself was read from `_loader`, so the sky
// must have finished loading before its map is parsed.
void QMRenderAssetsManager::parseSkybox(const SkyboxConfig& skybox) {
    auto data = make<SkyboxInitData>();
    data->name = skybox.key;
    auto asset = make<QMRenderAsset>(skybox.key);
    for (const std::string& face : skybox.skyboxes) {
        const Ref<TextureResource> texture = readTexture(_skyboxLoader, skybox.key + "_material", skybox.key, face);
        if (!texture) continue;
        asset->parserATFMaterials(face, texture);
        data->materialNames.push(face);
        data->materialIDs.push(texture->id());
    }
    skyboxAssets.push(skybox.key, asset);
    send(LogicCtrlCmd::TYPE_SKYBOX_INIT_DATA, data);
    LoadManager::removeLoader(skybox.key);
    _skyboxLoader = {};
}

} // namespace qm
