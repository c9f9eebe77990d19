/*
 * Appends textures to an asset's materials, in order and without a check for duplicate names, and
 * takes the first one's id as the asset's.
 */
#include "battle/render/assets/QMRenderAsset.h"

#include "platform/render/TextureResource.h"

namespace qm {

void QMRenderAsset::parserATFMaterials(const std::string& material, const Ref<TextureResource>& texture) {
    auto asset = make<QMRenderMaterialAsset>();
    asset->name = material;
    asset->textureResource = texture;
    materials.push_back(asset);
}

int32_t QMRenderAsset::textureId() const { return materials.empty() ? 0 : materials.front()->textureResource->id(); }

} // namespace qm
