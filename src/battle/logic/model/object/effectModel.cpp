/*
 * Turns one mesh of a loaded effect's first model into a skin of its own.
 */
#include "battle/logic/model/object/effectModel.h"

#include "battle/logic/assets/QMAssetsManager.h"
#include "platform/scene/Material.h"
#include "platform/scene/Skin.h"

namespace qm {

Ref<Skin> effectModel(const std::string& name, bool last) {
    QMAssetsManager& assets = QMAssetsManager::instance();
    const Ref<QMAsset> asset = assets.effectModelAssets.getValue(name);
    // The caller gets an empty skin instead of null, so it can place and show the result without a
    // check.
    if (!asset || asset->modelList.empty() || asset->modelList.front()->modelList.empty()) return make<Skin>();
    const auto& meshes = asset->modelList.front()->modelList;
    const Ref<Mesh>& mesh = last ? meshes.back() : meshes.front();
    // The material is set on the asset's own mesh, so later calls find it there.
    if (!mesh->surfaces.empty() && !mesh->surfaces.front().material)
        mesh->setMaterial(Material::textured(assets.effectATFResourceAssets.getValue(name)));
    return Skin::of(*mesh);
}

} // namespace qm
