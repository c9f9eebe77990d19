#pragma once
#include "platform/core/Ref.h"
#include "platform/scene/Vector3.h"
#include "platform/sound/Sound3D.h"

#include <limits>
#include <string>
#include <vector>

namespace qm {

/// The base of all sets of battle sounds, which are made once and played by the battle's mixer.
class QMSoundResource : public Object {
public:
    static constexpr int ENDLESS = std::numeric_limits<int32_t>::max(); // loops

    /// Makes a sound; null for an empty `url`. `scale`: how far the sound carries.
    static Ref<Sound3D> getSound3D(const std::string& url, double scale, double volume = 1,
                                   const Ref<Node3D>& listener = {});

    virtual void stopAll() {}
    virtual void dispose() {}

protected:
    using Sounds = std::vector<Ref<Sound3D>>;

    static void playAt(const Ref<Sound3D>& sound, const Vector3& place, double volume, const Ref<Node3D>& followed = {},
                       int loops = 0);
    static void stop(const Ref<Sound3D>& sound);
    static void stop(const Sounds& sounds);
    /// The first sound that isn't playing, or else the first one.
    static Ref<Sound3D> free(const Sounds& sounds);
};

} // namespace qm
