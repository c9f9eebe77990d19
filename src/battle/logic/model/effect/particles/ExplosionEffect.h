#pragma once
#include "battle/logic/model/effect/particles/KeyframedEffect.h"

namespace qm {

/// The common parts of most explosions: smoke and fire that drift outwards, a glow, a blast, and fragments that fly out
/// and fall to the ground.
class ExplosionEffect : public KeyframedEffect {
protected:
    using KeyframedEffect::KeyframedEffect;
    static constexpr double zOffset = 125; // height of the explosion's centre above the effect's position

    struct Burst {
        Ring radioPosList;
        Prototype smoke, fire, glow, explosion;
    };
    static Burst greenBurst(); // the look of the soccer ball grenade and the dumpling grenade
    /// Adds smoke, fire, glow and blast. `smokeSpread`, `fireSpread`: outward speeds, in radii of the ring per second.
    void burst(const Burst& look, double time, double smokeSpread, double fireSpread);

    /// The position of a piece that flies in the direction of a random point of the ring. `spread`: distance flown, in
    /// radii of the ring; `lift`: height added. Half of the pieces are thrown slightly downwards.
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
