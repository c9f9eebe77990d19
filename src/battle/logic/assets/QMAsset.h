#pragma once
#include "platform/data/HashMap.h"

class AnimationClip;
class AnimationParser;
class ClipSwitch;
class Mesh;
class ModelParser;
class TextureRef;
class Xml;

namespace qm {

class AnimVO;

/// The meshes of one model file. They are templates: users clone them and set the clones' material.
struct QMModelAsset : Object {
    std::string name; // `cacheName` if assets share the model, else the model's own name
    std::vector<Ref<Mesh>> modelList;
};

/// A material's name, and its texture on the render side.
struct QMMaterialAsset : Object {
    std::string name;
    Ref<TextureRef> textureResource;
};

/// One movement of an animation, such as running. Each movement has a clip of its own, `anim`. Times are seconds from
/// the start of that clip.
struct QMAssetConfig : Object {
    double startTime = 0, endTime = 0;
    bool single = false; // a pose: one frame only
    bool active = false;
    Ref<AnimationClip> anim; // belongs to the `ClipSwitch` that plays it
};

/// An asset that the render side sent: models with their textures, or an animation. The movements of all animations are
/// in one shared table.
class QMAsset : public Object {
public:
    explicit QMAsset(std::string name = {});
    ~QMAsset() override;

    std::string name;
    std::vector<Ref<QMModelAsset>> modelList; // in the order parsed
    std::vector<Ref<QMMaterialAsset>> materials;
    Ref<AnimVO> config; // an animation's configuration: its movements and their frames; null for models

    /// Adds a model, which all assets with the same `cacheName` share. With `parseEveryFrame` each call parses only a
    /// part, and returns false while there is more to do.
    bool parserModel(const std::string& name, const Ref<ByteArray>& bytes, const std::string& cacheName = {},
                     bool upload = true, bool parseEveryFrame = false);
    /// Adds the movements to `switcher` and `animationDictioanry`. With a `parentName`, each child element of
    /// `config` is an animation of its own, named `parentName` + "_" + the element's name.
    bool parseAnimation(const std::string& name, const Ref<ByteArray>& bytes, const Ref<ClipSwitch>& switcher,
                        const std::string& parentName = {}, bool parseEveryFrame = false);
    void addMaterials(const std::string& name, int32_t textureId);

    Ref<QMModelAsset> model(const std::string& name) const; // null if there is none
    Ref<TextureRef> texture(const std::string& material) const;

    using Clips = HashMap<Ref<QMAssetConfig>>; // by the name of the movement, such as "daiji" (idle)
    struct Statics {
        HashMap<Ref<QMModelAsset>> modelAssetCache;
        HashMap<Clips> animationDictioanry; // by the name of the animation
    };
    static Statics& s();

private:
    void takeClips(const std::vector<Ref<AnimationClip>>& clips, const Ref<ClipSwitch>& switcher,
                   const std::string& parentName);

    Ref<ModelParser> modelParser_; // null unless a parse is in progress
    Ref<AnimationParser> animationParser_;
};

} // namespace qm
