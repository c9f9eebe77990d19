/*
 * Turns the bytes of models and animations into meshes and clips, either in one go or one step per
 * call. A step that returns false leaves its parser in the asset, and the caller repeats the call
 * with the same arguments until it returns true. Finished models go into `modelList` and, if they
 * have a cache name, into a cache that is asked before parsing. Finished clips are matched with
 * `config`, which must be set by then, and go to the switch and the shared table of movements.
 */
#include "battle/logic/assets/QMAsset.h"

#include "config/AnimConfig.h"
#include "mvc/vo/player/AnimVO.h"
#include "platform/core/PerWorker.h"
#include "platform/scene/animation/ClipSwitch.h"
#include "platform/scene/Geometry.h"
#include "platform/scene/Material.h"
#include "platform/scene/Mesh.h"
#include "platform/scene/parsers/ModelParser.h"

#include <ranges>

namespace qm {

QMAsset::Statics& QMAsset::s() { return perWorker<Statics>(); }

QMAsset::QMAsset(std::string name) : name(std::move(name)) {}
// Defined here because the header only forward-declares the classes that the `Ref` members point
// to.
QMAsset::~QMAsset() = default;

// --- Models ------------------------------------------------------------------------------------------------------

bool QMAsset::parserModel(const std::string& modelName, const Ref<ByteArray>& bytes, const std::string& cacheName,
                          bool upload, bool parseEveryFrame) {
    // Asked on each call, also for queued work: if two assets wait for the same `cacheName`, the
    // second finds the model that the first has finished and parses nothing.
    if (!cacheName.empty() && s().modelAssetCache.containsKey(cacheName)) {
        modelList.push_back(s().modelAssetCache.getValue(cacheName));
        return true;
    }
    // A missing model counts as done. Returning false would make the caller repeat the call
    // forever.
    if (!bytes) return true;
    if (!modelParser_) modelParser_ = make<ModelParser>();
    if (!parseEveryFrame) modelParser_->parse(bytes);
    else if (!modelParser_->parseStep(bytes)) return false;

    auto model = make<QMModelAsset>();
    // A shared model is known by its `cacheName` alone, so `model()` doesn't find it under
    // `modelName`.
    model->name = cacheName.empty() ? modelName : cacheName;
    // Empties the member, so that the next model of this asset starts with a new parser. The local
    // reference keeps the old one alive while its objects are read.
    const Ref<ModelParser> parser = std::exchange(modelParser_, {});
    for (const Ref<Node3D>& object : parser->objects())
        if (auto mesh = object.as<Mesh>()) {
            if (upload) mesh->geometry->requestUpload();
            model->modelList.push_back(mesh);
        }
    modelList.push_back(model);
    // Entered only when complete, so no other asset can pick up a half-parsed model.
    if (!cacheName.empty()) s().modelAssetCache.push(cacheName, model);
    return true;
}

void QMAsset::addMaterials(const std::string& material, int32_t textureId) {
    auto asset = make<QMMaterialAsset>();
    asset->name = material;
    asset->textureResource = make<TextureRef>(textureId);
    materials.push_back(asset);
}

Ref<QMModelAsset> QMAsset::model(const std::string& modelName) const {
    for (const Ref<QMModelAsset>& model : modelList)
        if (model->name == modelName) return model;
    return {};
}

/// If several materials have the name, the last one counts.
Ref<TextureRef> QMAsset::texture(const std::string& material) const {
    for (const Ref<QMMaterialAsset>& asset : std::views::reverse(materials))
        if (asset->name == material) return asset->textureResource;
    return {};
}

// --- Movements ---------------------------------------------------------------------------------------------------

bool QMAsset::parseAnimation(const std::string&, const Ref<ByteArray>& bytes, const Ref<ClipSwitch>& switcher,
                             const std::string& parentName, bool parseEveryFrame) {
    if (!animationParser_) animationParser_ = make<AnimationParser>();
    if (!parseEveryFrame) animationParser_->parse(bytes);
    else if (!animationParser_->parseStep(bytes)) return false;
    // The parser taken out of the member lives until the end of this statement, so its clips stay
    // valid during the call.
    takeClips(std::exchange(animationParser_, {})->clips(), switcher, parentName);
    return true;
}

// `enter` renames the clips it gets and hands them to a switch, so each further animation made
// from the same clips needs its own set.
static std::vector<Ref<AnimationClip>> copies(const std::vector<Ref<AnimationClip>>& clips) {
    std::vector<Ref<AnimationClip>> result;
    for (const Ref<AnimationClip>& clip : clips) result.push_back(clip->copy());
    return result;
}

/// Adds the clips listed in `entry` to `switcher`, and each as a movement to the animation named `animation`. `entry`
/// is the animation's configuration, which gives the first and last frame of each clip.
static void enter(const std::string& animation, const Xml& entry, const std::vector<Ref<AnimationClip>>& clips,
                  const Ref<ClipSwitch>& switcher) {
    constexpr double framesPerSecond = 30;
    auto& dictionary = QMAsset::s().animationDictioanry;
    // An animation that is already in the dictionary keeps its table, and the new movements join
    // the earlier ones.
    if (!dictionary.holdsValue(animation)) dictionary.push(animation, {});
    QMAsset::Clips table = dictionary.getValue(animation);
    for (const Ref<AnimationClip>& clip : clips) {
        const std::vector<Xml> ranges = entry.children(clip->name);
        // A clip is left out of both the table and the switch if the configuration has no element
        // of its name, or more than one.
        if (ranges.size() != 1) continue;
        const std::vector<std::string> frames = split(ranges.front().text(), ",");
        if (frames.size() < 2) throw FormatError(animation + ": " + clip->name + " names no two frames");
        auto config = make<QMAssetConfig>();
        const int32_t first = toInt32(frames[0]), last = toInt32(frames[1]);
        // Frames become seconds: the text "30,60" gives 1 to 2 seconds, and "45,45" gives a pose
        // at 1.5 seconds.
        config->startTime = first / framesPerSecond;
        config->endTime = last / framesPerSecond;
        config->single = first == last;
        config->anim = clip;
        table.push(clip->name, config);
        // Renamed only after the table has used the bare name. For the animation "a", the clip
        // "daiji" is found as "daiji" in the table but is called "adaiji" in the switch, where
        // clips of several animations may meet.
        clip->name = animation + clip->name;
        switcher->add(clip);
    }
}

void QMAsset::takeClips(const std::vector<Ref<AnimationClip>>& clips, const Ref<ClipSwitch>& switcher,
                        const std::string& parentName) {
    if (!config) return;
    const Xml& entry = config->config;
    if (!parentName.empty()) {
        // With a parent name the child elements are the animations, and the attributes "shared"
        // and "value" of the entry aren't read.
        for (const Xml& set : entry.children())
            enter(parentName + "_" + std::string(set.name()), set, copies(clips), switcher);
        return;
    }
    for (const std::string& other : splitList(entry.attr("shared"), ","))
        if (Ref<AnimVO> sharing = AnimConfig::s().anims.getValue(other))
            enter(other, sharing->config, copies(clips), switcher);
    // The original clips are used last. `enter` changes their names, so copies made after it would
    // no longer match the element names in the other entries.
    enter(entry.attr("value"), entry, clips, switcher);
}

} // namespace qm
