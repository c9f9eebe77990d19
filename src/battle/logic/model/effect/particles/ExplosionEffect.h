#pragma once
#include "battle/logic/model/effect/particles/KeyframedEffect.h"

namespace qm {

/// The common elements of most explosions: smoke and fire that drift apart, a glow and a blast, and volleys of pieces that
/// fly out and fall back.
class ExplosionEffect : public KeyframedEffect {
protected:
    using KeyframedEffect::KeyframedEffect;
    static constexpr double zOffset = 125; // of the middle, above the effect

    struct Burst {
        Ring radioPosList;
        Prototype smoke, fire, glow, explosion;
    };
    static Burst greenBurst(); // of the soccer ball and the dumplings
    /// The spreads are shares of a place of the ring, a second.
    void burst(const Burst& look, double time, double smokeSpread, double fireSpread);

    /// Where a piece is that flies by a place of the ring; half of them fly a little downward.
    Vector3 flung(const Ring& ring, double spread, double lift) { return flung(anyOf(ring), spread, lift); }
    Vector3 flung(Vector3 way, double spread, double lift);
    /// Two pieces that turn against each other.
    void fragmentPair(const Ring& ring, const Prototype& kind, double keyTime, double time);

    /// One piece of the same two explosions.
    void spinning(const Ring& ring, const Prototype& kind, double keyTime, double time, double turn);

    /// The height of an emblem that rises above the explosion and stays there.
    static double badgeHeight(double time) { return std::min(400 - (2 - time) * (2 - time) * 100, 250.0); }
};

} // namespace qm
