#pragma once
#include "platform/core/ByteArray.h"

#include <vector>

class TextureResource;

namespace qm {

/// A texture, with the name of the material that uses it.
struct QMRenderMaterialAsset : Object {
    std::string name;
    Ref<TextureResource> textureResource;
};

/// What the rendering worker keeps of a model that it has sent to the logic worker: the textures, and the data from
/// which the lobby's previews are made.
class QMRenderAsset : public Object {
public:
    explicit QMRenderAsset(std::string name = {}) : name(std::move(name)) {}

    std::string name;
    std::vector<Ref<QMRenderMaterialAsset>> materials;
    Ref<ByteArray> rawModel; // the model's data, kept until a lobby preview takes it

    void parserATFMaterials(const std::string& material, const Ref<TextureResource>& texture);
    /// Adds a texture that was generated at run time instead of loaded.
    void parserMaterials(const std::string& material, const Ref<TextureResource>& texture) {
        parserATFMaterials(material, texture);
    }
    void setATFMaterials(const std::vector<Ref<QMRenderMaterialAsset>>& all) { materials = all; }
    int32_t textureId() const; // id of the first material's texture; 0 without materials
};

} // namespace qm
