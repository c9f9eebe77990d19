/*
 * Computes the colours of a building site's surfaces, one function for each pattern, from a point
 * (u, v) of the picture, with v growing downwards, and a base colour. A function keeps nothing
 * between calls, so points can be painted in any order. Where a picture has layers, they are mixed
 * from back to front, so the order of those lines decides what covers what. `haul` and `mud` call
 * `earth` at the same point, which lets them pass into it without a seam.
 */
#include "tools/models/Patterns.h"

namespace {

/// Earth trodden by boots and wheels, with gravel and damp patches.
Ink earth(double u, double v, const Ink& base) {
    const double damp = rise(-0.1, 0.5, clouds(u * 4, v * 4, 165, 4, 4)), stone = noise(u * 32, v * 32, 166, 32);
    const Ink soil = mix(base, base * 0.7, 0.7 * damp) * grain(u, v, 0.3);
    return mix(soil, Ink::of(0xC8BCA8) * grain(u, v, 0.3), 0.6 * rise(0.4, 0.55, stone));
}

/// A road of concrete slabs, one in each picture, with earth from the wheels of lorries. Both edges blend into the
/// texture `earth`.
Ink haul(double u, double v, const Ink& base) {
    // `rut` is the distance from the nearer of two wheel tracks, which lie at about v = 0.3 and
    // 0.7 and meander with `wave`.
    const double wave = 0.03 * noise(u * 2, 0.5, 181, 2), rut = std::abs(std::abs(v - 0.5 + wave) - 0.2);
    const double edge = std::min(v, 1 - v) + 0.07 * clouds(u * 4, v * 2, 182, 4, 4),
                 dirt = clouds(u * 4, v * 4, 183, 5, 4);
    const double joint = std::min(u, 1 - u), crack = line(clouds(u * 2, v * 2, 184, 4, 2), 0.008, 0.014);
    Ink slab = Ink::of(0xBEB6A6) * (grain(u, v, 0.16) * (1 + 0.12 * dirt));
    slab = mix(slab, Ink::of(0x4C4238), 0.7 * std::min(1.0, disc(joint, 0.003, 0.004) + 0.6 * crack));
    // Adding 8 keeps the sum positive, because `fmod` keeps the sign of its argument: at u = 0, v
    // = 0 the rut term is about -3. The factor 24 is whole, so the tread goes on in the next
    // picture.
    const double lug = std::fmod(u * 24 + (v > 0.5 ? 1 : -1) * 10 * std::abs(rut) + 8, 1); // slanting tyre tread
    const Ink soil = earth(u, v, base), pressed = soil * (lug < 0.5 ? 0.62 : 0.86);
    Ink ink = mix(slab, soil, 0.75 * rise(-0.1, 0.4, dirt) + 0.2);
    ink = mix(ink, pressed, rise(0.07, 0.055, rut) * (0.5 + 0.5 * rise(-0.4, 0.1, dirt)));
    // Comes last so that earth covers slab, joint and tracks alike at both edges.
    return mix(ink, soil, rise(0.12, 0.05, edge));
}

/// A puddle in `earth`, with footprints beside it. The picture's edges match those of `earth`.
Ink mud(double u, double v, const Ink& base) {
    const double rim = 0.24 * clouds(u * 3, v * 3, 185, 4), far = std::hypot((u - 0.47) * 0.85, v - 0.42) + rim;
    const Cell step = cellAt(u * 7 + 0.5 * v, v * 8, 1, 1); // two rows of footprints, each with heel and sole
    const double sole = std::hypot((step.u - 0.5) * 2.6, (step.v - 0.5) * 1.1);
    // Only alternate cells of two neighbouring columns hold a print, so left and right feet take
    // turns. The limits of v keep prints off the upper and lower edges, which must match `earth`.
    const bool isStep = v > 0.1 && v < 0.9 && (step.x == 5 || step.x == 6) && (step.x + step.y) % 2 == 0;
    Ink soil =
        earth(u, v, base) * (isStep ? 1 - 0.4 * disc(sole, 0.4, 0.08) * (std::abs(step.v - 0.62) > 0.04 ? 1 : 0.3) : 1);
    soil = mix(soil, Ink::of(0x5E4630) * grain(u, v, 0.25), 0.75 * rise(0.42, 0.3, far));
    const Ink sky = mix(Ink::of(0x86AED0), Ink::of(0xF0ECE2), 0.5 * rise(-0.1, 0.5, clouds(u * 3, v * 5, 187, 3)));
    return mix(soil, mix(sky * 0.92, soil, rise(0.16, 0.28, far) * 0.6), rise(0.28, 0.265, far));
}

/// A bundle of ribbed steel bars, held by two ties.
Ink rods(double u, double v, const Ink& base) {
    const Cell rod = cellAt(u, v, 1, 7);
    // In the brightness below, the quadratic term rounds the bar, and the linear one moves its
    // brightest line to about `across` = -0.1, as if lit from above. `rib` is shifted by half a
    // period from bar to bar.
    const double across = rod.v - 0.45, own = 0.8 + 0.4 * chance(rod.y, 0, 190),
                 rib = std::fmod(u * 60 + 0.5 * rod.y, 1) < 0.4 ? 0.1 : 0;
    const bool isTie = std::abs(std::abs(u - 0.5) - 0.3) < 0.006;
    return isTie ? Ink::of(0x3C3A38)
                 : base * (own * (1.15 - 2.6 * across * across - 0.5 * across + rib) * grain(u, v, 0.2) *
                           rise(0.5, 0.4, std::abs(across + 0.02)));
}

/// A poster on the site's fence that shows the finished buildings: white houses, balconies, trees, a sun.
Ink project(double u, double v, const Ink& base) {
    const double edge = std::min(std::min(u, 1 - u) * 2, std::min(v, 1 - v));
    if (edge < 0.035) return Ink::of(0xF4F2EC);
    Ink ink = mix(base, Ink::of(0xFDF0D8), rise(0.1, 0.75, v));
    if (std::hypot((u - 0.84) * 2, v - 0.24) < 0.08) ink = Ink::of(0xFFFBE8);
    constexpr double towers[][3] = {
        {0.1, 0.34, 0.06}, {0.9, 0.44, 0.05}, {0.25, 0.2, 0.075}, {0.7, 0.28, 0.07}, {0.47, 0.12, 0.09}};
    for (const auto& [middle, top, half] : towers) {
        // `x` runs from -1 to 1 across the tower and `y` down from its roof. The first tower, for
        // example, covers u = 0.04 to 0.16 and begins at v = 0.34.
        const double x = (u - middle) / half, y = v - top;
        if (std::abs(x) > 1 || y < 0 || v > 0.84) continue;
        const Cell flat = cellAt((x + 1) / 2, y / 0.055, 4, 1);
        const bool isRoof = y < 0.025, isPane = flat.u > 0.2 && flat.u < 0.8 && flat.v > 0.3;
        const Ink front = isRoof          ? Ink::of(0xC8643C)
                          : isPane        ? Ink::of(0x6C9CB8)
                          : flat.v < 0.18 ? Ink::of(0xD8B898)
                                          : Ink::of(0xF8F4EA);
        ink = front * (x > 0.5 ? 0.8 : 1);
    }
    const double crown = 0.8 + 0.05 * std::sin(u * 61) * std::sin(u * 23);
    if (v > crown) ink = Ink::of(0x5C9A4C) * (0.9 + 0.4 * clouds(u * 24, v * 12, 188, 2));
    if (v > 0.9) ink = Ink::of(0xA4C86C);
    return ink;
}

/// Plywood that holds wet concrete, seen from behind: upright battens, pairs of pipes across them, and bolts between
/// the two pipes of a pair.
Ink formwork(double u, double v, const Ink& base) {
    const Cell sheet = cellAt(u, v, 2, 1), batten = cellAt(u, v, 8, 1), pair = cellAt(u, v, 4, 3);
    const double side = std::abs(batten.u - 0.5), across = pair.v - 0.5, pipe = std::abs(across) - 0.07;
    const double spill = rise(0.25, 0.6, clouds(u * 8, v * 4, 169, 4, 4)), own = chance(batten.x % 8, 0, 167);
    Ink wood = mix(base, Ink::of(0x8A4A30), 0.8) * (grain(u, v, 0.12) * (0.9 + 0.2 * chance(sheet.x % 2, 0, 168)));
    wood = wood * (1 - 0.4 * rise(0.36, 0.2, batten.u > 0.5 ? side : 1)) *
           (1 - 0.6 * disc(sheet.edge(0.5, 1), 0.001, 0.003));
    const Ink beam = base * ((0.86 + 0.26 * own) * (grain(u, v, 0.1) + 0.1 * clouds(u * 48, v * 4, 170, 3, 4)));
    Ink ink = mix(mix(wood, beam, rise(0.21, 0.19, side)), Ink::of(0xBCB8AE) * grain(u, v, 0.1), 0.5 * spill);
    // The product of a falling and a rising ramp is a band: the shadow below the lower pipe. It is
    // laid before the steel, or it would darken that pipe too.
    ink = ink * (1 - 0.45 * rise(0.24, 0.12, across) * rise(0.04, 0.1, across));
    const Ink steel = mix(Ink::of(0x8C949A), Ink::of(0x84502F), rise(0, 0.4, clouds(u * 8, v * 8, 171, 3, 8)));
    // `fmod` shades both pipes alike, as their middles at -0.07 and 0.07 are 0.14 apart: each
    // middle yields 0.045 and so a brightness of 1.15 - 9 * 0.015 = 1.015, which falls further
    // towards the lower side.
    ink = mix(ink, steel * (1.15 - 9 * std::max(0.0, std::fmod(across + 0.115, 0.14) - 0.03)),
              rise(0.05, 0.04, std::abs(pipe)));
    const double nut = std::max(std::abs(pair.u - 0.5) / 4, std::abs(across) / 3);
    return mix(ink, Ink::of(0x3A3A3E) * (nut < 0.008 ? 2.4 : 1), disc(nut, 0.02, 0.003));
}

const Strokes figures = {{{8, 20}, {10, 14}, {16, 14}, {18, 20}, {8, 36}, {18, 36}},
                         {{30, 36}, {30, 14}, {22, 28}, {33, 28}},
                         {{38, 20}, {46, 32}},
                         {{46, 20}, {38, 32}},
                         {{50, 14}, {59, 14}, {54, 23}, {59, 29}, {56, 36}, {50, 35}},
                         {{72, 14}, {65, 22}, {64, 32}, {69, 36}, {73, 31}, {70, 26}, {65, 28}},
                         {{6, 43}, {76, 44}},
                         {{40, 50}, {34, 54}, {42, 62}, {38, 68}, {33, 64}, {42, 54}, {40, 50}},
                         {{55, 49}, {48, 57}, {47, 67}, {52, 71}, {56, 66}, {53, 61}, {48, 63}},
                         {{68, 71}, {68, 49}, {60, 63}, {71, 63}},
                         {{8, 78}, {8, 92}},
                         {{12, 78}, {12, 93}},
                         {{16, 79}, {16, 92}},
                         {{20, 78}, {20, 93}},
                         {{5, 91}, {23, 80}}};

/// A smooth place on a wall with sums, tally marks and a cat in chalk.
Ink sums(double u, double v, const Ink& base) {
    // The cat has its own coordinates, from 0 to 1 in the lower right part of the picture. The
    // factor 0.3 turns its distances back into the picture's, or its lines would be thinner than
    // those of the sums.
    const double far = std::min(farFrom(figures, u, v), 0.3 * farFrom(catStrokes, (u - 0.7) / 0.3, (v - 0.5) / 0.45));
    const double edge = std::min(std::min(u, 1 - u), std::min(v, 1 - v)) + 0.03 * clouds(u * 6, v * 6, 191, 3);
    const Ink mortar =
        base * (grain(u, v, 0.08) + 0.1 * clouds(u * 3, v * 12, 192, 3)) * (0.8 + 0.2 * rise(0, 0.03, edge));
    return mix(mortar, Ink::of(0xF4F2EA),
               (0.7 + 0.3 * chance(static_cast<int>(u * 128), static_cast<int>(v * 128), 193)) *
                   disc(far, 0.006, 0.007));
}

} // namespace

// The functions are local to this file, so other code reaches them only through this table.
const Patterns sitePatterns = {
    {"earth", earth}, {"haul", haul},         {"mud", mud},   {"project", project},
    {"rods", rods},   {"formwork", formwork}, {"sums", sums},
};
