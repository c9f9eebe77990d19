/*
 * Paints the surfaces of a harbour, one point at a time. Each pattern computes the colour of a
 * point from its place in the picture, `u` to the right and `v` downwards, both from 0 to 1, and
 * from a base colour that the caller chooses. The functions keep nothing between points:
 * irregularities come from noise that is asked with the place. `container` is also the ground on
 * which the emblems and the mural are painted. The table at the end gives each pattern its name.
 */
#include "tools/models/Patterns.h"

namespace {

/// One side of a container: corrugated metal in a dark frame.
Ink container(double u, double v, const Ink& base) {
    // Distances from the picture's borders in frame widths: 1 is where the frame ends. At u =
    // 0.018, v = 0.5 `across` is 0.5 and `along` 7.6, so `edge` is 0.5 and the point belongs to
    // the frame.
    const double across = std::min(u, 1 - u) / 0.036, along = std::min(v, 1 - v) / 0.066,
                 edge = std::min(across, along);
    const Ink frame = Ink::of(0x46515A) * grain(u, v, 0.08) * (edge < 0.3 ? 1.25 : 1);
    return mix(frame, metal(u * 1.5, v, base) * (0.75 + 0.25 * rise(1, 1.8, edge)), rise(0.94, 1.06, edge));
}

/// Emblems of shipping lines on the upper half of containers: a sun in the clouds, a gull, a reef's lighthouse, a
/// whale.
enum class Emblem { sun, gull, reef, whale };
/// Returns a value above 0 inside an emblem and below 0 outside. `x`, `y`: position relative to the emblem's centre,
/// in container heights.
double insideEmblem(Emblem emblem, double x, double y) {
    // `min` keeps what lies in both of two shapes, `max` joins them. Factors such as 0.1 bring
    // angles and ratios down to about the size of lengths, so that the soft border in
    // `containerOf` stays narrow. `a` makes a shape symmetrical, and `wave` bends a level line
    // into ripples.
    const double a = std::abs(x), far = std::hypot(x, y), wave = y - 0.012 * std::sin(x * 50);
    auto bar = [](double at, double half) { return half - std::abs(at); };
    switch (emblem) {
    case Emblem::sun: {
        // Position within one of 18 equal sectors around the sun's centre: 0 in the middle of a
        // ray, 0.5 between two. Adding 18 keeps the number positive for `fmod` and, being whole,
        // doesn't turn the rays. The limit 0.22 below lets a ray fill 44 % of its sector.
        const double ray = std::abs(std::fmod(std::atan2(y - 0.08, x) * 9 / std::numbers::pi + 18, 1) - 0.5);
        const double round = std::hypot(x, y - 0.08), sun = std::min(0.12 - round, 0.07 - y);
        const double rays = std::min({0.2 - round, round - 0.145, (0.22 - ray) * 0.1, 0.07 - y});
        return std::max(
            {sun, rays, std::min(bar(wave - 0.1, 0.011), 0.22 - a), std::min(bar(wave - 0.14, 0.011), 0.14 - a)});
    }
    case Emblem::gull:
        // The wings' middle line is an arch: y is 0.03 at the body and at the tips, and about
        // -0.07 half way, at a = 0.15. They thin out towards a = 0.3. The second term is the body,
        // an ellipse.
        return std::max(std::min(bar(y + 4.4 * a * (0.3 - a) - 0.03, 0.034 * (1.05 - a / 0.3)), 0.3 - a),
                        1 - std::hypot(x / 0.026, (y - 0.045) / 0.06)) *
               0.5;
    case Emblem::reef: {
        const double beam = std::min({bar(y + 0.11, 0.012 + 0.12 * (a - 0.05)), a - 0.055, 0.24 - a});
        const double tower = std::min({0.026 + 0.12 * (y + 0.1) - a, y + 0.08, 0.1 - y}),
                     lamp = 0.026 - std::hypot(x, y + 0.11);
        return std::max({beam, std::abs(std::fmod(y + 1, 0.07) - 0.035) < 0.011 ? -1 : tower, lamp,
                         std::min(bar(wave - 0.125, 0.011), 0.2 - a)});
    }
    case Emblem::whale: {
        const double body = std::min(1 - std::hypot((x + 0.05) / 0.19, (y - 0.08) / 0.14), (0.1 - y) * 8) * 0.1;
        // `max` keeps the base of `pow` from being negative, which would give NaN with the
        // exponent 1.4. Left of x = 0.06 the tail's middle line is therefore level.
        const double tail =
            std::min(bar(y - 0.06 + 0.9 * std::pow(std::max(0.0, x - 0.06), 1.4), 0.026), bar(x - 0.14, 0.1));
        const double fluke =
            bar(y + 0.035 + 0.5 * std::abs(x - 0.235), 0.02) - std::max(0.0, std::abs(x - 0.235) - 0.06);
        const double spout = std::min(bar(std::hypot(std::abs(x + 0.08) - 0.04, y + 0.12) - 0.04, 0.01), -0.11 - y);
        // The eye is a hole: -1 is returned in place of the body around it.
        return std::hypot(x + 0.17, y - 0.05) < 0.011 ? -1 : std::max({body, tail, fluke, spout});
    }
    }
    return far;
}
// A pattern has no parameter for the emblem, so the template makes a function for each one. A side
// counts as 2.05 times as wide as high: u = 0.6 lies 0.1 * 2.05 = 0.205 container heights right of
// the middle.
template <Emblem emblem>
Ink containerOf(double u, double v, const Ink& base) {
    const double cover = rise(-0.003, 0.003, insideEmblem(emblem, (u - 0.5) * 2.05, v - 0.29));
    return paintOn(container(u, v, base), base, readableOn(base), cover, u, v);
}

/// A container with a mural: a great wave that breaks before a low sun, and a paper boat.
Ink mural(double u, double v, const Ink& base) {
    // Painted on light grey, the container yields the shading of its metal, which the last line
    // lays over the mural. Unshaded grey gives 2.4 / 2.3, close to 1, and leaves the paint nearly
    // unchanged.
    const Ink sheet = container(u, v, Ink{0.8, 0.8, 0.8});
    // The same measure as in `container`; a new frame width has to be entered in both.
    if (std::min(std::min(u, 1 - u) / 0.036, std::min(v, 1 - v) / 0.066) < 1) return sheet;
    const double x = u * 2.05, spray = 0.02 * noise(x * 22, v * 22, 226) + 0.01 * noise(x * 50, v * 50, 227);
    const Ink foam = Ink::of(0xF6F2E4);
    Ink paint = mix(Ink::of(0xF4B878), Ink::of(0xFBE8C4), rise(0, 0.8, v));
    if (std::hypot(x - 1.45, v - 0.42) < 0.19) paint = Ink::of(0xE8503C);
    // Each call paints over what is there, so the order runs from back to front: far waves, great
    // wave, boat, near waves. Where the depth is below 0 the picture stays as it was.
    auto water = [&](double depth, double shade) { // a wave below its crest, which is at depth 0: foam, then stripes
        if (depth < 0) return;
        const double stripe = std::abs(std::fmod(depth * 9 + 0.4 * std::sin(x * 5), 1) - 0.5);
        paint = depth < 0.035 + spray ? foam : mix(base * shade, foam, stripe < 0.07 ? 0.55 : 0);
    };
    water(v - 0.66 + 0.05 * std::abs(std::sin(x * 4.2)), 1.5);
    // A bell curve over x lifts the water from v = 0.93 up to 0.13. Its middle moves to the right
    // as v falls, so the wave leans forward. The ellipse after it is below 0 inside; `min` passes
    // that on as a negative depth, which leaves the hollow open.
    const double back =
        0.93 - 0.8 * std::exp(-std::pow((x - 0.3 - 0.75 * std::pow(std::max(0.0, 0.75 - v), 1.5)) / 0.32,
                                        2)); // the back of the great wave, then the hollow under its crest
    const double hollow = std::hypot((x - 0.96) / 0.36, (v - 0.5) / 0.27) - 1;
    water(std::min(v - back, hollow * 0.3) + spray, 0.9);
    // `deck` is the depth below the tilted deck. From 0 to 0.07 the hull narrows downwards; from 0
    // up to -0.12 the sail narrows from a half width of 0.08 to 0.002.
    if (const double deck = v - 0.62 + 0.12 * (x - 1.2), far = std::abs(x - 1.2); // the boat
        (deck > 0 && deck < 0.07 && far < 0.17 - deck) || (deck <= 0 && deck > -0.12 && far < 0.08 + deck * 0.65))
        paint = foam * (x > 1.2 ? 0.8 : 1);
    water(v - 0.8 + 0.07 * std::abs(std::sin(x * 3.1 + 1)), 1.2);
    return paint * ((sheet.r + sheet.g + sheet.b) / 2.3);
}

/// The inside of an open container: taped and labelled cartons up to the roof, and sacks in front of them.
Ink cargo(double u, double v, const Ink& base) {
    const double edge = std::min(std::min(u, 1 - u), std::min(v, 1 - v));
    const int row = static_cast<int>(v * 5);
    // Odd rows are shifted by half a carton, 0.125. The remainder by 4 in `own` gives both halves
    // of a carton that the border cuts the same numbers: columns 4 and 8 of an odd row both become
    // 0.
    const Cell box = cellAt(u + (row & 1) * 0.125 + 1, v, 4, 5);
    auto own = [&box](int what) { return chance(box.x % 4, box.y, what); };
    const double inner = std::min(std::min(box.u, 1 - box.u), std::min(box.v, 1 - box.v));
    Ink card = mix(base, Ink::of(0xD8B07C), own(191)) * ((0.72 + 0.3 * own(192)) * grain(u, v, 0.1));
    if (std::abs(box.v - 0.3) < 0.05) card = mix(card, Ink::of(0xE8D8B0), 0.6);
    if (box.u > 0.6 && box.u < 0.86 && box.v > 0.5 && box.v < 0.8)
        card = std::fmod(box.v * 16, 1) < 0.4 ? Ink::of(0x4A4440) : Ink::of(0xF0ECE0);
    card = own(193) < 0.1 ? Ink::of(0x1C1A1C) : mix(Ink::of(0x2A2420), card, rise(0.01, 0.05, inner));
    return mix(Ink::of(0x2E3236), card * (0.5 + 0.5 * rise(0.0, 0.2, edge)), rise(0.03, 0.05, edge));
}

/// A dock's wall, as high as the picture: blocks, rust that has run from above, and weed where the water stood.
Ink dock(double u, double v, const Ink& base) {
    const int row = static_cast<int>(v * 6);
    const Cell block = cellAt(u + (row & 1) * 0.125 + 1, v, 4, 6);
    const double edge = block.edge(0.25, 1 / 6.0) + 0.003 * noise(u * 32, v * 32, 194, 32),
                 own = chance(block.x % 4, block.y, 195);
    // `v` with an uneven line, for all marks that the water left: a pale line at 0.46, wet stone
    // from 0.5 and weed from 0.54 on.
    const double tide = v + 0.05 * clouds(u * 8, v * 4, 196, 4, 8) + 0.02 * noise(u * 32, v * 4, 197, 32);
    const double run = rise(0.15, 0.6, noise(u * 16, v * 2, 198, 16)) * rise(0.7, 0.1, v);
    Ink stone = base * ((0.88 + 0.2 * own) * grain(u, v, 0.14) * (1 + 0.12 * clouds(u * 4, v * 4, 199, 4, 4)));
    stone = mix(stone, Ink::of(0x8A5A38), 0.45 * run);
    // The joints come after the rust, so that they stay dark where it runs across them.
    stone = mix(base * 0.42, stone, rise(0.003, 0.009, edge));
    stone = mix(stone, Ink::of(0xD8DCD0), 0.4 * line(tide - 0.46, 0.03, 0.03));
    const Ink weed = mix(Ink::of(0x3C5A34), Ink::of(0x6E8A40), rise(-0.3, 0.4, clouds(u * 32, v * 12, 200, 3, 32))) *
                     grain(u, v, 0.3);
    // About one cell in seven gets a shell, as the comparison counts as 0 or 1. Column and row are
    // computed for the same 28 by 28 division, so that one draw holds for a whole cell.
    const double shell = disc(std::hypot(cellAt(u, v, 28, 28).u - 0.5, cellAt(u, v, 28, 28).v - 0.5), 0.2, 0.15) *
                         (chance(static_cast<int>(u * 28), static_cast<int>(v * 28), 201) < 0.14);
    stone = mix(stone * (1 - 0.35 * rise(0.5, 0.6, tide)), weed,
                0.85 * rise(0.54, 0.66, tide) * rise(-0.35, 0.1, clouds(u * 12, v * 6, 202, 3, 12)));
    return mix(stone, Ink::of(0xC8C4B8), 0.8 * shell * rise(0.5, 0.6, tide));
}

/// A quay's ground: slabs that were cast at different times, with cracks, oil, and the tracks of heavy wheels.
Ink wharf(double u, double v, const Ink& base) {
    const int row = static_cast<int>(v * 2);
    // The second row is shifted by half a slab. `slab.x % 2` gives the slab that crosses the right
    // border the same shade as its other half at the left, so that copies of the picture can join.
    const Cell slab = cellAt(u + (row & 1) * 0.25 + 1, v, 2, 2);
    const double own = chance(slab.x % 2, slab.y, 213),
                 edge = slab.edge(0.5, 0.5) + 0.002 * noise(u * 32, v * 32, 214, 32);
    const double crack =
        line(clouds(u * 4, v * 4, 215, 4, 4), 0.006, 0.012) * rise(0.05, 0.3, noise(u * 4, v * 4, 216, 4));
    // `bend` runs through one whole wave between v = 0 and 1, and the tread below through 40, so
    // the tracks meet where one copy of the picture ends and the next begins.
    const double oil = rise(0.38, 0.6, clouds(u * 4, v * 4, 217, 4, 4)),
                 bend = 0.03 * std::sin(v * 2 * std::numbers::pi);
    const double tread = std::max(line(u - 0.18 - bend, 0.035, 0.02), line(u - 0.52 - bend, 0.035, 0.02)) *
                         (0.6 + 0.4 * std::sin(v * 80 * std::numbers::pi)) *
                         rise(-0.3, 0.3, clouds(u * 4, v * 4, 218, 2, 4));
    Ink stone = base * ((0.92 + 0.13 * own) * grain(u, v, 0.14) * (1 + 0.12 * clouds(u * 4, v * 4, 219, 5, 4)));
    stone = mix(stone, Ink::of(0x3A3A3C), 0.35 * oil + 0.22 * tread);
    stone = mix(stone, base * 0.4, std::max(0.7 * crack, 0.8 * rise(0.007, 0.003, edge)));
    const double weed = rise(0.02, 0.008, edge) * rise(0.12, 0.35, noise(u * 12, v * 12, 220, 12));
    return mix(stone, Ink::of(0x7A8444) * grain(u, v, 0.4), 0.8 * weed);
}

/// Timbers laid crosswise on each other, clamped by iron; wet at their foot.
Ink baulks(double u, double v, const Ink& base) {
    const Cell beam = cellAt(u, v, 1, 5), end = cellAt(u, v, 3, 5);
    const double own = chance(beam.y, 3, 222);
    double ring = 0, gap = std::min(beam.v, 1 - beam.v);
    // Odd rows show the ends of three beams with rings around their core, even rows the long side
    // of one beam. Gaps between ends exist in odd rows only, so `gap` takes in the second distance
    // there.
    if (beam.y % 2) {
        ring = std::sin(std::hypot(end.u - 0.4, end.v - 0.6) * 38 + 3 * noise(u * 8, v * 8, 223)),
        gap = std::min(gap, std::min(end.u, 1 - end.u));
    } else ring = std::sin(beam.v * 30 + 5 * clouds(u * 2, v * 12, 224, 3));
    Ink wood = base * ((0.8 + 0.3 * own) * grain(u, v, 0.2) * (1 + 0.1 * ring) * (beam.y % 2 ? 1.1 : 1));
    wood = mix(base * 0.28, wood, rise(0.02, 0.08, gap));
    const double clamp = std::abs(u - 0.82);
    if (clamp < 0.035) wood = Ink::of(0x5A5048) * ((1.2 - 10 * clamp) * grain(u, v, 0.3));
    return mix(wood, Ink::of(0x3E4A30), 0.6 * rise(0.72, 0.95, v + 0.1 * noise(u * 6, v * 6, 225)));
}

/// The floor of a dock: slabs under a film of mud, puddles that reflect the sky, strands of weed.
Ink dockfloor(double u, double v, const Ink& base) {
    const Cell slab = cellAt(u, v, 3, 3);
    // Where `depth` passes 0.08 to 0.18 the stone darkens, and from 0.19 on water covers it, so
    // that puddles have a wet rim.
    const double depth = clouds(u * 4, v * 4, 203, 4, 4), mud = clouds(u * 8, v * 8, 204, 4, 8);
    Ink stone = base * ((0.9 + 0.16 * chance(slab.x, slab.y, 205)) * grain(u, v, 0.16));
    stone = mix(mix(stone, Ink::of(0x6A6250), 0.4 * rise(-0.2, 0.4, mud)), base * 0.4,
                disc(slab.edge(1 / 3.0, 1 / 3.0), 0.003, 0.005));
    const double weed =
        line(clouds(u * 8, v * 4, 206, 3, 4), 0.02, 0.02) * rise(0.05, 0.3, noise(u * 6, v * 6, 207, 6));
    stone = mix(stone, Ink::of(0x4E6A38), 0.8 * weed);
    const Ink water = mix(base * 0.5, Ink::of(0xA8CCDC), 0.5 + 0.3 * noise(u * 4, v * 4, 208, 4));
    return mix(stone * (1 - 0.3 * rise(0.08, 0.18, depth)), water, 0.85 * rise(0.19, 0.22, depth));
}

/// A heap of fishing nets: several layers of meshes.
Ink net(double u, double v, const Ink& base) {
    auto cord = [](double x, double y) {
        const double a = std::abs(std::fmod(x + y + 4, 1) - 0.5), b = std::abs(std::fmod(x - y + 4, 1) - 0.5);
        return rise(0.11, 0.06, std::min(a, b));
    };
    const double bend = 0.25 * noise(u * 4, v * 4, 221, 4);
    const Ink below = mix(base * 0.22, base * 0.6, cord(u * 9 + 0.3 + bend, v * 9));
    return mix(below, base * grain(u, v, 0.2), cord(u * 8 + bend, v * 8 + bend));
}

/// Fish side by side on ice.
Ink fish(double u, double v, const Ink& base) {
    const Cell one = cellAt(u + 0.02 * std::sin(v * 9), v, 6, 2);
    // `wide` is half the fish's width. The sine is 0 at y = 0 and again near 0.92, and greatest at
    // 0.46; `max` keeps the root from a negative number beyond that.
    const double x = (one.u - 0.5) * 1.1, y = one.v + 0.06 * chance(one.x, one.y, 211),
                 wide = 0.34 * std::sqrt(std::max(0.0, std::sin(y * 3.4)));
    const bool isTail = y > 0.8 && std::abs(x) < (y - 0.8) * 2.2 && y < 0.97;
    const Ink ice = mix(Ink::of(0xF4FAFC), base, rise(-0.2, 0.4, clouds(u * 16, v * 12, 212, 2)));
    if (!isTail && (std::abs(x) > wide || y > 0.86)) return ice * (0.85 + 0.15 * rise(0, 0.12, std::abs(x) - wide));
    if (std::hypot(x - 0.12, (y - 0.16) * 0.7) < 0.05) return Ink::of(0x1C2024);
    const Ink skin = mix(Ink::of(0x4A6A7C), Ink::of(0xE8EEF0), rise(-0.2, 0.2, x));
    return skin * (0.9 + 0.14 * std::sin(y * 60) * (std::abs(x) < 0.2) - 0.3 * (std::abs(y - 0.27) < 0.015));
}

// Lines through points in hundredths of the picture's width and height. A shape is closed by
// repeating its first point.
const Strokes chalkStrokes = {{{34, 96}, {34, 52}, {56, 52}, {56, 96}, {34, 96}},
                              {{34, 81}, {56, 81}},
                              {{34, 67}, {56, 67}},
                              {{23, 52}, {67, 52}, {67, 37}, {23, 37}, {23, 52}},
                              {{45, 52}, {45, 37}},
                              {{34, 37}, {34, 23}, {56, 23}, {56, 37}},
                              {{34, 23}, {38, 13}, {45, 9}, {52, 13}, {56, 23}},
                              {{45, 92}, {45, 85}},
                              {{42, 78}, {47, 77}, {43, 71}, {48, 71}},
                              {{42, 63}, {47, 62}, {44, 59}, {47, 57}, {42, 55}},
                              {{74, 90}, {78, 96}, {92, 96}, {96, 90}, {74, 90}},
                              {{85, 90}, {85, 76}, {94, 87}, {85, 87}},
                              {{6, 72}, {12, 68}, {19, 72}, {24, 68}, {24, 77}, {19, 73}, {12, 77}, {6, 72}},
                              {{80, 16}, {86, 13}, {91, 17}, {90, 23}, {84, 25}, {79, 21}, {80, 16}},
                              {{85, 9}, {85, 5}},
                              {{95, 19}, {99, 19}},
                              {{93, 11}, {96, 8}},
                              {{76, 12}, {73, 9}},
                              {{85, 29}, {85, 33}}};

/// Children's chalk drawings on a transparent ground: squares to hop through, a sun, a boat, a fish.
Ink chalk(double u, double v, const Ink& base) {
    const double crumb = noise(u * 60, v * 60, 209), worn = rise(0.35, 0.05, clouds(u * 4, v * 4, 210, 3));
    // The place decides the colour, not the stroke: the sun's point at u = 0.8, v = 0.16 is yellow
    // because it lies right of 0.7 and above 0.4. A drawing that moves to another region changes
    // its colour.
    const Ink colour = u < 0.27 ? Ink::of(0xF0A0B0) : u > 0.7 ? Ink::of(v < 0.4 ? 0xFFE08A : 0xA8D8F0) : base;
    return colour.faded(0.85 * worn * disc(farFrom(chalkStrokes, u, v) + 0.003 * crumb, 0.006, 0.006));
}

/// One end of a container: two doors with bars that lock them.
Ink hatch(double u, double v, const Ink& base) {
    const double edge = std::min(std::min(u, 1 - u), std::min(v, 1 - v)), leaf = std::abs(u - 0.5);
    const double bar = std::min(std::abs(leaf - 0.12), std::abs(leaf - 0.33)),
                 clamp = std::abs(std::abs(v - 0.5) - 0.38);
    const double handle = std::max(std::abs(leaf - 0.2) - 0.08, std::abs(v - 0.56) - 0.012);
    const double rust = rise(0.3, 0.7, clouds(u * 6, v * 2, 35, 5) + 0.5 * rise(0.75, 1, v));
    Ink paint = base * (grain(u, v, 0.06) * (std::abs(std::fmod(v * 5, 1) - 0.5) < 0.42 ? 1 : 0.88));
    paint = mix(mix(paint, Ink::of(0x6E3F22) * grain(u, v, 0.4), 0.7 * rust), base * 0.35, disc(leaf, 0.004, 0.006));
    constexpr int digits[] = {0x7B6F, 0x2C97, 0x73E7, 0x73CF, 0x5BC9,
                              0x79CF, 0x79EF, 0x7249, 0x7BEF, 0x7BCF};    // 3 by 5 points
    // Four rows, the upper two with six digits and the lower two with four. Cells of 4 by 7 points
    // leave one column and two rows free beside a digit.
    const Cell digit = cellAt((u - 0.65) / 0.15, (v - 0.14) / 0.2, 6, 4); // the container's number and weight
    const Cell point = cellAt(digit.u, digit.v, 4, 7);
    const bool isWritten = digit.x >= 0 && digit.x < (digit.y > 1 ? 4 : 6) && digit.y >= 0 && digit.y < 4;
    // Bit 14 is a digit's top left point, bit 0 its bottom right one. The bounds must be checked
    // before the shift: row 5 would shift by -1, which is undefined. `chance` is asked with the
    // digit's cell, so that all its points choose the same digit.
    if (isWritten && point.x < 3 && point.y < 5 &&
        (digits[static_cast<int>(chance(digit.x, digit.y, 38) * 10)] >> (14 - 3 * point.y - point.x) & 1) != 0)
        paint = mix(paint, readableOn(base), 0.85);
    const double sign = std::abs(u - 0.27) + std::abs(v - 0.3) * 1.1; // warning sign for flammable goods
    if (sign < 0.062)
        paint = sign > 0.052 || std::hypot(u - 0.27, v - 0.305) < 0.017 ? Ink::of(0x2A2622) : Ink::of(0xF0A028);
    const bool isIron = bar < 0.016 || handle < 0 || (clamp < 0.02 && bar < 0.035);
    if (isIron) return Ink::of(0xB4BCC0) * (1.1 - 22 * std::min(bar, 0.016));
    return mix(Ink::of(0x46515A), paint * (0.72 + 0.28 * rise(0.016, 0.04, bar)), rise(0.045, 0.052, edge));
}

} // namespace

const Patterns portPatterns = {
    {"container", container},
    {"hatch", hatch},
    {"container_sun", containerOf<Emblem::sun>},
    {"container_gull", containerOf<Emblem::gull>},
    {"container_reef", containerOf<Emblem::reef>},
    {"container_whale", containerOf<Emblem::whale>},
    {"cargo", cargo},
    {"mural", mural},
    {"dock", dock},
    {"dockfloor", dockfloor},
    {"chalk", chalk},
    {"fish", fish},
    {"baulks", baulks},
    {"net", net},
    {"wharf", wharf},
};
