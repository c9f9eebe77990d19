#pragma once
#include "platform/scene/effects/Particles.h"

namespace qm {

/// What the battle's particle effects share. An effect is made for one occurrence, placed, and given to
/// `QMWorld::addParticleEffect`. Its scripts work out all particles anew in every picture, from the seconds since their key.
class KeyframedEffect : public ParticleEffect {
public:
    static constexpr double FT = 0.03333333333333333; // a step of the timelines

protected:
    explicit KeyframedEffect(const Ref<Node3D>& matchObject3D, const std::optional<Vector3>& attachPosition);

    using Script = Function<void(double keyTime, double time)>;
    void keyAt(int step, const Script& script) { addKey(step * FT, script); }
    int index(int count) { return static_cast<int>(random() * count); } // below it

    int32_t qualityLevel; // the camera's level of effects, 0 to 2
};

} // namespace qm
