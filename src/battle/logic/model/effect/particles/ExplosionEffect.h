#pragma once
#include "battle/logic/model/effect/particles/KeyframedEffect.h"

namespace qm {

/// The common elements of most explosions: smoke and fire that drift apart, a glow and a blast, and volleys of pieces
/// that fly out and fall back.
class ExplosionEffect : public KeyframedEffect {
protected:
    using KeyframedEffect::KeyframedEffect;
    static constexpr double zOffset = 125; // height of the explosion's centre above the effect's position

    struct Burst {
        Ring radioPosList;
        Prototype smoke, fire, glow, explosion;
    };
    static Burst greenBurst(); // the look that soccer ball and dumplings share
    /// Adds smoke, fire, glow and blast. `smokeSpread`, `fireSpread`: outward speeds, in ring radii per second.
    void burst(const Burst& look, double time, double smokeSpread, double fireSpread);

    /// The position of a piece that flies in the direction of a random point of the ring. Half of the pieces fly
    /// slightly downwards.
    Vector3 flung(const Ring& ring, double spread, double lift) { return flung(anyOf(ring), spread, lift); }
    Vector3 flung(Vector3 way, double spread, double lift);
    /// Adds two pieces that rotate in opposite directions.
    void fragmentPair(const Ring& ring, const Prototype& kind, double keyTime, double time);

    /// Adds one rotating piece.
    void spinning(const Ring& ring, const Prototype& kind, double keyTime, double time, double turn);

    /// The height of an emblem that rises above the explosion and stays there.
    static double badgeHeight(double time) { return std::min(400 - (2 - time) * (2 - time) * 100, 250.0); }
};

} // namespace qm
