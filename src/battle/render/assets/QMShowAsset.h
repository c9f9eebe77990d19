#pragma once
#include "platform/data/HashMap.h"
#include "platform/data/Xml.h"

class AnimationClip;
class Mesh;
class TextureRef;
class TextureResource;

namespace qm {

/// The meshes of one model file, or the clips of an animation.
struct QMShowModelAsset : Object {
    std::string name; // `cacheName` if several assets share the model, otherwise its own name
    std::string animType;
    std::vector<Ref<Mesh>> modelList;
    std::vector<Ref<AnimationClip>> clips;
};

struct QMShowMaterialAsset : Object {
    std::string name;
    Ref<TextureRef> textureResource;
    Ref<TextureResource> texture; // shared with the battle's asset, but kept when that asset is freed
};

/// A model of the lobby's previews. Kept until the program ends.
class QMShowAsset : public Object {
public:
    explicit QMShowAsset(std::string name = {}) : name(std::move(name)) {}

    std::string name;
    std::vector<Ref<QMShowModelAsset>> modelList;
    std::vector<Ref<QMShowMaterialAsset>> materials;
    std::vector<Xml> config;

    /// `cacheName`: assets with the same name share one model.
    void parserModel(const std::string& name, const Ref<ByteArray>& bytes, const std::string& cacheName = {});
    void parseAnimation(const std::string& name, const Ref<ByteArray>& bytes);
    void addMaterials(const std::string& name, const Ref<TextureResource>& texture);

    struct Statics {
        HashMap<Ref<QMShowModelAsset>> modelAssetCache;
    };
    static Statics& s();
};

} // namespace qm
