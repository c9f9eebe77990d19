#pragma once
#include "platform/core/Numbers.h"
#include "platform/scene/effects/Particles.h"

#include <initializer_list>
#include <vector>

namespace qm {

/// The base of the battle's particle effects. An effect is created for one occurrence, positioned, and passed to
/// `QMWorld::addParticleEffect`. In every frame, the functions added by `keyAt` place all particles anew, using the
/// time since their keyframe. `random` returns the same numbers in each frame, so that the particles don't jump.
class KeyframedEffect : public ParticleEffect {
public:
    static constexpr double FT = 0.03333333333333333; // duration of a timeline step, in seconds

protected:
    using Prototype = Ref<ParticlePrototype>;
    KeyframedEffect(const Ref<Node3D>& matchObject3D, const std::optional<Vector3>& attachPosition);

    template <class Effect>
    void keyAt(int step, void (Effect::*script)(double keyTime, double time)) {
        addKey(step * FT, bind(static_cast<Effect*>(this), script));
    }
    void setLife(int steps) { life = steps * FT; }

    // --- Looks, made once for all effects of a class -------------------------------------------------------------
    struct Colour {
        double red, green, blue;
    };
    static constexpr Colour WHITE{1, 1, 1}, BLACK{0, 0, 0};
    struct Key {
        int step;
        double scale;
        Colour colour;
        double alpha;
    };
    static constexpr Material::Factor ADDITIVE = Material::Factor::one, BLENDED = Material::Factor::oneMinusSourceAlpha;

    /// `count` cells, from cell `first` on, of the texture that all particles share. It is divided into `columns` *
    /// `columns` cells.
    static Ref<ParticleAtlas> cells(int first, int count = 1, double framesPerSecond = 1, bool loop = false,
                                    int columns = 32);
    static Prototype prototype(double size, const Ref<ParticleAtlas>& atlas, Material::Factor destination,
                               const std::vector<Key>& keys);

    /// Random points around the effect. `height`, `heightSpan`: relative to a point's distance from the centre.
    using Ring = std::vector<Vector3>;
    static Ring ring(int count, double radius, double radiusSpan, double height = 0, double heightSpan = 0);

    /// Particles that rise around a character that gains something.
    static Prototype twinkling(int cell, const Colour& colour);
    Vector3 rising(double time, double turn = 0);

    // --- For the scripts that compute the particles --------------------------------------------------------------
    const Vector3& anyOf(const Ring& ring) { return ring[static_cast<size_t>(index(static_cast<int>(ring.size())))]; }
    int index(int count) { return toInt32(random() * count); } // random index below `count`
    void put(const Prototype& kind, double time, const Vector3& offset, double size = 1, double rotation = 0) {
        kind->create(*this, time, offset, rotation, size, size);
    }
    /// Adds a particle whose animation starts at a random frame.
    void putAnyFrame(const Prototype& kind, double time, const Vector3& offset) {
        kind->create(*this, time, offset, 0, 1, 1, 1, random() * kind->atlas->cellCount());
    }

    const int32_t qualityLevel; // the quality setting for particles when the effect was created, 0 to 2
};

} // namespace qm
