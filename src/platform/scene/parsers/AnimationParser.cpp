/*
 * Turns the animations of a glTF file into clips, one animation per step, so that a caller can
 * spread the work over several calls. Between steps, `work_` holds the opened file and the clips
 * read so far; `clips_` receives them only after the last one. For each clip, the channels are
 * gathered into one track per joint name, their axes converted and their times shifted to a common
 * start.
 */
#include "platform/scene/animation/AnimationClip.h"
#include "platform/scene/parsers/GltfFile.h"
#include "platform/scene/parsers/ModelParser.h"

#include <algorithm>
#include <tiny_gltf.h>

namespace {

JointTrack::Channel readChannel(const GltfFile& file, const tinygltf::AnimationSampler& sampler, size_t each) {
    JointTrack::Channel channel;
    channel.times = file.floats(sampler.input, 1);
    channel.values = file.floats(sampler.output, static_cast<int>(each));
    if (sampler.interpolation == "CUBICSPLINE") { // each value stands between its two tangents, which are ignored
        // Checked before the copying, which would otherwise read past the end.
        if (channel.values.size() != channel.times.size() * each * 3) GltfFile::fail("times without their keys");
        // Moves the values together in place. With 3 numbers each, key 1 goes from index 12 to
        // index 3; the source always lies ahead of the target, so no unread value is overwritten.
        for (size_t key = 0; key < channel.times.size(); ++key)
            std::copy_n(channel.values.begin() + static_cast<ptrdiff_t>((key * 3 + 1) * each), each,
                        channel.values.begin() + static_cast<ptrdiff_t>(key * each));
        channel.values.resize(channel.times.size() * each);
    }
    if (channel.values.size() != channel.times.size() * each) GltfFile::fail("times without their keys");
    // `readClip` relies on this order when it takes the first time of a channel as its smallest.
    // Equal times are allowed.
    if (!std::is_sorted(channel.times.begin(), channel.times.end()) || (!channel.times.empty() && channel.times[0] < 0))
        GltfFile::fail("times in disorder");
    return channel;
}

Ref<AnimationClip> readClip(const GltfFile& file, const tinygltf::Animation& animation) {
    std::vector<JointTrack> tracks;
    // The reference holds only until the next call, since a new track may move the others in
    // memory. Nodes of the same name share a track, where a later channel replaces an earlier one
    // of the same kind.
    auto trackOf = [&](const std::string& joint) -> JointTrack& {
        auto found = std::ranges::find(tracks, joint, &JointTrack::joint);
        return found != tracks.end() ? *found : tracks.emplace_back(JointTrack{joint, {}, {}, {}});
    };
    for (const tinygltf::AnimationChannel& channel : animation.channels) {
        const tinygltf::AnimationSampler& sampler = GltfFile::at(animation.samplers, channel.sampler);
        if (channel.target_node < 0) continue;
        const std::string& joint = file.node(channel.target_node).name;
        if (channel.target_path == "translation") {
            turnAxes((trackOf(joint).place = readChannel(file, sampler, 3)).values);
        } else if (channel.target_path == "rotation") {
            turnAxes((trackOf(joint).rotation = readChannel(file, sampler, 4)).values, 4);
        } else if (channel.target_path == "scale") {
            std::vector<float>& values = (trackOf(joint).scale = readChannel(file, sampler, 3)).values;
            // Scale factors have no direction, so y and z merely change places: 1, 2, 3 becomes 1,
            // 3, 2.
            for (size_t i = 0; i + 2 < values.size(); i += 3) std::swap(values[i + 1], values[i + 2]);
        }
    }
    // Some programs export the first frame at a later time than 0, so all keys are shifted to begin at 0.
    float first = std::numeric_limits<float>::max();
    auto each = [&tracks](auto act) {
        for (JointTrack& track : tracks)
            for (JointTrack::Channel* channel : {&track.place, &track.rotation, &track.scale}) act(channel->times);
    };
    // The minimum over all channels must be known before any is shifted, or they would lose step
    // with each other. Starts at 0.5 and 0.75 become 0 and 0.25.
    each([&](std::vector<float>& times) {
        if (!times.empty()) first = std::min(first, times[0]);
    });
    each([&](std::vector<float>& times) {
        for (float& time : times) time -= first;
    });
    return make<AnimationClip>(animation.name, std::move(tracks));
}

} // namespace

struct AnimationParser::Work {
    explicit Work(const Ref<ByteArray>& bytes) : source(bytes), file(bytes->view()) {}
    // Tells whether the next step continues with the same bytes.
    Ref<ByteArray> source;
    GltfFile file;
    std::vector<Ref<AnimationClip>> clips;
};

// Defined here, where `Work` is complete, because destroying a `unique_ptr` needs the whole type.
AnimationParser::AnimationParser() = default;
AnimationParser::~AnimationParser() = default;

void AnimationParser::parse(const Ref<ByteArray>& bytes) {
    // Drops a half-finished parse, so that this one starts from the first animation.
    work_.reset();
    while (!parseStep(bytes)) {}
}

bool AnimationParser::parseStep(const Ref<ByteArray>& bytes) {
    std::unique_ptr<Work> work = std::move(work_); // so that a failed parse leaves nothing behind
    if (!work || work->source != bytes) {
        clips_.clear();
        work = std::make_unique<Work>(bytes);
    }
    const std::vector<tinygltf::Animation>& animations = work->file.model().animations;
    // With three animations, the calls return false, false, true; a file without animations is
    // done in the first call.
    if (work->clips.size() < animations.size())
        work->clips.push_back(readClip(work->file, animations[work->clips.size()]));
    if (work->clips.size() < animations.size()) {
        work_ = std::move(work);
        return false;
    }
    clips_ = std::move(work->clips);
    return true;
}
