/*
 * Turns package bytes into the parts of a preview asset, appending parsed meshes, animation clips
 * and textures to its lists, and shares models that have a cache name through a table kept per
 * worker.
 */
#include "battle/render/assets/QMShowAsset.h"

#include "platform/core/PerWorker.h"
#include "platform/render/TextureResource.h"
#include "platform/scene/Geometry.h"
#include "platform/scene/Material.h"
#include "platform/scene/Mesh.h"
#include "platform/scene/parsers/ModelParser.h"

namespace qm {

QMShowAsset::Statics& QMShowAsset::s() { return perWorker<Statics>(); }

void QMShowAsset::parserModel(const std::string& modelName, const Ref<ByteArray>& bytes, const std::string& cacheName) {
    // A hit ignores `bytes`, so null is fine for a model that is already in the cache.
    if (!cacheName.empty() && s().modelAssetCache.containsKey(cacheName)) {
        modelList.push_back(s().modelAssetCache.getValue(cacheName));
        return;
    }
    // Nothing is appended or cached without bytes, so a later call with the same name can still
    // succeed.
    if (!bytes) return;
    auto model = make<QMShowModelAsset>();
    model->name = cacheName.empty() ? modelName : cacheName;
    ModelParser parser;
    parser.parse(bytes);
    for (const Ref<Node3D>& object : parser.objects())
        if (auto mesh = object.as<Mesh>()) {
            mesh->geometry->requestUpload();
            model->modelList.push_back(mesh);
        }
    modelList.push_back(model);
    // Also stored when the file held no meshes; later calls with this name then get the same empty
    // model.
    if (!cacheName.empty()) s().modelAssetCache.push(cacheName, model);
}

void QMShowAsset::parseAnimation(const std::string& animation, const Ref<ByteArray>& bytes) {
    AnimationParser parser;
    parser.parse(bytes);
    auto model = make<QMShowModelAsset>();
    model->name = animation;
    model->clips = parser.clips();
    modelList.push_back(model);
}

void QMShowAsset::addMaterials(const std::string& material, const Ref<TextureResource>& texture) {
    auto asset = make<QMShowMaterialAsset>();
    asset->name = material;
    asset->textureResource = make<TextureRef>(texture->id());
    asset->texture = texture;
    materials.push_back(asset);
}

} // namespace qm
